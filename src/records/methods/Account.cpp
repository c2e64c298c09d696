/*
 * Hands REPLY_READERS the calls of this group whose reply has at least one field.
 */
#include "records/methods/Account.h"

#include "records/ReplyReaders.h"

REPLY_READERS(Connect, CreateAccount, GetGavrinPeople, GetOnceDiffResultAll, ShowPushOption, CreateUser, GetUser,
              HealStaminaPayPoint, GetUserProfile, SearchUser, WebRequest)
