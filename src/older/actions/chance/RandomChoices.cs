using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores one of some objects, each as likely as its weight.</summary>
public abstract class WeightedObjectChoice : InstantAction
{
    public List<Var<SceneObject?>> sceneObjects = [new(), new(), new()];
    public List<Var<float>> weights = [1f, 1f, 1f];
    public Var<SceneObject?> storeSceneObject = new();

    /// <summary>
    /// Stores the chosen object and gives it back. If no name is allowed, the result is null and the variable keeps its value.
    /// </summary>
    protected SceneObject? Choose(Func<string, bool> allowed)
    {
        // Empty and destroyed candidates are never drawn.
        var index = Draws.Weighted(weights, sceneObjects.Count, i => sceneObjects[i].Value is { } candidate && allowed(candidate.Name));
        if (index < 0) return null;
        var chosen = sceneObjects[index].Value;
        storeSceneObject.Value = chosen;
        return chosen;
    }
}

/// <summary>Picks an object by weight, but none with the name of the previous object.</summary>
public sealed class XQ_SelectRandomSceneObject : WeightedObjectChoice
{
    public Var<SceneObject?> previousSceneObject = new();

    protected override void Work()
    {
        var previous = previousSceneObject.Value;
        Choose(name => previous == null || name != previous.Name);
    }
}

/// <summary>
/// Picks an object by weight. A history, which all graphs share, holds the names of the picked objects. In spite of the class's name, the
/// choice excludes the oldest names of the history, and not the newest names. When all objects are excluded, the history begins again.
/// </summary>
public sealed class XQ_SelectRandomSceneObjectWithoutLastArray : WeightedObjectChoice
{
    /// <summary>The names of the picked objects. The objects themselves may be gone, because the history outlives the scene.</summary>
    private static readonly List<string?> History = [];

    /// <summary>How many names are excluded, counted from the oldest name of the history.</summary>
    public Var<int> dontReturnLastUsedCount = 0;

    static XQ_SelectRandomSceneObjectWithoutLastArray() => Statics.OnReset(History.Clear);

    protected override void Work()
    {
        if (sceneObjects.Count == 0 || !storeSceneObject.Bound) return;
        var chosen = Choose(IsFresh);
        if (chosen == null)
        {
            // Every object that can be drawn is excluded.
            History.Clear();
            chosen = Choose(IsFresh);
        }
        if (chosen != null) History.Add(chosen.Name);
    }

    private bool IsFresh(string? name) => !History.Take(dontReturnLastUsedCount.Value).Contains(name);
}

/// <summary>Fills several variables with different objects of a list. If the list is too short, some objects come more than once.</summary>
public sealed class QZ_SelectSomeRandomObjects : InstantAction
{
    public List<Var<SceneObject?>> sceneObjects = [new(), new(), new(), new()];
    public List<Var<SceneObject?>> storeSceneObjects = [new(), new()];

    protected override void Work()
    {
        if (sceneObjects.Count == 0) return;
        var drawn = Rng.Shuffled(sceneObjects.Select(source => source.Value));
        for (var i = 0; i < storeSceneObjects.Count; i++) storeSceneObjects[i].Value = drawn[i % drawn.Length];
    }
}

/// <summary>Sends one of some events, each as likely as its weight.</summary>
[AlsoNamed("QZ_SelectRandomEvent")]
public sealed class WJ_SelectRandomEvent : VariableRepeatAction
{
    public List<string> events = ["", ""];
    public List<Var<float>> weights = [1f, 1f];

    protected override void Work()
    {
        var index = Draws.Weighted(weights, events.Count);
        if (index >= 0) Send(events[index]);
    }
}

/// <summary>Stores one of some texts.</summary>
public sealed class QZ_GetRandomString : InstantAction
{
    public List<Var<string>> strings = [];
    public Var<string> storeResult = new();

    protected override void Work()
    {
        if (strings.Count > 0) storeResult.Value = Rng.Pick(strings).Value;
    }
}
