using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

// Commands that set everything and fly. "noint" ignores the banners, "nosafe" the safe area, "nochild" the objects' descendants.
public sealed partial class FocusOn
{
    public void LookAt(float time = DefaultTime, float? size = null, bool noint = false, bool nosafe = false, bool nochild = false,
        float? hpos = null, float? vpos = null, params SceneObject?[] objects)
    {
        Configure(time, size, noint, nosafe, nochild, hpos, vpos);
        ObjectsForFocus.Clear();
        ObjectsForFocus.AddRange(objects);
        StartFlying();
    }

    public void LookAt(Bounds box, float time = DefaultTime, float? size = null, bool noint = false, bool nosafe = false,
        bool nochild = false, float? hpos = null, float? vpos = null)
    {
        Configure(time, size, noint, nosafe, nochild, hpos, vpos);
        StartFlying(box);
    }

    /// <summary>Acts only on a big screen, and tells whether it did.</summary>
    public bool LookAtBig(float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset, params SceneObject?[] objects) =>
        When(!IsSmallScreen, () => LookAt(time, size, noint, nosafe, nochild, hpos, vpos, objects));

    public bool LookAtBig(Bounds box, float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset) =>
        When(!IsSmallScreen, () => LookAt(box, time, size, noint, nosafe, nochild, hpos, vpos));

    /// <summary>Acts only on a small screen, and tells whether it did.</summary>
    public bool LookAtSmall(float time = DefaultTime, float size = DefaultSizeSmall, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffsetSmall, float vpos = DefaultVerticalOffsetSmall,
        params SceneObject?[] objects) =>
        When(IsSmallScreen, () => LookAt(time, size, noint, nosafe, nochild, hpos, vpos, objects));

    public bool LookAtSmall(Bounds box, float time = DefaultTime, float size = DefaultSizeSmall, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffsetSmall, float vpos = DefaultVerticalOffsetSmall) =>
        When(IsSmallScreen, () => LookAt(box, time, size, noint, nosafe, nochild, hpos, vpos));

    /// <summary>Sets the same values for both screen classes.</summary>
    internal void Configure(float time, float? size, bool noint, bool nosafe, bool nochild, float? hpos, float? vpos)
    {
        TransitionDuration = time;
        UseUISpace = !noint;
        UseSafeArea = !nosafe;
        DontCheckChildInObjects = nochild;
        ObjectSpace = size ?? DefaultSize;
        ObjectSpaceSmall = ObjectSpace;
        HorizontalOffset = hpos ?? DefaultHorizontalOffset;
        HorizontalOffsetSmall = HorizontalOffset;
        VerticalOffset = vpos ?? DefaultVerticalOffset;
        VerticalOffsetSmall = VerticalOffset;
    }

    private static bool When(bool fits, Action fly)
    {
        if (fits) fly();
        return fits;
    }
}
