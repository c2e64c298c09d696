#include "game/story/script/RoomCharaSetCmd.h"

#include <array>
#include <utility>

#include "stage/model/QuorinResourceUtility.h"

namespace {

// By the place; 0 for nobody. They outlive a reset: the download on the way home may end in one.
std::array<int32_t, 5> modelIds{};
const AdvCommandClass<RoomCharaSetCmd> registered;

bool IsPlace(int32_t index) {
  return index >= 0 && index < int32_t(modelIds.size());
}

} // namespace

bool CharaModelName::Read(std::string_view text, int32_t& model) {
  if (!ScriptParameters::ReadWhole(text, model)) model = QuorinResourceUtility::ToModelId(text);
  return true;
}

engine::Task<> RoomCharaSetCmd::Do(int32_t modelId, int32_t tabIndex) {
  if (IsPlace(tabIndex)) modelIds[tabIndex] = modelId;
  return {};
}

std::optional<int32_t> RoomCharaSetCmd::TryGetModelIDFromTutorial(int32_t index) {
  const int32_t model = IsPlace(index) ? std::exchange(modelIds[index], 0) : 0;
  return model == 0 ? std::nullopt : std::optional(model);
}
