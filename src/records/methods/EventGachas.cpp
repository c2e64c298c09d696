/*
 * Names the ten event requests whose replies carry fields, so that REPLY_READERS can cover those
 * replies.
 */
#include "records/methods/EventGachas.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetEventGachaBox, ExecuteEventGachaBox, ResetEventGachaBox, GetEventTotalBeatCount,
              GetEventGachaZentorList, ExecuteEventGachaZentor, GetEventWorldStepupCountTop, GetEventCarnivalGacha,
              ExecuteEventCarnivalGacha, GetEventCarnivalGachaLineup)
