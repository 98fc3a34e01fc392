using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

public sealed class WJ_GetCurrentSceneName : InstantAction
{
    public Var<string> storeResult = new();

    protected override void Work() => storeResult.Value = ActiveScene.Name;
}

/// <summary>
/// Gives the name of a game in reports, such as "COUNTING" for the scene "COUNT_TO_5". The sound file with the game's title has the same
/// name.
/// </summary>
public sealed class WJ_GameNameConverter : InstantAction
{
    public Var<string> targetSceneName = new(), gameName = new();

    /// <summary>The action sets this field itself.</summary>
    public string sceneName = "";

    protected override void Work()
    {
        sceneName = ActiveScene.NameUnlessGiven(targetSceneName);
        gameName.Value = GamesOrder.UsualVoiceOf(sceneName);
    }
}

public sealed class XQ_RestartLevel : InstantAction
{
    public bool reloadAsyns;

    protected override void Work()
    {
        if (reloadAsyns) Scenes.LoadInBackground(ActiveScene.Name);
        else Scenes.Load(ActiveScene.Name);
    }
}

/// <summary>Finishes when another scene becomes the active one.</summary>
public sealed class QY_ActiveSceneChanged : MachineAction
{
    public override void Enter() => Scenes.ActiveChanged += Changed;
    public override void Exit() => Scenes.ActiveChanged -= Changed;

    private void Changed(Scene? before, Scene now) => Finish();
}

/// <summary>Clears the listed variables.</summary>
public class ResetGlobalVariables : InstantAction
{
    public List<Var<int>> intVariable = [];
    public List<Var<float>> floatVariable = [];
    public List<Var<string>> stringVariable = [];
    public List<Var<SceneObject?>> gameobjectVariable = [];

    protected override void Work()
    {
        foreach (var variable in intVariable) variable.Value = 0;
        foreach (var variable in floatVariable) variable.Value = 0;
        foreach (var variable in stringVariable) variable.Value = "";
        foreach (var variable in gameobjectVariable) variable.Value = null;
    }
}

public sealed class WJ_ResetGlobalVariables : ResetGlobalVariables;

/// <summary>Notes which game of the current category is being played.</summary>
public sealed class Map_SetCurrentGame : InstantAction
{
    public Var<string> currentGame = "";

    protected override void Work() => IconsPool.CurrentGame = $"{IconsPool.CurrentCategory}>{currentGame.Value}";
}

/// <summary>Hides all icons of the category map and makes them children of the owner.</summary>
public sealed class Map_GetAllIconsToPool : InstantAction
{
    protected override void Work()
    {
        foreach (var icon in IconsPool.IconsList.Where(icon => icon))
        {
            icon.Transform.SetParent(Owner.Transform);
            icon.SetActive(false);
        }
    }
}
