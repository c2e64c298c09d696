#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "records/enums/Home.h"

class PageEvent;
class QuestSelectTop;
namespace proto {
struct UserStoryInfo;
}

// What differs between the tabs of the quest page: which lists it shows, and what a tap on a row does. The page makes
// one for each tab and asks the one that shows.
//
// All that it starts and gives out is its own: when the player goes to another tab, its tasks end and its callbacks
// fall silent, so nothing of it arrives there.
class QuestCategoryController : public engine::Tracked {
 public:
  explicit QuestCategoryController(QuestSelectTop& page) : page(page) {}

  QuestSelectTop& page;
  int32_t focusId = 0; // what it shows first: see QuestCategories::Focus

  virtual void Initialize() {} // with the page
  virtual engine::Task<> OnMakePage() = 0;
  // True when that was all: the event leads nowhere.
  virtual bool OnEvent(PageEvent& ev) = 0;
  virtual engine::Task<> OnFinalize() { return {}; } // the player leaves the tab
  virtual engine::Task<> OnReturn(PageEvent&) { return {}; }
  virtual void OnPageStart() {}
  virtual void OnUpdate() {} // each frame
  virtual void UpdatePassEffect() {}
  virtual void LoadBackGround();
  // The player comes from elsewhere to look at one quest: its details open at once.
  virtual bool IsFocusDetail() const;
  // What it is to show first when the player comes back to the page.
  virtual int32_t FocusOnWayBack() const { return 0; }

 protected:
  // The quest's details follow.
  bool ChooseStory(PageEvent& ev);
  void ShowStages(const std::vector<std::shared_ptr<proto::UserStoryInfo>>& stages, int32_t listName = 1) const;
  // What so many stars of a chapter give.
  void TakeStarReward(int32_t book_id, bool isHard, int32_t stars, const engine::Callback<void()>& on_taken) const;
  // A row or a card that belongs to the story that somebody looked for.
  void OpenFocusedDetail() const;
};
