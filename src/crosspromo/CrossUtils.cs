using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Measures and places promo objects. When an argument is missing, the result is zero or null, and debug builds also log an error.
/// </summary>
public static class CrossUtils
{
    private const float TabletInches = 6.8f;

    public static bool isTablet => SysUtilsProxy.screenSize >= TabletInches;

    public static Bounds GetRendBounds(Renderer? renderer) => Has(renderer) ? renderer.Bounds : default;

    public static Bounds GetRendBounds(SceneObject? thing)
    {
        // The log calls this method GetObjRend, to tell it apart from the method above.
        if (!Has(thing, "GetObjRend")) return default;
        return thing.GetComponent<Renderer>()?.Bounds ?? default;
    }

    public static Vector3 GetRendSize(SceneObject? thing, bool takeScaleAway)
    {
        if (!Has(thing)) return default;
        var size = GetRendBounds(thing).Size;
        return takeScaleAway ? Divide(size, thing.Transform.LocalScale) : size;
    }

    public static Bounds GetBoundsOfObjectGroup(SceneObject? thing) =>
        Has(thing) ? GetBoundsOfObjectGroup(thing.ShownParts<Renderer>()) : default;

    /// <summary>Renderers without width or height do not count.</summary>
    public static Bounds GetBoundsOfObjectGroup(IEnumerable<Renderer>? renderers)
    {
        if (renderers == null)
        {
            ReportMissing();
            return default;
        }
        Bounds? all = null;
        foreach (var box in renderers.Select(GetRendBounds))
        {
            if (Mathf.Approximately(box.Size.x, 0) || Mathf.Approximately(box.Size.y, 0)) continue;
            all = all is { } known ? BoundsTool.Add(known, box) : box;
        }
        return all ?? default;
    }

    /// <summary>Measures only the descendants of the object, without those that are excluded by their names.</summary>
    public static Bounds GetBoundsOfFilteredObjectGroup(SceneObject? thing)
    {
        if (!Has(thing)) return default;
        List<Renderer> renderers = [];
        AddDescendants(thing.Transform, renderers);
        return GetBoundsOfObjectGroup(renderers);
    }

    /// <summary>When the list is null, a new list is made, and the parent's own renderer is added first.</summary>
    public static void GetAllAcceptableRenderers(Transform? parent, ref List<Renderer>? renderers)
    {
        if (!Has(parent)) return;
        renderers ??= parent.GetComponent<Renderer>() is { } own ? [own] : [];
        AddDescendants(parent, renderers);
    }

    private static void AddDescendants(Transform parent, List<Renderer> renderers)
    {
        foreach (var child in parent.Children)
        {
            var isExcludedWithDescendants = child.Name.EndsWith(CrossConstants.ExcludedObjectGroupSuffix, StringComparison.Ordinal);
            if (isExcludedWithDescendants) continue;
            var isExcludedAlone = child.Name.EndsWith(CrossConstants.ExcludedObjectsSuffix, StringComparison.Ordinal);
            if (!isExcludedAlone && child.GetComponent<Renderer>() is { } renderer) renderers.Add(renderer);
            AddDescendants(child, renderers);
        }
    }

    /// <summary>Scales the object to the largest size that fits into the target's width and height without distortion.</summary>
    public static void SetSize(Transform? place, Vector3 baseSize, Vector3 targetSize)
    {
        var ratio = Divide(targetSize, baseSize);
        var fit = MathF.Min(ratio.x, ratio.y);
        if (Has(place)) SetScale(place, new(fit, fit, ratio.z), scaleIsLocal: false);
    }

    /// <summary>The scale in depth is at most 1, so an enlarged object does not become thicker.</summary>
    public static void SetScale(Transform? place, Vector3 scale, bool scaleIsLocal)
    {
        if (!Has(place)) return;
        if (!scaleIsLocal && place.Parent is { } parent) scale = Divide(scale, parent.WorldScale);
        place.LocalScale = scale with { z = MathF.Min(scale.z, 1) };
    }

    public static void SetPosition(Transform? place, Vector3 position, bool positionIsLocal)
    {
        if (!Has(place)) return;
        if (positionIsLocal) place.LocalPosition = position;
        else place.Position = position;
    }

    public static void SetParent(Transform? place, Transform? parent, Vector3 localPosition, Vector3 localScale)
    {
        if (!Has(place)) return;
        place.SetParent(parent);
        place.LocalPosition = localPosition;
        place.LocalScale = localScale;
        place.LocalRotation = Quaternion.Identity;
    }

    public static void SetParent(Transform? place, Transform? parent, bool resetToParent)
    {
        if (resetToParent) SetParent(place, parent, Vector3.Zero, Vector3.One);
        else if (Has(place)) place.SetParent(parent);
    }

    /// <summary>Shows the pose of the clip at the given time, without playing the clip.</summary>
    public static void SampleAnimation(Animation? animation, string clipName, float time)
    {
        if (!Has(animation) || !Has(animation[clipName]?.Clip)) return;
        // Sample shows only enabled clips. Play enables this clip and stops all others.
        animation.Play(clipName);
        var state = animation[clipName]!;
        state.Time = time;
        animation.Sample();
        state.Enabled = false;
        // The next time the clip is played, it starts at its beginning.
        state.Time = 0;
    }

    public static void SetFirstFrameOfAnimation(Animation? animation, string clipName) => SampleAnimation(animation, clipName, 0);

    public static void SetLastFrameOfAnimation(Animation? animation, string clipName) =>
        SampleAnimation(animation, clipName, animation?[clipName]?.Length ?? 0);

    public static T? SafeAddComponent<T>(SceneObject? thing) where T : Component => Has(thing) ? thing.GetOrAddComponent<T>() : null;

    /// <summary>An axis that is divided by zero stays as it is.</summary>
    internal static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.x == 0 ? a.x : a.x / b.x, b.y == 0 ? a.y : a.y / b.y, b.z == 0 ? a.z : a.z / b.z);

    /// <summary>Returns whether the thing exists. Debug builds log an error with the name of the calling method when it does not.</summary>
    private static bool Has([NotNullWhen(true)] EngineObject? thing, [CallerMemberName] string operation = "")
    {
        if (!thing) ReportMissing(operation);
        return thing;
    }

    private static void ReportMissing([CallerMemberName] string operation = "")
    {
        if (Game.DebugBuild) EngineConsole.Error($"{operation}() failed! What it works on is missing. At {Time.Seconds}");
    }
}
