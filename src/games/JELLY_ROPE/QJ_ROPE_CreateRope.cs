using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Hangs a chain of hinged links from a hook, one a frame, and ties the weight and the letter to the last.</summary>
public sealed class QJ_ROPE_CreateRope : MachineAction
{
    private const float LetterDepth = -100;

    /// <summary>The parent of the links.</summary>
    public Var<SceneObject?> rope = new();

    /// <summary>Each has a body, and the link a hinge too.</summary>
    public Var<SceneObject?> hook = new(), itemOfRope = new(), weigth = new();
    public Var<int> countItemsOfRope = new();
    public Var<float> distanceFromChainEnd = new();
    public Var<Vector3> chainsSpawnOffset = new();
    public Var<SceneObject?> letter = new();

    /// <summary>The weight's place on the last link.</summary>
    public Var<Vector2> posOfLetter = new();

    public override void Enter() => StartRoutine(Build());

    private IEnumerator Build()
    {
        // Without links there is nothing to hang, and the action does not finish.
        if (countItemsOfRope.Value <= 0) yield break;
        var last = hook.Value!.GetComponent<Body>()!;
        for (var i = 0; i < countItemsOfRope.Value; i++)
        {
            yield return null;
            last = AddLink(last);
        }
        TieWeight(last);
        Finish();
        // The routine goes on without the action, which has finished.
        yield return Wait.FrameEnd;
        Hang(weigth.Value, last, posOfLetter.Value);
        Hang(letter.Value, last, new(0, 0, LetterDepth));
        letter.Value?.Transform.Rotation = Quaternion.Identity;
    }

    private Body AddLink(Body above)
    {
        var link = EngineObject.Clone(itemOfRope.Value!, above.Transform.Position + chainsSpawnOffset.Value, Quaternion.Identity);
        link.Transform.SetParent(rope.Value?.Transform);
        link.SetActive(true);
        link.GetComponent<Hinge>()!.ConnectedBody = above;
        return link.GetComponent<Body>()!;
    }

    private void TieWeight(Body last)
    {
        if (weigth.Value is not { } weight) return;
        // Bodies are placed in the order in which they were switched on, and the weight must come after its parent.
        weight.SetActive(false);
        weight.SetActive(true);
        var hinge = weight.AddComponent<Hinge>();
        hinge.AutoAnchor = false;
        hinge.ConnectedBody = last;
        hinge.Anchor = Vector2.Zero;
        hinge.ConnectedAnchor = new(0, -distanceFromChainEnd.Value);
    }

    private static void Hang(SceneObject? thing, Body link, Vector3 at)
    {
        thing?.Transform.SetParent(link.Transform);
        thing?.Transform.LocalPosition = at;
    }
}
