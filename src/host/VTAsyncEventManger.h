#pragma once
#include <string_view>

#include "app/Singleton.h"

namespace game {

// Events for the remote configuration that arise while an ad or a dialog has the screen. They are kept in the
// player's store, survive a restart, and go out once the ad has closed or the round is over.
class VTAsyncEventManger : public Singleton<VTAsyncEventManger> {
 public:
  VTAsyncEventManger();

  void RecordVTEventToLocal(std::string_view eventName, std::string_view eventValue);
  void RecordVTTopicEventToLocal(std::string_view topicId, std::string_view eventName,
                                 std::string_view eventValue);
  void SendRecordedEventToVT();
};

}  // namespace game
