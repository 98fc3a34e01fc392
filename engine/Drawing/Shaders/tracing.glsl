// Strokes, bands and dots of letters.
#ifdef TEXTURE
VARYING vec2 uv;
#endif

#ifdef VERTEX
void vertex() {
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
    return c;
}
#endif
