#pragma once
#include <gtest/gtest.h>

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "strategy/engine/Strategist.h"

// A strategy whose stored values, luck and complaints the test holds in its hands.
class StrategyFixture : public testing::Test {
 protected:
  std::map<std::string, std::string> stored;
  std::deque<float> draws;
  std::vector<std::string> errors;

  // Made anew it is the app after a restart.
  std::unique_ptr<game::GameStrategyModule::Strategist> Start() {
    auto entry = game::GameStrategyModule::Strategist::Make();
    entry->Use(std::make_unique<Store>(stored));
    entry->Use(std::make_unique<Draws>(draws));
    entry->Use(std::make_unique<Lines>(errors));
    return entry;
  }

 private:
  struct Store : game::GameStrategyModule::StrategyStore {
    std::map<std::string, std::string>& values;
    Store(std::map<std::string, std::string>& values) : values(values) {}
    void SaveText(std::string_view key, const std::string& text) override { values[std::string(key)] = text; }
    std::string GetText(std::string_view key) override { return values[std::string(key)]; }
  };
  struct Draws : game::GameStrategyModule::StrategyLuck {
    std::deque<float>& draws;
    Draws(std::deque<float>& draws) : draws(draws) {}
    float Range(float, float) override {
      float draw = draws.front();
      draws.pop_front();
      return draw;
    }
  };
  struct Lines : game::GameStrategyModule::StrategyLog {
    std::vector<std::string>& errors;
    Lines(std::vector<std::string>& errors) : errors(errors) {}
    void Log(std::string_view) override {}
    void LogWarning(std::string_view text) override { errors.emplace_back(text); }
    void LogError(std::string_view text) override { errors.emplace_back(text); }
  };
};
