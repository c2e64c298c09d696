#pragma once

#include <cstdint>
#include <string>

class AssetBundleFiles;
struct BattleCardRow;

// What a download before a battle has to fetch for its characters.
class BattleCharacterFiles {
 public:
  static constexpr int32_t SkipLoadModelId = -1; // of a card without a model of its own

  // Where they are. `part` is that of a special skill, "_sp01", or of the entrance of a boss, "_ene_ent".
  static constexpr const char* controllerPath = "off/one/chara_anim_battle/anim_ctrl";
  static constexpr const char* commonEventsPath = "off/one/chara_anim_battle/anim_event";
  static std::string ModelPath(int32_t modelId);
  static std::string MotionPath(int32_t animId, const std::string& part = "");
  static std::string CameraPath(int32_t animId, const std::string& part = "");
  static std::string EventPath(int32_t eventId, const std::string& part = "");

  static void CheckAddFiles(AssetBundleFiles& files); // of all characters
  static void CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* card_item);
};
