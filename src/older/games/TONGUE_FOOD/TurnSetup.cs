using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Chooses new letters for each turn.</summary>
public sealed class QY_TEF_LATTERRANDOM() : LetterDealer(keepsLetters: false);

/// <summary>
/// Finds the first child whose name begins with the given letter, in either case. When no child fits, the action sends its event and does
/// not finish.
/// </summary>
public sealed class QY_TEF_LoadFoodByName : MachineAction
{
    public Var<string> firstLatterFood = "";
    public OwnerVar parenPrefs = new();
    public Var<SceneObject?> foodPref = new();
    public string? indexOutOfRange;

    public override void Enter()
    {
        if (parenPrefs.Value?.Transform.Children.FirstOrDefault(Fits) is not { } food)
        {
            Send(indexOutOfRange);
            return;
        }
        foodPref.Value = food.SceneObject;
        Finish();
    }

    private bool Fits(Transform food) =>
        firstLatterFood.Value is [var letter, ..] && food.Name.StartsWith($"{letter}", StringComparison.OrdinalIgnoreCase);
}

/// <summary>
/// Adds steps to the game, or removes its last steps. The game has as many steps as <see cref="arrayLatter"/> has numbers. Each added step
/// repeats the last number of each table.
/// </summary>
public sealed class QY_CHAMELEON_ArrayAdd : InstantAction
{
    public ArrayVar<int> arrayLatter = new(), arrayInteractiv = new([0]);
    public Var<int> needLenghtArray = new();

    protected override void Work()
    {
        if (arrayLatter.Length == 0 || arrayInteractiv.Length == 0)
        {
            Log.Info("there is no last step to repeat");
            return;
        }
        var letters = arrayLatter.Items[^1];
        var extras = arrayInteractiv.Items[^1];
        var stepsBefore = arrayLatter.Length;
        var stepsAfter = Math.Max(0, needLenghtArray.Or(stepsBefore));
        arrayLatter.Length = stepsAfter;
        arrayInteractiv.Length = stepsAfter;
        for (var step = stepsBefore; step < stepsAfter; step++)
        {
            arrayLatter[step] = letters;
            arrayInteractiv[step] = extras;
        }
    }
}

/// <summary>Sets <see cref="param"/> to 1 when dividing x by y leaves a remainder. Otherwise <see cref="param"/> keeps its value.</summary>
public sealed class QY_CHAMELEON_remainder : InstantAction
{
    public Var<int> x = new(), y = new(), param = new();

    protected override void Work()
    {
        if (y.Value == 0) Log.Info("cannot divide by 0");
        else if (x.Value % y.Value != 0) param.Value = 1;
    }
}
