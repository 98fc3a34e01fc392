using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>A button that the direction keys can select in a menu. The button may also have a key of its own.</summary>
public sealed class InputMTButton : Script
{
    /// <summary>
    /// The button's own key: "Submit", "Cancel", "Horizontal:Left", "Horizontal:Right", "Vertical:Up" or "Vertical:Down".
    /// </summary>
    public string? ButtonName;

    /// <summary>
    /// When false, the direction keys cannot select the button, and only the key in <see cref="ButtonName"/> presses the button.
    /// </summary>
    public bool Selectable = true;

    /// <summary>When true, the key of the menu also presses the button while the button is selected.</summary>
    public bool ReactToDefault = true;

    /// <summary>When true and the menu emulates the mouse, the direction keys click the button as soon as they select it.</summary>
    public bool ReactToSelection;
    public Camera? OwnerCamera;
    public SceneObject? BoundsObject;

    /// <summary>
    /// If HorizontalConnections is not empty, the left and right keys move the selection only between this button and the objects in that
    /// list. VerticalConnections does the same for the up and down keys.
    /// </summary>
    public List<SceneObject> HorizontalConnections = [], VerticalConnections = [];
    public SceneObject? TransitionLeft, TransitionRight, TransitionUp, TransitionDown;

    /// <summary>The button's box on the screen, in pixels.</summary>
    [NotCopied] public Bounds bounds;
    public bool bounds_initialized { get; private set; }

    public InputMTMenu? Menu => GetComponentInParents<InputMTMenu>(includeInactive: true);

    /// <summary>Computes <see cref="bounds"/>. Without a visible part, the box has no size, and the method returns false.</summary>
    public bool CalcBounds()
    {
        var found = false;
        bounds = ProjectBounds(new(Transform.Position, default), OwnerCamera);
        CalcBounds(BoundsObject ? BoundsObject.Transform : Transform, ref bounds, ref found, OwnerCamera);
        bounds_initialized = found;
        return found;
    }

    public static Bounds CalcBounds(SceneObject? o)
    {
        if (!o) return default;
        var found = false;
        var box = ProjectBounds(new(o.Transform.Position, default), null);
        CalcBounds(o.Transform, ref box, ref found, camera: null);
        return box;
    }

    public static void CalcBounds(Transform at, ref Bounds box, ref bool initialized, Camera? camera)
    {
        if (!at.SceneObject.ActiveSelf) return;
        if (at.GetComponent<Renderer>() is { Enabled: true } renderer)
            UpdateBounds(ref box, ref initialized, ProjectBounds(renderer.Bounds, camera));
        foreach (var child in at.Children) CalcBounds(child, ref box, ref initialized, camera);
    }

    public static Bounds ProjectBounds(Bounds world, Camera? camera)
    {
        if (!camera) camera = Camera.Main;
        if (!camera) return world;
        var box = default(Bounds);
        var begun = false;
        for (var corner = 0; corner < 8; corner++)
        {
            // Each bit of the corner's number chooses one of the two sides along an axis.
            var x = (corner & 1) == 0 ? -1 : 1;
            var y = (corner & 2) == 0 ? -1 : 1;
            var z = (corner & 4) == 0 ? -1 : 1;
            var point = world.center + Vector3.Scale(world.extents, new(x, y, z));
            UpdateBounds(ref box, ref begun, new(camera.WorldToScreen(point), default));
        }
        return box;
    }

    public void UpdateBounds(ref Bounds total, ref bool initialized)
    {
        if (CalcBounds()) UpdateBounds(ref total, ref initialized, bounds);
    }

    public static void UpdateBounds(ref Bounds box, ref bool initialized, Bounds part)
    {
        if (initialized) box.Encapsulate(part);
        else box = part;
        initialized = true;
    }

    /// <summary>
    /// Returns whether the selection may move between this button and another object. Without another object nothing is selected yet, and
    /// every button can be reached.
    /// </summary>
    public bool CanConnect(SceneObject? other, bool horizontal, bool vertical)
    {
        if (!other) return true;
        if (horizontal && CanConnect(other, HorizontalConnections)) return true;
        return vertical && CanConnect(other, VerticalConnections);
    }

    /// <summary>An empty list allows every object.</summary>
    public static bool CanConnect(SceneObject other, List<SceneObject>? allowed)
    {
        if (allowed == null || allowed.Count == 0) return true;
        return allowed.Contains(other);
    }

    /// <summary>Returns the fixed neighbour in a direction. A diagonal direction counts as a horizontal one.</summary>
    public SceneObject? GetTransition(int x, int y) => (x, y) switch
    {
        ( < 0, _) => TransitionLeft,
        ( > 0, _) => TransitionRight,
        (_, < 0) => TransitionDown,
        (_, > 0) => TransitionUp,
        _ => null,
    };
}
