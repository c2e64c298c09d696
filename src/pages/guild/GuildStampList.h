#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

// The palette of stamps below the guild's chat. The first tap chooses one, the second sends it.
class GuildStampList : public engine::Component {
 public:
  bool isStampOpen = false;
  int32_t selectStampIndex = -1; // among GuildManager's stampViewList

  void UpdateStampList(int32_t /*tab_index*/) {}
  void SelectStamp(int32_t /*index*/) {}
  void UnselectStamp() {}
  void ResetStampParam() {
    isStampOpen = false;
    selectStampIndex = -1;
  }
  bool IsPlayingTween() const { return false; }

  COMPONENT(GuildStampList, Component)
};
