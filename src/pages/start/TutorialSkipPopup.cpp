#include "pages/start/TutorialSkipPopup.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

void TutorialSkipPopup::OnPageStart() {
  const auto words = [](const char* group, int32_t id) {
    return StringContainerEx::Get(StringContainer::instance(), group, id);
  };
  const auto next = [] { TutorialManager::instance()->NextTutorial({}); };
  const auto answer = [next](bool isYes) { isYes ? TutorialManager::instance()->SkipGoToDownloadTutorial() : next(); };
  using Lines = std::vector<std::string>;
  PageManager& pages = *PageManager::instance();
  if (GameManager::isCBT()) {
    next();
  } else if (PlayerPrefsWrapper::GetIsFirstTutorial()) {
    pages.OpenSystemMessage(Lines{words("tutorial_script", 2), words("tutorial_script", 3)}, {this, next});
  } else {
    pages.OpenSystemYesNo(Lines{words("tutorial_script", 1), words("common", 2), words("common", 3)}, {this, answer});
  }
}
