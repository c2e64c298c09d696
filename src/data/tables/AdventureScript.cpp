/*
 * Defines the constant that ties the adventure script table type to the name adventurescript.
 */
#include "data/tables/AdventureScript.h"

namespace {

const TableClass<AdventureScript> scripts("adventurescript");

} // namespace
