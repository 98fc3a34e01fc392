using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap.Contribution;

/// <summary>The services of the app while the shell hosts it.</summary>
public sealed class ProjectContextInstaller : IInstaller
{
    public string initializeScene = CurrentMapName.Default, platformMapScene = "Platform_MainScreen";

    public void Install(ContainerBuilder bindings)
    {
        IContributorLifeCycle lifeCycle = new LifeCycle(initializeScene, platformMapScene);
        bindings.Instance(lifeCycle);
        // Code that deals with several apps asks for this life cycle by the name of the app.
        bindings.Instance(lifeCycle, nameof(ContributionApp.JollyDish));
        bindings.RegisterBuildCallback(DependencyResolver.Configure);
        bindings.Single<Language>();
        bindings.Single<HomeButtonReaction>();
        bindings.Single<SoundMaster>();
    }
}

/// <summary>The shell's language.</summary>
public sealed class Language : ILanguage
{
    public VornAppUILang Current { get => GameLanguage.Current; set => GameLanguage.Set(value); }

    public static string Get() => GameLanguage.Name;
    public static void Set(string language) => GameLanguage.Set(ApplicationLanguage.Parse(language));
}

/// <summary>The shell's music volume as a switch.</summary>
public sealed class SoundMaster(SoundState sounds) : ISoundMaster
{
    /// <summary>The app has a switch for the music only, so nothing reads this value.</summary>
    public bool SoundEnabled { get; set; }

    public bool MusicEnabled
    {
        get
        {
            var enabled = sounds.MusicVolume != 0;
            // The shell may have changed the volume since the last call. The state machines learn of the change only here.
            StateMachineGlobals.SetMusic(enabled);
            return enabled;
        }
        set
        {
            StateMachineGlobals.SetMusic(value);
            sounds.MusicVolume = value ? 1 : 0;
        }
    }
}

public sealed class HomeButtonReaction(IContributorLifeCycle lifeCycle) : IHomeButtonReaction
{
    public void OnButtonHomePressed() => lifeCycle.Close();
}
