#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "ui/WidgetClasses.h"

class Page;
namespace proto {
struct ArenaBattleHistoryInfo;
}

// What results and histories show of a game: the mark of a victory or of a defeat, both teams and what they are worth.
namespace ArenaGames {

void ShowMark(const std::vector<engine::Ref<engine::SceneObject>>& marks, bool isWon);
void ShowTeams(const proto::ArenaBattleHistoryInfo& battle, size_t game,
               const std::vector<engine::Ref<TemplateLinker>>& decks,
               const std::vector<engine::Ref<engine::Text>>& powers);

// Lets the player watch it again; `begins` runs when there is something to see.
void Replay(Page& page, std::shared_ptr<proto::ArenaBattleHistoryInfo> battle, int32_t game,
            const engine::Callback<void()>& begins);

} // namespace ArenaGames
