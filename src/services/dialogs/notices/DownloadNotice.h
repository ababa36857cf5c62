#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"

namespace game {

// Tells at the edge of the screen how far a download is, while the player goes on. One that takes no time is
// not worth a word.
class DownloadNotice : public engine::Component {
 public:
  engine::Ref<engine::Object> notice;
  engine::Ref<engine::Image> fill;
  engine::Ref<engine::Label> text;
  Fields(notice, fill, text)

  void EachFrame(double seconds) override;

 private:
  double _since = 0;  // seconds that the download has taken so far
};

}  // namespace game
