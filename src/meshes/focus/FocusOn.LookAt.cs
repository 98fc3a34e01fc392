using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

// Each command sets all options and then starts a flight. "noint" ignores the banners, "nosafe" ignores the safe area, and "nochild"
// ignores the objects' descendants.
public sealed partial class FocusOn
{
    public void LookAt(float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false, bool nochild = false,
        float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset, params SceneObject?[] objects)
    {
        DontCheckChildInObjects = nochild;
        Configure(time, size, noint, nosafe, hpos, vpos);
        ObjectsForFocus.Clear();
        ObjectsForFocus.AddRange(objects);
        StartFlying();
    }

    public void LookAt(Bounds box, float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset)
    {
        DontCheckChildInObjects = nochild;
        Configure(time, size, noint, nosafe, hpos, vpos);
        StartFlying(box);
    }

    /// <summary>Flies only on a big screen. Returns whether the screen is big.</summary>
    public bool LookAtBig(float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset, params SceneObject?[] objects) =>
        When(!IsSmallScreen, () => LookAt(time, size, noint, nosafe, nochild, hpos, vpos, objects));

    public bool LookAtBig(Bounds box, float time = DefaultTime, float size = DefaultSize, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffset, float vpos = DefaultVerticalOffset) =>
        When(!IsSmallScreen, () => LookAt(box, time, size, noint, nosafe, nochild, hpos, vpos));

    /// <summary>Flies only on a small screen. Returns whether the screen is small.</summary>
    public bool LookAtSmall(float time = DefaultTime, float size = DefaultSizeSmall, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffsetSmall, float vpos = DefaultVerticalOffsetSmall,
        params SceneObject?[] objects) =>
        When(IsSmallScreen, () => LookAt(time, size, noint, nosafe, nochild, hpos, vpos, objects));

    public bool LookAtSmall(Bounds box, float time = DefaultTime, float size = DefaultSizeSmall, bool noint = false, bool nosafe = false,
        bool nochild = false, float hpos = DefaultHorizontalOffsetSmall, float vpos = DefaultVerticalOffsetSmall) =>
        When(IsSmallScreen, () => LookAt(box, time, size, noint, nosafe, nochild, hpos, vpos));

    /// <summary>Sets the same size and offsets for small and big screens.</summary>
    internal void Configure(float time, float size, bool noint, bool nosafe, float hpos, float vpos)
    {
        TransitionDuration = time;
        UseUISpace = !noint;
        UseSafeArea = !nosafe;
        ObjectSpace = size;
        ObjectSpaceSmall = size;
        HorizontalOffset = hpos;
        HorizontalOffsetSmall = hpos;
        VerticalOffset = vpos;
        VerticalOffsetSmall = vpos;
    }

    private static bool When(bool fits, Action fly)
    {
        if (fits) fly();
        return fits;
    }
}
