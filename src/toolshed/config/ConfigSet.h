#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Task.h"
#include "config/ConfigCache.h"
#include "device/Http.h"
#include "storage/StructDataStore.h"

namespace game {

// When tables were fetched, and what the server said about them.
struct ConfigFetches : OVF::BaseObject {
  enum Status { Success = -1, NoFetchYet = 0, Failure = 1 };

  bool DeveloperModeEnabled = false;  // asks the server at every start
  std::string LastSuccessfulFetchTime;
  int LastFetchStatus = NoFetchYet;
  int MinimumFetchIntervalInSeconds = 600;
  std::string LastFetchETag, LastModified;
  Fields(DeveloperModeEnabled, LastSuccessfulFetchTime, LastFetchStatus, MinimumFetchIntervalInSeconds,
         LastFetchETag, LastModified)

  bool AreFreshAt(engine::DateTime now) const;
};

// One of the two sets of tables: as it was fetched last, or else as it came with the game.
class ConfigSet {
 public:
  struct Names {
    ConfigType type;
    std::string folder, defaults, record;
  };
  // On the main thread. Throws when the tables that came with the game can't be read.
  explicit ConfigSet(Names names);

  template <engine::HasFields T>
  std::shared_ptr<const T> Get(int id) {
    ConfigCache::Tables tables = Tables();
    return tables->GetConfig<T>(id);
  }
  ConfigCache::Tables Tables();

  // Asks the server for newer ones, unless the last answer is young. True when there were any: the game has
  // them at once or from its next start on.
  engine::Task<bool> Fetch(ConfigSet& application, bool atOnce);

 private:
  engine::Task<bool> Download(ConfigSet& application, bool atOnce);
  engine::HttpRequest Request(const std::string& address);
  void TakeArchive(bool atOnce);

  const Names _names;
  const std::filesystem::path _archive;
  ConfigCache _cache;
  ConfigCache::Tables _defaults;
  std::shared_ptr<ConfigFetches> _fetches;
};

}  // namespace game
