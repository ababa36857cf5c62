#include "device/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <charconv>

#include "base/Clock.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "base/Strings.h"
#include "scene/World.h"

namespace engine {

namespace {

constexpr size_t largestPiece = 102'400;

std::unique_ptr<Http>& SharedClient() {
  static std::unique_ptr<Http> client;
  return client;
}

}  // namespace

std::string_view HttpResponse::Header(std::string_view name) const {
  auto found =
      std::ranges::find_if(headers, [&](auto& header) { return SameIgnoringCase(header.first, name); });
  return found == headers.end() ? std::string_view() : found->second;
}

std::string HttpRequest::Form(const std::vector<std::pair<std::string, std::string>>& fields) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.";
  std::string text;
  auto add = [&](std::string_view value) {
    for (char c : value) {
      if (plain.find(c) != plain.npos) {
        text += c;
      } else if (c == ' ') {
        text += '+';
      } else {
        text += fmt::format("%{:02X}", static_cast<unsigned char>(c));
      }
    }
  };
  for (auto& [name, value] : fields) {
    if (!text.empty()) text += '&';
    add(name);
    text += '=';
    add(value);
  }
  return text;
}

// One request on its way. The library only fills in `response` and `fresh`; the game is told outside of it,
// so that it may send and abort as it likes.
struct Http::Transfer {
  int number;
  HttpRequest request;
  Finished finished;
  HttpResponse response;
  std::string fresh;  // came since the game was told last
  int64_t told = 0;   // bytes that the game knows of
  bool ended = false;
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
  void End(CURLcode result);
  void Fail(HttpResponse::End end, std::string why);
  void Tell(std::string_view piece);
  void TakeHeader(std::string_view line);

  static size_t OnBytes(char* bytes, size_t size, size_t count, void* transfer) {
    static_cast<Transfer*>(transfer)->fresh.append(bytes, size * count);
    return size * count;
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
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(this->request.connectSeconds * 1000));
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(this->request.totalSeconds * 1000));
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_WRITEFUNCTION, &OnBytes);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_HEADERFUNCTION, &OnHeader);
  SetBody();
  headers = curl_slist_append(headers, "Expect:");  // servers that ask for patience cost a second
  for (auto& [name, value] : this->request.headers)
    headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
  set(CURLOPT_HTTPHEADER, headers);
}

void Http::Transfer::SetBody() {
  if (request.body) {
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
    size_t status = std::min(line.find(' '), line.size());
    size_t reason = std::min(line.find(' ', status + 1), line.size());
    std::string_view number = Trimmed(line.substr(status, reason - status));
    std::from_chars(number.data(), number.data() + number.size(), response.status);
    response.reason = Trimmed(line.substr(reason));
  } else if (size_t colon = line.find(':'); colon != line.npos) {
    response.headers.emplace_back(line.substr(0, colon), Trimmed(line.substr(colon + 1)));
  }
}

void Http::Transfer::End(CURLcode result) {
  ended = true;
  curl_easy_getinfo(connection, CURLINFO_TOTAL_TIME, &response.seconds);
  if (result == CURLE_OK) return;
  double connected = 0;
  curl_easy_getinfo(connection, CURLINFO_PRETRANSFER_TIME, &connected);
  auto end = result != CURLE_OPERATION_TIMEDOUT ? HttpResponse::End::Failed
             : connected > 0                    ? HttpResponse::End::NotInTime
                                                : HttpResponse::End::NoConnectionInTime;
  Fail(end, curl_easy_strerror(result));
}

void Http::Transfer::Fail(HttpResponse::End end, std::string why) {
  ended = true;
  response.end = end;
  response.error = std::move(why);
}

void Http::Transfer::Tell(std::string_view piece) {
  if (request.onBytes) {
    request.onBytes(response, piece);
  } else {
    response.body += piece;
  }
  told += static_cast<int64_t>(piece.size());
  if (!request.onProgress) return;
  int64_t all = 0;
  std::string_view length = response.Header("Content-Length");
  std::from_chars(length.data(), length.data() + length.size(), all);
  request.onProgress(told, all);
}

Http::Http() {
  static const CURLcode begun = curl_global_init(CURL_GLOBAL_DEFAULT);
  static_cast<void>(begun);
  _connections = curl_multi_init();
}

Http::~Http() {
  while (!_transfers.empty()) Abort(_transfers.back()->number);
  curl_multi_cleanup(_connections);
}

Http& Http::Shared() {
  auto& client = SharedClient();
  if (!client) client = std::make_unique<Http>();
  World::Attend(World::Moment::Begin, [](double) {
    if (SharedClient()) SharedClient()->Pump();
  });
  return *client;
}

void Http::Reset() { SharedClient().reset(); }

int Http::Send(HttpRequest request, Finished finished) {
  auto& transfer =
      _transfers.emplace_back(std::make_shared<Transfer>(++_last, std::move(request), std::move(finished)));
  curl_multi_add_handle(_connections, transfer->connection);
  return transfer->number;
}

void Http::Abort(int number) {
  auto found = std::ranges::find_if(_transfers, [&](auto& transfer) { return transfer->number == number; });
  if (found == _transfers.end()) return;
  curl_multi_remove_handle(_connections, (*found)->connection);
  _transfers.erase(found);
}

bool Http::IsUnderWay(const Transfer& transfer) const {
  return std::ranges::any_of(_transfers, [&](auto& other) { return other.get() == &transfer; });
}

void Http::Pump() {
  if (_transfers.empty()) return;
  int running;
  curl_multi_perform(_connections, &running);
  NoteEnded();
  for (auto& transfer : std::vector(_transfers)) Tell(transfer);
}

void Http::NoteEnded() {
  int left;
  while (CURLMsg* message = curl_multi_info_read(_connections, &left)) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->End(message->data.result);
  }
}

// Any of the callbacks may abort this request, send others or fail.
void Http::Tell(const std::shared_ptr<Transfer>& transfer) {
  std::string fresh = std::exchange(transfer->fresh, {});
  for (std::string_view rest = fresh; !rest.empty() && IsUnderWay(*transfer);) {
    std::string_view piece = rest.substr(0, largestPiece);
    rest.remove_prefix(piece.size());
    try {
      transfer->Tell(piece);
    } catch (...) {
      transfer->Fail(HttpResponse::End::Failed, FailureText());
      break;
    }
  }
  if (!transfer->ended || !IsUnderWay(*transfer)) return;
  Abort(transfer->number);
  try {
    transfer->finished(transfer->response);
  } catch (...) {
    Log::Error("{}: what to do with the answer failed: {}", transfer->request.address, FailureText());
  }
}

HttpResponse Http::Wait(HttpRequest request) {
  Http client;
  std::optional<HttpResponse> answer;
  client.Send(std::move(request), [&](const HttpResponse& response) { answer = response; });
  for (; !answer; client.Pump()) curl_multi_poll(client._connections, nullptr, 0, 100, nullptr);
  return *answer;
}

Task<HttpResponse> Http::Fetch(HttpRequest request) {
  struct Sent {
    int number = 0;
    std::optional<HttpResponse> answer;
    ~Sent() {
      if (SharedClient()) SharedClient()->Abort(number);
    }
  } sent;
  sent.number =
      Shared().Send(std::move(request), [&](const HttpResponse& response) { sent.answer = response; });
  co_await Until([&] { return sent.answer.has_value(); });
  co_return std::move(*sent.answer);
}

}  // namespace engine
