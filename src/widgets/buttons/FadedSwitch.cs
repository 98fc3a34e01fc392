using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Covers the screen, runs an action behind the cover, and uncovers the screen again. If the button that started all this is destroyed, the
/// steps still go on, so that the screen does not stay covered.
/// </summary>
internal static class FadedSwitch
{
    /// <summary>The seconds for which the screen stays covered before the action runs.</summary>
    private const float Rest = 0.2f;

    public static void Run(float outTime, float inTime, Action act, Action? done = null, float rest = Rest) =>
        VnRoutineHelper.StartRoutine(Steps(outTime, inTime, act, done, rest));

    private static IEnumerator Steps(float outTime, float inTime, Action act, Action? done, float rest)
    {
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, outTime);
        yield return Wait.Seconds(outTime + rest);
        // If the action fails, Raise reports the error, and the screen is still uncovered.
        act.Raise();
        // If the action opened a new scene, the screen is uncovered already.
        if (VnScreenFaderController.IsCovered) VnScreenFaderController.Run(VornAppFadingMode.In, inTime);
        if (done == null) yield break;
        // The fader begins to count its seconds in the next frame.
        yield return null;
        yield return Wait.Seconds(inTime);
        done();
    }
}
