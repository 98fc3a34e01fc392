using Kelvo.Engine;
using static Kelvo.ToolKit.Content.Omnix_fanfares_Data;

namespace Kelvo.ToolKit.Content;

/// <summary>Chooses at random where each thing of a celebration starts and where the thing flies to.</summary>
internal sealed class FlightPaths
{
    /// <summary>The things fly at least LeastDepth and at most Depth behind the middle.</summary>
    public const float Depth = 12;
    private const float LeastDepth = 2;

    private Fanfare variant = new();
    private Camera? camera;
    private float depth;

    /// <summary>The middle of the view, at the distance from the camera that the celebration's options give.</summary>
    private Vector3 middle;
    private Vector2 halfView;
    private Vector3 previousStart;
    private float left, right, down, up;

    public void Begin(Fanfare next, Camera seeing, float distance)
    {
        variant = next;
        camera = seeing;
        depth = distance;
        FitToView(seeing);
    }

    /// <summary>When the window has changed, things would otherwise appear and disappear in the middle of the new view.</summary>
    public void Refit(IEnumerable<Omnix_fanfares_move> flying)
    {
        if (!camera) return;
        var oldMiddle = middle;
        var oldHalf = halfView;
        FitToView(camera);
        var growth = new Vector3(halfView.x / oldHalf.x, halfView.y / oldHalf.y, 1);
        foreach (var thing in flying) thing.Redirect(middle + Vector3.Scale(thing.vec3FinishMove - oldMiddle, growth));
    }

    private void FitToView(Camera seeing)
    {
        middle = seeing.Transform.Position + new Vector3(0, 0, depth);
        halfView = seeing.HalfView();
        var half = Vector2.Scale(halfView, new(variant.hotizontalCoef, variant.verticalCoef));
        // Things start at the line "down" and fly to the line "up". For things that fall, the two lines change places.
        if (variant.directionMove == TypeMove.upToDown) half.y = -half.y;
        SetLines(middle.x - half.x, middle.x + half.x, middle.y - half.y, middle.y + half.y);
    }

    public void SetLines(float leftX, float rightX, float downY, float upY)
    {
        left = leftX;
        right = rightX;
        down = downY;
        up = upY;
    }

    public (Vector3 start, Vector3 target) Next()
    {
        var path = Choose(middle.z + Rng.Range(LeastDepth, Depth));
        previousStart = path.start;
        return path;
    }

    private (Vector3 start, Vector3 target) Choose(float z) => variant.directionMove switch
    {
        TypeMove.leftOrRight => Sideways(z),
        TypeMove.centerDownForUp => (new(middle.x, down, z), new(Rng.Range(left, right), up, z)),
        _ => Upright(z),
    };

    private (Vector3, Vector3) Upright(float z)
    {
        var x = Rng.Range(left, right);
        // Only the start keeps a distance from the start of the previous thing. The target may lie anywhere near x.
        var startX = Apart(x, previousStart.x, right);
        var targetX = middle.x + (x - middle.x) * Rng.Range(0.6f, 1.4f);
        return (new(startX, down, z), new(targetX, up, z));
    }

    private (Vector3, Vector3) Sideways(float z)
    {
        var y = Apart(Rng.Range(down, up), previousStart.y, up);
        var fromLeft = Rng.Value < 0.5f;
        // On its way, a thing drifts a little up or down.
        var drift = (middle.y - y) * Rng.Range(0.2f, 0.5f);
        if (Rng.Value < 0.5f) drift = -drift;
        var start = new Vector3(fromLeft ? left : right, y, z);
        var target = new Vector3(fromLeft ? right : left, y + drift, z);
        return (start, target);
    }

    /// <summary>
    /// Moves a place that is too near to the previous place. The place moves towards the limit or, if it would cross the limit, away from
    /// it. It moves only once, so it may still be too near, for old scenes.
    /// </summary>
    private float Apart(float place, float before, float limit)
    {
        var apart = variant.distanse;
        if (MathF.Abs(place - before) >= apart) return place;
        return place + apart < limit ? place + apart : place - apart;
    }
}
