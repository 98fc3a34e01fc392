/*
 * Makes tweens that bring one value of a material, graphic, audio source, camera or rectangle to
 * an end value. Each method hands On the object, a getter, a setter, the end value and the
 * seconds. The getter supplies the start value when the tween begins, not when it is made, so a
 * tween that waits starts from whatever the value is by then.
 */
using static Kelvo.Engine.Tweens;

namespace Kelvo.Engine;

/// <summary>Tweens of colours, sizes and volumes.</summary>
public static class LookTweens
{
    public static Tween<Color> ColorTo(this Material m, Color end, float seconds, string property = "_Color")
    {
        // The name is looked up once here, and both lambdas capture the id, so no step repeats the
        // lookup.
        var id = Shader.PropertyId(property);
        return On(m, () => m.GetColor(id), v => m.SetColor(id, v), end, seconds);
    }

    public static Tween<float> AlphaTo(this Material m, float end, float seconds, string property = "_Color")
    {
        var id = Shader.PropertyId(property);
        // The setter reads the colour again at each step and replaces only alpha, so changes made
        // to red, green or blue meanwhile survive.
        return On(m, () => m.GetColor(id).a, v => m.SetColor(id, m.GetColor(id).WithAlpha(v)), end, seconds);
    }

    public static Tween<float> FloatTo(this Material m, string property, float end, float seconds)
    {
        var id = Shader.PropertyId(property);
        return On(m, () => m.GetFloat(id), v => m.SetFloat(id, v), end, seconds);
    }

    public static Tween<Color> ColorTo(this Graphic g, Color end, float seconds) => On(g, () => g.Color, v => g.Color = v, end, seconds);
    public static Tween<float> AlphaTo(this Graphic g, float end, float seconds) => On(g, () => g.Alpha, v => g.Alpha = v, end, seconds);

    public static Tween<float> VolumeTo(this AudioSource s, float end, float seconds) =>
        On(s, () => s.Volume, v => s.Volume = v, end, seconds);
    public static Tween<float> SizeTo(this Camera c, float end, float seconds) => On(c, () => c.Size, v => c.Size = v, end, seconds);

    public static Tween<Vector2> MoveAnchoredTo(this Rectangle r, Vector2 end, float seconds) =>
        On(r, () => r.AnchoredPosition, v => r.AnchoredPosition = v, end, seconds);
    /// <summary>
    /// Only x is replaced in a freshly read position, so this can run together with
    /// MoveAnchoredYTo, but MoveAnchoredTo writes both axes.
    /// </summary>
    public static Tween<float> MoveAnchoredXTo(this Rectangle r, float end, float seconds) =>
        On(r, () => r.AnchoredPosition.x, v => r.AnchoredPosition = r.AnchoredPosition with { x = v }, end, seconds);
    public static Tween<float> MoveAnchoredYTo(this Rectangle r, float end, float seconds) =>
        On(r, () => r.AnchoredPosition.y, v => r.AnchoredPosition = r.AnchoredPosition with { y = v }, end, seconds);
    public static Tween<Vector2> SizeTo(this Rectangle r, Vector2 end, float seconds) =>
        On(r, () => r.SizeDelta, v => r.SizeDelta = v, end, seconds);
}
