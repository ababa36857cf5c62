#include "network/socket/ResponseCache.h"

#include <utility>

#include "app/Lasting.h"
#include "network/socket/InnerSerializer.h"

namespace OVNetwork {

ResponseCache& ResponseCache::GetInstance() { return game::Lasting<ResponseCache>(); }

std::vector<ResponsePtr> ResponseCache::Parse(std::string_view data, bool httpConnection) {
  std::vector<ResponsePtr> replies;
  InnerSerializer& serializer = InnerSerializer::GetInstance();
  if (httpConnection) {
    serializer.Deserialize(data, true, replies);
    return replies;
  }
  std::string message = std::exchange(_rest, {}).append(data);
  size_t consumed = serializer.Deserialize(message, false, replies);
  _rest = message.substr(consumed);
  return replies;
}

}  // namespace OVNetwork
