#include "adevents/upload/HttpSender.h"

#include <fstream>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <system_error>

namespace adevents {

namespace {

bool IsAddress(std::string_view text) {
  size_t host = text.find("://") + 3;
  bool isKnown = text.starts_with("https://") || text.starts_with("http://");
  return isKnown && host < text.size() && text[host] != '/' && text.find(' ') == text.npos;
}

HttpSender::Answer AnswerOf(const engine::HttpResponse& response, bool hasBody) {
  using End = engine::HttpResponse::End;
  if (response.end == End::Answered) return {response.body, response.status, ""};
  bool isNotSent = hasBody && (response.end == End::NoConnectionInTime || response.server.empty());
  return {response.body, isNotSent ? HttpSender::notSent : HttpSender::noAnswer, response.error};
}

}  // namespace

void HttpSender::Request(engine::HttpRequest request, Answered answered) {
  if (!IsAddress(request.address))
    return answered({"\"" + request.address + "\" is no address", notStarted, ""});
  request.headers.emplace_back("Content-Type", "application/json");
  _serial.Post([this, request = std::move(request), answered = std::move(answered)]() mutable {
    auto number = std::make_shared<int>();
    request.onEnd = [this, number, answered,
                     hasBody = request.body.has_value()](engine::HttpResponse& response) {
      _serial.Post([this, number, answered, answer = AnswerOf(response, hasBody)] {
        _http.Abort(*number);  // its place is free again
        answered(answer);
      });
    };
    *number = _http.Send(std::move(request), [](auto&) {});
  });
}

void HttpSender::Download(const std::string& address, const std::filesystem::path& target,
                          const std::filesystem::path& temporary, std::function<void()> done) {
  constexpr double longestSilence = 30;
  auto file = std::make_shared<std::ofstream>(temporary, std::ios::binary);
  auto write = [file](const engine::HttpResponse&, std::string_view bytes) {
    if (!file->write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
      throw std::runtime_error("the disk refuses the file");
  };
  Request({.address = address, .totalSeconds = 0, .silentSeconds = longestSilence, .onBytes = write},
          [=](const Answer& answer) {
            file->close();
            std::error_code refused;
            if (answer.status != 200 || !*file) {
              std::filesystem::remove(temporary, refused);
              return;
            }
            std::filesystem::rename(temporary, target, refused);
            if (!refused && done) done();
          });
}

}  // namespace adevents
