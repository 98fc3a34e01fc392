// Pass 0 shrinks, 1 and 3 blur along x, 2 and 4 along y.
VARYING vec2 uv;

#ifdef VERTEX
void vertex() {
    uv = Uv.xy;
    gl_Position = project(Position);
}
#else
vec4 tap(vec2 p) {
    vec4 c = _MainTexAt(p);
    return vec4(c.rgb * c.a, c.a);
}

vec4 fragment() {
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
#if PASS == 0
    return (tap(uv + texel * 0.5) + tap(uv - texel * 0.5) + tap(uv + texel * vec2(0.5, -0.5)) + tap(uv + texel * vec2(-0.5, 0.5))) * 0.25;
#else
#if PASS == 1 || PASS == 3
    vec2 way = vec2(texel.x * _Parameter.x, 0.0);
#else
    vec2 way = vec2(0.0, texel.y * _Parameter.x);
#endif
    vec4 c = tap(uv) * 0.324;
    c += (tap(uv + way) + tap(uv - way)) * 0.232;
    c += (tap(uv + way * 2.0) + tap(uv - way * 2.0)) * 0.0855;
    return c + (tap(uv + way * 3.0) + tap(uv - way * 3.0)) * 0.0205;
#endif
}
#endif
