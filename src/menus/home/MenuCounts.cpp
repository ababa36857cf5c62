#include "menus/home/MenuCounts.h"

#include "state/neighbours/Reports.h"

namespace game {

void CountInMenus(std::string_view event) {
  for (std::string_view topic : {"jrypr-1anc2nuzr", "slqyr-6o51b122k"})
    Reports::Get().TopicEvent(topic, event);
}

}  // namespace game
