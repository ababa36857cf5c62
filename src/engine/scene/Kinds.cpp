/*
 * Turns the text of templates into fields and keeps the register of component kinds. The ReadField
 * overloads parse a value at once and report whether it fits, except for references to objects:
 * these are noted in FieldLinks and looked up by Join, when all objects of the template stand.
 * ComponentKind::Add and Find share one map by name.
 */
#include "scene/Kinds.h"

#include <map>

#include "assets/Pictures.h"
#include "scene/Template.h"

namespace engine {

namespace {

// Entries of a map never move, so the pointers that Find gives and components keep in _kind stay
// good when more kinds come.
std::map<std::string, ComponentKind, std::less<>>& AllKinds() {
  static std::map<std::string, ComponentKind, std::less<>> kinds;
  return kinds;
}

// Reads up to four numbers with spaces between; gives how many there were, or -1.
int ReadNumbers(std::string_view text, std::span<float> into) {
  size_t count = 0;
  const char* at = text.data();
  const char* end = at + text.size();
  while (true) {
    while (at < end && *at == ' ') ++at;
    if (at == end) return static_cast<int>(count);
    if (count == into.size()) return -1;
    auto [next, error] = std::from_chars(at, end, into[count++]);
    // Only spaces part numbers: in "12,40" the comma stops the second one here, and the result is
    // -1.
    if (error != std::errc()) return -1;
    at = next;
  }
}

Object* FindNearest(Object* owner, std::string_view path) {
  if (path == "." || path.empty()) return owner;
  size_t slash = path.find('/');
  for (Object* around = owner; around; around = around->Parent()) {
    if (Object* child = around->Child(path)) return child;
    // For "a/b" the path is first tried from here, then the first `a` at any depth below is asked
    // for its `b`; if it has none, the search goes on one parent higher.
    Object* first = around->FindBelow(path.substr(0, slash));
    if (first && slash != path.npos) first = first->Child(path.substr(slash + 1));
    if (first) return first;
  }
  return nullptr;
}

}  // namespace

void FieldLinks::Later(std::string_view path, std::function<void(Object*)> join) {
  _links.push_back({_owner, std::string(path), std::move(join)});
}

void FieldLinks::Join() {
  for (Link& link : _links) link.join(FindNearest(link.owner, link.path));
}

bool ReadField(std::string_view text, bool& into, FieldLinks&) {
  into = text == "yes" || text == "true" || text == "1";
  return into || text == "no" || text == "false" || text == "0";
}

bool ReadField(std::string_view text, std::string& into, FieldLinks&) {
  into = text;
  return true;
}

bool ReadField(std::string_view text, Vec2& into, FieldLinks&) {
  float parts[2];
  int count = ReadNumbers(text, parts);
  if (count < 1) return false;
  // With one number count - 1 is 0, so it serves for both.
  into = {parts[0], parts[count - 1]};
  return true;
}

bool ReadField(std::string_view text, Color& into, FieldLinks&) {
  uint32_t bits = 0;
  if (text.size() != 7 && text.size() != 9) return false;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
  if (text[0] != '#' || error != std::errc() || end != text.data() + text.size()) return false;
  // "#ff8000" becomes ff8000ff: opaque, with the parts 1, about 0.5, 0 and 1.
  if (text.size() == 7) bits = bits << 8 | 0xff;
  auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
  into = {part(24), part(16), part(8), part(0)};
  return true;
}

bool ReadField(std::string_view text, Border& into, FieldLinks&) {
  float parts[4];
  int count = ReadNumbers(text, parts);
  if (count == 1) parts[1] = parts[2] = parts[3] = parts[0];
  if (count != 1 && count != 4) return false;
  into = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

bool ReadField(std::string_view text, const Sprite*& into, FieldLinks&) {
  into = text.empty() ? nullptr : Pictures::Find(text);
  return text.empty() || into;
}

bool ReadField(std::string_view text, const TemplateNode*& into, FieldLinks&) {
  into = Templates::Find(text);
  return into != nullptr;
}

bool ReadField(std::string_view text, Ref<Object>& into, FieldLinks& links) {
  // The field is held by reference until Join, so it must not move before that.
  links.Later(text, [&into](Object* object) { into = object; });
  return true;
}

const ComponentKind* ComponentKind::Find(std::string_view name) {
  auto found = AllKinds().find(name);
  return found == AllKinds().end() ? nullptr : &found->second;
}

void ComponentKind::Add(std::string_view name, ComponentKind kind) {
  auto add = std::move(kind.add);
  ComponentKind& known = AllKinds()[std::string(name)] = std::move(kind);
  // Wraps the maker so that each component it makes knows its kind.
  known.add = [add = std::move(add), &known](Object& object) -> Component& {
    Component& component = add(object);
    component._kind = &known;
    return component;
  };
}

}  // namespace engine
