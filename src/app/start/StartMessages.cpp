/*
 * Turns the network's dialogs into words told through FirstStart: a message counts as closed at
 * once, a question gets its yes from a task, and a forced reset becomes StartAnew.
 */
#include "app/start/StartMessages.h"

#include "app/start/FirstStart.h"
#include "data/tables/TextTables.h"

std::string StartMessages::SystemText(int entry, const std::string& argument) {
  const std::string text = StringContainerEx::Format(StringContainer::instance(), "system", entry, argument);
  return text.empty() ? NetworkScreens::SystemText(entry, argument) : text; // the table may be missing
}

void StartMessages::OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) {
  start_.Tell(text);
  onClosed();
}

void StartMessages::OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) {
  start_.Tell(text + " → はい");
  // The task runs on FirstStart, so this call returns before the answer is given.
  start_.StartTask(start_.AnswerYes(onAnswer));
}

void StartMessages::ForceReset() {
  start_.StartAnew();
}
