#pragma once

namespace game {

// Brings the services into the house: it makes their components known to the templates, and answers what the
// rooms below ask of dialogs and texts.
class ServicesRoom {
 public:
  static void Open();
};

}  // namespace game
