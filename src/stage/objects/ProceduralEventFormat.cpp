/*
 * Gives the base class the enum of event IDs, through a static object that does it before the
 * first scene.
 */
#include "stage/objects/ProceduralEventFormat.h"

#include "core/events/ProceduralEventFormatBase.h"
#include "engine/objects/World.h"

namespace ProceduralEventFormat {
namespace {

const engine::AtFirstScene named(engine::AtFirstScene::Before, &InitializeID);

} // namespace

void InitializeID() {
  ProceduralEventFormatBase::SetFormatEnumType<ID>();
}

} // namespace ProceduralEventFormat
