/*
 * Lets the tutorials reach the adventure pages and the download through the TutorialScreens
 * interface. The one object made at the end of the file enters itself as the current
 * implementation. Playing is handed straight on to AdventureTop, while the download is wrapped so
 * that the room's floating parts are away for as long as it runs.
 */
#include "game/tutorials/TutorialScreens.h"
#include "shared/download/DownloadManager.h"
#include "shared/room/RoomTop.h"
#include "shared/story/AdventureTop.h"
#include "ui/navigation/PageManager.h"

namespace {

class TutorialPages final : public TutorialScreens {
 public:
  TutorialPages() { current = this; }

  bool IsPlaying() const override { return AdventureTop::IsPlaying(); }
  void PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) override {
    AdventureTop::PlayAdventure(script_id, on_start, on_end);
  }
  void PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) override {
    AdventureTop::PlayTutorialAdventure(script_id, on_start, on_end);
  }

  // What floats beside things in the room would stand above the download.
  void CheckAndLoadInTutorial(const Loaded& callback) override {
    const engine::Ref<RoomTop> room = PageManager::instance()->mainContext->FindPage<RoomTop>();
    if (room) room->SetPerspectiveUI(false);
    DownloadManager& downloads = *DownloadManager::instance();
    downloads.CheckAndLoadInTutorial({&downloads, [room, callback](bool is_success, bool is_reset) {
                                        // Put back whether the download succeeded or not. The room
                                        // is tested again, as it may be gone when the answer
                                        // comes.
                                        if (room) room->SetPerspectiveUI(true);
                                        return callback(is_success, is_reset);
                                      }});
  }
};

// Being static, it is made without a call from anyone, and its constructor sets current.
TutorialPages entered;

} // namespace
