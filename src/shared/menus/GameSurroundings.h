#pragma once

#include "ui/navigation/PageSurroundings.h"

// Header, menu, effects and explanations hear of each change of pages here, in their order.
class GameSurroundings : public PageSurroundings {
 public:
  void OnChangeCancel() override;
  void OnNewWay() override;
  void OnBeforeChange(const PageStep& step) override;
  void ClearEffects() override;
  void OnAfterClearMemory(PageContext& context) override;
  void OnPageMade(const std::string& page_name) override;

  bool IsLoadingModels() override;
  bool IsLoadingEffects() override;

  bool IsInTutorial() override;
  bool TakesBackKey() override;

  void DestroyIdleEffects() override;
};
