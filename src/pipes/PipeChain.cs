using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Owns the water in a chain of linked pipes. Lengths are world units, speeds per second.</summary>
public abstract partial class PipeChain : Script
{
    public SplinePipe? StartingPipe;

    /// <summary>The water's front.</summary>
    public float PipeProgress;
    public bool StopFlow;

    /// <summary>The finger must fill every balloon.</summary>
    public bool AutoManualSegment = true;
    public bool SpatialResolutionInMm = true;

    /// <summary>The step in which paths are sampled and the finger is followed.</summary>
    public float SpatialResolution = 2;

    /// <summary>
    /// The length of the soft front in tubes and in balloons. The water may run past the chain's end by the one for tubes.
    /// </summary>
    public float InflationLength = 100, InflationLengthBallon = 10;

    /// <summary>They move the ends of the stretch for the finger in each balloon, besides the balloon's own offsets.</summary>
    public float ManualStartOffset = 10, ManualFinishOffset = -10;

    private readonly List<SplinePipe> pipes = [];
    private bool built;

    public float TotalLength { get; private set; }

    public float ActualSpatialResolution => SpatialResolutionInMm ? SpatialResolution * PlatformUtils.PixelsPerCm / 10 : SpatialResolution;

    /// <summary>Builds the pipes, once. The chain ends before a pipe that cannot be built.</summary>
    public void InitPipeLine()
    {
        if (built) return;
        built = true;
        var distance = 0.0;
        var lastPoint = Vector3.Zero;
        for (var pipe = StartingPipe; pipe; pipe = pipe.flowEnd1?.pipe)
        {
            if (!pipe.WaterMaterial) pipe.WaterMaterial = WaterMaterial;
            if (!pipe.Build(ActualSpatialResolution, ref distance, ref lastPoint)) break;
            pipes.Add(pipe);
            if (!pipe.isBallon || !AutoManualSegment) continue;
            AddProgressEvent(pipe.ManualSegmentStart + pipe.ManualStartOffset + ManualStartOffset, isOn: false, isOff: true);
            AddProgressEvent(pipe.ManualSegmentFinish + pipe.ManualFinishOffset + ManualFinishOffset, isOn: true, isOff: false);
        }
        TotalLength = (float)distance;
    }

    /// <summary>The world position in x and y, the pipe's radius in z. An empty chain answers its own position.</summary>
    public Vector3 PointAtProgress(float progress)
    {
        var first = 0;
        return PointAtProgress(progress, ref first);
    }

    /// <param name="i">The pipe at which the search begins, and then the one that was found.</param>
    public Vector3 PointAtProgress(float progress, ref int i)
    {
        if (pipes.Count == 0) return Transform.Position with { z = 0 };
        i = Math.Clamp(i, 0, pipes.Count - 1);
        while (i > 0 && Gap(pipes[i - 1]) < Gap(pipes[i])) i--;
        while (i < pipes.Count - 1 && Gap(pipes[i + 1]) < Gap(pipes[i])) i++;
        return pipes[i].PointAt(progress);

        float Gap(SplinePipe pipe) => MathF.Max(0, MathF.Max(pipe.ProgressMin - progress, progress - pipe.ProgressMax));
    }

    protected override void OnWake()
    {
        LoadWater();
        ParseProgressEvents();
    }

    protected override void OnStart()
    {
        InitPipeLine();
        UpdateWaterFrames();
    }

    protected override void OnUpdate()
    {
        UpdateFlow();
        UpdateWaterFrames();
    }
}
