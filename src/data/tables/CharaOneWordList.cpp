/*
 * Constructs a TableClass constant, with its name, for each grouped table.
 */
#include "data/tables/CharaOneWordList.h"

namespace {

const TableClass<CharaOneWordList> oneWords("charaonewordlist");
const TableClass<RoomReactionList> roomReactions("roomreactionlist");

} // namespace
