#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/data/Common.h"
#include "ui/navigation/Page.h"

// What stars have given, told by the page on which they were exchanged. Somebody new among it comes first, in a scene
// that fills the screen; all else follows when the page is back.
class StarRewards : public engine::Tracked {
 public:
  using Done = engine::Callback<void()>;

  // When the page shows what is left of the stars. Somebody new doesn't wait for that.
  enum class Update { OnceTold, AtOnce };

  // The entry 5 of that group of texts says what the rewards are for.
  explicit StarRewards(Page& page, std::string_view texts = "story_chapter_select", Update update = Update::OnceTold)
      : page_(page), texts_(texts), update_(update) {}

  // Exchanges stars and tells what they gave. The effect is that of a new card; the hold lives until all is told.
  template <class Request>
  void Receive(const Request& request, const std::string& effectName, const Done& on_update,
               const engine::Hold& held = {}) {
    SocialsvProtoGen::Send(
        request,
        {this, [this, effectName, on_update, held, busy = page_.HoldBusy()](
                   const auto& reply) { Tell(reply->subgoal_total_rewards, effectName, on_update, held); }},
        page_.ShowRefusal());
  }
  void Show(const std::vector<cache::RewardCommon>& rewards, const std::string& effectName, const Done& on_complete);

  // For the page's own: before "ToCharaGetDirection" leads to that scene, and on the return from it.
  static void OnEvent(PageEvent& ev);
  void OnReturn(const PageEvent& ev);

 private:
  void Tell(const std::vector<cache::RewardCommon>& rewards, const std::string& effectName, const Done& on_update,
            const engine::Hold& held);
  engine::Task<> Introduce(int32_t card_id, std::string effectName);
  void ShowOthers();

  Page& page_;
  std::string_view texts_;
  Update update_;
  std::vector<cache::RewardCommon> others_;
  Done onComplete_;
};
