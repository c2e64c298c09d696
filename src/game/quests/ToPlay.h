#pragma once

#include <cstdint>
#include <optional>

#include "records/enums/Battle.h"

class PageEvent;

// What the player is about to play. Whoever opens a page for it writes it into the event; from then on
// StoryManager::toPlay() tells it to all who ask, until a page comes that is for something else.
struct ToPlay {
  WorkerType battle{};
  int32_t story = 0;
  int32_t event = 0; // the number of its top page

  static std::optional<ToPlay> Of(const PageEvent& ev);
  void Write(PageEvent& ev) const; // behind whatever else the page is opened with
  // Opens the page where the player chooses the team that goes.
  void OpenTeam() const;

  ToPlay With(WorkerType otherBattle) const { return {otherBattle, story, event}; }
  ToPlay WithStory(int32_t other) const { return {battle, other, event}; }
  ToPlay WithEvent(int32_t other) const { return {battle, story, other}; }
};
