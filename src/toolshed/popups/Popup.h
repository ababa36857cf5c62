#pragma once
#include "base/Fields.h"
#include "base/Task.h"
#include "canvas/Canvas.h"
#include "scene/Object.h"

namespace OVF {

enum class PopupStatus { Idle, Opening, Opened, Closing, Closed };

// Something that comes up in front of the screen and goes again. When it has an animator, its clips "Open"
// and "Close" are played.
class PopupBase : public engine::Component {
 public:
  int sortOrder = 0;                          // it lies above those with a lower one
  engine::Color backgroundColor{0, 0, 0, 0};  // behind a dialog
  bool dontDestroyOnClose = false;            // it can be opened again
  Fields(sortOrder, backgroundColor, dontDestroyOnClose)

  // On a canvas of its own unless it is given one. Opens only what is closed, and closes only what is open.
  void Open(int order = -1, engine::Canvas* canvas = nullptr) { _tasks.Start(Opening(order, canvas)); }
  void Close() { _tasks.Start(Closing()); }
  PopupStatus Status() const { return _status; }
  engine::Task<> Settled();  // it has come, or gone

  // In front of everything below that order, and as large as the scene's object "Canvas" makes things.
  static engine::Canvas& CreateCanvas(int order);
  void Destroyed() override { _tasks.StopAll(); }

 protected:
  engine::Task<> Opening(int order, engine::Ref<engine::Canvas> canvas);
  engine::Task<> Closing();
  // What happens beside the animation.
  virtual engine::Task<> OpenPopup();
  virtual engine::Task<> ClosePopup();

  engine::Ref<engine::Canvas> _canvas;  // the last one it was on
  bool _blockInput = false;
  engine::Tasks _tasks;

 private:
  void LayBackground();
  engine::Task<> Play(std::string_view clip, engine::Task<> beside);
  void PutAway();
  bool _ownCanvas = false;
  engine::Ref<engine::Object> _background;  // fills the canvas; the popup lies in it
  PopupStatus _status = PopupStatus::Closed;
};

// A plain panel.
class PopupPanel : public PopupBase {
 public:
  PopupPanel() { sortOrder = 20; }
  static void OpenPopup(engine::Object& object, int order = -1);
  static void ClosePopup(engine::Object& object);

 protected:
  using PopupBase::ClosePopup;
  using PopupBase::OpenPopup;
};

}  // namespace OVF
