using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Announces a category that does not exist yet, and asks whether the user wants it.</summary>
public sealed class ComingSoonPopUp : View
{
    [Authored] private bool isDontDestroyPreviousView = true, reduceToHalfVolume;

    public override bool IsDontDestroyPreviousView => isDontDestroyPreviousView;
    public override bool ReduceToHalfVolume => reduceToHalfVolume;
}
