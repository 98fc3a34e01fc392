using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Something that can be shown, hidden and touched.</summary>
public class UIElement : Script
{
    /// <summary>The duration of the small moves of an element.</summary>
    public const float Seconds = 0.3f;
    private const float SimulatedPressSeconds = 0.5f;

    /// <summary>Raised by each call of <see cref="Show"/>, even if the element is already shown.</summary>
    public event Action? Showed;

    /// <summary>Raised only when the element was shown until now.</summary>
    public event Action? Hided;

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

    /// <summary>Presses the element, and releases it half a second later.</summary>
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

    /// <summary>Raises Hided, but does not call DoHide, because an element that is being destroyed cannot be animated.</summary>
    protected override void OnDestroy()
    {
        if (SceneObject.ActiveSelf) Hided.Raise();
    }

    // The pointer calls this method and the next two by their names.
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
