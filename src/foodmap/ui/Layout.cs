using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The root of an interface that outlives scenes.</summary>
public sealed class UIManager : KeptInstance<UIManager>
{
    protected override void OnWake() => Claim();

    /// <summary>A sound without volume is played first, so that the first real one starts at once.</summary>
    protected override void OnStart() => Audio.PlaySound(JW_SoundLoader.GetAudioclip("CvetokChast"), volume: 0);
}

/// <summary>A placement for camera aspects strictly between the two values of <see cref="ratio"/>.</summary>
public sealed class Aspect
{
    public Vector2 ratio;
    public Vector3 position, rotation, scale = Vector3.One;
    public float orthographicSize;
}

/// <summary>Takes the first placement that fits, whenever the main camera's aspect changes.</summary>
public sealed class AspectAdaptation : Script
{
    public List<Aspect> aspects = [];

    private float cameraAspect;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } mainCamera || mainCamera.Aspect == cameraAspect) return;
        cameraAspect = mainCamera.Aspect;
        if (aspects.Find(Fits) is not { } found) return;
        Transform.LocalPosition = found.position;
        Transform.EulerAngles = found.rotation;
        Transform.LocalScale = found.scale;
        GetComponent<Camera>()?.Size = found.orthographicSize;
    }

    private bool Fits(Aspect entry) => entry.ratio.x < cameraAspect && cameraAspect < entry.ratio.y;
}

/// <summary>Gives its canvas the main camera of each new scene.</summary>
public sealed class SetCameraWorldToCanvas : Script
{
    protected override void OnEnable() => Scenes.Loaded += Follow;
    protected override void OnDisable() => Scenes.Loaded -= Follow;

    private void Follow(Scene scene, LoadMode mode)
    {
        StopAllRoutines();
        if (GetComponent<Canvas>() is { } canvas) StartRoutine(TakeMainCamera(canvas));
    }

    private static IEnumerator TakeMainCamera(Canvas canvas)
    {
        while (!Camera.Main) yield return null;
        canvas.Camera = Camera.Main;
    }
}
