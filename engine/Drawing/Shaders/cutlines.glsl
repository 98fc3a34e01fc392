// A picture with dotted lines laid over it, clipped to its shape.
VARYING vec2 uv;
VARYING vec2 place;

#ifdef VERTEX
void vertex() {
    uv = Uv.xy * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef FROM_CENTER
    // The middle of the mesh's box moves as slices are cut away; the cuts stay at the origin.
    place = Position.xy;
#else
    place = Position.xy - MeshBox.xy;
#endif
    gl_Position = project(Position);
}
#else

// The pattern runs along a line through a point, as wide as the line's picture; a texture of one pixel means no line.
#define LAY(tex, size, color, degrees, point, width, ray) { \
    vec2 way = vec2(cos(radians(degrees)), sin(radians(degrees))), from = place - (point); \
    vec2 p = vec2(dot(from, way), dot(from, vec2(-way.y, way.x))) / ((size).xy * (width)); \
    if ((size).x > 1.0 && abs(p.y) < 0.5 && (!(ray) || p.x >= 0.0)) { \
        vec4 line = tex(vec2(fract(p.x), p.y + 0.5)) * (color); \
        c = over(vec4(line.rgb, line.a * shape), c); \
    } \
}

vec4 fragment() {
    vec4 c = _MainTexAt(uv);
    float shape = c.a;
#ifdef FROM_CENTER
    if (_Angle1Active > 0.5) LAY(_MaskedTexAt, _MaskedTex_Size, vec4(1.0), _Angle, vec2(0.0), vec2(1.0), true)
    if (_Angle2Active > 0.5) LAY(_MaskedTex2At, _MaskedTex2_Size, vec4(1.0), _Angle2, vec2(0.0), vec2(1.0), true)
#else
    vec2 scale = LineTexWidth.xy;
    LAY(_MaskedTexAt, _MaskedTex_Size, _MaskedColor, _Angle, _PosScale.xy, scale * _PosScale.w, false)
#if defined(LINES2) || defined(LINES3)
    LAY(_MaskedTex2At, _MaskedTex2_Size, _MaskedColor2, _Angle2, _PosScale2.xy, scale * _PosScale2.w, false)
#endif
#ifdef LINES3
    LAY(_MaskedTex3At, _MaskedTex3_Size, _MaskedColor3, _Angle3, _PosScale3.xy, scale * _PosScale3.w, false)
#endif
#endif
    return c;
}
#endif
