// Vector pictures: colours of the corners times a texture.
VARYING vec2 uv;
VARYING vec4 tint;
#ifdef MASK
VARYING vec2 place;
#endif

#ifdef VERTEX
void vertex() {
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = Tint;
#ifdef MASK
    place = (toWorld(Position).xy - _PosSize.xy) / _PosSize.zw;
#endif
    gl_Position = project(Position);
}
#else
vec4 fragment() {
    vec4 c = _MainTexAt(uv) * tint;
#ifdef HSV
    c.rgb = shiftHsv(c.rgb, _H, _S, _V);
#endif
#ifdef COLOR
    c *= _Color;
#endif
#ifdef FLAT
    c = vec4(_Color.rgb, _Color.a * c.a);
#endif
#ifdef MASK
    c.a *= alphaOf(_MaskTexAt(place)) * inside(place);
#endif
    return vec4(c.rgb, c.a * _Alpha);
}
#endif
