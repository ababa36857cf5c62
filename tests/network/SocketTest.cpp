#include "Eventually.h"
#include "network/Network.h"
#include "network/SocketServer.h"
#include "network/http/CompressFactory.h"
#include "network/socket/OVSocketManager.h"
#include "network/socket/ResponseCache.h"

using namespace OVNetwork;
using namespace std::string_literals;

namespace {

std::string Framed(std::string body) {
  return "\x01\x00"s + static_cast<char>(body.size()) + "\0"s + std::move(body) + "\0\0"s;
}
// What the replies in a message say, one after the other.
std::string Read(std::string_view message, bool isHttp = true) {
  std::string text;
  for (auto& reply : ResponseCache::GetInstance().Parse(message, isHttp))
    text += fmt::format("[{} {} {}]", reply->Type(), reply->Code(), reply->Data());
  return text;
}

struct SocketTest : Network {
  SocketServer line;
  static OVSocketManager& Manager() { return OVSocketManager::Instance(); }
  bool Open() {
    auto opened = Manager().OpenSocketAsync({.Host = line.Address(), .PingInterval = 0.2});
    return Eventually([&] { return opened->IsDone(); }) && !opened->HasFailed();
  }
};

}  // namespace

TEST_F(SocketTest, RequestsAreWrittenAsTheServerReadsThem) {
  auto& writer = InnerSerializer::GetInstance();
  std::string signUp = writer.Serialize(1000, "{}", true, CMDType::Normal);
  EXPECT_EQ(signUp.size(), 4 + 12 + 2u);
  EXPECT_EQ(signUp.substr(0, 2), signUp.substr(2, 2)) << "the mask is 0";
  EXPECT_EQ(signUp[5], 0);
  EXPECT_EQ(writer.Serialize(22000, "0123456789", false, CMDType::Normal),
            "\x01\x00\x10\x00\xF0\xF0\x55\xFB\x0A\x00"
            "0123456789\0\0"s);
  for (int i = 1; i < 256; ++i) writer.Serialize(1, "", false, CMDType::Normal);
  EXPECT_EQ(writer.Serialize(1, "", false, CMDType::Normal)[1], 0);
  EXPECT_EQ(writer.Serialize(1, "", false, CMDType::Heart), "\0\0\0\0"s);
  EXPECT_THROW(writer.Serialize(1, std::string(32'762, 'x'), false, CMDType::Normal), std::overflow_error);
}

TEST_F(SocketTest, RepliesAreReadAndDamagedOnesAreGivenUp) {
  std::string head = "\xF0\x10\x27\xF0\xC8\x00"s;  // request 10000, code 200
  std::string packed = *CompressFactory::Get(CompressType::Zip).Compress("shell");
  auto withLength = [](size_t count) { return std::string{static_cast<char>(count), '\0'}; };
  struct Case {
    std::string message, expected;
  } cases[] = {
      {Framed(head), "[10000 200 ]"},
      {Framed("\x05\x07"), "[5 7 ]"},
      {Framed("\xFA\x02"
              "12\x07"),
       "[12 7 ]"},  // its type is a text, and it has no data
      {Framed(head + "\xFA\x05shell"), "[10000 200 shell]"},
      {Framed(head + "\xFA\x05shell\xFA\x02id"), "[10000 200 shell]"},
      {Framed(head + "\xFD" + withLength(packed.size() + 4) + "\x05\0\0\0"s + packed), "[10000 200 shell]"},
      {Framed(head + "\xFD" + withLength(packed.size() + 4) + "\x06\0\0\0"s + packed), "[10000 200 ]"},
      {"\0\x07\0\0"s + Framed("\x05\x07"), "[1 200 \x07\0][5 7 ]"s},  // a heartbeat first
      {Framed("\x05\x07") + Framed(head + "\xF8"), "[5 7 ]"},
      {Framed("\x05\x07") + Framed(head + "\xFC\x03\0\0\0\0\0"s), "[5 7 ]"},  // shorter than nothing
      {Framed(head + "\xFB\xFF\x00"s) + std::string(300, 'x'), ""},           // beyond its own end
  };
  for (auto& [message, expected] : cases) EXPECT_EQ(Read("HEAD" + message), expected);

  // On the socket only the first message begins so, and a reply may come in pieces.
  InnerSerializer::GetInstance().Clear();
  EXPECT_EQ(Read("HEAD", false), "");
  std::string reply = Framed(head + "\xFA\x05shell");
  EXPECT_EQ(Read(reply.substr(0, 9), false), "");
  EXPECT_EQ(Read(reply.substr(9), false), "[10000 200 shell]");
}

namespace {

struct Level {
  int number = 0;
  Fields(number)
  static std::optional<Level> Parse(std::string_view bytes) {
    return bytes.size() == 1 ? std::optional(Level{bytes[0]}) : std::nullopt;
  }
};

}  // namespace

// Whoever reads a kind of reply hears why there is none, and may bring a kind of message of his own.
TEST_F(SocketTest, ARequestThatCannotGoOutIsAnswered) {
  std::string told;
  ResponseHandlerManager::RegisterDecoder(5, std::make_shared<MessageDecode<Level>>(), [&](auto& response) {
    told += fmt::format("{} {} {};", response.Code(), response.Error(), response.Decoded()["number"].AsInt());
  });
  ResponseHandlerManager::InvalidData(5);
  ResponseHandlerManager::PreConfig(5);
  ResponseHandlerManager::PreOpen(5);
  ResponseHandlerManager::HandleResponse(std::make_shared<Response>(5, 200, "\x07"));
  EXPECT_EQ(told,
            "10004 input data error, serialize result is null! 0;"
            "10001 websock is not init or aborted by server yet! 0;"
            "10002 websock is not open yet! 0;200  7;");
}

TEST_F(SocketTest, RequestsWaitForTheSignUpAndFindTheirReplies) {
  ASSERT_TRUE(Open());
  ResponseHandlerManager::RegisterDecoder(5, std::make_shared<JsonDecode>(), {});
  auto asked = Manager().SendMessageAsync(5, engine::Json::Object({{"level", 3}}));
  auto late = Manager().SendMessageAsync(5, engine::Json::Object(), 0.3);
  for (int i = 0; i < 20; ++i) Frame(0.001);
  EXPECT_TRUE(line.Heard().empty());
  Manager().SendMessageAsync(1000);
  ASSERT_TRUE(Eventually([&] { return line.Heard().size() == 1; }));
  line.Say("HEAD" + Framed("\xF0\xE8\x03\xF0\xC8\x00\xFA\x02{}"s));
  ASSERT_TRUE(Eventually([&] { return line.Heard().size() == 3; }));
  EXPECT_NE(line.Heard()[1].find(R"({"level":3,"request_id":"c_none_)"), std::string::npos);

  std::string text =
      fmt::format(R"({{"meta":{{"code":0,"request_id":"{}"}},"data":{{"a":1}}}})", asked->Request.RequestId);
  line.Say(Framed("\x05\xF0\xC8\x00\xFA"s + static_cast<char>(text.size()) + text));
  ASSERT_TRUE(Eventually([&] { return asked->IsDone(); }));
  EXPECT_TRUE(asked->IsSuccess());
  EXPECT_EQ(asked->Result()->Decoded()["a"].AsInt(), 1);
  EXPECT_TRUE(Eventually([&] { return late->IsDone(); }));
  EXPECT_EQ(late->Error(), "Timed Out");
  EXPECT_TRUE(Eventually([&] { return line.Heard().back().size() == 4; })) << "no heartbeat came";

  line.Say(Framed("\x05\xF0\xC8\x00\xF9"s));  // nonsense ends the line
  EXPECT_TRUE(Eventually([&] { return !Manager().IsOpen(); }));
  EXPECT_EQ(Manager().Status, SocketStatus::Error);
  EXPECT_TRUE(Open()) << "and it can be opened again";
}

TEST_F(SocketTest, AnOpenThatFailsCanBeTriedAgain) {
  for (std::string host : {"", "ws://127.0.0.1:1/"}) {
    auto opened = Manager().OpenSocketAsync({.Host = host, .RetryInterval = 0.01, .RetryCount = 2});
    EXPECT_TRUE(Manager().OpenSocketAsync({})->HasFailed()) << "one at a time";
    ASSERT_TRUE(Eventually([&] { return opened->IsDone(); }));
    EXPECT_TRUE(opened->HasFailed());
    EXPECT_EQ(Manager().Status, SocketStatus::Error) << host;
  }
}
