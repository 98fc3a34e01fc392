using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Lays out plates over the whole view. On usual screens, two or more plates lie in two rows.</summary>
[AlsoNamed("LayOutPlates")]
public sealed class QJ_SDW_CreatePlatesForChoice : InstantAction
{
    private const float Depth = 800, Fill = 0.9f;

    /// <summary>The parent of the plates. The 2D box of the first plate tells the size of all plates.</summary>
    public Var<SceneObject?> platesStack = new();
    public Var<int> platesCount = int.MaxValue;

    /// <summary>When there are too many plates, true hides random plates, and false hides the plates at the end.</summary>
    public Var<bool> random = false;

    protected override void Work()
    {
        if (Camera.Main is not { } camera || platesStack.Value.FirstChild()?.GetComponent<BoxCollider2D>() is not { } template) return;
        var plates = KeptPlates(platesStack.Value!.Transform);
        var viewHeight = 2 * camera.Size;
        var viewWidth = 2 * camera.HalfWidth;
        var count = plates.Count;
        // In a single row, each plate has a square cell that is as high as the view.
        var fitsOneRow = count * viewHeight < viewWidth;
        var inFirstRow = fitsOneRow ? count : (count + 1) / 2;
        var cell = fitsOneRow ? viewHeight : MathF.Min(viewWidth / inFirstRow, viewHeight / 2);
        var ownScale = template.Remembered(() => new OwnScale(template.Transform.LocalScale)).Value;
        // The plates only fill their cells if the first plate's scale was 1, for old scenes.
        var scale = new Vector3(ownScale.x * cell / template.Size.x * Fill, ownScale.y * cell / template.Size.y * Fill, 1);
        var secondRowIsEmpty = inFirstRow == count;
        var firstRowY = secondRowIsEmpty ? 0 : viewHeight / 4;
        LayRow(plates[..inFirstRow], firstRowY, cell, scale);
        LayRow(plates[inFirstRow..], -viewHeight / 4, cell, scale);
    }

    private List<Transform> KeptPlates(Transform stack)
    {
        var plates = stack.Children.ToList();
        while (plates.Count > Math.Max(platesCount.Value, 0))
        {
            // The random choice never hides the last plate, for old scenes.
            var surplus = random.Value ? Rng.Range(0, plates.Count - 1) : plates.Count - 1;
            plates[surplus].SceneObject.SetActive(false);
            plates.RemoveAt(surplus);
        }
        return plates;
    }

    private static void LayRow(List<Transform> row, float y, float cell, Vector3 scale)
    {
        foreach (var (i, plate) in row.Index())
        {
            plate.SceneObject.SetActive(true);
            plate.LocalScale = scale;
            plate.Position = new(cell * (i + (1 - row.Count) / 2f), y, Depth);
        }
    }

    /// <summary>The scale that a stack's first plate had before the first layout.</summary>
    private sealed record OwnScale(Vector3 Value);
}

/// <summary>
/// Puts a new decoration on each of some positions, and removes the old one. Decorations that have never been used are used first.
/// </summary>
[AlsoNamed("RenewDecorations")]
public sealed class QJ_SDW_ManageDecoration : InstantAction
{
    /// <summary>The names of all decorations that have been used since the start of the app, in their order.</summary>
    public static readonly List<string> _wasUseDecoration = [];

    public OwnerVar decorationStack = new(), positionsStack = new();
    public Var<int> countDecorations = 3;
    public Var<bool> random = true, instantiateAsActive = true;

    static QJ_SDW_ManageDecoration() => Statics.OnReset(_wasUseDecoration.Clear);

    protected override void Work()
    {
        if (decorationStack.Value is not { } stack || positionsStack.Value is not { } positions) return;
        var all = stack.Transform.Children.ToList();
        var pool = all.FindAll(each => !_wasUseDecoration.Contains(each.Name));
        foreach (var (index, position) in positions.Transform.Children.Take(countDecorations.Value).Index())
        {
            if (pool.Count == 0) pool = NewRound(all, index);
            if (pool.Count == 0) continue;
            var template = random.Value ? Rng.Pick(pool) : pool[0];
            pool.Remove(template);
            _wasUseDecoration.Add(template.Name);
            position.DiscardChildren();
            EngineObject.Clone(template.SceneObject, position).SetActive(instantiateAsActive.Value);
        }
    }

    private static List<Transform> NewRound(List<Transform> all, int position)
    {
        // Each new round leaves out one decoration, for old scenes.
        var leftOut = _wasUseDecoration.ElementAtOrDefault(position);
        return all.FindAll(each => each.Name != leftOut);
    }
}

/// <summary>Widens the main camera's view on a screen that is narrower than a proportion.</summary>
[AlsoNamed("WidenNarrowView")]
public sealed class QJ_SDW_AdaptCamera : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar mainCamera = new();
    public Var<float> minWidth = new(), minHeight = new();

    protected override void Work()
    {
        if (minWidth.Value == 0 || minHeight.Value == 0 || Camera.Main is not { } camera) return;
        var size = camera.Remembered<Size>();
        var wanted = minWidth.Value / minHeight.Value;
        // The view does not become quite as wide as wanted, for old scenes.
        var missingShare = MathF.Max(0, 1 - camera.Aspect / wanted);
        var widened = size.Before(camera.Size) * (1 + missingShare);
        size.Replace(camera.Size, widened);
        camera.Size = widened;
    }

    private sealed class Size : OwnNumber;
}
