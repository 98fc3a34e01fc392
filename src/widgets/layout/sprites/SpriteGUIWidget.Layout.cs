using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

// Size, place and the row of children.
public sealed partial class SpriteGUIWidget
{
    private readonly List<SpriteGUIWidget> row = [];

    /// <summary>Lays out this widget and all below.</summary>
    public void UpdateLayout()
    {
        if (!SceneObject.ActiveInHierarchy || !Enabled) return;
        // Each widget takes the layer of its parent, so all widgets get the layer of the controller. The camera of the menus shows only
        // this layer.
        if (Transform.Parent is { } parent) SceneObject.Layer = parent.SceneObject.Layer;
        // The parent may have become a widget only now: the controller makes one of the container that holds the menus.
        var parentWidget = Transform.Parent?.GetComponent<SpriteGUIWidget>();
        if (parentWidget)
        {
            Normalize(parentWidget.GetBounds().Size);
            Align(parentWidget.GetBounds());
        }
        row.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (ChildWidget(i) is not { } child) continue;
            child.UpdateLayout();
            row.Add(child);
        }
        var distributes = DistributeAxis != DistributeAxes.None && DistributeMode != DistributeModes.None;
        // The root widget has no parent widget. It only holds the menus, and never lines them up.
        if (parentWidget && row.Count > 0 && distributes) Distribute(DistributeAxis == DistributeAxes.X ? 0 : 1);
    }

    /// <summary>
    /// Moves the widget so that its <see cref="Origin"/> lies at this point of the parent. On an axis that does not use the origin, the
    /// widget's pivot comes to lie there.
    /// </summary>
    public void SetPosWithOrigin(float x, float y) => SetPosWithOrigin(x, y, GetScaledBounds());

    /// <summary>The scaled bounds of a mirrored widget have a negative size. These bounds never do.</summary>
    private Bounds SeenBounds
    {
        get
        {
            var box = GetScaledBounds();
            return Bounds.MinMax(Vector3.Min(box.Min, box.Max), Vector3.Max(box.Min, box.Max));
        }
    }

    private static Vector3 RootSize => SpriteGUIController.Instance?.root_widget is { } root ? root.GetBounds().Size : Vector3.Zero;

    private void SetPosWithOrigin(float x, float y, Bounds box)
    {
        if (UseOriginX) x -= box.Min.x + box.Size.x * Origin.x;
        if (UseOriginY) y -= box.Min.y + box.Size.y * Origin.y;
        MoveTo(new(x, y, Transform.LocalPosition.z));
    }

    private void Normalize(Vector3 parentSize)
    {
        var unitX = NormalizationUnitX;
        var unitY = NormalizationUnitY;
        var fit = NormalizationFit;
        var factor = NormalizationScale;
        if (NormalizationRuleTemplate is { Alive: true } template)
        {
            if (template.NormalizationUnitX != CoordinateUnits.None) unitX = template.NormalizationUnitX;
            if (template.NormalizationUnitY != CoordinateUnits.None) unitY = template.NormalizationUnitY;
            fit = template.NormalizationFit;
            factor = Vector2.Scale(template.NormalizationScale, factor);
        }
        if (unitX == CoordinateUnits.None && unitY == CoordinateUnits.None) return;

        var box = GetBounds();
        if (NormalizeBounds)
        {
            // The box gets a new size, so its old size does not count as the unit Self. The unit Self is 1 here.
            var boxOfOneUnit = BoxOfOneUnit(fit, UnitsWith(self: Vector2.One));
            var size = Vector2.Scale(factor, Flipped(boxOfOneUnit));
            var next = new Bounds(box.center, new(size.x, size.y, box.Size.z));
            if (!next.Equals(NonmeshBounds)) SetBounds(next);
            return;
        }
        var seenSize = Flipped(box.Size);
        var seenScale = ScaleToOneUnit(fit, seenSize, UnitsWith(self: seenSize));
        // NormalizationScale and LocalScale both belong to the widget's own axes.
        var ownScale = Flipped(seenScale);
        var scale = Vector2.Scale(factor, ownScale);
        var nextScale = new Vector3(scale.x, scale.y, Transform.LocalScale.z);
        if (!nextScale.Equals(Transform.LocalScale)) Transform.LocalScale = nextScale;

        Vector2 UnitsWith(Vector2 self) =>
            new(UnitLength(unitX, axis: 0, self, parentSize), UnitLength(unitY, axis: 1, self, parentSize));
    }

    /// <summary>Gives the length of one unit. NormalizationScale tells how many units long the widget becomes.</summary>
    private static float UnitLength(CoordinateUnits unit, int axis, Vector2 self, Vector3 parentSize) => unit switch
    {
        CoordinateUnits.Pixel => 1,
        CoordinateUnits.Millimeter => PlatformUtils.PixelsPerCm * 0.1f,
        CoordinateUnits.Parent => parentSize[axis],
        CoordinateUnits.Screen => RootSize[axis],
        // The unit is Self or None.
        _ => self[axis],
    };

    /// <summary>Gives the factors that make a widget of this size one unit long. A side with a length of zero is ignored.</summary>
    private static Vector2 ScaleToOneUnit(FitRules fit, Vector2 size, Vector2 units)
    {
        float? x = size.x > 0 ? units.x / size.x : null;
        float? y = size.y > 0 ? units.y / size.y : null;
        return fit switch
        {
            FitRules.Width => Vector2.One * (x ?? 1),
            FitRules.Height => Vector2.One * (y ?? 1),
            FitRules.Fit => new(x ?? 1, y ?? 1),
            // FitAspect takes the smaller factor. If one side is ignored, only the factor of the other side is left.
            _ => Vector2.One * MathF.Min(x ?? y ?? 1, y ?? x ?? 1),
        };
    }

    /// <summary>
    /// Gives the size of a new box that is one unit long. All rules except Fit make a square, because a new box has no proportions to keep.
    /// </summary>
    private static Vector2 BoxOfOneUnit(FitRules fit, Vector2 units) => fit switch
    {
        FitRules.Width => Vector2.One * units.x,
        FitRules.Height => Vector2.One * units.y,
        FitRules.Fit => units,
        _ => Vector2.One * MathF.Min(units.x, units.y),
    };

    private void Align(Bounds parent)
    {
        if (AlignmentX == Alignments.None && AlignmentY == Alignments.None) return;
        var own = NormalizationFlipXY ? FlipBoundsXY(GetScaledBounds()) : GetScaledBounds();
        var next = Transform.LocalPosition;
        if (AlignmentX != Alignments.None) next.x = Aligned(axis: 0, AlignmentX, AlignmentUnitsX, UseOriginX, parent, own);
        if (AlignmentY != Alignments.None) next.y = Aligned(axis: 1, AlignmentY, AlignmentUnitsY, UseOriginY, parent, own);
        MoveTo(next);
    }

    private float Aligned(int axis, Alignments to, CoordinateUnits units, bool useOrigin, Bounds parent, Bounds own)
    {
        var target = to switch
        {
            Alignments.Start => parent.Min[axis],
            Alignments.Middle => parent.center[axis],
            Alignments.End => parent.Max[axis],
            // Alignments.Origin means the parent's pivot.
            _ => 0,
        };
        var unit = units switch
        {
            CoordinateUnits.Pixel => 1,
            // For offsets, Millimeter means centimetres, and existing scenes rely on it. For sizes, it does mean millimetres.
            CoordinateUnits.Millimeter => PlatformUtils.PixelsPerCm,
            CoordinateUnits.Self => own.Size[axis],
            CoordinateUnits.Parent => parent.Size[axis],
            CoordinateUnits.Screen => RootSize[axis],
            _ => 0,
        };
        target += AlignmentOffset[axis] * unit;
        return useOrigin ? target - own.Min[axis] - own.Size[axis] * Origin[axis] : target;
    }

    /// <summary>
    /// The children stand in the order of their names. Old menus expect that <see cref="NormalizationFlipXY"/> does not count here, so a
    /// turned child gets as much room as if it were not turned.
    /// </summary>
    private void Distribute(int axis)
    {
        row.Sort(static (a, b) => string.Compare(a.Name, b.Name, StringComparison.InvariantCulture));
        var box = GetBounds();
        var total = 0f;
        var count = row.Count;
        foreach (var child in row) total += child.SeenBounds.Size[axis];
        var free = box.Size[axis] - total;
        var gap = DistributeMode switch
        {
            DistributeModes.Distribute when count > 1 => free / (count - 1),
            DistributeModes.Spread when count > 1 => free / (count + 1),
            _ => 0,
        };
        var at = DistributeMode switch
        {
            DistributeModes.Start => box.Min[axis],
            DistributeModes.End => box.Max[axis] - total,
            DistributeModes.Distribute when count > 1 => box.Min[axis],
            DistributeModes.Spread when count > 1 => box.Min[axis] + gap,
            // The mode is Middle, or there is only one child.
            _ => box.center[axis] - total / 2,
        };
        foreach (var child in row)
        {
            var own = child.SeenBounds;
            var next = child.Transform.LocalPosition;
            next[axis] = at - own.Min[axis];
            child.MoveTo(next);
            at += own.Size[axis] + gap;
        }
    }

    private void MoveTo(Vector3 position)
    {
        if (!position.Equals(Transform.LocalPosition)) Transform.LocalPosition = position;
    }

    /// <summary>
    /// Exchanges the width and the height of a widget that is turned by 90 degrees. The size rules are meant for the width and the height
    /// that the player sees.
    /// </summary>
    private Vector2 Flipped(Vector2 v) => NormalizationFlipXY ? new(v.y, v.x) : v;
}
