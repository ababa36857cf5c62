#include "minigames/pages/MiniGameScoreDialog.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "app/Tools.h"
#include "base/Random.h"
#include "modes/minigames/MiniGameFacts.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Tween.h"
#include "scene/World.h"
#include "state/AssetTools.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"

using engine::Json;
using engine::Words;

namespace game {

namespace {

constexpr float besideSkip = -165, widthBesideSkip = 460;
constexpr std::string_view skipping = "journey_skip";

MiniGameHub& Hub() { return MiniGameHub::Instance(); }
Words::Arguments Number(int value) { return {{"0", fmt::to_string(value)}}; }

}  // namespace

void MiniGameScoreDialog::Opened(std::string_view word) {
  _isWon = word.starts_with("won");
  _left = Tools::ParseInt(word.substr(std::min(word.find(' '), word.size())));
  title->SayWords(_isWon ? "130021" : "130018");
  picture->SetSprite(PictureOf(CurrentMiniGame(), "result") + (_isWon ? "-won" : "-lost"));
  onText->SayWords(OnWords());
  ShowLine();
}

void MiniGameScoreDialog::ShowLine() {
  MiniGameType game = CurrentMiniGame();
  bool isInDepth = game == MiniGameType::Game3D, isRace = isInDepth || game == MiniGameType::Wc;
  time->Owner().Parent()->Show(_isWon && isRace);
  if (_isWon && isRace) {
    int used = MiniGameHub::RoundSeconds() - _left;
    time->SayWords("130047", Number(used));
    line->SayWords("130048", Number(SlowerPlayers(used)));
  } else if (_isWon) {
    line->SayWords("130031", Number(MiniGameHub::RoundSeconds()));
  } else if (isInDepth && _left > 0) {
    line->SayWords("130040");
  } else if (isRace) {
    line->SayWords("130019");
  } else {
    line->SayWords("130027", Number(_left));
  }
}

int MiniGameScoreDialog::SlowerPlayers(int seconds) {
  double luck = engine::Random::OfBeauty().Real();
  auto share = static_cast<float>(seconds * -3.3 + 200 + (luck * 4 - 2));
  return std::clamp(static_cast<int>(std::nearbyint(share)), 1, 99);
}

std::string_view MiniGameScoreDialog::OnWords() const {
  if (Hub().order.PlaceInSettings(CurrentMiniGame()) >= 0) return "130020";
  if (Journey::Get().IsInInsertedLevel()) return _isWon ? "140013" : "140018";
  return _isWon ? "130093" : "130020";
}

void MiniGameScoreDialog::Started() {
  Hub().ReportResult(_isWon, _left);
  OfferSkip();
}

void MiniGameScoreDialog::OfferSkip() {
  Journey& journey = Journey::Get();
  _offersSkip = !_isWon && journey.IsInInsertedLevel() && journey.MaySkipInserted();
  skipButton->Show(_offersSkip);
  if (!_offersSkip) return;
  onButton->SetPosition({besideSkip, onButton->Position().y});
  onButton->SetSize({widthBesideSkip, onButton->Size().y});
  videoMark->Show(journey.SkipNeedsVideo());
  if (journey.SkipNeedsVideo())
    Reports::Get().AdEvent(
        "Reward_Video_Entrance",
        Json::Object({{"Entrance", skipping}, {"NotClick", PlayerProfile::NotClickRvTimes()}}));
}

void MiniGameScoreDialog::Shown() { Hub().WaitHere(true); }

void MiniGameScoreDialog::Hidden() {
  Hub().WaitHere(false);
  if (!_offersSkip) return;
  Journey::Get().SkipOffered(false);
  PlayerProfile::AddNotClickRvTimes();
}

// --- one way on ---

bool MiniGameScoreDialog::Operate(std::string_view operation, std::string_view argument) {
  if (_isLeaving) return true;
  if (operation == "close") {
    GoBack();
  } else if (operation == "click") {
    bool leadsToMap = _isWon && Journey::Get().IsInInsertedLevel();
    leadsToMap ? GoBack() : PlayAgain();
  } else if (operation == "skip") {
    auto skip = [self = engine::Ref(this)] {
      if (self) self->Skip();
    };
    Journey::Get().SkipNeedsVideo() ? Journey::Get().PlaySkipVideo(skipping, skip, {}) : skip();
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

void MiniGameScoreDialog::Skip() {
  Journey::Get().InsertedSkipped();
  _offersSkip = false;
  GoBack();
}

// Should the game have to come from the net first, and not come, the page is there again.
void MiniGameScoreDialog::PlayAgain() {
  constexpr float longestTap = 1;
  _isLeaving = true;
  Start(engine::Tween::Row(&Owner()).Wait(longestTap).Call([this] { _isLeaving = false; }));
  if (Journey::Get().IsInInsertedLevel()) {
    Journey::Get().SkipNextStartDialog();
  } else {
    Hub().ReturnToPage();
  }
  Hub().OpenedFrom("from_popup_play_again");
  Hub().Enter(CurrentMiniGame());
}

void MiniGameScoreDialog::GoBack() {
  _isLeaving = true;
  Journey::Get().IsInInsertedLevel() ? Journey::Get().ShowMapNext() : Hub().ReturnToPage();
  std::string_view left = FactsOf(CurrentMiniGame()).scene;
  engine::World::Load("GameScene3");
  AssetTools::UnloadSceneAsset(left, false);
}

}  // namespace game
