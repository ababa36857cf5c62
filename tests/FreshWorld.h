#pragma once
#include <gtest/gtest.h>

#include "scene/Template.h"
#include "scene/World.h"

// A test that begins and ends with an empty world, at time 0.
struct FreshWorld : testing::Test {
  FreshWorld() { engine::World::Reset(); }
  ~FreshWorld() override { engine::World::Reset(); }

  // An object from a template that stands in the test itself.
  engine::Object& Make(std::string_view xml) {
    _templates.push_back(std::make_unique<engine::TemplateNode>(engine::Templates::Parse(xml, "test.xml")));
    return *engine::Object::Make(_templates.back().get());
  }

 private:
  std::vector<std::unique_ptr<engine::TemplateNode>> _templates;
};
