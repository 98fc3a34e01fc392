using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>A bubble in the interface that shows the words of a watched caption for five seconds whenever they change.</summary>
public sealed class QV_SetErrorText : Script
{
    private const float ShownSeconds = 5;

    /// <summary>Keeps words near the limit from switching the width back and forth.</summary>
    private const float Slack = 60;

    /// <summary>The object with the watched caption.</summary>
    public SceneObject? text;
    public float maxWidth;

    private Image? background;
    private RichTextUI? words;
    private RichText? watched;
    private Routine? showing;
    private string currentText = "";

    public void OnParentalGateShown(bool created) => Hide();

    public IEnumerator SetTextRoutine(string newText)
    {
        currentText = newText;
        words?.Text = newText;
        Show(false);
        if (newText.Length == 0) yield break;
        // The layout measures the new words first.
        yield return null;
        FitWidth();
        Show(true);
        yield return Wait.Seconds(ShownSeconds);
        Show(false);
    }

    protected override void OnStart()
    {
        background = GetComponent<Image>();
        words = GetComponentInChildren<RichTextUI>();
        watched = text?.GetComponent<RichText>();
        Show(false);
        Messenger.Subscribe<bool>(AMEvents.pgShowUIView, OnParentalGateShown);
    }

    protected override void OnUpdate()
    {
        if (!watched || watched.Text == currentText) return;
        StopRoutine(showing);
        showing = StartRoutine(SetTextRoutine(watched.Text));
    }

    // Switching the object off ends the routine that would have hidden the bubble.
    protected override void OnDisable() => Hide();
    protected override void OnDestroy() => Messenger.Unsubscribe<bool>(AMEvents.pgShowUIView, OnParentalGateShown);

    private void FitWidth()
    {
        if (GetComponent<SizeFitter>() is not { } fitter || Transform is not Rectangle bubble || !words) return;
        var padding = MathF.Max(0, bubble.Size.x - words.Area.width);
        var width = words.PreferredWidth;
        fitter.Horizontal = fitter.Horizontal switch
        {
            FitMode.PreferredSize when width > maxWidth => FitMode.Unconstrained,
            FitMode.Unconstrained when width < maxWidth - Slack => FitMode.PreferredSize,
            var same => same,
        };
        // A fitter measures its own object only, not the words below it.
        if (fitter.Horizontal != FitMode.MinSize)
            bubble.SetSize(axis: 0, fitter.Horizontal == FitMode.Unconstrained ? maxWidth : width + padding);
    }

    private void Hide()
    {
        StopRoutine(showing);
        Show(false);
    }

    private void Show(bool shown)
    {
        if (background) background.Enabled = shown;
        if (words) words.Alpha = shown ? 1 : 0;
    }
}

/// <summary>Keeps an interface caption equal to a caption in the world, and its bubble fitted to it.</summary>
public sealed class TextErrorCopy : Script
{
    public RichText? richText;
    public SizeFitter? contentSize;

    protected override void OnUpdate()
    {
        if (!richText || GetComponent<RichTextUI>() is not { } text || text.Text == richText.Text) return;
        text.Text = richText.Text;
        if (contentSize) contentSize.Fit();
    }
}
