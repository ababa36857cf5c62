#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "analytics/PhoneFacts.h"
#include "analytics/RecordMail.h"
#include "app/Singleton.h"
#include "base/Json.h"

namespace game {

// What our own servers hear, if the phone's settings name any; without them nothing is written down. Each
// record also says what phone it comes from and who brought the player. Main thread only.
class ServerReports : public Singleton<ServerReports> {
 public:
  ServerReports();
  void Event(std::string_view name, const engine::Json& values);
  void Ad(std::string_view json, std::string_view adChance);
  void BannerReturn(std::string_view json, std::string_view adChance);
  void TellOfPhone();  // once a day

  std::string DeviceId();                           // by which they know this phone
  void TakeSource(std::string_view record);         // an advertisement has brought the player, as JSON
  RecordMail* Mail() const { return _mail.get(); }  // null when nobody wants any

 private:
  const std::unique_ptr<RecordMail> _mail;
  const bool _sendsAds;  // records of ads have a switch of their own
  PhoneFacts _phone;
  int _events = 0;  // since the game was opened
};

}  // namespace game
