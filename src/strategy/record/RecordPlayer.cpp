#include "strategy/record/RecordPlayer.h"

#include <algorithm>

#include "app/FileUtils.h"
#include "base/Log.h"

namespace game {

namespace {

// The next entry of a list; `otherwise` past its end.
template <class T>
T TakeNext(const std::vector<T>& list, size_t& place, T otherwise = {}) {
  return place < list.size() ? T(list[place++]) : otherwise;
}

std::optional<std::filesystem::path> FindArchive() {
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(FileUtils::GetAssetsPath(), none))
    if (entry.path().filename().string().find(".zip") != std::string::npos) return entry.path();
  return {};
}

}  // namespace

engine::Task<bool> RecordPlayer::LoadRecord() {
  Play({});
  std::optional<std::filesystem::path> archive = FindArchive();
  if (!archive) {
    engine::Log::Error("zip file is not exist! ");
    co_return false;
  }
  std::string name = archive->stem().string();
  std::filesystem::path folder = FileUtils::GetAbsolutePath(name);
  if (FileUtils::IsDirectoryExist(folder)) FileUtils::DeleteFile(folder);
  FileUtils::DecompressFile(*archive, folder);

  std::vector<RecordBlocksData> records;
  while (true) {
    auto part =
        co_await FileUtils::LoadDataAsync<RecordBlocksData>(fmt::format("{}/{}", name, records.size()));
    if (!part) break;
    records.push_back(std::move(*part));
  }
  Play(std::move(records));
  co_return !_records.empty();
}

void RecordPlayer::Play(std::vector<RecordBlocksData> records) {
  _records = std::move(records);
  _part = 0;
  _at = {};
}

bool RecordPlayer::PlayNext() {
  if (_part + 1 >= _records.size()) return false;
  ++_part;
  _at = {};
  return true;
}

const RecordBlocksData& RecordPlayer::Record() const {
  static const RecordBlocksData nothing;
  return _part < _records.size() ? _records[_part] : nothing;
}

std::optional<Board> RecordPlayer::FirstBoard() {
  auto& blocks = Record().originBlocks;
  return blocks ? Board::Of(*blocks) : std::nullopt;
}
int RecordPlayer::FirstScore() { return Record().originScore; }
bool RecordPlayer::BeginsInMidRound() { return Record().cacheBlocks.has_value(); }
std::vector<Row> RecordPlayer::WaitingRows() { return Record().cacheBlocks.value_or(std::vector<Row>()); }

Row RecordPlayer::TakeFirstRow() { return TakeNext(Record().nextBlocks, _at.back); }

RecordPlayer::NextRow RecordPlayer::TakeRow() {
  if (!TakeNext(Record().isNextCearBlocks, _at.row)) return {TakeNext(Record().nextBlocks, _at.back), false};
  return {TakeNext(Record().nextClearBlocks, _at.front), true};
}

const Row* RecordPlayer::PeekFrontRow() {
  const RecordBlocksData& record = Record();
  bool isFront = _at.row < record.isNextCearBlocks.size() && record.isNextCearBlocks[_at.row];
  return isFront && _at.front < record.nextClearBlocks.size() ? &record.nextClearBlocks[_at.front] : nullptr;
}

const SlidingData* RecordPlayer::SlideOf(int step) const {
  if (step == 0) return &Record().opening;
  auto slide = Record().slidingDatas.find(step);
  return slide == Record().slidingDatas.end() ? nullptr : &slide->second;
}

std::optional<Move> RecordPlayer::MoveOf(int step) {
  const SlidingData* slide = SlideOf(step);
  return slide ? std::optional(slide->moveData) : std::nullopt;
}

// The player's own pauses; a second before the first slide.
float RecordPlayer::PauseBefore(int step) {
  const SlidingData *slide = SlideOf(step), *before = SlideOf(step - 1);
  if (!slide || !before || step == 1) return 1;
  return std::max(0.0f, static_cast<float>(slide->slidingTime - before->slidingTime) / 1000);
}

std::vector<int> RecordPlayer::IceOf(int step) {
  const SlidingData* slide = SlideOf(step);
  return slide ? slide->iceList : std::vector<int>();
}

// The slide's chances are counted from its beginning.
const SlidingData* RecordPlayer::EnterSlide(int step) {
  if (step != _at.step) {
    _at.step = step;
    _at.unitScore = _at.cut = _at.color = _at.secondColor = 0;
  }
  return SlideOf(step);
}

// None in records of older versions.
std::optional<int> RecordPlayer::TakeCellWorth(int step) {
  const SlidingData* slide = EnterSlide(step);
  int worth = slide ? TakeNext(slide->unitScores, _at.unitScore) : 0;
  return worth > 0 ? std::optional(worth) : std::nullopt;
}
bool RecordPlayer::TakeIsShortFirst(int step) {
  const SlidingData* slide = EnterSlide(step);
  return slide && TakeNext(slide->block3to1_2s, _at.cut);
}
BlockColor RecordPlayer::TakeGoldColor(int step) {
  const SlidingData* slide = EnterSlide(step);
  return slide ? TakeNext(slide->colors, _at.color) : BlockColor::Blue;
}
BlockColor RecordPlayer::TakeSecondGoldColor(int step) {
  const SlidingData* slide = EnterSlide(step);
  return slide ? TakeNext(slide->secondColors, _at.secondColor) : BlockColor::Blue;
}
bool RecordPlayer::IsSecondChanceTaken(int step) {
  const SlidingData* slide = SlideOf(step);
  return slide && slide->secondChance;
}

}  // namespace game
