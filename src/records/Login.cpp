/*
 * Compiles ReadReply for the replies of the seven login methods.
 */
#include "records/Login.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetBackupToken, IsBackupRegist, Gatein, Login, Register, GetTitleMenu, GetRefundInfo)
