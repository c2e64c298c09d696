#pragma once

#include <optional>

#include "game/story/script/ScriptCommand.h"

struct CharaModelName : ScriptParameters::Parameter<AdvParamType::Chara, int32_t> { // its name or its number
  static bool Read(std::string_view text, int32_t& model);
};

// The story of a tutorial may say who stands in the room when the player comes home, once for each place.
class RoomCharaSetCmd final : public ScriptCommand<1, CharaModelName, ScriptParameters::WholeOr<AdvParamType::Int, 2>> {
 public:
  static std::optional<int32_t> TryGetModelIDFromTutorial(int32_t index);

 protected:
  engine::Task<> Do(int32_t modelId, int32_t tabIndex) override;
};
