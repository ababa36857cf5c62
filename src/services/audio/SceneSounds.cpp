#include "services/audio/SceneSounds.h"

#include <algorithm>
#include <utility>

namespace game {

using engine::AudioChannel;
using engine::AudioClip;

AudioChannel& SceneSounds::BeginMusic() {
  constexpr double fadeSeconds = 0.8;
  _oldMusic = std::exchange(_music, std::make_unique<AudioChannel>());
  _oldMusicGoes = fadeSeconds;
  if (_oldMusic) _oldMusic->FadeTo(0, fadeSeconds);
  return *_music;
}

void SceneSounds::Play(std::shared_ptr<const AudioClip> clip, float volume, float pitch, bool loops,
                       Ended ended) {
  Channel channel = Take();
  channel->SetClip(std::move(clip));
  channel->SetLoop(loops);
  channel->SetVolume(volume);
  channel->SetPitch(pitch);
  channel->Play();
  _playing.push_back({std::move(channel), std::move(ended)});
}

void SceneSounds::StopFirst(const AudioClip& clip) {
  auto first = std::ranges::find_if(_playing, [&](const Playing& playing) {
    return playing.channel->Clip().get() == &clip && playing.channel->IsPlaying();
  });
  if (first != _playing.end()) first->channel->Stop();
}

void SceneSounds::Mute(bool muted) {
  for (Playing& playing : _playing) playing.channel->SetMute(muted);
}

void SceneSounds::EachFrame(double seconds) {
  if (_oldMusic && (_oldMusicGoes -= seconds) <= 0) _oldMusic = nullptr;
  std::vector<Ended> toTell;  // whoever hears of it may start the next sound
  std::erase_if(_playing, [&](Playing& playing) {
    if (playing.channel->IsPlaying()) return false;
    Return(std::move(playing.channel));
    if (playing.ended) toTell.push_back(std::move(playing.ended));
    return true;
  });
  for (Ended& ended : toTell) ended();
}

SceneSounds::Channel SceneSounds::Take() {
  if (_spare.empty()) return std::make_unique<AudioChannel>();
  Channel channel = std::move(_spare.back());
  _spare.pop_back();
  channel->SetMute(false);
  return channel;
}

void SceneSounds::Return(Channel channel) {
  if (_spare.size() < mostSpare) _spare.push_back(std::move(channel));
}

}  // namespace game
