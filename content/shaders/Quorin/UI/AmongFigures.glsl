// Widgets that stand on the stage among its figures: whoever stands before one hides it.

#property _ParameterVector 0.1 1000 1 0

#include WidgetParts
uniform sampler2D _CameraDepthTexture;
uniform vec4 _ParameterVector; // the camera's near and far, and how far behind the canvas its picture lies

const float ROOM = 0.6; // metres before a figure that are still its own

void main() {
  float near = _ParameterVector.x, far = _ParameterVector.y;
  float seen = texture(_CameraDepthTexture, gl_FragCoord.xy * TargetSize.zw).r * 2.0 - 1.0;
  float distanceThere = 2.0 * near * far / (far + near - seen * (far - near));
  float ownDistance = onCanvas.z / _ParameterVector.z * far;
  result = WidgetColor();
  result.a *= step(ownDistance - ROOM, distanceThere);
}
