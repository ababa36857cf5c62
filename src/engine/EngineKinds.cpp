#include "EngineKinds.h"

#include "canvas/Canvas.h"
#include "canvas/Cover.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "canvas/LeadingIcon.h"
#include "canvas/Line.h"
#include "canvas/Mask.h"
#include "canvas/Stroke.h"
#include "controls/Button.h"
#include "controls/Cells.h"
#include "controls/Scroll.h"
#include "controls/Slider.h"
#include "controls/Switch.h"
#include "controls/TextField.h"
#include "depth/DepthView.h"
#include "depth/Model.h"
#include "motion/Animator.h"
#include "motion/Emitter.h"
#include "motion/Skeleton.h"
#include "physics/Body.h"
#include "physics/Space.h"
#include "scene/Kinds.h"

namespace engine {

void AddEngineKinds() {
  ComponentKind::Add<Animator, Body, BoneFollower, Button, Canvas, Cells, Cover, DepthView, Emitter,
                     FlatInDepth, Image, Label, LeadingIcon, Line, Mask, Model, Scroll, Skeleton, Slider,
                     Solid, Space, Stroke, Switch, TextField>();
}

}  // namespace engine
