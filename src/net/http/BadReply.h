#pragma once

#include <string_view>

#include "net/http/ServerReply.h"

// The error of a reply that can't be read. What is wrong with it is for the log; the player gets one sentence.
ServerError BadReply(int64_t code, std::string_view problem);
