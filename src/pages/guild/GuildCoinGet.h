#pragma once

#include <cstdint>

#include "ui/navigation/Page.h"

// What the page "GuildCoinGet" is opened with: the player's coins and the guild's experience, before and after a gift.
struct GuildCoinGetStart {
  int64_t oldMoney = 0;
  int64_t money = 0;
  int32_t oldExp = 0;
  int32_t exp = 0;
};

// The coins that the player got for experience.
class GuildCoinGet : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Before;
  engine::Ref<engine::Text> txt_After;
  engine::Ref<engine::SceneObject> go_Warning1; // some were lost: nobody can have more
  engine::Ref<engine::SceneObject> go_Warning2; // what they are for

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildCoinGet, Page)
};
