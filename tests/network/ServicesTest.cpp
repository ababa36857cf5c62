#include <fmt/ranges.h>

#include "Eventually.h"
#include "engine/Server.h"
#include "network/AESUtil.h"
#include "network/HttpManager.h"
#include "network/Network.h"

using namespace game;

namespace {

struct ServicesTest : Network {
  Server service;
  std::string secret = "0123456789abcdef";
  std::vector<std::string> told;

  void SetUp() override {
    Network::SetUp();
    auto answer = [](std::string_view status, std::string_view text) {
      return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\n\r\n{}", status, text.size(), text);
    };
    service.answers = {{"/good", answer("200 OK", "shell")},
                       {"/empty", answer("200 OK", "")},
                       {"/made", answer("201 Created", "")},
                       {"/secret", answer("200 OK", AESUtil::Encrypt("pearl", secret))},
                       {"/bad", answer("404 Not Found", "no such shell")}};
    service.Start();
  }
  HttpManager::Call Call(std::string_view path, bool isSecret = false) {
    return {.url = service.Address(path),
            .param = "tide",
            .sucCallback = [this](const std::string& text) { told.push_back("+" + text); },
            .failCallBack = [this](const std::string& text) { told.push_back("-" + text); },
            .shouldEncrypt = isSecret,
            .secret = secret};
  }
  std::string Told() {
    Eventually([&] { return !told.empty(); });
    for (int i = 0; i < 5; ++i) Frame();
    return fmt::format("{}", fmt::join(std::exchange(told, {}), ","));
  }
};

}  // namespace

TEST_F(ServicesTest, EachCallEndsOnce) {
  HttpManager& services = HttpManager::Instance();
  services.PostRequest(Call("/good"));
  EXPECT_EQ(Told(), "+shell");
  EXPECT_TRUE(service.Asked().starts_with("POST /good"));
  EXPECT_TRUE(service.Asked().ends_with("\r\n\r\ntide"));
  services.GetRequest(Call("/bad"));
  EXPECT_EQ(Told(), "-no such shell");
  services.PutRequest(Call("/secret", true));
  EXPECT_EQ(Told(), "+pearl");
  EXPECT_TRUE(service.Asked().starts_with("PUT /secret"));
  EXPECT_TRUE(service.Asked().ends_with(AESUtil::Encrypt("tide", secret)));
  services.PostRequest(Call("/good", true));  // the answer isn't encrypted
  EXPECT_EQ(Told(), "-the text cannot be decrypted");
  services.GetRequest(Call("/empty", true));
  EXPECT_EQ(Told(), "+");
  EXPECT_EQ(AESUtil::Encrypt("pearl", secret), "TBcOVahCf9aGNXAjZN4YJQ==");
}

TEST_F(ServicesTest, AnUploadThatCannotBeReadIsToldToo) {
  HttpManager& services = HttpManager::Instance();
  HttpManager::Call call = Call("/made");
  HttpManager::Upload upload{call.url,          folder / "round.zip", "round.zip",      {{"day", "1"}},
                             "application/zip", call.sucCallback,     call.failCallBack};
  services.UploadFile(upload);
  EXPECT_TRUE(Told().ends_with("round.zip: cannot be read"));
  engine::Files::WriteFile(folder / "round.zip", "PK");
  services.UploadFile(upload);
  EXPECT_EQ(Told(), "+201");
  upload.url = service.Address("/bad");
  services.UploadFile(upload);
  EXPECT_EQ(Told(), "-HTTP/1.1 404 Not Found");
}
