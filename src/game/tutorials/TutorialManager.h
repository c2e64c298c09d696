#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/TutorialTables.h"
#include "engine/base/Hold.h"
#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "net/social/Refused.h"
#include "records/enums/Home.h"
#include "records/enums/Users.h"

namespace cache {
struct EventSubTutorialCache;
}
namespace proto {
struct CompleteEventSubTutorialReceiveData;
struct EventTopCacheInfo;
struct UserTutorialInfo;
} // namespace proto

// Leads new players through the game, step by step, and explains a page when it is first seen. Start-up adds it to the
// main object.
//
// The server knows at which step a player is; the client plays the story of that step. Until its tutorial is complete,
// a content is locked: whoever opens one asks CheckContentLock first. Without the player's data nothing is.
class TutorialManager : public ComponentSingleton<TutorialManager> {
 public:
  using Done = engine::Callback<void()>;

  // Locks

  static bool IsContentLock(TutorialType type);
  static std::string GetContentLockMessage(TutorialType type); // what unlocks it; empty when it isn't locked
  // Tells the player, when asked to. A running tutorial may lead into the content that it teaches: then it isn't
  // locked.
  bool CheckContentLock(TutorialType type, bool message) const;
  static TutorialType GetContentTutorialType(ContentType contentType);

  // Where the player is

  static bool isTutorial();
  static bool IsLeading(); // by a step, its story or an explanation
  static bool isPrologue();
  static bool isPrologueBeforeHome();
  static bool IsCompleteSubTutorial(int32_t sub_tutorial_id); // also where there is no such explanation
  static bool IsUnlockUserExpansion(UserExpansionType userExpansionType);
  // And whether that has been shown on this device.
  static std::pair<bool, bool> GetUnlockUserExpansionFlag(UserExpansionType userExpansionType);
  static bool IsPlayedEventSubTutorial(int32_t event_id);
  static bool IsPlayedEventTopIDSubTutorial(int32_t event_top_id);

  // Steps

  bool isComeback = false;     // the title found a tutorial under way
  bool isSkipTutorial = false; // changes of the step play nothing
  bool isPlayTutorial() const { return isPlayTutorial_; }
  bool isPlaySubTutorial() const { return isPlaySubTutorial_; }
  bool isPlayTutorialAdventure() const;

  void PlayTutorial(TutorialType type, int32_t index);
  // The player skips the story that plays.
  void Skip();
  // The player skips the prologue, up to its download.
  void SkipGoToDownloadTutorial();
  // The step is over; the server leads to the next one.
  void NextTutorial();
  // Fetches what the game needs from here on. Without it the game starts anew.
  void DownloadTutorial(const Done& on_end);

  // Explanations

  static constexpr int32_t FIRST_VIEW_SUB_TUTORIAL_PARAM = -1;

  // Explains a page at the first visit; the callback runs at the end. False, and it runs at once, when there is nothing
  // to explain (any more). While another explanation plays it runs at once, too, and the next visit explains the page.
  bool CheckSubTutorial(std::string_view page_name, int32_t param = FIRST_VIEW_SUB_TUTORIAL_PARAM, const Done& cb = {});
  void PlaySubTutorial(int32_t id, bool is_first, const Done& cb = {});
  engine::Signal<void()> onPlaySubTutorial; // once, just before the next one

  // Of an event, the first time or again. e_cb hears whether the player has now seen it.
  using Seen = engine::Callback<void(bool is_success)>;
  void PlayEventTopTutorial(int32_t eventID, bool isRePlay, const Done& s_cb, const Seen& e_cb, const Refused& w_cb);
  void PlayEventTopTutorial(const proto::EventTopCacheInfo& event, bool isRePlay, const Done& s_cb, const Seen& e_cb,
                            const Refused& w_cb);
  void PlayEventTopTutorialAdventure(const cache::EventSubTutorialCache& info, bool isRePlay, const Done& s_cb,
                                     const Seen& e_cb, const Refused& w_cb);
  static void SendCompleteEventSubTutorial(
      int32_t event_id,
      const engine::Callback<void(std::shared_ptr<proto::CompleteEventSubTutorialReceiveData>)>& success_cb,
      const Refused& warning_cb);

  void OnCreated() override;
  // Called by PlayerDataHooks.
  void OnModifyUserTutorial(const std::shared_ptr<proto::UserTutorialInfo>& data,
                            const std::shared_ptr<proto::UserTutorialInfo>& modify);

  COMPONENT(TutorialManager, ComponentSingleton<TutorialManager>)

 private:
  struct Place {
    TutorialType type{};
    int32_t index = -1;
    explicit operator bool() const { return type != TutorialType::None && index != -1; }
  };

  static Found<TutorialStep> FindStep(TutorialType type, int32_t index);
  static bool IsTimeToPlay();
  engine::Task<> DoPlayTutorial(TutorialType type, int32_t index);
  void OnScriptEnd(bool is_success);
  bool PlayNext();
  void SkipFlow(TutorialType type, int32_t index);
  void StopWaiting();
  template <class Request>
  void LeaveStep(const Done& on_end);
  engine::Task<> DoSkipGoToDownload();
  void UpdateDeck();
  engine::Task<> EndDownload(bool is_next);

  engine::Task<> DoPlaySubTutorial(int32_t id, bool is_first, Done cb);
  engine::Task<> DoCompleteSubTutorial(int32_t id, Done cb);

  bool isPlayTutorial_ = false;
  bool isPlaySubTutorial_ = false;
  Place now_;                   // the step whose story plays
  Place next_;                  // to be played after it
  bool waitsForServer_ = false; // which then leads to the next step
  engine::Hold inputBlock_;     // meanwhile
  engine::Connection refusals_;
  int32_t skipIndex_ = 0; // steps before it pass without their stories

  // What the player has seen while the server is still being told
  std::set<int32_t> seenPages_, seenEvents_;
};
