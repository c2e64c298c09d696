#pragma once

#include "records/enums/CardViews.h"
#include "shared/icons/IconBase.h"

class ICardInfo;
struct SkillRow;

// The icon of a card's skill, with marks for what it can do and why it can't.
class SkillIcon : public IconBase {
 public:
  engine::Ref<engine::SceneObject> go_Trigger;
  engine::Ref<SplitAlphaImage> img_TriggerImage;
  engine::Ref<engine::SceneObject> go_LockImage;
  engine::Ref<engine::SceneObject> go_LockPassiveImage;
  engine::Ref<engine::SceneObject> go_SelectImage;

  // The picture of a tension skill is its own, where the card has one. Category: see SkillDetail.
  void LoadImage(int32_t skillId, const ICardInfo* cardInfo, SkillDetailCategory category, bool isTension,
                 const Done& on_complete = nullptr);
  void LoadImage(const SkillRow* skill, const ICardInfo* cardInfo, SkillDetailCategory category, bool isTension,
                 const Done& on_complete = nullptr);

  // What the card is known for: its special skill, or what it does as an assist card. Hidden for others.
  void LoadFirstSkill(const ICardInfo* cardInfo);

  void SetEmpty() { Object().SetActive(false); }
  void IsTrigger(bool isTrigger) { ShowObject(go_Trigger, isTrigger); }
  void IsLock(bool isLock) { ShowObject(go_LockImage, isLock); }
  void IsLockPassive(bool isLock) { ShowObject(go_LockPassiveImage, isLock); }
  void IsSelect(bool isSelect) { ShowObject(go_SelectImage, isSelect); }

  COMPONENT_CLASS(SkillIcon, IconBase)
};
