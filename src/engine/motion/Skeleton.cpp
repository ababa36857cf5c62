/*
 * Plays skeleton animations and draws the slots on their bones. Created sizes the working arrays
 * from the shared data, Play and PlayNext supply entries, and Animate only advances the time and
 * clears _posed. The pose itself is computed by Pose when Draw, BonePlace or another reader first
 * needs it, so whatever changes its inputs has to clear _posed. BoneFollower uses BonePlace to
 * move its own object along with a bone.
 */
#include "motion/Skeleton.h"

#include <algorithm>

#include "assets/Mistakes.h"
#include "draw/Painter.h"
#include "scene/Object.h"

namespace engine {

void Skeleton::Created() {
  _data = SkeletonData::Find(skeleton);
  if (!_data) return;
  _places.resize(_data->bones.size());
  _slots.resize(_data->slots.size());
  _found.resize(_data->slots.size());
}

void Skeleton::Shown() {
  if (_data && !animation.empty()) Play(animation, loops);
}

// Returns an entry even for an unknown name, so callers can set callbacks without testing for
// null. Such an entry has no animation and must not reach Begin, which reads its name.
std::shared_ptr<Skeleton::Entry> Skeleton::MakeEntry(std::string_view name, bool loop) const {
  auto entry = std::make_shared<Entry>();
  entry->animation = _data ? _data->FindAnimation(name) : nullptr;
  entry->loops = loop;
  if (entry->animation) {
    entry->end = entry->animation->length;
  } else {
    Mistakes::Tell("{}: there is no animation {}", skeleton, name);
  }
  return entry;
}

std::shared_ptr<Skeleton::Entry> Skeleton::Play(std::string_view name, bool loop) {
  auto entry = MakeEntry(name, loop);
  if (entry->animation) Begin(entry);
  return entry;
}

// Only one entry can wait: a later call replaces it. It begins when the current one next
// completes, for a loop at the end of the running round.
std::shared_ptr<Skeleton::Entry> Skeleton::PlayNext(std::string_view name, bool loop) {
  if (!_entry) return Play(name, loop);
  auto entry = MakeEntry(name, loop);
  if (entry->animation) _next = entry;
  return entry;
}

// State is set before the callbacks run, so these may call Play or PlayNext themselves.
void Skeleton::Begin(std::shared_ptr<Entry> entry) {
  _entry = entry;
  _next.reset();
  _posed = false;
  if (entry->onStart) entry->onStart();
  if (onStart) onStart(entry->animation->name);
}

void Skeleton::StopAnimation() {
  // Posing first freezes the skeleton where it is at this moment. The pose stays until something
  // clears _posed; after that, it starts from the rest pose.
  Pose();
  _entry.reset();
  _next.reset();
}

void Skeleton::Animate(float seconds) {
  if (!_entry) return;
  std::shared_ptr<Entry> entry = _entry;  // a completion may put another one in its place
  float before = entry->time;
  entry->time += seconds * speed * entry->speed;
  _posed = false;
  float length = entry->end - entry->start;
  // Time isn't wrapped, so a loop completes when the number of whole rounds grows: with length 2,
  // going from 3.9 to 4.1 takes it from 1 to 2. Without a loop, only the step that crosses the end
  // counts.
  bool completes = entry->loops && length > 0 ? std::floor(entry->time / length) > std::floor(before / length)
                                              : before < length && entry->time >= length;
  if (!completes) return;
  // The waiting entry begins before the completion callbacks, so a Play called from them has the
  // last word.
  if (_next) Begin(_next);
  if (entry->onComplete) entry->onComplete();
  if (onComplete) onComplete(entry->animation->name);
}

float Skeleton::ShownTime(const Entry& entry) {
  float length = entry.end - entry.start;
  // With start 0.5, end 1.5 and time 2.3, two rounds are taken off and 0.8 is shown.
  if (entry.loops && length > 0) return entry.start + entry.time - std::floor(entry.time / length) * length;
  return std::clamp(entry.start + entry.time, entry.start, entry.end);
}

// --- the pose ---

namespace {

Transform InParent(const SkeletonData::Bone& bone) { return Transform::Of(bone.at, bone.turn, bone.scale); }

}  // namespace

void Skeleton::Pose() {
  if (_posed || !_data) return;
  _posed = true;
  // Each pose starts again from the data, because Apply adds turns and moves on top; on the
  // previous pose they would pile up.
  _bones = _data->bones;
  for (size_t i = 0; i < _slots.size(); ++i) _slots[i] = {_data->slots[i].picture, _data->slots[i].color};
  _order.resize(_slots.size());
  for (size_t i = 0; i < _order.size(); ++i) _order[i] = static_cast<int>(i);
  if (_entry)
    for (const auto& track : _entry->animation->tracks) Apply(track, ShownTime(*_entry));
  // After the tracks, so a share of 0 leaves the animated position and 1 replaces it with the rest
  // position plus `away`.
  for (auto& [bone, held] : _held)
    _bones[bone].at = Mix(_bones[bone].at, _data->bones[bone].at + held.away, held.share);
  // A bone reads the finished place of its parent, so parents must stand before their children in
  // the data.
  for (size_t i = 0; i < _bones.size(); ++i) {
    Transform place = InParent(_bones[i]);
    _places[i] = _bones[i].parent < 0 ? place : _places[static_cast<size_t>(_bones[i].parent)] * place;
  }
}

void Skeleton::Apply(const SkeletonData::Track& track, float time) {
  using enum SkeletonData::Property;
  size_t target = static_cast<size_t>(track.target);
  if (track.property == Picture) {
    _slots[target].picture = track.keys.All()[track.keys.KeyAt(time)].words;
    return;
  }
  if (track.property == Order) {
    // Takes `upper` out and puts it right after `lower`: with the order 0 1 2 3, the pair 0, 2
    // gives 1 2 0 3. `lower` must be another slot that is in the order.
    for (auto [upper, lower] : track.orders[track.keys.KeyAt(time)]) {
      std::erase(_order, upper);
      _order.insert(std::ranges::find(_order, lower) + 1, upper);
    }
    return;
  }
  float v[4];
  track.keys.At(time, v);
  // Turn and Move add to the rest pose and Scale multiplies it, but Color replaces the slot's own.
  if (track.property == Turn) _bones[target].turn += v[0];
  if (track.property == Move) _bones[target].at += {v[0], v[1]};
  if (track.property == Scale) _bones[target].scale = _bones[target].scale * Vec2{v[0], v[1]};
  if (track.property == Color) _slots[target].color = {v[0], v[1], v[2], v[3]};
}

const SkeletonData::Picture* Skeleton::FindPicture(std::string_view name) const {
  // Falls back picture by picture: what the worn skin lacks comes from "default".
  for (std::string_view skinName : {std::string_view(skin), std::string_view("default")}) {
    const SkeletonData::Skin* worn = _data->FindSkin(skinName);
    if (!worn) continue;
    auto found = std::ranges::find(worn->pictures, name, &SkeletonData::Picture::name);
    if (found != worn->pictures.end()) return &*found;
  }
  return nullptr;
}

// Slots seldom change their picture, so each remembers what it found last.
const SkeletonData::Picture* Skeleton::PictureOf(size_t slot) {
  Found& found = _found[slot];
  // Compares address and length instead of the letters. An equal name stored elsewhere merely
  // causes another search.
  if (found.name.data() != _slots[slot].picture.data() || found.name.size() != _slots[slot].picture.size())
    found = {_slots[slot].picture, FindPicture(_slots[slot].picture)};
  return found.picture;
}

void Skeleton::WearSkin(std::string_view name) {
  skin = name;
  // The remembered pictures belong to the old skin; without this, slots would go on showing them.
  std::ranges::fill(_found, Found());
}

void Skeleton::Draw(Painter& painter, const Transform& at, float alpha) {
  if (!_data) return;
  Pose();
  Transform root = flipped ? at * Transform{-1, 0, 0, 1, 0, 0} : at;
  int clipped = -1;  // the slot until which a shape clips
  for (int i : _order) {
    const SkeletonData::Slot& slot = _data->slots[static_cast<size_t>(i)];
    const SlotPose& pose = _slots[static_cast<size_t>(i)];
    const SkeletonData::Picture* picture = PictureOf(static_cast<size_t>(i));
    Transform bone = root * _places[static_cast<size_t>(slot.bone)];
    // While one mask is open, further clipping shapes are ignored, so masks never nest.
    if (picture && !picture->points.empty() && clipped < 0) {
      painter.MaskShape(bone, picture->points);
      // Without an end slot this is a number that no slot has, so the mask stays open until after
      // the loop.
      clipped = picture->until < 0 ? static_cast<int>(_slots.size()) : picture->until;
    }
    if (picture && picture->sprite) {
      Color shown = pose.color * color;
      shown.a *= alpha;
      Vec2 size = picture->sprite->size;
      Transform place = bone * Transform::Of(picture->at, picture->turn, picture->scale);
      if (shown.a > 0)
        painter.Picture(place, {size * -0.5f, size}, *picture->sprite, shown,
                        slot.additive ? Blend::Additive : Blend::Normal);
    }
    // Tested after drawing, so the end slot itself is still clipped.
    if (clipped == i) {
      painter.EndMask();
      clipped = -1;
    }
  }
  if (clipped >= 0) painter.EndMask();
}

void Skeleton::Hold(std::string_view name, Vec2 away, float share) {
  int bone = _data ? _data->FindBone(name) : -1;
  if (bone < 0) return;
  _held[static_cast<size_t>(bone)] = {away, share};
  _posed = false;
}

// The place is in the skeleton's own coordinates; `flipped` enters only in Draw.
Transform Skeleton::BonePlace(std::string_view name) {
  int bone = _data ? _data->FindBone(name) : -1;
  if (bone < 0) return {};
  Pose();
  return _places[static_cast<size_t>(bone)];
}

std::vector<Vec2> Skeleton::ClippingShape() {
  if (!_data) return {};
  Pose();
  // Goes by the order of the data, not the drawing order, and returns the first shape found, moved
  // to its bone's place.
  for (size_t i = 0; i < _slots.size(); ++i) {
    const SkeletonData::Picture* picture = PictureOf(i);
    if (!picture || picture->points.empty()) continue;
    std::vector<Vec2> points = picture->points;
    for (Vec2& point : points) point = _places[static_cast<size_t>(_data->slots[i].bone)] * point;
    return points;
  }
  return {};
}

void BoneFollower::AfterFrame() {
  if (!skeleton) return;
  Transform bone = skeleton->BonePlace(this->bone);
  Transform place = skeleton->Owner().ToScreen() * bone;
  Owner().SetScreenPosition({place.dx, place.dy});
  // The direction of the bone's x axis in degrees: a = 0 and b = 1 give 90. It is taken within the
  // skeleton, so a turn of the skeleton's object isn't included.
  if (turns) Owner().place.turn = std::atan2(bone.b, bone.a) * 57.29577951308232f;
}

}  // namespace engine
