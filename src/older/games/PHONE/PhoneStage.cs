using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Brings the camera nearer in wide windows, and tells whether the screen is a small one.</summary>
public sealed class QY_PHONE_CAMERAPOSITION : InstantAction
{
    private const float UsualAspect = 1.33f, UsualSize = 768, WideAspect = 1.6f, WideSize = 650;

    /// <summary>
    /// Gives the state machine a position that depends on the window: 550 in a square window, 50 in a window of 2:1, and evenly spread
    /// between these shapes.
    /// </summary>
    public Var<float> rezultPosition = new();
    public Var<float> maxInch = 6.5f, maxAspect = 1.7f, cameraOrtoSize = 768f;
    public Var<bool> triggerMoveCam = new();

    /// <summary>
    /// The size of the camera's view. If <paramref name="maxAspect"/> is 1.7, the size falls evenly from 768 at the aspect 1.33 to 682 just
    /// below the aspect 1.6. From the aspect 1.6 on, the size is 650.
    /// </summary>
    public static float SizeFor(float aspect, float maxAspect)
    {
        if (aspect <= UsualAspect) return UsualSize;
        if (aspect >= WideAspect) return WideSize;
        return UsualSize - (UsualSize - WideSize) * (aspect - UsualAspect) / (maxAspect - UsualAspect);
    }

    protected override void Work()
    {
        triggerMoveCam.Value = SysUtilsProxy.screenSize < maxInch.Value;
        if (Camera.Main is not { } camera) return;
        cameraOrtoSize.Value = SizeFor(camera.Aspect, maxAspect.Value);
        camera.Size = cameraOrtoSize.Value;
        rezultPosition.Value = 1050 - 500 * camera.Aspect;
    }
}

/// <summary>Stops the eyes below an object from following anything.</summary>
public sealed class QY_PHONE_OFFLooker : InstantAction
{
    public OwnerVar GO = new();

    protected override void Work()
    {
        foreach (var looker in GO.Value?.ShownParts<Looker>() ?? []) looker.Enabled = false;
    }
}

/// <summary>Does nothing.</summary>
public sealed class QY_PHONE_RandomPOSITION : Script;
