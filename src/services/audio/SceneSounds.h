#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "scene/Component.h"
#include "sound/AudioChannel.h"

namespace game {

// The places in a scene from which its music and sounds come. They fall silent with the scene; a sound that
// is over gives its place to the next one.
class SceneSounds final : public engine::Component {
 public:
  // From now on this is the scene's music; the one before fades away.
  engine::AudioChannel& BeginMusic();
  engine::AudioChannel* Music() const { return _music.get(); }

  using Ended = std::function<void()>;
  void Play(std::shared_ptr<const engine::AudioClip> clip, float volume, float pitch, bool loops,
            Ended ended);
  void StopFirst(const engine::AudioClip& clip);
  void Mute(bool muted);  // all that can be heard now

  void EachFrame(double seconds) override;

 private:
  static constexpr size_t mostSpare = 7;
  using Channel = std::unique_ptr<engine::AudioChannel>;
  struct Playing {
    Channel channel;
    Ended ended;
  };
  Channel Take();
  void Return(Channel channel);

  Channel _music, _oldMusic;
  double _oldMusicGoes = 0;  // in so many seconds
  std::vector<Channel> _spare;
  std::vector<Playing> _playing;
};

}  // namespace game
