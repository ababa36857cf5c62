/*
 * Listens on a local port and turns each request into reports. One thread takes the connections
 * one by one, reads a whole request, lets the path decide how the body is decoded, stores the
 * reports under a lock and sends back a bare status. Take empties that list from another thread. A
 * body that makes Read throw is answered by 400 and adds nothing to the list. The destructor sets
 * a flag that the waiting loops look at, then joins the thread.
 */
#include "reports/ReportServer.h"

#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <stdexcept>
#include <utility>

#include "adevents/records/GEvent.h"
#include "base/Strings.h"
#include "network/AESUtil.h"
#include "network/Digest.h"
#include "network/ScrambledKey.h"
#include "network/http/CompressFactory.h"

namespace tools {

using engine::Json;

namespace {

constexpr std::string_view eventPath = "/client_report", adEventPath = "/api/v1/g_event";
constexpr size_t longestRequest = 16 << 20;

std::string Decoded(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // A % needs two characters after it, or it stays as it is: "%41+b" gives "A b", and "100%"
    // stays "100%".
    if (text[i] == '%' && i + 2 < text.size()) {
      plain += static_cast<char>(std::strtol(std::string(text.substr(i + 1, 2)).c_str(), nullptr, 16));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

std::map<std::string, std::string> ReadForm(std::string_view text) {
  std::map<std::string, std::string> fields;
  for (std::string_view field : engine::Split(text, '&')) {
    // A field without = gets an empty value: for "a", equals is 1 and the value starts at min(2,
    // 1), which is the end. Only values are decoded, and a repeated name keeps its last value.
    size_t equals = std::min(field.find('='), field.size());
    fields[std::string(field.substr(0, equals))] = Decoded(field.substr(std::min(equals + 1, field.size())));
  }
  return fields;
}

// A step in the life of an ad. Who it is told of, the other reports say as well.
Json ReadAdEvent(std::string_view body) {
  adevents::GEvent event = adevents::Deserialize(body);
  const adevents::GEventMeta& ad = event.Meta();
  return Json::Object({{"event", event.eventName},
                       {"request", event.requestId},
                       {"format", ad.adFormat},
                       {"network", ad.vendor},
                       {"occasion", ad.adChanceName},
                       {"ecpm", ad.ecpm}});
}

}  // namespace

ReportServer::Keys ReportServer::Keys::FromSettings(std::string_view settings) {
  Json config = Json::Parse(settings)["config"];
  return {config["Application.EventReport.SigningKey"].AsText(),
          config["Application.RevenueReport.Key"].AsText()};
}

// "2026-06-24T08:00:00 #12 Round_Start {"from":"menu"}"
std::string ReportServer::Report::Line() const {
  if (path != eventPath) return fmt::format("{} {}", path, record.Text());
  if (!record.Find("h5Action")) return fmt::format("ad record {}", record.Text());
  return fmt::format("{} #{} {} {}", record["device"]["time_local"].AsText(), record["event_id"].AsInt(),
                     record["h5Action"].AsText(), record["h5Para"].Plain());
}

ReportServer::ReportServer(Keys keys, uint16_t port) : _keys(std::move(keys)), _port(port) {
  _listener = std::thread([this] { Listen(); });
}

ReportServer::~ReportServer() {
  _isStopping = true;
  _listener.join();
}

std::string ReportServer::Address() const { return fmt::format("http://127.0.0.1:{}", _port.Number()); }

std::vector<ReportServer::Report> ReportServer::Take() {
  std::lock_guard guard(_lock);
  return std::exchange(_reports, {});
}

// One after the other, as they come: so the list is in order.
void ReportServer::Listen() {
  while (!_isStopping) {
    int client = _port.Next();
    if (client < 0) continue;
    // With one thread for all, a client that goes quiet would hold up the others and the
    // destructor. After 2 seconds recv fails, and Serve gives up without an answer.
    timeval patience{.tv_sec = 2, .tv_usec = 0};
    ::setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    Serve(client);
    ::close(client);
  }
}

void ReportServer::Serve(int client) {
  std::string text;
  size_t head = text.npos;
  for (size_t wanted = longestRequest; text.size() < wanted;) {
    char part[16 * 1024];
    ssize_t length = ::recv(client, part, sizeof part, 0);
    if (length <= 0) return;
    text.append(part, static_cast<size_t>(length));
    if (head != text.npos || (head = text.find("\r\n\r\n")) == text.npos) continue;
    size_t announced = text.find("Content-Length: ");
    size_t body = announced < head ? std::strtoul(text.c_str() + announced + 16, nullptr, 10) : 0;
    // The limit gives way to the true length once the head is complete: a head of 200 bytes and a
    // Content-Length of 50 make 200 + 4 + 50 = 254. A Content-Length found behind the head belongs
    // to the body and counts as 0.
    wanted = std::min(longestRequest, head + 4 + body);
  }
  if (head == text.npos) return;
  size_t path = text.find(' ') + 1;
  int status =
      Answer(text.substr(path, text.find(' ', path) - path), text.substr(0, head), text.substr(head + 4));
  std::string answer =
      fmt::format("HTTP/1.1 {} Heard\r\nConnection: close\r\nContent-Length: 0\r\n\r\n", status);
  ::send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
}

int ReportServer::Answer(const std::string& path, const std::string& head, const std::string& body) {
  // Counted before the wait, so Posts also includes requests that are held back or refused.
  ++_posts;
  while (_status == 0 && !_isStopping) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  if (int status = _status; status != 200) return status;
  try {
    for (Report& report : Read(path, head, body)) {
      if (_prints) {
        fmt::print("{}\n", report.Line());
        std::fflush(stdout);
      }
      // Locked for each report and only after printing, so slow output doesn't hold up Take.
      std::lock_guard guard(_lock);
      _reports.push_back(std::move(report));
    }
    return 200;
  } catch (const std::exception& why) {
    fmt::print(stderr, "{}: {}\n", path, why.what());
    return 400;
  }
}

std::vector<ReportServer::Report> ReportServer::Read(const std::string& path, const std::string& head,
                                                     const std::string& body) const {
  // The ad path may have more behind it, such as a query. The event path must match exactly, and
  // any other path is read as encrypted revenue.
  if (path.starts_with(adEventPath)) return {{path, ReadAdEvent(body)}};
  if (path != eventPath) return {{path, Json::Parse(game::AESUtil::Decrypt(body, _keys.revenue))}};
  bool isPacked = head.find("Content-Encoding: gzip") != head.npos;
  auto& gzip = OVNetwork::CompressFactory::Get(OVNetwork::CompressType::Gzip);
  auto form = ReadForm(isPacked ? gzip.Decompress(body) : body);
  // The signature covers the content as it is after unpacking and decoding, so the check has to
  // follow ReadForm. It comes before the content is parsed.
  if (form["signature"] !=
      OVNetwork::Digest::HmacSha256(OVNetwork::Scrambled(_keys.signing), form["content"]))
    throw std::runtime_error("the signature is wrong");
  std::vector<Report> reports;
  Json content = Json::Parse(form["content"]);
  for (const Json& record : content["data"].Items()) reports.push_back({path, record});
  return reports;
}

}  // namespace tools
