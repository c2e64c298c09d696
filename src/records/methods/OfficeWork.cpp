/*
 * Hands REPLY_READERS the five office calls whose replies have fields.
 */
#include "records/methods/OfficeWork.h"

#include "records/ReplyReaders.h"

REPLY_READERS(ReceiveOfficeRoomStamina, GetOfficeWorkOrderList, ResetOfficeWorkOrder, FinishOfficeWork,
              GetOfficeWorkProgressLog)
