// Mother of pearl: warm white with a breath of all colours.
vec4 Surface() {
  vec3 side = normalize(turned * normal), eye = normalize(turned * toEye);
  float faces = max(dot(side, eye), 0.0);
  float light = smoothstep(-0.9, 0.9, dot(side, sun));
  vec3 color = mix(vec3(0.78, 0.64, 0.47), vec3(1.0, 0.98, 0.93), light);
  vec3 shimmer = 0.5 + 0.5 * cos(6.2832 * (place.y * 0.13 + place.x * 0.07 + faces * 0.9 + vec3(0.0, 0.33, 0.67)));
  color += (shimmer - 0.5) * 0.07;
  color += 0.5 * pow(max(dot(reflect(-eye, side), sun), 0.0), 24.0);
  return vec4(min(color, 1.0), 1.0) * tint.a;
}
