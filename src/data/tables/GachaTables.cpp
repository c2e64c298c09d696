/*
 * Registers two tables under names that ContainerLoader's list has.
 */
#include "data/tables/GachaTables.h"

namespace {

const TableClass<GachaChanceUpContainer> chanceUps("gachachanceup");
const TableClass<GachaClientContainer> gachas("gachaclient");

} // namespace
