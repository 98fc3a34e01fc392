using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.FoodMap;

public interface IFader
{
    /// <summary>
    /// Raised at the end of each fade: when the screen is covered, and when it is uncovered. The load mode is always Single and has no
    /// meaning.
    /// </summary>
    event Action<Scene, LoadMode>? Ended;

    /// <summary>Raised when the fader begins to cover the screen.</summary>
    event Action<Scene>? Started;

    float Duration { get; }
    bool Animating { get; }
    void Show();
    void Hide();
}

/// <summary>Covers the screen gradually and uncovers it at once.</summary>
public sealed class Fader : Script, IFader
{
    /// <summary>The first image is the backdrop. The other images are decorations on it.</summary>
    public Image[] images = [];
    public Color faderActiveColor = Color.White, faderInactiveColor;

    private Routine? fade;

    public event Action<Scene, LoadMode>? Ended;
    public event Action<Scene>? Started;

    public float Duration => 0.5f;
    [NotCopied] public bool Animating { get; private set; }

    public void Show()
    {
        Begin(show: true);
        if (Scenes.Active is { } scene) Started.Raise(scene);
    }

    public void Hide() => Begin(show: false);

    /// <summary>Covers the screen at once and raises no events.</summary>
    public void Cover()
    {
        for (var i = 0; i < images.Length; i++)
        {
            images[i].SceneObject.SetActive(true);
            // Hide switches the images off at once, but their colours still fade out unseen. If that fade went on, the images would
            // become transparent again.
            Tweens.Stop(images[i]);
            images[i].Color = ColorOf(i, show: true);
        }
    }

    private void Begin(bool show)
    {
        fade?.Stop();
        // A fade that is replaced ends here.
        if (Animating) End();
        for (var i = 0; i < images.Length; i++)
        {
            // To hide, the images are switched off at once. They still fade out unseen, so that the next cover can fade in.
            images[i].SceneObject.SetActive(show);
            Tweens.Stop(images[i]);
            images[i].ColorTo(ColorOf(i, show), Duration);
        }
        // A fader on the same object as one of its images has now switched itself off. It cannot wait for the fade, so it ends at once.
        if (!show && !IsActiveAndEnabled) End();
        else fade = StartRoutine(WaitForFade());
    }

    private void End()
    {
        Animating = false;
        if (Scenes.Active is { } scene) Ended.Raise(scene, LoadMode.Single);
    }

    private IEnumerator WaitForFade()
    {
        Animating = true;
        if (images.Length > 0) yield return Wait.Seconds(Duration);
        End();
    }

    private Color ColorOf(int image, bool show)
    {
        if (image > 0) return Color.White.WithAlpha(show ? 1 : 0);
        return show ? faderActiveColor : faderInactiveColor;
    }
}

/// <summary>Shows the fader's logo for the current language. If there is none, the first logo of the list is shown.</summary>
public sealed class ChangeFadeLogo : Script
{
    public Image image = null!;
    public List<Settings> settingses = [];

    [Inject] private ILanguage? language;

    protected override void OnEnable()
    {
        var current = language?.Current ?? VornAppUILang.en;
        var found = settingses.Find(entry => entry.Languages.Contains(current));
        image.Picture = (found ?? settingses.FirstOrDefault())?.Sprite;
        // Without a logo for the language, the image keeps its size, for old scenes.
        if (found != null) image.SetNativeSize();
    }

    public sealed class Settings
    {
        public List<VornAppUILang> Languages = [];
        public Texture? Sprite;
    }
}
