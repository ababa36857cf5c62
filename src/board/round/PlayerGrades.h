#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// What a player has shown so far.
struct Skill {
  int bestScore = 0;
  int rounds = 0;  // that are remembered, and their average
  double average = 0;
  std::string_view answer = "unknow";  // when asked how well he plays
  int slidesToFirstClear = 0;
  int firstRoundClears = 0;
};

// How good a player is: some things that he has shown, each with marks of its own, and then a grade for all.
struct GradePlan {
  struct Factor {
    std::string name;
    int rounds = 10;  // that make an average
    int slides = 30;  // after which the first round is judged
    int weight = 0;
    std::vector<int> bounds;           // of the classes; whoever reaches the last one stays in the last class
    std::vector<std::string> answers;  // instead of bounds
    std::vector<int> marks;
    Fields(As(name, "factor"), As(rounds, "round_count"), As(slides, "step_count"), weight,
           As(bounds, "grade_range"), As(answers, "selection"), As(marks, "grade_score"))
    std::optional<int> MarkOf(const Skill& player) const;  // none: it can't be judged yet
    bool IsReady(const Skill& player) const;
  };
  struct Factors {
    std::vector<Factor> list;
    Fields(As(list, "factor_list"))
  };
  struct Grades {
    std::vector<int> grades;
    std::vector<float> bounds;
    Fields(As(grades, "grade"), As(bounds, "grade_score_range"))
  };

  Factors factors;
  Grades grades;
  Fields(factors, grades)
  static GradePlan Read(const Topic& topic);

  float MarkOf(const Skill& player) const;  // the mean of all factors that can be judged
  int GradeFor(float mark) const;
  const Factor* Find(std::string_view name) const;
  int RoundsInAverage() const;
  int FirstRoundSlides() const;  // after which the first round is judged; -1: never
};
inline RemoteRecord<GradePlan> gradePlan{"topic-8k996hkn3", Renewed::AtOnce};
inline RemoteRecord<GradePlan> newPlayerPlan{"topic-8nwk9m40s"};  // by the first round and his own answer

// Works out the grade of whoever plays, and tells when it has changed.
class PlayerGrades {
 public:
  static void Grade();
  static void GradeNewPlayer(bool isRoundOver = false);
};

}  // namespace game
