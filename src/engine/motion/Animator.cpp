/*
 * Reads clip files into tracks of keys and, while a clip plays, writes their values onto objects
 * and components. A file is parsed at its first use and then shared by address. Play picks a clip,
 * finds a target for every track and applies the first values at once; Animate then moves the time
 * on and applies again. Entry i of _targets belongs to track i of the clip. Callbacks and
 * listeners may start another clip, which is why state is taken out before they are called and
 * _clip is compared afterwards.
 */
#include "motion/Animator.h"

#include <algorithm>
#include <map>

#include "assets/Mistakes.h"
#include "assets/Pictures.h"
#include "base/Log.h"
#include "canvas/Image.h"
#include "scene/Kinds.h"
#include "scene/Template.h"

namespace engine {

namespace {

// The order must match `whats`, with Field last: ReadTrack casts the index of the word to this
// type, and a word that isn't in the list gives 10, which is Field.
enum class What { Position, X, Y, Scale, Turn, Size, Alpha, Colour, Sprite, Shown, Field };
constexpr std::string_view whats[] = {"position", "x",     "y",      "scale",  "turn",
                                      "size",     "alpha", "colour", "sprite", "shown"};

struct Track {
  std::string of;
  What what;
  std::string kind, field;  // of What::Field
  Keys keys;
};

Keys::Form FormOf(What what) {
  switch (what) {
    case What::Position:
    case What::Scale:
    case What::Size:
      return Keys::Form::Pair;
    case What::Colour:
      return Keys::Form::Color;
    case What::Sprite:
    case What::Shown:
      return Keys::Form::Words;
    default:
      return Keys::Form::Number;
  }
}

}  // namespace

struct Animator::Clip {
  std::string name;
  float length = 0;
  bool loops = false;
  std::vector<Track> tracks;
};

struct Animator::File {
  std::vector<Clip> clips;
  static std::shared_ptr<const File> Find(const std::string& address);
  const Clip* FindClip(std::string_view name) const {
    auto found = std::ranges::find(clips, name, &Clip::name);
    return found == clips.end() ? nullptr : &*found;
  }
};

namespace {

// Filled by File::Find and kept until Reset. Each animator holds its own share of its file, so its
// clip pointer stays valid when this map is cleared.
std::map<std::string, std::shared_ptr<const Animator::File>> files;

std::string Text(const TemplateNode& node, std::string_view name) {
  const std::string* text = node.Attribute(name);
  return text ? *text : "";
}

Track ReadTrack(const TemplateNode& node) {
  std::string what = Text(node, "what");
  size_t known = static_cast<size_t>(std::ranges::find(whats, what) - std::begin(whats));
  Track track{.of = Text(node, "of"), .what = static_cast<What>(known), .kind = {}, .field = {}, .keys = {}};
  if (track.what == What::Field) {
    size_t point = what.find('.');
    // "A.b" gives the kind "A" and the field "b"; without a point the whole word is the kind and
    // the field stays empty.
    track.kind = what.substr(0, point);
    track.field = point == what.npos ? "" : what.substr(point + 1);
    if (!ComponentKind::Find(track.kind))
      throw std::runtime_error(fmt::format("\"{}\" cannot be animated", what));
  }
  track.keys = Keys::Read(node.text, FormOf(track.what));
  // Apply takes a key without asking whether there is one, so an empty track must not get through.
  if (track.keys.IsEmpty()) throw std::runtime_error("there are no keys");
  return track;
}

Animator::Clip ReadClip(const TemplateNode& node) {
  Animator::Clip clip{.name = Text(node, "name")};
  FieldLinks links;
  // Only logged: the clip is kept, so whatever plays it has to cope with a length of 0.
  if (!ReadField(Text(node, "length"), clip.length, links) || clip.length <= 0)
    Log::Error("{}:{}: the clip {} has no length", node.file, node.line, clip.name);
  clip.loops = Text(node, "loops") == "yes";
  for (const TemplateNode& track : node.children) {
    // A damaged track is logged and left out, while the others of the clip still play.
    try {
      clip.tracks.push_back(ReadTrack(track));
    } catch (const std::exception& e) {
      Log::Error("{}:{}: {}", track.file, track.line, e.what());
    }
  }
  return clip;
}

}  // namespace

std::shared_ptr<const Animator::File> Animator::File::Find(const std::string& address) {
  auto found = files.find(address);
  if (found != files.end()) return found->second;
  auto file = std::make_shared<File>();
  if (const TemplateNode* node = Templates::Find(address))
    for (const TemplateNode& clip : node->children) file->clips.push_back(ReadClip(clip));
  // An unknown address is stored too, as a file without clips, so it is looked up only once and
  // nobody gets a null file.
  return files[address] = file;
}

void Animator::Created() { _file = File::Find(clips); }

void Animator::Shown() {
  // Needs Created to have run, as _file is used here without a test.
  if (!waits && !_file->clips.empty()) Play(_file->clips.front().name);
}

void Animator::Play(std::string_view name, std::function<void()> atEnd) {
  const Clip* clip = _file ? _file->FindClip(name) : nullptr;
  // A callback still waiting for an earlier clip is replaced here without being called.
  _atEnd = std::move(atEnd);
  if (!clip) {
    // Somebody may wait for its end; an animation that doesn't exist is over at once.
    Mistakes::Tell("{}: there is no clip {}", clips, name);
    if (auto end = std::exchange(_atEnd, nullptr)) end();
    return;
  }
  // Starting the running clip anew sends no onLeave, though onEnter comes again below.
  if (clip != _clip) Leave();
  _clip = clip;
  _time = 0;
  _targets.clear();
  for (size_t i = 0; i < clip->tracks.size(); ++i) _targets.push_back(FindTarget(*clip, i));
  Apply();
  onEnter(clip->name);
}

Animator::Target Animator::FindTarget(const Clip& clip, size_t place) const {
  const Track& track = clip.tracks[place];
  Target target;
  target.object = track.of.empty() ? &Owner() : Owner().Child(track.of);
  if (!target.object) Mistakes::Tell("{}: {} finds no {} in {}", clips, clip.name, track.of, Owner().Name());
  // A track whose object is missing keeps an empty target, which Apply skips; leaving it out would
  // shift all later targets against their tracks.
  if (!target.object || track.what != What::Field) return target;
  const ComponentKind* kind = ComponentKind::Find(track.kind);
  // The search doesn't stop at the first match: of several components of the kind, the last one is
  // moved.
  for (auto& component : target.object->Components()) {
    if (component->Kind() != kind) continue;
    target.component = component.get();
    target.field = kind->number(*component, track.field);
  }
  return target;
}

void Animator::Leave() {
  // _clip is already empty when the listeners run, so Playing() returns "" to them.
  if (const Clip* clip = std::exchange(_clip, nullptr)) onLeave(clip->name);
}

// The callback given to Play is dropped uncalled, since the clip didn't reach its end.
void Animator::StopPlaying() {
  Leave();
  _atEnd = nullptr;
}

std::string_view Animator::Playing() const {
  return _clip ? std::string_view(_clip->name) : std::string_view();
}

float Animator::LengthOf(std::string_view name) const {
  const Clip* clip = _file ? _file->FindClip(name) : nullptr;
  return clip ? clip->length : 0;
}

void Animator::Animate(float seconds) {
  const Clip* clip = _clip;
  if (!clip) return;
  _time += seconds * speed;
  bool ends = _time >= clip->length;
  // At 1.6 in a loop of 1.5 the time becomes 0.1, so no time is lost between rounds. Without a
  // loop the time stays past the end, where the last keys hold.
  if (ends && clip->loops && clip->length > 0) _time = std::fmod(_time, clip->length);
  Apply();
  // The final values are applied before anyone hears of the end. If applying them started another
  // clip, the end of this one isn't reported.
  if (!ends || _clip != clip) return;
  if (!clip->loops) {
    // Taken out before Leave, because a listener or the callback itself may call Play and store a
    // new one.
    auto atEnd = std::exchange(_atEnd, nullptr);
    Leave();
    if (atEnd) atEnd();
  }
  // Comes once per call, even if a long step covered several rounds.
  onEnd(clip->name);
}

void Animator::Apply() {
  const Clip* clip = _clip;
  for (size_t i = 0; i < _targets.size() && _clip == clip; ++i) {  // whom it shows may play another
    const Track& track = clip->tracks[i];
    const Target& target = _targets[i];
    if (!target.object) continue;
    Object& object = *target.object;
    float v[4];
    track.keys.At(_time, v);
    const std::string& words = track.keys.All()[track.keys.KeyAt(_time)].words;
    switch (track.what) {
      case What::Position:
        object.SetPosition({v[0], v[1]});
        break;
      case What::X:
        // The other coordinate is read back and kept, so x and y can run on separate tracks with
        // their own keys.
        object.SetPosition({v[0], object.Position().y});
        break;
      case What::Y:
        object.SetPosition({object.Position().x, v[0]});
        break;
      case What::Scale:
        object.place.scale = {v[0], v[1]};
        break;
      case What::Turn:
        object.place.turn = v[0];
        break;
      case What::Size:
        object.SetSize({v[0], v[1]});
        break;
      case What::Alpha:
        object.alpha = v[0];
        break;
      case What::Colour:
        if (auto graphic = object.Get<Graphic>()) graphic->color = {v[0], v[1], v[2], v[3]};
        break;
      case What::Sprite:
        // This runs every frame; comparing names first sets the sprite only when the key brings a
        // different one.
        if (auto image = object.Get<Image>(); image && (!image->sprite || image->sprite->name != words))
          image->SetSprite(words);
        break;
      case What::Shown:
        object.Show(words == "yes");
        break;
      case What::Field:
        if (target.component && target.field) *target.field = v[0];
        break;
    }
  }
}

void Animator::Reset() { files.clear(); }

}  // namespace engine
