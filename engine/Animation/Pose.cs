namespace Kelvo.Engine;

/// <summary>
/// Applies the tracks of a clip to one object. Objects and members are looked up only once, so that a frame makes no garbage.
/// </summary>
internal sealed class Pose
{
    private readonly List<Channel> channels = [];
    private readonly int orderVersion;

    public Pose(Clip clip, SceneObject root)
    {
        orderVersion = Transform.OrderVersion;
        foreach (var tracks in clip.Tracks.GroupBy(t => t.Path))
        {
            if (Find(root, tracks.Key) is not { } target) continue;
            foreach (var member in tracks.GroupBy(t => Channels.MemberWithoutAxis(t.Member)))
                if (Channels.Make(target, member.Key, [.. member]) is { } channel) channels.Add(channel);
        }
    }

    /// <summary>True when objects were added, removed or reordered after the pose was made.</summary>
    public bool Stale => orderVersion != Transform.OrderVersion;

    public void Show(float time)
    {
        foreach (var channel in channels) channel.Show(time);
    }

    public static SceneObject? Find(SceneObject root, string path) =>
        path is "" or "self" ? root : root.Transform.Find(path)?.SceneObject;
}

/// <summary>Changes one member of one object.</summary>
internal abstract class Channel
{
    public abstract void Show(float time);
}

internal static class Channels
{
    private const string Parts = "xyzw", ColorParts = "rgba";

    /// <summary>Gives "turn" for "turn.z", because one channel changes all three axes. All other members stay as they are.</summary>
    public static string MemberWithoutAxis(string member)
    {
        var first = member.Split('.')[0];
        return first is "at" or "turn" or "scale" ? first : member;
    }

    public static Channel? Make(SceneObject target, string member, ClipCurve[] tracks)
    {
        var names = member.Split('.');
        return names[0] switch
        {
            "at" => new AtChannel(target.Transform, Curves(tracks)),
            "turn" => new TurnChannel(target.Transform, Curves(tracks)),
            "scale" => new ScaleChannel(target.Transform, Curves(tracks)),
            "active" => new ActiveChannel(target, tracks[0].Curve),
            "material" when names.Length > 1 => OfMaterial(target, names, tracks[0].Curve),
            _ => OfComponent(target, names, tracks[0].Curve),
        };
    }

    private static MaterialChannel? OfMaterial(SceneObject target, string[] names, Curve curve)
    {
        if (target.GetComponent<Renderer>() is not { } renderer) return null;
        // A member such as "material._Width" is a plain number, which is stored in the first place of the vector.
        var part = Math.Max(0, PartOf(names.ElementAtOrDefault(2)));
        return new(renderer, Shader.PropertyId(names[1]), part, curve);
    }

    private static MemberChannel? OfComponent(SceneObject target, string[] names, Curve curve)
    {
        if (target.GetComponent(names[0]) is not { } component) return null;
        return SetterOf(component.GetType(), names) is { } set ? new(component, set, curve) : null;
    }

    /// <summary>The reason why no object can have this member, or null when the member can exist.</summary>
    public static string? Fault(string member) => CanExist(member.Split('.')) ? null : $"a clip cannot move \"{member}\"";

    private static bool CanExist(string[] names)
    {
        if (names.Length == 1) return names[0] is "at" or "turn" or "scale" or "active";
        if (names[0] == "material") return true;
        if (names[0] is "at" or "turn" or "scale") return names is [_, "x" or "y" or "z"];
        return TypeRegistry.Component(names[0]) is { } type && SetterOf(type, names) != null;
    }

    /// <summary>The first name is the name of the component, and the others lead to its member.</summary>
    private static Action<object, float>? SetterOf(Type component, string[] names) =>
        Setters.Of(component, string.Join('.', names.Skip(1)));

    /// <summary>The curves for x, y and z. A track without an axis, such as "scale", sets all three.</summary>
    private static Curve?[] Curves(ClipCurve[] tracks)
    {
        var curves = new Curve?[3];
        foreach (var track in tracks)
        {
            if (!track.Member.Contains('.'))
            {
                Array.Fill(curves, track.Curve);
                continue;
            }
            var part = PartOf(track.Member.Split('.')[1]);
            // A track with an unknown axis is ignored.
            if (part is 0 or 1 or 2) curves[part] = track.Curve;
        }
        return curves;
    }

    /// <summary>The index of "x", "y", "z", "w" or of "r", "g", "b", "a" in a vector, and −1 for any other name.</summary>
    private static int PartOf(string? name) =>
        name is { Length: 1 } ? Math.Max(Parts.IndexOf(name[0]), ColorParts.IndexOf(name[0])) : -1;
}

internal abstract class VectorChannel(Curve?[] curves) : Channel
{
    protected Vector3 Replace(Vector3 value, float time)
    {
        if (curves[0] is { } x) value.x = x.Evaluate(time);
        if (curves[1] is { } y) value.y = y.Evaluate(time);
        if (curves[2] is { } z) value.z = z.Evaluate(time);
        return value;
    }
}

internal sealed class AtChannel(Transform t, Curve?[] curves) : VectorChannel(curves)
{
    public override void Show(float time) => t.At = Replace(t.At, time);
}

internal sealed class TurnChannel(Transform t, Curve?[] curves) : VectorChannel(curves)
{
    public override void Show(float time) => t.LocalEulerAngles = Replace(t.LocalEulerAngles, time);
}

internal sealed class ScaleChannel(Transform t, Curve?[] curves) : VectorChannel(curves)
{
    public override void Show(float time) => t.LocalScale = Replace(t.LocalScale, time);
}

internal sealed class ActiveChannel(SceneObject target, Curve curve) : Channel
{
    public override void Show(float time)
    {
        if (target) target.ActiveSelf = curve.Evaluate(time) >= 0.5f;
    }
}

/// <summary>Changes a number in the material of one renderer, or one part of a colour or vector.</summary>
internal sealed class MaterialChannel(Renderer renderer, int property, int part, Curve curve) : Channel
{
    public override void Show(float time)
    {
        if (renderer.Material is not { } material) return;
        var value = material.GetVector(property);
        value[part] = curve.Evaluate(time);
        material.SetVector(property, value);
    }
}

internal sealed class MemberChannel(Component component, Action<object, float> set, Curve curve) : Channel
{
    public override void Show(float time)
    {
        if (component) set(component, curve.Evaluate(time));
    }
}
