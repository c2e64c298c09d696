#include <map>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/arena/ArenaManager.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/QuestCategoryController.h"
#include "pages/quests/QuestSelectTop.h"
#include "shared/icons/CampaignIconController.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "shared/menus/MenuDoors.h"
#include "shared/quests/CoopStaminaOffer.h"
#include "shared/story/StoryPlay.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

namespace {

bool IsUnderMaintenance(ContentType content) {
  const auto manager = MaintenanceManager::instance();
  if (!manager || !manager->IsSelectContentUnderMaintenance(content)) return false;
  PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  return true;
}

} // namespace

// Whoever enters a room has brought it along.
void QuestSelectTop::OnQueryAuto(PageEvent& ev, const std::vector<AutoEventData>& datas, int index) {
  if (const auto room = datas[size_t(index)].data.GetShared<ToPlay>()) ev.Give(*room);
}

// True stops the event. What goes on follows the route that its name, perhaps a new one, has.
bool QuestSelectTop::OnEvent(PageEvent& ev) {
  static const PageActions<QuestSelectTop> actions{{"ToDeckSelect", &QuestSelectTop::CheckStory},
                                                   {"ToCharaGetDirection", &QuestSelectTop::ToCharaGetDirection},
                                                   {"ToQuestMultiDetail", &QuestSelectTop::CheckCoop},
                                                   {"PlusMultiBattleCount", &QuestSelectTop::BuyCoopStamina},
                                                   {"LockContent", &QuestSelectTop::TellContentLock},
                                                   {"LockQuestMultiDetail", &QuestSelectTop::TellCoopLock},
                                                   {"MaintenanceContent", &QuestSelectTop::TellMaintenance},
                                                   {"ToEventFloodCoop", &QuestSelectTop::CheckEventLock},
                                                   {"ToAdventure", &QuestSelectTop::OpenStory},
                                                   {"ToCampaign", &QuestSelectTop::ListCampaigns}};
  if (ev.name == "StoryCampaignBanner") return MenuDoors(*this).Open(ev);
  bool isSwitched = false;
  if (OpenCategory(ev, isSwitched) || actions.Run(*this, ev)) return true;
  QuestCategoryController* controller = currentCategoryController();
  if (!isSwitched && controller && controller->OnEvent(ev)) return true;
  if (ev.name == "[BACK]" && isViaShop_) ev.Give(category_);
  return Page::OnEvent(ev);
}

// True when the player must not go there.
bool QuestSelectTop::OpenCategory(PageEvent& ev, bool& isSwitched) {
  const QuestCategories::TabEvent* found = QuestCategories::FindEvent(ev.name);
  if (!found) return false;
  if (found->content && IsUnderMaintenance(*found->content)) return true;
  if (ev.name == "ToSelectMultiRscueRoomList") PostEvent("ToRscueRoomList");
  const bool isEventBanner = ev.name == "ToSelectCampaingEvent" && status_ == SelectStatus::Chapter;
  const QuestCategory now = switch_ ? next_.category : category_;
  if ((found->category == now && !found->beginsAnew) || isEventBanner) return false;
  if (!IsAllowed(found->category)) return true;
  if (found->focusId == QuestCategories::SelectedEvent) StoryManager::instance()->ChooseEvent(ev.id);
  ChangeCategory({found->category, found->focusId});
  isSwitched = true;
  return false;
}

bool QuestSelectTop::IsAllowed(QuestCategory category) {
  static const std::map<QuestCategory, TutorialType> locks{
      {QuestCategory::Grow, TutorialType::StoryGrow},      {QuestCategory::Coop, TutorialType::Coop},
      {QuestCategory::Auction, TutorialType::Competition}, {QuestCategory::Arena, TutorialType::Arena},
      {QuestCategory::Event, TutorialType::Event},         {QuestCategory::Tower, TutorialType::StoryTower}};
  const auto lock = locks.find(category);
  // Between its seasons the arena says so, and can be visited all the same.
  const bool isResting = category == QuestCategory::Arena && !ArenaManager::instance()->IsPlayArenaState(true);
  if (isResting && TutorialManager::IsContentLock(TutorialType::Arena)) return false;
  const auto tutorials = TutorialManager::instance();
  if (lock != locks.end() && tutorials && tutorials->CheckContentLock(lock->second, true)) return false;
  return true;
}

bool QuestSelectTop::CheckStory(PageEvent& ev) {
  return IsUnderMaintenance(StoryId::GetContentType(ev.id)) || !StoryContainer::Find(ev.id);
}

bool QuestSelectTop::ToCharaGetDirection(PageEvent& ev) {
  StarRewards::OnEvent(ev);
  return false;
}

bool QuestSelectTop::CheckCoop(PageEvent&) {
  return IsUnderMaintenance(ContentType::Coop);
}

bool QuestSelectTop::BuyCoopStamina(PageEvent& ev) {
  return OfferCoopStamina(ev);
}

void QuestSelectTop::TellContentLock(PageEvent& ev) {
  PageManager::instance()->OpenSystemMessageBelt(TutorialManager::GetContentLockMessage(TutorialType(ev.id)));
}

void QuestSelectTop::TellCoopLock() {
  ShowBelt("freequest_lock", 1);
}

void QuestSelectTop::TellMaintenance() {
  PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
}

bool QuestSelectTop::CheckEventLock(PageEvent&) {
  const auto tutorials = TutorialManager::instance();
  return tutorials && tutorials->CheckContentLock(TutorialType::Event, true);
}

// Those of the icon that was touched.
bool QuestSelectTop::ListCampaigns(PageEvent& ev) {
  const auto* icon = ev.sender ? ev.sender->GetAbove<CampaignIconController>() : nullptr;
  if (icon) icon->UpdateEventList();
  return false;
}

// Stages without a battle

void QuestSelectTop::OpenStory(PageEvent& ev) {
  if (!CheckStory(ev)) StartTask(ReadStory(ev.id));
}

// What it gave comes first, then the list with what it has opened.
engine::Task<> QuestSelectTop::ReadStory(int32_t story_id) {
  const engine::Hold stays = GameManager::KeepFromHome();
  if (!co_await StoryPlay::Read(*this, story_id)) co_return;
  SetBgImage(bgImageId_, isBgHard_); // the story has taken it away
  co_await StoryPlay::ShowRewards(*this);
  prevPageName = "Adventure";
  EnterCategory({category_, story_id});
  Notice();
}
