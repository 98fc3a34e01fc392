using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Picks an icon for the graph to animate. The three icons picked last are left out, or fewer if there are no others.</summary>
public abstract class IconPicker : InstantAction
{
    public Var<SceneObject?> sceneObject = new();

    /// <summary>The name of the clip to play.</summary>
    public Var<string> name = new();

    private readonly List<Transform> recent = [];

    protected Transform? Pick(IEnumerable<Transform> candidates)
    {
        var all = candidates.ToArray();
        if (all.Length == 0) return null;
        // At least one icon must remain to be picked.
        var leftOut = recent.TakeLast(all.Length - 1);
        var picked = Rng.Pick(all.Except(leftOut).ToArray());
        if (recent.Count == 3) recent.RemoveAt(0);
        recent.Add(picked);
        return picked;
    }
}

/// <summary>
/// Gives any child of the owner, any clip of that child, and the speed that suits the clip. For a clip without a speed of its own, the
/// speed stays as it is.
/// </summary>
public sealed class Omnix_MapGetRandomAnim : IconPicker
{
    public Var<float> speed = new();

    protected override void Work()
    {
        if (Pick(Owner.Transform.Children) is not { } icon) return;
        sceneObject.Value = icon.SceneObject;
        if (icon.GetComponent<Animation>() is not { ClipCount: > 0 } anim) return;
        var clip = anim[Rng.Range(0, anim.ClipCount)].Name;
        name.Value = clip;
        speed.Value = clip switch
        {
            "W_14" or "W_14_N" => 0.5f,
            "W_1" or "W_4" or "W_10" or "W_12" => 0.6f,
            "W_2" or "W_7" or "W_8" or "W_11" or "W_15" or "W_20" or "W_20_fon" or "W_22" => 0.7f,
            "W_5" or "W_9" or "W_13" => 0.8f,
            "W_3" or "W_6" => 0.9f,
            _ => speed.Value,
        };
    }
}

/// <summary>
/// Picks a child of the owner that is in view, and gives the picture in the child's mask and the picture's last clip. The owner's last two
/// children are never picked.
/// </summary>
public sealed class WJ_START_GetRandomAnim : IconPicker
{
    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var inView = Owner.Transform.Children.SkipLast(2)
            .Where(icon => MathF.Abs(icon.Position.x - camera.Transform.Position.x) < camera.HalfView().x);
        if (Pick(inView)?.FindDescendant("MASK")?.Children.FirstOrDefault() is not { } picture) return;
        sceneObject.Value = picture.SceneObject;
        if (picture.GetComponent<Animation>()?.LastOrDefault() is { } last) name.Value = last.Name;
    }
}

public enum MapBounce { Clicked = 0, UnClicked = 1 }

/// <summary>
/// Presses or releases an icon on a path of icons and links. The third icon and every second one after it also bend the links beside them.
/// </summary>
public sealed class Omnix_MapIcoBounce : InstantAction
{
    /// <summary>The last icon of the path. Even if a link comes after it, that link is not bent.</summary>
    private const int LastIcon = 14;

    public MapBounce mode;
    public Var<Vector3> startScale = Vector3.One, clickedScale = new Vector3(1.1f, 1.1f, 1);

    protected override void Work()
    {
        var icon = Owner.Transform;
        var clicked = mode == MapBounce.Clicked;
        icon.LocalScale = clicked ? clickedScale.Value : startScale.Value;
        var index = icon.SiblingIndex;
        var bendsLinks = index > 0 && index % 2 == 0;
        if (!bendsLinks || icon.Parent?.FindDescendant("CONNECTORS") is not { } links) return;
        // The clicked icon's scale is also the angle in degrees: a scale of 1.1 bends the links by 1.1 degrees.
        var angle = clicked ? clickedScale.Value.x : 0;
        if (index != LastIcon) links.Children.ElementAtOrDefault(index)?.LocalEulerAngles = new(0, 0, -angle);
        links.Children.ElementAtOrDefault(index - 1)?.LocalEulerAngles = new(0, 0, angle);
    }
}
