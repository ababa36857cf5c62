#pragma once
#include "input/TouchManager.h"

namespace OVF {

// The tools follow the fingers by themselves, from the moment somebody listens. They know nothing of the
// game's touch manager, and its lock doesn't concern them.
using Touchable = TouchableOf<Tasks::FrameworkSide>;
using TouchFinger = TouchFingerOf<Tasks::FrameworkSide>;
using TouchManager = TouchManagerOf<Tasks::FrameworkSide>;

}  // namespace OVF

extern template class OVF::TouchableOf<OVF::Tasks::FrameworkSide>;
extern template class OVF::TouchFingerOf<OVF::Tasks::FrameworkSide>;
extern template class OVF::TouchManagerOf<OVF::Tasks::FrameworkSide>;
