#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/gacha/GachaManager.h"
#include "game/shops/IUpdatePassEvent.h"
#include "shared/menus/MenuPopups.h"
#include "sound/SoundHandler.h"
#include "ui/input/InputArea.h"
#include "ui/navigation/Page.h"

class Ads_Gacha;
class DungeonStageClear;
class EffectCtrl;
class GachaButton;

// What there is to draw, one gacha at a time: who may come, what it costs, how long it runs. The player turns to the
// others by their banners, by arrows or with a flick. A draw leads over the ways to pay (GachaTopEvents.cpp) to the
// page GachaMovie; GachaTopInfo.cpp fills the panel, GachaTopScenery.cpp is what stands around it.
class GachaTop : public Page, public IUpdatePassEvent, public MenuWebsitePopup::IMoviePage {
 public:
  // The gacha on the screen.
  engine::Ref<engine::SceneObject> go_Anim;
  engine::Ref<ImageEx> img_Title;
  engine::Ref<ImageEx> img_TitleNormal; // of treasures
  engine::Ref<engine::SceneObject> go_Schedule;
  engine::Ref<engine::Text> txt_DateTime;
  engine::Ref<engine::SceneObject> go_CautionTextBase;
  engine::Ref<engine::Text> txt_CautionText;
  engine::Ref<engine::SceneObject> go_FesEffectL;
  engine::Ref<engine::SceneObject> go_FesEffectR;

  engine::Ref<Ads_Gacha> cmp_Ads; // who may come, behind all else

  // What it promises, in turn.
  engine::Ref<engine::SceneObject> go_Promotion;
  engine::Ref<ImageEx> img_Promotion;
  float promotionAnimeTime = 5;

  // All of them.
  engine::Ref<engine::SceneObject> go_GachaList;
  engine::Ref<DynamicList> lst_GachaList;
  engine::Ref<ButtonEx> btn_LineupBtn;
  engine::Ref<engine::SceneObject> go_LineupBtnDisable;
  engine::Ref<engine::SceneObject> go_LineupBtnBadge;
  engine::Ref<engine::SceneObject> go_Arrows; // to the next one, and back
  int32_t addSpaceElementNum = 2;             // empty rows behind the last one, so that it can come to the middle
  engine::Ref<InputArea> inp_InputArea;       // a flick turns to the next one

  // More about it.
  engine::Ref<engine::SceneObject> go_Panel;
  engine::Ref<engine::SceneObject> go_None; // in its place where there is no gacha
  engine::Ref<engine::Text> txt_DetailButton;
  engine::Ref<ButtonEx> btn_CardListBtn;
  engine::Ref<ButtonEx> btn_CardDetailBtn;
  engine::Ref<engine::SceneObject> go_Bonus;
  engine::Ref<ButtonEx> btn_BonusButton;
  engine::Ref<ButtonEx> btn_SetItemButton;
  engine::Ref<ButtonEx> btn_BoxReset;

  // Medals.
  engine::Ref<ButtonEx> btn_Exchange;
  engine::Ref<ImageEx> img_ExchangPointButtonIcon;
  engine::Ref<engine::SceneObject> go_ExchangBadge;
  engine::Ref<engine::SceneObject> go_ExchangPointBase;
  engine::Ref<ImageEx> img_ExchangPointIcon;
  engine::Ref<engine::Text> txt_ExchangPoint;

  // What the player has of what it costs.
  engine::Ref<engine::SceneObject> go_InfoBase;
  engine::Ref<engine::SceneObject> go_MoneyInfoBase;
  engine::Ref<engine::Text> txt_FreeMoney;
  engine::Ref<engine::Text> txt_PayMoney;
  engine::Ref<ImageEx> img_FreeMoneyIcon;
  engine::Ref<ImageEx> img_PayMoneyIcon;
  engine::Ref<engine::SceneObject> go_ItemInfoBase;
  engine::Ref<ImageEx> img_HaveMoneyIcon;
  engine::Ref<engine::Text> txt_HaveItem;
  engine::Ref<engine::SceneObject> go_ItemInfoBase2;
  engine::Ref<ImageEx> img_HaveMoneyIcon2;
  engine::Ref<engine::Text> txt_HaveItem2;

  // The draws: up to three buttons, or one with the step or the time that is left beside it.
  engine::Ref<engine::SceneObject> go_Buttons01;
  std::vector<engine::Ref<GachaButton>> btn_Buttons;
  engine::Ref<engine::SceneObject> go_Buttons02;
  engine::Ref<GachaButton> btn_StepupButton;
  engine::Ref<engine::SceneObject> go_StepupInfo;
  engine::Ref<engine::Text> txt_InfoLabel1;
  engine::Ref<engine::Text> txt_InfoLabel2;
  engine::Ref<ImageEx> img_StepImage;

  engine::Ref<DungeonStageClear> lnk_NormalGacha; // opens the box of a treasure

  void PauseMovie() override;
  void ResumeMovie() override;
  void UpdatePassEvent() override { UpdateInfo(); }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Done; }

  COMPONENT_CLASS(GachaTop, Page)

 private:
  // Its life
  void ReloadGachaList();
  bool IsIdle() const; // the player looks at it and does nothing
  void LookForNewGachas();
  void RefuseList(int64_t code, const std::string& text);
  void ComeBackTo(PageEvent& ev);
  void AskForReview();

  // Which gacha
  void UpdateGachaList();
  void Turn(int32_t step);
  void SelectGacha(int32_t index);
  void ShowSelected(std::string_view motion, std::string_view other);
  void OnListStop();
  bool IsListMoving() const;
  void OnFlick(const InputArea::EventData& touch);

  // The panel
  struct Layout {
    bool isStep = false;      // one button, with the information beside it
    bool isCountDown = false; // to the end of the gacha
  };
  void UpdateInfo();
  void ShowGacha(const GachaManager::Gacha& gacha);
  void ShowMoney(const proto::GachaInfo& gacha);
  void SetInfo(GachaPayType type, int32_t id);
  Layout ShowState(const proto::GachaInfo& gacha);
  Layout ShowStep(const proto::GachaInfo& gacha);
  void ShowStepImage(int32_t gachaid, int32_t step);
  void ShowButtons(const GachaManager::Gacha& gacha, const Layout& layout);
  void ShowMore(const proto::GachaInfo& gacha);
  void ShowCaution(const proto::GachaInfo& gacha);
  void UpdateExchangBadge(const GachaManager::Gacha& gacha);
  void CountDownTo(int32_t label, int64_t time);
  void UpdateTime();

  // The scenery
  void SetBackground(); // anew: another page had its own there
  void Present(bool isPresenting);
  void LoadPromotionsAhead();
  void ShowPromotion(int32_t promotionid);
  void ShowNextPromotion();
  void LoadPromotion();
  engine::Task<> DoSetBackground(GachaManager::Gacha gacha);
  void PlayFesEffect();
  void PlayFesEffect(engine::Ref<EffectCtrl>& effect, const std::string& name,
                     const engine::Ref<engine::SceneObject>& place);
  void StopFesEffect();
  void PlayBGM(const proto::GachaInfo& gacha);

  // What the player does
  bool StartDraw(PageEvent& ev);
  void ToMovie(PageEvent& ev);
  void ToNormalResult();
  void ShowDetail();
  void ShowCardList();
  void ShowCardDetail();
  void ResetBox();
  bool ToExchange(PageEvent& ev);
  void FocusBanner(PageEvent& ev);
  void ToGacha(PageEvent& ev);
  void ShowOthers();
  void ToNext();
  void ToPrevious();
  void OpenWebPage(const std::string& tabOfGems, bool check_access);
  void OpenCharacterCardDetails(int32_t card = 0);
  engine::Task<> DoOpenTreasure();

  engine::Ref<AssetLoader> loader_;
  engine::Hold userData_, flick_;
  bool isOpenReview_ = false;

  int64_t next_reset_time_ = 0;     // that the page counts down to; 0 for none
  bool is_time_limit_view_ = false; // in days, as long as there are some
  double snap_ = 0;                 // when the count-down went on last, in real time
  int64_t reloadedFor_ = 0;         // the time after which the list was asked for again,
  double reloadPause_ = 0;          // the pause before it is once more,
  double reloadTime_ = 0;           // and when that ends

  int32_t promotion_imageid_ = -1; // none was asked for yet
  int32_t promotion_max_ = 0;
  int32_t promotion_index_ = 0;
  double promotion_timer_ = 0;

  std::string background_; // the picture or the movie behind the page
  bool isPresenting_ = false;
  std::string presented_; // who may come, as cmp_Ads shows them; empty when it rests
  engine::TaskHandle backgroundChange_;
  engine::Ref<EffectCtrl> fesEffectL_, fesEffectR_;
  SoundHandler fesSound_;
};
