using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.FoodMap;

public interface IFader
{
    /// <summary>A fade has ended, a covering one or a revealing one.</summary>
    event Action<Scene, LoadMode>? Ended;

    /// <summary>The screen begins to be covered.</summary>
    event Action<Scene>? Started;

    float Duration { get; }
    bool Animating { get; }
    void Show();
    void Hide();
}

/// <summary>Covers the screen gradually and uncovers it at once.</summary>
public sealed class Fader : Script, IFader
{
    /// <summary>The backdrop, then its decorations.</summary>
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

    /// <summary>Covers the screen at once, without telling anybody.</summary>
    public void Cover()
    {
        for (var i = 0; i < images.Length; i++)
        {
            images[i].SceneObject.SetActive(true);
            images[i].Color = ColorOf(i, show: true);
        }
    }

    private void Begin(bool show)
    {
        fade?.Stop();
        fade = StartRoutine(Fade(show));
    }

    private IEnumerator Fade(bool show)
    {
        Animating = true;
        for (var i = 0; i < images.Length; i++)
        {
            images[i].SceneObject.SetActive(show);
            Tweens.Stop(images[i]);
            images[i].ColorTo(ColorOf(i, show), Duration);
        }
        if (images.Length > 0) yield return Wait.Seconds(Duration);
        Animating = false;
        if (Scenes.Active is { } scene) Ended.Raise(scene, LoadMode.Single);
    }

    private Color ColorOf(int image, bool show)
    {
        if (image > 0) return Color.White.WithAlpha(show ? 1 : 0);
        return show ? faderActiveColor : faderInactiveColor;
    }
}

/// <summary>On the fader's logo: the picture for the current language, else the first one.</summary>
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
        // The first picture, as a stand-in, keeps the size that the image has.
        if (found != null) image.SetNativeSize();
    }

    public sealed class Settings
    {
        public List<VornAppUILang> Languages = [];
        public Texture? Sprite;
    }
}
