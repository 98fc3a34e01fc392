using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Inserts the right letter at a random place among the wrong letters.</summary>
[AlsoNamed("MixInRightLetter")]
public sealed class QY_TEF_Latter_manager : InstantAction
{
    public Var<string> trueChar = "";
    public ArrayVar<string> arrayLatter = new();
    public Var<int> indexTrueLatter = new();

    protected override void Work()
    {
        var place = Rng.Range(0, arrayLatter.Length + 1);
        arrayLatter.Insert(place, trueChar.Value);
        indexTrueLatter.Value = place;
    }
}

/// <summary>Stores how many letters and extras a step shows. Past the last step both numbers are 0, and the event is sent.</summary>
[AlsoNamed("GetCountsForStep")]
public sealed class QY_CHAMELEON_CountPlatformController : InstantAction
{
    public ArrayVar arrayLatter = new(), arrayInteractiv = new();
    public Var<int> indexGame = new();
    public Variable countLatter = Variable.Nothing, countInteractiv = Variable.Nothing;
    public string? defaultEvent;

    protected override void Work()
    {
        var step = indexGame.Value;
        var known = step >= 0 && step < arrayLatter.Length;
        countLatter.Boxed = known ? arrayLatter[step] : 0;
        countInteractiv.Boxed = known && step < arrayInteractiv.Length ? arrayInteractiv[step] : 0;
        if (!known) Send(defaultEvent);
    }
}

/// <summary>Shows random hidden objects until <see cref="countActiveGO"/> objects are shown. It never hides an object.</summary>
[AlsoNamed("ShowRandomObjects")]
public sealed class QY_CHAMELEON_OTHER_CONTROL : InstantAction
{
    public ArrayVar<SceneObject?> otherGO = new();
    public Var<int> countActiveGO = int.MaxValue;

    protected override void Work()
    {
        var extras = otherGO.Items.OfType<SceneObject>().Where(extra => extra.Alive).ToList();
        var hidden = extras.FindAll(extra => !extra.ActiveSelf);
        var shown = extras.Count - hidden.Count;
        Rng.Shuffle(hidden);
        foreach (var extra in hidden.Take(countActiveGO.Value - shown)) extra.SetActive(true);
    }
}

/// <summary>Removes a random value from an array and stores it.</summary>
[AlsoNamed("TakeRandomItem")]
public sealed class QY_TEF_GetAndDeleteValueInArray : MachineAction
{
    public ArrayVar array = new();
    public Variable storeValue = Variable.Nothing;
    public Var<bool> everyFrameUse = false;

    public override void Enter()
    {
        if (array.Length == 0) Log.Info("the array is empty");
        Update();
        if (!everyFrameUse.Value) Finish();
    }

    public override void Update()
    {
        if (storeValue.Bound && array.Length > 0) storeValue.Boxed = TakeAny(array);
    }

    internal static object? TakeAny(ArrayVar from)
    {
        var index = Rng.Range(0, from.Length);
        var taken = from[index];
        from.RemoveAt(index);
        return taken;
    }
}
