#pragma once

#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class RoomArchiveCharacter;

// A secret of a character. It opens with a motion when the player sees it for the first time on this device.
class SecretProfileListItem : public DynamicElementBase {
 public:
  // Of all rows.
  struct SecretProfileData {
    std::vector<std::string> text_data;
    int32_t cp_level = 0;             // how good friends they are
    std::vector<int32_t> lock_levels; // how good friends open it
    std::vector<int32_t> text_height; // lines
    engine::Ref<RoomArchiveCharacter> room_archive_character;

    bool IsOpen(size_t index) const { return cp_level >= lock_levels[index]; }
    bool IsEffectShown(size_t index) const;
  };

  engine::Ref<engine::Text> txt_Info;
  engine::Ref<engine::SceneObject> go_Lock;
  engine::Ref<engine::Text> txt_Lock;
  engine::Ref<TweenGroup> twn_UnLockTween;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;
  void Release(DynamicElements&, int) override { unlocking_.GiveBack(); }

  COMPONENT_CLASS(SecretProfileListItem, DynamicElementBase)

 private:
  void Unlock(int32_t charaId, int32_t index);

  engine::Hold unlocking_;
};
