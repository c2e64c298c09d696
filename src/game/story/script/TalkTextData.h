#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/tasks/Task.h"

class AssetLoader;

// The lines of a script that is played above pages and battles, by their numbers.
class TalkTextData : public engine::Tracked {
 public:
  static constexpr int32_t PlayerId = -1; // in place of a character

  struct TalkItem {
    int32_t talkId = 0;
    int32_t charaId = 0; // who speaks: PlayerId for the player, 0 for nobody known
    int32_t voiceId = 0;
    std::string name; // who speaks
    std::string displayName;
    std::string costume;
    std::string message;
    std::string emotion;
    std::string lockAt;
    std::string voiceName;
    int32_t imageId = 0;

    bool IsVoice() const { return voiceId > 0 || !voiceName.empty(); }
    void SetCharaNameToCharaId(std::string_view speaker) { charaId = CharaNameToCharaId(speaker); }
  };

  // callback comes when they have been read, also when there are none.
  void LoadTalk(AssetLoader* loader, const std::string& asset_name, const engine::Callback<void()>& callback);
  void Import(std::string_view text);
  TalkItem* GetTalk(int32_t talk_id); // null for a number that no line has
  int32_t GetDataCount() const { return int32_t(textItemList_.size()); }
  void Clear() { textItemList_.clear(); }

  static bool IsSkip(std::string_view text) { return text.empty() || text.front() == '#'; }

  // By the name or the short name of a character; 0 for nobody.
  static int32_t CharaNameToCharaIdSimple(std::string_view speaker);
  // Whatever spaces there are, and with more words around the short name.
  static int32_t CharaNameToCharaId(std::string_view speaker);

 private:
  engine::Task<> Load(engine::Ref<AssetLoader> loader, std::string asset_name, engine::Callback<void()> callback);

  std::map<int32_t, TalkItem> textItemList_;
};
