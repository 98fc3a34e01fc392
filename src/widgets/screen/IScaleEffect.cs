namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A component that changes the scale of objects for a moment, for example while they are pressed, and then returns them to their scale at
/// rest.
/// </summary>
internal interface IScaleEffect
{
    /// <summary>Called when the component's own object was scaled for the screen. The new scale is its scale at rest.</summary>
    void OnFitted();
}
