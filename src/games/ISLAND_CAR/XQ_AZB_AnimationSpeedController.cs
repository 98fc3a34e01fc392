using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Plays the clips and the idle sound of a car. The faster the car drives, the faster are the clips. The fourth letter of the object's name
/// chooses the clips and sounds.
/// </summary>
[AlsoNamed("CarAnimation")]
[Needs(typeof(Animation))]
public sealed class XQ_AZB_AnimationSpeedController : Script
{
    private const string Sounds = "GAMES/ISLAND_CAR/CARS/";
    private const float Crawl = 0.2f;

    public Animation? trackAnimation;

    private AnimationState? drive, track;
    private AudioClip? idleAudioClip, goAudioClip;
    private AudioController.Sound? idling;
    private Var<bool>? isLoaded;

    /// <summary>The group of the go sound. The idle sound is played in the same group.</summary>
    private string groupName = "";

    /// <summary>True when the car stands and the state machine on the parent object knows it.</summary>
    private bool stopped;

    public string GoClipName() => $"Car{Name[3]}_Go";
    public string IdleClipName() => $"Car{Name[3]}_Idle";
    public string TrackClipName() => "Track";

    /// <summary>Called when the car gets fuel. The state machine on the parent object then plays the car's clip again.</summary>
    public void FastStart() => StateMachine.Send(Transform.Parent?.SceneObject, "XQ/AZB/LOCAL/CarPlayFastStart");

    /// <summary>Tells the state machine on the parent object that the car stops.</summary>
    public void Stop() => StateMachine.Send(Transform.Parent?.SceneObject, "XQ/AZB/LOCAL/CarPlayStop");

    public static string? GetCurrentClipName(Animation animation) => animation.FirstOrDefault(state => state.Enabled)?.Name;

    /// <summary>Stops the playing clips at their first pose. Sounds with the same names as these clips stop too.</summary>
    public static void ResetAnimation(SceneObject? target)
    {
        if (!target || target.GetComponent<Animation>() is not { } animation) return;
        var playing = animation.Where(state => state.Playing).ToList();
        foreach (var state in playing)
        {
            state.Time = 0;
            animation.Sample();
            state.Enabled = false;
            Audio.AbortSound(state.Name);
        }
    }

    protected override void OnStart()
    {
        drive = GetComponent<Animation>()![GoClipName()];
        track = trackAnimation?[TrackClipName()];
        idleAudioClip = JW_SoundLoader.GetAudioclip(Sounds + IdleClipName());
        goAudioClip = JW_SoundLoader.GetAudioclip(Sounds + GoClipName(), out groupName);
        isLoaded = Globals.Find<bool>("XQ/AZB/isGameLoaded");
    }

    protected override void OnDisable()
    {
        idling?.Destroy();
        if (goAudioClip) Audio.AbortSound(goAudioClip);
    }

    protected override void OnUpdate()
    {
        if (isLoaded is not { Value: true })
        {
            // The car drives even while the game is still loading, for old scenes.
            SetPace(1);
            if (drive is { Playing: false }) GetComponent<Animation>()!.Play(drive.Name);
            return;
        }
        var engine = XQ_AZB_GameManager.instance;
        var speed = engine?.CurrentSpeed ?? 0;
        // When the car drives four times as fast, the clips are only twice as fast.
        SetPace(MathF.Sqrt(speed));
        if (speed > Crawl)
        {
            stopped = false;
            idling?.Destroy();
            return;
        }
        // A car that has just got fuel still stands, but its clip and go sound have begun.
        var isStarting = engine?.TargetSpeed > 0;
        if (!stopped && !isStarting) EndDrive();
        // The graph may have stopped all sounds while the car stands.
        if (!idling) idling = Audio.PlaySound(idleAudioClip, loop: true, group_name: groupName);
    }

    private void SetPace(float pace)
    {
        drive?.Speed = pace;
        track?.Speed = pace;
    }

    private void EndDrive()
    {
        stopped = true;
        // The state machine on the parent object has started the go sound.
        if (goAudioClip) Audio.AbortSound(goAudioClip);
        ResetAnimation(SceneObject);
        Stop();
    }
}
