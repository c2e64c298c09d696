/*
 * Logs the content's name, then calls the warning callback before returning, with the generic
 * error code and a text.
 */
#include "game/session/NotYet.h"

#include "data/tables/TextTables.h"
#include "engine/base/Log.h"
#include "records/SvErr.h"

void NotYet(const std::string& content, const engine::Callback<void(int64_t code, const std::string& text)>& warning) {
  engine::LogWarning("game", content + " isn't there yet");
  warning(int64_t(SvErr::Generic), Words("story_caming_soon", 2, content));
}
