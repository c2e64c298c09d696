#pragma once

#include <memory>
#include <string_view>

#include "engine/describe/ReadResult.h"

// Reads the record of a method's reply. That takes the tables of all its parts, which are compiled once for each record
// and not in every file that sends a request: REPLY_READERS in the source file beside the record.
template <class Reply>
engine::ReadResult ReadReply(std::string_view json, std::shared_ptr<Reply>& reply);
