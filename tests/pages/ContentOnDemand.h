#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "tools/packer/ContentFolder.h"

class AssetBundle;
class AssetLoadManager;

// All of content/ as the files that are shipped with the client, each packed when the game first asks for it: a test
// doesn't wait for thousands that it never sees.
class ContentOnDemand {
 public:
  // Below the folder, "shipped" is that of the client and "server" that of a bundle server without anything new.
  // Pictures are plain unless they are to be seen; nobody may have a world meanwhile.
  ContentOnDemand(const std::string& folder, bool hasPictures);
  ~ContentOnDemand();

  // Answers its loads from now on.
  void Serve(AssetLoadManager& assets);
  // Closes what a game had open.
  void Close() { open_.clear(); }

 private:
  void Pack(const std::string& storedName);
  void Open(const std::string& bundle);

  struct Bundle {
    const std::vector<ContentFolder::Item>& items;
    std::string storedName;
    std::vector<std::string> needs; // other bundles; known once it is packed
    bool isPacked = false;
  };

  std::string folder_;
  std::string keptFolder_; // that all test programs share
  ContentFolder content_;
  std::map<std::string, Bundle> bundles_;
  std::map<std::string, std::string> names_;                 // by stored name
  std::map<std::string, std::shared_ptr<AssetBundle>> open_; // those that others refer to
};
