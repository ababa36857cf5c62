#pragma once

namespace game {

// How well the player plays: as the game grades it, and as the player answered when asked.
class PlayerAbility {
 public:
  enum class UserAbility { Pro, New, UnSelected, UnKnow };

  static int AudienceAbilityGrade();
  static void SetAudienceAbilityGrade(int grade);
  static int AudienceAbilityChangeCount();
  static int NewUserAudienceAbilityGrade();
  static void SetNewUserAudienceAbilityGrade(int grade);

  static UserAbility UserSelectedAbility();
  static void SetUserSelectedAbility(UserAbility answer);

  // How often rows were cleared in the first round, up to the slide after which it is judged.
  static int FirstRoundClears(int soFar);  // `soFar` until then
  static void KeepFirstRoundClears(int clears);

  static int GrowthLevel();
  static void SetGrowthLevel(int level);

 protected:
  static void LoadAbility();
};

}  // namespace game
