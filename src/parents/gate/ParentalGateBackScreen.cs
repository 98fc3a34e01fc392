using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Gives the gate's backdrop the colour from the app's settings.</summary>
public sealed class ParentalGateBackScreen : Script
{
    protected override void OnStart()
    {
        if (GetComponent<Renderer>()?.Material is { } material && material.Has("_Color"))
            material.Color = AppSettings.instance.effect.parentalGateBackScreen.color;
    }
}
