using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>One tune at a time: the map's, or the one that the list of games names. It restarts only when the tune changes.</summary>
[Needs(typeof(AudioSource))]
public sealed class BackgroundSound : Script
{
    public const string FirstScene = CurrentMapName.Default;

    public AudioClip? backgroundAudioOnStartAndMap;
    public GamesOrder? gamesOrder;

    /// <summary>Games that get silence, whatever the list says.</summary>
    public List<string> sceneNameWithSelfBackgroundMusic =
        ["CAKE_FOR_MOMMY", "JOLLY_EGGS", "HALLOWEEN", "CHRISTMAS_GAME", "CREATION", "GAS_STATION", "SHOP", "PAROCHKI"];

    [Inject] private ISoundMaster? soundMaster;
    private AudioSource audioSource = null!;

    /// <summary>In spite of its name, true means that music is on.</summary>
    public bool MuteSound => soundMaster?.MusicEnabled ?? true;

    protected override void OnWake()
    {
        audioSource = GetComponent<AudioSource>()!;
        Scenes.Loaded += Follow;
        SettingsManager.ChangeSoundState += ApplySwitch;
        Messenger.Subscribe(MusicEvents.Off, TurnOff);
        Messenger.Subscribe(MusicEvents.On, TurnOn);
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= Follow;
        SettingsManager.ChangeSoundState -= ApplySwitch;
        Messenger.Unsubscribe(MusicEvents.Off, TurnOff);
        Messenger.Unsubscribe(MusicEvents.On, TurnOn);
    }

    /// <summary>Silence that a game wants ends with its scene at the latest.</summary>
    private void TurnOff() => audioSource.Mute = true;

    /// <summary>It stays silent while the child has music switched off.</summary>
    private void TurnOn() => audioSource.Mute = !MuteSound;
    private void ApplySwitch(bool _) => TurnOn();

    private void Follow(Scene scene, LoadMode mode)
    {
        TurnOn();
        var clip = ClipFor(scene.Name);
        if (clip == audioSource.Clip) return;
        audioSource.Stop();
        audioSource.Clip = clip;
        if (clip) audioSource.Play();
    }

    private AudioClip? ClipFor(string scene)
    {
        if (scene is "Start" or FirstScene || SceneManager.GetSceneType(scene) == SceneType.Map) return backgroundAudioOnStartAndMap;
        if (sceneNameWithSelfBackgroundMusic.Contains(scene)) return null;
        var order = gamesOrder ?? GamesOrder.Instance;
        // Of several entries for a game the last one counts. A scene that is not listed keeps the tune before it.
        var index = order.vs.LastIndexOf(scene);
        return index < 0 ? audioSource.Clip : order.audioClips.ElementAtOrDefault(index);
    }
}
