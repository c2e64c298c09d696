/*
 * Decides, as the page starts, how the tutorial goes on: straight to the next step, to it after a
 * message, or by a yes/no question in which yes jumps to the download tutorial. No ends in the
 * same step as the message.
 */
#include "pages/start/TutorialSkipPopup.h"

#include <utility>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

void TutorialSkipPopup::OnPageStart() {
  const auto next = [] { TutorialManager::instance()->NextTutorial(); };
  const auto answer = [next](bool isYes) { isYes ? TutorialManager::instance()->SkipGoToDownloadTutorial() : next(); };
  using Lines = std::vector<std::string>;
  PageManager& pages = *PageManager::instance();
  if (GameManager::isCBT()) {
    next();
  } else if (PlayerPrefsWrapper::GetIsFirstTutorial()) {
    pages.OpenSystemMessage(Lines{Words("tutorial_script", 2), Words("tutorial_script", 3)}, {this, next});
  } else {
    pages.OpenSystemYesNo(Lines{Words("tutorial_script", 1), Words("common", 2), Words("common", 3)}, {this, answer});
  }
}
