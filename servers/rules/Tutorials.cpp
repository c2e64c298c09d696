/*
 * Moves the player through the tutorial and opens parts of the game as they are earned. Both share
 * `complete_flag`, where a finished tutorial and an opened part each set the bit of their
 * TutorialType. Steps form a chain by `next_tutorial_idx`, which the functions here follow only
 * while it grows. Changes are made to copies of the records and count only once they are put back
 * into the turn.
 */
#include "Tutorials.h"

#include "Stories.h"
#include "data/tables/RowTables.h"
#include "records/ConstGen.h"
#include "records/player/Items.h"
#include "records/player/User.h"

namespace servers {
namespace {

// A part opens when both the rank and the story are reached; story 0 asks for none.
struct UnlockRow {
  int32_t key = 0; // a TutorialType
  int32_t story = 0;
  int32_t rank = 0;
  int32_t explanation = 0; // shows how it opens
  DESCRIBE(UnlockRow, key, story, rank, explanation)
};
using UnlocksContainer = IntKeyContainerBase<UnlockRow>;
const TableClass<UnlocksContainer> unlocks("unlocks");

constexpr int32_t flags = 64; // in each record

// What shows an opening counts as seen until that comes, and always for who had the part before there was anything to
// show. It has a record of its own.
proto::UserFlagInfo ShownOpenings(SocialTurn& turn) {
  constexpr int32_t openings = 3;
  if (const auto known = turn.Find<proto::UserFlagInfo>(FlagType::SubTutorial, openings)) return *known;
  // -1 sets all 64 bits, so everything counts as seen until OpenParts clears a bit.
  const proto::UserFlagInfo all{FlagType::SubTutorial, openings, -1};
  turn.Put(all);
  return all;
}

void Expand(SocialTurn& turn) {
  // One bit for each expansion: with three of them this is (1 << 3) - 1 = 7. Once the stored flag
  // equals it, the function stops early, so the shop and its points aren't written again after
  // each request.
  constexpr int64_t all = (1 << int(UserExpansionType::SizeofUserExpansionType)) - 1;
  const auto expansions = turn.Find<proto::UserFlagInfo>(FlagType::UserExpansion, 0);
  if ((expansions && expansions->flag == all) || !IsCleared(turn, storyThatExpands)) return;
  turn.Put(proto::UserFlagInfo{.flag_type = FlagType::UserExpansion, .flag = all});
  constexpr int32_t moonlitStall = 6, updates = ConstGen::LimitedShopUpdatePointMax;
  turn.Put(proto::UserShopInfo{moonlitStall, ShopState::Open});
  turn.Put(
      proto::UserLimitedPointInfo{.type = LimitedPointType::LimitedShopUpdate, .point = updates, .point_max = updates});
}

} // namespace

void LeaveTutorialStep(SocialTurn& turn, TutorialNextProtoType kind) {
  using enum TutorialNextProtoType;
  auto tutorial = turn.Find<proto::UserTutorialInfo>().value();
  const auto* flow = &turn.Table<TutorialFlowContainer>();
  const auto find = [&](int32_t step) { return TutorialFlowContainerEx::Get(flow, tutorial.play_tutorial_type, step); };
  // The client takes some steps alone, and tells nobody.
  auto step = find(tutorial.play_tutorial_idx);
  // Looks ahead from the stored step. If the client went alone through 3 and 4 and now ends 5, the
  // walk passes both and stores what follows 5.
  while (step && step->tutorialNextProtoType != kind) {
    const bool isAlone = step->tutorialNextProtoType == ClOnly || step->tutorialNextProtoType == ClOnlyOrSkipWithHome;
    // Leaves without a Put, so the stored step stays as it was. Requiring a larger index also
    // keeps the walk from going round in circles.
    if (!isAlone || step->next_tutorial_idx <= step->key) return;
    step = find(step->next_tutorial_idx);
  }
  if (!step) return;
  tutorial.play_tutorial_idx = step->next_tutorial_idx;
  // An index without a step means the end. The bit is taken from the type, so it has to be set
  // before the type is reset.
  if (!find(tutorial.play_tutorial_idx)) {
    tutorial.complete_flag |= int64_t{1} << int(tutorial.play_tutorial_type);
    tutorial.play_tutorial_type = TutorialType::None;
    tutorial.play_tutorial_idx = 0;
  }
  turn.Put(tutorial);
}

void ResumeTutorial(SocialTurn& turn) {
  auto tutorial = turn.Find<proto::UserTutorialInfo>();
  const auto flow = tutorial ? turn.Table<TutorialFlowContainer>().Get(int32_t(tutorial->play_tutorial_type)) : nullptr;
  if (!flow || flow->container.Get(tutorial->play_tutorial_idx)) return;
  const auto& steps = flow->container.items;
  // Needs the steps sorted by key. With steps 1, 2 and 5, a player at 4 finds 5 and goes back to
  // 2; before the first step there is nothing to go back to, so that one is taken.
  const auto next = std::ranges::lower_bound(steps, tutorial->play_tutorial_idx, {}, &TutorialStep::key);
  tutorial->play_tutorial_idx = next == steps.begin() ? next->key : std::prev(next)->key;
  turn.Put(*tutorial);
}

bool IsBeforeDownload(SocialTurn& turn) {
  const auto tutorial = turn.Find<proto::UserTutorialInfo>();
  if (!tutorial) return true; // somebody new
  const auto* flow = &turn.Table<TutorialFlowContainer>();
  auto step = TutorialFlowContainerEx::Get(flow, tutorial->play_tutorial_type, tutorial->play_tutorial_idx);
  // Unlike LeaveTutorialStep, this passes steps of every kind, as it only asks what still lies
  // ahead.
  while (step && step->tutorialNextProtoType != TutorialNextProtoType::DownloadTutorial) {
    if (step->next_tutorial_idx <= step->key) return false;
    step = TutorialFlowContainerEx::Get(flow, tutorial->play_tutorial_type, step->next_tutorial_idx);
  }
  return bool(step);
}

bool IsPartOpen(const SocialTurn& turn, TutorialType part) {
  const auto tutorial = turn.Find<proto::UserTutorialInfo>();
  return tutorial && (tutorial->complete_flag >> int(part) & 1);
}

void OpenParts(SocialTurn& turn) {
  auto tutorial = turn.Find<proto::UserTutorialInfo>().value();
  const int64_t before = tutorial.complete_flag;
  // Comes before the check of the prologue, so that the record exists even for players who are
  // still in it.
  proto::UserFlagInfo shown = ShownOpenings(turn);
  if (!(before >> int(TutorialType::Prologue) & 1)) return;
  const int32_t rank = turn.Find<proto::UserStatusInfo>().value().rank;
  for (const UnlockRow& part : turn.Table<UnlocksContainer>().items) {
    const bool isEarned = rank >= part.rank && (part.story == 0 || IsCleared(turn, part.story));
    if (!isEarned || tutorial.complete_flag >> part.key & 1) continue;
    tutorial.complete_flag |= int64_t{1} << part.key;
    // Clears the bit, so that the explanation counts as unseen. Number 200 stands at bit 200 % 64
    // = 8; 0 means there is nothing to show.
    if (part.explanation > 0) shown.flag &= ~int64_t(uint64_t{1} << part.explanation % flags);
  }
  // This runs after each request, so the records are written only if a part has opened.
  if (tutorial.complete_flag != before) {
    turn.Put(tutorial);
    turn.Put(shown);
  }
  // Has conditions of its own, and so is called even when no part has opened.
  Expand(turn);
}

} // namespace servers
