#pragma once

#include <string>

#include "servers/Common.h"
#include "servers/http/Http.h"

namespace servers {

// The game's own web pages, which its menus open: "help/" is help.html in the folder, which only holds
// what the page says. Of "gacha/12/" the page is that of all gachas, which tells the odds of this one.
HttpAnswer AnswerPage(Common& common, const std::string& folder, const std::string& path, const HttpRequest& request);

} // namespace servers
