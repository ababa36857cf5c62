// The same picture in another colour: turned by _H degrees round the colour circle, with _S times the strength and
// _V times the light.
uniform float _H;
uniform float _S;
uniform float _V;

vec4 Look(vec4 color, vec2 place) {
  // In this space the light is one axis and the colour circle lies across it.
  const mat3 apart = mat3(0.299, 0.596, 0.211, 0.587, -0.274, -0.523, 0.114, -0.322, 0.312);
  const mat3 together = mat3(1.0, 1.0, 1.0, 0.956, -0.272, -1.106, 0.621, -0.647, 1.703);
  float angle = radians(-_H);
  vec3 parts = apart * color.rgb;
  parts.yz = mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * parts.yz * _S;
  return vec4(clamp(together * parts * _V, 0.0, color.a), color.a);
}
