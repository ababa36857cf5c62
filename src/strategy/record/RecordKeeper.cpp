#include "strategy/record/RecordKeeper.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "app/FileUtils.h"
#include "app/TaskQueue.h"
#include "assets/Files.h"
#include "board/round/RecordPlace.h"
#include "device/Http.h"
#include "device/Preferences.h"
#include "host/PlatformBridge.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "tasks/MainThreadTask.h"

namespace game {

namespace {

RoundFacts FactsOfRound() {
  return {.userId = PlatformBridge::getDeviceId(),
          .countryCode = PlatformBridge::GetCountry(),
          .bestScore = PlayerProfile::BestScore(),
          .currentScore = PlayerProfile::CurScore(),
          .round = PlayerProfile::TotalRound(),
          .day = PlayerProfile::LoginDayNum(),
          .combo = GameGlobals::Round.combos.total,
          .rewardVideoCount = GameGlobals::Round.videos.watched};
}

// The archive goes when the service has answered, whatever it says.
void Send(const std::filesystem::path& archive, const std::string& strategyId, const RoundFacts& round) {
  engine::DateTime now = engine::DateTime::Now();
  std::string name = fmt::format("{}_{}_{}_{}_{}.zip", strategyId, round.userId, now.ToString("yyyy_M_d"),
                                 round.bestScore, round.currentScore);
  LogHelper::Log("GenerateS3FileName: " + name);
  engine::HttpRequest request{
      .address = PlatformBridge::getConfigString("Application.RecordService", "") + "/client/video/upload",
      .parts = {{"file_name", name},
                {"cur_date", now.ToString("yyyy/M/d")},
                {"app_name", PlatformBridge::GetAppBundleID()},
                {"user_id", round.userId},
                {"file", engine::Files::ReadFile(archive).value_or(""), name, "application/zip"}},
      .totalSeconds = 0};
  engine::Http::Shared().Send(std::move(request), [=](const engine::HttpResponse&) {
    std::error_code none;
    std::filesystem::remove(archive, none);
  });
}

// On the worker thread. A player may come back to a round that was over, and find it over again: its record
// has been dealt with the first time, and the beginning is missing.
void Finish(const std::filesystem::path& folder, const std::optional<std::string>& strategyId,
            const RoundFacts& round) {
  if (strategyId && FileUtils::IsFileExist(folder / "0")) {
    std::filesystem::path archive = folder;
    archive += ".zip";
    FileUtils::CompressFile(folder, archive);
    MainThreadTask::AddTask([=] { Send(archive, *strategyId, round); });
  }
  FileUtils::DeleteFile(folder);
}

}  // namespace

RecordKeeper::RecordKeeper() {
  Register(this);
  MainThreadTask::Initialize();
}

bool RecordKeeper::IsSkipRecord() const {
  return !_rules.GetRecordSwitch() || !ModeOfPlay::Current().CountsForPlayer() || GameGlobals::IsReplaying ||
         PlayerProfile::IsInGuide() || RecordPlace::IsCancelled();
}

void RecordKeeper::Init(const Board* board, int score) {
  _rules.InitRecordConfigData();
  if (!board) ForgetAbandonedRound();
  if (!std::exchange(_isTidy, true)) ForgetLostRounds(board != nullptr);
  _record = {};
  _isDone = false;
  if (IsSkipRecord()) return;
  if (board) _record.originBlocks.emplace(board->Blocks().begin(), board->Blocks().end());
  _record.originScore = score;
  _record.originTime = engine::DateTime::Now();
}

// A round that was given up for a new one is never over, so nobody else would take its record away.
void RecordKeeper::ForgetAbandonedRound() {
  std::filesystem::path folder = std::exchange(_folder, {});
  if (_isDone || folder.empty()) return;
  TaskQueue::Instance().AddTaskAndRunning({"record", [folder] { FileUtils::DeleteFile(folder); }, {}});
}

// Neither would those of a game that was killed. Only the round that goes on keeps its record.
void RecordKeeper::ForgetLostRounds(bool goesOn) {
  namespace fs = std::filesystem;
  fs::path home = engine::Preferences::Folder(), round = GetRelativePath();
  if (home.empty() || round.is_absolute() || *round.begin() == "..") return;
  auto forget = [device = home / *round.begin(), kept = goesOn ? home / round : fs::path()] {
    std::vector<fs::path> lost;
    std::error_code error;
    for (fs::recursive_directory_iterator at(device, error), end; !error && at != end; at.increment(error)) {
      if (!at->path().filename().string().starts_with("Record_")) continue;
      at.disable_recursion_pending();
      if (at->path() != kept) lost.push_back(at->path());
    }
    for (const fs::path& record : lost) fs::remove_all(record, error);
  };
  TaskQueue::Instance().AddTaskAndRunning({"record", forget, {}});
}

void RecordKeeper::Slide(int step, const Move& move) {
  if (IsSkipRecord()) return;
  int64_t time = (engine::DateTime::Now() - _record.originTime).Millis();
  _record.slidingDatas[step] = {.curStep = step, .slidingTime = time, .moveData = move};
}

void RecordKeeper::AddWaitingRows(const std::vector<Row>& rows) {
  if (!IsSkipRecord()) _record.cacheBlocks = rows;
}
void RecordKeeper::AddFirstRow(const Row& row) {
  if (!IsSkipRecord()) _record.nextBlocks.push_back(row);
}
void RecordKeeper::AddFrontRow(const Row& row) {
  if (IsSkipRecord()) return;
  _record.isNextCearBlocks.push_back(true);
  _record.nextClearBlocks.push_back(row);
}
void RecordKeeper::AddBackRow(const Row& row) {
  if (IsSkipRecord()) return;
  _record.isNextCearBlocks.push_back(false);
  _record.nextBlocks.push_back(row);
}

void RecordKeeper::ChangeRow(const Row& from, const Row& to) {
  for (std::vector<Row>* rows : {&_record.nextClearBlocks, &_record.nextBlocks}) {
    auto noted = std::find(rows->rbegin(), rows->rend(), from);
    if (noted == rows->rend()) continue;
    *noted = to;
    return;
  }
}

// Null for a step without a slide, and when nothing is recorded.
SlidingData* RecordKeeper::Recorded(int step) {
  if (IsSkipRecord()) return nullptr;
  if (step == 0) return &_record.opening;
  auto slide = _record.slidingDatas.find(step);
  return slide == _record.slidingDatas.end() ? nullptr : &slide->second;
}
void RecordKeeper::AddCellWorth(int step, int worth) {
  if (SlidingData* slide = Recorded(step)) slide->unitScores.push_back(worth);
}
void RecordKeeper::AddIce(int step, const std::vector<int>& cells) {
  if (SlidingData* slide = Recorded(step)) slide->iceList = cells;
}
void RecordKeeper::AddCut(int step, bool isShortFirst) {
  if (SlidingData* slide = Recorded(step)) slide->block3to1_2s.push_back(isShortFirst);
}
void RecordKeeper::AddGold(int step, BlockColor color) {
  if (SlidingData* slide = Recorded(step)) slide->colors.push_back(color);
}
void RecordKeeper::AddSecondGold(int step, BlockColor color) {
  if (SlidingData* slide = Recorded(step)) slide->secondColors.push_back(color);
}

void RecordKeeper::AddSecondChance(int step) {
  if (SlidingData* slide = Recorded(step)) slide->secondChance = true;
}

std::string RecordKeeper::GetRelativePath() {
  std::string device = Reports::Get().DeviceId();
  bool isName = device.find_first_not_of(".") != device.npos && device.find_first_of("/\\:") == device.npos;
  return fmt::format("{}/{}/Record_{}", isName ? device : "DefaultId", RecordPlace::RoundDay(),
                     RecordPlace::RoundNumber());
}

void RecordKeeper::Save(bool isGameOver) {
  if (IsSkipRecord() || _isDone || engine::Preferences::Folder().empty()) return;
  _isDone = isGameOver;
  std::filesystem::path folder = _folder = FileUtils::GetAbsolutePath(GetRelativePath());
  std::string file = std::to_string(RecordPlace::PartNumber());
  // After a long round its text is long, too: the worker makes it.
  TaskData task{"record", [=, record = _record] { FileUtils::SaveAsync(record, file, folder); }, {}};
  if (isGameOver) {
    RoundFacts round = FactsOfRound();
    std::optional<std::string> strategyId = _rules.ShouldUploadRecord(round);
    task.CallBack = [=](std::string_view) { Finish(folder, strategyId, round); };
  }
  TaskQueue::Instance().AddTaskAndRunning(std::move(task));
}

}  // namespace game
