/*
 * Runs the page of one card: it picks the card and tab to open with, keeps the tabs and header in
 * step, and leads on to panels and other pages. An event goes to the current tab first, then to
 * the panels, and what remains reaches CardPage with the arguments for the page it opens. Growth
 * sent by a tab goes through Send and is celebrated when the answer comes. Growth from a panel
 * arrives in OnReturn, waits in beforeStatus_ and is celebrated in OnPageStart. The tab and the
 * open panel are also described to the page history, from which Open restores them.
 */
#include "pages/characters/CharacterDetailTop.h"

#include <map>
#include <set>

#include "cards/growth/IGrowCardStatus.h"
#include "cards/lists/CardListSettings.h"
#include "cards/status/CloneCardStatus.h"
#include "data/tables/CharaTables.h"
#include "game/characters/CardDetail.h"
#include "game/gacha/NewCard.h"
#include "game/room/CharaProfile.h"
#include "game/room/GiftChoice.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/characters/CardWidgets.h"
#include "pages/characters/CharaDetailStatus.h"
#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/menus/Header.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CharacterDetailTop, swt_CharaDetailTab, swt_CharaDetailTop, detailPatras, tabBadges,
                 go_LimitBreakBadge, go_DisplayChangeButton, t_FlyginTextRoot, levelEffectName, gradeUpEffectName,
                 charaGetEffectName, flyingTextWaitSec, levelFxWaitSec, charaGetDirectionWaitSec)

namespace {

bool HasSavedRunes(const PageEvent& ev) {
  return ev.page == "CharacterDetailRuneEquip" && ev.id == 1;
}

} // namespace

// Its life

CardPage::Opening CharacterDetailTop::Open(PageEvent& ev) {
  isChangeRunePreset_ = HasSavedRunes(ev);
  PageHistoryDataManager& histories = *PageHistoryDataManager::instance();
  // The history counts only on a way back: no card was handed over, the player went back, or a
  // battle has ended. If it holds no entry, the card left in the visit is opened instead.
  const bool isReturn = !ev.Has<CardDetail>() || ev.name == "[BACK]" || ev.page == "InGameBattleResult" ||
                        histories.newest().isSendInGameResult;
  auto* history = isReturn ? histories.Last<History>() : nullptr;
  if (!history) {
    auto& left = Visit<CardDetail>(); // the way back may lead here when all detours are forgotten
    if (!isReturn) left = ev.Take<CardDetail>();
    // Copied before the settings are replaced below: the page works with the settings it was
    // handed, while the visit keeps a copy in which OnFinalize can set the card without touching
    // them.
    const CardDetail with = left;
    if (left.settings)
      left.settings = std::make_shared<CardListSettings>(*left.settings); // the list may forget its card
    tab_ = static_cast<int32_t>(with.tab);
    return {.cardId = with.cardId, .settings = with.settings, .isMaxStatus = with.isMaxStatus};
  }
  // Cleared once it is used, because a newest entry with this flag makes an opening count as a way
  // back even when a new card is handed over.
  history->isSendInGameResult = false;
  // A negative tab in the history falls back to the first one.
  tab_ = std::max(history->selectDetailTab, 0);
  SoundManagerEx::instance()->ChangeBGM(history->bgmId);
  // ReopenPanel posts an event, so it is asked only after a lookup. When it reopens a panel,
  // isItemOpen stays false here, and OpenPanel passes that wish on to the panel instead.
  const bool isPanelOpen = histories.isFromLookup() && ReopenPanel(*history);
  return {.cardId = history->selectCharaID,
          .settings = history->settings,
          .isMaxStatus = history->isMaxStatus,
          .history = history,
          .isItemOpen = histories.isFromLookup() && !isPanelOpen};
}

engine::Task<> CharacterDetailTop::OnInitialize(PageEvent& ev) {
  // The tabs send their growths through this page, so they learn of it before the card is opened.
  for (const auto& part : detailPatras) part->page = this;
  characterLevelUpMsg_ = InstantiateOverlay<CharacterLevelupMessage>(*this);
  characterGradeUpMsg_ = InstantiateOverlay<ReleaseLevelupMessage>(*this);
  charaGetEffect_ = InstantiateOverlayObject(*this, "CharaGet");
  CardManager::instance()->AddNotificationRequet(this);
  co_await CardPage::OnInitialize(ev);
  // Comes after the base class has opened the page, when tab_ holds the tab that Open chose.
  SetTab(tab_);
}

// Leaves the card and tab in the visit, where Open finds them if the history has no entry. The
// player may have moved on to another card since the opening, so the settings are told as well.
engine::Task<> CharacterDetailTop::OnFinalize(PageEvent& ev) {
  if (card()) {
    auto& left = Visit<CardDetail>();
    left.cardId = card()->cardId();
    left.tab = CardDetail::Tab(tab_);
    if (left.settings) left.settings->SetCard(left.cardId);
  }
  // Undoes the registration of OnInitialize, also when the page never got a card.
  CardManager::instance()->RemoveNotificationRequet(this);
  return CardPage::OnFinalize(ev);
}

void CharacterDetailTop::OnPageStart() {
  CardPage::OnPageStart();
  // The exchange empties the field before the celebration begins, so the next start of the page
  // doesn't repeat it.
  if (beforeStatus_) Celebrate(grown_, std::exchange(beforeStatus_, nullptr), true);
  if (std::exchange(isChangeRunePreset_, false)) ShowBelt("deck_rune_equip_ser_preset", 1);
}

engine::Task<> CharacterDetailTop::OnReturn(PageEvent& ev) {
  static const std::map<std::string_view, Grown> panels{{"CharacterDetailLevelup_Quorin", Grown::Level},
                                                        {"CharacterDetailRelease_Quorin", Grown::Rank},
                                                        {"CharacterDetailSkillUp", Grown::Skill},
                                                        {"CharacterDetailBulkReinforce", Grown::Bulk}};
  // From where the card may come back another one. After a mere look the player's choice of items stays.
  static const std::set<std::string_view> changesCard{"CharacterDetailLevelup_Quorin",
                                                      "CharacterDetailRelease_Quorin",
                                                      "CharacterDetailSkillUp",
                                                      "CharacterDetailBulkReinforce",
                                                      "CharacterDetailBreakLimit",
                                                      "CharacterDetailLimitBreakDirection",
                                                      "CharactetExchangeConfirm",
                                                      "CharacterDetailGetDirection",
                                                      "CharacterDetailSkillTagEquip",
                                                      "RoomGiftCPLevelUp",
                                                      "ItemDetail",
                                                      "CharacterDetailRuneEquip",
                                                      "RuneDetailLongTapPopupWithButton"};
  // The header is shared with other pages, so it is told again about the current tab, even when
  // there is no card.
  TellHeader();
  isChangeRunePreset_ = HasSavedRunes(ev);
  if (!card()) return CardPage::OnReturn(ev);
  if (const auto panel = panels.find(ev.page); panel != panels.end()) {
    // A null status leaves OnPageStart with nothing to celebrate.
    beforeStatus_ = ev.Take<std::shared_ptr<CloneCardStatus>>();
    grown_ = panel->second;
  } else if (ev.page == "CharactetExchangeConfirm" && ev.id == 1) {
    StartTask(DoCharaGetDirection());
  }
  panel_ = Panel::None;
  // The limit break is asked about first: when it is celebrated, ShowCard isn't called here, even
  // though its pages are in the set.
  if (!CelebrateLimitBreak(ev) && changesCard.contains(ev.page)) ShowCard();
  return CardPage::OnReturn(ev);
}

// What changes here is shown by who changed it, when its celebration is over.
void CharacterDetailTop::OnDiffUserCard(const CardManager::DiffUserCard&) {}

void CharacterDetailTop::UpdatePassEvent() {
  if (card()) ShowParts();
}

// At most one of the four flags is true, since panel_ names a single panel. ReopenPanel reads them
// on the way back.
void CharacterDetailTop::Describe(PageHistoryDataManager::CharaDetailView& view) const {
  view.selectDetailTab = tab_;
  view.isOpenBulk = panel_ == Panel::Bulk;
  view.isOpenLimitBreak = panel_ == Panel::LimitBreak;
  view.isOpenLevelup = panel_ == Panel::Level;
  view.isOpenSkillup = panel_ == Panel::Skill;
}

// The caller waits for cb_end, so it is called at once for any other key, or when the first tab
// isn't a CharaDetailStatus. Otherwise it is handed on to UnlockRunes.
void CharacterDetailTop::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  auto* status = detailPatras.empty() ? nullptr : detailPatras.front()->As<CharaDetailStatus>();
  if (unlockKey != "RuneTab" || !status) return cb_end();
  status->UnlockRunes(cb_end);
}

// What is seen

void CharacterDetailTop::ShowCard() {
  ShowHead();
  ShowPictures();
  // Both this badge and the button below are for cards the player has; the button also goes away
  // while the card is shown fully grown.
  Show(go_LimitBreakBadge, card()->isHave() && card()->grow().limitBreak.condition().IsSuccess());
  Show(go_DisplayChangeButton, card()->isHave() && !isMaxStatus());
  ShowParts();
}

// Updates every tab, not just the visible one, because each badge asks its tab for news, and that
// must be about the current card. There may be fewer badges than tabs.
void CharacterDetailTop::ShowParts() {
  for (size_t i = 0; i < detailPatras.size(); i++) {
    detailPatras[i]->UpdateCardDetail(card(), isMaxStatus());
    if (i < tabBadges.size()) Show(tabBadges[i], card()->isHave() && detailPatras[i]->HasNews());
  }
}

// A running celebration belongs to the card that is being left, so it ends before the index
// changes.
void CharacterDetailTop::SetCardIdx(int32_t index) {
  StopCelebration();
  CardPage::SetCardIdx(index);
}

DetailPartsBase* CharacterDetailTop::CurrentPart() const {
  // The cast turns a negative tab into a huge number, so -1 gives null just like an index past the
  // end.
  return static_cast<size_t>(tab_) < detailPatras.size() ? detailPatras[tab_].Get() : nullptr;
}

void CharacterDetailTop::SetTab(int32_t tab) {
  StopCelebration();
  tab_ = tab;
  swt_CharaDetailTab->SetActiveSwitcherIndex(tab);
  swt_CharaDetailTop->SetCurrentIndex(tab);
  // Tutorials count tabs from one: tab 0 asks for 1.
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, tab + 1);
  TellHeader();
}

void CharacterDetailTop::TellHeader() {
  Header* header = Header::Instance();
  const DetailPartsBase* part = CurrentPart();
  if (!header || !part) return;
  header->SetHelp(part->help());
  header->SetSubTutorial(part->subTutorial());
  header->SetTitle(header->headerTitle);
}

// What the player does

bool CharacterDetailTop::OnEvent(PageEvent& ev) {
  static const std::map<std::string_view, Panel> panels{{"ToLvUp", Panel::Level},
                                                        {"ToPowerup", Panel::Rank},
                                                        {"ToSkillLvUp", Panel::Skill},
                                                        {"ToBreakLimit", Panel::LimitBreak},
                                                        {"ToBulk", Panel::Bulk}};
  // Without a card only the two ways back get through; other events are swallowed, as the code
  // below reads the card.
  if (!card()) return ev.name == "[BACK]" || ev.name == "BACK_KEY" ? CardPage::OnEvent(ev) : true;
  panel_ = Panel::None; // none is open while the player is heard here
  // A tab that returns true has used up the event, and neither the panels nor the base class hear
  // of it.
  if (DetailPartsBase* part = CurrentPart(); part && part->OnEvent(ev)) return true;
  if (const auto panel = panels.find(ev.name); panel != panels.end()) return OpenPanel(ev, panel->second);
  if (ev.name == "DetailTab") {
    if (celebration_) ShowCard(); // it won't do that any more
    SetTab(ev.id);
  } else if (ev.name == "Skip") {
    // Only noted here; the event still goes on to the base class.
    isSkipped_ = true;
  } else if (ev.name == "MaxStatus") {
    ::Open(CardPopup{
        .cardId = card()->cardId(), .isMaxStatus = true, .isDrawStatusOnly = true, .isNotUsePageHistoryData = true});
    return true;
  }
  // Must come before the base class handles the event, which carries these arguments along.
  AddArguments(ev);
  return CardPage::OnEvent(ev);
}

// What the pages are opened with to which the page leads.
void CharacterDetailTop::AddArguments(PageEvent& ev) const {
  if (ev.name == "ToStatusDetail") {
    ev.Give(CardView{.card = card(), .isMaxStatus = isMaxStatus()});
  } else if (ev.name == "ToSkillDetail") {
    CardSkillSlots::WriteDetail(ev, card(), isMaxStatus());
  } else if (ev.name == "ToCharaProfile") {
    ev.Give(CharaProfile{.card = card(), .charaId = card()->data()->charaid, .isHave = card()->isHave()});
  } else if (ev.name == "ToCharaGetDirection") {
    ev.Give(NewCard{card()->cardId()});
  } else if (ev.name == "ToRoomGiftCPLevelUp" || ev.name == "ToCpPresent") {
    ev.Give(GiftsFor{card()});
  } else if (ev.name == "ToRankupBonusList" || ev.name == "ToCharacterExchangeConfirm" ||
             ev.name == "ToBreakLimitDirection" || ev.name == "ToBreakLimitDetail") {
    // Only the card is given here, without the page's isMaxStatus.
    ev.Give(CardView{card()});
  }
}

// Panels of growth

bool CharacterDetailTop::OpenPanel(PageEvent& ev, Panel panel) {
  // Asked before anything changes: a refusal uses up the event, but leaves panel_ at None and a
  // running celebration alone.
  if (panel == Panel::LimitBreak && RefusesLimitBreak()) return true;
  StopCelebration();
  panel_ = panel;
  ev.Give(Growth{.card = card(), .isItemOpen = IsFromHistory() && PageHistoryDataManager::instance()->isFromLookup()});
  return CardPage::OnEvent(ev);
}

// From which the player went to where an item is found. False when that was none: they went from the page itself.
bool CharacterDetailTop::ReopenPanel(const History& history) {
  const char* panel = history.isOpenBulk         ? "ToBulk"
                      : history.isOpenLimitBreak ? "ToBreakLimit"
                      : history.isOpenLevelup    ? "ToLvUp"
                      : history.isOpenSkillup    ? "ToSkillLvUp"
                                                 : nullptr;
  // Posted rather than opened directly, because Open calls this while it is still choosing the
  // card, and OpenPanel needs one. The event then passes through OnEvent like a tap of the player,
  // so a limit break can still be refused.
  if (panel) PostEvent(panel);
  return panel != nullptr;
}

// A second growth is dropped while the first waits for its answer. Success and failure both clear
// isSendWait_, or one refusal would block all later growths.
void CharacterDetailTop::Send(const IGrowCardStatus& proposal, Grown grown) {
  if (isSendWait_) return;
  isSendWait_ = true;
  // Copied before sending, since the celebration needs the old values once the card has grown.
  const auto before = std::make_shared<CloneCardStatus>(*card()->status());
  // Both callbacks hold a copy, so the page stays busy after this method returns, until they are
  // let go.
  const engine::Hold busy = HoldBusy();
  proposal.Send({this,
                 [this, before, grown, busy] {
                   isSendWait_ = false;
                   Celebrate(grown, before, false);
                 }},
                {this, [this, busy] { isSendWait_ = false; }});
}
