#include "menus/journey/JourneyDialogs.h"

#include <fmt/format.h>

#include "app/Tools.h"
#include "menus/TimeLeft.h"
#include "menus/journey/JourneyMap.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/journey/JourneyReports.h"
#include "motion/Animator.h"
#include "services/audio/ManagerAudio.h"

namespace game {

namespace {
constexpr std::string_view entrance = "from_new_event_unlock";
}

void JourneyOpenDialog::Opened() {
  JourneyProgress& journey = JourneyProgress::Instance();
  banner->SetSprite(fmt::format("journey/{}/banner", journey.CurJourneyId()));
  banner->TakeNativeSize();
  band->SetSprite(fmt::format("journey/{}/head", journey.CurJourneyId()));
  caption->style = title->style = CoastLook::TitleOf(journey.CurJourneyId());
  title->Say(journey.Name(journey.CurJourneyId()));
  timeText->Say(TimeLeft(journey.SecondsLeft()));
  closeButton->Show(journey.CurJourneyId() != 1);
  goButton->isBack = !closeButton->IsShown();  // the only way
  JourneyReports::EntranceShown(entrance);
}

bool JourneyOpenDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "go") return NamedDialog::Operate(operation, argument);
  Close();
  JourneyReports::Took(JourneyReports::Step::TappedShortcut);
  JourneyReports::EntranceTaken(entrance);
  JourneyProgress::Instance().OpenMap(entrance);
  return true;
}

void JourneyIntroDialog::Opened(std::string_view word) { closeButton->Show(word != "must_read"); }

void GiftDialog::Opened(std::string_view gift) {
  int id = Tools::ParseInt(gift);
  picture->SetSprite(CollectionRegistry::PictureOf(id, true));
  picture->TakeNativeSize();
  title->SayWords(CollectionRegistry::Instance().NameId(id));
  description->SayWords(CollectionRegistry::Instance().DescriptionId(id));
}

bool GiftDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "open_gift") return NamedDialog::Operate(operation, argument);
  ManagerAudio::PlaySound("sound_events_gift_box_show");
  Owner().Part<engine::Animator>().Play("unpack");
  return true;
}

}  // namespace game
