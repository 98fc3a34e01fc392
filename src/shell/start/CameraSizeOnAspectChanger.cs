using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Shows about the same width on every screen. Narrow screens show more above and below.</summary>
public sealed class CameraSizeOnAspectChanger : Script
{
    private const float IPadOrthographicSize = 910, DefaultOrthographicSize = 682, IPadAspect = 1.334f, DefaultAspect = 1.77f;

    [NotCopied] public Camera MainCamera { get; private set; } = null!;

    public void SetOrthographicSize() =>
        MainCamera.Size = Mathf.Lerp(IPadOrthographicSize, DefaultOrthographicSize,
            (MainCamera.Aspect - IPadAspect) / (DefaultAspect - IPadAspect));

    protected override void OnWake()
    {
        MainCamera = GetComponent<Camera>()!;
        Screen.Resized += SetOrthographicSize;
        // Other objects fit themselves to the camera when they start.
        SetOrthographicSize();
    }

    protected override void OnDestroy() => Screen.Resized -= SetOrthographicSize;
}
