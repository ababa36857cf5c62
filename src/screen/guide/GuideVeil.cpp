/*
 * Paints a dark layer with one rectangular hole in it. LightRows, Light and LightAll only store
 * the hole in _light, in coordinates around the board's middle; Draw reads it in each pass. Two
 * sizes serve as marks: a zero size means that there is no hole, and one as wide as the whole
 * reach means that there is no veil.
 */
#include "screen/guide/GuideVeil.h"

#include "draw/Painter.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float reach = 4000;                    // beyond the edges of any screen
constexpr float softness = 20;                   // by which the edge's picture is larger than its hole
constexpr float readyTop = 12, readyDepth = 80;  // the trough in the board's frame, below the lowest cells

// The size grows by twice the amount, because the lower left corner moves outwards as well.
Box Grown(Box box, float by) { return {box.min - Vec2{by, by}, box.size + Vec2{by, by} * 2}; }

}  // namespace

void GuideVeil::LightRows(int rows, bool withReadyRow) {
  // The origin is the board's lower left corner seen from its middle, so its x is negative: -400
  // would give a width of 800.
  Vec2 ground{static_cast<float>(GameGlobals::BoardOriginX), static_cast<float>(GameGlobals::BoardOriginY)};
  Vec2 size{-2 * ground.x, static_cast<float>(rows * GameGlobals::CellHeight)};
  // The trough reaches from 80 to 12 below the ground, which makes it 68 high.
  Box ready{ground - Vec2{0, readyDepth}, {size.x, readyDepth - readyTop}};
  _light = {ground, rows > 0 ? size : Vec2()};
  readyLight->Show(withReadyRow);
  if (!withReadyRow) return;
  // With both lit, one hole runs from the trough's bottom to the top of the rows. It covers the
  // strip of 12 between them too, since _light can hold only one box.
  _light = rows > 0 ? Box{ready.min, size + Vec2{0, readyDepth}} : ready;

  constexpr float pulseSeconds = 0.5f, faint = 0.3f;
  readyLight->SetPosition(ready.Center());
  readyLight->SetSize(ready.size);
  readyLight->alpha = 1;
  // The pulse is endless, so an earlier one must end before another starts, or two would drive the
  // same alpha.
  Tweens::Stop(*readyLight);
  Start(Tween::Fade(*readyLight, faint, pulseSeconds)
            .With(Ease::InOutSine)
            .ThereAndBack()
            .Endless()
            .Unscaled());
}

void GuideVeil::LightAll() {
  _light = {{-reach, -reach}, {2 * reach, 2 * reach}};
  readyLight->Hide();
}

void GuideVeil::Lift(Object& explanation) {
  // Touches are given up at once, so that the fading explanation does not hold them while "leave"
  // plays; the object goes when that has ended.
  explanation.takesTouches = false;
  explanation.Part<Animator>().Play("leave", [gone = Ref(&explanation)] { gone->Destroy(); });
}

void GuideVeil::Draw(Painter& painter, const Transform& at, float alpha) {
  Color dim = color.WithAlpha(color.a * alpha);
  if (_light.size == Vec2()) return painter.Rectangle(at, {{-reach, -reach}, {2 * reach, 2 * reach}}, dim);
  if (_light.size.x >= 2 * reach) return;
  Box hole = Grown(_light, softness);
  if (edge) painter.Picture(at, hole, *edge, dim);
  auto [left, bottom] = hole.min;
  auto [right, top] = hole.Max();
  // The strips above and below take the full width and those at the sides only the hole's height.
  // They meet without overlapping, as a spot painted twice would be darker.
  painter.Rectangle(at, {{-reach, top}, {2 * reach, reach - top}}, dim);
  painter.Rectangle(at, {{-reach, -reach}, {2 * reach, reach + bottom}}, dim);
  painter.Rectangle(at, {{-reach, bottom}, {reach + left, top - bottom}}, dim);
  painter.Rectangle(at, {{right, bottom}, {reach - right, top - bottom}}, dim);
}

}  // namespace game
