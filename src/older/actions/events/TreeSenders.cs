using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Follows a path of child indices and sends an event to the last object that it finds. With <see cref="recursive"/> every object on the
/// path gets the event too, so the last object gets it twice.
/// </summary>
[AlsoNamed("JD3_WJ_SendEventToChild")]
public class WJ_SendEventToChild : InstantAction
{
    public OwnerVar sceneObject = new();
    public string? sendEvent;
    public List<Var<int>> childLevel = [];
    public Var<bool> recursive = false;

    /// <summary>The kind of the console line about a path that ends early.</summary>
    protected virtual LineKind BrokenPathLine => LineKind.Error;

    protected override void Work()
    {
        if (sceneObject.Value is not { } start || childLevel.Count == 0) return;

        // With a single index a missing child is no error, and the child gets the event only once even with the recursive flag.
        var receiver = childLevel is [var only] ? Children.At(start, only.Value) : Walk(start);
        StateMachine.Send(receiver, sendEvent);
    }

    private SceneObject Walk(SceneObject reached)
    {
        for (var level = 0; level < childLevel.Count; level++)
        {
            if (Children.At(reached, childLevel[level].Value) is not { } child)
            {
                Log.Write(BrokenPathLine, $"No child level, index {level}");
                break;
            }
            reached = child;
            if (recursive.Value) StateMachine.Send(reached, sendEvent);
        }
        return reached;
    }
}

/// <summary>Works like <see cref="WJ_SendEventToChild"/>, but a path that ends early is no error.</summary>
public sealed class JD2_WJ_SendEventToChild : WJ_SendEventToChild
{
    protected override LineKind BrokenPathLine => LineKind.Log;
}

/// <summary>
/// Sends an event to the ancestor that is <see cref="parentLevel"/> levels up. With <see cref="recursive"/> every ancestor on the way gets
/// the event too. The topmost ancestor stands in for all missing ancestors, so it may get the event several times.
/// </summary>
public sealed class WJ_SendEventToParent : InstantAction
{
    public OwnerVar sceneObject = new();
    public string? sendEvent;
    public Var<int> parentLevel = 1;
    public Var<bool> recursive = false;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } reached) return;

        // When the object has no parent, a single level sends no event, but several levels send it to the object itself.
        if (parentLevel.Value <= 1 && reached.Parent == null) return;
        for (var left = Math.Max(1, parentLevel.Value); left > 0; left--)
        {
            reached = reached.Parent ?? reached;
            if (recursive.Value || left == 1) StateMachine.Send(reached.SceneObject, sendEvent);
        }
    }
}
