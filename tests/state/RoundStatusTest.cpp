/*
 * Reads a saved round from its JSON text into a RoundStatus, writes it back and compares the two
 * texts. They are compared as a whole, so the saved one has to name the members in the order in
 * which ToJson writes them and give numbers in the same form, such as 30.5.
 */
#include <gtest/gtest.h>

#include "state/records/RoundStatus.h"

namespace game {

namespace {

// A round as players' phones hold it, each figure with a value of its own.
constexpr std::string_view savedRound =
    R"({"SlideNumber":2,"RemoveNumber":3,"EliminateCount":4,"LinesBySlide":[5,6],)"
    R"("EliminateBySlide":{"Count":6,"ContinuousCount":7,"Max":8,"Sum":9,"Times":10},)"
    R"("ComboBySlide":{"Count":7,"ContinuousCount":8,"Max":9,"Sum":10,"Times":11},"UseSecondChanceCount":8,)"
    R"("ShowSecondChanceCount":9,"ScoreWhenFirstShowSecondChance":10,"ComboNumber":11,"HighComboNumber":12,)"
    R"("GuideTime":13,"ContinueSlide":14,"ContinueRemove":15,"IsRestart":true,)"
    R"("BlockNumWhenDieInsertGold":17,"videoReady":true,"videoShow":true,"videoReward":"success",)"
    R"("RewardVideoCount":21,"interstitialReady":true,"interstitialShow":true,"interstitialShould":true,)"
    R"("continueShow":true,"continueClk":true,"continueShould":true,"CurrentLevel":28,"RemoveFrozen":29,)"
    R"("InningTime":30.5,"clearTypeA":31,"clearTypeA2":32,"clearTypeB":33,"clearTypeB2":34,"clearTypeC":35,)"
    R"("DWAD_CLICK":true,"DWAD_USE":true,"DWAD_CLICK_SLIDENUMBER":38,"DWAD_USE_SLIDENUMBER":39,)"
    R"("DWAD_REMAINING_STEP":40,"b421_Clk":true,"b421_Use":true,"b421_Count":43,"b421_SlideNumber":44,)"
    R"("NearlyDieCount":45,"DieToLifeCount":46,"Combo2Tip":true,"Combo4Tip":true,"Combo7Tip":true,)"
    R"("StepScore":50,"AllClearCount":51,"TotalBlockCount":52,"LastBronze":53,"LastGold":54,)"
    R"("SpecialBronze":55,"SpecialBronzeChance":56,"SpecialGold":57,"SpecialGoldChance":58,)"
    R"("SpecialGoldDialog":59,"SpecialGoldVideo":60,"SpecialGoldVideoShow":61,"SpecialGoldInsShow":62,)"
    R"("SpecialGoldEliminateCount":63,"SpecialGoldRvShowedCount":64,"ScoreWhenSpecialGoldClear":65,)"
    R"("StoneCountGenerate":66,"StoneCountClear":67,"RemoveShake":68,"ComboShake":69,"SpecialGoldShake":70,)"
    R"("SpecialBlueSelectShake":71,"SpecialBlueSplitShake":72,"IsFirstGetBestScorePreGame":false,)"
    R"("SpecialBlocksList":[74,75],"BlockCountAfterMovie":75,"IsFinishedMovieModeOnThisRound":true,)"
    R"("LineNumber":77,"UpwardNumber":78,"ComboBySlideNumber":79,"SplitGoldBlockRatio":80.5,)"
    R"("IceChanceNum":81,"IceActiveNum":82,"FitLineChanceNum":83,"SeriesFitCount":84,"SeriesFitNum":85,)"
    R"("UseRescueFitTimes":86,"FragmentInterval":87,"RoundCombosBiggerThanThree":88,)"
    R"("RoundHintedBlockMoved":89,"RoundEmergentTime":90,)"
    R"("HaveBeatBestScoreTypes":[true,false,true,false,true,false,true,false,true,false],)"
    R"("CurTargetBestScoreType":2,"CurTargetBestScore":93,"CurAchieveBestScoreType":2,)"
    R"("EntranceHaveShowed":true,"CurRoundLimitRewardShowTimes":96,"CurRoundLimitRewardGetTimes":97,)"
    R"("CurRoundLimitRewardGetTimesBomber":98,"CurRoundLimitRewardGetTimesHammer":99,)"
    R"("CurRoundLimitRewardGetTimesShuffle":100,"CurRoundLimitRewardShowByLevel":true,)"
    R"("CurRoundLimitRewardShowByEliminate":true})";

// A member that reading passes over comes back with its starting value, CurrentLevel as 1 instead
// of 28 for instance, and the texts differ. So a figure that equals its starting value would prove
// nothing here. A member added to the record needs a place in savedRound too, or the written text
// has more in it than the saved one.
TEST(RoundStatusTest, ASavedRoundGoesOnWithEveryFigure) {
  RoundStatus round;
  ASSERT_TRUE(engine::FromText(savedRound, round));
  EXPECT_EQ(engine::ToJson(round).Text(), savedRound);
  // The texts would still agree if two members had changed places both in reading and in writing:
  // 53 and 54 would each go into the other's field and come back right. Looking at the field
  // itself rules that out for LastGold.
  EXPECT_EQ(round.specials.lastGold, 54);
}

}  // namespace

}  // namespace game
