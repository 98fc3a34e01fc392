// Pictures on quads and other meshes.
VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void vertex() {
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = Tint;
    gl_Position = project(Position);
}
#else
vec4 fragment() {
    vec4 c = _MainTexAt(uv);
#ifdef COLOR
    c *= _Color;
#endif
    return c;
}
#endif
