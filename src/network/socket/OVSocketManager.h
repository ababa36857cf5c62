#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/Singleton.h"
#include "base/Json.h"
#include "device/WebSocket.h"
#include "network/socket/InnerSerializer.h"
#include "network/socket/ResponseHandlerManager.h"
#include "utility/async/AwaitAble.h"

namespace OVNetwork {

enum class SocketStatus { Unknown, Connecting, Connected, Error, Disconnect };

struct WebSocketConfiguration {
  std::string Host;               // "wss://..."
  double ConnectionTimeout = 20;  // seconds
  double RetryInterval = 5;
  double PingInterval = 15;
  int RetryCount = 3;
};

// One open line to the game's server. The first request signs up; all others wait until the server has
// agreed. While nobody speaks, a heartbeat keeps the line open. Main thread only.
class OVSocketManager : public game::Singleton<OVSocketManager> {
 public:
  OVSocketManager();

  // Tries several times. What comes back fails with the last reason.
  game::Utility::IAwaiter OpenSocketAsync(WebSocketConfiguration configuration);
  game::Utility::IAwaiter CloseAsync();
  bool IsOpen() const { return _webSocket && _webSocket->GetState() == engine::WebSocket::State::Open; }

  // The table gets a "request_id", by which its reply finds back. Seconds; 0 waits for ever.
  AsyncCompletionHttpPtr SendMessageAsync(int requestType, engine::Json postData = engine::Json::Object(),
                                          double timeout = 0);
  AsyncCompletionHttpPtr SendEncryptMessage(int requestType, engine::Json postData, double timeout = 0);
  AsyncCompletionHttpPtr SendMessageInternalAsync(const AsyncCompletionHttp::Sent& request);

  void OnError(std::string_view reason);  // what came can't be read: the line is given up

  SocketStatus Status = SocketStatus::Unknown;
  std::function<void(SocketStatus, std::string_view message)> OnConnectionStateChange;
  bool Background = false;  // tells of changes only then

 private:
  using Operation = std::shared_ptr<game::Utility::SimpleAsyncOperation>;
  game::Utility::IAwaiter InternalOpenSocket(const WebSocketConfiguration& configuration);
  game::Utility::IAwaiter SendMessageInternal(int requestType, std::string data, CMDType cmdType);
  bool Close();
  void Forget();
  void HandleOnOpen();
  void HandleOnClosed(uint16_t code, std::string_view message);
  void HandleOnError(std::string_view reason);
  void HandleOnBinary(std::string_view data);
  void ConnectionStateChange(SocketStatus status, std::string_view message);
  void SendPing();
  void CancelPing();

  WebSocketConfiguration _configuration;
  std::shared_ptr<engine::WebSocket> _webSocket;
  Operation _opened = std::make_shared<game::Utility::SimpleAsyncOperation>();
  Operation _signedUp = std::make_shared<game::Utility::SimpleAsyncOperation>();
  Operation _closed = std::make_shared<game::Utility::SimpleAsyncOperation>();
  uint64_t _ping = 0;
};

}  // namespace OVNetwork
