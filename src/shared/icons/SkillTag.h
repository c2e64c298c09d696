#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/enums/CardViews.h"
#include "ui/WidgetClasses.h"

struct SkillTagData;

// A word that a card carries: its picture tells what it gives and when.
class SkillTag : public engine::Component {
 public:
  using SkillTagType = ::SkillTagType;

  engine::Ref<SplitAlphaImage> img_BaseImage;
  engine::Ref<SplitAlphaImage> img_OverlayImage;
  engine::Ref<engine::SceneObject> go_Lock;
  std::vector<engine::Ref<TextEx>> txt_Label; // for normal, unique and cut-in ones; the last serves those that follow
  std::vector<engine::Ref<engine::SceneObject>> go_RarityIcons;
  engine::Ref<Switcher> swt_TagType; // the same three

  void LoadTag(const SkillTagData& tag);
  void SetupLock(bool isLocked);

  static SkillTagType GetSkillTagType(const SkillTagData& tag);
  // Of its picture, among those of its type.
  static int32_t GetSkillTagIconIndex(const SkillTagData& tag);

  COMPONENT_CLASS(SkillTag, Component)
};
