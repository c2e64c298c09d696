#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "engine/math/Color.h"
#include "game/gacha/GachaPay.h"
#include "game/shops/PurchaseShopManager.h"
#include "records/enums/Shops.h"
#include "ui/navigation/Page.h"

class Icon;

// Sells for gems what a player would else have to wait for, or more room: MoneyShortcutStart says what. It tells what
// there is before and after, and turns into the receipt once the server has agreed.
class MoneyShortcut : public Page {
 public:
  using TARGET = MoneyShortcutTarget;

  engine::Ref<engine::Text> txt_TitleText;
  engine::Ref<engine::Text> txt_SubTitleText;
  std::vector<engine::Ref<engine::Text>> go_Messages;
  std::vector<engine::Ref<engine::SceneObject>> go_Costs; // what it changes, and the gems
  std::vector<engine::Ref<engine::Text>> go_PointLabels;  // before it is bought, and after
  engine::Ref<engine::Text> txt_PointBefore;
  engine::Ref<engine::Text> txt_PointAfter;
  engine::Ref<engine::Text> txt_MoneyBefore;
  engine::Ref<engine::Text> txt_MoneyAfter;
  engine::Ref<engine::Text> txt_MoneyCost;
  engine::Ref<engine::Text> txt_HealedMoneyAfter;
  engine::Ref<engine::SceneObject> go_BottomWarning;
  engine::Ref<engine::Text> txt_HealCountText;
  engine::Ref<engine::Text> txt_RuneMaxExtendMessage;
  engine::Ref<engine::SceneObject> go_Serif; // how long it is still to wait
  engine::Ref<engine::Text> txt_TimerLabel;
  engine::Ref<engine::Text> txt_Timer;
  std::vector<engine::Ref<ButtonEx>> go_Buttons; // to buy, to have it for nothing, to get gems, to leave
  std::vector<engine::Ref<engine::Text>> txt_Buttons;
  engine::Ref<engine::Text> txt_PaypointCost;
  // Only of wares and draws.
  engine::Ref<engine::SceneObject> go_EndTimeMessage;
  engine::Ref<engine::Text> txt_EndTimeMessage;
  engine::Ref<engine::SceneObject> go_BuyWarning;
  engine::Ref<engine::Text> txt_BuyCount;
  engine::Ref<engine::SceneObject> go_TermButton;

  // Only of draws.
  std::vector<engine::Ref<ImageEx>> img_MoneyIcons; // of what it is paid with
  engine::Ref<engine::SceneObject> go_SetItem;      // what comes with it
  std::vector<engine::Ref<Icon>> go_SetItemIcons;
  engine::Ref<engine::Text> txt_SetItemLable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(MoneyShortcut, Page)

 protected:
  enum Button : size_t { DECIDE, DECIDE2, BUYMONEY, CANCEL, sizeof_BUTTON_TYPE };

  // What is for sale.
  struct Offer {
    int32_t cost = 0;
    int32_t left = 0; // today; without a maximum it can be bought at any time
    int32_t most = 0;
    int32_t value = 0; // before
    int32_t gain = 0;
    int32_t full = 0; // told behind the value where it isn't 0
    bool isSold = false;
  };

  // Pages that sell something else for gems override what differs. The first one runs once, SendShortcut when the
  // player has agreed, the others in this order whenever the offer is shown.
  virtual void RecvSelectTarget(PageEvent& ev, TARGET target);
  virtual void SetMoneyIcon() {} // gems stand there already
  virtual void SetMoneyCost();
  virtual void SetHealCount();
  virtual std::string HealCountText() const;
  virtual void SetTargetUI(TARGET target);
  virtual void SetPoint(bool healed);
  virtual void SetMoney(bool healed);
  virtual void SetDecideButton();
  virtual void SendShortcut();
  virtual int64_t Held() const; // of what it is paid with

  std::string Text(int32_t id, auto... arguments) const {
    return Words("money_shortcut", int32_t(target_) * 100 + id, arguments...);
  }
  void ShowResult();
  // Held by whoever has sent the payment. Until then the offer follows what the player has; its reply changes that
  // before the page hears of it, so the offer stays as it was agreed to. And nobody is led home.
  engine::Hold HoldOffer();

  TARGET target_ = TARGET::NONE;
  Offer offer_;
  bool isHealed_ = false; // it was bought
  engine::Color moneyColor_;

 private:
  void ShowOffer();
  void UpdateOffer();
  void ShowHealCount();
  void ShowWare();
  bool IsForFreeGems() const;
  void TellNewDay();

  bool Agree(PageEvent& ev);
  bool Leave(PageEvent& ev);
  void ToPayShop();
  void OpenWebsite(PageEvent& ev);

  template <class Request>
  void Send(Request request, std::string_view cancelText, const engine::Hold& held = {});
  void SkipArenaCoolTime();
  void HealArenaPlays();
  void TellArenaRefusal(int64_t code, const std::string& text);
  void BuyWare();
  void OpenPurchaseShop();

  // A draw: MoneyShortcutGacha.cpp.
  void ShowGacha();
  void ShowGachaMessages(const GachaPay::Info& way, const proto::GachaPlayInfo& play, int32_t cards);
  void ShowGachaButtons(const GachaPay::Info& way, int32_t cards);
  void ShowGachaMoney(const GachaPay::Info& way, bool isPayOnly);
  void ShowGachaSet(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play, int32_t cards);
  void DrawGacha();
  void PlayGacha();
  int32_t gachaExecNum_ = 0; // that the player has chosen; 0 for as many as there can be

  std::shared_ptr<PurchaseShopManager::LineupData> lineupData_; // the ware
  engine::Hold userData_;
  bool isPaying_ = false;
};
