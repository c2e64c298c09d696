/*
 * Prepares the deck page for the kind of battle the player came from, and sends the page's events
 * to the methods that start it. OnInitialize settles the worker type and its data in SetupBattle
 * before ShowButtons reads them; later changes of deck refresh costs, bonuses and the recapture
 * state. The members defined here are shared with the coop, duel and story paths, above all
 * workerType, usePoint_ and opponent_. What this class doesn't handle goes on to DeckTop.
 */
#include "pages/decks/DeckQuestTop.h"

#include "data/player/ServerConstants.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/RentalDecks.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusList.h"
#include "game/events/CharacterBonusManager.h"
#include "game/home/UserManager.h"
#include "game/quests/QuestDetail.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "pages/decks/ArenaDeckInfo.h"
#include "pages/decks/CompetitionEditInfo.h"
#include "pages/decks/Decks.h"
#include "records/data/GuildBattles.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DeckQuestTop, go_BtnGrpSingle, txt_BtnGrpSingle, go_BtnGrpMulti, btn_BtnGrpMulti, txt_BtnGrpMulti,
                 go_BtnGrpGuest, go_BtnGrpArena, go_BtnGrpAuction, go_BtnGrpLimitedPvp, go_BtnQuestDetail,
                 btn_BtnQuestDetail, txt_BtnQuestDetail, go_BtnArenaDetail, go_BtnLimitedPvpDetail, cmp_ArenaDeckInfo,
                 go_TeamMemberInfo, go_CharaBonus, go_BonusBase, bonusText, charaBonusIntervalTime, go_JVBoost,
                 btn_StartAuction, go_DisableTeamAuction, go_TeamAuctionCost, txt_TeamAuctionCost,
                 txt_TeamAuctionMaxCost, teamAuctionCostColot, swt_TeamTabs, go_RentalIcon, go_NameLine, cor_NameColor,
                 go_MenuBadge, go_ElementCountBonus, txt_ElementLevel, img_ElementBonus, go_BtnCompetitionInfo,
                 cmp_CompetitionEditInfo)

namespace {

CharacterBonusManager& Bonuses() {
  return *CharacterBonusManager::instance();
}

void ShowIn(const std::vector<engine::Ref<engine::Text>>& texts, size_t index, int32_t perCent) {
  // A layout with fewer texts simply shows less; an index beyond the list is ignored.
  if (index < texts.size()) SetText(texts[index], Words("character_bonus", 2, perCent));
}

void Colour(const engine::Ref<engine::Text>& text, const std::vector<engine::Color>& colours, size_t index) {
  if (text && index < colours.size()) text->SetColor(colours[index]);
}

} // namespace

// Its life

engine::Task<> DeckQuestTop::OnInitialize(PageEvent& ev) {
  PageHistory& history = PageManager::mainHistory();
  if (history.last() == "InGameBattleResult") { // back from the battle, and from here to the quests
    // Without this, going back from the deck would return to the result of a finished battle.
    history.Replace({"HomeTop", "QuestSelectTop", "DeckQuestTop"});
  }
  Visit<ShownDecks>().Restore();
  workerType = StoryManager::instance()->workerType();
  if (Header* header = Header::Instance()) header->ShowHeader(true, false);
  // SetupBattle must come first, as it may change workerType, on which the buttons depend. If it
  // fails, the buttons are left alone and the player is sent home, but the base class is still
  // initialised below.
  if (SetupBattle()) {
    ShowButtons();
    EndCoop();
  } else {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", 0));
  }
  co_await DeckTop::OnInitialize(ev);
  // Opens the bonus list again if it was open when the player left. It comes last, when the deck
  // it shows has been set up.
  if (Visit<CharacterBonusList>().isOpen) PostEvent("CharacterBonus");
}

bool DeckQuestTop::SetupBattle() {
  // These battles know no character bonus, so one left from an event visited earlier must not be
  // shown.
  if (IsCoop() || workerType == WorkerType::Arena) Bonuses().ResetBonus();
  if (workerType == WorkerType::Story) {
    const StoryManager& stories = *StoryManager::instance();
    const auto story = StoryContainer::Find(stories.selectStoryId());
    if (!story) return false;
    const bool isTower = StoryId::IsTower(story->key);
    const auto* constants = ServerConstants();
    // Towers take their price from the server's constants, or 0 while there are none; other
    // stories have their own. HasPlaysAndStamina compares the result with the matching stamina.
    usePoint_ = !isTower ? StoryUtility::GetUseStamina(*story) : constants ? constants->story_tower_stamina_use : 0;
    if (story->bossType != BossType::None && !isTower) {
      // From here on the page treats a story with a boss as a kind of its own, and its bonus is
      // kept instead of reset. OpenQuestInfo turns the type back into Story.
      workerType = WorkerType::EventBoss;
    } else {
      Bonuses().ResetBonus();
    }
  } else if (IsCoop()) {
    return SetupCoop();
  } else if (workerType == WorkerType::Arena) {
    // As long as this is held, OnQueryFinal asks before the page is left.
    opponent_ = ArenaManager::instance()->KeepOpponent();
  } else if (IsRecapture()) {
    const RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
    // Both are needed later: the location for the element bonus, the cache for the event whose
    // bonus is loaded here.
    if (!recapture.GetLocation() || !recapture.recaptureBattleCache) return false;
    Bonuses().UpdateBonus(recapture.recaptureBattleCache->event_topid);
  }
  return true;
}

void DeckQuestTop::SetupDeck(PageEvent&) {
  using enum DeckManager::DeckSaveIDType;
  // Read before InitDeck, which sets the decks up anew.
  const DeckManager::Place last = Decks().place(); // the cup goes on with its own, whatever was chosen elsewhere
  Decks().InitDeck(IsRecapture() ? DeckType::RecaptureBattle : DeckType::Common);
  if (DeckManager::IsSaveEventLimitedPvpEditDeckIndex()) {
    Decks().SetEditDeckGroupIndex(last.group);
    Decks().SetEditDeckIndex(last.deck);
    Decks().InitEditDeck(LimitedPvp, false);
  } else {
    Decks().InitEditDeck(DeckManager::IsSaveCoopEditDeckIndex() ? Coop : None, true);
  }
  Decks().editCardIndex = 0;
}

// What is seen

void DeckQuestTop::ShowButtons() {
  const bool isArena = workerType == WorkerType::Arena, isLimitedPvp = workerType == WorkerType::EventLimitedPvp;
  // The single button is what remains when no other kind applies, so a new kind with its own group
  // must be excluded here as well.
  Show(go_BtnGrpSingle, !IsCoop() && !IsCompetition() && !isArena && !isLimitedPvp);
  Show(go_BtnGrpArena, isArena);
  Show(go_BtnArenaDetail, isArena);
  Show(go_BtnGrpAuction, IsCompetition());
  Show(go_BtnCompetitionInfo, IsCompetition());
  Show(go_BtnGrpLimitedPvp, isLimitedPvp);
  Show(go_BtnLimitedPvpDetail, isLimitedPvp);
  Show(go_BtnQuestDetail, !isArena && !isLimitedPvp);
  SetText(txt_BtnQuestDetail, Words("deck_quest_title", IsCompetition() ? 2 : IsRecapture() ? 3 : 1));
  // The same button opens different things, told apart by the event it sends. Recapture battles
  // send "ToQuestInfo" too, and OpenQuestInfo renames it.
  btn_BtnQuestDetail->clickEventName = IsCompetition()                            ? "ToResetCompetitionCond"
                                       : workerType == WorkerType::EventFloodCoop ? "ToEventFloodCoopDetail"
                                                                                  : "ToQuestInfo";
  Show(go_CharaBonus, Bonuses().IsBonus() && workerType != WorkerType::TrainingCompetition && !isLimitedPvp);
  Show(go_JVBoost, workerType == WorkerType::EventFloodCoop);
  // Entry 1 is the recapture version of the member info. It is shown for that kind alone, the
  // other entries for the rest.
  for (size_t i = 0; i < go_TeamMemberInfo.size(); i++) Show(go_TeamMemberInfo[i], IsRecapture() == (i == 1));
  Show(swt_TeamTabs, IsRecapture());
  Show(swt_ListIndicator, !IsRecapture());
  Show(go_NameLine, !IsRecapture());
  // Hidden to begin with; ShowRecapture and ShowCompetitionCost bring these back when the deck
  // calls for it.
  Hide(go_RentalIcon);
  Hide(go_MenuBadge);
  Hide(go_TeamAuctionCost);
  ShowCoopButtons();
}

void DeckQuestTop::SetDeckCost(const proto::UserDeckInfo& deck) {
  // Competitions have a cost limit and no bonus display, so the usual way below is skipped
  // entirely.
  if (IsCompetition()) return ShowCompetitionCost(deck);
  ShowBonus(deck);
  DeckTop::SetDeckCost(deck);
}

void DeckQuestTop::ShowBonus(const proto::UserDeckInfo& deck) {
  bonuses_.clear();
  if (Bonuses().IsBonus()) {
    // Turns values per mille into per cent: 120 becomes 120 * 100 / 1000 = 12.
    for (const auto& bonus : Bonuses().UpdateDeckBonus(deck)) bonuses_.push_back(bonus.param * 100 / 1000);
  }
  Show(go_BonusBase, !bonuses_.empty());
  // Starts from the front, because the new deck may have fewer bonuses than the old index allows
  // for.
  bonusIndex_ = 0;
  ShowNextBonus();
}

// The first text shows a value, the second one what follows it and comes in its place.
void DeckQuestTop::ShowNextBonus() {
  if (bonuses_.empty()) return;
  // After an exchange the second text is the visible one. The reset brings back the first, which
  // is given that same value below, so the number doesn't seem to jump.
  if (TweenGroup* exchange = TweenGroup::Find(go_BonusBase.Get(), "ExchangeDisplay")) exchange->ResetTweens();
  bonusTime_ = engine::Clock::Current().RealTime();
  ShowIn(bonusText, 0, bonuses_[bonusIndex_]);
  // With bonuses 12 and 5, the first call shows 12 with 5 to follow and leaves the index at 1; the
  // next shows 5 with 12 to follow and returns to 0.
  bonusIndex_ = (bonusIndex_ + 1) % bonuses_.size();
  ShowIn(bonusText, 1, bonuses_[bonusIndex_]);
}

void DeckQuestTop::OnFrame() {
  if (IsCoop() && IsAutoPlayAhead()) GoOnAutomatically();
  // A single bonus has nothing to change places with. For more, the interval runs in real time
  // from the last exchange.
  if (bonuses_.size() < 2 || engine::Clock::Current().RealTime() - bonusTime_ < charaBonusIntervalTime) return;
  // Set when the exchange begins, so that the following frames don't start it again while it runs.
  // ShowNextBonus sets it once more at the end.
  bonusTime_ = engine::Clock::Current().RealTime();
  ::PlayTweenGroup(go_BonusBase, "ExchangeDisplay", {this, &DeckQuestTop::ShowNextBonus});
}

void DeckQuestTop::ShowCompetitionCost(const proto::UserDeckInfo& deck) {
  const auto [cost, isReduced] = UserDeckInfoEx::GetTotalDeckCostDown(deck);
  const int32_t most = CompetitionManager::instance()->DeckCostMax();
  // A limit below 1 means none. With a limit of 100, a cost of 100 is allowed and 101 is too high.
  const bool isTooHigh = most > 0 && cost > most;
  // The plain cost and the cost with its limit exclude each other, depending on whether there is a
  // limit.
  Show(go_TeamCost, most < 1);
  SetNumber(txt_TeamCostNum, cost);
  Show(go_TeamAuctionCost, most > 0);
  SetNumber(txt_TeamAuctionCost, cost);
  SetText(txt_TeamAuctionMaxCost, engine::Format("/{0}", most));
  // Colour 0 is the normal one, 1 stands for too high and 2 for reduced. Reduced wins if both
  // apply, but the button is still disabled by the cost.
  Colour(txt_TeamAuctionCost, teamAuctionCostColot, isReduced ? 2 : isTooHigh);
  Show(go_DisableTeamAuction, isTooHigh);
  btn_StartAuction->SetInteractable(!isTooHigh);
}

void DeckQuestTop::OnMemberListValueChanged(bool isInit) {
  // Scrolling that ends on the deck already being edited changes nothing, so the work is saved.
  // The first call has to go through even then, to fill the page.
  if (!isInit && GetMemberListIndex() == Decks().editDeckIndex()) return;
  DeckTop::OnMemberListValueChanged(isInit);
  if (IsRecapture()) ShowRecapture();
}

// How often the deck can still fight there, and what it may be changed by then.
void DeckQuestTop::ShowRecapture() {
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (!deck) return;
  // These are separate states: a used deck can't start a battle, a kept one can't be changed. A
  // deck may be one without the other, so each drives its own controls.
  const bool isUsed = UserDeckInfoEx::IsUsed(*deck), isKept = UserDeckInfoEx::IsExistKeep(*deck);
  const bool isRental = UserDeckInfoEx::IsRental(*deck);
  // The button looks disabled, but Start still answers a used deck with a message.
  ZunUIUtility::ShowButtonDisable(go_BtnGrpSingle.Get(), isUsed);
  SetText(txt_BtnGrpSingle, isUsed ? Words("deck_recapturebattle_count", 0)
                                   : Words("deck_recapturebattle_count", 1, UserDeckInfoEx::RemainingBattleCount(*deck),
                                           RecaptureBattleManager::DeckBattleMax()));
  editMenu.SetUsable(!isKept);
  autoBuild.SetUsable(!isKept);
  // Rental decks get the frame too, although the line above leaves their automatic build usable.
  Show(autoBuild.disableFrame, isKept || isRental); // a touch tells why
  Show(go_MenuBadge, !isKept && RentalDecks::Offered());
  swt_TeamTabs->SetActiveSwitcherIndex(Decks().editDeckIndex());
  Show(go_RentalIcon, isRental);
  Show(go_NameEditIcon, !isRental);
  // The flag serves as index: colour 0 for the player's own decks, 1 for rental ones.
  Colour(txt_DrawTeamName, cor_NameColor, isRental);

  const auto location = RecaptureBattleManager::instance()->GetLocation();
  // Without a location just the element bonus is left as it was; the state of the deck above is
  // already up to date.
  if (!location) return;
  const auto& battle = location->location_base;
  // The level comes from the number of members that match the location's element, so it changes
  // with the deck, whereas the icon depends on the place.
  const int32_t count = UserDeckInfoEx::GetElementBonusCount(*deck, battle.deck_bonus_element);
  SetNumber(txt_ElementLevel, RecaptureBattleLocationInfoEx::GetDeckBonus(*location, count).lv);
  LoadSupportUtility::LoadElementIcon(*img_ElementBonus, battle.deck_bonus_element);
}

// What the player does

bool DeckQuestTop::OnEvent(PageEvent& ev) {
  // Built once and shared by all pages of this class, so it holds methods and no object. Those
  // that return bool decide whether the event is finished: after false it goes on to DeckTop, with
  // whatever the method has put into it.
  static const PageActions<DeckQuestTop> actions{{"Start", &DeckQuestTop::Start},
                                                 {"CreateRoom", &DeckQuestTop::CreateRoom},
                                                 {"StartMatch", &DeckQuestTop::FindRoom},
                                                 {"EnterRoom", &DeckQuestTop::EnterRoom},
                                                 {"EndCoop", &DeckQuestTop::EndCoop},
                                                 {"AutoBattleSettings", &DeckQuestTop::SetAutoPlay},
                                                 {"StartCompetition", &DeckQuestTop::StartCompetition},
                                                 {"StartRecapture", &DeckQuestTop::StartRecapture},
                                                 {"StartArenaAttack", &DeckQuestTop::StartArenaAttack},
                                                 {"StartLimitedPvpAttack", &DeckQuestTop::StartLimitedPvp},
                                                 {"SelectLimitedPvpAttack", &DeckQuestTop::StartLimitedPvp},
                                                 {"ToQuestInfo", &DeckQuestTop::OpenQuestInfo},
                                                 {"ToEventFloodCoopDetail", &DeckQuestTop::OpenFlood},
                                                 {"ToStaminaHeal", &DeckQuestTop::HealStamina},
                                                 {"CharacterBonus", &DeckQuestTop::OpenBonus},
                                                 {"OpenEnemyDetail", &DeckQuestTop::OpenEnemy},
                                                 {"ToCompetitionInfo", &DeckQuestTop::OpenCompetitionInfo},
                                                 {"[BACK]", &DeckQuestTop::GoBack}};
  if (ev.name == "DeckMemberDetail") return false; // also while the decks move
  return actions.Run(*this, ev) || DeckTop::OnEvent(ev);
}

void DeckQuestTop::Start() {
  // While the list moves it isn't settled which deck is meant, so the press is ignored.
  if (IsMoving()) return;
  if (!IsRecapture()) return StartQuest();
  const auto deck = DeckUtility::GetEditDeckInfo();
  // Used decks are turned away before CheckDeck, so that the player learns the actual reason.
  if (deck && UserDeckInfoEx::IsUsed(*deck)) {
    ShowBelt("deck_build_recapture_battle", 3);
  } else if (CheckDeck()) {
    // An agreed confirmation reaches OnReturn, which posts "StartRecapture"; the deck is checked
    // once more there.
    PageManager::instance()->mainContext->Change("RecaptureBattleStartConfirm");
  }
}

bool DeckQuestTop::OpenQuestInfo(PageEvent& ev) {
  if (IsRecapture()) {
    // Renamed and passed on, so the event opens the recapture information instead of the quest's.
    ev.name = "ToRecaptureBattleInfo";
    return false;
  }
  const bool isBoss = workerType == WorkerType::EventBoss;
  // EventBoss was set by SetupBattle for this page's own use; the quest detail is given the story
  // type it started from.
  ev.Give(QuestDetail{.workerType = isBoss ? WorkerType::Story : workerType, .isLook = true});
  return false;
}

bool DeckQuestTop::HealStamina(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::STAMINA}.Open(ev);
}

bool DeckQuestTop::OpenBonus(PageEvent& ev) {
  // Fetched at the moment of opening, so the list shows the bonuses of the deck as it is now.
  ev.Give(DeckUtility::GetEditDeckInfo());
  return false;
}

bool DeckQuestTop::OpenEnemy(PageEvent& ev) {
  if (workerType == WorkerType::Arena) {
    const bool isShown = cmp_ArenaDeckInfo->Object().IsActiveSelf();
    // A second press closes the panel. It is filled on each opening, not on closing.
    if (!isShown) cmp_ArenaDeckInfo->Setup();
    ::Show(cmp_ArenaDeckInfo, !isShown);
    return true;
  }
  if (workerType == WorkerType::EventLimitedPvp) { // the one whom the cup's manager knows
    ev.name = "ToPlayerDetail";
    return false;
  }
  CommonEnemyDetail::OpenEnemyDetail(ev);
  return true;
}

void DeckQuestTop::OpenCompetitionInfo(PageEvent& ev) {
  // Filled when it opens; if it is already open, just the kind of information is switched, by the
  // id of the button.
  if (!cmp_CompetitionEditInfo->Object().IsActiveSelf()) cmp_CompetitionEditInfo->Setup();
  ::Show(cmp_CompetitionEditInfo);
  cmp_CompetitionEditInfo->ChangeInfo(CompetitionEditInfo::InfoType(ev.id));
}

// What lies over the page closes first.
bool DeckQuestTop::GoBack(PageEvent&) {
  using Above = engine::Ref<engine::Component>;
  // One panel closes per "[BACK]", the arena's before the competition's. References that a layout
  // leaves unset are skipped. With nothing open, the event goes on to DeckTop and leaves the page.
  for (const Above& above : {Above(cmp_ArenaDeckInfo), Above(cmp_CompetitionEditInfo)}) {
    if (!above || !above->Object().IsActiveSelf()) continue;
    Hide(above);
    return true;
  }
  return false;
}
