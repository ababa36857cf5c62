#pragma once
#include <memory>
#include <string>

#include "analytics/GameReports.h"
#include "analytics/PhoneFacts.h"
#include "analytics/RecordMail.h"
#include "analytics/RevenueReports.h"
#include "app/Singleton.h"

namespace game {

// Sends what the game reports to our own servers as well, if the phone's settings name any; without them
// nothing is written down. Main thread only.
class ServerReports : public GameReports, public Singleton<ServerReports> {
 public:
  ServerReports();
  void TakeSource(std::string_view record);         // an advertisement has brought the player, as JSON
  RecordMail* Mail() const { return _mail.get(); }  // null when nobody wants any

  void Record(std::string_view name, const engine::Json& values) override;
  void AdRecord(std::string_view json, std::string_view adChance) override;
  void BannerReturnRecord(std::string_view json, std::string_view adChance) override;
  void BaseRecord() override;
  std::string DeviceId() override;

  void FirstOpenToday() override;
  void AdWent(AdStep step, AdKind kind, const AdFacts& ad, int64_t millis, std::string_view error) override;

 private:
  // Null when nobody wants them; records of ads have a switch of their own.
  std::unique_ptr<RecordMail> _mail;
  bool _sendsAds = false;
  PhoneFacts _phone;
  int _events = 0;  // since the game was opened
  RevenueReports _revenue;
};

}  // namespace game
