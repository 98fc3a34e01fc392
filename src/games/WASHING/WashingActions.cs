using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Paints three parts of <see cref="sceneObject"/> in the colour that <see cref="color"/> is named after, and tags
/// <see cref="sceneObject"/> with the name of that colour.
/// </summary>
[AlsoNamed("PaintBasket")]
public sealed class JW_WSH_colorChecker : InstantAction
{
    /// <summary>The changes of hue, saturation and value that turn the pale blue of the drawn parts into each colour.</summary>
    private static readonly Dictionary<string, Vector3> Shifts = new()
    {
        ["BRO"] = new(-0.52f, 0.45f, -0.5f),
        ["RED"] = new(1.42f, 0.5f, -0.15f),
        ["YEL"] = new(0.58f, 0.65f, 0),
        ["GRE"] = new(0.75f, 0.5f, -0.05f),
        ["ORA"] = new(0.51f, 0.5f, 0.02f),
        ["VIO"] = new(0.16f, 0.21f, -0.07f),
        ["BLU"] = new(0.05f, 0.25f, 0.05f),
    };

    public OwnerVar sceneObject = new();
    public Var<SceneObject?> color = new();

    protected override void Work()
    {
        if (sceneObject.Value is not { } thing || color.Value?.Name is not { } name) return;
        Paint(thing.Descend(0, 0, 1, 0), name);
        Paint(thing.Descend(0, 0, 1, 1), name);
        Paint(thing.Descend(0, 1, 0), name);
        thing.Tag = name;
    }

    private void Paint(Transform? part, string name)
    {
        if (part?.GetComponent<Renderer>()?.Material is not { } material)
        {
            Log.Error("JW_WSH_colorChecker : Material is NULL ");
            return;
        }
        material.Shader = Shader.Find("SVG/Complex/HSV")!;
        if (Shifts.TryGetValue(name, out var shift)) material.SetHSV(shift.x, shift.y, shift.z);
        // Evaluations of the log may depend on this misspelt word.
        else Log.Info("defaulf");
    }
}

/// <summary>Starts an object's audio source anew with another clip.</summary>
[AlsoNamed("ChangeSound")]
public sealed class JW_WSH_changeAudioClip : InstantAction
{
    public OwnerVar owner = new();
    public AudioClip? clip;

    protected override void Work()
    {
        if (owner.Get<AudioSource>() is not { } source) return;
        source.Enabled = false;
        source.Clip = clip ?? source.Clip;
        source.Enabled = true;
    }
}

/// <summary>
/// Moves <see cref="changeParentGO"/> below the first child of <see cref="newParent"/> that is shown and has no children. The moved object
/// keeps its place in the world. In spite of the action's name, nothing is random.
/// </summary>
[AlsoNamed("MoveToFreeSlot")]
public sealed class JW_WSH_getRandomChild : InstantAction
{
    /// <summary>If the graph gives no parent, nothing moves.</summary>
    public OwnerVar newParent = OwnerVar.Nothing;
    public Var<SceneObject?> changeParentGO = new();

    protected override void Work()
    {
        if (newParent.Value?.Transform.Children.FirstOrDefault(IsFree) is { } slot) changeParentGO.Value?.Transform.SetParent(slot);
    }

    private static bool IsFree(Transform slot) => slot.ChildCount == 0 && slot.SceneObject.ActiveInHierarchy;
}

/// <summary>Branches on whether there is dirt on a food's head.</summary>
[AlsoNamed("CheckForDirt")]
public sealed class JW_WSH_nameComparator : InstantAction
{
    public OwnerVar owner = new();
    public string? hasGryaz, withoutGryaz;

    protected override void Work()
    {
        var isDirty = WaterDrops.DirtOn(owner.Value).Any();
        Send(isDirty ? hasGryaz : withoutGryaz);
    }
}
