#include "input/TouchManager.h"

#include "app/Resets.h"
#include "input/TouchFinger.inl"
#include "input/TouchManager.inl"
#include "input/Touchable.inl"

namespace {
[[maybe_unused]] const bool resettable = (game::Resets::Add(&game::TouchManager::Reset), true);
}

template class OVF::TouchableOf<game::GameSide>;
template class OVF::TouchFingerOf<game::GameSide>;
template class OVF::TouchManagerOf<game::GameSide>;
