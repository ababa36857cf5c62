#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/Singleton.h"
#include "base/Json.h"
#include "network/http/DataTransfer.h"
#include "network/http/HttpConfiguration.h"

namespace OVNetwork {

// The way to get something from a server: a text, a picture, a file that may go on where it broke off.
//
//   auto answer = co_await OVHttpManager::Instance().SendMessageAsync(
//       {.type = RequestType::File, .url = address, .fileName = file, .topic = "journey"});
//   if (answer->Result().IsSuccess()) ...
//
// Requests of one topic run one after the other. Nothing fails but the answer's code. Main thread only.
class OVHttpManager : public game::Singleton<OVHttpManager> {
 public:
  ~OVHttpManager();

  enum class Method : uint8_t { Get, Post };
  using OnDownloadProgress = std::function<void(int64_t downloaded, int64_t downloadLength)>;
  using OnResponseFinish =
      std::function<void(int code, const ReceivedData& data, const std::string& message)>;

  struct Request {
    RequestType type = RequestType::Default;
    std::string url;
    std::string fileName;  // where it is stored; in memory when empty
    int64_t longest = 0;   // bytes that this file may have; 0: any number
    std::string topic;
    engine::Json info = {};  // what a post says; sent only when posts are signed
    OnDownloadProgress progress = {};
    Method method = Method::Get;
    std::vector<std::pair<std::string, std::string>> headers = {};
    bool isSendLog = true;
  };
  game::Utility::IAwaiterOf<OVHttpResponse> SendMessageAsync(Request request);
  void SendMessage(Request request, OnResponseFinish responseFinish);
  // The first that stores its answer under this name.
  void Cancel(std::string_view path);

 private:
  std::shared_ptr<DataTransfer> MakeDataTransfer(const Request& request,
                                                 const HttpConfiguration& configuration);
  static void AddPostData(engine::HttpRequest& into, const Request& request, CompressType compress);
  static void Log(const Request& request);
  std::vector<std::shared_ptr<DataTransfer>> _running;
};

}  // namespace OVNetwork
