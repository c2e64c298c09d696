/*
 * Answers without pages: each message or question is logged and its callback runs before the call
 * returns. The scroll variants go through OpenSystemSimpleMessage, AskToGoOn through
 * OpenSystemTopYesNo and OpenSystemReset through ForceReset. These calls are virtual, so
 * overriding a target changes its variants too.
 */
#include "net/NetworkScreens.h"

#include "net/NetworkLog.h"

// Entry 5 with "x" gives "system 5: x", without an argument "system 5".
std::string NetworkScreens::SystemText(int entry, const std::string& argument) {
  return "system " + std::to_string(entry) + (argument.empty() ? "" : ": ") + argument;
}

void NetworkScreens::OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) {
  NetworkLog::LogError(text);
  onClosed();
}
void NetworkScreens::OpenSystemScrollMessage(const std::string& text, const Closed& onClosed) {
  OpenSystemSimpleMessage(text, onClosed);
}
void NetworkScreens::OpenSystemTopScrollMessage(const std::string& text, const Closed& onClosed) {
  OpenSystemSimpleMessage(text, onClosed);
}

void NetworkScreens::OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) {
  NetworkLog::LogError(text + " (answered with no)");
  onAnswer(false);
}
void NetworkScreens::AskToGoOn(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) {
  OpenSystemTopYesNo(text, onAnswer);
}

void NetworkScreens::ForceReset() {
  NetworkLog::LogError("the game would start anew now");
}
void NetworkScreens::OpenSystemReset() {
  ForceReset();
}
