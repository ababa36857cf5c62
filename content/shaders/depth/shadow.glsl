// What a bar of glass throws on the wall behind it: a soft shadow with its colour in it. `kind` is how soft.
vec4 Surface() {
  vec2 beyond = abs(own.xy) - reach.xy + kind + 0.26;
  float away = length(max(beyond, 0.0)) - 0.26;
  float shade = smoothstep(kind, -kind, away);
  return vec4(tint.rgb * 0.16, 1.0) * (0.62 * shade * tint.a);
}
