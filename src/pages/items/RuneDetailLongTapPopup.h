#pragma once

#include <cstdint>
#include <vector>

#include "game/items/RuneDetail.h"
#include "pages/items/RuneView.h"
#include "ui/navigation/Page.h"

class RuneSetEffect;
class RuneSetEffectScrollbarListener;

// All that a rune does: one of the player's, or one that can be won. Under its second name it also leads to what makes
// the player's runes better.
class RuneDetailLongTapPopup : public Page {
 public:
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_RuneLevel;
  engine::Ref<engine::Text> txt_MainEffectName;
  engine::Ref<engine::Text> txt_MainPowerNum;
  RuneView::Texts txt_SubEffect;
  RuneView::Icons img_SubEffectIcon;
  engine::Ref<engine::Text> go_SubEffectEmpty;
  engine::Ref<RuneSetEffect> cmp_RuneSetEffect;
  engine::Ref<ScrollRectEx> lst_SetEffectList;
  engine::Ref<RuneSetEffectScrollbarListener> go_SetEffectListScrollBar;
  engine::Ref<engine::SceneObject> go_RuneLock;
  std::vector<engine::Ref<engine::SceneObject>> go_RuneLockIcon; // open, locked
  engine::Ref<ButtonEx> btn_ReinforceButton;
  engine::Ref<ButtonEx> btn_RefineButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneDetailLongTapPopup, Page)

 private:
  void ShowRune();
  void SwitchLock();

  RuneDetail detail_;
};
