/*
 * Passes its object's position and axes to the sound engine in OnFrame.
 */
#include "sound/drav/DravListener.h"

#include "engine/objects/SceneObject.h"
#include "sound/drav/Drav.h"

void DravListener::OnFrame() {
  DRAV::API::dravLayListenerSetTransformation(Object().Position(), Object().Forward(), Object().Up(), true);
}
