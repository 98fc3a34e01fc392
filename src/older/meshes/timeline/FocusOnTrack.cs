using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Each clip flies the main camera to an object.</summary>
public sealed class FocusOnTrack : TimelineTrack<FocusOnClip>;

public enum FocusOnScreenMode { AnyScreen = 0, BigScreenOnly = 1, SmallScreenOnly = 2 }

public sealed class FocusOnClip : SpannedClip
{
    public ExposedReference<SceneObject> ObjectForFocus = new();
    public string objectForFocusName = "";
    public FocusOnBehaviour Template = new();

    public override TimelineBehaviour Create(TimelineDirector director)
    {
        var flight = Template.Copy();
        flight.ObjectForFocus = director.Find(ObjectForFocus, objectForFocusName);
        flight.TimeStart = Span.start;
        flight.TimeEnd = Span.end;
        return flight;
    }
}

public sealed class FocusOnBehaviour : TimelineBehaviour
{
    public SceneObject? ObjectForFocus;
    [Curve(0, 0, 1, 1)] public Curve Curve = Curve.Linear(0, 0, 1, 1);
    public FocusOnScreenMode FocusMode;
    public bool IgnoreInterfaceBanners = true, IgnoreDeviceSafeArea = true;
    public float Size = 1, HorizontalOffset, VerticalOffset;

    /// <summary>The clip's place on the timeline, for other code. This class does not use these times itself.</summary>
    public double TimeStart, TimeEnd;

    private FocusOn? driven;

    public override void Play()
    {
        driven = null;
        if (!ObjectForFocus || FocusOn.GetInstance() is not { } focus) return;
        var otherScreensOnly = focus.IsSmallScreen ? FocusOnScreenMode.BigScreenOnly : FocusOnScreenMode.SmallScreenOnly;
        if (FocusMode == otherScreensOnly) return;
        focus.Configure(Item!.Length, Size, IgnoreInterfaceBanners, IgnoreDeviceSafeArea, HorizontalOffset, VerticalOffset);
        focus.FlyingCurve = Curve;
        focus.ObjectsForFocus.Clear();
        focus.ObjectsForFocus.Add(ObjectForFocus);
        focus.PrepareDataForFlying();
        driven = focus;
    }

    public override void Frame(EngineObject? bound, float time)
    {
        // A flight that begins during the clip takes the camera over.
        if (driven is { IsFlying: true }) driven = null;
        if (ObjectForFocus && driven) driven.SetCurrentPosition(time);
    }

    // The clip is over, so the camera takes its final place.
    public override void Pause() => Frame(null, float.PositiveInfinity);

    internal FocusOnBehaviour Copy() => (FocusOnBehaviour)MemberwiseClone();
}

/// <summary>No track uses this mixer, because each clip flies the camera by itself.</summary>
public sealed class FocusOnMixerBehaviour : TimelineMixer;
