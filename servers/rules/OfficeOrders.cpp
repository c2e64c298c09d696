#include "OfficeOrders.h"

namespace servers {

static const TableClass<OfficeOrderContainer> orders("officeorders");

} // namespace servers
