#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using InGameCharacterLoaderTest = ObjectStage;

TEST_F(InGameCharacterLoaderTest, TheCharacterIsThereAtOnce) {
  StageObjectManager& manager = *StageObjectManager::instance();
  int loaded = 0;
  auto& character = InGameCharacterLoader::CreateInGameCharacter("hero", 1, 1, 0, 0, "", true, nullptr,
                                                                 {&manager, [&](InGameCharacterLoader&) { loaded++; }});
  EXPECT_EQ(character.Object().Parent(), &manager.Object());
  EXPECT_EQ(character.characterLoader()->modelId, 1);
  EXPECT_EQ(loaded, 1);
}

} // namespace
