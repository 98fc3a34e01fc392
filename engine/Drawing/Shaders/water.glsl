// Water in tubes and as drops. The distance along the pipe runs from 0 to 1; the front is soft.
VARYING vec2 uv;
VARYING float along;
VARYING vec2 corner;

#ifdef VERTEX
// The picture lies in the world, so it runs on across drops and pipes. At a tiling of 1/20 it repeats every 240 units.
vec2 waterUv() { return toWorld(vec3(Position.xy, 0.0)).xy / 12.0 * _WaterTex_ST.xy + _WaterTex_ST.zw; }

#ifdef TUBE
void vertex() {
    uv = waterUv();
    corner = vec2(Uv.x * 2.0 - 1.0, 0.0);
    // Decoded here: packed channels do not interpolate.
    along = dot(Tint.rgb, vec3(1.0, 1.0 / 255.0, 1.0 / 65025.0));
    float swelling = 0.0;
#ifdef PARTIALLY_FILLED
    // The tube bulges where the front passes.
    float nearFront = clamp(1.0 - abs(_FillAmount - along) / max(_FillFade, 1e-4), 0.0, 1.0);
    swelling = mix(_InflateEnd0, _InflateEnd1, along) * _InflationScale * nearFront;
#endif
    gl_Position = project(Position + vec3(Uv3.xy * swelling, 0.0));
}
#else
void vertex() {
    uv = waterUv();
    corner = Uv.xy * 2.0 - 1.0;
    along = Position.z;
    vec2 p = Position.xy;
#ifdef WAVE_ON
    p += (Tint.xy - 0.5) * _WaveAmpl * sin(_WavePhase + Tint.z * 6.2832);
#endif
    gl_Position = project(vec3(p, 0.0));
}
#endif
#else
vec4 fragment() {
    vec4 c = _WaterTexAt(uv);
    c.rgb = shiftHsv(c.rgb, _H, _S, _V);
#ifdef TUBE
    c.rgb = mix(c.rgb, _Color.rgb, _Colorization);
    c *= mix(_Color, vec4(1.0, 1.0, 1.0, _Color.a), _Colorization);
#ifdef SOFT_EDGE
    // For tubes whose u runs from one side to the other.
    c.a *= clamp((1.0 - abs(corner.x)) / max(fwidth(corner.x), 1e-4), 0.0, 1.0);
#endif
#else
    c *= _Color;
    c.a *= 1.0 - smoothstep(0.9, 1.0, length(corner));
#endif
#ifdef PARTIALLY_FILLED
    c.a *= clamp((_FillAmount - along) / max(_FillFade, 1e-4), 0.0, 1.0);
#else
    c.a *= step(1e-6, _FillAmount);
#endif
    return c;
}
#endif
