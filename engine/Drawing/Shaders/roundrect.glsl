// A rounded rectangle with border, gradient, texture and shadow. Texture coordinates times the size are the offset from the centre.
VARYING vec2 offset;
VARYING vec4 tint;

// A shadow exactly below the figure would only darken its soft edge.
bool hasShadow() { return _ShadowColor.a > 0.0 && _ShadowXYSB != vec4(0.0); }

#ifdef VERTEX
void vertex() {
    vec2 own = Uv.xy * _QuadXYWH.zw, p = own;
    if (hasShadow()) {
        // The quad does not cover the shadow: its corners move out to it.
        vec2 reach = _QuadXYWH.zw * 0.5 * (1.0 + _ShadowXYSB.z);
        vec2 side = sign(Uv.xy);
        p = side * max(side * own, side * _ShadowXYSB.xy + reach);
    }
    offset = p;
    tint = Tint;
    gl_Position = project(Position + vec3(p - own, 0.0));
}
#else

float distanceTo(vec2 p, vec2 halfSize, float radius) {
    radius = min(radius, min(halfSize.x, halfSize.y));
    vec2 q = abs(p) - halfSize + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

vec4 fill(vec2 p) {
    vec4 c = _GradientColor0;
#if defined(_GRADIENT_LINEAR) || defined(_GRADIENT_RADIAL)
    vec2 q = (_GradientRelative > 0.5 ? p / _QuadXYWH.zw : p) - _GradientXYWH.xy;
    float turn = radians(_GradientAngle);
    q = vec2(cos(turn) * q.x + sin(turn) * q.y, cos(turn) * q.y - sin(turn) * q.x) / _GradientXYWH.zw;
#ifdef _GRADIENT_LINEAR
    float t = q.x + 0.5;
#else
    float t = length(q) * 2.0;
#endif
    c = mix(_GradientColor0, _GradientColor1, clamp(t, 0.0, 1.0));
#endif
    return c * _MainTexAt((p / _QuadXYWH.zw + 0.5) * _MainTex_ST.xy + _MainTex_ST.zw);
}

vec4 fragment() {
    vec2 halfSize = _QuadXYWH.zw * 0.5;
    float soft = max(_BorderBlur, max(fwidth(offset.x), 1e-4));
    float d = distanceTo(offset, halfSize, _BorderRadius);
#ifdef USE_DISPLACE
    // The quad has room for an outline that moves outwards, but not for a figure that shifts as a whole.
    d -= (_DisplaceTexAt(offset / _QuadXYWH.zw + 0.5 + _DisplaceUVCF.xy).r - _DisplaceUVCF.z) * _DisplaceUVCF.w;
#endif
    vec4 c = mix(fill(offset), _BorderColor, _BorderSize > 0.0 ? clamp((_BorderSize + d) / soft, 0.0, 1.0) : 0.0);
    c.a *= clamp(-d / soft, 0.0, 1.0);
    c *= tint;
    if (hasShadow()) {
        float grown = 1.0 + _ShadowXYSB.z;
        float s = distanceTo(offset - _ShadowXYSB.xy, halfSize * grown, _BorderRadius * grown);
        c = over(c, vec4(_ShadowColor.rgb, _ShadowColor.a * clamp(-s / (soft + _ShadowXYSB.w), 0.0, 1.0)));
    }
    return c;
}
#endif
