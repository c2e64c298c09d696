#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"
#include "sound/SoundHandler.h"

// Plays stories, one at a time, above all other pages. So far only the commands that lead a new player through the game
// are carried out; what is told and shown in between is passed over.
class AdventureTop : public ComponentSingleton<AdventureTop> {
 public:
  using Started = engine::Callback<void()>;
  using Ended = engine::Callback<void(bool is_success)>;

  static bool IsPlaying() { return isValid(); }
  static void PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end);
  static void PlayAdventure(const std::string& script_name, const Started& on_start, const Ended& on_end);
  static void PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end);

  // With the player's name, and the words for the player's figure.
  static std::string ConvertMessageText(std::string text);
  // "vc_chara_...", "vc_emote_..." or "vc_story_..."; silent for any other name.
  static void PlayVoice(const std::string& voice_name, const SoundCallback& cb);

  COMPONENT(AdventureTop, ComponentSingleton<AdventureTop>)

 private:
  engine::Task<> Play(std::string script_name, Ended on_end);
  engine::Task<> Run(std::string command, std::string param1, std::string param2, std::string param3);
};
