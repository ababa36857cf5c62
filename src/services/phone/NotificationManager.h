#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "host/HostMessages.h"
#include "scene/Component.h"

namespace game {

// While the player is away the phone may remind him of the game, at the times and with the words that the
// remote rules give, unless he has switched reminders off. Nothing is pending while he plays.
class NotificationManager : public engine::Component, public HostListener {
 public:
  void Created() override;
  void Started() override;
  void Paused() override;
  void Resumed() override;
  void Hear(std::string_view message, const std::string& id) override;  // one came while the game runs

 private:
  void InitIdList();
  static void TellOpening();  // the player came through a reminder
  void CancelAllNotification();
  void SetNotification();
  void SendNotification(std::string_view title, std::string_view content, engine::DateTime fireTime, int id,
                        const std::string& type);

  std::vector<int> _idList;
};

// What a notification carries, to be told when the player comes through it.
struct PushIntentData {
  std::string PushMode, PushType;
  int PushTypeID = 0;
  std::string PushTime;  // hour and minute without a sign between them
  int PushDay = 0;       // whole days after it was scheduled
  Fields(PushMode, PushType, PushTypeID, PushTime, PushDay)
};

}  // namespace game
