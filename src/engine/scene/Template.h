#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "scene/Object.h"

namespace engine {

// One line of a template file. A small first letter makes a new object, a capital one gives the object around
// it a component of that kind:
//
//   <object name="scoreGroup" at="0 -196" anchor="top" size="460 160">
//     <CountUp seconds="0.4"/>
//     <image name="crown" sprite="crown/best" at="-180 0"/>
//     <text name="score" text="0" fontSize="136"/>
//   </object>
//
// <image ...> is short for an object with an Image in it: its attributes fill the object's place first and
// the component with the rest. <use template="ButtonLeaf" .../> stands for another template, with other
// attributes; <in name="label" .../> inside it changes or fills an object that the template brings along.
struct TemplateNode {
  std::string element;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<TemplateNode> children;
  std::string text;  // between the element's tags
  std::string file;
  int line = 0;

  const std::string* Attribute(std::string_view name) const;
};

// The screens and things that can be made, read from content/ when first asked for. An address is the long
// name by which code knows a template ("Prefabs_Scene3/ComboEff"); its last word is the file's name.
class Templates {
 public:
  static const TemplateNode* Find(
      std::string_view address);  // null and one line in the log when there is none
  static bool Exists(std::string_view address);
  // It will be seen soon: its files and pictures are read in good time.
  static void Prepare(std::string_view address);
  static TemplateNode Parse(std::string_view xml, std::string_view file);  // throws std::runtime_error
  static void Reset();
};

// Makes the objects that a template describes.
class TemplateMaker {
 public:
  static Object& Make(const TemplateNode& from, Object* parent);

 private:
  explicit TemplateMaker(class FieldLinks& links) : _links(links) {}
  void Build(const TemplateNode& node, Object& object);
  void BuildUsed(const TemplateNode& node, Object& object);
  void AddChild(const TemplateNode& node, Object& object);

  FieldLinks& _links;
  std::vector<const TemplateNode*> _using;  // each uses the next
};

}  // namespace engine
