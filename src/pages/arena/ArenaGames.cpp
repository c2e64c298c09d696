/*
 * Draws one game of an arena battle into widgets that the caller passes in, and asks for its
 * replay. Nothing is kept between calls. Games are counted from zero here, and only the request
 * for a replay counts from one.
 */
#include "pages/arena/ArenaGames.h"

#include "battle/net/MatchingManager.h"
#include "core/objects/TemplateLinker.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "records/data/Arena.h"
#include "shared/decks/DeckSimpleItem.h"
#include "ui/Widgets.h"
#include "ui/navigation/Page.h"

// The first mark stands for victory, all later ones for defeat. After a defeat, index 0 gives true
// == false and is hidden, index 1 gives false == false and is shown.
void ArenaGames::ShowMark(const std::vector<engine::Ref<engine::SceneObject>>& marks, bool isWon) {
  for (size_t i = 0; i < marks.size(); i++) Show(marks[i], (i == 0) == isWon);
}

void ArenaGames::ShowTeams(const proto::ArenaBattleHistoryInfo& battle, size_t game,
                           const std::vector<engine::Ref<TemplateLinker>>& decks,
                           const std::vector<engine::Ref<engine::Text>>& powers) {
  const cache::BattleUserInfo* sides[] = {&battle.my_user, &battle.vs_user};
  for (size_t side = 0; side < std::min(decks.size(), std::size(sides)); side++) {
    auto* deck = ShowLinked<DeckSimpleItem>(decks[side]);
    if (!deck) continue;
    const auto& teams = sides[side]->buser.player.decks;
    // A side with fewer teams than games passes null here. The power below is asked of the deck
    // item, so the team has to be set first.
    deck->SetDeck(game < teams.size() ? &teams[game] : nullptr);
    if (side < powers.size()) SetText(powers[side], deck->GetTotalPowerString());
  }
}

void ArenaGames::Replay(Page& page, std::shared_ptr<proto::ArenaBattleHistoryInfo> battle, int32_t game,
                        const engine::Callback<void()>& begins) {
  if (!battle) return;
  // Nobody reads busy: its capture alone ties the page's hold to the life of this callback, so it
  // lasts until the answer has been dealt with.
  const auto result = [begins, busy = page.HoldBusy()](bool isThere) {
    if (isThere) begins();
  };
  MatchingManager::instance()->GetReplayActionsvRoom(ArenaManager::instance()->worker_type(), std::move(battle),
                                                     game + 1, {&page, result}, page.ShowRefusal());
}
