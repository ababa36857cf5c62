// The groove in the frame's foot, where the next row waits: deep blue, dark under its upper edge.
vec4 Surface() {
  float under = smoothstep(0.0, 0.3, reach.y - own.y);
  return vec4(mix(vec3(0.02, 0.08, 0.22), vec3(0.07, 0.20, 0.42), under), 1.0) * tint.a;
}
