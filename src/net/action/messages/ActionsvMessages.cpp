/*
 * Joins the common messages and the action server groups into one catalogue, built once on the
 * first call and shared by reference afterwards.
 */
#include "net/action/messages/ActionsvMessages.h"

#include "net/action/messages/ActionsvAssistCardMsgPackGen.h"
#include "net/action/messages/ActionsvGameMsgPackGen.h"
#include "net/action/messages/ActionsvMsgPackGen.h"
#include "net/action/messages/ActionsvMultiMsgPackGen.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"
#include "net/action/messages/ActionsvUserMsgPackGen.h"

const Pelmo::MessageCatalogue& AllActionsvMessages() {
  // A group joins the catalogue only by standing in this list; including its header is not enough.
  // Initialisation of a local static is thread-safe, so first calls may race.
  static const Pelmo::MessageCatalogue messages({CommonMessages, ActionsvMessages, ActionsvGameMessages,
                                                 ActionsvMultiMessages, ActionsvUserMessages, ActionsvPlayerMessages,
                                                 ActionsvCardMessages, ActionsvAssistCardMessages});
  return messages;
}
