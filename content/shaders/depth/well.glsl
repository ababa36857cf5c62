// The wall behind the blocks: clear deep water, lit from above. Every second column is a little lighter.
vec4 Surface() {
  float up = clamp(own.y / reach.y * 0.5 + 0.5, 0.0, 1.0);
  vec3 color = mix(vec3(0.045, 0.13, 0.33), vec3(0.16, 0.50, 0.72), smoothstep(0.0, 1.0, up));
  color *= 1.0 + 0.10 * step(0.5, fract(place.x * 0.5));
  // Shafts of light lean through it.
  float slant = place.x + (place.y - 10.0) * 0.16;
  float shafts = smoothstep(0.75, 0.0, abs(slant - 1.4)) + 0.8 * smoothstep(0.55, 0.0, abs(slant - 4.3)) +
                 0.6 * smoothstep(0.45, 0.0, abs(slant - 6.6));
  color += vec3(0.30, 0.55, 0.60) * shafts * 0.28 * up * up;
  // The frame throws its shadow on it.
  vec2 wall = reach.xy - abs(own.xy);
  float shade = 1.0 - 0.42 * exp(-wall.x * 2.6) - 0.42 * exp(-(reach.y - own.y) * 2.2) - 0.3 * exp(-wall.y * 3.0);
  return vec4(color * max(shade, 0.3), 1.0) * tint.a;
}
