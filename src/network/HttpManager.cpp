#include "network/HttpManager.h"

#include <fmt/format.h>

#include "assets/Files.h"
#include "base/Base64.h"
#include "base/Failure.h"
#include "network/AESUtil.h"
#include "storage/preferences/Aes.h"

namespace game {

using engine::HttpRequest;
using engine::HttpResponse;
using engine::Task;

namespace {

constexpr int ResponseCodeOk = 200;
constexpr double postSeconds = 15, forEver = 0;

void Tell(const HttpManager::Callback& callback, const std::string& text) {
  if (callback) callback(text);
}

}  // namespace

std::string AESUtil::Encrypt(std::string_view text, std::string_view key) {
  auto bytes = OVF::Aes::Encrypt(OVF::Aes::Mode::Ecb, key, "", text);
  if (!bytes) throw std::runtime_error("the key has no valid length");
  return engine::ToBase64(*bytes);
}

std::string AESUtil::Decrypt(std::string_view text, std::string_view key) {
  auto bytes = engine::FromBase64(text);
  auto plain = bytes ? OVF::Aes::Decrypt(OVF::Aes::Mode::Ecb, key, "", *bytes) : std::nullopt;
  if (!plain) throw std::runtime_error("the text cannot be decrypted");
  return *plain;
}

std::string HttpManager::GetFinalUploadParam(std::string_view param, std::string_view secretKey) {
  return param.empty() ? "" : AESUtil::Encrypt(param, secretKey);
}
std::string HttpManager::GetFinalResponseString(std::string_view resStr, std::string_view secretKey) {
  return resStr.empty() ? "" : AESUtil::Decrypt(resStr, secretKey);
}

Task<> HttpManager::GetRequestInternal(Call call) { return Ask(std::move(call), {.totalSeconds = forEver}); }

Task<> HttpManager::PostRequestInternal(Call call) {
  return Ask(std::move(call), {.method = "POST", .totalSeconds = postSeconds});
}

Task<> HttpManager::PutRequestInternal(Call call) {
  return Ask(std::move(call), {.method = "PUT", .totalSeconds = forEver});
}

Task<> HttpManager::Ask(Call call, HttpRequest request) {
  std::string failure;
  try {
    request.address = call.url;
    request.headers.assign(call.headers.begin(), call.headers.end());
    if (!request.method.empty())
      request.body = call.shouldEncrypt ? GetFinalUploadParam(call.param, call.secret) : call.param;
    HttpResponse response = co_await engine::Http::Fetch(std::move(request));
    std::string text =
        call.shouldEncrypt ? GetFinalResponseString(response.body, call.secret) : response.body;
    Tell(response.status == ResponseCodeOk ? call.sucCallback : call.failCallBack, text);
    co_return;
  } catch (...) {
    failure = engine::FailureText();
  }
  Tell(call.failCallBack, failure);
}

Task<> HttpManager::UploadFileInternal(Upload upload) {
  auto bytes = engine::Files::ReadFile(upload.path);
  if (!bytes) {
    Tell(upload.failCallBack, fmt::format("{}: cannot be read", upload.path.string()));
    co_return;
  }
  HttpRequest request{.address = upload.url, .totalSeconds = forEver};
  for (auto& [name, value] : upload.param) request.parts.push_back({.name = name, .value = value});
  request.parts.push_back({"file", std::move(*bytes), upload.fileName, upload.mimeType});
  HttpResponse response = co_await engine::Http::Fetch(std::move(request));
  if (response.end != HttpResponse::End::Answered) {
    Tell(upload.failCallBack, response.error);
  } else if (response.status >= 400) {
    Tell(upload.failCallBack, fmt::format("HTTP/1.1 {} {}", response.status, response.reason));
  } else {
    Tell(upload.sucCallback, std::to_string(response.status));
  }
}

}  // namespace game
