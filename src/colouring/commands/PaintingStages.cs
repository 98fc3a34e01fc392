using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Colouring;

public static class PaintingStages
{
    /// <summary>Adds the commands of colouring to the script player.</summary>
    internal static void Register()
    {
        ScenarioStages.Add<Stage_Draw>(onScenarioInit: null, Stage_Draw.OnLevelWasLoaded, "draw");
        ScenarioStages.Add<Stage_EndDraw>(Stage_EndDraw.OnScenarioInit, onLevelWasLoaded: null, "enddraw");
        ScenarioStages.Add<Stage_LoadTex>("loadtex");
        ScenarioStages.Add<Stage_Clear_Tmp_Saves>(Stage_Clear_Tmp_Saves.OnScenarioInit, Stage_Clear_Tmp_Saves.OnLevelWasLoaded,
            "clear_tmp_saves");
    }
}

/// <summary>
/// "enddraw [character] [reset]": keeps the paintings of the sequence, and remembers the number of the character that the story has
/// reached. "enddraw 2" after "enddraw 5" leaves the number at 5, but "enddraw 2 reset" sets it to 2.
/// </summary>
public sealed class Stage_EndDraw : Stage
{
    // These names contain their brackets already, so the calls with these names pass "brackets: false".
    internal const string Closed = "[enddraw]";
    private const string Reached = "[endpers]";

    public static void OnScenarioInit() => ScenarioPlayer.SetIntVar(Reached, Settings.GetInt(Reached), brackets: false);

    public override void Init(string cmd, string[] args)
    {
        var id = IntArgAt(args, 0, 0);
        var isReset = ArgsContain(args, "reset", 1);
        Store(isReset ? id : Math.Max(id, Settings.GetInt(Reached)));
        // The script's variable gets the number that is stored now.
        OnScenarioInit();
        Stage_Draw.ClearSequence();
        ContourDrawable.TemporarySaves_MakeFinal();
        ScenarioPlayer.SetBoolVar(Closed, true, brackets: false);

        // Paintings are large, so their memory is freed now and not at the next change of scenes.
        Assets.UnloadUnused();
        is_finished = true;
    }

    // Saving waits for the disk, so only a change is saved.
    private static void Store(int character)
    {
        if (character == Settings.GetInt(Reached)) return;
        Settings.SetInt(Reached, character);
        Settings.Save();
    }
}

/// <summary>
/// "loadtex [children=0] [reset=1 or 2] [var=NAME]": shows saved paintings. "reset=1" only clears the pictures, and "reset=2" clears them
/// and then shows the saved paintings.
/// </summary>
public sealed class Stage_LoadTex : Stage
{
    public int loaded_count, drawable_count;

    public override void Init(string cmd, string[] args)
    {
        var children = FindIntArg(args, "children", 1) != 0;
        var reset = FindIntArg(args, "reset", 0);
        var pictures = GatherObjects<SceneObject>(include_this: true, include_nested: true, use_group: true).Where(o => o);
        var drawables = children
            ? pictures.SelectMany(picture => picture!.GetComponentsInChildren<ContourDrawable>(includeInactive: true))
            : pictures.SelectMany(picture => picture!.GetComponents<ContourDrawable>());
        foreach (var drawable in drawables.ToArray())
        {
            if (reset != 0) drawable.ResetDrawable();
            if (reset != 1) drawable.ForceLoadUserPainting();
            drawable_count++;
            var showsPainting = drawable.UserPaintingExists;
            if (showsPainting) loaded_count++;
        }
        var variable = FindArg(args, "var", "");
        if (variable != "") ScenarioPlayer.SetBoolVar(variable, loaded_count != 0, brackets: true);
        is_finished = true;
    }
}

/// <summary>"clear_tmp_saves": drops the sequence, and deletes the paintings that no "enddraw" has kept.</summary>
public sealed class Stage_Clear_Tmp_Saves : Stage
{
    public static void OnScenarioInit()
    {
        // While the child paints for one script, another script may start. The child keeps the pictures.
        if (!Stage_Draw.currently_drawing && !Stage_Draw.StoryGoesOn) Clear();
    }

    public static void OnLevelWasLoaded() => Clear();

    public override void Init(string cmd, string[] args)
    {
        Clear();
        is_finished = true;
    }

    private static void Clear()
    {
        Stage_Draw.ClearSequence();
        ContourDrawable.TemporarySaves_Clear();
    }
}
