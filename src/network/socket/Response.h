#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/DateTime.h"
#include "base/Json.h"

namespace OVNetwork {

// One reply of the socket's server. What its data means is found out by the decoder for its kind of request.
class Response {
 public:
  Response(int requestType, int code, std::string data = "")
      : _requestType(requestType), _code(code), _rawData(std::move(data)) {}
  virtual ~Response() = default;

  int Type() const { return _requestType; }
  int Code() const { return _code; }
  bool IsSuccess() const { return _code == 200; }
  const std::string& Data() const { return _rawData; }
  const std::string& Error() const { return _error; }
  const std::string& RequestId() const { return _requestId; }
  double NetDuration() const { return _netDuration; }  // milliseconds from the request to its answer
  const engine::Json& Decoded() const { return _decodeResult; }
  virtual std::string Message() const { return _error; }
  std::string ToString() const;
  std::string InfoMessage() const;

  void SetError(std::string_view text) { _error = text; }
  void SetData(std::string bytes) { _rawData = std::move(bytes); }
  // The decoded table may itself say how the request went ("meta"), and then holds the rest in "data".
  void SetDecodeData(engine::Json value);
  void SetRequestTime(engine::DateTime start);
  void Ack(std::string_view id) const;  // tells the server that this one has arrived
  static void SetAckDelegate(std::function<void(int requestType, std::string_view id)> acknowledge);

 private:
  void HandleMeta(const engine::Json& meta);
  int _requestType, _code;
  std::string _rawData, _error, _requestId;
  engine::Json _decodeResult;
  double _netDuration = 0;
  engine::DateTime _receiveTime = engine::DateTime::UtcNow();
};
using ResponsePtr = std::shared_ptr<Response>;

// The server is there.
class HeartResponse : public Response {
 public:
  using Response::Response;
  std::string Message() const override;
};

// A reply without data.
class NobodyResponse : public Response {
 public:
  using Response::Response;
  std::string Message() const override;
};

}  // namespace OVNetwork
