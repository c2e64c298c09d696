#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/enums/EventBattles.h"
#include "ui/WidgetClasses.h"

class LimitedPvpRankingResultListItem;
class SideColor;
namespace proto {
struct EventLimitedPvpBattleUser;
struct EventLimitedPvpResultRankingSimple;
struct EventLimitedPvpTopRankDefenceDeckCardInfo;
} // namespace proto

// What LimitedPvpDirectionTop shows at the cup's turning points, one after the other. The page fills all of them before
// it begins.

// A phase begins.
class LimitedPvpDirectionEventStart : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_PhaseRound;
  std::vector<engine::Ref<engine::SceneObject>> nowPhase; // a light for each phase

  void Setup(int32_t phase, int32_t round);

  COMPONENT_CLASS(LimitedPvpDirectionEventStart, Component)
};

// A round is about to begin, begins, or is over.
class LimitedPvpDirectionEventNext : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_PhaseRound;

  void Setup(int32_t phase, int32_t round);

  COMPONENT_CLASS(LimitedPvpDirectionEventNext, Component)
};

// Who fights in the group.
class LimitedPvpDirectionPlayerIntro : public engine::Component {
 public:
  struct MemberUIElement {
    engine::Ref<SplitAlphaImage> img_UserIcon;
    engine::Ref<engine::Text> txt_UserRank;
    engine::Ref<engine::Text> txt_UserName;
    engine::Ref<engine::Text> txt_UserLv;
    std::vector<engine::Ref<SplitAlphaImage>> img_BattleChara; // who leads the team, then the others

    DESCRIBED_IN_SOURCE(MemberUIElement)
  };

  std::vector<MemberUIElement> memberUIElements; // the player first
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_Round;

  void SetupInfo(EventLimitedPvpRank rank, int32_t phase, int32_t round);
  void SetupUsers(const std::vector<proto::EventLimitedPvpBattleUser>& users);

  COMPONENT_CLASS(LimitedPvpDirectionPlayerIntro, Component)

 private:
  static void SetupUser(const MemberUIElement& member, const proto::EventLimitedPvpBattleUser& user);
};

// The emblem of a class by itself.
class LimitedPvpDirectionRank : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_Rank;

  void Setup(EventLimitedPvpRank rank);

  COMPONENT_CLASS(LimitedPvpDirectionRank, Component)
};

// The places of a round that is over.
class LimitedPvpDirectionRanking : public engine::Component {
 public:
  using Users = std::vector<proto::EventLimitedPvpResultRankingSimple>;

  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_Round;
  engine::Ref<SplitAlphaImage> img_Class;
  engine::Ref<SplitAlphaImage> img_BackBase;
  engine::Ref<SideColor> cmp_BackBase;
  std::vector<engine::Ref<LimitedPvpRankingResultListItem>> ranking;

  void SetupInfo(EventLimitedPvpRank rank, int32_t phase, int32_t round);
  void SetupUsers(const Users& users, bool is_not_set_user_base); // the player's row may look like all others
  void SetupUsers(const std::vector<proto::EventLimitedPvpBattleUser>& users); // as they stand while it goes on

  COMPONENT_CLASS(LimitedPvpDirectionRanking, Component)
};

// One of the winner's team.
class LimitedPvpDirectionPlayerDeckMember : public engine::Component {
 public:
  std::vector<engine::Ref<SplitAlphaImage>> img_BattleChara;

  void Setup(size_t index, const proto::EventLimitedPvpTopRankDefenceDeckCardInfo& card);

  COMPONENT_CLASS(LimitedPvpDirectionPlayerDeckMember, Component)
};
