using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Tells about a category that is still to come, and asks whether it is wanted.</summary>
public sealed class ComingSoonPopUp : View
{
    [Authored] private bool isDontDestroyPreviousView = true, reduceToHalfVolume;

    public override bool IsDontDestroyPreviousView => isDontDestroyPreviousView;
    public override bool ReduceToHalfVolume => reduceToHalfVolume;
}
