#pragma once

namespace game {

// How well the player plays: as the game grades it, and as the player answered when asked.
class PlayerAbility {
 public:
  enum class UserAbility { Pro, New, UnSelected, UnKnow };

  static int AudienceAbilityGrade();
  static void AudienceAbilityGrade(int grade);
  static int AudienceAbilityChangeCount();
  static int NewUserAudienceAbilityGrade();
  static void NewUserAudienceAbilityGrade(int grade);

  static UserAbility UserSelectedAbility();
  static void UserSelectedAbility(UserAbility answer);

  static int GrowthLevel();
  static void SetGrowthLevel(int level);

 protected:
  static void LoadAbility();
};

}  // namespace game
