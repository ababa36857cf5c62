/*
 * Registers the engine's own component classes with ComponentKind, each under a name.
 * ComponentKind::Find gives null for a name that isn't registered, so this has to run before
 * templates that name these components are read.
 */
#include "scene/EngineKinds.h"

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
#include "motion/Animator.h"
#include "motion/Emitter.h"
#include "motion/Skeleton.h"
#include "scene/Kinds.h"

namespace engine {

// The kinds lie in a map sorted by name, so the order of these calls doesn't matter. A new
// component needs its header above and a call here.
void AddEngineKinds() {
  ComponentKind::Add<Animator>("Animator");
  ComponentKind::Add<BoneFollower>("BoneFollower");
  ComponentKind::Add<Button>("Button");
  ComponentKind::Add<Canvas>("Canvas");
  ComponentKind::Add<Cells>("Cells");
  ComponentKind::Add<Cover>("Cover");
  ComponentKind::Add<Emitter>("Emitter");
  ComponentKind::Add<Image>("Image");
  ComponentKind::Add<Label>("Label");
  ComponentKind::Add<LeadingIcon>("LeadingIcon");
  ComponentKind::Add<Line>("Line");
  ComponentKind::Add<Mask>("Mask");
  ComponentKind::Add<Scroll>("Scroll");
  ComponentKind::Add<Skeleton>("Skeleton");
  ComponentKind::Add<Slider>("Slider");
  ComponentKind::Add<Stroke>("Stroke");
  ComponentKind::Add<Switch>("Switch");
  ComponentKind::Add<TextField>("TextField");
}

}  // namespace engine
