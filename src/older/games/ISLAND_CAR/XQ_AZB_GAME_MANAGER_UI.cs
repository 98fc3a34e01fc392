/*
 * Connects sliders, buttons and texts to the car found in XQ_AZB_GameManager.instance at the
 * start. Input goes to the car, and the car's change events bring the new values back to the texts
 * and sliders. The speed per hit takes another way: it is kept here and in a global, and reaches
 * the car only as fuel when the hit button is clicked.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>A panel for tuning how the car drives.</summary>
public sealed class XQ_AZB_GAME_MANAGER_UI : Script
{
    /// <summary>
    /// A slider's share is multiplied by its maximum, so a share of 0.5 gives a deceleration of 1.
    /// </summary>
    public const float SPEEDBYHIT_MAX = 10, ACCELERATION_MAX = 10, DECCELERATION_MAX = 2;

    public RichTextBase? informationText, speedPerTrueHitText, accelerationText, deccelerationText;
    public Slider? speedPerTrueHitSlider, accelerationSlider, deccelerationSlider;
    public Button? trueHitButton, stopButton;

    private XQ_AZB_GameManager? car;
    private float speedPerTrueHit;

    protected override void OnStart()
    {
        car = XQ_AZB_GameManager.instance;
        // Without a car nothing is connected, so the handlers below can rely on a car.
        if (car == null) return;
        car.OnTargetSpeedChanged += ShowSpeeds;
        car.OnCurrentSpeedChanged += ShowSpeeds;
        car.OnAccelerationChanged += ShowAcceleration;
        car.OnDeccelerationChanged += ShowDeceleration;
        speedPerTrueHitSlider?.Changed.Add(share => SetSpeedPerHit(share * SPEEDBYHIT_MAX));
        accelerationSlider?.Changed.Add(share => car.Acceleration = share * ACCELERATION_MAX);
        deccelerationSlider?.Changed.Add(share => car.Decceleration = share * DECCELERATION_MAX);
        trueHitButton?.Clicked.Add(() => car.AddFuel(speedPerTrueHit));
        stopButton?.Clicked.Add(Stop);
    }

    private void Stop()
    {
        car?.CurrentSpeed = 0;
        car?.TargetSpeed = 0;
    }

    protected override void OnDestroy()
    {
        car?.OnTargetSpeedChanged -= ShowSpeeds;
        car?.OnCurrentSpeedChanged -= ShowSpeeds;
        car?.OnAccelerationChanged -= ShowAcceleration;
        car?.OnDeccelerationChanged -= ShowDeceleration;
    }

    private static void Show(RichTextBase? text, Slider? slider, string title, float value, float max)
    {
        // The second line stands above the slider and shows the values at the slider's two ends.
        text?.Text = $"{title} : {value}\n0{new string(' ', 44)}{max}";
        // The slider is only written when its share differs, so a value that came from the slider
        // does not set it again. For example, an acceleration of 5 belongs to the share 0.5.
        if (slider && !Mathf.Approximately(slider.Value, value / max)) slider.Value = value / max;
    }

    private void SetSpeedPerHit(float speed)
    {
        speedPerTrueHit = speed;
        Globals.Set("XQ/AZB/SpeedPerTrueHit", speed);
        // This speed is only set with its own slider, so the slider already shows the right value.
        Show(speedPerTrueHitText, slider: null, "Speed per True Hit", speed, SPEEDBYHIT_MAX);
    }

    /// <summary>
    /// Serves both speed events. The text shows both speeds, so they are read from the car and the
    /// argument is ignored.
    /// </summary>
    private void ShowSpeeds(float changed) =>
        informationText?.Text = $"Target speed : {car!.TargetSpeed}\nCurrent speed : {car.CurrentSpeed}";
    private void ShowAcceleration(float rate) => Show(accelerationText, accelerationSlider, "Acceleration", rate, ACCELERATION_MAX);
    private void ShowDeceleration(float rate) => Show(deccelerationText, deccelerationSlider, "Decceleration", rate, DECCELERATION_MAX);
}
