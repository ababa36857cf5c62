#include "base/Clock.h"
#include "device/Http.h"
#include "scene/World.h"

namespace engine {

namespace {

std::unique_ptr<Http>& SharedClient() {
  static std::unique_ptr<Http> client;
  return client;
}

}  // namespace

Http& Http::Shared() {
  auto& client = SharedClient();
  if (!client) {
    client = std::make_unique<Http>();
    World::Attend(World::Moment::Begin, [](double) {
      if (SharedClient()) SharedClient()->Tell();
    });
    World::Attend(World::Moment::Reset, [](double) { SharedClient().reset(); });
  }
  return *client;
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
