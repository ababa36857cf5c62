#pragma once
#include <fmt/ranges.h>

#include <fstream>

#include "EngineKinds.h"
#include "assets/Files.h"
#include "host/LocalHost.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/ServicesRoom.h"
#include "state/FreshState.h"

namespace game {

// The game's services with a phone, a player and the built content; a test may bring templates of its own.
struct FreshServices : FreshState {
  LocalHost phone;

  void SetUp() override {
    FreshState::SetUp();
    engine::Files::SetFolder("build/content");
    engine::Templates::Reset();
    engine::AddEngineKinds();
    ServicesRoom::Open();
    Host::Use(&phone);
  }
  void TearDown() override {
    FreshState::TearDown();
    Host::Use(nullptr);
    engine::Files::Reset();
    engine::Templates::Reset();
  }

  // Stands for the template of that address.
  void Template(std::string_view address, std::string_view xml) {
    auto file = folder / fmt::format("{}.xml", ++_templates);
    std::ofstream(file) << xml;
    engine::Files::Replace(address, file);
  }
  // An object from a template that stands in the test itself.
  engine::Object& Make(std::string_view xml) {
    _made.push_back(std::make_unique<engine::TemplateNode>(engine::Templates::Parse(xml, "test.xml")));
    return *engine::Object::Make(_made.back().get());
  }
  // What the phone was told in calls of that name, their arguments joined with "|".
  std::vector<std::string> Told(std::string_view method) const {
    std::vector<std::string> told;
    for (const auto& call : phone.Log())
      if (call.method == method) told.push_back(fmt::format("{}", fmt::join(call.arguments, "|")));
    return told;
  }

 private:
  int _templates = 0;
  std::vector<std::unique_ptr<engine::TemplateNode>> _made;
};

}  // namespace game
