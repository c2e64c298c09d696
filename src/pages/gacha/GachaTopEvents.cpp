/*
 * Takes the events of the gacha page and turns them into draws, web pages, dialogs and moves of
 * the banner list. OnEvent offers an event first to the actions that work at any time, then, if
 * the list stands still, to those that depend on the selected gacha, and at last to Page. What the
 * handlers share is mainly the selection in Gachas(). Whatever must outlast a question or a trip
 * to the server is fixed beforehand, because another gacha may be selected when the answer comes.
 */
#include <algorithm>

#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "data/tables/TextTables.h"
#include "game/characters/CardDetail.h"
#include "game/session/GameManager.h"
#include "game/system/Websites.h"
#include "pages/gacha/GachaDraw.h"
#include "pages/gacha/GachaTop.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/DungeonStageClear.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

// What the player does, and the way from a button to the draw.

bool GachaTop::OnEvent(PageEvent& ev) {
  // These run even while the list glides: they don't ask which gacha is selected, and the way on
  // from a draw must not get lost.
  static const PageActions<GachaTop> actions{{"ToMovie", &GachaTop::ToMovie},
                                             {"ToNormalResult", &GachaTop::ToNormalResult},
                                             {"ToExchange", &GachaTop::ToExchange}};
  // An event named here that comes while the list glides is not kept for later; it goes on to
  // Page::OnEvent.
  static const PageActions<GachaTop> onRest{
      {"Gacha", &GachaTop::StartDraw},       {"Detail", &GachaTop::ShowDetail},
      {"CardList", &GachaTop::ShowCardList}, {"CardDetail", &GachaTop::ShowCardDetail},
      {"BoxReset", &GachaTop::ResetBox},     {"Banner", &GachaTop::FocusBanner},
      {"Lineup", &GachaTop::ShowOthers},     {"Right", &GachaTop::ToNext},
      {"Left", &GachaTop::ToPrevious},       {"ToGacha", &GachaTop::ToGacha}};
  // While the list glides nobody knows yet which gacha is meant.
  return actions.Run(*this, ev) || (!IsListMoving() && onRest.Run(*this, ev)) || Page::OnEvent(ev);
}

// The draw

bool GachaTop::StartDraw(PageEvent& ev) {
  return StartGachaDraw(Gachas().SelectedGacha(), ev);
}

// It is paid, and what came is there.
void GachaTop::ToMovie(PageEvent& ev) {
  // Or-ed in, so that stop flags which are already set stay.
  GameManager::instance()->activeStopFlag |= GameManager::Gacha;
  if (GlobalSettings::Current().resetMemoryGachaMovie) {
    // Has to be set before Change, which is handed this same event.
    ev.SetChangeControlFlag(PageEvent::ChangeControlType::ResetMemoryOnLow, true);
  }
  PageManager::instance()->mainContext->Change("GachaMovie", &ev);
}

void GachaTop::ToNormalResult() {
  StartTask(DoOpenTreasure());
}

// The blocker lives as long as the inner block, so input is held from before the box appears until
// it is hidden again, and is free before the popup is asked for. The popup comes in both cases;
// only the box is left out.
engine::Task<> GachaTop::DoOpenTreasure() {
  if (!GameManager::isCBT()) {
    const engine::Hold blocker = PageManager::instance()->HoldBlocker();
    Show(lnk_NormalGacha);
    lnk_NormalGacha->Play(Rarity::N, {});
    co_await engine::Until([this] { return !lnk_NormalGacha->isPlaying(); });
    Hide(lnk_NormalGacha);
  }
  PageManager::instance()->mainContext->Change("GachaNormalResultPopup");
}

// More about the gacha

void GachaTop::ShowDetail() {
  OpenWebPage("", false);
}

void GachaTop::ShowCardList() {
  OpenWebPage("?tab=odds", true);
}

// The page tells the odds that the server has just told; only gachas for gems have them by cards.
void GachaTop::OpenWebPage(const std::string& tabOfGems, bool check_access) {
  // The path is built from the selection of this moment and copied into the callback. For gacha 12
  // paid with gems it is "12/" or "12/?tab=odds", for one paid otherwise "12/?tab=disable".
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  if (!gacha || GameManager::instance()->IsHomeReturn()) return;
  const bool isForGems = gacha->gacha_base.def_pay_type == GachaPayType::PayPoint;
  const std::string path =
      std::to_string(gacha->gacha_base.gachaid) + "/" + (isForGems ? tabOfGems : std::string("?tab=disable"));
  Gachas().SendGetGachaDetail(gacha->gacha_base.gachaid,
                              {this,
                               [this, path, check_access](auto) {
                                 // Asked a second time, because the return to the home page may
                                 // have begun while the answer was on its way.
                                 if (GameManager::instance()->IsHomeReturn()) return;
                                 Utility::ShowWebsite(OutGameSettings::Current().gachaDetail, path, BusyUntilCalled(),
                                                      {.check_access = check_access});
                               }},
                              ShowRefusalWithMaintenanceToHome({this, &GachaTop::ReloadGachaList}));
}

void GachaTop::ShowCardDetail() {
  OpenCharacterCardDetails();
}

// Ids below 1 are dropped, so the default card 0 is never found and stands for the lowest id. With
// pickups 205, 0 and 101 the list is 101, 205: card 0 opens 101, card 205 opens itself. Without a
// usable pickup nothing opens.
void GachaTop::OpenCharacterCardDetails(int32_t card) {
  Gachas().characterDetailType = GachaManager::CharacterDetailType::CharacterDetail;
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  std::vector<int32_t> cards;
  for (const cache::RewardSimple& pickup : gacha ? gacha->pickups : std::vector<cache::RewardSimple>()) {
    if (pickup.id >= 1) cards.push_back(pickup.id);
  }
  std::ranges::sort(cards);
  if (cards.empty()) return;
  if (std::ranges::count(cards, card) == 0) card = cards.front();
  const auto settings = CardInventoryManager::instance()->Get(hierarchyData->name);
  settings->SetCard(std::make_shared<FreedomCardList>(cards), card);
  Open(CardPopup{.settings = settings, .isMaxStatus = true, .isDrawStatusOnly = true});
}

void GachaTop::ResetBox() {
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  if (!gacha) return;
  const std::vector<std::string> question{Words("gacha_box_reset", 1), Words("gacha_box_reset", 2),
                                          Words("gacha_box_reset", 3)};
  // The id is taken when the question is put, so a yes resets the gacha named in the dialog,
  // whichever is selected by then.
  const SystemDialogs::YesNo answer(this, [this, id = gacha->gacha_base.gachaid](bool isYes) {
    if (!isYes) return;
    Gachas().SendResetGachaBox(id, {this, [this](auto) { UpdateInfo(); }}, ShowRefusalWithMaintenanceToHome());
  });
  PageManager::instance()->OpenSystemYesNo(question, answer, gacha->gacha_base.name);
}

bool GachaTop::ToExchange(PageEvent&) {
  Gachas().characterDetailType = GachaManager::CharacterDetailType::PointExchange;
  return false;
}

// Other gachas

void GachaTop::FocusBanner(PageEvent& ev) {
  // Here ev.id is the row in the list, not a gachaid as in ToGacha. The selection itself is not
  // changed here.
  lst_GachaList->FocusIndex(ev.id, false);
}

// A banner of the menu means one by its id; the menu's own button means none.
void GachaTop::ToGacha(PageEvent& ev) {
  // Kept for comparison: the page moves only if the selection really became another one.
  const int32_t shown = Gachas().selectGachaIndex;
  Gachas().SelectGachaInfo(ev.id);
  if (Gachas().selectGachaIndex != shown) ShowSelected("left", "right");
}

// Those further down, from the first on again after the last; before all the free draw of which the badge tells.
void GachaTop::ShowOthers() {
  constexpr int32_t inSight = 3;
  const auto& gachas = Gachas().gachaInfos;
  const auto free = std::ranges::find_if(gachas, [](const auto& gacha) { return GachaPay::IsTreasureWaiting(*gacha); });
  // If the first waiting treasure is the one already on the screen, it doesn't count and the list
  // just moves on. With 8 gachas, index 2 leads to 5, and 5 leads to 0, since 8 is past the end.
  const bool isFreeWaiting = free != gachas.end() && *free != Gachas().SelectedGacha();
  const int32_t next = Gachas().selectGachaIndex + inSight;
  const int32_t index = isFreeWaiting ? int32_t(free - gachas.begin()) : next < int32_t(gachas.size()) ? next : 0;
  lst_GachaList->FocusIndex(index, false);
}

void GachaTop::ToNext() {
  Turn(1);
}

void GachaTop::ToPrevious() {
  Turn(-1);
}
