#pragma once
#include <memory>
#include <string>

#include "base/Action.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "utility/ObjectRecycler.h"

namespace OVF {

// One thing that an AnimQueue plays.
class AnimItemBase {
 public:
  virtual ~AnimItemBase() = default;
  virtual float StartAnim() = 0;  // tells how many seconds it takes
  virtual void Reset() {}         // it ends where it is
  virtual void Pause() {}
  virtual void Resume() {}
  // Puts it back among those that will be used again.
  static void Recycle(std::unique_ptr<AnimItemBase> item) { item.release()->ToRecycler(); }

 protected:
  virtual void ToRecycler() = 0;
};

template <class Item>
class AnimItemOf : public AnimItemBase, public IRecyclable {
  void ToRecycler() override {
    ObjectRecycler<Item>::Recycle(std::unique_ptr<Item>(static_cast<Item*>(this)));
  }
};

class AnimItemAnimator final : public AnimItemOf<AnimItemAnimator> {
 public:
  static std::unique_ptr<AnimItemAnimator> Get(engine::Animator& animator, std::string_view clip);
  float StartAnim() override;
  void Reset() override;
  void Pause() override;
  void Resume() override;
  void PrepareForRecycle() override { _animator = nullptr; }

 private:
  engine::Ref<engine::Animator> _animator;
  std::string _clip;
  float _speed = 1;
};

class AnimItemTween final : public AnimItemOf<AnimItemTween> {
 public:
  static std::unique_ptr<AnimItemTween> Get(engine::Tween tween);
  float StartAnim() override;
  void Reset() override { engine::Tweens::Stop(_running); }
  void Pause() override { engine::Tweens::Pause(_running); }
  void Resume() override { engine::Tweens::Resume(_running); }
  void PrepareForRecycle() override { _tween = {}; }

 private:
  engine::Tween _tween;
  int _running = 0;
};

class AnimItemAction final : public AnimItemOf<AnimItemAction> {
 public:
  static std::unique_ptr<AnimItemAction> Get(engine::Action<> action);
  float StartAnim() override { return _action(), 0; }
  void PrepareForRecycle() override { _action = {}; }

 private:
  engine::Action<> _action;
};

class AnimItemDelay final : public AnimItemOf<AnimItemDelay> {
 public:
  static std::unique_ptr<AnimItemDelay> Get(float interval);
  float StartAnim() override { return _interval; }
  void PrepareForRecycle() override {}

 private:
  float _interval = 0;
};

}  // namespace OVF
