#include "network/socket/InnerSerializer.h"

#include <fmt/format.h>

#include <cstring>
#include <limits>
#include <stdexcept>

#include "app/Lasting.h"
#include "base/Failure.h"
#include "base/Random.h"
#include "base/Strings.h"
#include "network/http/CompressFactory.h"
#include "network/http/HttpConfiguration.h"
#include "network/socket/OVSocketManager.h"
#include "network/socket/ResponseCache.h"
#include "utility/log/Logger.h"

namespace OVNetwork {

namespace {

const game::Utility::Logger& SerializerLog() {
  static const game::Utility::Logger log("InnerSerializer");
  return log;
}

// What kind of value follows. A byte below the first of them is a value itself.
enum BodyType : uint8_t {
  INT16 = 0xF0,
  INT32,
  INT64,
  FLOAT32,
  FLOAT64,
  VECTOR2,
  VECTOR3,
  STRING = 0xFA,
  LSTRING,
  PROTOBUF,
  BINDATA
};

constexpr size_t headLength = 4, trailerLength = 2, preambleLength = 4;

class Writer {
 public:
  template <class T>
  Writer& Add(T value) {
    _bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    return *this;
  }
  Writer& Add(std::string_view bytes) {
    _bytes += bytes;
    return *this;
  }
  std::string Take() { return std::move(_bytes); }

 private:
  std::string _bytes;
};

// Reads one frame's body and never beyond it.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : _rest(bytes) {}
  size_t Left() const { return _rest.size(); }
  std::string_view Bytes(size_t count) {
    if (count > _rest.size()) throw std::runtime_error("Unable to read beyond the end of the stream.");
    std::string_view bytes = _rest.substr(0, count);
    _rest.remove_prefix(count);
    return bytes;
  }
  template <class T>
  T Number() {
    T number;
    std::memcpy(&number, Bytes(sizeof number).data(), sizeof number);
    return number;
  }
  // The length counts four bytes that come first.
  std::string_view Packed(uint32_t& expectedLength) {
    size_t count = Number<uint16_t>();
    expectedLength = Number<uint32_t>();
    if (count < 4) throw std::runtime_error(fmt::format("{} is no length of data", count));
    return Bytes(count - 4);
  }

 private:
  std::string_view _rest;
};

std::string Decompress(std::string_view packed, uint32_t expectedLength) {
  std::string data;
  try {
    data = CompressFactory::Get(CompressType::Zip).Decompress(packed);
  } catch (...) {
    SerializerLog().LogException(engine::FailureText());
    return "";
  }
  if (data.size() == expectedLength) return data;
  SerializerLog().ErrorFormat("data length is not equal, should be {}, now is {}", expectedLength,
                              data.size());
  return "";
}

}  // namespace

InnerSerializer& InnerSerializer::GetInstance() { return game::Lasting<InnerSerializer>(); }

void InnerSerializer::Clear() { *this = {}; }

std::string InnerSerializer::Serialize(int requestType, std::string_view data, bool shouldSign,
                                       CMDType cmdType) {
  if (requestType == signUp) {
    ResponseCache::GetInstance().Clear();
    Clear();
  }
  Writer frame;
  if (shouldSign) {
    auto random = static_cast<int16_t>(engine::Random::OfBeauty().Int(-32768, 32766));
    frame.Add(random).Add(static_cast<int16_t>(random ^ NetworkGlobalConfig::Get().VerificationMask));
  }
  frame.Add(cmdType).Add(shouldSign ? uint8_t(0) : _serials[static_cast<int>(cmdType)]++);
  if (cmdType == CMDType::Heart) return frame.Add(int16_t(0)).Take();

  constexpr size_t ownBytes = 6;
  if (data.size() + ownBytes > std::numeric_limits<int16_t>::max())
    throw std::overflow_error(fmt::format("a request can't carry {} bytes", data.size()));
  return frame.Add(static_cast<int16_t>(data.size() + ownBytes))
      .Add(INT16)
      .Add(static_cast<int16_t>(requestType))
      .Add(LSTRING)
      .Add(static_cast<int16_t>(data.size()))
      .Add(data)
      .Add(int16_t(0))
      .Take();
}

size_t InnerSerializer::Deserialize(std::string_view buffer, bool httpConnection,
                                    std::vector<ResponsePtr>& cmds) {
  size_t consumed = 0;
  bool hasPreamble = httpConnection || !_firstPackageParsed;
  try {
    while (buffer.size() - consumed >= headLength) {
      if (std::exchange(hasPreamble, false)) {
        if (!httpConnection) _firstPackageParsed = true;
        consumed += preambleLength;
        continue;
      }
      Reader head(buffer.substr(consumed, headLength));
      auto kind = static_cast<CMDType>(head.Number<uint8_t>());
      auto serial = head.Number<uint8_t>();
      size_t length = head.Number<uint16_t>();
      if (kind == CMDType::Heart || length == 0) {
        cmds.push_back(std::make_shared<HeartResponse>(1, 200, std::string{static_cast<char>(serial), '\0'}));
        consumed += headLength;
        continue;
      }
      size_t end = consumed + headLength + length + trailerLength;
      if (end > buffer.size()) break;
      cmds.push_back(ReadReply(buffer.substr(consumed + headLength, length)));
      consumed = end;
    }
    return consumed;
  } catch (...) {
    std::string why = engine::FailureText();
    SerializerLog().LogException(why);
    Clear();
    OVSocketManager::Instance().OnError(why);
    return buffer.size();
  }
}

// Without the trailer.
ResponsePtr InnerSerializer::ReadReply(std::string_view frame) {
  Reader reader(frame);
  auto kind = reader.Number<uint8_t>();
  int requestType = kind < INT16      ? kind
                    : kind == STRING  ? engine::LeadingNumber<int>(reader.Bytes(reader.Number<uint8_t>()))
                    : kind == LSTRING ? engine::LeadingNumber<int>(reader.Bytes(reader.Number<uint16_t>()))
                                      : reader.Number<uint16_t>();
  int code = reader.Number<uint8_t>();
  if (code >= INT16) code = reader.Number<uint16_t>();
  if (reader.Left() == 0) return std::make_shared<NobodyResponse>(static_cast<uint16_t>(requestType), code);

  auto reply = std::make_shared<Response>(requestType, code);
  auto tag = reader.Number<uint8_t>();
  uint32_t expectedLength = 0;
  auto bytes = [&](size_t count) { reply->SetData(std::string(reader.Bytes(count))); };
  switch (tag) {
    case INT16:
      bytes(2);
      break;
    case INT32:
    case FLOAT32:
      bytes(4);
      break;
    case INT64:
    case FLOAT64:
      bytes(8);
      break;
    case STRING:
      bytes(reader.Number<uint8_t>());
      break;
    case LSTRING:
      bytes(reader.Number<uint16_t>());
      break;
    case PROTOBUF:
      reply->SetData(std::string(reader.Packed(expectedLength)));
      break;
    case BINDATA: {
      std::string_view packed = reader.Packed(expectedLength);
      reply->SetData(Decompress(packed, expectedLength));
      break;
    }
    default:
      if (tag > VECTOR3)
        throw std::runtime_error(
            fmt::format("BinaryParse unknown type:{}, CommonId:{}, commandType:{}, Code:{}", tag, requestType,
                        kind, code));
  }
  if (reader.Left() == 0) return reply;
  if (auto idKind = reader.Number<uint8_t>(); idKind != STRING)
    throw std::runtime_error(fmt::format("the type of pushID error {}", idKind));
  reply->Ack(reader.Bytes(reader.Number<uint8_t>()));
  return reply;
}

}  // namespace OVNetwork
