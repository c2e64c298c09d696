/*
 * Shows one coop quest before its battle and leads on to the team page. OnPretreat takes the
 * current quest into coop_, which the later steps draw from, and chooses the buttons. OnInitialize
 * then fills the page, and events reach their methods through a table of names. Play may first ask
 * about missing stamina; either way it goes through SaveRunes, and the team page opens only after
 * the rune choice has been saved.
 */
#include "pages/events/EventFloodCoopDetail.h"

#include "data/EnumExtensions.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RegulationTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/OfferUtility.h"
#include "game/quests/QuestDetail.h"
#include "game/story/StoryManager.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/icons/FloodTicket.h"
#include "shared/quests/CoopStaminaOffer.h"
#include "shared/quests/QuestLists.h"
#include "shared/quests/QuestMultInformation.h"
#include "shared/quests/QuestRuneAutoDisassemblyInfo.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(EventFloodCoopDetail, txt_Title, txt_TotalPowerText, txt_TotalPowerNum, txt_AreaName, img_AreaIcon,
                 lst_EnemyList, txt_BattleEndCondition, cmp_QuestRuneAutoDisassemblyInfo, go_RewardBoost, lst_ItemList,
                 go_CEOOrderContent, lst_OfferList, txt_CEOOrderEmptyLabel, img_TicketIcon, txt_TicketInformation,
                 txt_TicketBefore, txt_TicketAfter, btn_TicketUseButton, btn_CancelButton, btn_CloseButton)

namespace {

// Nobody comes back to these pages from the team's.
void OpenTeam() {
  StoryManager::instance()->toPlay().OpenTeam();
  PageManager::mainHistory().Forget({"EventFloodCoopDetail", "ItemDetail"});
}

} // namespace

engine::Task<> EventFloodCoopDetail::OnPretreat(PageEvent& ev) {
  const bool isLook = ev.Take<QuestDetail>().isLook;
  // Must be set before OnInitialize, as UpdateDisplay leaves the page unfilled without it.
  coop_ = CoopManager::currentCoopInfo();
  Show(btn_TicketUseButton, !isLook);
  Show(btn_CancelButton, !isLook);
  Show(btn_CloseButton, isLook);
  return {};
}

engine::Task<> EventFloodCoopDetail::OnInitialize(PageEvent&) {
  cmp_QuestRuneAutoDisassemblyInfo->Init();
  UpdateDisplay();
  return {};
}

engine::Task<> EventFloodCoopDetail::OnReturn(PageEvent& ev) {
  // Tickets may have been gained on that page, so the counts and the button are worked out again.
  // ShowTickets reads coop_ without a check of its own, hence the test here.
  if (ev.page == "MoneyShortcut" && coop_) ShowTickets();
  return {};
}

// What is shown

void EventFloodCoopDetail::UpdateDisplay() {
  if (!coop_) return;
  const auto row = CoopContainer::Find(coop_->coopid);
  const auto battle =
      BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::EventFloodCoop, coop_->coopid);
  // Without battle data the id 0 is looked up, and a missing row leaves the condition empty.
  const auto rules = BattleRegulationContainer::Find(battle ? battle->regulationid : 0);
  const int32_t power = battle ? battle->needPower : 0;
  SetText(txt_Title, row ? row->name : "");
  SetText(txt_TotalPowerText, Words("story_detail", 11) + "：");
  // A power below 1 is told in words instead of as a number. Missing battle data counts as 0 and
  // so ends up here too.
  SetText(txt_TotalPowerNum, power < 1 ? Words("story_detail", 13) : std::to_string(power));
  SetText(txt_BattleEndCondition, rules ? rules->description : "");
  Show(go_RewardBoost, TakesStamina());
  ShowPlace();
  ShowTickets();
  QuestLists::ShowEnemies(lst_EnemyList, this, coop_->enemies);
  const bool isNew = EventFloodCoopManager::IsNew(*coop_);
  // Rewards given once are listed only while the quest is new; afterwards an empty list takes
  // their place and the battle rewards remain.
  QuestLists::ShowRewards(lst_ItemList, isNew ? coop_->reward.once_rewards : std::vector<cache::RewardSimple>(),
                          coop_->reward.battle_rewards);
  const std::vector<std::string> offers = OfferUtility::GetOfferDescriptions(coop_->offer_detail);
  QuestLists::ShowOffers(lst_OfferList, this, offers);
  Show(go_CEOOrderContent);
  // The block of offers stays visible even when there are none, and this label then fills it.
  Show(txt_CEOOrderEmptyLabel, offers.empty());
}

void EventFloodCoopDetail::ShowPlace() {
  const auto battle =
      BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::EventFloodCoop, coop_->coopid);
  const FavoritePlace place = battle ? battle->place : FavoritePlace::None;
  SetText(txt_AreaName, Words("story_detail", 23, EnumExtensions::ToNameString(place)));
  LoadSupportUtility::LoadFavoritePlace(*img_AreaIcon, place);
}

void EventFloodCoopDetail::ShowTickets() {
  const int64_t held = UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, Floods().eventTopId());
  // With 5 held and 5 needed, 0 are left and the quest can be played. With 3 held, the result is
  // -2: a text replaces the number and the button looks disabled.
  const int64_t after = held - coop_->use_ticket_num;
  SetNumber(txt_TicketBefore, held);
  SetText(txt_TicketAfter, after < 0 ? Words("story_detail", 12) : std::to_string(after));
  SetText(txt_TicketInformation, Words("flood_coop_detail", 2, coop_->use_ticket_num));
  ZunUIUtility::ShowButtonDisable(btn_TicketUseButton.Get(), after < 0);
  // The button sends a different event when tickets are short, so a press leads to TellNoTickets
  // and never to Play. Look and event depend on the same test and must change together.
  btn_TicketUseButton->clickEventName = after < 0 ? "NoPoint" : "Play";
  ShowFloodTicket(img_TicketIcon);
}

// Events

bool EventFloodCoopDetail::OnEvent(PageEvent& ev) {
  using Self = EventFloodCoopDetail;
  // Built once and shared by all pages of this class, so it holds methods and no state of one
  // page. The names must match those the buttons send, among them the two set in ShowTickets.
  static const PageActions<Self> actions{{"Play", &Self::Play},
                                         {"NoPoint", &Self::TellNoTickets},
                                         {"OpenEnemyDetail", &Self::OpenEnemy},
                                         {"RuneAutoDisassemblyRarity", &Self::ChooseRunes},
                                         {"PlusMultiBattleCount", &Self::BuyCoopStamina}};
  PageManager::CloseByKeyOrBlocker(ev);
  // Page gets the event only when the table has not dealt with it.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool EventFloodCoopDetail::TakesStamina() const {
  // Also false without a quest, which hides the boost.
  return coop_ && CoopManager::ParseCoopId(coop_->coopid).type != CoopType::EventFloodInfinity;
}

// Without stamina the battle gives less.
void EventFloodCoopDetail::Play() {
  constexpr bool isFlood = true;
  // Goes straight on if the quest takes no stamina, if at least 1 is left, or if the question may
  // be skipped. Otherwise the dialog gets SaveRunes as its callback, so the player can still go on
  // with 0.
  if (!TakesStamina() || CoopManager::coopStaminaTotal() >= 1 || QuestMultInformation::CanSkip(isFlood)) {
    SaveRunes();
  } else {
    PageManager::instance()->OpenCoopBoostEmpty({this, &EventFloodCoopDetail::SaveRunes}, isFlood);
  }
}

void EventFloodCoopDetail::SaveRunes() {
  const auto goOn = [] {
    // The context is looked up when this runs, after the answer, and not when the request is sent.
    PageContextBase& context = *PageManager::instance()->mainContext;
    PageContextBaseEx::PlayInTurn(context, {&context, OpenTeam});
  };
  cmp_QuestRuneAutoDisassemblyInfo->SaveRuneAutoDisassembly({this,
                                                             [answered = BusyUntilCalled(), goOn] {
                                                               // The busy state ends before the page change begins.
                                                               answered();
                                                               goOn();
                                                             }},
                                                            ShowRefusal());
}

void EventFloodCoopDetail::TellNoTickets() {
  ShowBelt("story_detail", 20, Words("flood_coop_detail", 1));
}

void EventFloodCoopDetail::OpenEnemy(PageEvent& ev) {
  CommonEnemyDetail::OpenEnemyDetail(ev);
}

void EventFloodCoopDetail::ChooseRunes(PageEvent& ev) {
  cmp_QuestRuneAutoDisassemblyInfo->RuneAutoDisassemblyRarity(ev.id);
}

bool EventFloodCoopDetail::BuyCoopStamina(PageEvent& ev) {
  // Passes on the result of the offer, which decides whether the event counts as handled.
  return OfferCoopStamina(ev);
}
