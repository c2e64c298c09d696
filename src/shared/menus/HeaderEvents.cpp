/*
 * Turns touches on the header bar and its menu into page changes, dialogs and websites. OnEvent
 * drops touches on a hidden bar, closes the menu when the target is already in front, then looks
 * the name up in its table of handlers. Handlers steer what follows through the event itself: an
 * emptied name leads nowhere, and a wayBack set by MenuDoors changes the way home. Where a server
 * or a dialog must answer first, the handler returns at once and the rest waits in a callback.
 */
#include "data/player/PlayerFinders.h"
#include "game/gacha/GachaManager.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/home/ZunNotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/missions/PresentManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/Header.h"
#include "shared/menus/MenuDoors.h"
#include "ui/effects/Transitions.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageWays.h"

// What the player can do on the bar and in its menu.

namespace {

// The event that a page with this explanation is about; it may have one of its own. 0 for none.
int32_t EventOf(HeaderSubTutorial explanation) {
  // The battle manager and its cache may both be absent, which gives 0 like a page without an
  // event; isRecapture already includes the test for the manager, so the cache is read only when
  // there is one.
  if (explanation == HeaderSubTutorial::Quest_Event) return StoryManager::instance()->selectEventId();
  const auto battles = RecaptureBattleManager::instance();
  const bool isRecapture = explanation == HeaderSubTutorial::RecaptureBattle && battles;
  return isRecapture && battles->recaptureBattleCache ? battles->recaptureBattleCache->event_topid : 0;
}

} // namespace

bool Header::OnEvent(PageEvent& ev) {
  // Built once, on the first event. Names that share a handler, such as ToHelp, ToContact and
  // ToInfo, are told apart there by ev.name.
  static const PageActions<Header> actions{
      {"[BACK]", &Header::GoBack},
      {"HomeTab", &Header::ToHomeTab},
      {"SwitchMenu", &Header::ToggleMenu},
      {"MenuClose", &Header::CloseMenu},
      {"SubTutorial", &Header::PlaySubTutorial},
      {"Help", &Header::OpenHelp},
      {"OnCompleteHomeImage", &Header::OnCompleteHomeImage},
      {"ToHelp", &Header::OpenWebsite},
      {"ToContact", &Header::OpenWebsite},
      {"ToInfo", &Header::OpenWebsite},
      {"ToShop", &Header::ToPurchaseShop},
      {"ToGuild", &Header::ToGuild},
      {"ToMission", &Header::ToMission},
      {"Shop", &Header::ToShop},
      {"ToItemList", &Header::ToPageAboveHome},
      {"ToLoginBonusView", &Header::ToPageAboveHome},
      {"ToProfile", &Header::ToPageAboveHome},
      {"ToPresent", &Header::ToPresent},
      {"ToHistory", &Header::ToHistory},
      {"ToStaminaHeal", &Header::ToStaminaHeal},
      {"ToOption", &Header::ToOption},
      {"ToTitle", &Header::ToTitle},
  };
  // Events without a sender pass even while the bar is hidden; ToggleMenu needs that to bring the
  // bar back.
  if (ev.sender && !isVisible()) return true; // touched while it slides away
  // The setting is negative: the lookup data is cleared unless the setting forbids it. Going back
  // leaves the data alone in either case.
  const bool isItemForgotten = !OutGameSettings::Current().safetySettings.isDisableClearItemLookupDataOnLeader;
  if (isItemForgotten && ev.name != "[BACK]") ItemManager::instance()->ClearItemLookupData();
  const PageContextBase& main = *PageManager::instance()->mainContext;
  // This must come before the table runs: with the name emptied no entry matches, so a way to the
  // page already in front just closes the menu.
  if (const PageData::TransitionData* way = hierarchyData->pageData->FindTransition(ev.name)) {
    if (PageManager::GUIDToName(way->nextPage) == main.history.last()) { // there already
      ev.name.clear();
      SwitchMenu(false);
    }
  }
  const engine::ScopedValue handled(recvEvent_, &ev);
  // Order matters: IsComingSoon and Page::OnEvent see the name as the handler left it, so one
  // emptied for maintenance is empty for them too.
  return actions.Run(*this, ev) || IsComingSoon(*this, ev.name) || Page::OnEvent(ev);
}

void Header::OnQuery(PageEvent& ev) {
  if (ev.name == "ToGacha") {
    Transitions::SetTransitionToGachaTop(ev);
    if (PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
  }
}

// Ways

bool Header::RefusesForMaintenance(PageEvent& ev, ContentType content) {
  // True means refused, and the caller must then stop. Without a MaintenanceManager nothing is
  // refused.
  if (!MaintenanceManager::isValid()) return false;
  if (!MaintenanceManager::instance()->IsSelectContentUnderMaintenance(content)) return false;
  // Without a name the event can't go on to the closed page behind the maintenance window.
  ev.name.clear();
  PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  return true;
}

void Header::GoBack() {
  OnHeaderBackEvent();
}

bool Header::OnHeaderBackEvent() {
  // The pages of the main context decide what going back means, not the bar. False when there is
  // no main context or it didn't take the event, and then OnBackKey plays no sound.
  PageContextBase* main = PageManager::instance()->mainContext;
  return main && main->SendEvent("[BACK]");
}

// It stands for the back button, but first closes the menu.
PageBase::BackKey Header::OnBackKey() {
  if (TutorialManager::IsLeading()) return BackKey::Below;
  // One press does one thing: with the menu open it only closes the menu, and the next press goes
  // back.
  if (IsMenuOpen()) {
    SendEvent("MenuClose");
  } else if (!IsValidBackButton()) {
    return BackKey::Below;
  } else if (OnHeaderBackEvent()) {
    PageManager::PlayCancelSound();
  }
  // Done even when the main context didn't take the event, so the key goes no further down.
  return BackKey::Done;
}

bool Header::ToHomeTab(PageEvent& ev) {
  PageContextBase& main = *PageManager::instance()->mainContext;
  SwitchMenu(false);
  // With HomeTop in front only its tab changes. Otherwise the tab goes along twice: posted to a
  // HomeTop that is already there, and inside the opening event given to Change.
  PageBase* top = main.TopPage();
  if (top && top->hierarchyData->name == "HomeTop") {
    top->SendEvent("tab", ev.id);
    return false;
  }
  if (PageBase* home = main.FindPage("HomeTop")) home->PostEvent("tab", ev.id); // once it is in front again
  const PageEvent::Var opening = PageEvent::Make();
  opening->Give(HomeManager::Tab(ev.id));
  main.Change("HomeTop", opening.obj());
  return false;
}

bool Header::ToPageAboveHome(PageEvent& ev) {
  // OnEvent closes the menu only when the last page is the very target, so ProfileUserTitle needs
  // its own case here.
  const bool isAboveProfile = PageManager::mainHistory().last() == "ProfileUserTitle";
  if (ev.name == "ToProfile" && isAboveProfile) SwitchMenu(false);
  MenuDoors::LeadBackHome(*this, ev);
  return false;
}

bool Header::ToGuild(PageEvent& ev) {
  // The tutorial lock is asked first, so a player who hasn't unlocked the guild gets no word of
  // its maintenance.
  if (TutorialManager::isValid() && TutorialManager::instance()->CheckContentLock(TutorialType::Guild, true)) {
    return true;
  }
  if (RefusesForMaintenance(ev, ContentType::Guild)) return true;
  MenuDoors::LeadBackHome(*this, ev);
  return false;
}

bool Header::ToMission(PageEvent& ev) {
  if (RefusesForMaintenance(ev, ContentType::Mission)) return true;
  MenuDoors::LeadBackHome(*this, ev);
  return false;
}

bool Header::ToShop(PageEvent& ev) {
  if (RefusesForMaintenance(ev, ContentType::Shop)) return true;
  MenuDoors::LeadBackHome(*this, ev);
  return false;
}

bool Header::ToPresent(PageEvent& ev) {
  return PresentManager::OnEventToPresent(ev);
}

bool Header::ToPurchaseShop(PageEvent& ev) {
  // Maintenance is asked once the server has answered the check, not at the touch. It comes after
  // the age check has set its name, so a refusal also empties ToAgeVerification.
  MenuDoors::CheckPurchase(*this, ev, [this](PageEvent& held) { RefusesForMaintenance(held, ContentType::Purchase); });
  return false;
}

bool Header::ToHistory(PageEvent&) {
  // The page opens only once the history has arrived; a failed request goes to ShowRefusal
  // instead.
  GachaManager::instance()->SendGetGachaHistory(0, {this, [this](auto) { PostEvent("ToGachaHistory"); }},
                                                ShowRefusal());
  return false;
}

bool Header::ToStaminaHeal(PageEvent& ev) {
  const auto stamina = UserManager::instance()->staminaInfo();
  // Points above the maximum count as full too: 120 or 130 of 120 show the belt, 119 opens the
  // shortcut. Unknown stamina also opens the shortcut.
  if (stamina && UserLimitedPointInfoEx::Point(*stamina) >= stamina->point_max) {
    ShowBelt("money_shortcut", 190);
    return false;
  }
  return MoneyShortcutStart{MoneyShortcutTarget::STAMINA}.Open(ev, "ToMoneyShortcut");
}

bool Header::ToOption(PageEvent&) {
  PageManager::instance()->mainContext->Change("Option");
  return false;
}

bool Header::ToTitle(PageEvent&) {
  // Nothing is reset before the player says yes. SystemReset then opens in the system context, not
  // in the main one.
  const SystemDialogs::YesNo answer(this, [](bool isYes) {
    if (!isYes) return;
    if (ZunNotificationManager::isValid()) ZunNotificationManager::instance()->Set(); // nobody knows the player there
    PageManager::instance()->systemContext->Change("SystemReset");
  });
  PageManager::instance()->OpenSystemYesNo(GetString("MSG_TO_TITLE"), answer);
  return false;
}

// The bar itself

// The menu of all places leads here, also from a home where the bar is hidden.
bool Header::ToggleMenu(PageEvent&) {
  // The bar comes without animation and before the menu switches, so that the menu doesn't open on
  // a hidden bar.
  if (!isVisible()) ShowHeader(true, false);
  SwitchMenu(!isMenuOpen_);
  return false;
}

bool Header::CloseMenu(PageEvent&) {
  SwitchMenu(false);
  return false;
}

bool Header::OnCompleteHomeImage(PageEvent&) {
  go_Base->SetActive(true);
  // The title returns to its remembered state instead of simply being shown, as it may have been
  // hidden before.
  go_Title->SetActive(isBeforeTitleVisible_);
  return false;
}

// Explanations

bool Header::PlaySubTutorial(PageEvent&) {
  if (!TutorialManager::isValid()) return false;
  // The tutorial of the event goes first; the general one for subTutorial_ plays only if the event
  // had none to show. subTutorial_ is read when that answer comes, not at the touch.
  const auto explainPage = [this](bool isExplained) {
    if (!isExplained) TutorialManager::instance()->PlaySubTutorial(int32_t(subTutorial_), false);
  };
  TutorialManager::instance()->PlayEventTopTutorial(EventOf(subTutorial_), true, {}, {this, explainPage}, {});
  return false;
}

bool Header::OpenHelp(PageEvent&) {
  if (help_ == Help::None) return false;
  const OutGameSettings& settings = OutGameSettings::Current();
  // One of them has a longer name here.
  std::string_view name = engine::EnumName(help_);
  // sizeof counts the closing zero: 11 - 1 takes off the 10 characters of "Character_" and leaves
  // "CharacterOpenRuneSlotList".
  if (help_ == Help::Character_CharacterOpenRuneSlotList) name.remove_prefix(sizeof("Character_") - 1);
  // The name of the Help value must equal the name of a field in HelpShortCut. Without such a
  // field the general help page opens.
  const engine::Field* tag = HelpShortCut::Describe().Find(name);
  // A copy, since the tag is appended to its url and the shared settings must stay as they are.
  WebViewSetting page = settings.help;
  // The cast holds only as long as the fields found this way are std::string.
  if (tag) page.url += *static_cast<const std::string*>(tag->In(&settings.helpShortCut));
  Utility::ShowWebsite(page, BusyUntilCalled());
  return false;
}

bool Header::OpenWebsite(PageEvent& ev) {
  const OutGameSettings& settings = OutGameSettings::Current();
  // Any name other than ToHelp and ToContact gets the news, so a further website needs its own
  // case here as well as its entry in the table.
  const WebViewSetting& page = ev.name == "ToHelp"      ? settings.help
                               : ev.name == "ToContact" ? settings.contact
                                                        : settings.news;
  Utility::ShowWebsite(page, BusyUntilCalled());
  return false;
}
