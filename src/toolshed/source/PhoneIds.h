#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "analytics/source/InstallFacts.h"
#include "app/Singleton.h"
#include "base/Json.h"

namespace game {

// By which ids a phone and its player are known outside of the game, and why when there is none. They come
// from a library on the phone that may have to look for them; the game itself makes do with what
// `PlatformBridge` answers at once.
class PhoneIds : public Singleton<PhoneIds> {
 public:
  enum class Error { None, NotInit, NotGot, InitFailed, NoAppsFlyer };
  enum class Kind { AdvertisingId, Uuid, Idfa, Idfv, None };
  struct Id {
    std::string text;
    Error error = Error::None;
  };
  struct CustomerId : Id {
    Kind kind = Kind::None;
  };

  void Init();
  bool IsInit() const { return _isInit; }
  PhoneIds& SetCustomerId(const std::string& id);  // before Init; later it stays as it is

  // These fail when the phone has no such library, or says what nobody understands.
  CustomerId GetCustomerId() const;
  Id GetAdvertisingId() const;
  // The same, when the phone knows it: each question is answered once, in a later frame.
  void AskCustomerId(std::function<void(const CustomerId&)> answered);
  void AskAdvertisingId(std::function<void(const Id&)> answered);

  Id GetAppsFlyerId();
  static Id GetIdfa() { return {"", Error::NotGot}; }  // other phones have these two
  static Id GetIdfv() { return {"", Error::NotGot}; }

  // Who brought the player, as far as it has been told here: JSON, or it is ignored.
  void TakeSource(std::string_view record);
  const InstallFacts& Source() const { return _source; }

 private:
  void Ask(std::string_view method, std::function<void(const engine::Json&)> answered);

  bool _isInit = false;
  int _questions = 0;
  std::string _appsFlyerId;
  InstallFacts _source;
};

}  // namespace game
