#pragma once

namespace engine {

// Makes the engine's own components known to templates: <image>, <label>, <button>, <Canvas> ...
void AddEngineKinds();

}  // namespace engine
