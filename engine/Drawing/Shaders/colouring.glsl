// What a child paints, and the zone that it paints in. Masks are coverage, or with VECTOR_ON distances with the edge at 0.5.
VARYING vec2 uv;
#ifdef MASKED
VARYING vec2 maskUv;
#endif

#ifdef VERTEX
void vertex() {
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef MASKED
    maskUv = (Uv2.xy - _OffsetSize.xy) / _OffsetSize.zw;
#endif
    gl_Position = project(Position);
}
#else

vec4 coverage(vec4 m) {
#if defined(VECTOR_ON) || defined(VECTOR_AA)
#ifdef ZONE
    vec4 soft = vec4(max(_AA_Size, 1e-3));
#else
    vec4 soft = max(fwidth(m), vec4(1e-3));
#endif
    return clamp((m - 0.5) / soft, 0.0, 1.0);
#else
    return m;
#endif
}

vec4 fragment() {
#ifdef MASKED
    vec4 c = _MainTexAt(uv) * _Color;
    c.a *= coverage(_MaskTexAt(maskUv)).g * inside(maskUv);
#endif
#ifdef FILLING
    vec4 painting = _PaintingTexAt(uv);
    painting.a *= _PaintingAlpha;
    vec4 c = over(painting, vec4(_ColorR.rgb, _ColorR.a * coverage(_MainTexAt(uv)).r * _FillingAlpha));
    c.a *= _Color.a;
#endif
#ifdef ZONE
    // The baked picture is composed in the same way: dashes lie over the contour, and that over the area.
    vec4 m = coverage(_MainTexAt(uv)) * step(vec4(1.0 / 255.0), vec4(_ColorR.a, _ColorG.a, _ColorB.a, _ColorA.a));
    vec4 base = m.r >= m.g ? _ColorR : _ColorG;
    vec4 c;
    if (m.a > 0.0) {
        vec4 i = vec4(mix(_ColorB.rgb, _ColorA.rgb, m.a), mix(m.b, _ColorA.a, m.a));
        c = mix(base, i, i.a);
    }
    else if (m.b > 0.0) c = mix(base, _ColorB, m.b);
    else if (m.r > 0.0) c = _ColorR;
    else c = vec4(_ColorG.rgb, m.g * _ColorG.a);
    c *= _Color;
#endif
    return c;
}
#endif
