#pragma once
#include <string>
#include <string_view>

#include "bundles/AssetBundlesManager.h"
#include "network/http/OVHttpManager.h"

namespace game {

// Fetches a text, or a file into its place, among the other work of the bundles. It is told whether that went
// well, what the server said, and the text.
class NetworkRequestTask : public TellingTask<bool, std::string, std::string> {
 public:
  NetworkRequestTask(std::string name, std::string address, Callback finished)
      : TellingTask(std::move(name), std::move(finished)),
        _request{.type = OVNetwork::RequestType::Text, .url = std::move(address)} {}
  NetworkRequestTask(std::string name, std::string address, std::string file, Callback finished)
      : TellingTask(std::move(name), std::move(finished)),
        _request{
            .type = OVNetwork::RequestType::File, .url = std::move(address), .fileName = std::move(file)} {}
  void Execute() override;

 private:
  const OVNetwork::OVHttpManager::Request _request;
};

// As AssetBundlesManager::LoadAssetAsync, but everything is there when it returns: the game waits for the
// disk.
void LoadAssetItem(std::string_view address, const AssetBundlesManager::Loaded& loaded);

}  // namespace game
