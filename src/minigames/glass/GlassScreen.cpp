#include "minigames/glass/GlassScreen.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Log.h"
#include "board/Requests.h"
#include "buses/CommandQueue.h"
#include "canvas/Stage.h"
#include "minigames/round/MiniGameRound.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/audio/ManagerAudio.h"
#include "services/dialogs/DialogController.h"
#include "services/phone/BoardBanner.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr int madeAhead = 20;
constexpr float clearSeconds = 0.5f;   // until the blocks above fall
constexpr float flashSeconds = 0.07f;  // from the first light to the burst
constexpr float beamSeconds = 0.5f, sparkSeconds = 1.2f;
constexpr float cell = 116;  // on the flat layer

}  // namespace

// The whole frame is seen on every phone: on a narrow one from farther away.
void GlassScreen::StandBack() {
  constexpr float usualShape = 0.5625f, usualDistance = 19.73f, leastDistance = 16.36f;
  constexpr float fartherWhenNarrower = 40;
  if (!view) return;
  Vec2 screen = Stage::Pixels();
  float narrower = usualShape - screen.x / screen.y;
  view->distance = std::max(usualDistance + narrower * fartherWhenNarrower, leastDistance);
}

void GlassScreen::Started() {
  StandBack();
  FollowRound();
  BoardBanner::Hide("minigames");
  Run(Open());
}

// The round is the last to begin.
Task<> GlassScreen::Open() {
  co_await NextFrame();
  const TemplateNode* from = Templates::Find("BlockItem3D");
  if (!from || !blocks) {
    Log::Error("{}: there is nothing to play with", Owner().Path());
    World::Load("GameScene3");
    co_return;
  }
  _pool.CreateObject(from, madeAhead);
  CommandQueue::Send<GameCommand>(GameCommand::UIInitEnd);
  if (auto round = Owner().Get<MiniGameRound>()) round->Open();
}

void GlassScreen::FollowRound() {
  On<ShowSlide>(Owner(), [this](const ShowSlide& slide, Answer) { Slide(slide.move); });
  On<FallBlocks>(Owner(), [this](const FallBlocks& fall, const Answer& answer) { Fall(fall.falls, answer); });
  On<game::AddRow>(Owner(), [this](const game::AddRow& next, Answer) { AddRow(next.row); });
  On<RaiseBoard>(Owner(), [this](const RaiseBoard&, const Answer& answer) { Rise(answer); });
  On<ClearRows>(Owner(), [this](const ClearRows& clear, const Answer& answer) {
    if (!clear.hasShaken && !clear.rows.empty())
      ManagerVibrator::Instance().VibratorStart(eVibratorMode::remove);
    Clear(clear.rows, answer);
  });
  On<AnnounceVibration>(Owner(), [](const AnnounceVibration&) { DialogController::ShowShakeNotice(); });
}

GlassBlock* GlassScreen::BlockAt(int cell) const {
  return cell >= 0 && cell < cells ? _blocks[static_cast<size_t>(cell)].Get() : nullptr;
}

Vec2 GlassScreen::GetSpecialStarPosition(int cell) {
  GlassBlock* block = BlockAt(cell);
  return block ? block->Owner().ToScreen() * block->Owner().Rect().Center() : Vec2();
}

void GlassScreen::SetCell(GlassBlock& block, int from, int to) {
  _blocks[static_cast<size_t>(from)] = nullptr;
  _blocks[static_cast<size_t>(to)] = block;
  block.SetCell(to);
}

void GlassScreen::Slide(const Move& move) {
  GlassBlock* block = BlockAt(move.cell);
  if (block && BlockAt(move.cell + move.dx) == nullptr) SetCell(*block, move.cell, move.cell + move.dx);
}

void GlassScreen::Fall(std::span<const rules::Fall> falls, const Answer& answer) {
  ManagerAudio::PlaySound("down_3d");
  for (const rules::Fall& fall : falls) {
    GlassBlock* block = BlockAt(fall.cell);
    int to = fall.cell + fall.rows * columns;
    if (!block || to < 0) continue;
    SetCell(*block, fall.cell, to);
    Start(Tween::MoveY(block->Owner(), GlassBlock::PlaceOf(block->Data()).y, GameGlobals::FallDuration)
              .With(Ease::InQuad)
              .Then([block, answer] { block->Land(); }));
  }
}

// It waits below the board, where the frame hides it.
void GlassScreen::AddRow(const Row& row) {
  for (int cell = cells; cell-- > 0;) {
    GlassBlock* block = BlockAt(cell);
    if (!block) continue;
    if (cell + columns < cells) {
      SetCell(*block, cell, cell + columns);
    } else {
      _blocks[static_cast<size_t>(cell)] = nullptr;
      _pool.Put(&block->Owner());
    }
  }
  for (const Block& record : row) {
    if (record.length < 1 || record.length > 4 || record.pos < 0 || record.pos >= columns) continue;
    Object* object = _pool.Get();
    auto block = object ? object->Get<GlassBlock>() : nullptr;
    if (!block) continue;
    object->MoveTo(blocks.Get());
    object->takesTouches = true;
    block->Become(record);
    object->SetPosition(object->Position() - Vec2{0, 1});
    _blocks[static_cast<size_t>(record.pos)] = *block;
  }
}

void GlassScreen::Rise(const Answer& answer) {
  ManagerAudio::PlaySound("move_3d");
  for (auto& block : _blocks)
    if (block)
      Start(Tween::MoveY(block->Owner(), GlassBlock::PlaceOf(block->Data()).y, GameGlobals::RiseDuration)
                .With(Ease::OutSine)
                .Then([answer] {}));
}

void GlassScreen::Clear(std::span<const int> rows, const Answer& answer) {
  for (int row : rows) {
    Vec2 middle = Vec2{columns / 2.f, static_cast<float>(row) + 0.5f} * cell;
    if (effects) {
      _beams.TakeFor(beamSeconds, *effects, middle);
      _sparks.TakeFor(sparkSeconds, *effects, middle);
    }
    for (int cell = row * columns; cell < (row + 1) * columns; ++cell) {
      GlassBlock* block = BlockAt(cell);
      if (!block) continue;
      _blocks[static_cast<size_t>(cell)] = nullptr;
      Shatter(*block);
    }
  }
  ManagerAudio::PlaySound("broken_3d");
  Start(Tween::Row(&Owner()).Wait(clearSeconds).Call([answer] {}));
}

// It lights up, and is in pieces.
void GlassScreen::Shatter(GlassBlock& block) {
  Object& object = block.Owner();
  object.takesTouches = false;
  Tweens::Stop(object);
  Start(Tween::Value(&object, 0, 1, flashSeconds, [&block](float light) {
          if (block.glass) block.glass->glow = light;
        }).Then([this, &block, &object] {
    Vec2 size = object.Size();
    if (shards) shards->Burst({object.Position() - Vec2{size.x / 2, 0}, size}, block.Color());
    _pool.Put(&object);
  }));
}

}  // namespace game
