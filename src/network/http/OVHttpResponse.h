#pragma once
#include <cstdint>
#include <fstream>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "assets/SpriteSheet.h"
#include "base/Json.h"

namespace OVNetwork {

class OVAssetBundle;

// What a request is for decides what becomes of its answer.
enum class RequestType : uint16_t {
  Default = 0,  // the file's name
  InternalPing = 1,
  InternalOpen = 2,
  Picture = 3,
  Text = 4,
  File = 5,  // the open file
  Bundle = 6,
  ProtoBuf = 7,
  Binary = 8,
  SignUp = 1000,
  CustomBaseline = 10000,  // from here on others decide
};

// Results of requests, beside the server's own.
struct ResponseCode {
  static constexpr int OK = 200, RequestTimeout = 408, ErrorRangeNotSatisfiable = 416, ErrorCancel = 10000,
                       ErrorNotConfigured = 10001, ErrorNotOpen = 10002, ErrorInvalidData = 10004,
                       ErrorOnError = 10005, Timeout = 10008, Failed = -1;
};

using Picture = engine::SpriteSheet::Pixels;
using ReceivedData = std::variant<std::monostate, std::string, engine::Json, std::shared_ptr<std::ifstream>,
                                  std::shared_ptr<const Picture>, std::shared_ptr<OVAssetBundle>>;

// How a request ended. Whatever went wrong stands here; nothing is thrown.
struct OVHttpResponse {
  int Code = 0;
  std::string Message;
  ReceivedData Data;
  int64_t ContentLength = 0;                           // of the whole file; 0 when the server doesn't say
  std::optional<double> FinishedIn;                    // seconds, when there was an exchange
  std::vector<std::pair<std::string, double>> Timing;  // its steps, where the device tells them

  bool IsSuccess() const { return Code == ResponseCode::OK; }
  const std::string& Text() const {  // "" when the data is something else
    static const std::string none;
    const std::string* text = std::get_if<std::string>(&Data);
    return text ? *text : none;
  }
};

}  // namespace OVNetwork
