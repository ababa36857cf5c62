#include "host/FreshHost.h"
#include "host/Vibrations.h"
#include "host/topics/Topic.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/RemoteRules.h"

using namespace game;
using engine::Json;

namespace {

struct Topics : FreshHost {};

struct Places {
  struct Turn {
    int count = 0;
    Fields(count)
  };
  int first = 1;
  std::vector<int> intervals;
  std::vector<Turn> turns;
  Fields(As(first, "first_show_events"), As(intervals, "level_interval"),
         As(turns, "game_type_interval_cycle"))
};

}  // namespace

TEST_F(Topics, ARecordIsAskedForOnceAndKeptByItsHolders) {
  CuriousHost curious;
  Host::Use(&curious);
  auto held = vibrations.Share();
  curious.asked.clear();
  EXPECT_EQ(vibrations.Share(), held);
  EXPECT_TRUE(curious.asked.empty());

  vibrations.Drop();
  EXPECT_NE(vibrations.Share(), held);
  EXPECT_EQ(held->state, "off");
}

TEST_F(Topics, AValueReadsTheSameInWhateverFormItComes) {
  struct Case {
    const char *value, *text;
    int whole;
    double real;
    bool flag;
  };
  // Unreadable values leave 7, 7.5 and true.
  const Case cases[] = {{"null", "", 7, 7.5, true},
                        {"1000", "1000", 1000, 1000, true},
                        {R"("1000")", "1000", 1000, 1000, true},
                        {"2.5", "2.5", 7, 2.5, true},
                        {R"(" 3 ")", " 3 ", 3, 3, true},
                        {"99999999999", "99999999999", 7, 99999999999.0, true},
                        {"false", "False", 7, 7.5, false},
                        {R"("FALSE")", "FALSE", 7, 7.5, false},
                        {R"("off")", "off", 7, 7.5, true},
                        {R"({"b":2})", R"({"b":2})", 7, 7.5, true}};
  for (auto& one : cases) {
    RestartWithTopic("topic-a", fmt::format(R"({{"key":{{"Member":{}}}}})", one.value));
    Topic topic("topic-a");
    int whole = 7;
    double real = 7.5;
    bool flag = true;
    topic.Read("key/Member", whole);
    topic.Read("key/Member", real);
    topic.Read("key/Member", flag);
    EXPECT_EQ(topic.Text("key/Member", "none"), one.text);
    EXPECT_EQ(whole, one.whole) << one.value;
    EXPECT_EQ(real, one.real) << one.value;
    EXPECT_EQ(flag, one.flag) << one.value;
    EXPECT_EQ(topic.Text("key/member", "none"), "none") << "names of single members keep their letter case";
  }
}

TEST_F(Topics, AWholeRecordIsReadCompletelyOrNotAtAll) {
  struct Case {
    const char* value;
    std::vector<int> interval;
    int first;
  };
  const Case cases[] = {{R"({"level_interval":[5],"FIRST_SHOW_EVENTS":"3","new":1})", {5}, 3},
                        {R"("{\"level_interval\":[5]}")", {5}, 1},
                        {R"({"level_interval":[5],"first_show_events":"many"})", {}, 1},
                        {R"({"level_interval":[5],"game_type_interval_cycle":[{"count":2.5}]})", {}, 1},
                        {R"("[1,")", {}, 1},
                        {"[]", {}, 1}};
  for (auto& one : cases) {
    RestartWithTopic("topic-a", fmt::format(R"({{"places":{}}})", one.value));
    auto places = Topic("topic-a").Whole<Places>("places");
    EXPECT_EQ(places.intervals, one.interval) << one.value;
    EXPECT_EQ(places.first, one.first) << one.value;
  }
}

// --- what the phone itself decides ---

TEST_F(Topics, MalformedVibrationsGiveTheBuiltInOnes) {
  RestartWithTopic("topic-8a21ixizu", R"({"configs":{"switchflag":"on","combo":5}})");
  EXPECT_EQ(vibrations->experiment, "none_shake");
  EXPECT_EQ(vibrations->special_gold.parts, (std::vector<int64_t>{0, 1000, 0, 0}));
  EXPECT_FALSE(vibrations->AreOn());
}

TEST_F(Topics, AnAdPlanIsReadFromItsText) {
  struct Case {
    const char* text;
    Entrance expected;
  };
  const Case cases[] = {{"[0,0,0,0,0,1,30,5,2]", {0, 0, 0, 0, 0, 1, 30, 5, 2}},
                        {"[1,0.5,1,2,3,4]", {1, 0.5f, 1, 2, 3, 4}},
                        {"[2,0.5]", {2, 0.5f}},
                        {"[1,x,1,0,0,1]", {1, 0, 1}},
                        {"", {}}};
  for (auto& one : cases) {
    RestartWithTopic("topic-8c4cu59nz", fmt::format(R"({{"entrance_plan":{{"replay":"{}"}}}})", one.text));
    EXPECT_EQ(engine::ToJson(RemoteRules::Get().InterAds().replay), engine::ToJson(one.expected)) << one.text;
  }
}
