/*
 * Runs the page from which the kinds of quests are entered. OnInitialize sets the choice of story
 * and fills the locks, campaign marks and badges of the buttons; OnPageStart then tells of added
 * stories or, failing that, of raids found by others. OnEvent checks the locks again when a button
 * is used and picks the page behind the challenge button. Unlock plays the opening of a single
 * lock for a caller that waits for its callback.
 */
#include "pages/quests/StoryTop.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "game/arena/ArenaManager.h"
#include "game/events/RaidManager.h"
#include "game/home/UserManager.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/backgrounds/EventBackgrounds.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/FadingLock.h"

COMPONENT_FIELDS(StoryTopButton, go_LockObj, go_CampaignBadge, go_Badge, go_BattleFinish)
COMPONENT_FIELDS(StoryTop, cmp_MainBtn, cmp_StoryBtn, cmp_GrowBtn, cmp_ChallengeBtn, cmp_EventBtn, isDebugUseBadge)

namespace {

bool IsLocked(TutorialType type) {
  return TutorialManager::IsContentLock(type);
}

// Each of them is a reason to go there.
bool AreChallengesLocked() {
  // One open kind is enough to open the shared button.
  return IsLocked(TutorialType::Competition) && IsLocked(TutorialType::Coop);
}

} // namespace

engine::Task<> StoryTop::OnInitialize(PageEvent&) {
  StoryManager& stories = *StoryManager::instance();
  // The battle is set back to the story, while the event chosen before is kept.
  stories.Choose({.battle = WorkerType::Story, .event = stories.selectEventId()});
  EventBackgrounds::ResetEventBackGround();
  ArenaManager::instance()->backTo = ArenaManager::BackTo::None;
  ShowLocks();
  ShowCampaigns();
  UpdateBadge();
  return {};
}

engine::Task<> StoryTop::OnReturn(PageEvent&) {
  // Locks and campaign marks aren't worked out again here; they stay as OnInitialize left them.
  UpdateBadge();
  return {};
}

void StoryTop::OnPageStart() {
  StoryManager& stories = *StoryManager::instance();
  SetHeaderHelp(HeaderHelp::None, HeaderSubTutorial::None);
  const PageContextBase& context = *PageManager::instance()->mainContext;
  if (TutorialManager::isTutorial()) {
    // During the tutorial neither added stories nor raids are told, and the pending unlock effect
    // is dropped.
    stories.unlockEffectStoryId = 0;
  } else if (!stories.isAddStory()) {
    ShowRaidInfo();
  } else if (!context.isAutoEventPlaying && !context.isChanging) {
    // The raid notice gets its turn only if the callback receives null. While an event plays by
    // itself or the page is changing, neither of the two is shown.
    stories.ShowAdded({this, [this](PageEvent* told) {
                         if (!told) ShowRaidInfo();
                       }});
  }
}

void StoryTop::ShowLocks() {
  // The first two are never locked. A button that the layout lacks is null and is skipped below.
  const std::pair<StoryTopButton*, bool> locks[] = {{cmp_MainBtn.Get(), false},
                                                    {cmp_StoryBtn.Get(), false},
                                                    {cmp_GrowBtn.Get(), IsLocked(TutorialType::StoryGrow)},
                                                    {cmp_ChallengeBtn.Get(), AreChallengesLocked()},
                                                    {cmp_EventBtn.Get(), IsLocked(TutorialType::Event)}};
  for (const auto& [button, isLocked] : locks) {
    if (button) Show(button->go_LockObj, isLocked);
  }
}

void StoryTop::ShowCampaigns() {
  const std::pair<StoryTopButton*, ContentType> places[] = {{cmp_MainBtn.Get(), ContentType::StoryMainQuest},
                                                            {cmp_StoryBtn.Get(), ContentType::StoryMainStory},
                                                            {cmp_GrowBtn.Get(), ContentType::StoryGrow},
                                                            {cmp_ChallengeBtn.Get(), ContentType::Coop},
                                                            {cmp_EventBtn.Get(), ContentType::StoryEvent}};
  for (const auto& [button, content] : places) {
    if (button) Show(button->go_CampaignBadge, QuestUtility::HasCampaign(content));
  }
}

void StoryTop::UpdateBadge() {
  const auto show = [](const engine::Ref<StoryTopButton>& button, bool isShown) {
    if (button) Show(button->go_Badge, isShown);
  };
  // isDebugUseBadge switches these two badges only; the one for challenges doesn't depend on it.
  show(cmp_MainBtn, isDebugUseBadge && StoryManager::IsExisNewMain());
  show(cmp_GrowBtn, isDebugUseBadge && StoryManager::IsCanChallengeGrowQuest());
  show(cmp_ChallengeBtn, UserManager::instance()->isCoopBadge());
}

// Of the raids that others have found, the hardest one.
void StoryTop::ShowRaidInfo() {
  auto& raids = RaidManager::instance()->newOtherRaidInfo;
  // Of difficulties 2, 5 and 5 the first 5 is taken. An empty list gives end(), which leaves boss
  // and chara null.
  const auto hardest = std::ranges::max_element(raids, {}, RaidManager::DifficultyOf);
  const auto boss = hardest != raids.end() ? BattleCardContainer::Find(hardest->boss_cardid) : nullptr;
  const auto chara = boss ? CharaContainer::Find(boss->charaid) : nullptr;
  RaidManager::instance()->newRaidInfo.reset();
  // Without a name there is nothing to announce, so the manager's own list is emptied, as raids is
  // a reference to it.
  if (!chara) return raids.clear();
  // The tag is cloned once and played again for later notices.
  if (!noticeTag_) {
    noticeTag_ = engine::SceneObject::Clone(*GetTemplate("Notification"), &Object()).Get<CommonNoticeTag>();
  }
  noticeTag_->Play(Words("event_raid_notice", 1, chara->name, hardest->raid.difficulty_name),
                   {this, [] { RaidManager::instance()->ClearNewRaidData(true); }});
}

// What the player does

bool StoryTop::OnEvent(PageEvent& ev) {
  const TutorialManager& tutorials = *TutorialManager::instance();
  if (ev.name == "ToGrow") return tutorials.CheckContentLock(TutorialType::StoryGrow, true);
  if (ev.name == "ToEvent") return tutorials.CheckContentLock(TutorialType::Event, true);
  if (ev.name != "ToChallenge") return Page::OnEvent(ev);
  // The tutorial may go on even with both kinds locked; the event is then named "ToCoop" below.
  const bool isClosed = AreChallengesLocked() && !TutorialManager::isTutorial();
  if (isClosed) tutorials.CheckContentLock(TutorialType::Coop, true);
  // "ToCompetition" is chosen only when Coop is locked and Competition is open. With both open,
  // "ToCoop" wins. Returning false lets the renamed event go on.
  ev.name = IsLocked(TutorialType::Coop) && !IsLocked(TutorialType::Competition) ? "ToCompetition" : "ToCoop";
  return isClosed;
}

void StoryTop::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  const std::pair<std::string_view, StoryTopButton*> places[] = {{"MainQuest", cmp_MainBtn.Get()},
                                                                 {"MainStory", cmp_StoryBtn.Get()},
                                                                 {"Grow", cmp_GrowBtn.Get()},
                                                                 {"Challenge", cmp_ChallengeBtn.Get()},
                                                                 {"Event", cmp_EventBtn.Get()}};
  const auto place =
      std::ranges::find(places, std::string_view(unlockKey), &std::pair<std::string_view, StoryTopButton*>::first);
  // An unknown key or a missing button has no lock to play, so the callback is called at once and
  // the caller isn't left waiting.
  if (place == std::end(places) || !place->second) return cb_end();
  // BusyUntilCalled runs as the callback is made, so the page is busy from before the fade. It is
  // released first, and only then does cb_end run.
  FadingLock::Open(place->second->go_LockObj, {this, [cb_end, shown = BusyUntilCalled()] {
                                                 shown();
                                                 cb_end();
                                               }});
}
