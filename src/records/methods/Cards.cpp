/*
 * Hands REPLY_READERS the two card calls whose reply has fields.
 */
#include "records/methods/Cards.h"

#include "records/ReplyReaders.h"

REPLY_READERS(PowerupCard, DisassembleRune)
