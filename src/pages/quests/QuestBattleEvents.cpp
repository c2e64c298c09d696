/*
 * Runs the named events of a quest's page through one table and leaves the rest to the base page.
 * Playing goes from TryToPlay, which works out the cost afresh, through Play, which checks rune
 * storage and co-op stamina, to ToTeam. Skipping goes from TryToSkip through UseTicket and Skip to
 * SendSkip, whose reply opens the result. Some dialogs answer by posting another event, which
 * comes back through OnEvent. Notice shows news one piece after another and holds off events
 * meanwhile.
 */
#include <algorithm>

#include "battle/state/InGameManager.h"
#include "cards/growth/GrowCardConditions.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/events/RaidManager.h"
#include "game/guild/GuildManager.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/QuestDetail.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/quests/QuestBattleInfo.h"
#include "pages/quests/SkipResult.h"
#include "records/methods/Story.h"
#include "records/player/Items.h"
#include "records/player/Story.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/quests/CoopStaminaOffer.h"
#include "shared/quests/QuestMultInformation.h"
#include "shared/quests/QuestRuneAutoDisassemblyInfo.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"

// What the player does on the page of a quest.

namespace {

// Nobody comes back to this page, nor to the item that has led here.
void ForgetDetails() {
  PageManager::mainHistory().Forget({"StoryDetail", "CommonStoryDetail", "ItemDetail"});
}

} // namespace

bool QuestBattleInfo::OnEvent(PageEvent& ev) {
  // One table serves all instances: it holds pointers to methods, and the page they run on is
  // passed to Run.
  static const PageActions<QuestBattleInfo> actions{{"Play", &QuestBattleInfo::Play},
                                                    {"NoPoint", &QuestBattleInfo::TryToPlay},
                                                    {"NoRemainPoint", &QuestBattleInfo::TryToPlay},
                                                    {"ToStaminaHeal", &QuestBattleInfo::HealStamina},
                                                    {"PlusMultiBattleCount", &QuestBattleInfo::BuyCoopStamina},
                                                    {"OpenEnemyDetail", &QuestBattleInfo::OpenEnemyDetail},
                                                    {"Prev", &QuestBattleInfo::OpenNeighbour},
                                                    {"Next", &QuestBattleInfo::OpenNeighbour},
                                                    {"ToTowerQuestClearRanking", &QuestBattleInfo::OpenClearRanking},
                                                    {"Plus", &QuestBattleInfo::ChangeSkipCount},
                                                    {"Minus", &QuestBattleInfo::ChangeSkipCount},
                                                    {"Ticket", &QuestBattleInfo::UseTicket},
                                                    {"NotUseTicket", &QuestBattleInfo::TryToSkip},
                                                    {"RuneAutoDisassemblyRarity", &QuestBattleInfo::ChooseRunes},
                                                    {"ToRuneStorageExtend", &QuestBattleInfo::ExtendRuneStorage}};
  // While Notice waits for an answer, events count as handled, so nothing can start a battle or a
  // skip beneath the news.
  if (isNoticing_) return true;
  PageManager::CloseByKeyOrBlocker(ev);
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// To the team

// Stamina grows while the page is open, and at dawn all plays come back.
bool QuestBattleInfo::TryToPlay(PageEvent& ev) {
  // The name of the event is as old as the button. If stamina was 9 of a needed 10 when it was
  // drawn and is 10 now, NoPoint arrives but the fresh cost says Play. So ShowCost must run before
  // ButtonEvent is read.
  ShowCost();
  const std::string_view now = cost_.ButtonEvent();
  return now == "Play" ? Play(ev) : now == "NoPoint" ? TellNoPoint(ev) : TellNoPlay(ev);
}

bool QuestBattleInfo::Play(PageEvent&) {
  const bool givesRunes = isCoop() || StoryId::IsTower(story().key); // more than others
  if (givesRunes && TellFullStorage()) return true;
  if (!isCoop()) {
    // Other quests go straight to the team. A co-op quest saves its choice of runes first, and
    // without stamina the player is asked before that; the dialog then gets SaveRunes as its
    // callback.
    ToTeam();
  } else if (CoopManager::coopStaminaTotal() >= 1 || QuestMultInformation::CanSkip(false)) {
    SaveRunes();
  } else {
    PageManager::instance()->OpenCoopBoostEmpty({this, &QuestBattleInfo::SaveRunes}, false);
  }
  return true;
}

void QuestBattleInfo::SaveRunes() {
  // The team opens from the callback, not after this call, so the choice of runes has been saved
  // by then. A refusal goes to ShowRefusal instead.
  cmp_QuestRuneAutoDisassemblyInfo->SaveRuneAutoDisassembly({this,
                                                             [this, answered = BusyUntilCalled()] {
                                                               answered();
                                                               ToTeam();
                                                             }},
                                                            ShowRefusal());
}

void QuestBattleInfo::ChooseRunes(PageEvent& ev) {
  cmp_QuestRuneAutoDisassemblyInfo->RuneAutoDisassemblyRarity(ev.id);
}

// Whether there is no room for further runes. The player may make some.
bool QuestBattleInfo::TellFullStorage() {
  const auto* runes = RuneManager::userRuneInfos();
  // Before any runes are loaded the list may be null, which counts as 0.
  const int32_t count = runes ? int32_t(runes->Count()) : 0, max = RuneManager::nowStorageMax();
  if (count <= max) return false;
  // Choice 1 leaves for the runes and drops this page from the history. Choice 0 posts an event
  // for more room, but only if the storage can still grow. Other choices just close the dialog.
  const auto answer = [this](int choice) {
    if (choice == 1) {
      ForgetDetails();
      PageManager::instance()->mainContext->Change("RuneTop");
    } else if (choice == 0 && RuneManager::CanExtendStorage()) {
      PostEvent("ToRuneStorageExtend");
    }
  };
  PageManager::instance()->OpenSystemRuneStorageMax(Words("rune_storage_max_caution", 1, count, max), {this, answer},
                                                    Words("rune_storage_max_caution", 2));
  return true;
}

bool QuestBattleInfo::ExtendRuneStorage(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::RUNE_INV_EXTEND}.Open(ev);
}

void QuestBattleInfo::ToTeam() {
  PageContextBase& context = *PageManager::instance()->mainContext;
  // The change waits its turn and may outlive this page. So the context owns the callback, and
  // isCoop is copied instead of read through the page.
  PageContextBaseEx::PlayInTurn(context, {&context, [isCoop = isCoop()] {
                                            const ToPlay& chosen = StoryManager::instance()->toPlay();
                                            (isCoop ? chosen : chosen.With(WorkerType::Story)).OpenTeam();
                                            ForgetDetails();
                                          }});
}

bool QuestBattleInfo::TellNoPoint(PageEvent&) {
  using Type = QuestPlayCost::StaminaType;
  // Only main stamina can be healed from here, so only it leads to a question. Growing quests get
  // the same words as when no plays are left. A boss ticket's name depends on the event, hence the
  // story's large id; the remaining types are named by their number in the text table.
  if (cost_.type == Type::Main) {
    AskToHeal();
  } else if (cost_.type == Type::Grow) {
    ShowBelt("story_detail_caution", 3);
  } else if (cost_.type == Type::EventBoss) {
    ShowBelt("story_detail", 20,
             RewardManager::instance()->GetRewardName(RewardType::MoneyEventBossTicket, 0, 0,
                                                      StoryId::LargeId(story().key), 0));
  } else {
    ShowBelt("story_detail", 20, Words("ticketselect_useitem_name", int32_t(cost_.type)));
  }
  return true;
}

bool QuestBattleInfo::TellNoPlay(PageEvent&) {
  ShowBelt("story_detail_caution", 3);
  return true;
}

void QuestBattleInfo::AskToHeal() {
  const auto text = [](int32_t id) { return Words("staminaheal_confirm", id); };
  PageManager::instance()->OpenSystemYesNo(text(3),
                                           {this,
                                            [this](bool isYes) {
                                              // Posted as an event because HealStamina needs one
                                              // to open the shop with; it then runs as if a button
                                              // had been tapped.
                                              if (isYes) PostEvent("ToStaminaHeal");
                                            }},
                                           text(1), text(2));
}

bool QuestBattleInfo::HealStamina(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::STAMINA}.Open(ev, "ToMoneyShortcut");
}

bool QuestBattleInfo::BuyCoopStamina(PageEvent& ev) {
  return OfferCoopStamina(ev);
}

// Looking around

void QuestBattleInfo::OpenEnemyDetail(PageEvent& ev) {
  CommonEnemyDetail::OpenEnemyDetail(ev);
}

void QuestBattleInfo::OpenNeighbour(PageEvent& ev) {
  const bool isNext = ev.name == "Next";
  if (!isCoop()) {
    const int32_t id = NeighbourStory(isNext);
    // 0 means that there is no neighbour on that side, and the page stays as it is.
    if (id != 0) IsForHardest(id) ? ToHardest(id) : LoadStory(id);
  } else if (const auto coop = NeighbourCoop(isNext)) {
    // The co-op quest is stored first, since what the page shows next depends on the one chosen.
    // At either end there is none and nothing changes.
    StoryManager::instance()->coopToPlay() = coop;
    UpdateDisplay();
  }
}

// The hardest bosses have a page of their own.
bool QuestBattleInfo::IsForHardest(int32_t story_id) const {
  // The id has to be that of an existing story, as the result of Find is used without a check.
  const bool isHardest = StoryContainer::Find(story_id)->bossType == BossType::VeryHard;
  // On CommonStoryDetail itself the answer is no, so the next boss is loaded in place instead of
  // opening the same page again.
  return isHardest && hierarchyData->name != "CommonStoryDetail";
}

void QuestBattleInfo::ToHardest(int32_t story_id) {
  PostEvent("ToCommonStoryDetail", story_id);
}

void QuestBattleInfo::OnQuery(PageEvent& ev) {
  if (ev.name == "ToCommonStoryDetail") {
    // Fills the event that ToHardest posted with what the next page needs. Worker type and story
    // both come from the event's id, because the current choice is still the story being left.
    ev.Give(QuestDetail{.workerType = StoryId::GetWorkerType(ev.id)});
    ev.Give(StoryManager::instance()->toPlay().WithStory(ev.id));
    ev.SetChangeControlFlag(PageEvent::ChangeControlType::CloseUI, true);
    // Going back from the boss's page should not lead to this one.
    PageManager::mainHistory().Forget("StoryDetail");
  }
}

bool QuestBattleInfo::OpenClearRanking(PageEvent& ev) {
  ev.id = story().key;
  // For a guild member false lets the event go on to the base page, now with the story as its id.
  // Without a guild the belt is shown and true ends it here.
  if (GuildManager::isGuildJoined()) return false;
  ShowBelt("tower_quest_clear_ranking_warning", 1);
  return true;
}

// Skipping

bool QuestBattleInfo::TellMissingStars() {
  constexpr int32_t all = 0b111;
  // One bit stands for each star: 0b101 lacks the second, while 0b111 passes. A story without a
  // record counts as lacking them.
  if (storyInfo_ && (storyInfo_->subgoal_flag & all) == all) return false;
  ShowBelt("story_detail_caution", 1);
  return true;
}

void QuestBattleInfo::ChangeSkipCount(PageEvent& ev) {
  if (TellMissingStars()) return;
  const int32_t count = skipCount_ + (ev.name == "Plus" ? 1 : -1);
  // With a limit of 3, Plus at 3 gives 4 and shows the limit. Minus at 1 gives 0, which is dropped
  // without a word, as is a count that the player can't pay for.
  if (count > SkipMax()) {
    ShowBelt("story_detail_caution", 4, std::to_string(SkipMax()));
  } else if (count >= 1 && cost_.CanPlay(count)) {
    skipCount_ = count;
    ShowSkips();
  }
}

bool QuestBattleInfo::UseTicket(PageEvent&) {
  // Only a boss asks for confirmation before the skip is sent.
  if (!isBoss()) {
    Skip();
    return true;
  }
  PageManager::instance()->OpenSystemSkipConfirmTicket(story().key, skipCount_, {this, [this](bool isYes) {
                                                                                   if (isYes) Skip();
                                                                                 }});
  return true;
}

bool QuestBattleInfo::TryToSkip(PageEvent& ev) {
  // As in TryToPlay, the cost may have changed since the button was drawn. If skipping still isn't
  // possible, one reason is told: missing stars first, then no plays left, then too few points.
  ShowCost();
  if (CanSkip()) return UseTicket(ev);
  if (TellMissingStars()) return true;
  if (cost_.playsLeft == 0) return TellNoPlay(ev);
  return cost_.CanPlay(1) || TellNoPoint(ev);
}

// After a battle its story ends first; the result below still leads on from there.
void QuestBattleInfo::Skip() {
  StoryManager& stories = *StoryManager::instance();
  const int32_t id = story().key;
  if (!InGameManager::isValid()) return SendSkip(id, 0);
  // The story's id is copied before the story ends and put back afterwards, so that later pages
  // still find it. The captured busy is held until the callback is done with.
  stories.EndStory({this, [this, busy = HoldBusy(), id, played = stories.storyId] {
                      StoryManager::instance()->storyId = played;
                      SendSkip(id, skipCount_ * StoryId::GetUseStorySkipTicketNum(id));
                    }});
}

void QuestBattleInfo::SendSkip(int32_t story_id, int32_t tickets) {
  proto::SkipStorySendData request;
  request.storyid = story_id;
  request.use_num = skipCount_;
  request.use_ticket_num = tickets;
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, busy = HoldBusy(), story_id](std::shared_ptr<proto::SkipStoryReceiveData> reply) {
                            // Without rewards there is no result to show, so the page stays open.
                            if (reply->reward_lists.empty()) return;
                            // The result page gets its data in two ways: the reply through
                            // RewardManager, and the story, count and rune condition through the
                            // event. Both are set before the change is queued.
                            RewardManager::instance()->ticketClearRewards = reply;
                            PageContextBase& context = *PageManager::instance()->mainContext;
                            const PageEvent::Var ev = PageEvent::Make();
                            ev->Give(SkippedStory{story_id, skipCount_, detail_.growCardRewardCond});
                            PageContextBaseEx::PlayInTurn(context, {&context, [&context, ev] {
                                                                      context.Change("TicketResultEffect", ev.obj());
                                                                    }});
                          }},
                         ShowRefusal());
}

// News

engine::Task<> QuestBattleInfo::Notice() {
  if (InGameManager::isValid()) co_return TellManyRaids();
  // Set back on every way out of the coroutine, early returns included; otherwise the page would
  // go on ignoring events.
  const engine::ScopedValue noticing(isNoticing_, true);
  const engine::Answer<bool> pointsShown;
  ShopManager::ShowPointNotice({this, pointsShown.Taker()});
  // An answer of true ends the news here: the detail pages are forgotten and neither stamina nor
  // raids are told.
  if (co_await pointsShown) {
    ItemManager::instance()->ClearItemLookupData();
    PageManager::mainHistory().Forget("StoryDetail");
    PageManager::mainHistory().Forget("CommonStoryDetail");
    co_return;
  }
  const engine::Answer<bool> staminaShown;
  CoopManager::instance()->OpenCommonCoopStaminaGet({this, staminaShown.Closer()});
  co_await staminaShown;
  // Taking the raid out as it is read means that the same one isn't announced again on the next
  // visit.
  if (std::exchange(RaidManager::instance()->newRaidInfo, std::nullopt)) {
    const engine::Answer<bool> isFollowed;
    const auto close = [answer = isFollowed.Taker()](PageEvent& ev) {
      // A special event or a tap on the blocker only closes the cut-in and gives false. Another
      // event means that the player follows the raid, so the belt about full raids is left out.
      answer(!ev.isSpecial() && ev.name != "BLOCKER");
    };
    PageManager::instance()->OpenSystemPage("CommonRaidCutin", {this, close});
    if (co_await isFollowed) co_return ItemManager::instance()->ClearItemLookupData();
  }
  TellManyRaids();
}

// Once each time that the page is opened, and again after skips.
void QuestBattleInfo::TellManyRaids() {
  if (isCoop() || isRaidTold_ || !RaidManager::IsFull()) return;
  const StoryType type = StoryId::GetStoryType(story().key);
  if (type != StoryType::Event && type != StoryType::MainQuest) return;
  // Set only once the belt is really due, so looking at a quest of another type first doesn't use
  // up the notice.
  isRaidTold_ = true;
  ShowBelt("event_raid_notice", 2);
}
