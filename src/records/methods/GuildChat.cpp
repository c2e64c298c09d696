/*
 * Names the seven guild chat and support requests whose replies have fields.
 */
#include "records/methods/GuildChat.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetGuildOfficeWorkSupportList, SupportGuildOfficeWork, SubmitGuildChat, GetGuildChatList, ReportGuildChat,
              SubmitInstantGuildChat, GetInstantGuildChatList)
