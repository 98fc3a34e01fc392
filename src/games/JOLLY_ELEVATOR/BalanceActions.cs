using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Writes a new <see cref="LiftPlan"/> into the graph's arrays.</summary>
[AlsoNamed("PlanElevatorStages")]
public sealed class XJ_LIFT_GenerateValues : InstantAction
{
    public Var<int> MaxValue = new();
    /// <summary>
    /// The weights from which the child chooses. Each stage has three of them, so this array has three entries for each stage.
    /// </summary>
    public ArrayVar<int> SaveGiriArray = new();

    /// <summary>These arrays have one entry for each stage.</summary>
    public ArrayVar<int> SaveFoodNumsArray = new(), SaveStageArray = new(), TrueWeightNumsArray = new();

    /// <summary>
    /// The positions of the balance at the start of the stages. For old scenes, these are the entries of <see cref="SaveStageArray"/>,
    /// moved on by one place: 1, 3, 2 becomes 2, 1, 3.
    /// </summary>
    public ArrayVar<int> SaveFoodStageArray = new();

    protected override void Work()
    {
        var stages = LiftPlan.Draw(MaxValue.Value);
        var wanted = Array.ConvertAll(stages, stage => (int)stage.Wanted);
        SaveGiriArray.Set(stages.SelectMany(stage => stage.Weights));
        SaveFoodNumsArray.Set(stages.Select(stage => stage.Foods));
        SaveStageArray.Set(wanted);
        SaveFoodStageArray.Set(wanted[..^1].Prepend(wanted[^1]));
        TrueWeightNumsArray.Set(stages.Select(stage => stage.RightWeight));
    }
}

/// <summary>
/// Compares the two sides of the balance. Stores the clip and the sounds that fit the result, and whether the result is the wanted one, and
/// colours the sign.
/// </summary>
[AlsoNamed("CompareWeights")]
public sealed class XJ_LIFT_CHECKWEIGHT : InstantAction
{
    // Each array has an entry for every position of the balance: left side up, level, left side down.
    private static readonly string[] States = ["td", "mm", "dt"], Words = ["less", "equal", "more"], Signs = ["<", "=", ">"];

    public Var<int> lPlecho = 0, rPlecho = 0;

    /// <summary>
    /// The index of the wanted position in the arrays above. It is one less than the position's <see cref="WeightWanted"/>.
    /// </summary>
    public Var<int> trueStageIndex = 0;

    /// <summary>
    /// The position of the balance. Without a variable, the balance is level at first, and the action remembers where it has moved.
    /// </summary>
    public Var<string> currentAnimState = "mm";
    public Var<string> AnimationName = new(), currentSoundZnak = new(), currentAnimSound = new();
    public Var<bool> successBool = new();
    public Var<SceneObject?> znakHolder = new(), currentZnak = new();

    protected override void Work()
    {
        var before = Array.IndexOf(States, currentAnimState.Value);
        var after = 1 + Math.Sign(lPlecho.Value - rPlecho.Value);
        if (before >= 0) AnimationName.Value = $"Vesi_{before}{after}";
        currentAnimSound.Value = before == after ? "Lift_ShortMove" : "Lift_LongMove";
        currentAnimState.Value = States[after];
        currentSoundZnak.Value = Words[after];

        var success = after == trueStageIndex.Value;
        successBool.Value = success;
        var sign = GetChar(Signs[after]);
        currentZnak.Value = sign;
        sign?.GetComponent<RichTextBase>()?.Color = success ? new(0, 1, 0, 1) : new(1, 0, 0, 1);
    }

    private SceneObject? GetChar(string znak) => znakHolder.Value?.Transform.Find(znak)?.SceneObject;
}
