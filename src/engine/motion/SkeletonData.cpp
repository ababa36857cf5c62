/*
 * Turns the parsed tree of a skeleton file into a SkeletonData and keeps the result by address, so
 * that later callers share it. The Reader goes through the tree once, from top to bottom, and
 * turns names into indices on the way. A name therefore has to stand before whatever refers to it:
 * bones before slots, and both before the skins and animations that name them. Find joins two
 * steps: Read builds the data, and Keep looks up the sprites and fills the shared map, which Read
 * does not touch.
 */
#include "motion/SkeletonData.h"

#include <algorithm>
#include <map>
#include <span>

#include "assets/Files.h"
#include "assets/Pictures.h"
#include "base/Log.h"
#include "scene/Kinds.h"
#include "scene/Template.h"

namespace engine {

namespace {

// Reads one file. Whatever is wrong costs one line in the log and the thing it stands in.
class Reader {
 public:
  Reader(const TemplateNode& file, SkeletonData& into) : _file(file), _data(into) {}

  void Read() {
    // The name has to be there before any skin is read, because NameOf builds picture names from
    // it.
    _data.name = Text(_file, "name");
    for (const TemplateNode& group : _file.children) {
      for (const TemplateNode& node : group.children) {
        if (group.element == "bones") ReadBone(node);
        if (group.element == "slots") ReadSlot(node);
        if (group.element == "skins") ReadSkin(node);
        if (group.element == "animations") ReadAnimation(node);
      }
    }
  }

 private:
  static std::string Text(const TemplateNode& node, std::string_view name) {
    const std::string* text = node.Attribute(name);
    return text ? *text : "";
  }
  // An attribute that is absent is no mistake: the value keeps the default of its struct, such as
  // a scale of {1, 1}.
  template <class T>
  void Fill(const TemplateNode& node, std::string_view name, T& value) {
    const std::string* text = node.Attribute(name);
    FieldLinks links;
    if (text && !ReadField(*text, value, links))
      Complain(node, fmt::format("\"{}\" does not fit {}", *text, name));
  }
  static void Complain(const TemplateNode& node, std::string_view what) {
    Log::Error("{}:{}: <{}>: {}", node.file, node.line, node.element, what);
  }
  int FindSlot(std::string_view name) const {
    auto found = std::ranges::find(_data.slots, name, &SkeletonData::Slot::name);
    return found == _data.slots.end() ? -1 : static_cast<int>(found - _data.slots.begin());
  }

  void ReadBone(const TemplateNode& node) {
    // The parent is sought before the bone itself joins the list, so its index is always lower
    // than the bone's own. A name that is not found gives -1, the same as a bone without a parent.
    SkeletonData::Bone bone{.name = Text(node, "name"), .parent = _data.FindBone(Text(node, "parent"))};
    Fill(node, "x", bone.at.x);
    Fill(node, "y", bone.at.y);
    Fill(node, "rotation", bone.turn);
    Fill(node, "scale", bone.scale);
    _data.bones.push_back(std::move(bone));
  }

  void ReadSlot(const TemplateNode& node) {
    SkeletonData::Slot slot{.name = Text(node, "name"),
                            .bone = _data.FindBone(Text(node, "bone")),
                            .picture = Text(node, "picture")};
    // The slot is left out altogether, so the ones after it move up by one and a later FindSlot
    // does not know its name.
    if (slot.bone < 0) return Complain(node, "has no bone");
    if (node.Attribute("colour")) slot.color = ReadColor(node, Text(node, "colour"));
    Fill(node, "additive", slot.additive);
    _data.slots.push_back(std::move(slot));
  }

  static Color ReadColor(const TemplateNode& node, std::string_view text) {
    Color color;
    FieldLinks links;
    if (!ReadField("#" + std::string(text), color, links))
      Complain(node, fmt::format("{} is no colour RRGGBBAA", text));
    return color;
  }

  // "eye.svg" lies beside the skeleton's file; any other name is a picture of the game.
  std::string NameOf(const std::string& file) const {
    // In a skeleton named "kip", "eye.svg" becomes "kip/eye": the four characters of the ending go
    // and the skeleton's name comes in front.
    return file.ends_with(".svg") ? _data.name + "/" + file.substr(0, file.size() - 4) : file;
  }

  void ReadSkin(const TemplateNode& node) {
    SkeletonData::Skin skin{.name = Text(node, "name")};
    for (const TemplateNode& entry : node.children) {
      SkeletonData::Picture picture{.name = Text(entry, "name"), .file = NameOf(Text(entry, "file"))};
      Fill(entry, "x", picture.at.x);
      Fill(entry, "y", picture.at.y);
      Fill(entry, "rotation", picture.turn);
      Fill(entry, "scale", picture.scale);
      Fill(entry, "points", picture.points);
      // Stays -1 when the attribute is absent, and becomes -1 as well when no slot read so far has
      // that name.
      if (entry.Attribute("until")) picture.until = FindSlot(Text(entry, "until"));
      skin.pictures.push_back(std::move(picture));
    }
    _data.skins.push_back(std::move(skin));
  }

  void ReadAnimation(const TemplateNode& node) {
    SkeletonData::Animation animation{.name = Text(node, "name")};
    Fill(node, "length", animation.length);
    for (const TemplateNode& child : node.children) {
      if (child.element == "order") {
        // An order concerns all slots, so the target 0 means nothing here; the slots are in the
        // track's `orders`.
        ReadTrack(child, SkeletonData::Property::Order, 0, animation);
        continue;
      }
      bool isBone = child.element == "bone";
      int target = isBone ? _data.FindBone(Text(child, "name")) : FindSlot(Text(child, "name"));
      // One line for the whole child; its tracks are then skipped, while the rest of the animation
      // is still read.
      if (target < 0) Complain(child, "there is none of this name");
      for (const TemplateNode& track : child.children)
        if (target >= 0) ReadTrack(track, PropertyOf(track), target, animation);
    }
    _data.animations.push_back(std::move(animation));
  }

  // An element with none of the names below counts as a Picture track, whose keys are read as
  // words.
  static SkeletonData::Property PropertyOf(const TemplateNode& track) {
    using enum SkeletonData::Property;
    if (track.element == "rotate") return Turn;
    if (track.element == "move") return Move;
    if (track.element == "scale") return Scale;
    return track.element == "colour" ? Color : Picture;
  }

  void ReadTrack(const TemplateNode& node, SkeletonData::Property property, int target,
                 SkeletonData::Animation& into) {
    using enum SkeletonData::Property;
    Keys::Form form = property == Turn                           ? Keys::Form::Number
                      : property == Color                        ? Keys::Form::Color
                      : property == Picture || property == Order ? Keys::Form::Words
                                                                 : Keys::Form::Pair;
    SkeletonData::Track track{property, target, {}, {}};
    // When the keys cannot be read, `track.keys` is still empty, and the check at the end drops
    // this track alone.
    try {
      track.keys = Keys::Read(node.text, form);
    } catch (const std::exception& e) {
      Complain(node, e.what());
    }
    // One entry for each key, in the keys' order, so that a key's index also finds its pairs. A
    // key of "-" adds an empty list for the same reason.
    if (property == Order)
      for (const Keys::Key& key : track.keys.All()) track.orders.push_back(ReadOrder(node, key.words));
    if (!track.keys.IsEmpty()) into.tracks.push_back(std::move(track));
  }

  // "shell>claw-l hat>eye-r", or "-" for the order of the file.
  std::vector<std::pair<int, int>> ReadOrder(const TemplateNode& node, std::string_view words) const {
    std::vector<std::pair<int, int>> order;
    while (!words.empty() && words != "-") {
      // With "shell>claw-l hat>eye-r", `end` is 12 and `above` is 5, which gives "shell" and the
      // six characters of "claw-l". Thirteen characters are then removed and "hat>eye-r" is left,
      // where `end` is the length, as no space follows.
      size_t end = std::min(words.find(' '), words.size()), above = words.find('>');
      int upper = FindSlot(words.substr(0, above));
      int lower = above < end ? FindSlot(words.substr(above + 1, end - above - 1)) : -1;
      // A missing ">" ends here too, as `lower` is then -1. The pairs before the bad one are kept,
      // those after it are not read.
      if (upper < 0 || lower < 0) {
        Complain(node, fmt::format("\"{}\" names no two slots", words));
        break;
      }
      order.emplace_back(upper, lower);
      words.remove_prefix(std::min(end + 1, words.size()));
    }
    return order;
  }

  const TemplateNode& _file;
  SkeletonData& _data;
};

// By address. A null entry stands for a file that was not found. `std::less<>` allows looking up a
// string_view without making a string of it.
std::map<std::string, std::shared_ptr<const SkeletonData>, std::less<>> known;

}  // namespace

// The pointer leads into the vector, so it holds only as long as this data lives and its
// animations are not changed. Of several with the same name, the first is found.
const SkeletonData::Animation* SkeletonData::FindAnimation(std::string_view name) const {
  auto found = std::ranges::find(animations, name, &Animation::name);
  return found == animations.end() ? nullptr : &*found;
}

const SkeletonData::Skin* SkeletonData::FindSkin(std::string_view name) const {
  auto found = std::ranges::find(skins, name, &Skin::name);
  return found == skins.end() ? nullptr : &*found;
}

int SkeletonData::FindBone(std::string_view name) const {
  auto found = std::ranges::find(bones, name, &Bone::name);
  return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

std::shared_ptr<const SkeletonData> SkeletonData::Find(std::string_view address) {
  if (!IsRead(address)) {
    const TemplateNode* file = Templates::Find(address);
    Keep(address, file ? Read(*file) : nullptr);
  }
  // There is always an entry by now, since Keep stores null as well; a missing file is thus looked
  // for only once.
  return known.find(address)->second;
}

bool SkeletonData::IsRead(std::string_view address) { return known.contains(address); }

std::shared_ptr<SkeletonData> SkeletonData::Read(const TemplateNode& file) {
  auto data = std::make_shared<SkeletonData>();
  Reader(file, *data).Read();
  return data;
}

// Null data gets an empty span and goes straight into the map. A picture without a file, as a
// clipping shape may be, keeps its null sprite. An earlier entry of the same address is replaced,
// but whoever holds the old data keeps it alive.
void SkeletonData::Keep(std::string_view address, std::shared_ptr<SkeletonData> data) {
  for (Skin& skin : data ? std::span(data->skins) : std::span<Skin>())
    for (Picture& picture : skin.pictures)
      if (!picture.file.empty()) picture.sprite = Pictures::Find(picture.file);
  known.insert_or_assign(std::string(address), std::move(data));
}

void SkeletonData::Reset() { known.clear(); }

}  // namespace engine
