#include "board/RoundFixture.h"

#include <unistd.h>

#include "app/Resets.h"
#include "base/Random.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/WaitingRows.h"
#include "device/Preferences.h"
#include "state/ManagerLocalData.h"
#include "state/records/GuideData.h"

using engine::Preferences;

namespace game {

void RoundFixture::SetUp() {
  HeadlessGame::Install("content", 1);
  Host::Use(&phone);
}

void RoundFixture::TearDown() {
  Resets::Run();
  Host::Use(nullptr);
  Preferences::SetFolder({});
  if (!_folder.empty()) std::filesystem::remove_all(_folder);
}

void RoundFixture::KeepOnDisk() {
  _folder = std::filesystem::temp_directory_path() / ("board-test-" + std::to_string(getpid()));
  std::filesystem::remove_all(_folder);
  std::filesystem::create_directories(_folder);
  Preferences::SetFolder(_folder);
  ManagerLocalData::SetTable("GUIDE", GuideData{.end = true});
}

void RoundFixture::KillAndStartAgain(const SpecialSettings& specials) {
  Resets::Run();
  GameGlobals::Specials = specials;
  Preferences::SetFolder(_folder);
  Host::Use(&phone);
  heard.clear();
  HeadlessGame::Start();
}

void RoundFixture::Lay(std::string_view cells, const std::vector<Row>& next) {
  CurrentBoard::SetBlocks(Picture(cells));
  if (next.empty()) return;
  BoardTables::SP.data.clear();  // no help for new players: its rows would come first
  WaitingRows::Instance().ClearData();
  WaitingRows::Instance().AddRange(next);
}

Row RoundFixture::RowOf(std::string_view cells) {
  Row row;
  Board alone = Picture(cells);
  for (const Block& block : alone.Blocks())
    if (block.IsThere()) row.push_back(block);
  return row;
}

Move RoundFixture::AnyMove() {
  std::vector<Move> slides = rules::AllSlides(CurrentBoard::GetBoard());
  return engine::Random::Shared().Pick(slides);
}

void RoundFixture::ListenToScreen() {
  heard.clear();
  auto listen = [this](const Message& message) { heard.push_back(message.name); };
  MessageQueue::Subscribe<BlocksMessage>(listen);
  MessageQueue::Subscribe<EffectMessage>(listen);
  MessageQueue::Subscribe<GameMessage>(listen);
}

}  // namespace game
