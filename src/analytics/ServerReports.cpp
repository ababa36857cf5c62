#include "analytics/ServerReports.h"

#include <fmt/format.h>

#include <utility>

#include "analytics/Records.h"
#include "analytics/SourceTags.h"
#include "base/Log.h"
#include "device/Preferences.h"
#include "host/PlatformBridge.h"
#include "network/ScrambledKey.h"
#include "state/LogHelper.h"
#include "state/store/DayCounter.h"

namespace game {

using engine::Json;

namespace {

constexpr size_t keyLength = 32;

// Developers follow a record from the moment at which it is told until it lies in its file.
struct Kind {
  RecordMail::Box box;
  std::string_view channel, submitted, written;
};
constexpr Kind anEvent{RecordMail::Box::Events, "game", "SubmitData2ES", "GenerateData"};
constexpr Kind anAd{RecordMail::Box::Ads, "ad", "SubmitAdData2ES", "GenerateAdData"};
constexpr Kind thePhone{RecordMail::Box::Ads, "ad", "SubmitBaseData2ES", "GenerateBaseData"};

void Add(RecordMail& mail, const Kind& kind, std::string_view name, RecordMail::WriteRecord write) {
  if (!LogHelper::WouldLog()) return mail.Add(kind.box, std::move(write));
  LogHelper::Log("AsyncThread----------", kind.submitted, name);
  mail.Add(kind.box, [&kind, name = std::string(name), write = std::move(write)] {
    LogHelper::Log(RecordMail::TAG, kind.channel, name, fmt::format("{} start", kind.written));
    Json record = write();
    LogHelper::Log(RecordMail::TAG, kind.channel, name, fmt::format("{} ok", kind.written));
    LogHelper::Log(RecordMail::TAG, record.Text());
    return record;
  });
}

std::string Setting(std::string_view path, std::string_view otherwise = "") {
  return PlatformBridge::getConfigString(path, otherwise);
}

std::unique_ptr<RecordMail> MailToOurServer() {
  RecordMail::Server server{.address = Setting("Application.EventReport.Server"),
                            .keyName = Setting("Application.EventReport.KeyName", "K5083514"),
                            .key = OVNetwork::Scrambled(Setting("Application.EventReport.SigningKey"))};
  if (server.address.empty() || engine::Preferences::Folder().empty()) return nullptr;
  if (server.key.size() != keyLength) {
    engine::Log::Error(
        "Application.EventReport.SigningKey: expected {} characters, found {}; no event is sent", keyLength,
        server.key.size());
    return nullptr;
  }
  return std::make_unique<RecordMail>(std::move(server), engine::Preferences::Folder());
}

}  // namespace

ServerReports::ServerReports()
    : _mail(MailToOurServer()),
      _sendsAds(_mail && PlatformBridge::getConfigBoolean("Application.GED.Enable", false)) {}

void ServerReports::Event(std::string_view name, const Json& values) {
  if (!_mail) return;
  _phone.Refresh();
  Add(*_mail, anEvent, name,
      [event = EventRecord::Now(_phone, _events++, name, values)] { return event.Write(); });
}

void ServerReports::Ad(std::string_view json, std::string_view adChance) {
  if (!_sendsAds) return;
  _phone.Refresh();
  Add(*_mail, anAd, adChance, [phone = _phone, ad = std::string(json), chance = std::string(adChance)] {
    return WriteAdRecord(phone, ad, chance);
  });
}

void ServerReports::BannerReturn(std::string_view json, std::string_view adChance) {
  if (!_sendsAds) return;
  _phone.Refresh();
  Add(*_mail, anAd, adChance, [phone = _phone, ad = std::string(json), chance = std::string(adChance)] {
    return WriteBannerReturn(phone, ad, chance);
  });
}

void ServerReports::TellOfPhone() {
  DayCounter sent("SubmitBaseDataTime", DayCounter::millis);
  if (!_sendsAds || sent.Today() > 0) return;
  sent.Add();
  _phone.Refresh();
  Add(*_mail, thePhone, "", [phone = _phone] { return WriteBaseRecord(phone); });
}

std::string ServerReports::DeviceId() {
  if (_phone.adId.empty()) _phone.adId = PlatformBridge::getAdId();
  return _phone.adId;
}

void ServerReports::TakeSource(std::string_view record) {
  _phone.TakeSource(record);
  _phone.Refresh();
  SourceTags::Tell(_phone);
}

}  // namespace game
