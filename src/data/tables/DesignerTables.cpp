/*
 * Registers these tables by name; of the three, ContainerLoader's list has only modelsettings.
 */
#include "data/tables/DesignerTables.h"

namespace {

const TableClass<ModelSettings> models("modelsettings");
const TableClass<GachaAdsMovieSetting> gachaPromotions("gachaadsmoviesetting");
const TableClass<LimitedPvpCharaSettings> limitedPvpVoices("limitedpvpcharasettings");

} // namespace
