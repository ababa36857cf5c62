// Only the first part along the picture or the line.
uniform float _FillAmount;

vec4 Look(vec4 color, vec2 place) {
  return place.x < _FillAmount ? color : vec4(0.0);
}
