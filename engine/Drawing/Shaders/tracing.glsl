// Strokes, bands and dots of letters.
#ifdef TEXTURE
VARYING vec2 uv;
#endif
#ifdef SOFT_EDGE
// The offset from the stroke's centre line, in half widths.
VARYING vec2 offset;
#endif

#ifdef VERTEX
void vertex() {
#ifdef SOFT_EDGE
    offset = Uv4.xy;
#endif
#ifdef TEXTURE
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
    gl_Position = project(Position);
}
#else
vec4 fragment() {
    vec4 c = vec4(_Color.rgb, _Color.a * _Alpha);
#ifdef TEXTURE
    c *= _MainTexAt(uv);
#endif
#ifdef SOFT_EDGE
    // Round ends are polygons, whose sides come this near to the centre.
    const float edge = 0.987;
    float away = length(offset);
    float covered = clamp((edge - away) / max(fwidth(away), 1e-4), 0.0, 1.0);
    c.a *= covered;
    // The edge lies a little deeper, or it would cut a seam into a stroke that crosses it.
    gl_FragDepth = gl_FragCoord.z + (1.0 - covered) * 1e-5;
#endif
    // Strokes write their depth. One that has faded out would otherwise cut its shape out of the strokes that are drawn after it.
    if (c.a <= 0.0) discard;
    return c;
}
#endif
