#pragma once

#include <memory>
#include <vector>

#include "data/tables/OfficeTables.h"
#include "engine/math/Vectors.h"
#include "records/data/OfficeWork.h"
#include "ui/lists/DynamicElements.h"

class ButtonEx;

// What an entry of the log tells: its row is missing where the table no longer has it.
struct SystemLogData {
  Found<OfficeWorkProgressEventRow> item;
  cache::OfficeWorkProgressLogCache info;
};
using SystemLogList = std::vector<SystemLogData>;

// What happens while cards are at work, as a talk: the game's own voice, who works, who asked, who helps. An entry is
// seen once its minute has come.
class OfficeWorkSystemLog : public engine::Component, public DynamicElements::IElementSnapCheck {
 public:
  // Its templates: the game, three kinds of people who speak, and that more is to come.
  engine::Ref<DynamicElements> lst_ChatList;
  int32_t int_TextHeight = 25;            // letters in a line of the game's own voice
  float spacePosY = 25;                   // more room for such an entry,
  float newLinePosY = 34;                 // and for each line
  int32_t addNewLineCount = 2;            // from this one on
  engine::Ref<ButtonEx> btn_BottomButton; // to the end, while that isn't seen
  float scrollBottomCheckInterval = 10;

  // Of a work that began then. With isWaiting it says that more is to come.
  void InitChatList(int32_t startTime, const std::vector<cache::OfficeWorkProgressLogCache>& entries, bool isWaiting);
  void FocusChatBottom();
  void SnapCheckDynamicElements(DynamicElements& view) override;

  COMPONENT_CLASS(OfficeWorkSystemLog, Component)

 private:
  void AddChat(int32_t index);
  float HeightOf(const SystemLogData& entry) const;
  float Hidden() const; // how much doesn't fit

  std::shared_ptr<SystemLogList> systemLogList_;
  engine::Vector2 chatListTotalSize_{0}, chatListPos_{0};
};
