#include "network/socket/Response.h"

#include <fmt/format.h>

#include "app/Lasting.h"
#include "network/NetLog.h"
#include "network/socket/NetGUID.h"

namespace OVNetwork {

using engine::Json;

namespace {

struct Named {
  std::string userId = "none";
  uint32_t id = 0;
  std::function<void(int, std::string_view)> acknowledge;
};
Named& The() { return game::Lasting<Named>(); }

}  // namespace

void NetGUID::SetUserId(std::string_view id) { The().userId = id; }

std::string NetGUID::Generate() {
  uint32_t& id = The().id;
  id = id >= 4294967294u ? 0 : id + 1;
  return fmt::format("c_{}_{}_{}", The().userId, engine::DateTime::UtcNow().Ticks(), id);
}

void Response::SetAckDelegate(std::function<void(int, std::string_view)> acknowledge) {
  The().acknowledge = std::move(acknowledge);
}

void Response::Ack(std::string_view id) const {
  if (!id.empty() && The().acknowledge) The().acknowledge(_requestType, id);
}

void Response::SetDecodeData(Json value) {
  _decodeResult = std::move(value);
  if (_decodeResult.IsNull() && _code != 200) _error = _rawData.empty() ? "data is null" : _rawData;
  if (!_decodeResult.IsObject()) return;
  if (_decodeResult.Find("meta")) HandleMeta(Json(_decodeResult["meta"]));
  if (_decodeResult.Find("data")) _decodeResult = Json(_decodeResult["data"]);
}

void Response::HandleMeta(const Json& meta) {
  if (!meta.IsObject()) return;
  if (const Json* code = meta.Find("code")) {
    if (!code->IsNumber() && code->Plain().find_first_not_of("-0123456789") != std::string::npos) {
      _error = fmt::format("\"{}\" is no code", code->Plain());
      NetLog().Error(_error);
    } else {
      _code = code->IsNumber() ? static_cast<int>(code->AsInt()) : std::atoi(code->Plain().c_str());
      if (_code == 0) _code = 200;
      if (_code != 200 && meta.Find("error_message")) _error = meta["error_message"].Plain();
    }
  }
  if (const Json* id = meta.Find("request_id")) _requestId = id->Plain();
}

void Response::SetRequestTime(engine::DateTime start) {
  _netDuration = static_cast<double>((_receiveTime - start).ticks) / engine::TimeSpan::perMilli;
  NetLog().LogFormat("SocketTime socket cmd:{1}, {0}", _netDuration, _requestType);
  if (_decodeResult.IsObject()) _decodeResult.Set("SocketNetDuration", _netDuration);
}

std::string Response::ToString() const {
  return fmt::format("code:{}, error:{}, data length:{}", _code, _error, _rawData.size());
}

std::string Response::InfoMessage() const {
  std::string info = fmt::format("response cmd:{}, code :{}, requestId:{}", _requestType, _code, _requestId);
  return info + (_error.empty() ? "data:" + _decodeResult.Plain() : "Error:" + _error);
}

std::string HeartResponse::Message() const {
  return fmt::format("HeartCMD: current ping serial is {}",
                     Data().empty() ? 0 : static_cast<uint8_t>(Data()[0]));
}

std::string NobodyResponse::Message() const {
  return fmt::format("NobodyCMD: current code is {}, requestType = {},  message = {}", Code(), Type(),
                     Data());
}

}  // namespace OVNetwork
