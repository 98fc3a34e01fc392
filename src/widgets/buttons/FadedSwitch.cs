using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Covers the screen, changes what lies behind and uncovers it again. It goes on when the button that began it is gone,
/// so that nothing stays covered or locked.
/// </summary>
internal static class FadedSwitch
{
    private const float Rest = 0.2f;

    public static void Run(float outTime, float inTime, Action act, Action? done = null, float rest = Rest) =>
        VnRoutineHelper.StartRoutine(Steps(outTime, inTime, act, done, rest));

    private static IEnumerator Steps(float outTime, float inTime, Action act, Action? done, float rest)
    {
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, outTime);
        yield return Wait.Seconds(outTime + rest);
        act.Raise();
        // A new scene begins uncovered, and a listener may have uncovered this one.
        if (VnScreenFaderController.IsCovered) VnScreenFaderController.Run(VornAppFadingMode.In, inTime);
        if (done == null) yield break;
        yield return null;
        yield return Wait.Seconds(inTime);
        done();
    }
}
