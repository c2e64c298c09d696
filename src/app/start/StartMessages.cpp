#include "app/start/StartMessages.h"

#include "app/start/FirstStart.h"
#include "engine/base/Log.h"

void StartMessages::OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) {
  engine::LogWarning("start", text);
  onClosed();
}

void StartMessages::OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) {
  engine::LogWarning("start", text + " - yes");
  start_.StartTask(start_.AnswerYes(onAnswer));
}

void StartMessages::ForceReset() {
  start_.StartAnew("サーバーの返事がありません");
}
