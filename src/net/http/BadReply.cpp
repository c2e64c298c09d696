/*
 * Logs what is wrong with a reply and returns the caller's code with a general sentence from the
 * system texts.
 */
#include "net/http/BadReply.h"

#include "engine/base/Log.h"
#include "net/NetworkScreens.h"

ServerError BadReply(int64_t code, std::string_view problem) {
  constexpr int unreadableText = 19;
  engine::LogError("network", "a reply can't be read: " + std::string(problem));
  return {code, NetworkScreens::Current().SystemText(unreadableText, "")};
}
