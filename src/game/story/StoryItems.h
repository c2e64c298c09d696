#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/enums/Story.h"

struct StoryRow;
namespace proto {
struct UserStoryInfo;
}

// What the lists of stories show. StoryId.h tells what x, llll and mm are.
namespace Detail {

// A chapter: a series of the main quest, a character, an event, a tower ...
struct LargeItem {
  int32_t x = 0;
  int32_t llll = 0;
  int32_t mm = 0; // the book on which it opens
  std::string title;
  std::string sub;
  std::string ruby; // how characters and organisations are read
  // Of characters and organisations: there is one to be played. True for all others.
  bool isClear = false;
  int32_t sortid = 0;

  // Named after its book, or after its event when that has none.
  LargeItem(StoryType x, int32_t llll, int32_t mm, bool isClear);
  LargeItem(int32_t bookid, bool isClear);

 private:
  bool SetBook(int32_t bookid);
};
using LargeItems = std::vector<LargeItem>;

// A book of a chapter, with the numbers of its stories.
struct MiddleItem {
  int32_t x = 0;
  int32_t llll = 0;
  int32_t mm = 0;
  int32_t total = 0;
  int32_t story_num = 0; // cleared ones without a battle
  int32_t clear_num = 0;
  int32_t comp_num = 0; // with all their goals
  bool isComingSoon = false;

  MiddleItem(StoryType x, int32_t llll, int32_t mm, bool isHard);
};
using MiddleItems = std::vector<MiddleItem>;

// The stories of a book, as the player stands in them.
using SmallItems = std::vector<std::shared_ptr<proto::UserStoryInfo>>;

// A floor of a tower.
struct TowerSmallItem {
  const StoryRow* storyItem = nullptr;
  std::shared_ptr<proto::UserStoryInfo> storyInfo; // null before the player has reached it

  int32_t storyId() const;
  bool isClear() const;
  bool isOpen() const;
};
using TowerSmallItems = std::vector<TowerSmallItem>;

struct SeriesItem {
  StoryType x{};
  int32_t llll = 0;
  std::string title;
  bool isClear = false;
  int32_t sortid = 0;
};
using SeriesItems = std::vector<SeriesItem>;

} // namespace Detail
