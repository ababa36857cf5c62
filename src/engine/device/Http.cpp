/*
 * Carries HTTP requests side by side over one curl multi handle. Send and Abort put transfers on
 * lists; Exchange, run by the worker or by Wait, hands new ones to curl, takes aborted ones out
 * and moves the bytes, calling onBytes and onEnd on that thread. `hasEnded` then passes a transfer
 * on to Tell, which reports progress and the end. `_lock` guards the lists, `telling` the
 * callbacks of one transfer.
 */
#include "device/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <stdexcept>

#include "base/Clock.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "base/Strings.h"
#include "base/Worker.h"

namespace engine {

namespace {

constexpr long mostAtOnce = 16;  // connections to one server
}  // namespace

// One request on its way. Whoever calls the game's callbacks holds `telling`, so that none is called any more
// once the request was aborted.
struct Http::Transfer {
  const int number;
  HttpRequest request;
  Finished finished;
  HttpResponse response;
  // Recursive, because a callback may abort its own request, and Abort takes this lock too.
  std::recursive_mutex telling;
  bool isOver = false;
  std::atomic<int64_t> done = 0, all = 0;
  int64_t told = 0;  // of `done`
  std::atomic<bool> hasEnded = false;
  std::string failure;  // of the game, with what came
  CURL* connection = curl_easy_init();
  curl_slist* headers = nullptr;
  curl_mime* form = nullptr;

  Transfer(int number, HttpRequest request, Finished finished);
  ~Transfer() {
    curl_easy_cleanup(connection);
    curl_slist_free_all(headers);
    curl_mime_free(form);
  }
  void SetBody();
  void TakeHeader(std::string_view line);
  bool TakeBytes(std::string_view bytes);
  void End(CURLcode result);
  void TellProgress();
  void TellEnd();

  static size_t OnBytes(char* bytes, size_t size, size_t count, void* transfer) {
    // Returning 0 for bytes that came makes curl end the transfer with a write error.
    return static_cast<Transfer*>(transfer)->TakeBytes({bytes, size * count}) ? size * count : 0;
  }
  static size_t OnHeader(char* line, size_t size, size_t count, void* transfer) {
    static_cast<Transfer*>(transfer)->TakeHeader({line, size * count});
    return size * count;
  }
};

Http::Transfer::Transfer(int number, HttpRequest request, Finished finished)
    : number(number), request(std::move(request)), finished(std::move(finished)) {
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(connection, option, value); };
  set(CURLOPT_URL, this->request.address.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  // A post that is led elsewhere hasn't arrived: in a hotel it would end at the login page.
  bool isPost = this->request.body || !this->request.parts.empty();
  set(CURLOPT_FOLLOWLOCATION, isPost ? 0L : 1L);
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(this->request.connectSeconds * 1000));
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(this->request.totalSeconds * 1000));
  // Curl counts in whole seconds here and takes 0 as no limit, so 0.5 becomes 1.
  if (this->request.silentSeconds > 0) {
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(this->request.silentSeconds)));
  }
  set(CURLOPT_BUFFERSIZE, 102'400L);
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_WRITEFUNCTION, &OnBytes);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_HEADERFUNCTION, &OnHeader);
  SetBody();
  // Replaces just the word in the request line: "PUT" with a body is still sent the way a post is.
  if (!this->request.method.empty()) set(CURLOPT_CUSTOMREQUEST, this->request.method.c_str());
  headers = curl_slist_append(headers, "Expect:");  // servers that ask for patience cost a second
  for (auto& [name, value] : this->request.headers)
    headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
  set(CURLOPT_HTTPHEADER, headers);
}

void Http::Transfer::SetBody() {
  if (request.body) {
    // Curl doesn't copy these bytes; they stay in `request` for as long as the transfer lives. The
    // size is given too, so that a zero byte inside doesn't end the body.
    curl_easy_setopt(connection, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
    curl_easy_setopt(connection, CURLOPT_POSTFIELDS, request.body->data());
  }
  if (request.parts.empty()) return;
  form = curl_mime_init(connection);
  for (auto& part : request.parts) {
    curl_mimepart* added = curl_mime_addpart(form);
    curl_mime_name(added, part.name.c_str());
    curl_mime_data(added, part.value.data(), part.value.size());
    if (!part.fileName.empty()) curl_mime_filename(added, part.fileName.c_str());
    if (!part.fileType.empty()) curl_mime_type(added, part.fileType.c_str());
  }
  curl_easy_setopt(connection, CURLOPT_MIMEPOST, form);
}

void Http::Transfer::TakeHeader(std::string_view line) {
  line = Trimmed(line);
  if (line.starts_with("HTTP/")) {  // once more after each redirection
    response = {};
    // "HTTP/1.1 404 Not Found" has spaces at 8 and 12, which gives 404 and "Not Found". In "HTTP/2
    // 200" there is no second one, so the reason starts at the line's end and is empty.
    size_t status = std::min(line.find(' '), line.size());
    size_t reason = std::min(line.find(' ', status + 1), line.size());
    response.status = LeadingNumber<int>(Trimmed(line.substr(status, reason - status)));
    response.reason = Trimmed(line.substr(reason));
  } else if (size_t colon = line.find(':'); colon != line.npos) {
    response.headers.emplace_back(line.substr(0, colon), Trimmed(line.substr(colon + 1)));
  }
}

// False ends the request.
bool Http::Transfer::TakeBytes(std::string_view bytes) {
  std::lock_guard guard(telling);
  if (isOver) return false;
  if (done == 0) all = LeadingNumber(response.Header("Content-Length"));
  try {
    for (std::string_view rest = bytes; !rest.empty() && !isOver;) {
      // At least 1, or a `largestPiece` of 0 would never come to an end. With 40,000, a delivery
      // of 100,000 bytes becomes pieces of 40,000, 40,000 and 20,000; the loop stops between them
      // when onBytes aborts the request.
      std::string_view piece = rest.substr(0, std::max<size_t>(1, request.largestPiece));
      rest.remove_prefix(piece.size());
      if (request.onBytes) {
        request.onBytes(response, piece);
      } else if (response.body.size() + piece.size() > request.longestBody) {
        throw std::length_error(fmt::format("the answer is longer than {} bytes", request.longestBody));
      } else {
        response.body += piece;
      }
    }
  } catch (...) {
    // An exception must not run through curl's C code, so it is kept as text for End.
    failure = FailureText();
    return false;
  }
  done += static_cast<int64_t>(bytes.size());
  return !isOver;
}

void Http::Transfer::End(CURLcode result) {
  auto fail = [this](HttpResponse::End end, std::string why) {
    response.end = end;
    response.error = std::move(why);
  };
  curl_easy_getinfo(connection, CURLINFO_TOTAL_TIME, &response.seconds);
  double before = 0;
  for (auto [name, info] :
       {std::pair("NameResolved", CURLINFO_NAMELOOKUP_TIME), std::pair("Connected", CURLINFO_CONNECT_TIME),
        std::pair("Secured", CURLINFO_APPCONNECT_TIME), std::pair("Sent", CURLINFO_PRETRANSFER_TIME),
        std::pair("Answering", CURLINFO_STARTTRANSFER_TIME)}) {
    double since = 0;
    curl_easy_getinfo(connection, info, &since);
    // Curl's times count from the start, and a step that didn't happen has 0. So 0.02, 0.05, 0,
    // 0.06 become steps of 0.02, 0.03 and 0.01, and plain http gets no "Secured".
    if (since > before) response.steps.emplace_back(name, since - std::exchange(before, since));
  }
  if (char* server = nullptr;
      curl_easy_getinfo(connection, CURLINFO_PRIMARY_IP, &server) == CURLE_OK && server)
    response.server = server;
  if (result != CURLE_OK) {
    // This time stays 0 until the connection is ready for the request, so a timeout during the TLS
    // handshake counts as NoConnectionInTime.
    double connected = 0;
    curl_easy_getinfo(connection, CURLINFO_PRETRANSFER_TIME, &connected);
    fail(result != CURLE_OPERATION_TIMEDOUT ? HttpResponse::End::Failed
         : connected > 0                    ? HttpResponse::End::NotInTime
                                            : HttpResponse::End::NoConnectionInTime,
         failure.empty() ? curl_easy_strerror(result) : failure);
  }
  std::lock_guard guard(telling);
  if (isOver || !request.onEnd) return;
  try {
    request.onEnd(response);
  } catch (...) {
    fail(HttpResponse::End::Failed, FailureText());
  }
}

void Http::Transfer::TellProgress() {
  std::lock_guard guard(telling);
  if (isOver || !request.onProgress || told == done) return;
  told = done;
  Guarded([this] { request.onProgress(told, all); });
}

void Http::Transfer::TellEnd() {
  std::lock_guard guard(telling);
  if (std::exchange(isOver, true)) return;
  try {
    finished(response);
  } catch (...) {
    Log::Error("{}: what to do with the answer failed: {}", request.address, FailureText());
  }
}

Http::Http() : Http(true) {}

Http::Http(bool hasWorker) {
  static const CURLcode begun = curl_global_init(CURL_GLOBAL_DEFAULT);
  static_cast<void>(begun);
  _connections = curl_multi_init();
  curl_multi_setopt(_connections, CURLMOPT_MAX_HOST_CONNECTIONS, mostAtOnce);
  if (hasWorker) _worker = std::make_unique<Worker>("Network");
}

Http::~Http() {
  for (auto& transfer : Transfers(_transfers)) Abort(transfer->number);
  _worker.reset();
  // Takes out the handles the worker hadn't got to; curl wants them gone before the multi handle
  // is cleaned up.
  while (Exchange()) {
  }
  curl_multi_cleanup(_connections);
}

int Http::Send(HttpRequest request, Finished finished) {
  std::lock_guard guard(_lock);
  auto transfer = std::make_shared<Transfer>(++_last, std::move(request), std::move(finished));
  _transfers.push_back(transfer);
  _new.push_back(transfer);
  if (_worker && !std::exchange(_isServed, true)) _worker->Do([this] { Serve(); });
  curl_multi_wakeup(_connections);
  return transfer->number;
}

// Abort and Tell both get a transfer from here, and just one of them can: the other finds nothing
// and leaves it alone.
std::shared_ptr<Http::Transfer> Http::Take(int number) {
  std::lock_guard guard(_lock);
  auto found = std::ranges::find_if(_transfers, [&](auto& transfer) { return transfer->number == number; });
  if (found == _transfers.end()) return nullptr;
  auto transfer = std::move(*found);
  _transfers.erase(found);
  return transfer;
}

void Http::Abort(int number) {
  auto transfer = Take(number);
  if (!transfer) return;
  {
    std::lock_guard guard(transfer->telling);
    transfer->isOver = true;
  }
  // Curl has already let go of an ended one, so it may be freed here. Any other has to leave
  // through Exchange, on the thread that works with `_connections`.
  if (transfer->hasEnded) return;
  std::lock_guard guard(_lock);
  _aborted.push_back(std::move(transfer));
  curl_multi_wakeup(_connections);
}

// Goes on until no request is under way. Without a thread of its own it takes a turn after each frame.
void Http::Serve() {
  while (Exchange()) {
    if (!Worker::HasThreads()) return _worker->Do([this] { Serve(); });
    if (_connected > 0) curl_multi_poll(_connections, nullptr, 0, 1000, nullptr);
  }
}

// Sends and receives what can be sent and received now. False when there is nothing to wait for.
bool Http::Exchange() {
  Transfers aborted;  // go without the lock: what they hold may ask for it
  {
    std::lock_guard guard(_lock);
    // New ones go in before aborted ones come out: a request aborted before its first turn is on
    // both lists, and `_connected` goes up and down again.
    for (auto& transfer : std::exchange(_new, {})) {
      curl_multi_add_handle(_connections, transfer->connection);
      ++_connected;
    }
    aborted.swap(_aborted);
    for (auto& transfer : aborted) {
      if (transfer->hasEnded) continue;
      curl_multi_remove_handle(_connections, transfer->connection);
      --_connected;
    }
    // Decided under the same lock as Send's look at `_isServed`: a request comes either early
    // enough to be in `_new` above or late enough to start Serve again.
    if (_connected == 0) return _isServed = false;
  }
  int running;
  // Without `_lock`, because onBytes and onEnd are called from these two and may send or abort.
  curl_multi_perform(_connections, &running);
  NoteEnded();
  return true;
}

void Http::NoteEnded() {
  int left;
  while (CURLMsg* message = curl_multi_info_read(_connections, &left)) {
    CURLcode result = message->data.result;
    Transfer* ended = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
    curl_multi_remove_handle(_connections, ended->connection);
    --_connected;
    ended->End(result);
    ended->hasEnded = true;  // from here on the main thread may free it
  }
}

// Any of the callbacks may abort this request or send others.
void Http::Tell() {
  Transfers transfers;
  {
    std::lock_guard guard(_lock);
    // A copy, since callbacks change the list, and `_lock` can't be held while they call Send.
    // What they send waits for the next Tell.
    transfers = _transfers;
  }
  for (auto& transfer : transfers) {
    // Read before the progress is told: if it is set, the last bytes are already counted in
    // `done`, and progress can't stop short of them.
    bool hasEnded = transfer->hasEnded;
    transfer->TellProgress();
    if (hasEnded && Take(transfer->number)) transfer->TellEnd();
  }
}

HttpResponse Http::Wait(HttpRequest request) {
  // This client has no worker, so Exchange and Tell take turns right here, and `answer` is set
  // from within Tell.
  Http client(false);
  std::optional<HttpResponse> answer;
  client.Send(std::move(request), [&](const HttpResponse& response) { answer = response; });
  while (!answer) {
    if (client.Exchange()) curl_multi_poll(client._connections, nullptr, 0, 100, nullptr);
    client.Tell();
  }
  return *answer;
}

}  // namespace engine
