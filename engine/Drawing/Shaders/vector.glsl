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
    vec4 c = _MainTexAt(uv) * tint;
#ifdef FLAT
    c = vec4(_Color.rgb, _Color.a * c.a);
#endif
    return vec4(c.rgb, c.a * _Alpha);
}
#endif
