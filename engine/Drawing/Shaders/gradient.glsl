// Meshes whose corners name a row of a gradient table. The second channel holds (kind, row), where -1 is solid, 0 along x and 1 by
// distance. With the first channel alone, that one holds (place, row); with neither, the corners have their own colours.
VARYING vec4 tint;
VARYING vec2 at;
flat VARYING vec2 kind;

#ifdef VERTEX
void vertex() {
    tint = Tint;
    at = Uv.xy;
    // A channel that the mesh lacks reads as (0, 0, 0, 1).
    bool first = Uv.w < 0.5, second = Uv2.w < 0.5;
    kind = vec2(-2.0, 0.0);
    if (second) kind = Uv2.xy;
    else if (first) kind = vec2(0.0, Uv.y);
    gl_Position = project(Position);
}
#else
vec4 fragment() {
    if (kind.x < -1.5) return tint * _Color;
    float t = at.x;
    if (kind.x < -0.5) t = 0.0;
    else if (kind.x > 0.5) t = length(at);
    vec2 size = _GradientColor_Size.xy;
    vec2 p = vec2((clamp(t, 0.0, 1.0) * (size.x - 1.0) + 0.5) / size.x, (kind.y + 0.5) / size.y);
    return _GradientColorAt(p) * tint * _Color;
}
#endif
