using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Replaces the children of an object by up to six copies of a picture. The copies are arranged like the pips of a die.</summary>
public sealed class LayPips : InstantAction
{
    private static readonly Vector2[][] Faces =
    [
        [],
        [new(0, 0)],
        [new(-0.6f, 0), new(0.6f, 0)],
        [new(0, 0.5f), new(-0.6f, -0.45f), new(0.6f, -0.45f)],
        [new(-0.55f, 0.52f), new(0.55f, 0.52f), new(-0.55f, -0.52f), new(0.55f, -0.52f)],
        [new(-0.54f, 0.52f), new(0.54f, 0.52f), new(-1.05f, -0.45f), new(0, -0.52f), new(1.05f, -0.45f)],
        [new(-1.03f, 0.5f), new(0, 0.54f), new(1.03f, 0.5f), new(-1.03f, -0.5f), new(0, -0.54f), new(1.03f, -0.5f)],
    ];

    public OwnerVar target = new();
    public Var<string> picture = "";
    public Var<int> count = 0;

    /// <summary>The places in Faces are multiplied by this number.</summary>
    public float pitch = 70;

    protected override void Work()
    {
        if (target.Value?.Transform is not { } holder) return;
        holder.DiscardChildren();
        foreach (var place in Faces[Math.Clamp(count.Value, 0, Faces.Length - 1)])
        {
            var pip = holder.AddChild("Pip").SceneObject;
            pip.Transform.LocalPosition = place * pitch;
            pip.AddComponent<Picture>().Show(picture.Value);
        }
    }
}
