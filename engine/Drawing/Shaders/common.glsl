// Shared by all sources.

vec3 toHsv(vec3 c) {
    float high = max(c.r, max(c.g, c.b)), low = min(c.r, min(c.g, c.b)), range = high - low;
    if (range < 1e-5) return vec3(0.0, 0.0, high);
    float h = 4.0 + (c.r - c.g) / range;
    if (high == c.r) h = (c.g - c.b) / range;
    else if (high == c.g) h = 2.0 + (c.b - c.r) / range;
    return vec3(fract(h / 6.0), range / high, high);
}

vec3 fromHsv(vec3 c) {
    vec3 k = mod(vec3(5.0, 3.0, 1.0) + c.x * 6.0, 6.0);
    return c.z - c.z * c.y * clamp(min(k, 4.0 - k), 0.0, 1.0);
}

// All three are offsets: 0 changes nothing, the hue wraps.
vec3 shiftHsv(vec3 c, float h, float s, float v) {
    vec3 hsv = toHsv(c);
    return fromHsv(vec3(fract(hsv.x + h), clamp(hsv.y + s, 0.0, 1.0), clamp(hsv.z + v, 0.0, 1.0)));
}

// A second texture gives its alpha, or as a grey picture its brightness.
float alphaOf(vec4 c) { return c.a * max(c.r, max(c.g, c.b)); }

vec4 over(vec4 top, vec4 below) {
    float a = top.a + below.a * (1.0 - top.a);
    return a > 0.0 ? vec4((top.rgb * top.a + below.rgb * below.a * (1.0 - top.a)) / a, a) : vec4(0.0);
}

float inside(vec2 p) { return p.x >= 0.0 && p.y >= 0.0 && p.x <= 1.0 && p.y <= 1.0 ? 1.0 : 0.0; }
