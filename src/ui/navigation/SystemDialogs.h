#pragma once

#include <string>
#include <vector>

#include "ui/navigation/PageSystemManager.h"

enum class StoryType : int32_t;
namespace cache {
struct RewardCommon;
}
namespace proto {
struct UserStoryInfo;
}

// A message of one text, or of several: the message, then the labels of its buttons. An empty single text is none.
struct DialogMessage {
  std::vector<std::string> lines;

  DialogMessage(const std::string& text) : lines(text.empty() ? 0 : 1, text) {}
  DialogMessage(const char* text) : DialogMessage(std::string(text)) {}
  DialogMessage(std::vector<std::string> texts) : lines(std::move(texts)) {}
};
// What a dialog finds in the event that opens it.
struct DialogContents {
  std::vector<std::string> strings;
  std::vector<int32_t> ints;
  std::vector<engine::Value> objects;
  std::vector<float> floats;
  bool isPreferential = false; // opens without waiting for the loads of others
};

struct RewardDialogFlags {
  bool isPlayerLvMaxWarn = false;
  bool isPombelWarn = true;
  bool isCorrectItem = true;
  bool isGachaBonus = false;
  bool isGetOver = false;
  bool isPresentBoxWarn = false;
};
struct WebDialogFlags {
  bool isReturnTop = false;    // the way back leads to the page that it began with
  bool isDownloadMenu = false; // above the screen of a download
  bool isLocalHTML = false;
  bool enableAccessLocalHTMLDir = false;
};

// What some dialogs are opened with.
struct TicketSkips {
  int32_t storyId = 0;
  int32_t count = 0;
};
struct AddedStories {
  using List = std::vector<std::shared_ptr<proto::UserStoryInfo>>;
  List stories; // of which those of one kind are told
  StoryType type{};
  int32_t category = 0; // of an event: 1 for its stories, 2 for its battles
};
struct CoopBoostEmpty {
  bool isFlood = false;
};
struct GotRewards {
  using List = std::vector<cache::RewardCommon>;
  List rewards;
  std::vector<std::string> captions; // one for each, or none
  RewardDialogFlags flags;
  List used; // what was given for them
};

// Opens the dialogs that every feature uses: messages, questions, rewards, web pages. Each call packs its arguments
// into the event that the dialog's page reads, and turns the event that closes the page into the caller's answer. A
// dialog waits until the one before it is closed. Callbacks may be empty.
class SystemDialogs : public PageSystemManager {
 public:
  using Closed = engine::Callback<void()>;
  using YesNo = engine::Callback<void(bool isYes)>;

  using Message = DialogMessage;
  using Contents = DialogContents;

  PageContextBase* systemTopContext = nullptr; // above all others

  // Any page of the system context, or of the one above it; the callback gets the event that closes it.
  void OpenSystemPage(const std::string& page_name, const PageComplete& on_complete, Contents contents = {});
  void OpenSystemTopPage(const std::string& page_name, const PageComplete& on_complete, Contents contents = {});

  // Messages.
  void OpenSystemMessage(const Message& message, const Closed& on_complete = {}, const engine::Value& title = {},
                         const engine::Value& sub_title = {});
  void OpenSystemRichMessage(const Message& message, const Closed& on_complete = {}, const engine::Value& title = {},
                             const engine::Value& sub_title = {});
  void OpenSystemEditButtonMessage(const Message& lines, const Closed& on_complete = {},
                                   const engine::Value& title = {}, const engine::Value& sub_title = {});
  void OpenSystemRichEditButtonMessage(const Message& lines,
                                       const engine::Callback<void(const std::string& name)>& on_complete = {},
                                       const engine::Value& title = {}, const engine::Value& sub_title = {});
  void OpenSystemMessageBelt(const std::string& message, const PageComplete& on_complete = {});
  void OpenSystemScrollMessage(const std::string& message, const Closed& on_complete = {},
                               const engine::Value& title = {}, const engine::Value& sub_title = {});
  void OpenSystemTopScrollMessage(const std::string& message, const Closed& on_complete = {},
                                  const engine::Value& title = {}, const engine::Value& sub_title = {});
  // With jump_home the game returns home when they are closed.
  void OpenSystemSimpleMessage(const std::string& message, const Closed& on_complete = {}, bool jump_home = false);
  void OpenSystemTopMaintenanceContent(const Closed& on_complete = {}, bool jump_home = false);

  // Questions. The three-way ones answer 1 for yes, 0 for no and -1 for neither.
  void OpenSystemYesNo(const Message& message, const YesNo& on_complete, const engine::Value& title = {},
                       const engine::Value& sub_title = {});
  void OpenSystemRichYesNo(const Message& message, const YesNo& on_complete, const engine::Value& title = {},
                           const engine::Value& sub_title = {});
  void OpenSystemTopYesNo(const std::string& message, const YesNo& on_complete, const engine::Value& title = {},
                          const engine::Value& sub_title = {});
  void OpenSystemScrollYesNo(const Message& lines, const YesNo& on_complete, const engine::Value& title = {},
                             const engine::Value& sub_title = {});
  void OpenSystemYesNoCancel(const Message& message, const engine::Callback<void(int answer)>& on_complete,
                             const engine::Value& title = {}, const engine::Value& sub_title = {});
  void OpenSystemRuneStorageMax(const std::string& message, const engine::Callback<void(int answer)>& on_complete,
                                const engine::Value& title = {});
  void OpenSkipSummary(const std::string& message, const YesNo& on_complete, const engine::Value& title = {});
  void OpenSystemSkipConfirmTicket(int32_t selectStoryId, int32_t useNum, const YesNo& on_complete);
  void OpenAppReview(const std::string& message, const YesNo& on_complete);
  void OpenDeckSaveConfirmation(const YesNo& on_complete);

  // Rewards.
  void OpenSystemItemGet(const std::string& message, int32_t itemId, int32_t num = 0, const Closed& on_complete = {},
                         const engine::Value& title = {}, const engine::Value& sub_title = {},
                         const RewardDialogFlags& flags = {});
  void OpenSystemReward(const std::string& message, const cache::RewardCommon& reward, const Closed& on_complete = {},
                        const engine::Value& title = {}, const engine::Value& sub_title = {},
                        const RewardDialogFlags& flags = {});
  void OpenSystemRewards(const std::string& message, const GotRewards::List& rewards,
                         const std::vector<std::string>& reward_messages, const Closed& on_complete = {},
                         const engine::Value& title = {}, const engine::Value& sub_title = {},
                         const RewardDialogFlags& flags = {});
  // One of these two, whichever fits. The caption stands at each of several rewards.
  void OpenSystemRewardAuto(const std::string& message, const GotRewards::List& rewards, const Closed& on_complete = {},
                            const engine::Value& title = {}, const std::string& caption = "");
  void OpenSystemRewardDetail(const std::string& message, const cache::RewardCommon& reward,
                              const cache::RewardCommon& userReward, const Closed& on_complete = {},
                              const engine::Value& title = {}, const engine::Value& sub_title = {},
                              const RewardDialogFlags& flags = {});

  // Stories, web pages and others.
  void OpenStorySummary(const std::string& message, const Closed& on_complete, const engine::Value& title = {},
                        const engine::Value& sub_title = {});
  void OpenChapterUnlock(const PageComplete& on_complete, const AddedStories::List& addedStory, StoryType storyType,
                         int32_t eventStoryIndex);
  void OpenSystemBrowser(const std::string& title, const std::string& url, const Closed& on_complete = {},
                         const WebDialogFlags& flags = {}, const std::string& html = "");
  void OpenSystemComic(const std::string& url, const Closed& on_complete = {}, const WebDialogFlags& flags = {},
                       const std::string& html = "", const Closed& not_found_page = {});
  void OpenLimitedShopPopup();
  void OpenSystemLevelUp(const Closed& on_complete = {});
  void OpenCommonCoopStaminaGet(const Closed& on_complete = {});
  void OpenCoopBoostEmpty(const Closed& onYes, bool isFlood);
  // Gives the index of the chosen text.
  void OpenPulldownList(const engine::Vector3& world_pos, const std::vector<std::string>& texts, int32_t default_index,
                        const engine::Callback<void(int index)>& cb = {});
  void OpenSystemBattleTeamResetNotice(const std::string& message, const std::string& warning_message = "",
                                       const Closed& on_complete = {}, const engine::Value& title = {});
  void OpenCommonSkillTagDetail(const engine::Value& skillTagData);

  // What follows a dialog. A jump is left out when the page manager has been switched off meanwhile.
  void OpenSystemYesNoWithReconnect(const std::string& message, const Closed& retry_cb, const Closed& no_cb = {},
                                    bool isReset = true, const Closed& change_scene = {});
  void OpenSystemMessageAndChangeSystemReset();
  void OpenSystemMessageAndChangeHomeTop(const std::string& msg);
  void OpenSystemYesNoAndChangePage(const Message& lines, const Closed& yes_func, const Closed& no_func,
                                    bool is_force = false, const engine::Value& title = {},
                                    const engine::Value& sub_title = {});

  COMPONENT(SystemDialogs, PageSystemManager)

 private:
  static void Open(PageContextBase* context, const std::string& page_name, const PageComplete& on_complete,
                   Contents contents, auto... given);
  void ChangeWhileRunning(PageContextBase* context, const std::string& page_name);
  PageComplete ThenHome(const Closed& on_complete, bool jump_home);

  // How a closing event becomes an answer.
  PageComplete Plain(const Closed& on_complete);
  PageComplete IsYes(const YesNo& on_complete);
  PageComplete ThreeWay(const engine::Callback<void(int answer)>& on_complete);
};
