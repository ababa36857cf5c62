// A bar of sea glass, lit through the water from above. `kind` is the motif inside each of its cells: 1 sun, 2 scallop,
// 3 leaf, 4 drop; 0 none. `glow` turns it to light.

const float thin = 0.70;  // how much the look bends on its way into the glass

// What shines on it: the bright surface above, the deep below.
vec3 Surroundings(vec3 way) {
  vec3 water = mix(vec3(0.04, 0.10, 0.34), vec3(0.36, 0.80, 0.92), smoothstep(-0.8, 0.75, way.y));
  return mix(water, vec3(1.0, 0.98, 0.90), smoothstep(0.55, 0.9, way.y));
}

// Below 0 inside.
float Motif(vec2 p) {
  float around = length(p);
  if (kind < 1.5) {  // a sun with eight rays
    float ray = abs(fract(atan(p.y, p.x) * 1.2732395 + 0.5) - 0.5) * 0.7853982 * around;
    return min(around - 0.1, max(ray - 0.02, max(around - 0.205, 0.14 - around)));
  }
  if (kind < 2.5) {  // a scallop with its ribs
    vec2 q = p + vec2(0.0, 0.16);
    float angle = atan(q.x, q.y), far = length(q);
    float fan = max(far - 0.32 - 0.022 * abs(cos(angle * 4.0)), (abs(angle) - 0.98) * far);
    float rib = abs(fract(angle * 1.2732395) - 0.5) * 0.7853982 * far;
    return max(fan, min(0.013 - rib, 0.29 - far));
  }
  if (kind < 3.5) {  // a leaf with its vein
    vec2 q = mat2(0.7071, 0.7071, -0.7071, 0.7071) * p;
    return max(length(vec2(abs(q.x) + 0.16, q.y)) - 0.285, 0.012 - abs(q.x));
  }
  float bowl = length(p + vec2(0.0, 0.055)) - 0.135;  // a drop
  float tip = max(abs(p.x) * 0.868 + (p.y - 0.2) * 0.497, -0.02 - p.y);
  return min(bowl, tip);
}

vec4 Surface() {
  vec3 side = normalize(normal), eye = normalize(toEye);
  // The front is a little domed, so that light runs over it.
  vec2 dome = own.xy / reach.xy;
  side = normalize(side + vec3(dome * dome * dome * 0.16, 0.0) * side.z);
  float front = smoothstep(0.6, 0.95, side.z);
  vec3 base = tint.rgb;
  vec3 light = mix(base, vec3(1.0), 0.55), dark = base * mix(vec3(0.30, 0.30, 0.44), base, 0.45);

  // Where the look leaves the bar again.
  vec3 inward = refract(-eye, side, thin);
  vec3 room = (sign(inward) * reach - own) / (inward + vec3(1e-5));
  float way = max(min(room.x, min(room.y, room.z)), 0.0);
  vec3 end = own + inward * way;
  vec2 wall = reach.xy - abs(end.xy);
  float up = end.y / reach.y * 0.5 + 0.5;

  // The longer its way, the deeper the colour; light gathers below and along the edges.
  vec3 body = mix(base, dark, 0.52 * smoothstep(0.15, 0.95, way) * smoothstep(1.25, 0.35, up));
  body = mix(body, light, 0.55 * smoothstep(0.55, 1.05, up));
  float thick = min(reach.y * 2.1, 1.0);  // a thin bar gathers less
  body += light * thick * thick * (0.55 * exp(-(end.y + reach.y) * 4.5) + 0.34 * exp(-min(wall.x, wall.y) * 13.0));
  // Soft veils of light hang in it.
  float veil = sin(end.x * 2.1 + end.y * 3.3 + place.y * 1.7) * sin(end.x * 1.3 - end.y * 4.1 + place.y);
  body += light * 0.10 * veil * front;

  if (kind > 0.5) {
    vec2 inside = own.xy + inward.xy * 0.16 / max(-inward.z, 0.3);
    float length_ = floor(2.0 * reach.x + 0.5);
    vec2 cell = vec2(fract(inside.x + 0.5 * length_) - 0.5, inside.y);
    const float soft = 0.011;
    float shape = smoothstep(soft, -soft, Motif(cell));
    float lip = smoothstep(soft, -soft, Motif(cell + vec2(0.0, 0.022))) - shape;
    body = mix(body, dark, 0.50 * shape * front);
    body += light * 0.6 * max(lip, 0.0) * front;
  }

  // The side that faces away from the sun is darker, and the more of the room it mirrors.
  body *= mix(0.60, 1.08, smoothstep(-0.7, 0.8, dot(turned * side, sun)));
  vec3 mirrored = reflect(-eye, side);
  float gloss = 0.07 + 0.75 * pow(1.0 - max(dot(side, eye), 0.0), 3.0);
  vec3 color = mix(body, Surroundings(turned * mirrored), gloss);

  // Wet light: a line along the upper edge, brightest at the left, and a spark beside it.
  vec3 lamp = normalize(vec3(-reach.x + 0.42, reach.y + 0.75, 1.7) - own);
  color += vec3(1.0, 0.99, 0.94) * 0.9 * smoothstep(0.93, 0.985, dot(mirrored, lamp));
  color += 0.28 * thick * smoothstep(0.35, 0.8, mirrored.y) * side.z;
  color = mix(color, vec3(1.0, 0.96, 0.78), glow);
  return vec4(min(color, 1.0), 1.0) * tint.a;
}
