#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "data/tables/TableAsset.h"

// A table as it lies in a bundle: MessagePack of the name of its class, the names of the stored fields, and the fields.
// It is read back by these names, so tables and programs of neighbouring versions understand each other.
std::string TableToBytes(const TableClassBase& tableClass, TableAsset& table);

// Makes a table that is ready for use, on any thread. Throws std::runtime_error with the reason when the bytes are
// damaged or nobody knows the class; what was made until then may only end on the main thread.
void TableFromBytes(std::string_view bytes, std::unique_ptr<TableAsset>& table);
