using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

public record struct CameraState(Vector3 Position, float Size);

/// <summary>
/// Flies its camera, in real time, to where some objects fill the free part of the screen. Each camera tag has one instance.
/// </summary>
[OnePerObject, Needs(typeof(Camera))]
public sealed partial class FocusOn : Script
{
    public const float DefaultTime = 0.5f, DefaultSize = 1, DefaultSizeSmall = 1;
    public const float DefaultHorizontalOffset = 0, DefaultHorizontalOffsetSmall = 0;
    public const float DefaultVerticalOffset = 0, DefaultVerticalOffsetSmall = 0;

    private const float SmallScreenInches = 7.2f;

    private static readonly Dictionary<string, FocusOn> Instances = [];

    public List<SceneObject?> ObjectsForFocus = [];
    public float TransitionDuration = DefaultTime;

    /// <summary>The share of the free area that the objects fill. The second value is for small screens.</summary>
    public float ObjectSpace = DefaultSize, ObjectSpaceSmall = DefaultSizeSmall;

    /// <summary>Keeps the objects clear of the banners.</summary>
    public bool UseUISpace;

    /// <summary>Keeps the objects inside the device's safe area.</summary>
    public bool UseSafeArea;

    /// <summary>Leaves the children of the objects out when the objects are measured.</summary>
    public bool DontCheckChildInObjects;

    /// <summary>Shifts the objects right or up, in halves of the view.</summary>
    public float HorizontalOffset, HorizontalOffsetSmall, VerticalOffset, VerticalOffsetSmall;

    /// <summary>The banners at the four edges of the screen.</summary>
    public List<SceneObject?> ObjectsBannerUp = [], ObjectsBannerDown = [], ObjectsBannerLeft = [], ObjectsBannerRight = [];

    /// <summary>
    /// The camera that shows the banners. It can be left out when the banners lie on an overlay canvas, or when the camera of this object
    /// shows them.
    /// </summary>
    public Camera? UICamera;
    public Curve? FlyingCurve;

    /// <summary>Measures turned pictures without most of the empty space in the corners of their boxes.</summary>
    public bool NeedCutCornersOnRotatedBounds = true;

    private CameraState start, target;
    private double startTime;
    private bool isStopped;

    static FocusOn() => Statics.OnReset(Instances.Clear);

    public Camera Camera => GetComponent<Camera>()!;
    [NotCopied] public bool IsFlying { get; private set; }
    [NotCopied] public bool IsSmallScreen { get; private set; }

    /// <summary>Returns the FocusOn of the first enabled camera with the tag. A camera without a FocusOn gets a new one.</summary>
    public static FocusOn? GetInstance(string tag = "MainCamera")
    {
        // The known FocusOn can belong to an earlier scene that is still loaded.
        if (Instances.TryGetValue(tag, out var known) && known && known.SceneObject.Scene == Scenes.Active) return known;
        if (Array.Find(Camera.All, camera => camera.SceneObject.Tag == tag) is not { } tagged) return null;
        var made = tagged.SceneObject.GetOrAddComponent<FocusOn>();
        Instances[tag] = made;
        return made;
    }

    /// <summary>
    /// Flies to the box, or to <see cref="ObjectsForFocus"/> without a box. Does nothing between <see cref="StopFlying"/> and
    /// <see cref="ResumeFlying"/>.
    /// </summary>
    public void StartFlying(Bounds? box = null)
    {
        if (isStopped) return;
        PrepareDataForFlying(box);
        startTime = Time.Real;
        IsFlying = true;
    }

    /// <summary>
    /// Sets start and target without flying, for callers that drive <see cref="SetCurrentPosition"/> themselves. A flight that is on its
    /// way ends here, because both would move the camera.
    /// </summary>
    public void PrepareDataForFlying(Bounds? box = null)
    {
        IsFlying = false;
        start = SaveCamera();
        target = Frame(box);
    }

    /// <summary>Shows the flight as it is at the given time, in seconds after its start.</summary>
    public void SetCurrentPosition(float time)
    {
        var progress = time < TransitionDuration ? time / TransitionDuration : 1;
        var weight = FlyingCurve is { Count: > 0 } curve ? curve.Evaluate(progress) : progress;
        Show(new(Vector3.Lerp(start.Position, target.Position, weight), Mathf.Lerp(start.Size, target.Size, weight)));
        if (progress >= 1) IsFlying = false;
    }

    public void StopFlying(bool setFinalPosition)
    {
        if (setFinalPosition) Show(target);
        IsFlying = false;
        isStopped = true;
    }

    public void ResumeFlying() => isStopped = false;

    /// <summary>
    /// Shows the objects at once, without a flight. A flight that is already on its way goes on, and ends at these objects too. Later
    /// flights use the given screen class.
    /// </summary>
    public void MoveCameraNow(bool useSmallScreen)
    {
        IsSmallScreen = useSmallScreen;
        target = Frame(null);
        Show(target);
    }

    public CameraState SaveCamera() => new(Transform.Position, Camera.Size);

    public CameraState GetFinalCameraState() => target;

    /// <summary>
    /// Flies to a saved state, even after <see cref="StopFlying"/>. The time becomes the new <see cref="TransitionDuration"/>, so later
    /// flights take just as long.
    /// </summary>
    public void LoadCamera(CameraState state, float time = DefaultTime)
    {
        start = SaveCamera();
        target = state;
        TransitionDuration = time;
        startTime = Time.Real;
        IsFlying = true;
    }

    protected override void OnWake()
    {
        // Only the FocusOn that GetInstance returns may stay.
        if (GetInstance(SceneObject.Tag) != this)
        {
            EngineConsole.Error($"FocusOn: instance with tag + {SceneObject.Tag} already exists. Self destroying", this);
            Destroy(this);
            return;
        }
        start = SaveCamera();
        target = start;
        IsSmallScreen = Device.Model.Contains("iPhone", StringComparison.OrdinalIgnoreCase)
            || Screen.Size.Magnitude / Screen.Dpi < SmallScreenInches;
    }

    protected override void OnLateUpdate()
    {
        if (IsFlying) SetCurrentPosition((float)(Time.Real - startTime));
    }

    private void Show(CameraState state)
    {
        Transform.Position = state.Position;
        Camera.Size = state.Size;
    }
}
