using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts the rides into a random order, and builds the rail, the posts, the lawn, the stations and the scenery.</summary>
public sealed class CoasterTrack : Script
{
    private const float PostsApart = 340, PropsApart = 520, ClearOfStation = 1600;

    /// <summary>
    /// Posts stand where a step along the track leads forward by at least this share of the step's length. Other track is steep, or leads
    /// back in a loop.
    /// </summary>
    private const float LeastForward = 0.4f;

    /// <summary>The corners of each ride. See <see cref="CoasterRoute"/>.</summary>
    public List<List<Vector2>> rides = [];

    /// <summary>Pictures that repeat from left to right. Posts and lawn stand at the height of the ground.</summary>
    public Picture? rail, posts, lawn;

    /// <summary>Hidden objects that are copied along the track, each at its own height and depth.</summary>
    public SceneObject? station;
    public List<SceneObject> onGround = [], inSky = [];

    public CoasterRoute Route => field ??= Plan();

    protected override void OnStart()
    {
        var first = Route.Points[0];
        var last = Route.Points[^1];
        Stretch(rail, [Route.Points]);
        // The track begins and ends at the height 0, so the lawn is level.
        Stretch(lawn, [[first, last]]);
        if (posts) Stretch(posts, Posts(posts.Transform.LocalPosition.y));
        foreach (var stop in Route.Stops) Put(station, stop.Place.x);
        var number = 0;
        for (var x = first.x; x < last.x; x += PropsApart)
        {
            var nearStation = Route.Stops.Exists(stop => MathF.Abs(stop.Place.x - x) < ClearOfStation);
            if (!nearStation) PutProps(number, x);
            number++;
        }
    }

    private CoasterRoute Plan()
    {
        Rng.Shuffle(rides);
        return new(rides);
    }

    /// <summary>A line for each post, from the ground up to the rail. Heights are measured from the ground.</summary>
    private IEnumerable<List<Vector3>> Posts(float ground)
    {
        var farthestPost = float.MinValue;
        var wentBack = false;
        foreach (var (top, next) in Route.Points.Zip(Route.Points.Skip(1)))
        {
            // A loop also rests on a post at each side, where its track turns round.
            var goesBack = next.x < top.x;
            var isSideOfLoop = goesBack != wentBack;
            wentBack = goesBack;
            var leadsForward = next.x - top.x >= LeastForward * CoasterRoute.Step;
            var isDue = leadsForward && top.x >= farthestPost + PostsApart;
            if (!isSideOfLoop && !isDue) continue;
            farthestPost = MathF.Max(farthestPost, top.x);
            yield return [top with { y = 0 }, top with { y = top.y - ground }];
        }
    }

    private void PutProps(int number, float x)
    {
        if (onGround.Count > 0) Put(onGround[number % onGround.Count], x);
        if (inSky.Count > 0) Put(inSky[number % inSky.Count], x);
    }

    private void Put(SceneObject? model, float x)
    {
        if (!model) return;
        var copy = Clone(model, Transform);
        copy.Transform.LocalPosition = model.Transform.LocalPosition with { x = x };
        copy.SetActive(true);
    }

    /// <summary>Replaces the mesh of a picture by ribbons that follow the lines. The picture repeats along each ribbon.</summary>
    private static void Stretch(Picture? picture, IEnumerable<List<Vector3>> lines)
    {
        if (picture?.Content?.Mesh.Bounds is not { } tile) return;
        var vertices = new List<Vector3>();
        var uv = new List<Vector2>();
        var triangles = new List<int>();
        foreach (var line in lines)
        {
            var along = 0f;
            foreach (var (i, point) in line.Index())
            {
                var before = line[Math.Max(i - 1, 0)];
                var after = line[Math.Min(i + 1, line.Count - 1)];
                var n = vertices.Count;
                var up = Vector3.Cross(Vector3.Forward, after - before).Normalized;
                along += Vector3.Distance(before, point) / tile.Size.x;
                vertices.AddRange(point + up * tile.Min.y, point + up * tile.Max.y);
                uv.AddRange(new Vector2(along, 0), new Vector2(along, 1));
                if (i > 0) triangles.AddRange(n - 2, n - 1, n + 1, n - 2, n + 1, n);
            }
        }
        var mesh = picture.GetComponent<MeshFilter>()!.Mesh!;
        mesh.Clear();
        mesh.Vertices = [.. vertices];
        mesh.Uv = [.. uv];
        mesh.Triangles = [.. triangles];
        mesh.RecalculateBounds();
    }
}

/// <summary>Each run stores the next arc of a ride. When no arc is left, an event is sent. The first ride has the number 1.</summary>
public sealed class NextTrackArc : InstantAction
{
    public OwnerVar track = new();
    public Var<int> ride = 1;
    public Var<Vector3> end = new(), control = new();
    public Var<float> seconds = new();
    public string? arrived;

    protected override void Work()
    {
        if (track.Get<CoasterTrack>()?.Route.Rides.ElementAtOrDefault(ride.Value - 1) is { Count: > 0 } arcs)
            (end.Value, control.Value, seconds.Value) = arcs.Dequeue();
        else Send(arrived);
    }
}
