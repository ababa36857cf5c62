#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// While the player is away the phone may remind him of the game, at the times and with the words that the
// remote rules give. Nothing is pending while he plays.
class NotificationManager : public engine::Component {
 public:
  void Created() override;
  void Started() override;
  void Paused() override;
  void Resumed() override;

 private:
  void CancelAllNotification();
  void SetNotification();

  std::vector<int> _idList;
  std::string _language = "en";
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
