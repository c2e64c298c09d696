#include "pages/story/CommonStoryChapterUnlock.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "pages/story/CommonStoryChapterUnlockListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CommonStoryChapterUnlock, txt_Info, lst_DynamicList)

namespace {

bool IsOpen(int32_t event_topid) {
  return QuestUtility::IsAvailablePublishSchedule(
      QuestUtility::CheckContentSchedule(ContentType::EventQuest, event_topid).publish);
}

// An event may bring back the stories of an earlier one.
int32_t HostOf(int32_t event_topid) {
  for (const auto& event : PlayerStories::Events()) {
    const auto& again = event->story_republishes;
    if (!again.empty() && StoryId::EventTopIdbyEventId(again.front().event_info.eventid) == event_topid) {
      return event->event_topid;
    }
  }
  return event_topid;
}

} // namespace

engine::Task<> CommonStoryChapterUnlock::OnPretreat(PageEvent& ev) {
  const auto type = ev.GetObject(1).Get<StoryType>();
  const auto category = ev.GetObject(2).Get<int32_t>();
  if (const auto added = ev.GetObject(0).GetShared<Stories>()) {
    stories_ = Choose(*added, type, category);
    lst_DynamicList->OnCreateItemCallback = {
        this, [this](DynamicListItemBase& item, int, int, int) {
          auto* row = item.As<CommonStoryChapterUnlockListItem>();
          if (row) row->getStory = {this, [this](int index) { return stories_[size_t(index)]; }};
        }};
    DynamicListEx::Initialize(*lst_DynamicList, int(stories_.size()));
    const bool isEventStory = type == StoryType::Event && category == 1;
    SetText(txt_Info, Words("story_unlock_info", 1,
                            isEventStory ? Words("content_name", 9) : Words("story_type_name", int32_t(type))));
  }
  return Page::OnPretreat(ev);
}

CommonStoryChapterUnlock::Stories CommonStoryChapterUnlock::Choose(const Stories& added, StoryType type,
                                                                   int32_t category) {
  Stories chosen;
  std::ranges::copy_if(added, std::back_inserter(chosen), [&](const auto& story) {
    const int32_t id = story->storyid;
    if (StoryId::GetStoryType(id) != type) return false;
    if (category != 0 && type != StoryType::Event && StoryId::MiddleId(id) != 0) return false;
    return type != StoryType::Other || StoryBookContainer::Find(StoryId::BookId(id));
  });
  std::ranges::sort(chosen, {}, [](const auto& story) { return story->storyid; });
  return chosen;
}

bool CommonStoryChapterUnlock::OnEvent(PageEvent& ev) {
  if (ev.name != "ToStory") return Page::OnEvent(ev);
  const Way way = WayTo(ev.id);
  if (way.page.empty()) return true;
  std::vector<AutoEventData> taps;
  for (const auto& [name, id] : way.taps) taps.push_back({.eventName = name, .eventID = id, .data = {}});
  PageContextBase& context = *PageManager::instance()->mainContext;
  const PageHierarchy::Data* top = context.hierarchy.last();
  if (top && top->name == way.page) {
    context.PlayAutoEvents(taps, {}, true);
  } else {
    next_ = taps;
    context.Change(way.page);
  }
  PostEvent("[YES]");
  return true;
}

CommonStoryChapterUnlock::Way CommonStoryChapterUnlock::WayTo(int32_t story_id) {
  const StoryType type = StoryId::GetStoryType(story_id);
  switch (type) {
    case StoryType::Event:
      return WayToEvent(story_id);
    case StoryType::Grow:
      return {"QuestSelectTop", {{"ToGrow", 0}, {"ToGrowChapter", StoryId::LargeId(story_id) - 1}}};
    default:
      return {"StoryScenarioTop", {{"StoryTab", int32_t(type)}, {"JumpChapter", story_id}}};
  }
}

CommonStoryChapterUnlock::Way CommonStoryChapterUnlock::WayToEvent(int32_t story_id) {
  const int32_t event = StoryId::LargeId(story_id), host = HostOf(event);
  if (StoryId::MiddleId(story_id) == StoryManager::EVENT_STORY_MIDDLE_NUM) {
    if (IsOpen(host)) return {"QuestSelectTop", {{"ToEvent", 0}, {"ToEventChapter", host}, {"ToEventStory", 0}}};
    return {"StoryScenarioTop", {{"StoryTab", int32_t(StoryType::Event)}, {"JumpChapter", story_id}}};
  }
  if (!IsOpen(event)) return {};
  return {"QuestSelectTop",
          {{"ToEvent", 0}, {"ToEventChapter", event}, {"ToEventQuest", 0}, {"ToEventQuestCategory", 1}}};
}

engine::Task<> CommonStoryChapterUnlock::OnFinalize(PageEvent& ev) {
  PageManager& pages = *PageManager::instance();
  if (!next_.empty()) {
    if (pages.globalContext->FindPage("GlobalMenu")) pages.globalContext->PostEvent("MenuBlocker");
    pages.mainContext->PlayAutoEvents(std::exchange(next_, {}), {}, true);
  }
  return Page::OnFinalize(ev);
}
