using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// One pipe of a chain: a skinned tube, or a "balloon". A balloon is a row of round drops, and the water follows the player's finger there.
/// </summary>
public abstract partial class SplinePipe : Script
{
    public PipeEnd end0 = new(), end1 = new() { id = 1 };
    public bool isBallon;

    /// <summary>
    /// The drops along the pipe, each with a local centre in x and y and a radius in z. The scene sets the drops of a balloon; a tube reads
    /// its drops from its mesh.
    /// </summary>
    public Vector3[] drops_data = [];

    /// <summary>Whether the water flows in straight lines from drop to drop instead of along a spline.</summary>
    public bool isLinear;

    /// <summary>Replaces the skinned mesh of a tube by a plain mesh, so the bones can't bend the tube any more.</summary>
    public bool BakeVertices = true;
    public float InflationScale = 1;
    public Material? WaterMaterial;
    public float WaterZOffset = -1;

    /// <summary>Has no effect, but old scenes set it. The chain has its own AutoManualSegment.</summary>
    public bool AutoManualSegment = true;

    /// <summary>The distances along the chain at which a balloon's own drops begin and end. The build sets both values.</summary>
    public float ManualSegmentStart = -1, ManualSegmentFinish = -1;

    /// <summary>
    /// In a balloon, the finger has to drag the water through a stretch. These offsets move the two ends of the stretch. The chain adds its
    /// own offsets.
    /// </summary>
    public float ManualStartOffset, ManualFinishOffset;

    /// <summary>With 1 the water enters at <see cref="end0"/>, with −1 at <see cref="end1"/>, and with 0 the build finds out.</summary>
    public int flow_direction;

    /// <summary>The length of the pipe in the world. The build sets this value.</summary>
    public float final_distance;

    /// <summary>Each point is a local centre and radius, and in w the world distance from the start of the chain.</summary>
    [NotCopied] public List<Vector4> path_points = [];

    private Material? activeMaterial;
    private Mesh? builtMesh;

    public PipeEnd? flowEnd0 => flow_direction switch { > 0 => end0, < 0 => end1, _ => null };
    public PipeEnd? flowEnd1 => flow_direction switch { > 0 => end1, < 0 => end0, _ => null };
    public float ProgressMin => path_points.Count > 0 ? path_points[0].w : 0;
    public float ProgressMax => path_points.Count > 0 ? path_points[^1].w : 0;
    public float Progress => Mathf.Lerp(ProgressMin, ProgressMax, ProgressRelative);

    /// <summary>Returns false and logs an error when the pipe is set up wrongly or was built before.</summary>
    /// <param name="accum_dist">The length of the chain so far. The length of this pipe is added.</param>
    /// <param name="accum_last_p">The last world point of the chain so far.</param>
    public bool Build(double spatial_resolution, ref double accum_dist, ref Vector3 accum_last_p)
    {
        DetectDirection();
        var fault = Fault();
        if (fault == null && spatial_resolution <= 0) fault = "its chain has no resolution";
        if (fault != null)
        {
            EngineConsole.Error($"The pipe {Name} is left out: {fault}", this);
            return false;
        }
        Initialize();
        CreatePathPoints(spatial_resolution, ref accum_dist, ref accum_last_p);
        CreateWaterDrops(spatial_resolution);
        return true;
    }

    public void DetectDirection()
    {
        if (flow_direction != 0) return;
        // The pipes of a chain are built in order, so only the previous pipe has a direction already. The water comes from there. In the
        // first pipe of a chain, the water comes from the free end.
        if (end0.pipe && end0.pipe.flow_direction != 0) flow_direction = 1;
        else if (end1.pipe && end1.pipe.flow_direction != 0) flow_direction = -1;
        else flow_direction = hangingEndID switch { 0 => 1, 1 => -1, _ => 0 };
    }

    public void Initialize()
    {
        if (isBallon) JoinNeighbours();
        else ReadTube();
    }

    protected override void OnDestroy()
    {
        Destroy(activeMaterial);
        Destroy(builtMesh);
    }

    private string? Fault()
    {
        if (path_points.Count > 0) return "it is in a chain already";
        if (flow_direction == 0) return "it needs a flow_direction";
        if (!isBallon) return TubeFault();
        if (drops_data.Length + DropsFromNeighbours < 2) return "it and the tubes beside it have fewer than two drops";
        return WaterMaterial ? null : "it has no WaterMaterial";
    }
}

/// <summary>The pipe of the newest edition. The pipes of the two older editions derive from <see cref="OlderPipe"/>.</summary>
public sealed class JD4_Pipe : SplinePipe;
