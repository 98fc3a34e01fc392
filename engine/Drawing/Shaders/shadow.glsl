// 2D shadows: shapes accumulate in the frame's alpha, and a filter then colours by it.
#ifdef CASTER
VARYING vec2 uv;
VARYING float tintAlpha;
#endif

#ifdef VERTEX
void vertex() {
#ifdef CASTER
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tintAlpha = Tint.a;
#endif
    gl_Position = project(Position);
}
#else
vec4 fragment() {
#ifdef CASTER
    // A material that casts no shadow has a negative fade.
    if (_Shadow2D_Fade < 0.0) discard;
    float seen = _MainTexAt(uv).a;
    // A letter holds distances in alpha, and its edge is where the alpha is 0.5.
    if (_Shadow2D_Letters > 0.0) seen = smoothstep(0.45, 0.55, seen);
    // Pictures fade by the colour of their material, letters and panels by the colours of their mesh.
    float strength = _Color.a * tintAlpha;
    float shape = seen * alphaOf(_AlphaMapAt(uv)) * alphaOf(_MainTex_AlphaAt(uv)) * strength;
    return vec4(0.0, 0.0, 0.0, shape * (1.0 - _Shadow2D_Fade));
#else
    return _Color;
#endif
}
#endif
