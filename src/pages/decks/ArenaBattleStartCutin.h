#pragma once

#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

class PageBase;
namespace cache {
struct BattleUserCache;
}
class UserTitleIcon;

// Who fights whom: shows the player and the opponent before a battle that the server plays, in the arena or in the
// event of limited decks.
class ArenaBattleStartCutin : public engine::Component {
 public:
  engine::Ref<TweenGroup> twn_Anime;
  engine::Ref<TweenGroup> twn_Next; // the end
  engine::Ref<engine::SceneObject> cmp_BattleStart;
  // The player, the opponent
  std::vector<engine::Ref<SplitAlphaImage>> img_Characters;
  std::vector<engine::Ref<engine::Image>> img_Rankings;
  std::vector<engine::Ref<engine::Text>> txt_Ranks;
  std::vector<engine::Ref<engine::Text>> txt_PlayerNames;
  std::vector<engine::Ref<UserTitleIcon>> lnk_PlayerNickNames;
  std::vector<engine::Ref<UserTitleIcon>> lnk_EnemyNickNames;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three ranks and of all others
  float delyaStartEffectTime = 1;                         // seconds until the battle is announced

  // Above everything, as a part of the header, from the template that came with the page. It ends with the screen
  // covered.
  static engine::Task<engine::Hold> Show(PageBase& page, bool isLimitedPvp);

  void Setup();
  void SetupLimitedPvp();

  COMPONENT_CLASS(ArenaBattleStartCutin, Component)

 protected:
  using Titles = std::vector<engine::Ref<UserTitleIcon>>;
  void ShowArena(const Titles& own, const Titles& opponents); // of the arena that is open
  bool IsLoading() const;

 private:
  struct Side {
    int32_t cardId = 0;
    int32_t limitBreak = 0;
    int32_t rank = 0; // 0 for a secret one
    std::string name;
    cache::SelectUserTitleCacheList titles{};
  };
  static Side Own(int32_t rank);
  static Side Opponent(const cache::BattleUserCache& user, const std::string& name, int32_t rank);
  void ShowSide(size_t index, const Side& side, const Titles& titles);
  engine::Task<engine::Hold> Play();
  engine::Task<> Announce(engine::Callback<void()> onEnd);
};
