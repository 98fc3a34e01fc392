using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Controls the water in a chain of linked pipes. Lengths are in world units, and speeds in world units per second.</summary>
public abstract partial class PipeChain : Script
{
    public SplinePipe? StartingPipe;

    /// <summary>How far the front of the water is along the chain.</summary>
    public float PipeProgress;
    public bool StopFlow;

    /// <summary>Whether the finger has to drag the water through every balloon.</summary>
    public bool AutoManualSegment = true;

    /// <summary>Whether <see cref="SpatialResolution"/> is in millimetres on the screen instead of world units.</summary>
    public bool SpatialResolutionInMm = true;

    /// <summary>The length of the steps in which paths are sampled and in which the water follows the finger.</summary>
    public float SpatialResolution = 2;

    /// <summary>The length of the soft front in tubes. The water can also flow this far past the end of the chain.</summary>
    public float InflationLength = 100;

    /// <summary>The length of the soft front in balloons.</summary>
    public float InflationLengthBallon = 10;

    /// <summary>
    /// In every balloon, the finger has to drag the water through a stretch. These offsets move the two ends of the stretch. Each balloon
    /// adds its own offsets.
    /// </summary>
    public float ManualStartOffset = 10, ManualFinishOffset = -10;

    private readonly List<SplinePipe> pipes = [];
    private bool built;
    private float previousScale;

    /// <summary>Raised before the pipes are measured. Only now is it certain how large the chain is in the world.</summary>
    public event Action? Measuring;

    public float TotalLength { get; private set; }

    /// <summary>A chain is not full before its pipes are built. A chain without any pipes has nothing to fill, and is full then.</summary>
    public bool IsFull => built && PipeProgress >= TotalLength;

    /// <summary>In world units. For a resolution in millimetres, each pixel of the screen counts as one world unit.</summary>
    public float ActualSpatialResolution => SpatialResolutionInMm ? SpatialResolution * PlatformUtils.PixelsPerCm / 10 : SpatialResolution;

    /// <summary>Builds the pipes at the first call. The chain ends before a pipe that can't be built.</summary>
    public void InitPipeLine()
    {
        if (built) return;
        built = true;
        Measuring.Raise();
        var distance = 0.0;
        var lastPoint = Vector3.Zero;
        for (var pipe = StartingPipe; pipe; pipe = pipe.flowEnd1?.pipe)
        {
            if (!pipe.WaterMaterial) pipe.WaterMaterial = WaterMaterial;
            if (!pipe.Build(ActualSpatialResolution, ref distance, ref lastPoint)) break;
            pipes.Add(pipe);
            if (!pipe.isBallon || !AutoManualSegment) continue;

            // While the flow is off, the finger has to drag the water.
            AddSwitch(pipe.ManualSegmentStart + pipe.ManualStartOffset + ManualStartOffset, on: false);
            AddSwitch(pipe.ManualSegmentFinish + pipe.ManualFinishOffset + ManualFinishOffset, on: true);
        }
        TotalLength = (float)distance;
    }

    /// <summary>Returns the world position in x and y, and the radius of the pipe in z. An empty chain returns its own position.</summary>
    public Vector3 PointAtProgress(float progress)
    {
        var first = 0;
        return PointAtProgress(progress, ref first);
    }

    /// <param name="i">The index of the pipe where the search begins. Receives the index of the pipe that was found.</param>
    public Vector3 PointAtProgress(float progress, ref int i)
    {
        if (pipes.Count == 0) return Transform.Position with { z = 0 };
        i = Math.Clamp(i, 0, pipes.Count - 1);
        // Where two pipes are equally near, the search goes on to the farther one, for old scenes.
        var last = pipes.Count - 1;
        var goesBack = i > 0 && Gap(i - 1) < Gap(i);
        var goesOn = !goesBack && i < last && Gap(i + 1) < Gap(i);
        while (goesBack && i > 0 && Gap(i - 1) <= Gap(i)) i--;
        while (goesOn && i < last && Gap(i + 1) <= Gap(i)) i++;
        return pipes[i].PointAt(progress);

        float Gap(int pipe) => MathF.Max(0, MathF.Max(pipes[pipe].ProgressMin - progress, progress - pipes[pipe].ProgressMax));
    }

    protected override void OnWake()
    {
        LoadWater();
        ParseProgressEvents();
    }

    protected override void OnStart()
    {
        var isFullSize = Transform.WorldScale.x >= 1;
        if (isFullSize) Begin();
    }

    protected override void OnUpdate()
    {
        if (!built) return;
        UpdateFlow();
        UpdateWaterFrames();
    }

    /// <summary>
    /// The pipes are measured in the world. A chain that is small at its start may still be growing, so it begins when its size stays.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (built) return;
        var scale = Transform.WorldScale.x;
        // Growth may begin very slowly, so the scales are compared in relation to their size.
        if (scale != 0 && Mathf.Approximately(scale, previousScale)) Begin();
        previousScale = scale;
    }

    private void Begin()
    {
        InitPipeLine();
        UpdateWaterFrames();
    }
}
