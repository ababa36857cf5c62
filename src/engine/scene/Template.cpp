/*
 * Turns XML template files into trees of nodes, and those into objects with components.
 * Templates::Find looks for and parses a file on demand and remembers the outcome by address,
 * failures too. TemplateMaker walks the nodes and builds a detached tree, which joins its parent
 * or the active scene only when it is complete. Wrong names and values are reported with file and
 * line, and the building goes on. Pointers to nodes hold until Templates::Reset.
 */
#include "scene/Template.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <stdexcept>
#include <tuple>

#include "assets/Files.h"
#include "assets/Mistakes.h"
#include "assets/Pictures.h"
#include "base/Log.h"
#include "base/Strings.h"
#include "scene/Kinds.h"
#include "scene/World.h"

namespace engine {

namespace {

struct Known {
  struct Entry {
    std::unique_ptr<TemplateNode> node;  // null: looked for in vain
    std::optional<std::filesystem::path> file;
    int changes = -1;  // of the files, when it was last compared with them
  };
  std::map<std::string, Entry, std::less<>> templates;
  std::vector<std::unique_ptr<TemplateNode>> replaced;  // somebody may still be made of them
};
Known& The() {
  static Known known;
  return known;
}

int LineOf(std::string_view text, ptrdiff_t offset) {
  size_t end = std::min(static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)), text.size());
  return 1 + static_cast<int>(std::ranges::count(text.substr(0, end), '\n'));
}

// Turns a file's elements into nodes, from its first line to its last.
class Converter {
 public:
  Converter(std::string_view text, std::string_view file) : _text(text), _file(file) {}

  // Visits the elements in document order, parent before children, so offsets only grow, and _at
  // and _line go on from the element before instead of counting from the top each time.
  TemplateNode Convert(const pugi::xml_node& node) {
    size_t at = static_cast<size_t>(std::max<ptrdiff_t>(node.offset_debug(), 0));
    for (; _at < std::min(at, _text.size()); ++_at) _line += _text[_at] == '\n';
    TemplateNode made{.element = node.name(), .text = node.text().get(), .file = _file, .line = _line};
    for (auto& attribute : node.attributes())
      made.attributes.emplace_back(attribute.name(), attribute.value());
    for (auto& child : node.children())
      if (child.type() == pugi::node_element) made.children.push_back(Convert(child));
    return made;
  }

 private:
  std::string_view _text;
  std::string _file;
  size_t _at = 0;
  int _line = 1;
};

bool IsComponent(const TemplateNode& node) { return node.element[0] >= 'A' && node.element[0] <= 'Z'; }

// Where it holds on to its parent: a corner ("top-right"), an edge ("wide-bottom"), all of it ("stretch").
bool ReadAnchor(std::string_view text, Place& place) {
  struct Word {
    std::string_view name;
    std::optional<Vec2> across, up;  // from where to where
  };
  constexpr Vec2 begin{0, 0}, end{1, 1}, all{0, 1};
  static const Word words[] = {{"center"},       {"left", begin},       {"right", end},
                               {"wide", all},    {"stretch", all, all}, {"bottom", {}, begin},
                               {"top", {}, end}, {"tall", {}, all}};
  // Starts in the middle, so that a direction no word mentions stays centred. "top-right" puts
  // both anchors at 1, 1; "wide-bottom" gives x from 0 to 1 and y 0 at both ends.
  place.anchorMin = place.anchorMax = {0.5f, 0.5f};
  for (std::string_view name : Split(text, '-')) {
    auto word = std::ranges::find(words, name, &Word::name);
    if (word == std::end(words)) return false;
    if (word->across)
      std::tie(place.anchorMin.x, place.anchorMax.x) = std::pair(word->across->x, word->across->y);
    if (word->up) std::tie(place.anchorMin.y, place.anchorMax.y) = std::pair(word->up->x, word->up->y);
  }
  return true;
}

// Sets one of the attributes that every object has and tells whether the text fits it; none for any other.
std::optional<bool> SetOwnAttribute(Object& object, std::string_view name, std::string_view text,
                                    FieldLinks& links) {
  auto read = [&](auto& field) { return ReadField(text, field, links); };
  // Build and BuildUsed read these two themselves; answering true keeps them from being looked for
  // among the components' fields.
  if (name == "name" || name == "template") return true;
  if (name == "at") return read(object.place.offset);
  if (name == "size") return read(object.place.size);
  if (name == "anchor") return ReadAnchor(text, object.place);
  if (name == "pivot") return read(object.place.pivot);
  if (name == "scale") return read(object.place.scale);
  if (name == "turn") return read(object.place.turn);
  if (name == "alpha") return read(object.alpha);
  if (name == "order") return read(object.order);
  if (name == "layer") return read(object.layer);
  if (name == "tag") return read(object.tag);
  if (name == "takesTouches") return read(object.takesTouches);
  if (name != "hidden") return {};
  bool hidden = false, fits = read(hidden);
  object.Show(!hidden);
  return fits;
}

void Complain(const TemplateNode& node, std::string_view what) {
  Mistakes::Tell("{}:{}: <{}>: {}", node.file, node.line, node.element, what);
}

// The field belongs to the first of the components that has one of that name.
void SetField(std::span<Component* const> components, const TemplateNode& node, const std::string& name,
              const std::string& text, FieldLinks& links) {
  // The first component that knows the field ends the search, even when the text does not fit it.
  // With no components, as for a plain object element, the complaint below is all that happens.
  for (Component* component : components) {
    bool known = false;
    bool fits = component->Kind()->set(*component, name, text, links, known);
    if (known && !fits) Complain(node, fmt::format("\"{}\" does not fit {}", text, name));
    if (known) return;
  }
  Complain(node, fmt::format("there is no field {}", name));
}

Component* AddComponent(Object& object, const TemplateNode& node, std::string name) {
  name[0] = static_cast<char>(std::toupper(name[0]));
  const ComponentKind* kind = ComponentKind::Find(name);
  if (!kind) Complain(node, "there is no such kind of component");
  return kind ? &kind->add(object) : nullptr;
}

}  // namespace

const std::string* TemplateNode::Attribute(std::string_view name) const {
  for (auto& attribute : attributes)
    if (attribute.first == name) return &attribute.second;
  return nullptr;
}

TemplateNode Templates::Parse(std::string_view xml, std::string_view file) {
  pugi::xml_document document;
  auto result = document.load_buffer(xml.data(), xml.size());
  if (!result)
    throw std::runtime_error(
        fmt::format("{}:{}: {}", file, LineOf(xml, result.offset), result.description()));
  return Converter(xml, file).Convert(document.document_element());
}

const TemplateNode* Templates::Find(std::string_view address) {
  auto& templates = The().templates;
  auto found = templates.find(address);
  bool isNew = found == templates.end();
  // A null node is an answer too: a template that was missing or broken is not searched for or
  // logged again until the files change.
  if (!isNew && found->second.changes == Files::Changes()) return found->second.node.get();

  if (isNew) found = templates.try_emplace(std::string(address)).first;
  Known::Entry& entry = found->second;
  auto file = Files::Find(address, ".xml");
  entry.changes = Files::Changes();
  // The same file as before keeps its node. A new entry has no file yet, which would equal a
  // search in vain, so without isNew a missing template would never be logged.
  if (!isNew && file == entry.file) return entry.node.get();
  entry.file = file;
  if (entry.node) The().replaced.push_back(std::move(entry.node));
  auto text = file ? Files::ReadFile(*file) : std::nullopt;
  // entry.node is null here and stays so when there is no text or the parsing throws; the caller
  // then gets null, not the exception.
  try {
    if (text) {
      entry.node = std::make_unique<TemplateNode>(Parse(*text, file->filename().string()));
    } else {
      Log::Error("{}: there is no such template", address);
    }
  } catch (const std::exception& e) {
    Log::Error("{}", e.what());
  }
  return entry.node.get();
}

static void PreparePictures(const TemplateNode& node) {
  if (auto sprite = node.Attribute("sprite")) Pictures::Find(*sprite);
  if (auto used = node.Attribute("template")) Templates::Prepare(*used);
  for (const TemplateNode& child : node.children) PreparePictures(child);
}

void Templates::Prepare(std::string_view address) {
  if (const TemplateNode* node = Find(address)) PreparePictures(*node);
}

bool Templates::Exists(std::string_view address) { return Files::Find(address, ".xml").has_value(); }

void Templates::Reset() { The() = {}; }

Object& TemplateMaker::Make(const TemplateNode& from, Object* parent) {
  // The tree is built apart from the scene, so that nobody in it is told anything before it stands.
  std::unique_ptr<Object> made(new Object(""));
  Object& object = *made;
  FieldLinks links;
  TemplateMaker(links).Build(from, object);
  // When neither the root nor a template it uses gave a name, the file name up to its first dot
  // serves: "ComboEff.xml" ends as "ComboEff(Clone)".
  if (object._name.empty()) object._name = from.file.substr(0, from.file.find('.'));
  object._name += "(Clone)";
  links.Join();
  object._parent = parent;
  object._scene = parent ? nullptr : &World::Active();
  object.Siblings().push_back(std::move(made));
  // Comes after the object is in its list. It needs its own switch on and a visible parent; a root
  // needs only the switch.
  object.SetVisible(object._shown && (!parent || parent->_visible));
  return object;
}

// A used template is built into the same object first, then this node's own name, attributes and
// children are laid over it. So the attributes of a "use" win over those of the template, and its
// "in" children find what the template brought.
void TemplateMaker::Build(const TemplateNode& node, Object& object) {
  bool isChange = node.element == "use" || node.element == "in";  // of what stands already
  if (node.element == "use") BuildUsed(node, object);
  if (auto name = node.Attribute("name")) object._name = *name;

  // <image> brings an Image; what isn't the object's own attribute goes to it.
  std::vector<Component*> main;
  if (isChange) {
    for (auto& component : object.Components())
      if (component->Kind()) main.push_back(component.get());
  } else if (node.element != "object") {
    if (Component* added = AddComponent(object, node, node.element)) main.push_back(added);
  }
  for (auto& [name, text] : node.attributes) {
    // Three answers: true is done, false is a text that does not fit, empty passes the attribute
    // on to a component. An empty one is not equal to false, so it draws no second complaint.
    std::optional<bool> fits = SetOwnAttribute(object, name, text, _links);
    if (!fits) SetField(main, node, name, text, _links.Of(object));
    if (fits == false) Complain(node, fmt::format("\"{}\" does not fit {}", text, name));
  }
  for (const TemplateNode& child : node.children) AddChild(child, object);
}

void TemplateMaker::BuildUsed(const TemplateNode& node, Object& object) {
  const std::string* address = node.Attribute("template");
  if (!address || !Templates::Exists(*address))
    return Complain(node, fmt::format("there is no template {}", address ? *address : "named"));
  const TemplateNode* used = Templates::Find(*address);
  if (!used) return;
  // _using holds the templates being unfolded right now. If B uses C and C uses B again, B is
  // still listed and the circle ends here. Two uses side by side are allowed, since the first is
  // taken out before the second begins.
  if (std::ranges::count(_using, used))
    return Complain(node, fmt::format("{} would contain itself", *address));
  _using.push_back(used);
  Build(*used, object);
  _using.pop_back();
}

void TemplateMaker::AddChild(const TemplateNode& node, Object& object) {
  if (IsComponent(node)) {
    // Here all attributes go to the component, even those named like an object's own, such as
    // size. For an unknown kind they are passed over after one complaint.
    Component* added = AddComponent(object, node, node.element);
    for (auto& [name, text] : node.attributes)
      if (added) SetField(std::span(&added, 1), node, name, text, _links.Of(object));
  } else if (node.element == "in") {
    const std::string* name = node.Attribute("name");
    Object* there = name ? object.FindBelow(*name) : nullptr;
    there ? Build(node, *there) : Complain(node, "names nothing that is there");
  } else {
    // The element's name serves until Build finds a better one, so an image without a name is
    // called "image".
    std::unique_ptr<Object> made(new Object(node.element));
    made->_parent = &object;
    object._children.push_back(std::move(made));
    Build(node, *object._children.back());
  }
}

}  // namespace engine
