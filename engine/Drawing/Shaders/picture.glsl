// Pictures on quads and other meshes.
VARYING vec2 uv;
#ifdef VERTEX_COLOR
VARYING vec4 tint;
#endif
#if defined(IN_RECTANGLE) || defined(HAND_MASK)
VARYING vec2 place;
#endif

#ifdef LIT
VARYING vec3 fromLight;
#endif

#ifdef OUTLINE
bool isWhole() { return _MainTex_ST == vec4(1.0, 1.0, 0.0, 0.0); }

// The width of the outline as a share of the picture. A mesh without a picture shows a single white texel, so its own size counts.
vec2 outlineShare() {
    vec2 size = _MainTex_Size.xy == vec2(1.0) ? MeshBox.zw : _MainTex_Size.xy;
    return _OutlineSize / max(size, vec2(1.0));
}
#endif

#ifdef VERTEX
void vertex() {
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef VERTEX_COLOR
    tint = Tint;
#endif
#ifdef LIT
    fromLight = toWorld(Position) - LightPosSize.xyz;
#endif
#ifdef IN_RECTANGLE
    place = (toWorld(Position).xy - _PosSize.xy) / _PosSize.zw;
#ifdef STRETCHED
    uv = place * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
#endif
#ifdef HAND_MASK
    place = Position.xy;
#endif
#ifdef FOOD_MASK
    // The mesh is the mask; the picture lies on the rectangle that the scale tells.
    if (_PosScale.x > 0.0) uv = (Position.xy / abs(_PosScale.xy) * 0.5 + 0.5) * _PosScale.zw * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
#ifdef SCALED
    uv = (uv - scale_Center.zw) / scale_Center.xy + scale_Center.zw;
#endif
#ifdef SHIFTED
    uv.y -= _OffsetY;
#endif
#ifdef OUTLINE
    // A quad is no larger than its picture, so its corners move out to make room for the outline.
    vec3 corner = Position;
    if (isWhole() && abs(Uv.xy - 0.5) == vec2(0.5)) {
        vec2 room = outlineShare();
        corner.xy += sign(Position.xy - MeshBox.xy) * room * MeshBox.zw;
        uv += sign(Uv.xy - 0.5) * room;
    }
    gl_Position = project(corner);
#else
    gl_Position = project(Position);
#endif
}
#else

vec4 picture(vec2 p) {
    vec4 c = _MainTexAt(p);
#ifdef OUTLINE
    if (isWhole()) c.a *= inside(p);
#endif
#ifdef ALPHA_TEX
    c.a *= alphaOf(_MainTex_AlphaAt(p));
#endif
#ifdef ALPHA_MAP
    c.a *= alphaOf(_AlphaMapAt(p));
#endif
#ifdef WATER
    c *= _WaterTexAt(p);
#endif
    return c;
}

#ifdef OUTLINE
float around(vec2 p) {
    vec2 d = outlineShare();
    float a = max(max(picture(p + vec2(d.x, 0.0)).a, picture(p - vec2(d.x, 0.0)).a), max(picture(p + vec2(0.0, d.y)).a, picture(p - vec2(0.0, d.y)).a));
#ifndef INFLUENCE
    if (_Use8Samples < 0.5) return a;
#endif
    d *= 0.7071;
    return max(a, max(max(picture(p + d).a, picture(p - d).a), max(picture(p + vec2(d.x, -d.y)).a, picture(p + vec2(-d.x, d.y)).a)));
}
#endif

vec4 fragment() {
    vec4 c = picture(uv);
#ifdef OUTLINE
    float shape = c.a;
#endif
#ifdef HSV
    c.rgb = shiftHsv(c.rgb, _H, _S, _V);
#endif
#ifdef INFLUENCE
    c.rgb = mix(vec3(1.0), c.rgb, _TexInfluence);
#endif
#ifdef SILHOUETTE
    c.rgb = vec3(1.0);
#endif
#ifdef COLOR
    c *= _Color;
#endif
#ifdef VERTEX_COLOR
    c *= tint;
#endif
#ifdef LIT
    float near = max(0.0, 1.0 - dot(fromLight, fromLight) * LightPosSize.w);
    c.rgb += c.rgb * LightColor.rgb * LightColor.a * near * near;
#endif
#ifdef OUTLINE
    // The outline also lies behind the picture. The two fade as one, so that the outline never shines through a pale picture.
    float fade = 1.0;
#ifdef COLOR
    fade *= _Color.a;
#endif
#ifdef VERTEX_COLOR
    fade *= tint.a;
#endif
    c = over(vec4(c.rgb, shape), vec4(_OutlineColor.rgb, around(uv) * _OutlineColor.a));
    c.a *= fade;
#endif
#ifdef ADDED
    c = vec4(clamp(c.rgb + _Color.rgb, 0.0, 1.0), c.a * _Color.a);
#endif
#ifdef TINT
    c *= _ColorTint;
#endif
#ifdef TOUCH
    c.rgb += (1.0 - c.rgb) * clamp(_Touch, 0.0, 1.0) * 0.6;
#endif
#ifdef GLOW
    cover = 1.0 - clamp(_Additivity, 0.0, 1.0);
    c.a *= _AlphaScale;
#endif
#ifdef TRAIL
    // A faint trail would be rounded back to itself in 8 bits, and never end.
    c.a = max(c.a - 1.5 / 255.0, 0.0);
#endif
#ifdef LINE
    vec4 line = _LineAt(uv);
    c = over(vec4(line.rgb, line.a * c.a), c);
#endif
#ifdef TWO_COLORS
    float edge = max(fwidth(uv.x), 1e-4), share = max(_Slider, 0.0);
    c *= mix(_ColorRight, _ColorLeft, clamp((share * (1.0 + edge) - uv.x) / edge, 0.0, 1.0));
#endif
#ifdef IN_RECTANGLE
    c.a *= inside(place);
#endif
#ifdef HAND_MASK
    c.a *= step(place.x, _PosScale.x);
#endif
#ifdef FOOD_MASK
    if (_ClampU > 0.5 && (uv.x < 0.0 || uv.x > 1.0)) c.a = 0.0;
#endif
#ifdef CUT_OUT
    if (c.a < 0.5) discard;
#endif
#ifdef DARKEN
    // Transparent parts become white, which leaves the picture below unchanged.
    c = vec4(mix(vec3(1.0), c.rgb, c.a), c.a);
#endif
    return c;
}
#endif
