/*
 * Gives names to text ids, as string constants that need no set-up and own no memory. Within a
 * group the ids share their first two digits, and no id appears twice. The order of the lines
 * doesn't always follow the ids, so search for a value before adding it. A gap in the numbers
 * doesn't prove that an id is free, since templates name ids of their own.
 */
#pragma once
#include <string_view>

namespace game {

// The texts that code asks for, by their ids in content/texts/. Templates name theirs themselves.
struct LocalizationConstant {
  // --- dates ---
  static constexpr std::string_view JanuaryKey = "100001";
  // From JanuaryKey to DecemberKey the ids follow the calendar without a gap: month m is 100000 +
  // m, so November is 100011.
  static constexpr std::string_view FebruaryKey = "100002";
  static constexpr std::string_view MarchKey = "100003";
  static constexpr std::string_view AprilKey = "100004";
  static constexpr std::string_view MayKey = "100005";
  static constexpr std::string_view JuneKey = "100006";
  static constexpr std::string_view JulyKey = "100007";
  static constexpr std::string_view AugustKey = "100008";
  static constexpr std::string_view SeptemberKey = "100009";
  static constexpr std::string_view OctoberKey = "100010";
  static constexpr std::string_view NovemberKey = "100011";
  static constexpr std::string_view DecemberKey = "100012";
  // The second run of months starts at 100020, so here month m is 100019 + m and June is 100025.
  // The ids between the runs, 100013 to 100019, have no name in this list.
  static constexpr std::string_view JanKey = "100020";
  // The only month with an underscore before Key.
  static constexpr std::string_view Feb_Key = "100021";
  static constexpr std::string_view MarKey = "100022";
  static constexpr std::string_view AprKey = "100023";
  // A struct can't declare MayKey twice, hence the 1. MayKey belongs to the first run with 100005,
  // this one to the second with 100024; the compiler won't notice if they are mixed up.
  static constexpr std::string_view MayKey1 = "100024";
  static constexpr std::string_view JunKey = "100025";
  static constexpr std::string_view JulKey = "100026";
  static constexpr std::string_view AugKey = "100027";
  static constexpr std::string_view SepKey = "100028";
  static constexpr std::string_view OctKey = "100029";
  static constexpr std::string_view NovKey = "100030";
  static constexpr std::string_view DecKey = "100031";

  // --- the main game and best scores ---
  static constexpr std::string_view LevelTextKey = "110003";
  static constexpr std::string_view ComboTextKey = "110004";
  static constexpr std::string_view LevelUpTextKey = "110005";
  // The ids jump from 110005 to 110011 here. The value is what identifies a text, so renumbering
  // to close the gap would break the link to it.
  static constexpr std::string_view BestTextKey = "110011";
  // Tip n is 110014 + n for the six tips, so tip 6 is 110020.
  static constexpr std::string_view GuideTipKey1 = "110015";
  static constexpr std::string_view GuideTipKey2 = "110016";
  static constexpr std::string_view GuideTipKey3 = "110017";
  static constexpr std::string_view GuideTipKey4 = "110018";
  static constexpr std::string_view GuideTipKey5 = "110019";
  static constexpr std::string_view GuideTipKey6 = "110020";
  // From here to ALL_TIME_BEST the ids run from 110021 to 110036 without a gap.
  static constexpr std::string_view BEST_SCORES = "110021";
  static constexpr std::string_view TODAY = "110022";
  static constexpr std::string_view THIS_WEEK = "110023";
  // Stands between the week and the month, 110023 and 110025, so the ids of the periods don't go
  // by their length.
  static constexpr std::string_view ALL_TIME = "110024";
  static constexpr std::string_view THIS_MONTH = "110025";
  static constexpr std::string_view THIS_YEAR = "110026";
  // The four NEW_ ids go day, week, month, year. Each is 5 below the one without the prefix:
  // 110027 and 110032 for the day, 110030 and 110035 for the year.
  static constexpr std::string_view NEW_DAILY_BEST = "110027";
  static constexpr std::string_view NEW_WEEKLY_BEST = "110028";
  static constexpr std::string_view NEW_MONTHLY_BEST = "110029";
  static constexpr std::string_view NEW_YEARLY_BEST = "110030";
  // Not the same id as ALL_TIME_BEST, though the names are close: this is 110031, the other
  // 110036.
  static constexpr std::string_view BEST_EVER = "110031";
  static constexpr std::string_view DAILY_BEST = "110032";
  static constexpr std::string_view WEEKLY_BEST = "110033";
  static constexpr std::string_view MONTHLY_BEST = "110034";
  static constexpr std::string_view YEARLY_BEST = "110035";
  static constexpr std::string_view ALL_TIME_BEST = "110036";
  // Step n is 110036 + n for the seven numbered steps, so step 7 is 110043.
  static constexpr std::string_view AdventureGuideStep1 = "110037";
  static constexpr std::string_view AdventureGuideStep2 = "110038";
  static constexpr std::string_view AdventureGuideStep3 = "110039";
  static constexpr std::string_view AdventureGuideStep4 = "110040";
  static constexpr std::string_view AdventureGuideStep5 = "110041";
  static constexpr std::string_view AdventureGuideStep6 = "110042";
  static constexpr std::string_view AdventureGuideStep7 = "110043";
  // Takes the id right after step 7, so code that counts through the steps has to stop at 110043.
  static constexpr std::string_view AdventureGuideStepTapToContinue = "110044";

  // --- the daily challenge ---
  static constexpr std::string_view DailyPlayButtonKey = "120007";
  static constexpr std::string_view DailyCompletedButtonKey = "120009";
  static constexpr std::string_view DailyCompletedTipKey = "120011";
  // The two tips aren't neighbours: the first is 120032 and the second 120004, so adding 1 to the
  // first doesn't give the second.
  static constexpr std::string_view HomeMainPageDcGuideTips1 = "120032";
  static constexpr std::string_view HomeMainPageDcGuideTips2 = "120004";

  // --- mini games ---
  static constexpr std::string_view MiniGameTextKey = "130004";
  // The unlock notices come in two runs. Notices 1 to 8 are 130004 + n, up to 130012; notices 9 to
  // 12 are 130065 + n, from 130074 to 130077.
  static constexpr std::string_view MiniGameUnlockNoticeTextKey1 = "130005";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey2 = "130006";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey3 = "130007";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey4 = "130008";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey5 = "130009";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey6 = "130010";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey7 = "130011";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey8 = "130012";
  // The sequence breaks here: counting on from notice 8 would give 130013, which no constant in
  // this list has.
  static constexpr std::string_view MiniGameUnlockNoticeTextKey9 = "130074";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey10 = "130075";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey11 = "130076";
  static constexpr std::string_view MiniGameUnlockNoticeTextKey12 = "130077";
  // Follows directly on the last notice, 130077, so a thirteenth notice could not take the next
  // number. From here the ids go on without a gap to UnlimitedLevel, 130087.
  static constexpr std::string_view BlockType = "130078";
  static constexpr std::string_view ClassicBlock = "130079";
  static constexpr std::string_view ClassicBlockStoneBlock = "130080";
  static constexpr std::string_view ClassicBlockWaterBlock = "130081";
  static constexpr std::string_view BlockRisingRhythm = "130082";
  static constexpr std::string_view BobWalkingSpeed = "130083";
  static constexpr std::string_view LaserIntensity = "130084";
  static constexpr std::string_view BobStamina = "130085";
  // One of three level texts with ids of their own: this is 130086, LevelTextKey is 110003 and
  // JourneyLevelTextKey is 140021.
  static constexpr std::string_view MiniGameLevelTextKey = "130086";
  static constexpr std::string_view UnlimitedLevel = "130087";
  // From here to MiniGameNoMoreSpaceTextKey the ids go up and down, so a line's place says nothing
  // about its number.
  static constexpr std::string_view WCTextKey = "130017";
  static constexpr std::string_view LaserTextKey = "130025";
  static constexpr std::string_view Game3DTextKey = "130034";
  static constexpr std::string_view SaveCarTextKey = "130054";
  static constexpr std::string_view FireFightingTextKey = "130055";
  static constexpr std::string_view Game3DTargetKey = "130037";
  static constexpr std::string_view MiniGameSuccessTextKey = "130021";
  // The ids 130018 to 130021 are fail, out of time, play again and success, in an order that the
  // lines here don't show.
  static constexpr std::string_view MiniGameFailTextKey = "130018";
  static constexpr std::string_view MiniGamePlayAgainTextKey = "130020";
  // The highest id of this group, though it stands in the middle. The group's last line has
  // 130092, and the number after that is already taken by this one.
  static constexpr std::string_view MiniGameContinueTextKey = "130093";
  static constexpr std::string_view MiniGameTimeTextKey = "130047";
  static constexpr std::string_view MiniGameRunOutOfTimeTextKey = "130019";
  static constexpr std::string_view MiniGameBetterThanTextKey = "130048";
  // The laser texts for failure and success, 130027 and 130031, are separate from
  // MiniGameFailTextKey and MiniGameSuccessTextKey.
  static constexpr std::string_view MiniGameLaserFailTextKey = "130027";
  static constexpr std::string_view MiniGameLaserSuccessTextKey = "130031";
  static constexpr std::string_view MiniGameNoMoreSpaceTextKey = "130040";
  // These two are neighbours, unlike the pairs of guide tips for the daily challenge and the
  // events.
  static constexpr std::string_view HomeMainPageMiniGuideTips1 = "130091";
  static constexpr std::string_view HomeMainPageMiniGuideTips2 = "130092";

  // --- the journey ---
  static constexpr std::string_view JourneyBubbleTextKey = "140010";
  static constexpr std::string_view JourneyClaimTextKey = "140011";
  static constexpr std::string_view JourneyContinueTextKey = "140013";
  static constexpr std::string_view JourneyTryAgainTextKey = "140018";
  static constexpr std::string_view JourneyOpenDayTextKey = "140020";
  static constexpr std::string_view JourneyLevelTextKey = "140021";
  // Four ids in a row: line and score target, then line and score failure. A failure is its target
  // plus 2, so the score goes from 140027 to 140029.
  static constexpr std::string_view JourneyLineTargetTextKey = "140026";
  static constexpr std::string_view JourneyScoreTargetTextKey = "140027";
  static constexpr std::string_view JourneyLineFailTextKey = "140028";
  static constexpr std::string_view JourneyScoreFailTextKey = "140029";
  static constexpr std::string_view JourneyNextLevelTextKey = "140031";
  static constexpr std::string_view JourneyBadgeToastTextKey = "140032";
  static constexpr std::string_view JourneyGuideButtonTextKey = "140033";
  static constexpr std::string_view JourneyNotEarnedTextKey = "140035";
  static constexpr std::string_view ConfiguringResourcesTextKey = "140040";
  static constexpr std::string_view JourneyMiniGameTitleTextKey = "140054";
  // Easy to super hard are consecutive, 140055 to 140058, but JourneyInsaneDiffTextKey is 140065.
  // A difficulty can't be turned into an id by adding alone.
  static constexpr std::string_view JourneyEasyDiffTextKey = "140055";
  static constexpr std::string_view JourneyNormalDiffTextKey = "140056";
  static constexpr std::string_view JourneyHardDiffTextKey = "140057";
  static constexpr std::string_view JourneySuperHardDiffTextKey = "140058";
  static constexpr std::string_view JourneySlidleTitleTextKey = "140059";
  static constexpr std::string_view SlidleTipTextKey = "140061";
  static constexpr std::string_view JourneyInsaneDiffTextKey = "140065";
  // The first tip is 140045, while the second, 140009, is the lowest id of this group.
  static constexpr std::string_view HomeMainPageEventsGuideTips1 = "140045";
  static constexpr std::string_view HomeMainPageEventsGuideTips2 = "140009";
  // Differs only by the final 2 from HomeMainPageEventsDefaultBtnName, which stands under the home
  // page with another id, 170011.
  static constexpr std::string_view HomeMainPageEventsDefaultBtnName2 = "140048";

  // --- the help chat ---
  static constexpr std::string_view IssueTextKey = "150007";
  // Questions and answers alternate: question n is 150006 + 2n and its answer is one more, so the
  // third pair is 150012 and 150013.
  static constexpr std::string_view QuestionTextKey1 = "150008";
  static constexpr std::string_view AnswerTextKey1 = "150009";
  static constexpr std::string_view QuestionTextKey2 = "150010";
  static constexpr std::string_view AnswerTextKey2 = "150011";
  static constexpr std::string_view QuestionTextKey3 = "150012";
  static constexpr std::string_view AnswerTextKey3 = "150013";
  // A fourth pair by the rule above would be 150014 and 150015, just below this id.
  static constexpr std::string_view ResponseTextKey = "150016";
  static constexpr std::string_view OkTextKey = "150019";

  // --- settings and support ---
  static constexpr std::string_view SupportIdTextKey = "160009";
  static constexpr std::string_view SupportIdCopiedTextKey = "160010";
  // Named for the home page but numbered with the settings, 160013.
  static constexpr std::string_view SettingHomeMainPageBtnName = "160013";

  // --- the home page ---
  static constexpr std::string_view JourneyOpenTipsTextKey = "170019";
  static constexpr std::string_view MenuComingSoonHoverKey = "170015";
  // The button names of the home page are spread over several groups: besides this and the next
  // line there are 140048 under the journey and 160013 under the settings.
  static constexpr std::string_view HomeMainPageClassicBtnName = "170002";
  static constexpr std::string_view HomeMainPageEventsDefaultBtnName = "170011";

  // --- ads ---
  static constexpr std::string_view AdNotReady = "190006";

  // --- bubbles ---
  static constexpr std::string_view DailyBubbleTextKey = "210001";

  // --- downloads ---
  static constexpr std::string_view BundleNoConnectionTipKey = "220001";
  static constexpr std::string_view DownloadingKey = "220002";
  // Numbered with the downloads, 220003, though its name speaks of mini games.
  static constexpr std::string_view MiniGameEntranceText = "220003";

  // --- time-limited tools ---
  static constexpr std::string_view TimeLimitedRewardBomberName = "260003";
  // Bomber, hammer and shuffle keep this order in all three runs, which start at 260003, 260007
  // and 260010. The hammer has 260004, 260008 and 260011.
  static constexpr std::string_view TimeLimitedRewardHammerName = "260004";
  static constexpr std::string_view TimeLimitedRewardShuffleName = "260005";
  // A single id between the first two runs. It makes the step from a tool's Name to its Des 4
  // instead of 3: the bomber goes from 260003 to 260007.
  static constexpr std::string_view TimeLimitedRewardGetBtnName = "260006";
  static constexpr std::string_view TimeLimitedRewardBomberDes = "260007";
  static constexpr std::string_view TimeLimitedRewardHammerDes = "260008";
  static constexpr std::string_view TimeLimitedRewardShuffleDes = "260009";
  // From Des to GuideDes the step is 3, so the shuffle goes from 260009 to 260012.
  static constexpr std::string_view TimeLimitedRewardBomberGuideDes = "260010";
  static constexpr std::string_view TimeLimitedRewardHammerGuideDes = "260011";
  static constexpr std::string_view TimeLimitedRewardShuffleGuideDes = "260012";
};

}  // namespace game
