/*
 * Opens the game's dialogs and turns the event that ends each one into a plain answer. The methods
 * pack texts, numbers and objects into Contents and pass them with a page name and a completion to
 * Open, which fills an event and asks a context for the change. Plain, IsYes, ThreeWay and
 * ThenHome make completions that read the closing event's name or ignore it. Entries in the lists
 * carry no names, so their order has to stay as the pages expect it.
 */
#include "ui/navigation/SystemDialogs.h"

#include "data/tables/TextTables.h"
#include "engine/base/Log.h"
#include "engine/text/Utf.h"
#include "records/data/Common.h"
#include "records/enums/Shops.h"

// Where the context is null, nothing opens and on_complete isn't called, so a caller can't count
// on an answer. Values in given, such as GotRewards, go into the event whole, one Give for each;
// without any, the fold does nothing.
void SystemDialogs::Open(PageContextBase* context, const std::string& page_name, const PageComplete& on_complete,
                         Contents contents, auto... given) {
  if (!context) return;
  // Read before the strings move into the event below. The log shows just this first one, and an
  // empty text for a dialog without strings.
  const std::string text = contents.strings.empty() ? "" : contents.strings[0];
  engine::LogInfo("pages", page_name + ": " + engine::CutText(text, 200));
  const PageEvent::Var held = PageEvent::Make();
  held->strings.SetArray(std::move(contents.strings));
  held->ints.SetArray(std::move(contents.ints));
  held->floats.SetArray(std::move(contents.floats));
  held->objects.SetArray(std::move(contents.objects));
  (held->Give(std::move(given)), ...);
  if (contents.isPreferential) held->SetChangeControlFlag(PageEvent::ChangeControlType::Preferential, true);
  context->Change(page_name, held.obj(), on_complete);
}

void SystemDialogs::OpenSystemPage(const std::string& page_name, const PageComplete& on_complete, Contents contents) {
  Open(systemContext, page_name, on_complete, std::move(contents));
}

void SystemDialogs::OpenSystemTopPage(const std::string& page_name, const PageComplete& on_complete,
                                      Contents contents) {
  Open(systemTopContext, page_name, on_complete, std::move(contents));
}

// Answers. A dialog with a completion waits for the one before it.

PageComplete SystemDialogs::Plain(const Closed& on_complete) {
  // Whatever event closes the dialog counts; its name is dropped.
  return {this, [on_complete](PageEvent&) { on_complete(); }};
}

PageComplete SystemDialogs::IsYes(const YesNo& on_complete) {
  // Only "[YES]" counts as yes: a dialog closed in another way answers false, the same as "[NO]".
  return {this, [on_complete](PageEvent& ev) { on_complete(ev.name == "[YES]"); }};
}

PageComplete SystemDialogs::ThreeWay(const engine::Callback<void(int answer)>& on_complete) {
  // "[YES]" gives 1, "[NO]" gives 0 and another name, such as "[BACK]", gives -1, so a caller can
  // tell a refusal from leaving without an answer.
  return {this, [on_complete](PageEvent& ev) { on_complete(ev.name == "[YES]" ? 1 : ev.name == "[NO]" ? 0 : -1); }};
}

PageComplete SystemDialogs::ThenHome(const Closed& on_complete, bool jump_home) {
  // The caller's completion runs before the change, so what it sets is in place by then.
  // mainContext is read when the dialog closes, not when it opens, and the closing event is handed
  // on to the change.
  return {this, [this, on_complete, jump_home](PageEvent& ev) {
            on_complete();
            if (jump_home && mainContext) mainContext->Change("HomeTop", &ev);
          }};
}

// Messages.

void SystemDialogs::OpenSystemMessage(const Message& message, const Closed& on_complete, const engine::Value& title,
                                      const engine::Value& sub_title) {
  // Both titles keep their places in objects even when they are null, so the sub-title is at index
  // 1 either way.
  OpenSystemPage("SystemMessage", Plain(on_complete), {.strings = message.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemRichMessage(const Message& message, const Closed& on_complete, const engine::Value& title,
                                          const engine::Value& sub_title) {
  OpenSystemPage("SystemRichMessage", Plain(on_complete), {.strings = message.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemEditButtonMessage(const Message& lines, const Closed& on_complete,
                                                const engine::Value& title, const engine::Value& sub_title) {
  OpenSystemPage("SystemEditButtonMessage", Plain(on_complete),
                 {.strings = lines.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemRichEditButtonMessage(const Message& lines,
                                                    const engine::Callback<void(const std::string& name)>& on_complete,
                                                    const engine::Value& title, const engine::Value& sub_title) {
  // The closing event's name goes to the caller as it is, so its meaning is settled between caller
  // and page.
  OpenSystemPage("SystemRichEditButtonMessage", {this, [on_complete](PageEvent& ev) { on_complete(ev.name); }},
                 {.strings = lines.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemMessageBelt(const std::string& message, const PageComplete& on_complete) {
  // It comes and goes whatever loads: what tells of a failed load waits for it.
  OpenSystemPage("SystemMessageBelt", on_complete, {.strings = Message(message).lines, .isPreferential = true});
}

void SystemDialogs::OpenSystemScrollMessage(const std::string& message, const Closed& on_complete,
                                            const engine::Value& title, const engine::Value& sub_title) {
  // OpenSystemScrollYesNo opens this same page and differs only in how it reads the end, so a
  // change to the page touches both.
  OpenSystemPage("SystemScrollMessage", Plain(on_complete),
                 {.strings = Message(message).lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemTopScrollMessage(const std::string& message, const Closed& on_complete,
                                               const engine::Value& title, const engine::Value& sub_title) {
  OpenSystemTopPage("SystemTopScrollMessage", Plain(on_complete),
                    {.strings = Message(message).lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemSimpleMessage(const std::string& message, const Closed& on_complete, bool jump_home) {
  // Unlike OpenSystemMessage this goes to systemTopContext, and with jump_home the main context
  // changes to HomeTop once on_complete has run.
  OpenSystemTopPage("SystemSimpleMessage", ThenHome(on_complete, jump_home), {.strings = Message(message).lines});
}

void SystemDialogs::OpenSystemTopMaintenanceContent(const Closed& on_complete, bool jump_home) {
  OpenSystemTopPage("SystemTopMaintenanceContent", ThenHome(on_complete, jump_home));
}

// Questions.

void SystemDialogs::OpenSystemYesNo(const Message& message, const YesNo& on_complete, const engine::Value& title,
                                    const engine::Value& sub_title) {
  OpenSystemPage("SystemYesNo", IsYes(on_complete), {.strings = message.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemRichYesNo(const Message& message, const YesNo& on_complete, const engine::Value& title,
                                        const engine::Value& sub_title) {
  OpenSystemPage("SystemRichYesNo", IsYes(on_complete), {.strings = message.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemTopYesNo(const std::string& message, const YesNo& on_complete, const engine::Value& title,
                                       const engine::Value& sub_title) {
  OpenSystemTopPage("SystemTopYesNo", IsYes(on_complete),
                    {.strings = Message(message).lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemScrollYesNo(const Message& lines, const YesNo& on_complete, const engine::Value& title,
                                          const engine::Value& sub_title) {
  OpenSystemPage("SystemScrollMessage", IsYes(on_complete), {.strings = lines.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemYesNoCancel(const Message& message, const engine::Callback<void(int answer)>& on_complete,
                                          const engine::Value& title, const engine::Value& sub_title) {
  OpenSystemPage("SystemYesNoCancel", ThreeWay(on_complete), {.strings = message.lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenSystemRuneStorageMax(const std::string& message,
                                             const engine::Callback<void(int answer)>& on_complete,
                                             const engine::Value& title) {
  // Only the title is passed, so objects has one entry here instead of two.
  OpenSystemPage("SystemRuneStorageMax", ThreeWay(on_complete),
                 {.strings = Message(message).lines, .objects = {title}});
}

void SystemDialogs::OpenSkipSummary(const std::string& message, const YesNo& on_complete, const engine::Value& title) {
  OpenSystemPage("SkipSummary", IsYes(on_complete), {.strings = Message(message).lines, .objects = {title}});
}

void SystemDialogs::OpenSystemSkipConfirmTicket(int32_t selectStoryId, int32_t useNum, const YesNo& on_complete) {
  // The two numbers travel as a TicketSkips rather than in ints, so they don't depend on a place
  // in a list.
  Open(systemContext, "SystemSkipConfirmTicket", IsYes(on_complete), {}, TicketSkips{selectStoryId, useNum});
}

void SystemDialogs::OpenAppReview(const std::string& message, const YesNo& on_complete) {
  OpenSystemPage("CommonAppReview", IsYes(on_complete), {.strings = Message(message).lines});
}

void SystemDialogs::OpenDeckSaveConfirmation(const YesNo& on_complete) {
  OpenSystemPage("DeckSaveConfirmation", IsYes(on_complete));
}

// Rewards. Their message has its place also when it is empty.

void SystemDialogs::OpenSystemItemGet(const std::string& message, int32_t itemId, int32_t num,
                                      const Closed& on_complete, const engine::Value& title,
                                      const engine::Value& sub_title, const RewardDialogFlags& flags) {
  // An item becomes a RewardCommon of type Item and takes the same way as a single reward, so both
  // show the same page.
  OpenSystemReward(message, {.type = RewardType::Item, .id = itemId, .num = num}, on_complete, title, sub_title, flags);
}

void SystemDialogs::OpenSystemReward(const std::string& message, const cache::RewardCommon& reward,
                                     const Closed& on_complete, const engine::Value& title,
                                     const engine::Value& sub_title, const RewardDialogFlags& flags) {
  // The message goes in as it is, without Message, so strings has one entry even for an empty
  // text.
  Open(systemContext, "SystemItemGet", Plain(on_complete), {.strings = {message}, .objects = {title, sub_title}},
       GotRewards{.rewards = {reward}, .flags = flags});
}

void SystemDialogs::OpenSystemRewards(const std::string& message, const GotRewards::List& rewards,
                                      const std::vector<std::string>& reward_messages, const Closed& on_complete,
                                      const engine::Value& title, const engine::Value& sub_title,
                                      const RewardDialogFlags& flags) {
  Open(systemContext, "SystemItemsGet", Plain(on_complete), {.strings = {message}, .objects = {title, sub_title}},
       GotRewards{.rewards = rewards, .captions = reward_messages, .flags = flags});
}

void SystemDialogs::OpenSystemRewardAuto(const std::string& message, const GotRewards::List& rewards,
                                         const Closed& on_complete, const engine::Value& title,
                                         const std::string& caption) {
  // A single reward gets the dialog for one, and the caption isn't passed on to it. An empty list
  // isn't sorted out here and goes on to the dialog for several.
  if (rewards.size() == 1) return OpenSystemReward(message, rewards[0], on_complete, title);
  // Each reward gets the same caption: three rewards make a vector of three copies, while an empty
  // caption makes an empty vector.
  OpenSystemRewards(message, rewards, std::vector(caption.empty() ? 0 : rewards.size(), caption), on_complete, title);
}

void SystemDialogs::OpenSystemRewardDetail(const std::string& message, const cache::RewardCommon& reward,
                                           const cache::RewardCommon& userReward, const Closed& on_complete,
                                           const engine::Value& title, const engine::Value& sub_title,
                                           const RewardDialogFlags& flags) {
  // The two rewards are kept apart: reward is the one entry of rewards, userReward goes into used.
  Open(systemContext, "SystemItemGetDetail", Plain(on_complete), {.strings = {message}, .objects = {title, sub_title}},
       GotRewards{.rewards = {reward}, .flags = flags, .used = {userReward}});
}

// Stories, web pages and others.

void SystemDialogs::OpenStorySummary(const std::string& message, const Closed& on_complete, const engine::Value& title,
                                     const engine::Value& sub_title) {
  OpenSystemPage("StorySummary", Plain(on_complete),
                 {.strings = Message(message).lines, .objects = {title, sub_title}});
}

void SystemDialogs::OpenChapterUnlock(const PageComplete& on_complete, const AddedStories::List& addedStory,
                                      StoryType storyType, int32_t eventStoryIndex) {
  Open(systemContext, "CommonStoryChapterUnlock", on_complete, {},
       AddedStories{addedStory, storyType, eventStoryIndex});
}

void SystemDialogs::OpenSystemBrowser(const std::string& title, const std::string& url, const Closed& on_complete,
                                      const WebDialogFlags& flags, const std::string& html) {
  // isDownloadMenu counts twice: the page gets it as the fourth object, and it makes the change
  // preferential.
  OpenSystemPage("SystemBrowser", Plain(on_complete),
                 {.objects = {title, url, flags.isReturnTop, flags.isDownloadMenu, html, flags.isLocalHTML},
                  .isPreferential = flags.isDownloadMenu});
}

void SystemDialogs::OpenSystemComic(const std::string& url, const Closed& on_complete, const WebDialogFlags& flags,
                                    const std::string& html, const Closed& not_found_page) {
  // The order differs from the browser's: there is no title, so url comes first. not_found_page
  // travels to the page as an object, while on_complete is called from the completion.
  OpenSystemPage(
      "SystemComic", Plain(on_complete),
      {.objects = {url, flags.isDownloadMenu, html, flags.isLocalHTML, flags.enableAccessLocalHTMLDir, not_found_page},
       .isPreferential = flags.isDownloadMenu});
}

void SystemDialogs::OpenLimitedShopPopup() {
  // This goes to the context directly instead of through Open, so Open's log line is missing and
  // no completion is passed.
  if (systemContext) systemContext->Change("LimitedShopPopup");
}

void SystemDialogs::OpenSystemLevelUp(const Closed& on_complete) {
  OpenSystemPage("CommonLevelUp", Plain(on_complete));
}

void SystemDialogs::OpenCommonCoopStaminaGet(const Closed& on_complete) {
  OpenSystemPage("CommonCoopStaminaGet", Plain(on_complete));
}

void SystemDialogs::OpenCoopBoostEmpty(const Closed& onYes, bool isFlood) {
  const auto closed = [this, onYes](PageEvent& ev) {
    // There are three ends: "[YES]" runs onYes, "[NO]" sends the main context a "ToMoneyShortCut"
    // event with COOP_PLAY as its number, and another name does neither.
    if (ev.name == "[YES]") return onYes();
    if (ev.name != "[NO]" || !mainContext) return;
    const PageEvent::Var shortCut = PageEvent::Make(nullptr, "ToMoneyShortCut");
    shortCut->ints.Add(int32_t(MoneyShortcutTarget::COOP_PLAY));
    mainContext->OnReceive(*shortCut.obj());
  };
  Open(systemContext, "QuestMultInformation", {this, closed}, {}, CoopBoostEmpty{isFlood});
}

void SystemDialogs::OpenPulldownList(const engine::Vector3& world_pos, const std::vector<std::string>& texts,
                                     int32_t default_index, const engine::Callback<void(int index)>& cb) {
  // ints holds the entry chosen at first, floats the position as x, y, z. The answer is the id of
  // whatever event closes the list; its name isn't looked at.
  OpenSystemPage("CommonPulldownList", {this, [cb](PageEvent& ev) { cb(ev.id); }},
                 {.strings = texts, .ints = {default_index}, .floats = {world_pos.x, world_pos.y, world_pos.z}});
}

void SystemDialogs::OpenSystemBattleTeamResetNotice(const std::string& message, const std::string& warning_message,
                                                    const Closed& on_complete, const engine::Value& title) {
  // Both texts are put in whatever they hold, so the warning stays at index 1 when the message is
  // empty.
  OpenSystemPage("SystemBattleTeamResetNotice", Plain(on_complete),
                 {.strings = {message, warning_message}, .objects = {title}});
}

void SystemDialogs::OpenCommonSkillTagDetail(const engine::Value& skillTagData) {
  // With a null value nothing opens. The completion is empty, so nobody hears of the end.
  if (!skillTagData.IsNull()) OpenSystemPage("CommonSkillTagDetail", {}, {.objects = {skillTagData}});
}

// What follows a dialog.

void SystemDialogs::ChangeWhileRunning(PageContextBase* context, const std::string& page_name) {
  // Answers come late: by then this component may have stopped, and then the page stays as it is.
  if (IsRunning() && context) context->Change(page_name);
}

void SystemDialogs::OpenSystemYesNoWithReconnect(const std::string& message, const Closed& retry_cb,
                                                 const Closed& no_cb, bool isReset, const Closed& change_scene) {
  // The callbacks are copied, since the references may end before the answer comes. Yes runs
  // retry_cb alone; no runs no_cb first and then either the reset or change_scene. Of these only
  // the reset depends on IsRunning.
  OpenSystemYesNo(message, {this, [=, this](bool isYes) {
                              if (isYes) return retry_cb();
                              no_cb();
                              isReset ? ChangeWhileRunning(systemContext, "SystemReset") : change_scene();
                            }});
}

void SystemDialogs::OpenSystemMessageAndChangeSystemReset() {
  constexpr int32_t restartText = 5;
  // The reset starts from the completion, so the message has closed first; systemContext is read
  // at that time.
  OpenSystemSimpleMessage(Words("system", restartText),
                          {this, [this] { ChangeWhileRunning(systemContext, "SystemReset"); }});
}

void SystemDialogs::OpenSystemMessageAndChangeHomeTop(const std::string& msg) {
  OpenSystemMessage(msg, {this, [this] { ChangeWhileRunning(mainContext, "HomeTop"); }});
}

void SystemDialogs::OpenSystemYesNoAndChangePage(const Message& lines, const Closed& yes_func, const Closed& no_func,
                                                 bool is_force, const engine::Value& title,
                                                 const engine::Value& sub_title) {
  OpenSystemYesNo(lines,
                  {this,
                   [=, this](bool isYes) {
                     // Without is_force an answer that comes after this component has stopped is
                     // dropped, and neither callback runs. With it, the callbacks have to cope
                     // with that state.
                     if (is_force || IsRunning()) isYes ? yes_func() : no_func();
                   }},
                  title, sub_title);
}
