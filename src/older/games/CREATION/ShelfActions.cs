using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Hides the shelves that are below a height. The shelves are the children of the first object. The action never finishes.
/// </summary>
public sealed class JW_CRE_switchRenderer : MachineAction
{
    public List<OwnerVar> objs = [new()];
    public Var<bool> recursive = false;
    public Var<float> minYPos = float.MinValue;

    /// <summary>The fields enable and finishEvent have no effect.</summary>
    public Var<bool> enable = false;
    public string? finishEvent;

    private Transform? column;

    /// <summary>The lowest shelf that is drawn, or -1 while no shelf is drawn.</summary>
    private int prevIndex;

    /// <summary>The height of this shelf when it became the lowest drawn shelf.</summary>
    private float prevPos;

    public override void Enter()
    {
        column = objs.FirstOrDefault()?.Value?.Transform;
        if (!column) return;
        prevIndex = column.ChildCount - 1;
        while (prevIndex >= 0 && Height(prevIndex) < minYPos.Value)
        {
            // Only here, the field recursive decides whether the parts of the shelf are hidden too. Later, the parts always follow their
            // shelf.
            Show(prevIndex, shown: false, recursive.Value);
            prevIndex--;
        }
        if (prevIndex >= 0) prevPos = Height(prevIndex);
    }

    public override void Update()
    {
        if (!column || column.ChildCount == 0 || prevIndex >= column.ChildCount) return;
        if (prevIndex < 0)
        {
            // The top shelf is the next shelf to be drawn.
            ShowNextShelfIfInView();
            return;
        }
        // When the column has moved up, the next shelf may be in view. When it has moved down, the lowest drawn shelf may be out of view.
        var y = Height(prevIndex);
        if (y > prevPos) ShowNextShelfIfInView();
        else if (y < prevPos && y < minYPos.Value) HideLowestShelf();
    }

    private void ShowNextShelfIfInView()
    {
        var last = column!.ChildCount - 1;
        // The last shelf is shown again when there is no next shelf.
        var next = Math.Min(prevIndex + 1, last);
        if (Height(next) > minYPos.Value) Track(next);
    }

    private void HideLowestShelf()
    {
        // Once the top shelf is drawn, it stays drawn.
        if (prevIndex > 0) Show(prevIndex, shown: false);
        Track(Math.Max(prevIndex - 1, 0));
    }

    private float Height(int shelf) => column!.GetChild(shelf).Position.y;

    private void Track(int shelf)
    {
        prevIndex = shelf;
        prevPos = Height(shelf);
        Show(shelf, shown: true);
    }

    private void Show(int shelf, bool shown, bool withParts = true)
    {
        foreach (var part in Subtree.Of(column!.GetChild(shelf).SceneObject, withParts)) part.GetComponent<MeshRenderer>()?.Enabled = shown;
    }
}

/// <summary>Waits until an object has the same height in two frames one after the other. Then sends an event and finishes.</summary>
public sealed class JW_CRE_checkScroll : MachineAction
{
    public OwnerVar owner = new();
    public string? scrollComplete;

    private float? prevPos;

    public override void Enter() => prevPos = null;

    public override void Update()
    {
        var before = prevPos;
        prevPos = owner.Value?.Transform.Position.y;
        if (prevPos != before) return;
        Send(scrollComplete);
        Finish();
    }
}

/// <summary>
/// Checks in every fifth frame whether an object moves up or down. When the object starts to move, sends posChanged and plays a sound. When
/// the object stops, sends posNotChanged. The action never finishes.
/// </summary>
public sealed class JW_CRE_distanceCompar : MachineAction
{
    private const int FramesBetweenLooks = 5;

    public OwnerVar owner = new();
    public EventTarget Hand = new();
    public string? posChanged, posNotChanged;
    public Var<EngineObject?> clip = new();
    public Var<float> volume = 1f, speed = 1f;
    public Var<bool> loop = false;

    /// <summary>This field has no effect.</summary>
    public Var<bool> waitForEnd = false;

    /// <summary>The object that is watched until the state ends, even if the graph changes <see cref="owner"/>.</summary>
    private Transform? watched;
    private bool rested;
    private float lastY;
    private int frames;

    private float Y => watched ? watched.Position.y : lastY;

    public override void Enter()
    {
        watched = owner.Value?.Transform;
        rested = true;
        lastY = Y;
    }

    public override void Update()
    {
        frames = (frames + 1) % FramesBetweenLooks;
        if (frames != 0) return;
        var rests = Y == lastY;
        lastY = Y;
        if (rests == rested) return;
        rested = rests;
        Send(Hand, rests ? posNotChanged : posChanged);
        if (rests) return;
        if (clip.Value is AudioClip sound) Audio.PlaySound(sound, volume.Value, speed.Value, loop: loop.Value);
        else Log.Warning("Missing Audio Clip!");
    }
}
