/*
 * Asks whether to trade, sends the purchase, plays the machine's cut-in and then hands over to a
 * page with the result. The way to pay arrives as the event's id and is kept for both the price
 * and the request. Stamina and gain are noted before the request goes out and travel through
 * ShowBought into the result's Start. When the player comes back from the result, the confirmation
 * page leads straight on to the guild's top page.
 */
#include "pages/guild/GuildVendingmachineConfirm.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildVendingmachine.h"
#include "records/data/Guilds.h"
#include "records/player/ServerConst.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildVendingmachineCutin, img_Vendingmachine, tbl_VendingmachineImgTable, twn_Animations,
                 juiceEffectNames, juiceEffectTransform, playSEName)
COMPONENT_FIELDS(GuildVendingmachineConfirm, txt_Message, txt_StaminaBefore, txt_StaminaAfter, txt_StaminaAdd,
                 txt_MoneyBefore, txt_MoneyAfter, txt_MoneyAdd, btn_Trade, img_ItemIcon)
COMPONENT_FIELDS(GuildGoodSend, txt_Title, txt_SubTitle, txt_Message, txt_Before, txt_After, txt_Add,
                 go_PresentBoxWarning)

namespace {

// Gives 0 when there is no current offer, so the page can still be drawn.
int32_t Gain() {
  const auto offer = Guilds().nowStaminaTradeInfo();
  return offer ? offer->get_stamina : 0;
}

} // namespace

// The machine at work

void GuildVendingmachineCutin::LoadAhead() const {
  // The picture is set while the cut-in is still waiting, so that Play has only to start the
  // motions. The effects of all listed ranks are loaded, not just the present one's.
  GuildMachine::ShowPicture(img_Vendingmachine, tbl_VendingmachineImgTable, GuildMachine::Rank());
  if (!EffectManagerEx::isValid()) return;
  for (const std::string& name : juiceEffectNames) EffectManagerEx::instance()->LoadAhead(name);
}

std::vector<engine::Ref<TweenGroup>> GuildVendingmachineCutin::Motions() const {
  std::vector<engine::Ref<TweenGroup>> motions;
  for (const auto& object : twn_Animations) {
    // Empty slots and objects without a TweenGroup are left out, so Play can use each motion
    // without testing it first.
    if (TweenGroup* motion = object ? object->Get<TweenGroup>() : nullptr) motions.push_back(motion);
  }
  return motions;
}

engine::Task<> GuildVendingmachineCutin::Play() {
  const std::vector<engine::Ref<TweenGroup>> motions = Motions();
  for (const auto& motion : motions) {
    // Resetting first makes the motions start from their beginning, even if they have been played
    // before.
    motion->ResetTweens();
    motion->PlayTweens();
  }
  const int32_t rank = GuildMachine::Rank();
  // A rank without an effect name gets neither effect nor sound, but the motions still play.
  if (rank >= 0 && size_t(rank) < juiceEffectNames.size()) {
    // The effect is started without being waited for; only the motions decide when the cut-in
    // ends.
    StartTask(PlayFrontEffect(juiceEffectNames[size_t(rank)], juiceEffectTransform));
    if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(playSEName);
  }
  // A motion that has gone in the meantime counts as finished, and with no motions at all the wait
  // ends at once.
  co_await engine::Until([&motions] {
    return std::ranges::none_of(motions, [](const auto& motion) { return motion && motion->isUnderWay(); });
  });
}

// The question

engine::Task<> GuildVendingmachineConfirm::OnInitialize(PageEvent& ev) {
  // Has to be stored before ShowPrice, which works out the money from it.
  selectItemIndex_ = ev.id;
  cutin_ = InstantiateOverlay<GuildVendingmachineCutin>(*this);
  if (cutin_) cutin_->LoadAhead();
  ShowPrice();
  return {};
}

void GuildVendingmachineConfirm::ShowPrice() {
  const auto* constants = ServerConstants();
  // The sum is capped for display: 150 stamina and a gain of 100 with a maximum of 200 show 200.
  // Without the constants it would be 250. The added amount is shown uncapped in either case.
  const int32_t stamina = UserAccount::instance()->stamina(), full = stamina + Gain();
  SetNumber(txt_StaminaBefore, stamina);
  SetNumber(txt_StaminaAfter, constants ? std::min(full, constants->stamina_point_max) : full);
  SetText(txt_StaminaAdd, Words("guild_vendingmachine_trade_confirm", 3, Gain()));
  const RewardType money = GuildMachine::MoneyOf(selectItemIndex_);
  const GuildManager::Price price = Guilds().GetStaminaTradeMoneyInfo(money);
  // Signed on purpose of the comparison below: a shortfall shows a phrase, not a negative number.
  const int64_t left = price.held - price.needed;
  LoadSupportUtility::LoadMoneySprite(img_ItemIcon->Object().GetOrAdd<SingleAssetLoader>(), *img_ItemIcon, money);
  SetNumber(txt_MoneyBefore, price.held);
  SetText(txt_MoneyAdd, Words("guild_vendingmachine_trade_confirm", 2, price.needed));
  SetText(txt_MoneyAfter, left < 0 ? Words("story_detail", 12) : std::to_string(left));
  SetText(txt_Message, Words("guild_vendingmachine_trade_confirm", 1, GuildMachine::NameOf(money)));
  // Only the end of the trade greys this button. Whether the player can pay was asked by CanBuy
  // before this page opened.
  ZunUIUtility::ShowButtonDisable(btn_Trade.Get(), Guilds().isStaminaTradeOver());
}

bool GuildVendingmachineConfirm::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  // Asked again at the press, because the trade can end while the page stands open.
  if (Guilds().isStaminaTradeOver()) {
    ShowBelt("guild_vendingmachine_trade_error", 3);
  } else {
    Buy();
  }
  return true;
}

void GuildVendingmachineConfirm::Buy() {
  // Both values are captured now, before the request is sent. Read in the callback, the stamina
  // could already include the purchase, and the "before" number would be wrong.
  const auto bought = [this, before = UserAccount::instance()->stamina(), gain = Gain()] {
    GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::All;
    StartTask(ShowBought(before, gain));
  };
  GuildManager::instance()->SendTradeGuildStamina(GuildMachine::MoneyOf(selectItemIndex_), {this, bought},
                                                  &GuildManager::WarningCallback);
}

// What was paid for is always told, with the cut-in or without.
engine::Task<> GuildVendingmachineConfirm::ShowBought(int32_t staminaBefore, int32_t gain) {
  if (cutin_) {
    // Keeps the page busy just while the cut-in plays; the hold ends with this block, before the
    // result is opened.
    const engine::Hold busy = HoldBusy();
    ::Show(cutin_);
    co_await cutin_->Play();
    Hide(cutin_);
  }
  const std::string money = GuildMachine::NameOf(GuildMachine::MoneyOf(selectItemIndex_));
  const PageEvent::Var ev = PageEvent::Make();
  // isInPresentBox is left at false, so the result page hides its present box warning for this
  // purchase.
  ev->Give(GuildGoodSend::Start{.message = Words("guild_vendingmachine_trade_result", 1, money),
                                .title = Words("guild_vendingmachine_trade_result", 2),
                                .subTitle = Words("guild_vendingmachine_trade_result", 3),
                                .staminaBefore = staminaBefore,
                                .gain = gain});
  PageManager::instance()->mainContext->Change("GuildGoodSend", ev.obj());
}

engine::Task<> GuildVendingmachineConfirm::OnReturn(PageEvent& ev) {
  // The question has been answered by then, so the player isn't left standing on it again.
  if (ev.page == "GuildGoodSend") PostEvent("ToGuildTop");
  return {};
}

// The result

engine::Task<> GuildGoodSend::OnInitialize(PageEvent& ev) {
  // Everything but the final stamina comes from Start, so whoever opens this page must put one
  // into the event.
  const Start start = ev.Take<Start>();
  Show(go_PresentBoxWarning, start.isInPresentBox);
  SetText(txt_Message, start.message);
  // An empty title or subtitle leaves the text that the page was laid out with.
  if (!start.title.empty()) SetText(txt_Title, start.title);
  if (!start.subTitle.empty()) SetText(txt_SubTitle, start.subTitle);
  SetNumber(txt_Before, start.staminaBefore);
  // Read from the account, not added up from before and gain, so it shows what the player really
  // has now.
  SetNumber(txt_After, UserAccount::instance()->stamina());
  SetText(txt_Add, Words("guild_good_send", 2, start.gain));
  return {};
}
