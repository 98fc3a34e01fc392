using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves sweets from a jar to the places of a toy, the latest sweet first, and gives them the size of the places. Sweets for which there
/// is no place stay in the jar.
/// </summary>
public sealed class TakeSweets : TweenAction
{
    private const float Seconds = 0.7f;

    public Var<SceneObject?> places = new();

    protected override IEnumerable<Tween> Begin(Transform jar)
    {
        var latestFirst = jar.Children.Reverse().ToArray();
        foreach (var (place, sweet) in (places.Value?.Transform.Children ?? []).Zip(latestFirst))
        {
            // When the sweet is shown again, its machine would begin anew and give it another shape.
            sweet.GetComponent<StateMachine>()?.Enabled = false;
            sweet.SetParent(place);
            sweet.SceneObject.SetActive(true);
            SoftChange.Appear(sweet);
            yield return sweet.MoveLocalTo(Vector3.Zero, Seconds);
            yield return Resize(sweet, Vector3.One, Seconds);
        }
    }
}
