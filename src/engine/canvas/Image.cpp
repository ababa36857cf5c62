#include "canvas/Image.h"

#include "assets/Pictures.h"
#include "scene/Object.h"

namespace engine {

void Image::SetSprite(std::string_view name) { sprite = Pictures::Find(name); }

void Image::TakeNativeSize() {
  if (sprite) Owner().SetSize(sprite->size);
}

void Image::Created() {
  const Place& place = Owner().place;
  if (place.size == Vec2() && place.anchorMin == place.anchorMax) TakeNativeSize();
}

void Image::Draw(Painter& painter, const Transform& at, float alpha) {
  Color shown = color.WithAlpha(color.a * alpha);
  if (shown.a <= 0 || share <= 0.001f) return;
  Box where = Owner().Rect();
  if (!sprite) {
    painter.Rectangle(at, where, shown);
  } else if (share < 1) {
    painter.PartOfPicture(at, where, *sprite, shown, from, share);
  } else {
    painter.Picture(at, where, *sprite, shown, additive ? Blend::Additive : Blend::Normal, material.get());
  }
}

std::span<const std::string_view> NamesOf(Painter::Fill) {
  static constexpr std::string_view names[] = {"left", "right", "bottom", "top", "clock"};
  return names;
}

}  // namespace engine
