#include "battle/stage/InGameCharacterLoader.h"

#include "stage/objects/CharacterObject.h"

// Models of battles aren't there yet: the character stands without one.
void InGameCharacterLoader::Load(int32_t newModelId, int32_t newAnimId, int32_t /*eventId*/, int32_t /*spEventId*/,
                                 std::string_view /*spName*/, bool /*isSelf*/, int /*layer*/, bool /*loadCache*/,
                                 OnLoadComplete onLoadComplete, LoadFlags /*loadFlags*/) {
  modelId = newModelId;
  animId = newAnimId;
  target = Get<CharacterObject>();
  if (target) target->SetLoader(this);
  onLoadComplete(*this);
}
