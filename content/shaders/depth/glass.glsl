// A bar of sea glass, lit through the water from above. `kind` is the motif inside each of its cells: 1 sun, 2 scallop,
// 3 leaf, 4 drop, 5 star; 0 none. `glow` turns it to light.

const float thin = 0.74;  // how much the look bends on its way into the glass

// What shines on it: the bright surface above, the deep below.
vec3 Surroundings(vec3 way) {
  vec3 water = mix(vec3(0.04, 0.10, 0.34), vec3(0.36, 0.80, 0.92), smoothstep(-0.8, 0.75, way.y));
  return mix(water, vec3(1.0, 0.98, 0.90), smoothstep(0.55, 0.9, way.y));
}

float Wedge(vec2 p, float angle) { return abs(p.x) * cos(angle) - p.y * sin(angle); }

// Below 0 inside.
float Motif(vec2 p) {
  if (kind < 1.5) {  // a sun with eight rays
    float angle = atan(p.y, p.x), around = length(p);
    float ray = abs(fract(angle * 1.2732395 + 0.5) - 0.5) * 0.7853982 * around;
    return min(around - 0.098, max(ray - 0.017, max(around - 0.2, 0.135 - around)));
  }
  if (kind < 2.5) {  // a scallop
    vec2 q = p + vec2(0.0, 0.17);
    float angle = atan(q.x, q.y), around = length(q);
    float fan = max(around - 0.33 - 0.018 * abs(cos(angle * 5.2)), (abs(angle) - 0.98) * around);
    float rib = abs(fract(angle * 1.66 + 0.5) - 0.5) * 0.6 * around - 0.010;
    return max(fan, -max(rib * -1.0, around - 0.29) * step(rib, 0.0) - 1.0 * step(0.0, rib));
  }
  if (kind < 3.5) {  // a leaf with its vein
    vec2 q = mat2(0.7071, 0.7071, -0.7071, 0.7071) * p;
    float leaf = length(vec2(abs(q.x) + 0.16, q.y)) - 0.275;
    return max(leaf, 0.011 - abs(q.x));
  }
  if (kind < 4.5) {  // a drop
    float round_ = length(p + vec2(0.0, 0.055)) - 0.135;
    float tip = max(Wedge(p - vec2(0.0, 0.2), -0.52), -0.02 - p.y);
    return min(round_, max(tip, p.y - 0.2));
  }
  float angle = atan(p.x, p.y);  // a star
  float point = abs(fract(angle * 0.7957747 + 0.5) - 0.5) * 1.2566371;
  return length(p) * cos(point - 0.0) + length(p) * sin(point) * 1.376 - 0.205;
}

vec4 Surface() {
  vec3 side = normalize(normal), eye = normalize(toEye);
  // The front is a little domed, so that light runs over it.
  vec2 dome = own.xy / reach.xy;
  side = normalize(side + vec3(dome * dome * dome * 0.16, 0.0) * side.z);
  vec3 base = tint.rgb;
  vec3 light = mix(base, vec3(1.0), 0.5), dark = base * mix(vec3(0.28, 0.30, 0.50), base, 0.45);

  // Where the look leaves the bar again.
  vec3 inward = refract(-eye, side, thin);
  vec3 room = (sign(inward) * reach - own) / (inward + vec3(1e-5));
  float way = max(min(room.x, min(room.y, room.z)), 0.0);
  vec3 end = own + inward * way;
  float up = end.y / reach.y * 0.5 + 0.5;

  vec3 body = mix(dark, base, smoothstep(-0.1, 0.5, up));
  body = mix(body, light, 0.62 * smoothstep(0.45, 1.05, up));
  // Light gathers at the bottom and along the edges.
  vec2 wall = reach.xy - abs(end.xy);
  body += light * (0.42 * exp(-(end.y + reach.y) * 5.0) + 0.30 * exp(-min(wall.x, wall.y) * 16.0));

  if (kind > 0.5) {
    vec2 inside = own.xy + inward.xy * 0.16 / max(-inward.z, 0.3);
    vec2 cell = vec2(fract(inside.x + floor(reach.x + 0.5) * 0.5) - 0.5, inside.y);
    float motif = Motif(cell), soft = 0.012;
    float shape = smoothstep(soft, -soft, motif);
    float lip = smoothstep(soft, -soft, Motif(cell + vec2(0.0, 0.022))) - shape;
    float isFront = smoothstep(0.6, 0.95, side.z);
    body = mix(body, dark, 0.55 * shape * isFront);
    body += light * 0.5 * max(lip, 0.0) * isFront;
  }

  // The side that faces away from the sun is darker, and the more of the room it mirrors.
  vec3 facing = turned * side;
  body *= mix(0.62, 1.08, smoothstep(-0.7, 0.8, dot(facing, sun)));
  vec3 mirrored = reflect(-eye, side);
  float gloss = 0.06 + 0.75 * pow(1.0 - max(dot(side, eye), 0.0), 3.0);
  vec3 color = mix(body, Surroundings(turned * mirrored), gloss);

  // The wet mark: a lamp over the upper left corner.
  vec3 lamp = normalize(vec3(-reach.x + 0.42, reach.y + 0.75, 1.7) - own);
  color += vec3(1.0, 0.99, 0.94) * 0.9 * smoothstep(0.93, 0.985, dot(mirrored, lamp));
  color = mix(color, vec3(1.0, 0.96, 0.78), glow);
  return vec4(min(color, 1.0), 1.0) * tint.a;
}
