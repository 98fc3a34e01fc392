using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Makes a box three letters and two gaps wide, but at least 0.9 of the width that it has at scale 1. The places of the letters are lined
/// up across the box, with the second place in the middle. The action also switches on the box collider of the letter.
/// </summary>
[AlsoNamed("FitBoxToLetters")]
public sealed class QX_CSF_CreateBoxSize : CheckedAction
{
    /// <summary>The smallest scale of the box, and the scale that the bow always gets.</summary>
    public const float MULTIPLY_COEF = 0.9f;

    public Var<SceneObject?> letter = new(), box = new(), boxBow = new();
    public ArrayVar<SceneObject?> silhouettes = new();
    public float distanceBettwenLetters;

    /// <summary>Has no effect, because this action always logs its faults.</summary>
    public bool debugLog;

    protected override bool Logs => true;

    protected override void Work()
    {
        var sample = Given(letter, nameof(letter));
        // The outline is not measured, but a letter without one is a fault of the scene.
        Require(sample.GetComponent<PolygonCollider2D>(), "У объекта letter нет PolygonCollider2D");
        var boxArea = Needed(Given(box, nameof(box)).GetComponent<BoxCollider2D>(),
            "У объекта box нет BoxCollider2D, он нужен, чтобы узнать размер коробки");
        Require(silhouettes.Bound, "Массив silhouettes не задан");
        Require(silhouettes.Length > 0, "Размер массива silhouettes равен нулю");
        var letterArea = Needed(sample.GetComponent<BoxCollider2D>(), "У объекта letter нет BoxCollider2D");

        boxArea.Transform.SettleWorldSize();
        boxBow.Value?.Transform.SettleSize();
        sample.Transform.SettleWorldSize();
        boxArea.Transform.LocalScale = Vector3.One;
        boxBow.Value?.Transform.LocalScale = Vector3.One * MULTIPLY_COEF;
        letterArea.Enabled = true;
        var width = letterArea.Bounds.Size.x;
        var stretch = (3 * width + 2 * distanceBettwenLetters) / boxArea.Bounds.Size.x;
        boxArea.Transform.LocalScale = new(MathF.Max(stretch, MULTIPLY_COEF), 1, 1);
        foreach (var (i, place) in silhouettes.Items.Index())
        {
            var x = boxArea.Transform.Position.x + (i - 1) * (width + distanceBettwenLetters);
            if (place) place.Transform.Position = place.Transform.Position with { x = x };
        }
    }

    private static SceneObject Given(Var<SceneObject?> field, string name)
    {
        Require(field.Bound, $"Объект {name} не задан");
        return Needed(field.Value, $"Объект {name} пустой");
    }
}
