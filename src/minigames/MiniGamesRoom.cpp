/*
 * Registers the components of the mini games with the engine, group by group, and then opens the
 * mini games' pages. It keeps no state; the only order it sets is that the kinds are known before
 * the pages open.
 */
#include "minigames/MiniGamesRoom.h"

#include "minigames/bike/BikeStory.h"
#include "minigames/fire/FireStory.h"
#include "minigames/fire/Flames.h"
#include "minigames/fire/Hydrant.h"
#include "minigames/fire/RainCloud.h"
#include "minigames/fire/WaterFlight.h"
#include "minigames/glass/GlassScreen.h"
#include "minigames/glass/GlassStory.h"
#include "minigames/glass/NextGlass.h"
#include "minigames/laser/CrackedWall.h"
#include "minigames/laser/LaserStory.h"
#include "minigames/laser/SunLens.h"
#include "minigames/lever/CountdownBar.h"
#include "minigames/lever/Lever.h"
#include "minigames/lever/LeverEffects.h"
#include "minigames/lever/LeverScreen.h"
#include "minigames/lever/SinkingWorld.h"
#include "minigames/lever/StaminaBar.h"
#include "minigames/pages/MiniGamePages.h"
#include "minigames/toilet/ToiletStory.h"
#include "scene/Kinds.h"

namespace game {

using engine::ComponentKind;

void MiniGamesRoom::Open() {
  ComponentKind::Add<CountdownBar, Lever, LeverEffects, LeverScreen, SinkingWorld, StaminaBar>();
  ComponentKind::Add<ToiletStory>();
  ComponentKind::Add<FireStory, Flames, Hydrant, RainCloud, WaterFlight>();
  ComponentKind::Add<CrackedWall, LaserStory, SunLens>();
  ComponentKind::Add<BikeStory>();
  // GlassBlock and GlassShards have no include named after them above; they come in through the
  // other headers, so take care when one of those is removed.
  ComponentKind::Add<GlassScreen, GlassBlock, GlassStory, GlassShards, NextGlass>();
  MiniGamePages::Open();
}

}  // namespace game
