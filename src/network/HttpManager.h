#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "app/SingletonComponent.h"
#include "base/Task.h"
#include "device/Http.h"

namespace game {

// The game's calls to its own services: short texts there and back, on request encrypted. Each call ends with
// one of its two callbacks, in a later frame.
class HttpManager : public SingletonComponent<HttpManager> {
 public:
  using Callback = std::function<void(const std::string&)>;
  using Texts = std::map<std::string, std::string>;

  struct Call {
    std::string url;
    std::string param;  // what a POST or PUT says; nothing when empty
    Texts headers;
    Callback sucCallback;   // gets the answer
    Callback failCallBack;  // gets what the service says about it, or why there is no answer to be had
    bool shouldEncrypt = false;
    std::string secret;
  };
  void GetRequest(Call call) { Run(GetRequestInternal(std::move(call))); }
  void PostRequest(Call call) { Run(PostRequestInternal(std::move(call))); }
  void PutRequest(Call call) { Run(PutRequestInternal(std::move(call))); }
  // For a routine of one's own, which the call ends with.
  static engine::Task<> GetRequestInternal(Call call);
  static engine::Task<> PostRequestInternal(Call call);
  static engine::Task<> PutRequestInternal(Call call);

  // Sends a file with a form around it. The callback gets the status: "201".
  struct Upload {
    std::string url;
    std::filesystem::path path;
    std::string fileName;
    Texts param;
    std::string mimeType;
    Callback sucCallback, failCallBack;
  };
  void UploadFile(Upload upload) { Run(UploadFileInternal(std::move(upload))); }
  static engine::Task<> UploadFileInternal(Upload upload);

  static std::string GetFinalUploadParam(std::string_view param, std::string_view secretKey);
  static std::string GetFinalResponseString(std::string_view resStr, std::string_view secretKey);

 private:
  static engine::Task<> Ask(Call call, engine::HttpRequest request);
};

}  // namespace game
