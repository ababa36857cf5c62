#pragma once
#include <string_view>

namespace game {

// Under which names the game keeps its values on the phone. Players' phones hold them, so they stay as they
// are, odd spellings included. A name with "+" behind it is the beginning of one: a game's or a tool's own
// name follows.
struct StoredKeys {
  static constexpr std::string_view BLOCKS_DATA = "BLOCKS_DATA";
  static constexpr std::string_view SCORE_CUR = "SCORE_CUR";
  static constexpr std::string_view SCORE_BEST = "SCORE_BEST";
  static constexpr std::string_view CUR_BEST_SCORE = "CUR_BEST_SCORE";
  static constexpr std::string_view ContinuousBreakBestScoreRound = "ContinuousBreakBestScoreRound";
  static constexpr std::string_view ContinuousUnBreakBestScoreRound = "ContinuousUnBreakBestScoreRound";
  static constexpr std::string_view LEFT_INNING_TIME = "LEFT_INNING_TIME";
  static constexpr std::string_view TOTAL_SCORE = "TOTAL_SCORE";
  static constexpr std::string_view TOTAL_ROUND = "TOTAL_ROUND";
  static constexpr std::string_view TOTAL_REMOVE_LINE = "TOTAL_REMOVE_LINE";
  static constexpr std::string_view MUSIC_ON_OFF = "MUSIC_ON_OFF";
  static constexpr std::string_view MUSIC_VOLUME = "MUSIC_VOLUME";
  static constexpr std::string_view SOUND_ON_OFF = "SOUND_ON_OFF";
  static constexpr std::string_view SOUND_VOLUME = "SOUND_VOLUME";
  static constexpr std::string_view NEW_BEST_STATUS = "NEW_BEST_STATUS";
  static constexpr std::string_view NO_NEW_BEST_ROUND = "NO_NEW_BEST_ROUND";
  static constexpr std::string_view NEW_BEST_ROUND = "NEW_BEST_ROUND";
  static constexpr std::string_view RATE = "RATE";
  static constexpr std::string_view LOGIN = "LOGIN";
  static constexpr std::string_view SHOW_REWARD_VIDEO_SUCCESS = "SHOW_REWARD_VIDEO_SUCCESS";
  static constexpr std::string_view LifetimeRewardVideoTimesAll = "LifetimeRewardVideoTimesAll";
  static constexpr std::string_view LifetimeRewardVideoTimesRelive = "LifetimeRewardVideoTimesRelive";
  static constexpr std::string_view GUIDE = "GUIDE";
  static constexpr std::string_view AF = "AF";
  static constexpr std::string_view TOP_REV = "TOP_REV";
  static constexpr std::string_view INTER_ADS_ENTRANCE_COUNT = "INTER_ADS_ENTRANCE_COUNT";
  static constexpr std::string_view AF_PLAY_ROUND = "AF_PLAY_ROUND";
  static constexpr std::string_view AF_ROUND_OVER_SCORE = "AF_ROUND_OVER_SCORE";
  static constexpr std::string_view AF_PLAY_DAY = "AF_PLAY_DAY";
  static constexpr std::string_view GAME_STATUS = "GAME_STATUS";
  static constexpr std::string_view ICE_TIP_GUIDE = "ICE_TIP_GUIDE";
  static constexpr std::string_view LEGACY_STORE_IMPORT = "LEGACY_STORE_IMPORT";
  static constexpr std::string_view HISTORY_SCORE_LIST = "HISTORY_SCORE_LIST";
  static constexpr std::string_view LastOpenAppTime = "LastOpenAppTime";
  static constexpr std::string_view GOLD = "GOLD";
  static constexpr std::string_view PROP_DATA = "PROP_DATA";
  static constexpr std::string_view IS_MOVIE_MODE_SHOWED = "IS_MOVIE_MODE_SHOWED";
  static constexpr std::string_view IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE = "IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE";
  static constexpr std::string_view VIBRATE_SWITCH = "VIBRATE_SWITCH";
  static constexpr std::string_view TURN_OFF_VIBRATE_FLAG = "TURN_OFF_VIBRATE_FLAG";
  static constexpr std::string_view HINT_SWITCH = "HINT_SWITCH";
  static constexpr std::string_view NOTIFY_SWITCH = "NOTIFY_SWITCH";
  static constexpr std::string_view STONE_TIP_GUIDE = "STONE_TIP_GUIDE";
  static constexpr std::string_view SPLIT_TIP_GUIDE = "SPLIT_TIP_GUIDE";
  static constexpr std::string_view ADREVENUE = "ADREVENUE";
  static constexpr std::string_view PRE_TOTAL_AD_REVENUE = "PRE_TOTAL_AD_REVENUE";
  static constexpr std::string_view PRE_BONUS_ATTENTION = "PRE_BONUS_ATTENTION";
  static constexpr std::string_view FirebaseAppInstanceId = "FirebaseAppInstanceId";
  static constexpr std::string_view LOCALE_COUNTRY_CODE = "LOCALE_COUNTRY_CODE";
  static constexpr std::string_view USER_TAG_HAVE_ADDED = "add_user_tag";
  static constexpr std::string_view FIRST_GAME_FLAG = "FIRST_GAME_FLAG";
  static constexpr std::string_view HOMEPAGE_LAYOUT = "homepage_layout";
  static constexpr std::string_view CANCEL_RECORD = "cancel_record";
  static constexpr std::string_view MINI_GAME_STATUS = "mini_game_status";  // +
  static constexpr std::string_view MINI_GAME_SETTING_SHOW = "mini_game_setting_show";
  static constexpr std::string_view TOTAL_ELIMINATE_LINES = "total_eliminate_lines";
  static constexpr std::string_view MINIGAME_UNLOCK_MODEL = "minigame_unlock_model";
  static constexpr std::string_view CYCLE_TOTAL_ELIMINATE_LINES = "cycle_total_eliminate_lines";
  static constexpr std::string_view TOTAL_MINI_ICON_CLICK_TIMES = "total_mini_icon_click_times";
  static constexpr std::string_view MINI_ICON_CLICK_TIMES_TODAY = "total_mini_icon_click_times_today";
  static constexpr std::string_view MINI_ICON_CLICK_TIME_STAMP = "mini_icon_click_time_stamp";
  static constexpr std::string_view MiniGameVTSwitch = "MiniGameVTSwitch";
  static constexpr std::string_view MiniGameVTUnlockData = "MiniGameVTUnlockData";
  static constexpr std::string_view TOTAL_DC_ICON_CLICK_TIMES = "total_dc_icon_click_times";
  static constexpr std::string_view DC_ICON_CLICK_TIMES_TODAY = "total_dc_icon_click_times_today";
  static constexpr std::string_view DC_ICON_CLICK_TIME_STAMP = "total_dc_icon_click_time_stamp";
  static constexpr std::string_view DailyChallengeVTSwitch = "DailyChallengeVTSwitch";
  static constexpr std::string_view DailyChallengeVTUnlockData = "DailyChallengeVTUnlockData";
  static constexpr std::string_view TOTAL_START_TIMES = "total_start_times";                        // +
  static constexpr std::string_view DAILY_START_TIMES = "daily_start_times";                        // +
  static constexpr std::string_view DAILY_START_TIMES_TIME_STAMP = "daily_start_times_time_stamp";  // +
  static constexpr std::string_view UserPlayTagLikeAdRvCtr = "user_play_tag_like_ad_rv_ctr";
  static constexpr std::string_view LikeAdRvCtrWhenOverWriteReviveSwitch =
      "LikeAdRvCtrWhenOverWriteReviveSwitch";
  static constexpr std::string_view TOTAL_PASS_TIMES = "total_pass_times";                        // +
  static constexpr std::string_view DAILY_PASS_TIMES = "daily_pass_times";                        // +
  static constexpr std::string_view DAILY_PASS_TIMES_TIME_STAMP = "daily_pass_times_time_stamp";  // +
  static constexpr std::string_view HAVE_POP_MINI_GAME_LIST = "have_pop_mini_game_list";
  static constexpr std::string_view NOTIFICATION_ID_LIST = "NOTIFICATION_ID_LIST";
  static constexpr std::string_view NOTIFICATION_IDENTIFIER_LIST = "NOTIFICATION_IDENTIFIER_LIST";
  static constexpr std::string_view JOURNEY_INTERSTITAL_COOL_TIME = "JOURNEY_INTERSTITAL_COOL_TIME";
  static constexpr std::string_view IS_FIRST_START_JOURNEY_LEVEL = "IS_FIRST_START_JOURNEY_LEVEL";
  static constexpr std::string_view ALL_JOURNEY_LEVEL_COUNT = "ALL_JOURNEY_LEVEL_COUNT";
  static constexpr std::string_view JourneyVTUnlockData = "JourneyVTUnlockData";
  static constexpr std::string_view LastUnlockGameModeDate = "LastUnlockGameModeDate";
  static constexpr std::string_view RECEIVED_COLLECTION = "RECEIVED_COLLECTION";
  static constexpr std::string_view BACKGROUND_ID = "BACKGROUND_ID";
  static constexpr std::string_view GOLD_ADS_NO_CLICK_NUM = "GOLD_ADS_NO_CLICK_NUM";
  static constexpr std::string_view SPECIAL_BLOCK_AFTER_GOLD_STRATEGY_NUM =
      "SPECIAL_BLOCK_AFTER_GOLD_STRATEGY_NUM";
  static constexpr std::string_view MAX_ECPM_ON_PRE_ACTIVE_DAY = "MAX_ECPM_ON_PRE_ACTIVE_DAY";
  static constexpr std::string_view MAX_ECPM_ON_TODAY = "MAX_ECPM_ON_TODAY";
  static constexpr std::string_view ACTIVE_DAY = "ACTIVE_DAY";
  static constexpr std::string_view LTSessionCount = "LTSessionCount";
  static constexpr std::string_view IS_IN_GOLD_STRATEGY = "IS_IN_GOLD_STRATEGY";
  static constexpr std::string_view AFTER_GUIDE_SLIDE_NUMBER = "AFTER_GUIDE_SLIDE_NUMBER";
  static constexpr std::string_view HaveEliminateBlock = "HaveEliminateBlock";
  static constexpr std::string_view GOLD_STRATEGY_ACTIVE_DAY = "GOLD_STRATEGY_ACTIVE_DAY";
  static constexpr std::string_view LikeKillInterstitial = "LikeKillInterstitial";
  static constexpr std::string_view InterstitialShowedFlag = "InterstitialShowedFlag";
  static constexpr std::string_view SUM_REWARD_SHOW = "SUM_REWARD_SHOW";
  static constexpr std::string_view DISPLAY_RV_COUNT = "DISPLAY_RV_COUNT";
  static constexpr std::string_view TODAY_DISPLAY_RV_COUNT = "TODAY_DISPLAY_RV_COUNT";
  static constexpr std::string_view USER_GROWTH_LEVEL = "USER_GROWTH_LEVEL";
  static constexpr std::string_view AUDIENCE_ABILITY_GRADE = "AUDIENCE_ABILITY_GRADE";
  static constexpr std::string_view NEW_USER_AUDIENCE_ABILITY_GRADE = "NEW_USER_AUDIENCE_ABILITY_GRADE";
  static constexpr std::string_view FIRST_ROUND_ELIMINATE_COUNT = "FIRST_ROUND_ELIMINATE_COUNT";
  static constexpr std::string_view USER_SELECTED_ABILITY = "USER_SELECTED_ABILITY";
  static constexpr std::string_view CustomerUserIdAndType = "CUSTOMENR_USER_ID_AND_TYPE";
  static constexpr std::string_view NewCustomerUserIdAndType = "NEW_CUSTOMENR_USER_ID_AND_TYPE";
  static constexpr std::string_view IdfvFromRdc = "IDFV_FROM_RDC";
  static constexpr std::string_view CONTINUE_NEXT_ROUNDOVER = "CONTINUE_NEXT_ROUNDOVER";
  static constexpr std::string_view MAIN_GAME_SHORTCUT_SHOW_TIME = "MAIN_GAME_SHORTCUT_SHOW_TIME";
  static constexpr std::string_view MAIN_GAME_BUBBLE_SHOW = "MAIN_GAME_BUBBLE_SHOW";
  static constexpr std::string_view GOLD_POPUP_COUNT = "GOLD_POPUP_COUNT";
  static constexpr std::string_view GOLD_POPUP_CLICK_COUNT = "GOLD_POPUP_CLICK_COUNT";
  static constexpr std::string_view DONT_SHOW_GOLD_PREVIEW_ANIMATION = "DONT_SHOW_GOLD_PREVIEW_ANIMATION";
  static constexpr std::string_view GAME_OVER_NOT_COMPLETED = "GAME_OVER_NOT_COMPLETED";
  static constexpr std::string_view HAVE_LOG_BANNER_REFRESH = "HAVE_LOG_BANNER_REFRESH";
  static constexpr std::string_view ACTIVE_DAY_ON_MINIGAME = "ACTIVE_DAY_ON_MINIGAME";
  static constexpr std::string_view ACTIVE_TIME_ON_MINIGAME = "ACTIVE_TIME_ON_MINIGAME";
  static constexpr std::string_view MINIGAME_LIKE_DATA = "MINIGAME_LIKE_DATA";
  static constexpr std::string_view FIRST_ELIMINATE_BLOCK = "FIRST_ELIMINATE_BLOCK";
  static constexpr std::string_view WARM_START_TIMES = "WARM_START_TIMES";
  static constexpr std::string_view COLD_START_TIMES = "COLD_START_TIMES";
  static constexpr std::string_view LastOpenLoginDay = "LastOpenLoginDay";
  static constexpr std::string_view ROUND_START_TIMES = "ROUND_START_TIMES";
  static constexpr std::string_view FIRST_TIME_CUSTOMISED = "First_Time_Customised";
  static constexpr std::string_view MINI_GAME_NOTICE_POP_UP_TIMES = "MINI_GAME_NOTICE_POP_UP_TIMES";
  static constexpr std::string_view NOT_CLICK_RV_BTN_TIMES = "NOT_CLICK_RV_BTN_TIMES";
  static constexpr std::string_view NOT_CLICK_RV_BTN_TIMES_TIME_LIMITED =
      "NOT_CLICK_RV_BTN_TIMES_TIME_LIMITED";
  static constexpr std::string_view NOT_CLICK_BTN_TIMES_TIME_LIMITED = "NOT_CLICK_BTN_TIMES_TIME_LIMITED";
  static constexpr std::string_view FIRST_SHOW_TIME_LIMITED_BTN = "FIRST_SHOW_TIME_LIMITED_BTN";
  static constexpr std::string_view INTERSTITIAL_HIGH_TIMESTEMP = "INTERSTITIAL_HIGH_TIMESTEMP";
  static constexpr std::string_view INTERSTITIAL_MID_TIMESTEMP = "INTERSTITIAL_MID_TIMESTEMP";
  static constexpr std::string_view INTERSTITIAL_HIGH_TIMER = "INTERSTITIAL_HIGH_TIMER";
  static constexpr std::string_view INTERSTITIAL_MID_TIMER = "INTERSTITIAL_MID_TIMER";
  static constexpr std::string_view INTERSTITIAL_HIGH_FAIL_COUNT = "INTERSTITIAL_HIGH_FAIL_COUNT";
  static constexpr std::string_view INTERSTITIAL_MID_FAIL_COUNT = "INTERSTITIAL_MID_FAIL_COUNT";
  static constexpr std::string_view InterstitialWaterfallLoadAdTimes = "InterstitialWaterfallLoadAdTimes";
  static constexpr std::string_view REWARD_VIDEO_HIGH_TIMESTEMP = "REWARD_VIDEO_HIGH_TIMESTEMP";
  static constexpr std::string_view REWARD_VIDEO_MID_TIMESTEMP = "REWARD_VIDEO_MID_TIMESTEMP";
  static constexpr std::string_view REWARD_VIDEO_HIGH_TIMER = "REWARD_VIDEO_HIGH_TIMER";
  static constexpr std::string_view REWARD_VIDEO_MID_TIMER = "REWARD_VIDEO_MID_TIMER";
  static constexpr std::string_view REWARD_VIDEO_HIGH_FAIL_COUNT = "REWARD_VIDEO_HIGH_FAIL_COUNT";
  static constexpr std::string_view REWARD_VIDEO_MID_FAIL_COUNT = "REWARD_VIDEO_MID_FAIL_COUNT";
  static constexpr std::string_view RewardWaterfallLoadAdTimes = "RewardWaterfallLoadAdTimes";
  static constexpr std::string_view CollectedDataList = "CollectedDataList";
  static constexpr std::string_view HAVE_NEW_BADGE_FLAG = "HAVE_NEW_BADGE_FLAG";
  static constexpr std::string_view HAVE_NEW_THEME_FLAG = "HAVE_NEW_THEME_FLAG";
  static constexpr std::string_view CollectionGroups = "CollectionGroups";
  static constexpr std::string_view ApplicationPauseTimeStamp = "ApplicationPauseTimeStamp";
  static constexpr std::string_view HOW_TO_PLAY_FLAG = "HOW_TO_PLAY_FLAG";  // +
  static constexpr std::string_view LAST_QUIT_BACK_TYPE = "LAST_QUIT_BACK_TYPE";
  static constexpr std::string_view IsShowJourneyIntro = "IsShowJourneyIntro";
  static constexpr std::string_view IsAlreadyShowHomeMainPageRedPoint = "IsAlreadyShowHomeMainPageRedPoint";
  static constexpr std::string_view RoundStartFrom = "RoundStartFrom";
  static constexpr std::string_view IsEventsGuideInHomeMain = "IsEventsGuideInHomeMain";
  static constexpr std::string_view IsMiniGuideInHomeMain = "IsMiniGuideInHomeMain";
  static constexpr std::string_view SHOW_SETTINGS_MINIGAME_ITEM_NOTICE_TOTAL_TIMES =
      "show_settings_minigame_item_notice_total_times";
  static constexpr std::string_view SHOW_SETTINGS_MINIGAME_ITEM_NOTICE_DAILY_TIMES =
      "show_settings_minigame_item_notice_daily_times";
  static constexpr std::string_view SHOW_SETTINGS_MINIGAME_ITEM_NOTICE_DATE =
      "show_settings_minigame_item_notice_date";
  static constexpr std::string_view BUNDLE_DOWNLOAD_URL_DEBUG = "bundle_download_url_debug";
  static constexpr std::string_view LastLimitRewardShowTime = "LastLimitRewardShowTime";
  static constexpr std::string_view LastLimitRewardForceShowTime = "LastLimitRewardForceShowTime";
  static constexpr std::string_view LimitedRewardUsedTools = "LimitedRewardUsedTools";
  static constexpr std::string_view HAVE_CLICKED_SETTINS_DIALOG = "HAVE_CLICKED_SETTINS_DIALOG";
  static constexpr std::string_view MainGameStrategySwitchKey = "MainGameStrategySwitchKey";
};

}  // namespace game
