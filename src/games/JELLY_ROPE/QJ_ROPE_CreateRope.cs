using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Builds a rope: a chain of links that hangs from a hook. One link is added in each frame. At the end, the weight and the letter are tied
/// to the last link.
/// </summary>
[AlsoNamed("BuildRope")]
public sealed class QJ_ROPE_CreateRope : MachineAction
{
    private const float LetterDepth = -100;

    /// <summary>The parent of the links.</summary>
    public Var<SceneObject?> rope = new();

    /// <summary>The hook, the template of the links, and the weight. All three need a body, and the template also needs a hinge.</summary>
    public Var<SceneObject?> hook = new(), itemOfRope = new(), weigth = new();
    public Var<int> countItemsOfRope = 9;
    public Var<float> distanceFromChainEnd = new();
    public Var<Vector3> chainsSpawnOffset = new();
    public Var<SceneObject?> letter = new();

    /// <summary>In spite of its name, the place of the weight on the last link.</summary>
    public Var<Vector2> posOfLetter = new();

    public override void Enter() => StartRoutine(Build());

    private IEnumerator Build()
    {
        // Without links nothing is built, and the action never finishes, for old scenes.
        if (countItemsOfRope.Value <= 0) yield break;
        var last = hook.Value!.GetComponent<Body>()!;
        for (var i = 0; i < countItemsOfRope.Value; i++)
        {
            yield return null;
            last = AddLink(last);
        }
        TieWeight(last);
        Finish();
        // The weight and the letter are hung up only after the action has finished, for old scenes.
        yield return Wait.FrameEnd;
        Hang(weigth.Value, last, posOfLetter.Value);
        Hang(letter.Value, last, new(0, 0, LetterDepth));
        letter.Value?.Transform.Rotation = Quaternion.Identity;
    }

    private Body AddLink(Body above)
    {
        var template = itemOfRope.Value!;
        // Without an offset, the link hangs with its hinge at the body above.
        var offset = chainsSpawnOffset.Or(-template.GetComponent<Hinge>()!.Anchor);
        var link = EngineObject.Clone(template, above.Transform.Position + offset, Quaternion.Identity);
        link.Transform.SetParent(rope.Value?.Transform);
        link.SetActive(true);
        link.GetComponent<Hinge>()!.ConnectedBody = above;
        return link.GetComponent<Body>()!;
    }

    private void TieWeight(Body last)
    {
        if (weigth.Value is not { } weight) return;
        // Physics moves the bodies in the order in which they were activated, and must move a parent before its child. The last link will
        // be the parent of the weight. So the weight is activated once more, now after the links.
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
