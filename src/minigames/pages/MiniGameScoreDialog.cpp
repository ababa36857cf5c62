#include "minigames/pages/MiniGameScoreDialog.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "app/Tools.h"
#include "base/Random.h"
#include "modes/journey/InsertedRound.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Tween.h"
#include "scene/World.h"
#include "state/AssetTools.h"
#include "state/MiniGameFacts.h"

using engine::Words;

namespace game {

namespace {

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
  const MiniGameFacts& game = FactsOf(CurrentMiniGame());
  time->Owner().Parent()->Show(_isWon && game.isRace);
  if (_isWon && game.isRace) {
    int used = MiniGameHub::RoundSeconds() - _left;
    time->SayWords("130047", Number(used));
    line->SayWords("130048", Number(SlowerPlayers(used)));
  } else if (_isWon) {
    line->SayWords("130031", Number(MiniGameHub::RoundSeconds()));
  } else if (!game.hasLever && _left > 0) {
    line->SayWords("130040");
  } else if (game.isRace) {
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
  if (InsertedRound::Instance().IsOn()) return _isWon ? "140013" : "140018";
  return _isWon ? "130093" : "130020";
}

void MiniGameScoreDialog::Started() {
  Hub().ReportResult(_isWon, _left);
  skipButton->Hide();
  if (!_isWon) _skip.Show(*skipButton, *onButton, *videoMark);
}

void MiniGameScoreDialog::Shown() { Hub().WaitHere(true); }

void MiniGameScoreDialog::Hidden() {
  Hub().WaitHere(false);
  _skip.PageGoes();
}

// --- one way on ---

bool MiniGameScoreDialog::Operate(std::string_view operation, std::string_view argument) {
  if (_isLeaving) return true;
  if (operation == "close") {
    GoBack();
  } else if (operation == "click") {
    bool leadsToMap = _isWon && InsertedRound::Instance().IsOn();
    leadsToMap ? GoBack() : PlayAgain();
  } else if (operation == "skip") {
    InsertedRound::PayForSkip([self = engine::Ref(this)] {
      if (self) self->Skip();
    });
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

void MiniGameScoreDialog::Skip() {
  _skip.Take();
  GoBack();
}

// Should the game have to come from the net first, and not come, the page is there again.
void MiniGameScoreDialog::PlayAgain() {
  constexpr float longestTap = 1;
  _isLeaving = true;
  Start(engine::Tween::Row(&Owner()).Wait(longestTap).Call([this] { _isLeaving = false; }));
  if (InsertedRound::Instance().IsOn()) {
    InsertedRound::Instance().SkipNextGoal();
  } else {
    Hub().ReturnToPage();
  }
  Hub().OpenedFrom("from_popup_play_again");
  AssetTools::ReleaseScene(FactsOf(CurrentMiniGame()).scene, false);  // the next round loads it again
  Hub().Enter(CurrentMiniGame());
}

void MiniGameScoreDialog::GoBack() {
  _isLeaving = true;
  InsertedRound::Instance().IsOn() ? JourneyProgress::Instance().ShowMapNext() : Hub().ReturnToPage();
  std::string_view left = FactsOf(CurrentMiniGame()).scene;
  engine::World::Load("GameScene3");
  AssetTools::ReleaseScene(left, false);
}

}  // namespace game
