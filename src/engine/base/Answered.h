#pragma once
#include <concepts>
#include <memory>
#include <utility>

#include "base/Answer.h"
#include "base/Clock.h"

namespace engine {

// Waits until somebody lets go of an answer, such as a dialog that the player closes:
//
//   co_await Answered([&](Answer closed) { DialogController::Open(dialog, "", std::move(closed)); });
template <std::invocable<Answer> Ask>
ConditionWait Answered(Ask ask) {
  auto isAnswered = std::make_shared<bool>(false);
  ask(Answer([isAnswered] { *isAnswered = true; }));
  return Until([isAnswered] { return *isAnswered; });
}

}  // namespace engine
