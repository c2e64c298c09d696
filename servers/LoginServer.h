#pragma once

#include "Common.h"
#include "servers/http/Http.h"

namespace servers {

// The login server: tells clients where everything is and who they are.
HttpAnswer AnswerLogin(Common& common, const HttpRequest& request, const Fault& fault);

// The account service, as far as the login needs it: it gives the key of the cipher.
HttpAnswer AnswerAccounts(Common& common, const HttpRequest& request);

} // namespace servers
