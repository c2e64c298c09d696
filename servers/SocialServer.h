#pragma once

#include "Common.h"
#include "servers/http/Http.h"

namespace servers {

// The social server: everything that players do outside of battles.
HttpAnswer AnswerSocial(Common& common, const HttpRequest& request, const Fault& fault);

} // namespace servers
