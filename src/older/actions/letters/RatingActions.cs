/*
 * Lets graphs load and save the character ratings; both actions only forward to static methods of
 * LSController.
 */
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

public sealed class LS_LoadCharRating : InstantAction
{
    protected override void Work() => LSController.LoadCharRating();
}

public sealed class LS_SaveCharRating : InstantAction
{
    protected override void Work() => LSController.SaveCharRating();
}
