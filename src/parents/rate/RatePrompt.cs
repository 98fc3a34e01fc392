using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Parents;

/// <summary>Shows the rating flow over a map. The buttons of the map stay hidden until the flow ends.</summary>
public sealed class RatePrompt : IRatePrompt
{
    public event Action? Closed { add => RateAppEngine.Closed += value; remove => RateAppEngine.Closed -= value; }

    public void Configure() => RateAppBootstrap.Configure();
    public void PrintSettings() => RateAppEngine.PrintSettings();
    public void IncrementGameFinished() => RateAppEngine.IncrementGameFinished();
    public void IncrementGameNotFinished() => RateAppEngine.IncrementGameNotFinished();
    public bool TryShow() => Follow(RateAppEngine.TryShow());
    public bool ForceShow() => Follow(RateAppEngine.ForceShow());

    private static bool Follow(bool shown)
    {
        if (!shown) return false;
        // The map is told once about the end, even if two prompts were shown.
        RateAppEngine.Closed -= TellOver;
        RateAppEngine.Closed += TellOver;
        return true;
    }

    private static void TellOver()
    {
        RateAppEngine.Closed -= TellOver;
        Messenger.Dispatch(AMEvents.closeUIView, VornAppUIViewMode.ReviewView);
    }
}
