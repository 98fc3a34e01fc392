using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>A bubble in the interface that shows the words of a watched caption for five seconds whenever they change.</summary>
[AlsoNamed("ErrorBubble")]
public sealed class QV_SetErrorText : Script
{
    private const float ShownSeconds = 5;

    /// <summary>
    /// A bubble of the largest width shrinks again only when its words are this much narrower. Words near the limit would otherwise switch
    /// the width back and forth.
    /// </summary>
    private const float Slack = 60;

    /// <summary>The object with the watched caption.</summary>
    public SceneObject? text;

    /// <summary>
    /// The largest width of a text in one line, without the padding of the bubble. A longer text is broken into lines, in a bubble of
    /// exactly this width.
    /// </summary>
    public float maxWidth = float.MaxValue;

    private Image? background;
    private SizeFitter? fitter;
    private RichTextUI? words;
    private RichText? watched;
    private Routine? showing;
    private string currentText = "";

    /// <summary>By how much the bubble is wider than its words. This difference stays as it was authored.</summary>
    private float padding;

    /// <summary>
    /// The fitter's mode tells which width the bubble has: <see cref="FitMode.Unconstrained"/> stands for the largest width, and
    /// <see cref="FitMode.PreferredSize"/> for the width of the words.
    /// </summary>
    private bool IsWidest
    {
        get => fitter?.Horizontal == FitMode.Unconstrained;
        set => fitter?.Horizontal = value ? FitMode.Unconstrained : FitMode.PreferredSize;
    }

    public void OnParentalGateShown(bool created) => Hide();

    public IEnumerator SetTextRoutine(string newText)
    {
        currentText = newText;
        words?.Text = newText;
        Show(false);
        if (newText.Length == 0) yield break;
        // The layout needs a frame to measure the new words.
        yield return null;
        FitWidth();
        Show(true);
        yield return Wait.Seconds(ShownSeconds);
        Show(false);
    }

    protected override void OnStart()
    {
        background = GetComponent<Image>();
        fitter = GetComponent<SizeFitter>();
        words = GetComponentInChildren<RichTextUI>();
        watched = text?.GetComponent<RichText>();
        if (words && Transform is Rectangle bubble) padding = MathF.Max(0, bubble.Size.x - words.Area.width);
        Show(false);
        Messenger.Subscribe<bool>(AMEvents.pgShowUIView, OnParentalGateShown);
    }

    protected override void OnUpdate()
    {
        if (!watched || watched.Text == currentText) return;
        StopRoutine(showing);
        showing = StartRoutine(SetTextRoutine(watched.Text));
    }

    // A disabled object runs no routines, so the routine could not hide the bubble any more.
    protected override void OnDisable() => Hide();
    protected override void OnDestroy() => Messenger.Unsubscribe<bool>(AMEvents.pgShowUIView, OnParentalGateShown);

    private void FitWidth()
    {
        if (!fitter || !words || Transform is not Rectangle bubble) return;
        // A bubble with MinSize never changes its width, for old scenes.
        if (fitter.Horizontal == FitMode.MinSize) return;
        var oneLine = words.PreferredWidth;
        IsWidest = IsWidest ? oneLine >= maxWidth - Slack : oneLine > maxWidth;
        var width = IsWidest ? maxWidth : oneLine + padding;
        bubble.SetSize(axis: 0, width);
        // Words that are not anchored to both sides of the bubble do not follow its width by themselves.
        (words.Transform as Rectangle)?.SetSize(axis: 0, width - padding);
    }

    private void Hide()
    {
        StopRoutine(showing);
        Show(false);
    }

    // The background is switched off, but the words only become transparent, for old scenes.
    private void Show(bool shown)
    {
        if (background) background.Enabled = shown;
        if (words) words.Alpha = shown ? 1 : 0;
    }
}
