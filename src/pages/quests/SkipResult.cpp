/*
 * Shows what skips have given. SkipResultMessage plays an effect and passes its SkippedStory on to
 * SkipResult, which takes the rewards themselves from RewardManager and lets SkipResultWindow add
 * them up. From there "ToDetail" opens SkipResultDetails with a row for each skip. The order
 * matters in SkipResult: OnPretreat has to fill the window before OnPageStart plays its rows.
 */
#include "pages/quests/SkipResult.h"

#include <algorithm>

#include "cards/growth/GrowCardConditions.h"
#include "cards/growth/GrowLevelCardExpCondition.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "records/methods/Story.h"
#include "records/player/User.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(SkipResultWindow, txt_SkipNum, txt_ExpNum, txt_MoneyNum, go_MoneyNum, go_BossTicket, go_LookUpItem,
                 cmp_ItemIcon, txt_ItemNum, go_Available, lst_DynamicList)
COMPONENT_FIELDS(SkipResult, cmp_Base, go_CloseButton, go_GrowButton, btn_GrowButton, txt_GrowButtonText)
COMPONENT_FIELDS(SkipResultDetailsListItem, txt_Desc, txt_PlayerExpNum, txt_MoneyNum, lst_DynamicList,
                 scrollElementCount)
COMPONENT_FIELDS(SkipResultDetails, lst_DynamicList)

namespace {

std::string Gained(int64_t number) {
  return "+" + std::to_string(number);
}

} // namespace

// The light

void SkipResultMessage::OnPageStart() {
  wait_ = StartTask(DoWait());
  CommonDialog::OnPageStart();
}

engine::Task<> SkipResultMessage::DoWait() {
  co_await PlayFrontEffect("ef_ui_00000_001_001_07", rt_EFAnchor);
  // ToResult changes the page of this same context, so a change that is still going on has to end
  // first.
  co_await engine::Until([] { return !PageManager::instance()->mainContext->isChanging; });
  ToResult();
}

bool SkipResultMessage::OnEvent(PageEvent& ev) {
  if (ev.name != "BLOCKER" && ev.name != "[BACK]") return CommonDialog::OnEvent(ev);
  // The handle is tested so that a second tap is swallowed and doesn't open the result twice.
  if (wait_) ToResult();
  return true;
}

void SkipResultMessage::ToResult() {
  // After a tap DoWait may still be waiting for the effect; stopped, it can't call this again.
  wait_.Stop();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(initEvent()->Take<SkippedStory>());
  PageContextBase& context = *PageManager::instance()->mainContext;
  context.history.Pop(); // nobody comes back to the light
  context.Change("TicketResult", ev.obj());
}

// The whole

void SkipResultWindow::Setup(const proto::SkipStoryReceiveData& result, const SkippedStory& skipped) {
  ReceivedRewards rewards;
  for (const cache::RewardCommonList& skip : result.reward_lists) {
    rewards.Add(skip.rewards);
    // Done for each skip by itself, not for the sum, and without the bonus. Play shows the outcome
    // once the rows are open.
    RewardManager::instance()->CheckConvertExpMoney(UserManager::instance()->status->rank, skip.rewards);
  }
  rewards.Add(result.bonus_rewards);
  // 120 reads "+120", but nothing gained is a plain "0".
  SetText(txt_ExpNum, rewards.exp > 0 ? Gained(rewards.exp) : "0");
  SetText(txt_MoneyNum, rewards.money > 0 ? Gained(rewards.money) : "0");
  const auto story = StoryContainer::Find(skipped.id);
  const bool isBoss = story && story->bossType != BossType::None;
  Show(go_MoneyNum, !isBoss);
  Show(go_BossTicket, isBoss);
  // For a boss the number shown is that of the tickets, otherwise that of the skips: 2 skips at 3
  // tickets each show 6.
  const int32_t each = isBoss ? StoryManager::GetUseBossTicketNum(skipped.id, story->bossType) : 1;
  SetNumber(txt_SkipNum, skipped.count * each);
  QuestDropListItem::Fill(lst_DynamicList, rewards.items, QuestDropListItem::Touch::Long, true);
  ShowLookUpItem(skipped.condition.get());
}

void SkipResultWindow::ShowLookUpItem(const IGrowCardRewardCondition* condition) {
  const bool isShown = condition && std::ranges::count(GrowLevelCardExpCondition::expItemIds,
                                                       condition->NeedReward().id) == 0; // of those any number helps
  Show(go_LookUpItem, isShown);
  if (!isShown) return;
  const cache::RewardSimple& need = condition->NeedReward();
  const int32_t have = condition->HaveRewardNum();
  cmp_ItemIcon->SetRewardIcon(need);
  // A need below 1 is looked at first and takes entry 3. Otherwise IsComplete decides, not a
  // comparison of the two numbers: entry 1 when it is met, entry 2 when it isn't.
  SetText(txt_ItemNum, Words("skipresult_item_num",
                             need.num < 1              ? 3
                             : condition->IsComplete() ? 1
                                                       : 2,
                             have, need.num));
  Show(go_Available, condition->IsComplete());
}

engine::Task<> SkipResultWindow::Play() {
  // The message about converted rewards waits until the rows have opened.
  co_await QuestDropListItem::DoPlayDropListOpen(*lst_DynamicList);
  RewardManager::instance()->ShowConvertExpMoney(false, {});
}

engine::Task<> SkipResult::OnPretreat(PageEvent& ev) {
  // Taken out of the manager, so that a later result can't show these rewards again. Without any,
  // an empty result keeps result_ from being null for Setup and OnEvent.
  result_ = std::exchange(RewardManager::instance()->ticketClearRewards, nullptr);
  if (!result_) result_ = std::make_shared<proto::SkipStoryReceiveData>();
  const auto skipped = ev.Take<SkippedStory>();
  cmp_Base->Setup(*result_, skipped);
  isNew_ = true;
  Hide(go_GrowButton);
  if (StoryId::IsGrow(skipped.id)) SetupGrowButton(skipped.id);
  return {};
}

void SkipResult::OnPageStart() {
  if (std::exchange(isNew_, false)) cmp_Base->StartTask(cmp_Base->Play());
}

// While the series can still be played, the page only closes.
void SkipResult::SetupGrowButton(int32_t story_id) {
  // With plays left, OnPretreat's hiding of the grow button stands and the close button isn't
  // touched.
  if (StoryManager::GetStoryGrowRemainPlayCount(StoryId::BookId(story_id)) > 0) return;
  int32_t next = 0;
  for (const Detail::LargeItem& series : StoryManager::instance()->GetGrowLargeItems()) {
    const int32_t book = StoryId::BookId(series.x, series.llll, series.mm);
    // The first series that is cleared and has plays left wins. If there is none, next stays 0,
    // the book isn't found and the button gets a general text.
    if (next == 0 && series.isClear && StoryManager::GetStoryGrowRemainPlayCount(book) > 0) next = book;
  }
  const auto book = StoryBookContainer::Find(next);
  Hide(go_CloseButton);
  Show(go_GrowButton);
  SetText(txt_GrowButtonText, Words("ticketresult", 12, book ? book->title : Words("content_name", 8)));
  // The event carries an id in the range of stages, not the book's own; 0 stays 0.
  btn_GrowButton->clickEventID = next * StoryId::BookNum;
}

// Nobody comes back to a stage that can't be played any more, nor to what it gave. From other pages than the quests the
// way leads on to these: they don't open above the dialogs.
void SkipResult::OnQuery(PageEvent& ev) {
  if (ev.name != "ToGrow") return;
  PageManager::mainHistory().Forget({"TicketResult", "StoryDetail", "CommonStoryDetail"});
  const bool isFromQuests = PageManager::instance()->mainContext->FindPage("QuestSelectTop");
  ev.SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, !isFromQuests);
}

engine::Task<> SkipResult::OnFinalize(PageEvent&) {
  // A new rank is told only when the page is left, after the rewards.
  UserManager::instance()->ShowRankup({});
  return {};
}

bool SkipResult::OnEvent(PageEvent& ev) {
  if (ev.name != "ToDetail") return Page::OnEvent(ev);
  const PageEvent::Var with = PageEvent::Make();
  // result_ stays with this page, so the details can be opened more than once.
  with->Give(*result_);
  PageManager::instance()->mainContext->Change("TicketResultDetails", with.obj());
  return true;
}

// Skip by skip

void SkipResultDetailsListItem::Show(int32_t number, const ReceivedRewards& rewards) {
  SetText(txt_Desc, Words("skipresult_details", number == 0 ? 1 : 2, number));
  SetText(txt_PlayerExpNum, Gained(rewards.exp));
  SetText(txt_MoneyNum, Gained(rewards.money));
  QuestDropListItem::Fill(lst_DynamicList, rewards.items);
  // With the default of 7, six rows stand still and seven can be scrolled.
  lst_DynamicList->horizontal = int32_t(rewards.items.size()) >= scrollElementCount;
}

engine::Task<> SkipResultDetails::OnInitialize(PageEvent& ev) {
  const auto result = ev.Take<proto::SkipStoryReceiveData>();
  const bool hasBonus = !result.bonus_rewards.empty();
  // With a bonus and two skips there are three entries, shown as numbers 0, 1 and 2. Without a
  // bonus there are two, and index 0 is shown as number 1.
  std::vector<ReceivedRewards> skips(hasBonus ? 1 : 0); // what came besides is the first one
  // AddRow instead of Add: experience and money of the bonus aren't added to the totals, which
  // stay 0 in this entry.
  for (const cache::RewardCommon& bonus : result.bonus_rewards) skips.front().AddRow(bonus);
  for (const cache::RewardCommonList& skip : result.reward_lists) skips.emplace_back().Add(skip.rewards);
  // The rows are filled from a copy held by the callback, which doesn't depend on this function's
  // locals.
  FillList<SkipResultDetailsListItem>(lst_DynamicList, int(skips.size()), this,
                                      [skips, hasBonus](SkipResultDetailsListItem& row, int index) {
                                        row.Show(index + (hasBonus ? 0 : 1), skips[size_t(index)]);
                                      });
  return {};
}
