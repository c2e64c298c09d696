#pragma once

#include <string>

#include "engine/tasks/Task.h"
#include "stage/objects/CharacterLoader.h"

class CharaModel;
struct CharaModelAdvLoad;

// Brings the model of somebody on the stage of stories, with all that it needs there.
class AdventureCharacterLoader : public CharacterLoader {
 public:
  // The callback comes in any case, also without a model.
  void Load(const std::string& model_name, const engine::Callback<void()>& on_loaded) {
    StartTask(DoLoad(model_name, on_loaded));
  }

  COMPONENT(AdventureCharacterLoader, CharacterLoader)

 private:
  void Setup(CharaModel& made, const CharaModelAdvLoad& story);
  engine::Task<> DoLoad(std::string model_name, engine::Callback<void()> on_loaded);
};
