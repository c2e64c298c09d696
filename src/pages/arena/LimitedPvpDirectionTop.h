#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "pages/arena/LimitedPvpDirection.h"
#include "ui/navigation/PageBase.h"

class LimitedPvpDirectionEventNext;
class LimitedPvpDirectionEventStart;
class LimitedPvpDirectionPlayerDeckMember;
class LimitedPvpDirectionPlayerIntro;
class LimitedPvpDirectionRanking;
class LimitedPvpDirectionWinningPoints;
namespace proto {
struct EventLimitedPvpInfo;
struct EventLimitedPvpResult;
struct EventLimitedPvpResultBefore;
} // namespace proto

// Celebrates the turning points of the cup: a phase or a round begins, a round is over, somebody has won. It is a row
// of steps, each the motion of that name on one of three base objects; it goes on by itself, or at once by a touch, and
// then back. LimitedPvpDirection says what it is opened with.
class LimitedPvpDirectionTop : public PageBase {
 public:
  using ResultType = LimitedPvpResultType;
  enum class BaseObjType : int32_t { None, PhaseStart, RoundStart, RoundResult };

  struct PlayTweenAnimElement {
    std::string tweenName;
    float waitTime = 0;                                   // seconds behind its end
    std::vector<engine::Ref<TweenGroup>> stopTweenGroups; // that a touch ends, too

    DESCRIBED_IN_SOURCE(PlayTweenAnimElement)
  };
  using Rows = std::vector<PlayTweenAnimElement>;

  std::vector<engine::Ref<engine::SceneObject>> baseObjs; // by BaseObjType, without None
  engine::Ref<LimitedPvpDirectionEventStart> cmp_PhaseStart;
  engine::Ref<LimitedPvpDirectionEventNext> cmp_RoundReady;
  engine::Ref<LimitedPvpDirectionPlayerIntro> cmp_RoundPlayerInfo;
  engine::Ref<LimitedPvpDirectionEventNext> cmp_RoundStart;
  engine::Ref<LimitedPvpDirectionEventNext> cmp_RoundFinish;
  std::vector<engine::Ref<LimitedPvpDirectionPlayerDeckMember>> finalRoundResultDeckMember; // of the winner
  engine::Ref<LimitedPvpDirectionRanking> cmp_LimitedPvpDirectionRanking;
  engine::Ref<LimitedPvpDirectionRanking> cmp_LimitedPvpDirectionFinalRanking;
  engine::Ref<engine::Text> txt_topUserName;
  engine::Ref<LimitedPvpDirectionWinningPoints> cmp_WinningPoints;

  // The steps. The row with each index gets its name by the player's class or place.
  Rows playStartPhaseTween;
  int32_t updateRankTweenIndex = 2;
  Rows playStartRoundTween;
  Rows playRoundResultTween;
  int32_t focusTweenIndex = 2;
  int32_t winningPointTweenIndex = 3; // the gauge moves behind it
  Rows playStartFinalPhaseTween;
  int32_t finalUpdateRankTweenIndex = 2;
  Rows playFinalRoundResultTween;
  int32_t finalReloadUserInfoTweenIndex = 2; // from it on the player's own row stands out
  int32_t finalFocusTweenIndex = 2;

  engine::Ref<RawImageEx> img_Movie;
  std::string firstMovieName; // presents the cup
  std::string movieName;      // at the end, when battles begin

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  std::vector<std::string> Steps() const; // the names of the motions

  COMPONENT_CLASS(LimitedPvpDirectionTop, PageBase)

 private:
  struct Step {
    PlayTweenAnimElement row;
    BaseObjType base{};
    bool hasGauge = false;
    bool marksPlayer = false; // in the final ranking
  };
  using Info = proto::EventLimitedPvpInfo;
  using Result = proto::EventLimitedPvpResult;
  using Before = proto::EventLimitedPvpResultBefore;

  void SetupRound(const Info& info);
  void SetupPhaseResult(const Info& info, const Result& result, ResultType type);
  int32_t ShowRanking(const Before& before);
  void ShowGain(const Info& info, const Result& result, const Before& before);
  void AddStarts(const Info& info, bool isFinalPhase);
  void AddSteps(const Rows& rows, BaseObjType base, int32_t namedRow = -1, const std::string& name = {});

  engine::Task<> DoPlay();
  engine::Task<> DoStep(Step step);

  engine::Hold pagesBelow_; // hidden
  bool isFirstVisit_ = false;
  std::vector<Step> steps_;
  bool isTapped_ = false;
  bool isPlayMovie_ = false;
};
