#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Hold.h"
#include "game/gacha/GachaManager.h"
#include "game/gacha/IGachaResult.h"
#include "ui/navigation/Page.h"

class EffectCtrl;
namespace Quorin {
class GachaResultItem;
}

// What a draw has brought: GachaManager's result. First the page GachaDirection presents its cards, then all lie here,
// open by themselves, and the player may draw once more in the same way. Things, which a box gives, need no
// presentation. Who comes back from a card's details finds all as it was.
class GachaMovie : public Page, public IGachaResult {
 public:
  engine::Ref<engine::SceneObject> go_ResultBase;
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<Quorin::GachaResultItem>> lnk_Linkers;
  engine::Ref<engine::SceneObject> go_Fade; // white, from which they come

  engine::Ref<engine::SceneObject> go_PointBase; // the medals that it earned
  engine::Ref<engine::Text> txt_BeforePoint;
  engine::Ref<engine::Text> txt_AfterPoint;
  engine::Ref<engine::Text> txt_AddPoint;
  engine::Ref<ImageEx> img_ExchangPointIcon;

  engine::Ref<engine::CanvasGroup> cmp_Buttons;
  engine::Ref<ButtonEx> btn_BackButton;
  engine::Ref<ButtonEx> btn_OneMoreButton;
  engine::Ref<ButtonEx> go_OpenAllButton;
  engine::Ref<ButtonEx> btn_ScreenButton; // opens the next one

  bool IsFullOpen() const override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(GachaMovie, Page)

 private:
  // What the page does when it stands there.
  enum class Next { Stay, Present, Reveal };

  engine::Task<> ShowResults();
  bool HasCards() const;
  void ShowPoints();
  void SetTableData(); // lets some backs promise less than comes
  void ShowAs(Rarity from, Rarity to, int32_t times, const std::vector<size_t>& order);

  engine::Task<> DoReveal();
  engine::Task<> DoPresentNext();
  engine::Task<> DoShowLimitBreaks();
  void OpenAll();
  void UpdateButton();
  bool CanDrawAgain() const;
  void ShowDrawBonus();

  bool ToDetail(PageEvent& ev);
  bool OneMore(PageEvent& ev);
  void ToMovie();
  bool LeaveByKey(PageEvent& ev);
  void OpenOne(PageEvent& ev);
  void OpenNext();

  Next next_ = Next::Stay;
  bool isShowIcon_ = false;          // the results are still appearing
  bool isBonusDue_ = false;          // what came besides the cards is still to be told
  bool isChangeCharaDetail_ = false; // the results are wanted again
  engine::Hold barsHidden_;
  engine::Ref<EffectCtrl> resultFesEffect_;
  engine::Ref<AssetLoader> loader_;
};
