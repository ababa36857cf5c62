/*
 * Locks the player's moves from the dialog's creation until its destruction, through one plain
 * flag that doesn't count who set it.
 */
#include "services/dialogs/notices/BonusDialog.h"

#include "state/PlayerProfile.h"

namespace game {

void BonusDialog::Created() { PlayerProfile::IsMoveLocked = true; }
void BonusDialog::Destroyed() { PlayerProfile::IsMoveLocked = false; }

}  // namespace game
