#pragma once

#include <memory>

#include "ui/navigation/Page.h"

class CompetitionTopBossElementsInfo;
class CompetitionTopInfo;
namespace proto {
struct CompetitionInfo;
struct EventTopCacheInfo;
} // namespace proto

// The competitions of the event with which the page is opened, or those of the training, one opponent at a time. From
// here the player goes on to the conditions that they set themselves, and to their team.
class CompetitionTop : public Page {
 public:
  engine::Ref<ImageEx> img_Banner;
  engine::Ref<ImageEx> img_Thumbnail;
  engine::Ref<CompetitionTopInfo> cmp_CompetitionTopInfo;
  engine::Ref<CompetitionTopBossElementsInfo> cmp_CompetitionTopBossElementsInfo;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CompetitionTop, Page)

 private:
  using Event = std::shared_ptr<proto::EventTopCacheInfo>;

  Event FindEventInfo() const;
  void ShowPictures();
  void GetCompetitions();
  void ShowCompetitions();
  const proto::CompetitionInfo* Shown() const;
  void ShowCompetition();
  void Turn(PageEvent& ev);
  void TellFirstVictory();
  void TellRefusal(int64_t code, const std::string& text);

  void CheckSchedule();
  bool OpenConditions(PageEvent& ev);
  bool OpenOfEvent(PageEvent& ev);
  void OpenInformation(PageEvent& ev);
  void OpenEnemy(PageEvent& ev);
  bool Leave(PageEvent& ev);

  Event currentEventTopInfo_; // null for training
};
