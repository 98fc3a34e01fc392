using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>The height of the surface above its rest level, and its speed.</summary>
/// <param name="acc">This is always 0, for old code.</param>
public record struct WaterPoint(float pos, float vel, float acc);

/// <summary>
/// Water whose surface is a row of springs. Swimmers, which are objects with a <see cref="KinematicVelocityTracker"/>, make waves. The
/// first box collider of the water only gives its rectangle; another trigger notices the swimmers.
/// </summary>
public sealed class AquariumWater : Script
{
    private static readonly int WaterTexture = Shader.PropertyId("_WaterTex");

    /// <summary>The height of the soft edge above the surface, in screen pixels.</summary>
    public float AntialiasSize = 5;
    public int WaveResolution = 256;
    public float VelocityLimit = 40, TimeScale = 20;
    public int IterationsPerFrame = 1;
    public float Damping = 0.05f;

    /// <summary>How strongly each point is pulled towards its neighbours (x) and towards the rest level (y).</summary>
    public Vector2 Tension = new(0.75f, 0.25f);
    public float InfluenceAttenuationLength = 50;

    /// <summary>How strongly the sideways speed (x) and the upward speed (y) of a swimmer move the water.</summary>
    public Vector2 CollisionVelocityScale = new(0.1f, 0.25f);

    // Scenes may carry these settings, but the water draws no splashes.
    public float SplashSizeMin = 10, SplashSizeMax = 20, SplashEnergyMin = 1, SplashEnergyMax = 2;
    public float SplashMinVelocity = 10, SplashSpeedScale = 1;

    public float WaterTexFPS = 15;
    public string WaterTexPath = "";

    /// <summary>Children with this name, in upper or lower case, show the same waves.</summary>
    public string WaterLayerPrefix = "Water";

    private BoxCollider2D box = null!;
    private WaveMesh waves = null!;
    private Material? material;
    private WaterPoint[] points = [];
    private Texture[] frames = [];
    private int frame;
    private double nextFrameTime = -1;

    public Texture? current_tex => frames.Length > 0 ? frames[frame] : null;

    internal ReadOnlySpan<WaterPoint> Points => points;

    private Rect Area => new(box.Offset - box.Size / 2, box.Size);

    protected override void OnWake()
    {
        if (WaterTexPath.Length > 0) frames = Assets.LoadAll<Texture>(WaterTexPath);
        box = SceneObject.GetOrAddComponent<BoxCollider2D>();
        // This box only gives the water its rectangle.
        box.Enabled = false;
        // A scene may switch the box on again. A solid box would then stop the swimmers.
        box.IsTrigger = true;
        material = GetComponent<Renderer>()?.Material;
        points = new WaterPoint[Math.Max(WaveResolution, 1) + 1];
        waves = new(points.Length);
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(SceneObject, "waves", waves.Mesh);
        foreach (var layer in Transform.Children)
            if (WaterLayerPrefix.Length > 0 && layer.Name.Equals(WaterLayerPrefix, StringComparison.OrdinalIgnoreCase))
                layer.GetComponent<MeshFilter>()?.SharedMesh = waves.Mesh;
    }

    protected override void OnStart()
    {
        // The mesh has no shape to measure before the first update.
        OnUpdate();
        waves.Mesh.RecalculateBounds();
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < IterationsPerFrame; i++) Simulate(TimeScale * Time.Delta / IterationsPerFrame);
        var pixelsPerUnit = Camera.Main?.PixelsPerUnit ?? 1;
        waves.Shape(Area, points, fringe: AntialiasSize / pixelsPerUnit, Transform.WorldScale.y);
        UpdateWaterFrames();
    }

    private void OnTriggerEnter2D(Collider2D other) => ProcessCollision(other);
    private void OnTriggerStay2D(Collider2D other) => ProcessCollision(other);
    private void OnTriggerExit2D(Collider2D other) => ProcessCollision(other);

    private void Simulate(float step)
    {
        var damping = Mathf.Clamp01(Damping);
        var toNeighbours = Mathf.Clamp01(Tension.x);
        var toRest = Mathf.Clamp01(Tension.y);
        for (var i = 0; i < points.Length; i++)
        {
            var (height, speed, _) = points[i];
            var left = points[Math.Max(i - 1, 0)].pos;
            var right = points[Math.Min(i + 1, points.Length - 1)].pos;
            var pull = left + right - 2 * height;
            speed += step * (toNeighbours * pull - toRest * height - damping * speed);
            // Math.Clamp would fail for a negative limit.
            points[i].vel = MathF.Min(MathF.Max(speed, -VelocityLimit), VelocityLimit);
        }
        foreach (ref var point in points.AsSpan()) point.pos += step * point.vel;
    }

    private void UpdateWaterFrames()
    {
        if (!material || frames.Length == 0) return;
        material.SetTexture(WaterTexture, current_tex);
        if (Time.Now > nextFrameTime)
        {
            frame = (frame + 1) % frames.Length;
            nextFrameTime = Time.Now + 1 / WaterTexFPS;
        }
    }

    // A swimmer that moves up or down makes a bump. A swimmer that moves sideways raises the water ahead and lowers the water behind.
    private void ProcessCollision(Collider2D other)
    {
        if (!other || other.GetComponent<KinematicVelocityTracker>() is not { } tracker) return;
        var area = Area;
        // From the first point of the surface to the last. In mirrored water this is the way to the left.
        var across = Transform.TransformVector(new(area.width, 0, 0));
        var sideways = Vector3.Dot(tracker.velocity, across.Normalized) * CollisionVelocityScale.x;
        var upward = Vector3.Dot(tracker.velocity, Transform.Up) * CollisionVelocityScale.y;
        var position = other.Transform.Position;
        var radius = other.Bounds.extents.Magnitude;
        var local = Transform.InverseTransformPoint(position);
        var surface = Transform.TransformPoint(local with { y = area.YMax });
        var height = Vector3.Dot(position - surface, Transform.Up);
        var gap = MathF.Max(MathF.Abs(height) - radius, 0);
        // With a length of 0, only swimmers that touch the surface move the water.
        var influence = gap == 0 ? 1 : MathF.Exp(-gap / InfluenceAttenuationLength);
        var reach = radius / across.Magnitude;

        // A swimmer far from the surface hardly moves the water. The reach is 0 for a swimmer without extent, and infinite in water without
        // width.
        if (influence < 0.01f || !float.IsNormal(reach)) return;

        var center = (local.x - area.x) / area.width;
        var last = points.Length - 1;
        var from = (int)(Mathf.Clamp01(center - reach) * last);
        var to = Mathf.CeilToInt(Mathf.Clamp01(center + reach) * last);
        for (var i = from; i <= to; i++)
        {
            var t = Math.Clamp(((float)i / last - center) / reach, -1, 1);
            points[i].vel += influence * (sideways * float.SinPi(t) + upward * float.CosPi(t / 2));
        }
    }
}
