#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "network/socket/Response.h"

namespace OVNetwork {

enum class CMDType : uint8_t { Heart, Normal };

// How requests and replies are written on the socket: frames with a head of four bytes, all numbers with
// their lowest byte first. One connection at a time; a sign-up begins a new one.
class InnerSerializer {
 public:
  static InnerSerializer& GetInstance();

  // The first frame of a connection is signed: the server recognises the game by it. Throws when there are
  // more bytes than a frame can hold.
  std::string Serialize(int requestType, std::string_view data, bool shouldSign, CMDType cmdType);
  // Adds the replies that are complete. The number is how many bytes they took; the rest waits for more. A
  // damaged message ends the connection, and counts as taken.
  size_t Deserialize(std::string_view buffer, bool httpConnection, std::vector<ResponsePtr>& cmds);
  void Clear();

  static constexpr int signUp = 1000;

 private:
  struct Frame;
  static ResponsePtr ReadReply(std::string_view frame);

  uint8_t _serials[2] = {0, 0};
  bool _firstPackageParsed = false;
};

}  // namespace OVNetwork
