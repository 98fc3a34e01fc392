using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// One widget in the menus of a <see cref="SpriteGUIController"/>. The layout first sets the widget's size, then its place in the box of
/// the parent widget, and then lines up its children. When a setting changes, all widgets are laid out again in the same frame.
/// </summary>
public sealed partial class SpriteGUIWidget : Script
{
    public enum CoordinateUnits { None, Pixel, Millimeter, Self, Parent, Screen }
    public enum FitRules { Width, Height, Fit, FitAspect }
    public enum Alignments { None, Origin, Start, Middle, End }
    public enum DistributeAxes { None, X, Y }
    public enum DistributeModes { None, Start, Middle, End, Distribute, Spread }
    public enum CollisionModes { None, Geometry, Transparency }

    /// <summary>
    /// If set, the template's size rule is used in place of the widget's own. The two NormalizationScales are multiplied. On an axis for
    /// which the template has no unit, the widget's own unit is used.
    /// </summary>
    public SpriteGUIWidget? NormalizationRuleTemplate;
    public CoordinateUnits NormalizationUnitX, NormalizationUnitY;
    public FitRules NormalizationFit = FitRules.FitAspect;
    public Vector2 NormalizationScale = Vector2.One;

    /// <summary>
    /// Set this for a widget that is turned by 90 degrees. The rules for its size and its alignment then take its width for its height, and
    /// its height for its width.
    /// </summary>
    public bool NormalizationFlipXY;

    public Alignments AlignmentX, AlignmentY;
    public CoordinateUnits AlignmentUnitsX, AlignmentUnitsY;
    public Vector2 AlignmentOffset;

    /// <summary>
    /// The point of the widget's box that the alignment puts in place. (0, 0) is the box's lower left corner, and (1, 1) is its upper right
    /// corner.
    /// </summary>
    public Vector2 Origin;
    public bool UseOriginX, UseOriginY;

    public DistributeAxes DistributeAxis;
    public DistributeModes DistributeMode;

    /// <summary>If true, the size rule changes <see cref="NonmeshBounds"/>, and not the scale.</summary>
    public bool NormalizeBounds;

    /// <summary>The box of a widget without a mesh. If it is empty, a caption is as large as its text.</summary>
    public Bounds NonmeshBounds;
    public CollisionModes CollisionMode = CollisionModes.Transparency;

    private ChangeListener<Transform?>? parentListener;
    private ChangeListener<Rules>? rulesListener;
    private MeshFilter? meshFilter;

    /// <summary>The bounds are in the widget's own units, before the scale.</summary>
    public Bounds GetBounds()
    {
        // A widget without a MeshFilter gets an empty one. So one search is enough, even if the widget gets its mesh later.
        meshFilter ??= SceneObject.GetOrAddComponent<MeshFilter>();
        if (meshFilter.SharedMesh is { } mesh) return mesh.Bounds;
        if (NonmeshBounds.Size != Vector3.Zero) return NonmeshBounds;
        return GetComponent<RichTextBase>()?.TextBounds ?? NonmeshBounds;
    }

    public void SetBounds(Vector3 center, Vector3 size) => SetBounds(new(center, size));

    public void SetBounds(Bounds bounds)
    {
        NonmeshBounds = bounds;
        OnSomethingChanged();
    }

    /// <summary>The bounds are in the parent's units, and are measured from the widget's own pivot.</summary>
    public Bounds GetScaledBounds()
    {
        var box = GetBounds();
        var scale = Transform.LocalScale;
        return Bounds.MinMax(Vector3.Scale(box.Min, scale), Vector3.Scale(box.Max, scale));
    }

    public static Bounds FlipBoundsXY(Bounds box) => new(box.center, new(box.Size.y, box.Size.x, box.Size.z));

    /// <summary>Makes the listeners. Their first update counts as a change, so a new widget is laid out.</summary>
    [MemberNotNull(nameof(parentListener), nameof(rulesListener))]
    public void InitListeners()
    {
        parentListener ??= new(OnParentChanged);
        rulesListener ??= new(OnSomethingChanged);
    }

    /// <summary>Checks whether the parent or a setting has changed since the last call.</summary>
    public void Listen()
    {
        InitListeners();
        parentListener.Update(Transform.Parent);
        rulesListener.Update(new(this));
    }

    /// <summary>Also listens on the widgets below. An object that is no widget is skipped, together with all that lies below it.</summary>
    public void ListenRecursive()
    {
        Listen();
        for (var i = 0; i < Transform.ChildCount; i++) ChildWidget(i)?.ListenRecursive();
    }

    /// <summary>Makes the controller lay out the menus again in this frame.</summary>
    public static void OnSomethingChanged() => SpriteGUIController.Instance?.SetDirty();

    public static void OnParentChanged() => OnSomethingChanged();

    protected override void OnWake()
    {
        // The controller finds the widget under the pointer by itself. For all other code the collider must not be in the way.
        if (GetComponent<Collider>() is { } collider) collider.Enabled = false;
        Listen();
        // The controller lays out all widgets at the end of the frame. Other code may need this widget's size before that.
        UpdateLayout();
    }

    protected override void OnEnable()
    {
        Listen();
        // The layout skips hidden widgets, so this one may have missed a change of the window.
        OnSomethingChanged();
    }

    protected override void OnUpdate() => Listen();

    private SpriteGUIWidget? ChildWidget(int index) => Transform.GetChild(index).GetComponent<SpriteGUIWidget>();

    /// <summary>
    /// All values that the layout depends on. When one of them differs from the last frame, the menus are laid out again. The layout itself
    /// can change the position and the scale. Then one more layout follows, which finds everything in its place.
    /// </summary>
    private readonly record struct Rules(
        Vector3 Position, Vector3 Scale, int Children, SpriteGUIWidget? Template,
        CoordinateUnits SizeX, CoordinateUnits SizeY, FitRules Fit, Vector2 Size, bool Flip,
        Alignments AlignX, Alignments AlignY, CoordinateUnits UnitsX, CoordinateUnits UnitsY, Vector2 Offset,
        bool OriginX, bool OriginY, Vector2 Origin, DistributeAxes Axis, DistributeModes Mode, bool OnBox, Bounds Box)
    {
        public Rules(SpriteGUIWidget w) : this(
            w.Transform.LocalPosition, w.Transform.LocalScale, w.Transform.ChildCount, w.NormalizationRuleTemplate,
            w.NormalizationUnitX, w.NormalizationUnitY, w.NormalizationFit, w.NormalizationScale, w.NormalizationFlipXY,
            w.AlignmentX, w.AlignmentY, w.AlignmentUnitsX, w.AlignmentUnitsY, w.AlignmentOffset,
            w.UseOriginX, w.UseOriginY, w.Origin, w.DistributeAxis, w.DistributeMode, w.NormalizeBounds, w.GetBounds())
        { }
    }
}
