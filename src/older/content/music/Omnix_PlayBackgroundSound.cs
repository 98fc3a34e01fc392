using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Plays the menu's music on <see cref="sourceMain"/> and a game's music on <see cref="sourceBack"/>. Fades from one to the other when a
/// game begins or ends.
/// </summary>
public sealed class Omnix_PlayBackgroundSound : Script
{
    public GamesOrder? games;
    public float volume = 0.5f;

    /// <summary>In spite of its name, this is the length of every fade in seconds.</summary>
    public float fadeSpeed = 0.5f;

    public AudioSource? sourceMain, sourceBack;

    private string prevLevelName = "";
    private bool isTurnedOff;

    private float internalVolume => PlayerPrefs.GetInt(MusicEvents.Setting, 1) == 1 ? volume : 0;
    private bool PlaysGameMusic => sourceBack && sourceBack.Playing;

    public void FadeSound()
    {
        // Game music that a graph has turned off stays off until the graph turns it on.
        if (PlaysGameMusic) Fade(sourceBack, isTurnedOff ? 0 : internalVolume);
        else Fade(sourceMain, internalVolume);
    }

    public void OffSound() => FadeGameMusic(0, turnedOff: true);

    public void OnSound() => FadeGameMusic(internalVolume, turnedOff: false);

    protected override void OnWake()
    {
        Scenes.Opening += OnOpening;
        Scenes.Loaded += OnLoaded;
        Scenes.Unloaded += OnUnloaded;
        Messenger.Subscribe(MusicEvents.Enabled, FadeSound);
        Messenger.Subscribe(MusicEvents.Off, OffSound);
        Messenger.Subscribe(MusicEvents.On, OnSound);
        sourceMain?.Play();
    }

    protected override void OnDestroy()
    {
        Scenes.Opening -= OnOpening;
        Scenes.Loaded -= OnLoaded;
        Scenes.Unloaded -= OnUnloaded;
        Messenger.Unsubscribe(MusicEvents.Enabled, FadeSound);
        Messenger.Unsubscribe(MusicEvents.Off, OffSound);
        Messenger.Unsubscribe(MusicEvents.On, OnSound);
    }

    // Stops the sounds before the new scene wakes, because its own first sounds must be heard.
    private void OnOpening(string scene) => AudioController.StopAll();

    private void OnLoaded(Scene scene, LoadMode mode)
    {
        var order = games ?? GamesOrder.Instance;
        IconsPool.NoteGame(order, scene.Name);
        // When the same game starts again, its music plays on. Music that a graph has turned off must start again, even if it is still
        // fading out.
        var playsOn = PlaysGameMusic && sourceBack?.Volume != 0 && !isTurnedOff;
        if (scene.Name == prevLevelName && playsOn) return;
        prevLevelName = scene.Name;
        var index = order.vs.IndexOf(scene.Name);
        if (index >= 0) PlayGame(order, index);
        else PlayMenu();
    }

    private void OnUnloaded(Scene scene)
    {
        // Games are loaded over the category map "ICONS". When a game ends, the map is not loaded again, so its music has to start here.
        if (Scenes.Active?.Name != "ICONS") return;
        AudioController.StopAll();
        PlayMenu();
    }

    private void PlayGame(GamesOrder order, int index)
    {
        isTurnedOff = false;
        Fade(sourceMain, 0);
        sourceBack?.Clip = order.audioClips.ElementAtOrDefault(index);
        sourceBack?.Play();
        Fade(sourceBack, internalVolume);
    }

    private void PlayMenu()
    {
        Fade(sourceMain, internalVolume);
        sourceBack?.Stop();
        // The music of the next game fades in from 0.
        Fade(sourceBack, 0);
    }

    /// <summary>Does nothing when the menu has no music.</summary>
    private void FadeGameMusic(float to, bool turnedOff)
    {
        if (!sourceMain || !sourceMain.Clip) return;
        isTurnedOff = turnedOff;
        Fade(sourceBack, to);
    }

    private void Fade(AudioSource? source, float to)
    {
        if (!source) return;
        Tweens.Complete(source);
        source.VolumeTo(to, fadeSpeed);
    }
}
