using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Something that can be shown, hidden and touched. A tap runs <see cref="OnTouch"/> before <see cref="OnMouseUpUI"/>.</summary>
public class UIElement : Script
{
    /// <summary>How long every small move of an element takes.</summary>
    public const float Seconds = 0.3f;
    private const float SimulatedPressSeconds = 0.5f;

    public event Action? Showed, Hided;

    public Rectangle? RectTransform => Transform as Rectangle;
    public bool UsingRectTransform => RectTransform != null;
    [NotCopied] public Vector3 InitialScale { get; private set; }

    public void Show()
    {
        Showed.Raise();
        DoShow();
    }

    public void Hide()
    {
        if (SceneObject.ActiveSelf) Hided.Raise();
        DoHide();
    }

    /// <summary>Presses and releases itself. Unlike at a finger's tap, the release feedback starts before the touch acts.</summary>
    public void SimulateTouch() => StartRoutine(PressItself());

    protected static void PlayEffect(string clip, float volume = 1) => Audio.PlaySound(JW_SoundLoader.GetAudioclip(clip), volume);

    protected virtual void DoShow() => SceneObject.SetActive(true);
    protected virtual void DoHide() => SceneObject.SetActive(false);
    protected virtual void DoAwake() { }
    protected virtual void DoStart() { }
    protected virtual void OnTouch() { }
    protected virtual void OnMouseDownUI() { }
    protected virtual void OnMouseUpUI() { }
    protected virtual void PlayTouchSound() { }

    protected sealed override void OnWake()
    {
        InitialScale = Transform.LocalScale;
        DoAwake();
    }

    protected sealed override void OnStart() => DoStart();

    /// <summary>Listeners hear that it is gone; a dying element has nothing left to animate.</summary>
    protected override void OnDestroy()
    {
        if (SceneObject.ActiveSelf) Hided.Raise();
    }

    private void OnMouseDownMT()
    {
        if (!IsActiveAndEnabled) return;
        PlayTouchSound();
        OnMouseDownUI();
    }

    private void OnMouseUpAsButtonMT()
    {
        if (IsActiveAndEnabled) OnTouch();
    }

    private void OnMouseUpMT()
    {
        if (IsActiveAndEnabled) OnMouseUpUI();
    }

    private IEnumerator PressItself()
    {
        OnMouseDownMT();
        yield return Wait.Seconds(SimulatedPressSeconds);
        OnMouseUpMT();
        OnMouseUpAsButtonMT();
    }
}
