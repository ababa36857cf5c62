#pragma once
#include <string>

#include "canvas/Image.h"
#include "controls/Button.h"

namespace game {

// Something to win and keep, on the map and in the collection: in colour when the player has it, else pale.
class GiftItem : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> picture;
  Fields(picture)

  // `level` is where it can be won; in the collection nobody asks for it.
  virtual void Set(int id, bool isCollected, int level, bool isInCollection);
  virtual void BecomeCollected();
  int Id() const { return _id; }
  bool Operate(std::string_view operation, std::string_view argument) override;  // "gift"

  static std::string PictureOf(int id, bool isCollected);

 protected:
  virtual void Tapped() = 0;
  bool IsCollected() const { return _isCollected; }
  bool IsInCollection() const { return _isInCollection; }
  int Level() const { return _level; }

 private:
  int _id = 0, _level = 0;
  bool _isCollected = false, _isInCollection = false;
};

class BadgeItem final : public GiftItem {
 protected:
  void Tapped() override;
};

// A wallpaper as a card. The one that lies behind the player's board has a golden frame.
class ThemeItem final : public GiftItem {
 public:
  engine::Ref<engine::Object> frame, chosen, lock;
  Fields(picture, frame, chosen, lock)

  void Set(int id, bool isCollected, int level, bool isInCollection) override;
  void BecomeCollected() override;

 protected:
  void Tapped() override;
};

}  // namespace game
