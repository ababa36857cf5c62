#include "screen/debug/WeaponFigures.h"

#include <fmt/ranges.h>

#include "app/Messenger.h"
#include "board/rows/ReadyBlocksManager.h"
#include "canvas/Label.h"
#include "scene/Object.h"
#include "state/globals/EventNames.h"

namespace game {

namespace {

struct Figure {
  std::string_view event, form;
  bool isShare = false;
};
constexpr std::array<Figure, 9> figures = {{{EventNames::RefreshHintCount, "HintCount：{}"},
                                            {EventNames::RefreshHint2Count, "Hint2Count：{}"},
                                            {EventNames::RefreshUseWeaponCount, "WeaponCount：{}"},
                                            {EventNames::RefreshSolveWeaponCount, "SolveCount：{}"},
                                            {EventNames::RefreshBlankBlockRate, "BlankRate:{}%", true},
                                            {EventNames::OneBlockRate, "1*1Rate:{}%", true},
                                            {EventNames::ReduceLineWithoutEliminate, "ReduceLineCount:{}"},
                                            {EventNames::MaxReduceLines, "MaxReduceLines:{}"},
                                            {EventNames::RefreshCurComplexity, "CurComplexity:{}"}}};

}  // namespace

void WeaponFigures::Started() {
  for (size_t line = 0; line < figures.size(); ++line)
    figures[line].isShare ? Listen<float>(line, 100) : Listen<int>(line, 1);
  Messenger::AddListener<>(EventNames::ResetWeaponTest, {this, &WeaponFigures::Reset});
  Reset();
}

template <class T>
void WeaponFigures::Listen(size_t line, T factor) {
  engine::Action<const T&> show([=, this](const T& value) {
    _lines[line] = fmt::format(fmt::runtime(figures[line].form), value * factor);
    Say();
  });
  Messenger::AddListener<T>(figures[line].event, show);
  _unlisten.push_back([=] { Messenger::RemoveListener<T>(figures[line].event, show); });
}

void WeaponFigures::Destroyed() {
  for (auto& unlisten : _unlisten) unlisten();
  Messenger::RemoveListener<>(EventNames::ResetWeaponTest, {this, &WeaponFigures::Reset});
}

void WeaponFigures::Reset() {
  for (size_t i = 0; i < figures.size(); ++i) _lines[i] = fmt::format(fmt::runtime(figures[i].form), 0);
  Say();
}

void WeaponFigures::Say() {
  if (auto label = Owner().Get<engine::Label>()) label->Say(fmt::format("{}", fmt::join(_lines, "\n")));
}

void WeaponFigures::GenerateBlock(std::string_view weaponName) {
  ReadyBlocksManager::Instance().UseWeaponGenerateBlocks(weaponName);
}

}  // namespace game
