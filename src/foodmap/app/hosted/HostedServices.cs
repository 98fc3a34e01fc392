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
        bindings.Instance<IContributorLifeCycle>(new LifeCycle(initializeScene, platformMapScene));
        bindings.Single<Language>();
        bindings.Single<HomeButtonReaction>();
        bindings.Single<SoundMaster>();
    }
}

/// <summary>The shell's language. Every read passes it on to the stored settings and the graphs.</summary>
public sealed class Language : ILanguage
{
    public VornAppUILang Current { get => ApplicationLanguage.Parse(Get()); set => Set(value.ToString()); }

    public static string Get()
    {
        Set(GameLanguage.Name);
        return GameLanguage.Name;
    }

    public static void Set(string language) => ApplicationLanguage.Apply(language, Settings.SetText);
}

/// <summary>The shell's music volume as a switch.</summary>
public sealed class SoundMaster(SoundState sounds) : ISoundMaster
{
    public bool SoundEnabled { get; set; }

    public bool MusicEnabled
    {
        get => StateMachineGlobals.SetMusic(sounds.MusicVolume != 0);
        set => sounds.MusicVolume = StateMachineGlobals.SetMusic(value) ? 1 : 0;
    }
}

public sealed class HomeButtonReaction(IContributorLifeCycle lifeCycle) : IHomeButtonReaction
{
    public void OnButtonHomePressed() => lifeCycle.Close();
}
