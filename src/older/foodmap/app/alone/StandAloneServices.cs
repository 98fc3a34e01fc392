using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap.Core;

/// <summary>The services of a build without the shell.</summary>
public sealed class ProjectContextInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<LifeCycle>();
        bindings.Single<Language>();
        bindings.Single<SoundMaster>();
        bindings.Single<HomeButtonReaction>();
    }
}

public sealed class LifeCycle : LifeCycleBase
{
    public override void Open()
    {
        Change(ContributorLifeCycleState.Opening);
        Change(ContributorLifeCycleState.Opened);
    }

    public override void Close()
    {
        Change(ContributorLifeCycleState.Closing);
        Change(ContributorLifeCycleState.Closed);
    }
}

/// <summary>Keeps the child's language in the settings of the games.</summary>
public sealed class Language : ILanguage
{
    public VornAppUILang Current { get => ApplicationLanguage.Parse(Get()); set => Set(value.ToString()); }

    public static string Get() => JollyDishes.PlayerPrefs.GetString(GameLanguage.StoredName, GameLanguage.Name);

    public static void Set(string language)
    {
        JollyDishes.PlayerPrefs.SetString(GameLanguage.StoredName, language);
        JollyDishes.PlayerPrefs.SetString(GameLanguage.StoredForGames, language);
        // GameLanguage.Set changes the app's language, and stores both settings again without the prefix of JollyDishes.PlayerPrefs.
        GameLanguage.Set(ApplicationLanguage.Parse(language));
    }
}

public sealed class SoundMaster : ISoundMaster
{
    private static readonly StoredFlag music = new("JollyDishOne/ApplicationSound", true);

    /// <summary>The app has a switch for the music only, so nothing reads this value.</summary>
    public bool SoundEnabled { get; set; }

    public bool MusicEnabled
    {
        get => music.Value;
        set
        {
            StateMachineGlobals.SetMusic(value);
            music.Value = value;
            Settings.SetInt(MusicEvents.Setting, value.ToInt());
            // The background sound of the games reads this setting when it gets the event.
            JollyDishes.PlayerPrefs.SetInt(MusicEvents.Setting, value.ToInt());
            Messenger.Broadcast(MusicEvents.Enabled);
        }
    }
}

public sealed class HomeButtonReaction : IHomeButtonReaction
{
    /// <summary>The place of the start scene in the build list of a build without the shell.</summary>
    private const int StartSceneIndex = 2;

    public void OnButtonHomePressed()
    {
        if (SceneManager.CurrentType == SceneType.Map) SceneManager.Instance?.LoadScene(StartSceneIndex, waitBeforeLoadScene: 0);
    }
}
