#include "network/socket/ResponseHandlerManager.h"

#include <fmt/format.h>

#include <map>

#include "app/Lasting.h"
#include "base/Failure.h"
#include "network/NetLog.h"
#include "network/http/OVHttpResponse.h"
#include "network/socket/OVSocketManager.h"
#include "utility/JsonValues.h"

namespace OVNetwork {

using engine::Json;

namespace {

struct ResponseHandler {
  std::shared_ptr<IDecode> decoder;
  std::function<void(const Response&)> onComplete;
  std::map<std::string, AsyncCompletionHttpPtr, std::less<>> awaiting;  // by request

  // A reply that doesn't say to which request it belongs can only belong to the only one.
  AsyncCompletionHttpPtr TakeAwaiterOf(const Response& response) {
    auto found = awaiting.find(response.RequestId());
    if (response.RequestId().empty() && !awaiting.empty()) {
      game::Utility::Logger::GlobalLogger().ErrorFormat("response requestId is null, cmd:{}, code:{}, msg:{}",
                                                        response.Type(), response.Code(), response.Error());
      found = awaiting.size() == 1 ? awaiting.begin() : awaiting.end();
    }
    if (found == awaiting.end()) return nullptr;
    auto awaiter = std::move(found->second);
    awaiting.erase(found);
    return awaiter;
  }
};
using Handlers = std::map<int, ResponseHandler>;
Handlers& The() { return game::Lasting<Handlers>(); }

}  // namespace

// --- decoders ---

Json JsonDecode::Decode(const Response& response) const {
  if (!response.IsSuccess() || response.Data().empty()) return {};
  Json table = game::Utility::OrvaneJson::Deserialize(response.Data()).value_or(Json());
  return table.IsObject() ? table : Json();
}

Json StringDecode::Decode(const Response& response) const {
  return response.IsSuccess() && !response.Data().empty() ? Json(response.Data()) : Json();
}

// --- requests that wait ---

AsyncCompletionHttpPtr AsyncCompletionHttp::NullObject() {
  static const auto null = [] {
    auto source = std::make_shared<AsyncCompletionHttp>();
    source->SetError("null");
    return source;
  }();
  return null;
}

int AsyncCompletionHttp::ResponseCode() const { return IsDone() && Result() ? Result()->Code() : 0; }

std::string AsyncCompletionHttp::Error() const {
  if (HasFailed()) return AwaitAble::Error();
  if (!IsDone() || !Result()) return fmt::format("req_id:{},error:Result is null", Request.RequestId);
  if (Result()->Error().empty()) return "";
  return fmt::format("req_id:{},error:{}", Request.RequestId, Result()->Error());
}

std::string AsyncCompletionHttp::ToString() const {
  return fmt::format("ResponseCode:{}, Error:{}", ResponseCode(), Error());
}

AsyncCompletionHttpPtr AsyncCompletionHttp::ResendAsync() const {
  if (Request.RequestId.empty()) return NullObject();
  NetLog().LogFormat("ResendAsync require cmd:{} , RequestId {}", Request.RequestType, Request.RequestId);
  return OVSocketManager::Instance().SendMessageInternalAsync(Request);
}

// --- handlers ---

void ResponseHandlerManager::RegisterDecoder(int cmd, std::shared_ptr<IDecode> decode,
                                             std::function<void(const Response&)> onComplete) {
  if (decode) The()[cmd] = {std::move(decode), std::move(onComplete), {}};
}
bool ResponseHandlerManager::HasDecoder(int cmd) { return The().contains(cmd); }
void ResponseHandlerManager::UnRegisterDecoder(int cmd) { The().erase(cmd); }

AsyncCompletionHttpPtr ResponseHandlerManager::GetAwaiter(int cmd, std::string_view requestId) {
  auto handler = The().find(cmd);
  if (handler == The().end() || requestId.empty()) return nullptr;
  auto [place, isNew] = handler->second.awaiting.try_emplace(std::string(requestId));
  if (!isNew) return place->second;
  auto awaiter = place->second = std::make_shared<AsyncCompletionHttp>();
  awaiter->OnCompleted(
      [cmd, id = std::string(requestId)](game::Utility::AwaitAble&) {  // also when time is over
        if (auto handler = The().find(cmd); handler != The().end()) handler->second.awaiting.erase(id);
      });
  return awaiter;
}

Json ResponseHandlerManager::HandleResponse(const ResponsePtr& response) {
  auto found = response ? The().find(response->Type()) : The().end();
  if (found == The().end()) return {};
  try {
    response->SetDecodeData(found->second.decoder->Decode(*response));
    NetLog().Log(response->InfoMessage());
    auto onComplete = found->second.onComplete;  // whoever is told may register others
    if (auto awaiter = found->second.TakeAwaiterOf(*response)) {
      response->SetRequestTime(awaiter->StartTime);
      awaiter->Done(response);
    }
    if (onComplete) engine::Guarded([&] { onComplete(*response); });
    return response->Decoded();
  } catch (...) {
    NetLog().LogException(engine::FailureText());
    return {};
  }
}

void ResponseHandlerManager::ProcessError(int code, int requestType, std::string_view error) {
  HandleResponse(std::make_shared<Response>(requestType, code, std::string(error)));
}
void ResponseHandlerManager::InvalidData(int requestType) {
  ProcessError(ResponseCode::ErrorInvalidData, requestType, "input data error, serialize result is null!");
}
void ResponseHandlerManager::PreConfig(int requestType) {
  ProcessError(ResponseCode::ErrorNotConfigured, requestType,
               "websock is not init or aborted by server yet!");
}
void ResponseHandlerManager::PreOpen(int requestType) {
  ProcessError(ResponseCode::ErrorNotOpen, requestType, "websock is not open yet!");
}

}  // namespace OVNetwork
