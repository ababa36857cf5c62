// A band of light that runs over the picture: at 0 it is still before it, at 1 it has passed.
uniform float _percent;
uniform float _angle;  // degrees; 0 is an upright band
uniform float _width;  // in tenths of the picture
uniform vec4 _shineColor;

vec4 Look(vec4 color, vec2 place) {
  vec2 across = vec2(cos(radians(_angle)), sin(radians(_angle)));
  float reach = (abs(across.x) + abs(across.y)) * 0.5;
  float half_ = max(_width * 0.05, 0.001);
  float middle = mix(-reach - half_, reach + half_, _percent);
  float light = smoothstep(half_, 0.0, abs(dot(place - 0.5, across) - middle));
  return color + vec4(_shineColor.rgb * _shineColor.a * light * color.a, 0.0);
}
