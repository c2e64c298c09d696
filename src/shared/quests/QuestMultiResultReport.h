#pragma once

#include <memory>

#include "shared/quests/CoopResults.h"
#include "shared/quests/QuestMultiResultReportItem.h"
#include "ui/navigation/Page.h"

// What each member did in one battle of the CoopResults with which it is opened; the event's id is the battle's place.
class QuestMultiResultReport : public Page {
 public:
  engine::Ref<DynamicList> lst_users;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultReport, Page)

 protected:
  const CoopResults::Game* game() const; // null for none

 private:
  void Recommend(int32_t userid); // to the guild

  std::shared_ptr<CoopResults> results_;
  size_t place_ = 0;
};
