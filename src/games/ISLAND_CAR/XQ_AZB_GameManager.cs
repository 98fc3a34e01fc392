using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Drives the car. Fuel raises the speed to a target, and then the car coasts to a standstill. The road scrolls at the same speed.
/// </summary>
[AlsoNamed("CarEngine")]
public sealed class XQ_AZB_GameManager : Script
{
    /// <summary>Stands for a missing argument of <see cref="AddFuel"/>.</summary>
    public const float Unset = -1;

    /// <summary>The number of dust particles in a second at the top speed.</summary>
    private const float MostDust = 5;

    /// <summary>The car is on a slope if it is more than this many units above or below the flat road.</summary>
    private const float LeastRise = 50;

    public float SpeedDelta = 3, burstSpeed = 10, maxBurstDuration = 0.6f;

    /// <summary>The height of the player on the flat road. Without a value, it is the height at the start.</summary>
    public float initialYPlayerPosition = float.NaN;
    public float acceleration = 10, decceleration = 0.5f, endGameSpeed = 5, hillSpeed = 3, cameraMaxDeltaSizeAndPos = 50;
    /// <summary>Shows how much of the game the child has done. The value 1 is the end of the game.</summary>
    public Slider? slider;
    public SceneObject? player;
    public Particles? trailParticles, dustParticles;

    private Var<float>? roadSpeed;
    private Var<bool>? isInCave;
    private Camera? cam;
    private Tween? sliderTweener;
    private float burstLeft;

    /// <summary>The view while the car stands.</summary>
    private WholeView? resting;
    private bool zooms;

    static XQ_AZB_GameManager() => Statics.OnReset(() => instance = null);

    public event Action<float>? OnTargetSpeedChanged, OnCurrentSpeedChanged, OnAccelerationChanged, OnDeccelerationChanged;

    public static XQ_AZB_GameManager? instance { get; private set; }

    public float TargetSpeed { get; set => Change(out field, value, OnTargetSpeedChanged); }
    public float CurrentSpeed { get; set => Change(out field, value, OnCurrentSpeedChanged); }
    public float Acceleration { get => acceleration; set => Change(out acceleration, value, OnAccelerationChanged); }
    public float Decceleration { get => decceleration; set => Change(out decceleration, value, OnDeccelerationChanged); }

    /// <summary>True while the car is held at its top speed.</summary>
    public bool Burst
    {
        get => burstLeft > 0;
        set
        {
            burstLeft = value ? maxBurstDuration : 0;
            trailParticles?.Emits = value;
        }
    }

    /// <summary>True in the last phase of the game. The phase never ends, so setting the property to false does nothing.</summary>
    public bool EndGame
    {
        get;
        set
        {
            if (!value) return;
            field = true;
            TargetSpeed = endGameSpeed;
            Burst = false;
            // In this phase, the car speeds up and slows down faster than before.
            Acceleration = 50;
            Decceleration = 1;
        }
    }

    /// <summary>
    /// The seconds until the car stands. While the car slows down, these are the seconds until it reaches the target speed, even if this
    /// speed is not 0.
    /// </summary>
    public float CurrentEngineTime
    {
        get
        {
            if (TargetSpeed < CurrentSpeed) return burstLeft + Seconds(CurrentSpeed - TargetSpeed, decceleration);
            var speedingUp = Seconds(TargetSpeed - CurrentSpeed, acceleration);
            var coasting = Seconds(TargetSpeed, decceleration);
            return burstLeft + speedingUp + coasting;
        }
    }

    public void AddFuel(float targetSpeedDelta = Unset, float setSlideTo = Unset)
    {
        var gained = targetSpeedDelta < 0 ? SpeedDelta : targetSpeedDelta;
        TargetSpeed = Math.Clamp(CurrentSpeed + gained, 0, burstSpeed);
        Burst = !EndGame && TargetSpeed == burstSpeed;
        if (player) player.GetComponentInChildren<XQ_AZB_AnimationSpeedController>()?.FastStart();
        if (setSlideTo == Unset) return;
        // The slider is about to show the end of the game, so the last phase begins.
        if (setSlideTo == 1) EndGame = true;
        Slide(setSlideTo);
    }

    /// <summary>Sets whether the view widens with the speed.</summary>
    public void EnableCinematicEffects(bool isActive)
    {
        zooms = isActive;
        if (SceneCamera.GetMainCamera() is { } view) resting ??= new(view);
    }

    protected override void OnWake()
    {
        instance = this;
        OnCurrentSpeedChanged += ShowSpeed;
    }

    protected override void OnStart()
    {
        roadSpeed = Globals.Find<float>("XQ/AZB/tileSpeedModifier");
        isInCave = Globals.Find<bool>("XQ/AZB/isInCave");
        if (player && float.IsNaN(initialYPlayerPosition)) initialYPlayerPosition = player.Transform.Position.y;
        ShowSpeed(CurrentSpeed);
    }

    protected override void OnUpdate()
    {
        StepSpeed();
        // In a pause and in slow motion, the view keeps its size.
        if (zooms && Time.Scale > 0.5f) Zoom();
        burstLeft = MathF.Max(burstLeft - Time.Delta, 0);
        if (Burst) TargetSpeed = burstSpeed;
        // The slider is full at the end of the game. It disappears when the car stands.
        if (slider && slider.Value == 1 && CurrentSpeed <= 0) slider.SceneObject.SetActive(false);
    }

    private static void Change(out float speed, float value, Action<float>? listeners)
    {
        speed = value;
        listeners?.Invoke(value);
    }

    private static float Seconds(float change, float rate) => rate > 0 ? change / rate : 0;

    private void StepSpeed()
    {
        if (TargetSpeed < CurrentSpeed)
        {
            CurrentSpeed = MathF.Max(CurrentSpeed - decceleration * Time.Delta, TargetSpeed);
            // On a slope in the cave, the car goes no slower than hillSpeed.
            if (hillSpeed > CurrentSpeed && IsOnCaveSlope()) TargetSpeed = hillSpeed;
        }
        if (TargetSpeed > CurrentSpeed) CurrentSpeed = MathF.Min(CurrentSpeed + acceleration * Time.Delta, TargetSpeed);
        // When the car has reached its target, it begins to coast to a standstill. During a burst, OnUpdate sets the target again.
        if (TargetSpeed == CurrentSpeed) TargetSpeed = 0;
        roadSpeed?.Value = CurrentSpeed;
    }

    private bool IsOnCaveSlope() =>
        isInCave is { Value: true } && player && MathF.Abs(player.Transform.Position.y - initialYPlayerPosition) > LeastRise;

    private void Slide(float goal)
    {
        sliderTweener?.Stop();
        if (!slider) return;
        // In the last phase of the game, the slider is full before the car stands.
        var seconds = EndGame ? CurrentEngineTime / 1.5f : CurrentEngineTime;
        sliderTweener = Tweens.Run(slider.Value, goal, seconds, at => slider.Value = at).For(slider);
    }

    private void ShowSpeed(float speed)
    {
        dustParticles?.Rate = speed / burstSpeed * MostDust;
        // When the time of a burst is over, nobody sets Burst to false. So the trail is switched off here.
        trailParticles?.Emits = Burst;
    }

    private void Zoom()
    {
        if (!cam) cam = SceneCamera.GetMainCamera();
        if (!cam || resting == null) return;
        var wider = CurrentSpeed / burstSpeed * cameraMaxDeltaSizeAndPos;
        cam.Size = resting.Size + wider;
        // The faster the car is, the further the view also shifts back.
        cam.Transform.Position = cam.Transform.Position with { x = -wider / 2 };
    }
}
