// Without its colours: something that can't be used yet.
vec4 Look(vec4 color, vec2 place) {
  return vec4(vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), color.a);
}
