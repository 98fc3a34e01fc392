// Letters from a field of distances in alpha: 0.5 is the edge, 0 and 1 lie Spread pixels away from it.
VARYING vec2 uv, faceUv;
VARYING vec4 tint;

#ifdef VERTEX
void vertex() {
    uv = Uv.xy;
    faceUv = vec2(0.0);
#ifdef HAS_FaceTex
    faceUv = Uv2.xy * _FaceTex_ST.xy + _FaceTex_ST.zw;
#endif
    tint = Tint;
    gl_Position = project(Position);
}
#else
const float Spread = 8.0;

// Letters can only grow as far as the field around them reaches. Further away every distance is 0.
float within(float d, float grown, float soft) {
    return clamp((d - 0.5 + min(grown, 1.0 - soft) * 0.5) / soft + 0.5, 0.0, 1.0);
}

// The size of one target pixel in distance units. The field's own derivative would fail on thin strokes, where it reverses.
float onePixel() {
    vec2 x = dFdx(uv) * _MainTex_Size.xy, y = dFdy(uv) * _MainTex_Size.xy;
    return max(sqrt(abs(x.x * y.y - x.y * y.x)) / (2.0 * Spread), 1e-4);
}

// The caption's own colour is that of the faces; outline and shadow keep theirs and only fade along.
// Pass 0 is the whole letter, 1 what lies below its face, 2 the face.
vec4 fragment() {
    float d = _MainTexAt(uv).a, soft = onePixel();
    vec4 face = _FaceColor * _FaceTexAt(faceUv) * tint;
    vec4 c = vec4(face.rgb, face.a * within(d, _FaceDilate, soft));
#if PASS == 2
    return c;
#endif
#if PASS == 1
    c = vec4(0.0);
#endif
#ifdef OUTLINE_ON
    c = over(c, vec4(_OutlineColor.rgb, _OutlineColor.a * face.a * within(d, _FaceDilate + _OutlineWidth, soft)));
#endif
#ifdef UNDERLAY_ON
    vec2 shift = vec2(_UnderlayOffsetX, _UnderlayOffsetY) * Spread / _MainTex_Size.xy;
    float blur = soft + _UnderlaySoftness;
    // The shift takes up a part of the room around the letter.
    float room = 1.0 - blur - max(abs(_UnderlayOffsetX), abs(_UnderlayOffsetY));
    float u = within(_MainTexAt(uv - shift).a, min(_UnderlayDilate, room), blur);
    c = over(c, vec4(_UnderlayColor.rgb, _UnderlayColor.a * face.a * u));
#endif
#if PASS == 1
    // Nothing shines through a fading face; one pixel reaches below its edge.
    c.a *= 1.0 - within(d, _FaceDilate - soft * 3.0, soft);
#endif
    return c;
}
#endif
