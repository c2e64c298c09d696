/*
 * Clears camera settings, including the three numbers whose defaults aren't zero.
 */
#include "stage/camera/CameraSettings.h"

void CameraSettings::Reset() {
  *this = {};
  fieldOfView = distance = angleV = 0;
}
