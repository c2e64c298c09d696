#include "settings/ServerInfo.h"

#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "engine/describe/Json.h"
#include "engine/files/Files.h"

namespace {

// The part before the mark; the rest goes on behind it.
std::string_view CutAt(std::string_view mark, std::string_view& rest) {
  const size_t end = std::min(rest.find(mark), rest.size());
  const std::string_view part = rest.substr(0, end);
  rest.remove_prefix(std::min(end + mark.size(), rest.size()));
  return part;
}

} // namespace

ServerInfo ServerInfo::FromAddress(std::string_view url) {
  ServerInfo info;
  info.isSecure = CutAt("://", url) == "https";
  std::string_view port = CutAt("/", url);
  info.phpHost = CutAt(":", port);
  info.phpPort = port;
  info.phpPath = url;
  return info;
}

AppServerInfo AppServerInfo::Load() {
  AppServerInfo info;
  const std::string path = AssetLoadManager::streamingAssetsPath + "/Resources/System/AppServerInfo.json";
  if (const auto json = engine::FileExists(path) ? engine::ReadFile(path) : std::nullopt) engine::FromJson(*json, info);
  return info;
}
