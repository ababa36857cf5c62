#include "scene/Template.h"

#include <algorithm>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <stdexcept>

#include "assets/Files.h"
#include "base/Log.h"
#include "scene/Kinds.h"
#include "scene/World.h"

namespace engine {

namespace {

struct Known {
  std::map<std::string, std::unique_ptr<TemplateNode>, std::less<>> templates;  // null: looked for in vain
};
Known& The() {
  static Known known;
  return known;
}

int LineOf(std::string_view text, ptrdiff_t offset) {
  size_t end = std::min(static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)), text.size());
  return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(end), '\n'));
}

TemplateNode Convert(const pugi::xml_node& node, std::string_view text, std::string_view file) {
  TemplateNode made{
      .element = node.name(), .file = std::string(file), .line = LineOf(text, node.offset_debug())};
  made.text = node.text().get();
  for (auto& attribute : node.attributes()) made.attributes.emplace_back(attribute.name(), attribute.value());
  for (auto& child : node.children())
    if (child.type() == pugi::node_element) made.children.push_back(Convert(child, text, file));
  return made;
}

bool IsComponent(const TemplateNode& node) { return node.element[0] >= 'A' && node.element[0] <= 'Z'; }

// The corners and edges of the parent by name: <image anchor="top-right" .../>
bool ReadAnchor(std::string_view text, Place& place) {
  if (text == "stretch") {
    place.anchorMin = {0, 0};
    place.anchorMax = {1, 1};
    return true;
  }
  Vec2 at{0.5f, 0.5f};
  bool wide = text.starts_with("wide"), tall = text.starts_with("tall");
  size_t known = text == "center" ? text.size() : wide || tall ? 4 : 0;
  for (auto [word, x, y] :
       {std::tuple{"left", 0.f, -1.f}, {"right", 1.f, -1.f}, {"top", -1.f, 1.f}, {"bottom", -1.f, 0.f}}) {
    if (text.find(word) == text.npos) continue;
    known += std::string_view(word).size();
    if (x >= 0) at.x = x;
    if (y >= 0) at.y = y;
  }
  known += static_cast<size_t>(std::ranges::count(text, '-'));
  place.anchorMin = {wide ? 0 : at.x, tall ? 0 : at.y};
  place.anchorMax = {wide ? 1 : at.x, tall ? 1 : at.y};
  return known == text.size();
}

// The attributes that every object has. False: not one of them.
bool SetOwnAttribute(Object& object, const std::string& name, const std::string& text, FieldLinks& links,
                     bool& fits) {
  Place& place = object.place;
  if (name == "at") {
    fits = ReadField(text, place.offset, links);
  } else if (name == "size") {
    fits = ReadField(text, place.size, links);
  } else if (name == "anchor") {
    fits = ReadAnchor(text, place);
  } else if (name == "pivot") {
    fits = ReadField(text, place.pivot, links);
  } else if (name == "scale") {
    fits = ReadField(text, place.scale, links);
  } else if (name == "turn") {
    fits = ReadField(text, place.turn, links);
  } else if (name == "alpha") {
    fits = ReadField(text, object.alpha, links);
  } else if (name == "hidden") {
    bool hidden = false;
    fits = ReadField(text, hidden, links);
    object.Show(!hidden);
  } else if (name == "order") {
    fits = ReadField(text, object.order.emplace(), links);
  } else if (name == "layer") {
    fits = ReadField(text, object.layer, links);
  } else if (name == "tag") {
    fits = ReadField(text, object.tag, links);
  } else if (name == "takesTouches") {
    fits = ReadField(text, object.takesTouches, links);
  } else {
    return name == "name" || name == "template";
  }
  return true;
}

void Complain(const TemplateNode& node, std::string_view what) {
  Log::Error("{}:{}: <{}>: {}", node.file, node.line, node.element, what);
}

// The field belongs to the first of the components that has one of that name.
void SetField(std::span<Component* const> components, const TemplateNode& node, const std::string& name,
              const std::string& text, FieldLinks& links) {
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
  return Convert(document.document_element(), xml, file);
}

const TemplateNode* Templates::Find(std::string_view address) {
  auto& templates = The().templates;
  auto found = templates.find(address);
  if (found == templates.end()) {
    std::unique_ptr<TemplateNode> read;
    auto file = Files::Find(address, ".xml");
    auto text = file ? Files::ReadFile(*file) : std::nullopt;
    try {
      if (text) {
        read = std::make_unique<TemplateNode>(Parse(*text, file->filename().string()));
      } else {
        Log::Error("{}: there is no such template", address);
      }
    } catch (const std::exception& e) {
      Log::Error("{}", e.what());
    }
    found = templates.emplace(address, std::move(read)).first;
  }
  return found->second.get();
}

bool Templates::Exists(std::string_view address) { return Files::Find(address, ".xml").has_value(); }

void Templates::Reset() { The().templates.clear(); }

Object& TemplateMaker::Make(const TemplateNode& from, Object* parent) {
  // The tree is built apart from the scene, so that nobody in it is told anything before it stands.
  std::unique_ptr<Object> made(new Object(""));
  Object& object = *made;
  FieldLinks links;
  Build(from, object, links);
  if (object._name.empty()) object._name = from.file.substr(0, from.file.find('.'));
  object._name += "(Clone)";
  links.Join();
  object._parent = parent;
  object._scene = parent ? nullptr : &World::Active();
  object.Siblings().push_back(std::move(made));
  object.SetVisible(object._shown && (!parent || parent->_visible));
  return object;
}

void TemplateMaker::Build(const TemplateNode& node, Object& object, FieldLinks& links) {
  if (node.element == "use") {
    const std::string* address = node.Attribute("template");
    const TemplateNode* other = address ? Templates::Find(*address) : nullptr;
    if (!other) return Complain(node, "names no template that exists");
    Build(*other, object, links);
  }
  if (auto name = node.Attribute("name")) object._name = *name;

  // <image> brings an Image; what isn't the object's own attribute goes to it.
  std::vector<Component*> main;
  if (node.element == "use" || node.element == "in") {
    for (auto& component : object.Components())
      if (component->Kind()) main.push_back(component.get());
  } else if (node.element != "object") {
    if (Component* added = AddComponent(object, node, node.element)) main.push_back(added);
  }
  for (auto& [name, text] : node.attributes) {
    bool fits = true;
    if (!SetOwnAttribute(object, name, text, links, fits)) {
      SetField(main, node, name, text, links.Of(object));
    } else if (!fits) {
      Complain(node, fmt::format("\"{}\" does not fit {}", text, name));
    }
  }

  for (const TemplateNode& child : node.children) {
    if (IsComponent(child)) {
      Component* added = AddComponent(object, child, child.element);
      if (!added) continue;
      for (auto& [name, text] : child.attributes)
        SetField(std::span(&added, 1), child, name, text, links.Of(object));
    } else if (child.element == "in") {
      const std::string* name = child.Attribute("name");
      Object* there = name ? object.FindBelow(*name) : nullptr;
      there ? Build(child, *there, links) : Complain(child, "names nothing that is there");
    } else {
      std::unique_ptr<Object> made(new Object(child.element));
      made->_parent = &object;
      object._children.push_back(std::move(made));
      Build(child, *object._children.back(), links);
    }
  }
}

}  // namespace engine
