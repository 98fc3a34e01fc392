using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// A letter, or any figure of centre lines, made of glass pipes. Every stroke is a child with its own chain of pipes.
/// When the chain of a stroke is full, the water starts in the chain of the next stroke.
/// </summary>
public sealed class PipeFigure : Script
{
    public const string WaterFrames = "Graphics/anim_water";

    /// <summary>
    /// Small children often let go halfway. The hint hand usually comes within this time and shows the rest of the way.
    /// </summary>
    private const float SecondsOfWaiting = 10;

    /// <summary>After this time, the water no longer follows a finger that is far from the pipe.</summary>
    private const float SecondsOfStraying = 0.25f;

    public string letter = "";
    public float height = LetterStrokes.Height;

    /// <summary>When room is set, the letter's centre lines are centred in it, and a letter that is too large shrinks to fit.</summary>
    public Vector2 room;

    /// <summary>Centre lines for a figure that is no letter.</summary>
    public Vector2[][] strokes = [];

    /// <summary>The width of the water.</summary>
    public float width = 110;

    /// <summary>When this is off, the figure stays empty until <see cref="Pour"/>.</summary>
    public bool flowing = true;

    /// <summary>Whether the water follows a finger. When this is off, the water flows by itself.</summary>
    public bool manual = true;
    public float flowSpeed = 400;

    /// <summary>Changes the hue of the water. The value 1 is a full turn around the colour circle.</summary>
    public float hue;

    /// <summary>How far the picture on the water moves in a second, in widths and heights of the picture.</summary>
    public Vector2 drift;
    public Color rimColor = new(0.42f, 0.29f, 0.84f), glassColor = new(1, 0.98f, 0.93f), dotColor = new(0.8f, 0.76f, 0.95f);

    /// <summary>This event goes to all state machines whenever a stroke is full.</summary>
    public string strokeEvent = "STROKE_FULL";

    /// <summary>This event goes to all state machines when the last stroke is full, after <see cref="strokeEvent"/>.</summary>
    public string fullEvent = "PIPES_FULL";

    private readonly List<JD4_PipeSystem> chains = [];

    /// <summary>
    /// The width of the water after the letter was fitted into its room. The pipes of a letter that had to shrink are slimmer.
    /// </summary>
    private float bore;

    /// <summary>
    /// Holding the textures keeps them loaded. Otherwise a chain would read them only when its water first runs, which costs a frame.
    /// </summary>
    private Texture[] water = [];

    /// <summary>Where the finger came down, until a stroke waits for it or it lifts.</summary>
    private Vector2? newFinger;

    /// <summary>The chain whose water the finger has dragged since it came down.</summary>
    private JD4_PipeSystem? dragged;

    /// <summary>The chains of all strokes, in writing order.</summary>
    public IReadOnlyList<JD4_PipeSystem> Chains => chains;

    /// <summary>The first chain that is not full, or null when all are full.</summary>
    public JD4_PipeSystem? Current => chains.Find(static chain => !chain.IsFull);

    /// <summary>World points from the water's front to the end of the current stroke: the way for a hint hand.</summary>
    public Vector2[] WayAhead
    {
        get
        {
            if (Current is not { } chain) return [];
            var from = chain.PipeProgress;
            var to = chain.TotalLength;
            var steps = Math.Max(1, Mathf.CeilToInt((to - from) / (width / 2)));
            return [.. Enumerable.Range(0, steps + 1).Select(i => (Vector2)chain.PointAtProgress(Mathf.Lerp(from, to, (float)i / steps)))];
        }
    }

    /// <summary>Replaces the figure by a letter with empty pipes.</summary>
    public void Show(string newLetter)
    {
        letter = newLetter;
        Rebuild();
    }

    /// <summary>Lets the water into the first stroke.</summary>
    public void Pour()
    {
        if (chains.Count > 0) chains[0].activated = true;
    }

    /// <summary>Builds the figure again, with empty pipes.</summary>
    public void Rebuild()
    {
        foreach (var old in GetComponentsInChildren<JD4_PipeSystem>(includeInactive: true)) old.Transform.Discard();
        chains.Clear();
        var (figure, shrink) = letter == "" ? (strokes, 1) : Fitted(LetterStrokes.CentreLines(letter, height));
        // Pipes slim down faster than the letter, so that its marks and tails stay apart.
        bore = shrink * shrink * width;
        var lines = Array.FindAll(Array.ConvertAll(figure, WithoutRepeats), line => line.Length >= 2);
        if (letter != "" && lines.Length == 0) EngineConsole.Error($"There are no strokes for the letter \"{letter}\"", this);
        ShowGlass(lines);
        foreach (var line in lines) AddChain(line, isLast: line == lines[^1]);
        if (flowing) Pour();
    }

    protected override void OnWake()
    {
        water = PipeChain.LoadFrames(WaterFrames);
        Rebuild();
    }

    protected override void OnUpdate()
    {
        // Water that has left a straying finger waits like water that was let go.
        if (Current is { } current) current.RetreatDelay = current.IsHeld ? SecondsOfStraying : SecondsOfWaiting;
        CatchQuickFinger();
        CatchStrayedFinger();
    }

    /// <summary>A quick child begins the next stroke while the water still runs to its start. That stroke must not be lost.</summary>
    private void CatchQuickFinger()
    {
        if (InputMT.GetMouseButtonDown(0)) newFinger = MouseEmulator.ActualMousePos3D;
        else if (!InputMT.GetMouseButton(0)) newFinger = null;
        if (newFinger is not { } pressedAt || Current is not { WaitsForFinger: true } chain) return;
        chain.CatchUp(pressedAt);
        newFinger = null;
    }

    /// <summary>A finger that has lost the water need not lift. When it comes back to the water, it drags it on.</summary>
    private void CatchStrayedFinger()
    {
        if (!InputMT.GetMouseButton(0)) dragged = null;
        if (Current is not { WaitsForFinger: true } chain) return;
        if (chain.IsHeld) dragged = chain;
        else if (chain == dragged) chain.CatchUp(MouseEmulator.ActualMousePos3D);
    }

    /// <summary>Pipes need a direction at each end of a line, so a point must not lie on the point before it.</summary>
    private static Vector2[] WithoutRepeats(Vector2[] line) => [.. line.Where((point, i) => i == 0 || point != line[i - 1])];

    private (Vector2[][] lines, float shrink) Fitted(Vector2[][] lines)
    {
        if (room == Vector2.Zero || lines.Length == 0) return (lines, 1);
        var points = lines.SelectMany(line => line).ToArray();
        var low = points.Aggregate(Vector2.Min);
        var high = points.Aggregate(Vector2.Max);
        var shrink = MathF.Min(1, MathF.Min(room.x / (high.x - low.x), room.y / (high.y - low.y)));
        return ([.. lines.Select(line => line.Select(point => (point - (low + high) / 2) * shrink).ToArray())], shrink);
    }

    private void AddChain(Vector2[] line, bool isLast)
    {
        var home = CentreLinePipes.Child(Transform, $"Stroke{chains.Count + 1}");
        // The water lies one unit in front of the glass.
        home.Transform.LocalPosition = Vector3.Back;
        var inlet = CentreLinePipes.Stroke(home.Transform, line, bore / 2, Assets.Load<Material>("Materials/Pipes/tube"));
        var chain = home.AddComponent<JD4_PipeSystem>(made => SetUp(made, inlet, line, isLast));
        if (chains is [.., var before])
        {
            before.activateNextPS = true;
            before.NextPS = home;
        }
        chains.Add(chain);
    }

    private void SetUp(JD4_PipeSystem chain, JD4_Pipe inlet, Vector2[] line, bool isLast)
    {
        chain.StartingPipe = inlet;
        chain.AutoManualSegment = manual;
        chain.FlowSpeed = flowSpeed;
        chain.hueValue = hue;
        chain.WaterMaterial = Assets.Load<Material>("Materials/Pipes/drops");
        chain.WaterTexPath = WaterFrames;
        chain.WaterDrift = drift;
        chain.SpatialResolutionInMm = false;
        chain.SpatialResolution = 4;
        chain.InflationLength = 10;
        chain.WaveAmpl = 5;
        chain.RetreatSpeed = 80;
        chain.Measuring += () => SetLengths(chain, line, isLast);
    }

    /// <summary>Sets the lengths that are in world units.</summary>
    private void SetLengths(JD4_PipeSystem chain, Vector2[] line, bool isLast)
    {
        var scale = MathF.Abs(Transform.WorldScale.x);
        var fullWidth = width * scale;
        // These limits are generous, because small children miss the line, cut corners and stop too early. A finger does not become thinner
        // in a letter that had to shrink, so the limits depend on the full width.
        chain.InteractionRadius = 1.3f * fullWidth;
        chain.CornerReach = 3 * fullWidth;
        // The finger only has to drag the water to a place one width before the end of the line. From there the water flows on by itself.
        // Where the line ends in another stroke's water, the letter already looks full at that place.
        chain.ManualFinishOffset = -bore * scale;

        // Before the water reaches the line, it flows through the round inlet, which is one radius long.
        var inletTip = line[0] + (line[0] - line[1]).Normalized * (bore / 2);
        var lineEnd = WorldLength([inletTip, .. line]).ToString(CultureInfo.InvariantCulture);
        string[] events = isLast ? [strokeEvent, fullEvent] : [strokeEvent];
        chain.ProgressEventsInfo = Array.ConvertAll(events, name => $"{lineEnd} {name}");
        chain.ParseProgressEvents();
    }

    /// <summary>The figure may be stretched in one direction, so each part of the line is measured in the world.</summary>
    private float WorldLength(Vector2[] line) =>
        line.Zip(line.Skip(1), (from, to) => Transform.TransformVector(to - from).Magnitude).Sum();

    /// <summary>All rims are drawn before all glass, so that strokes that meet look like one vessel.</summary>
    private void ShowGlass(Vector2[][] lines)
    {
        const int Layers = 4;
        var glass = new GlassMesh(Layers * lines.Sum(line => line.Length));
        var radius = bore / 2;
        // From back to front: the rim's shadow, the rim, the tinted edge of the glass, and the glass itself.
        foreach (var line in lines) glass.Line(line, radius * 1.36f, Color.Lerp(rimColor, Color.Black, 0.3f), new(0, -0.16f * radius));
        foreach (var line in lines) glass.Line(line, radius * 1.36f, rimColor);
        foreach (var line in lines) glass.Line(line, radius * 1.1f, Color.Lerp(glassColor, rimColor, 0.2f));
        foreach (var line in lines) glass.Line(line, radius * 0.92f, glassColor, new Vector2(0.06f, -0.1f) * radius);
        if (manual)
            foreach (var line in lines) glass.Dots(line, bore * 0.6f, radius * 0.2f, dotColor);
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(SceneObject, "glass", glass.ToMesh());
        SceneObject.GetOrAddComponent<MeshRenderer>().SharedMaterial = Assets.Load<Material>("Materials/Pipes/glass");
    }
}
