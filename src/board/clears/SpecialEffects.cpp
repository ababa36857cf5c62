#include "board/clears/SpecialEffects.h"

#include <algorithm>
#include <map>

#include "base/Random.h"
#include "board/Announcements.h"
#include "board/Requests.h"
#include "board/clears/BoardClears.h"
#include "board/clears/GoldOffer.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/round/SavedRound.h"
#include "buses/Announce.h"
#include "buses/MessageQueue.h"
#include "host/Vibrations.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/ToolBox.h"
#include "state/records/SpecialKind.h"
#include "state/scores/RoundScore.h"

using engine::Task;

namespace game {

Task<> SpecialEffects::Play(std::vector<Block> specials, BoardClears::GoldClear& gold) {
  _hasShaken = AreFeltAtGoal(specials);
  auto found = std::ranges::find(specials, SpecialKind::Gold, &Block::special);
  std::vector<Task<>> both;
  both.push_back(BronzeBlocks(specials));
  if (found != specials.end()) both.push_back(GoldBlocks(found->pos, gold));
  co_await engine::All(std::move(both));
}

// The phone may have a pattern for what reaches the goals of a level. The clear itself keeps still then.
bool SpecialEffects::AreFeltAtGoal(const std::vector<Block>& specials) {
  GoalLevel* level = GameMode::Current().Goal();
  if (!level || vibrations->event_items_collect.parts.empty()) return false;
  return std::ranges::any_of(specials, [&](const Block& block) { return level->IsItem(block.special); });
}

Task<> SpecialEffects::BronzeBlocks(const std::vector<Block>& specials) {
  PlayedRound round = PlayedRound::Current();
  std::vector<Block> newBlocks;
  std::map<int, std::vector<std::array<int, 2>>> pairs;  // by the bronze block's cell
  for (const Block& bronze : specials) {
    if (bronze.special != SpecialKind::Bronze) continue;
    BoardClears::BronzeCut cut = BoardClears::SplitBronzeNeighbours(round, bronze);
    if (cut.pairs.empty()) continue;
    newBlocks.insert(newBlocks.end(), cut.newBlocks.begin(), cut.newBlocks.end());
    pairs[bronze.pos] = std::move(cut.pairs);
  }
  if (pairs.empty()) co_return;

  _hasShaken = true;
  RoundStatus& status = round.counts;
  status.specials.bronzeUsed += static_cast<int>(pairs.size());
  if (status.specials.bronzeUsed == 1 && PlayerProfile::IsFirstGame())
    Reports::Get().Event("FirstSplit", engine::Json::Object({{"EliminateNum", status.clearedRows}}));
  co_await Ask(CutByBronze{std::move(pairs), std::move(newBlocks)});
}

Task<> SpecialEffects::GoldBlocks(int goldPosition, BoardClears::GoldClear& gold) {
  PlayedRound round = PlayedRound::Current();
  RoundStatus& status = round.counts;
  _hasShaken = true;
  ++status.specials.goldCleared;
  if (ToolBox::Get().ReplacesGold() && !round.isReplaying) {
    LeaveGold(round);
    Announce(GoldLeftToChest{goldPosition});
    co_return;
  }

  BoardClears::GoldTargets targets = BoardClears::FindGoldTargets(round);
  bool takesSecond = round.isReplaying, isPreviewed = false;
  if (round.specials.goldAsksForVideo && !round.isReplaying) {
    isPreviewed = co_await ShowPreview(status, goldPosition, targets.most);
    bool isTaken = SavedRound::IsEarned(SavedRound::gold) || co_await Propose(OfferGold{goldPosition});
    if (!isTaken) co_return LeaveGold(round);
    RewardVideo(status, SavedRound::gold);
    takesSecond = SavedRound::IsEarned(SavedRound::moreGold);
    if (!takesSecond && DrawSecondOffer()) takesSecond = co_await Propose(OfferMoreGold{goldPosition});
    if (takesSecond) RewardVideo(status, SavedRound::moreGold);
  }

  std::vector<std::vector<int>> cleared{targets.most};
  int worth = RoundScore::Instance().WorthOfCell();
  gold = BoardClears::ClearGoldTargets(round, targets.most, worth);
  if (!takesSecond) targets.second.clear();
  BoardClears::GoldClear more = BoardClears::ClearSecondGoldTargets(round, targets.second, worth);
  gold.score += more.score;
  gold.frozen += more.frozen;
  if (!targets.second.empty()) cleared.push_back(targets.second);
  status.specials.goldUsed += static_cast<int>(cleared.size()) - (isPreviewed ? 1 : 0);
  co_await Ask(ClearByGold{goldPosition, std::move(cleared), isPreviewed});
}

// The gold takes nothing with it. The round's record counts it all the same.
void SpecialEffects::LeaveGold(const PlayedRound& round) {
  BoardClears::ClearGoldTargets(round, {}, 0);
  BoardClears::ClearSecondGoldTargets(round, {}, 0);
}

// Shows what the video would bring; not to everybody.
Task<bool> SpecialEffects::ShowPreview(RoundStatus& counts, int goldPosition, std::vector<int> cells) {
  if (!goldOffer->TakePreview(static_cast<int>(cells.size()), PlayerProfile::GoldOffers(),
                              PlayerProfile::GoldOffersTaken()))
    co_return false;
  ++counts.specials.goldUsed;
  co_await Ask(PreviewGold{goldPosition, std::move(cells)});
  co_await engine::Seconds(goldOffer->previewMilliseconds / 1000.0);
  co_return true;
}

void SpecialEffects::RewardVideo(RoundStatus& counts, std::string_view earned) {
  SavedRound::Earn(earned);
  SavedRound::Use(earned);
  ++counts.goldOffers.shown;
  if (GoalLevel* level = GameMode::Current().Goal()) level->GoldRewarded();
}

bool SpecialEffects::DrawSecondOffer() {
  const GoldOffer::Second& more = goldOffer->second;
  bool isNeeded = more.chance >= engine::Random::Shared().Real() && more.most > 1;
  Reports::Get().Event("second_goldblock_eliminate", engine::Json::Object({{"max_num", more.most},
                                                                           {"second_rate", more.chance},
                                                                           {"result_show_rate", isNeeded}}));
  return isNeeded;
}

Task<> SpecialEffects::CollectBlocks(std::vector<Block> specials, std::vector<engine::Vec2> positions) {
  Announce(SpecialsCleared{specials});
  double pause = GameMode::Current().CollectSeconds();
  for (size_t i = 0; i < specials.size(); ++i) {
    Announce(SpecialCollected{specials[i], positions[i]});
    if (specials[i].special == SpecialKind::MiniGameWater)
      MessageQueue::PostAlone(BlocksMessage::WaterBlockCollect, positions[i]);
    co_await engine::Seconds(pause);
  }
}

}  // namespace game
