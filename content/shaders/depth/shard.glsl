// A splinter of sea glass: each face shows the light in its colour or mirrors it.
vec4 Surface() {
  vec3 side = normalize(turned * normal), eye = normalize(turned * toEye);
  vec3 base = tint.rgb, light = mix(base, vec3(1.0), 0.3);
  float lit = dot(side, sun) * 0.5 + 0.5;
  vec3 color = mix(base * mix(vec3(0.5), base, 0.4), light * 1.08, lit * lit);
  float mirrored = max(dot(reflect(-eye, side), sun), 0.0);
  color += vec3(1.0, 0.98, 0.9) * (0.75 * pow(mirrored, 10.0) + 0.25 * pow(1.0 - abs(dot(side, eye)), 2.0));
  return vec4(min(color, 1.0), 1.0) * tint.a;
}
