using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

// This part chooses the next picture, and the next path of a picture.
public sealed partial class DrawableHintAnimator
{
    private readonly List<ContourDrawable> drawables = [];
    private ContourDrawable? lastDrawable;
    private List<PaintPath> paths = [];
    private bool[] usedPaths = [];
    private Rect zone;
    private int pathsBegun;

    /// <summary>A picture that the hand begins again counts again.</summary>
    private int picturesBegun;

    public ContourDrawable? drawable { get; private set; }

    /// <summary>The path that is being shown; −1 when none is left.</summary>
    public int current_path_id { get; private set; } = -1;

    /// <summary>Tells whether the picture can be painted and, with <paramref name="temporarily"/>, whether it wants a hint now.</summary>
    public static bool IsValidDrawable([NotNullWhen(true)] ContourDrawable? drawable, bool temporarily) =>
        drawable && drawable.DrawingEnabled && (!temporarily || drawable.ShowHintAnimation);

    public static List<PaintPath>? GetValidPaintPaths(ContourDrawable? drawable) =>
        IsValidDrawable(drawable, temporarily: true) && drawable.deriv_info.Metadata?.PaintPaths is { Count: > 0 } all ? all : null;

    public void SetDrawable(ContourDrawable drawable)
    {
        // Every call begins the initial wait again, even if the picture is not added below, for old scenes.
        if (!wait_intial_only_once) wait_period = wait_initial;
        if (!IsValidDrawable(drawable, temporarily: false) || drawables.Contains(drawable)) return;
        drawables.Add(drawable);
        if (drawables.Count == 1) SetCurrentDrawable(drawable);
    }

    public void SetCurrentDrawable(ContourDrawable drawable)
    {
        picturesBegun++;
        InitHandRenderer();
        HideHand(force: false);
        ClearCurrentDrawable();
        if (GetValidPaintPaths(drawable) is not { } found) return;
        this.drawable = drawable;
        lastDrawable = drawable;
        reactsToPainting = ReactsBeforeShowing;
        zone = drawable.DrawingZoneFullRect;
        paths = found;
        usedPaths = new bool[found.Count];
        lastShown = Time.Seconds;
        latestPause = Pause.None;
        FindNearestPath();
        Broadcast("SetDrawable");
    }

    public void ClearCurrentDrawable()
    {
        drawable = null;
        usedPaths = [];
        current_path_id = -1;
    }

    public void ClearDrawables()
    {
        ClearCurrentDrawable();
        drawables.Clear();
    }

    public void UpdateDrawables()
    {
        drawables.RemoveAll(candidate => !IsValidDrawable(candidate, temporarily: false));
        if (!IsValidDrawable(drawable, temporarily: true)) SelectNextDrawable(wrap: true);
    }

    public void SelectNextDrawable(bool wrap)
    {
        var start = drawables.IndexOf(drawable!);
        ClearCurrentDrawable();
        for (var i = 1; i <= drawables.Count; i++)
        {
            var index = (start + i) % drawables.Count;

            // Without wrap, the search ends at the end of the list.
            if (index <= start && !wrap) return;
            if (GetValidPaintPaths(drawables[index]) == null) continue;
            SetCurrentDrawable(drawables[index]);
            return;
        }
    }

    /// <summary>Counts the current picture and those after it, as far as the hand can show a hint for them.</summary>
    public int CountCandidateDrawables() =>
        drawables.SkipWhile(other => other != drawable).Count(other => GetValidPaintPaths(other) != null);

    public void NextPathOrDrawable(bool wrap)
    {
        FindNearestPath();
        if (current_path_id < 0) SelectNextDrawable(wrap);
    }

    /// <summary>
    /// Makes the next unshown path of the picture current. The picture's own order decides or, when there is none, the distance from the
    /// hand.
    /// </summary>
    public void FindNearestPath()
    {
        current_path_id = -1;
        pointsReached = 0;
        if (!drawable) return;
        var local = (Vector2)drawable.Transform.InverseTransformPoint(Transform.Position) - zone.Min;
        var from = new Vector2(local.x / zone.width, local.y / zone.height);
        var distance = float.PositiveInfinity;
        var path = -1;
        if (drawable.PaintPath_HasOrder)
        {
            // The order numbers the paths from 1; a minus sign means that the path is shown backwards.
            var next = drawable.PaintPath_Indices().FirstOrDefault(number => IsUnused(Math.Abs(number) - 1));
            if (next != 0) FindClosestPoint(Math.Abs(next) - 1, Math.Sign(next), from, ref distance, ref path, ref entryPoint);
        }
        else
        {
            for (var i = 0; i < paths.Count; i++)
                if (IsUnused(i)) FindClosestPoint(i, 0, from, ref distance, ref path, ref entryPoint);
        }
        current_path_id = path;
        if (path < 0) return;
        usedPaths[path] = true;
        pathsBegun++;

        bool IsUnused(int i) => !usedPaths[i] && paths[i].Points.Count > 0;
    }

    /// <summary>
    /// Makes path i the best path if it can begin nearer to p0 than the best path so far. A loop can begin at each of its points. An open
    /// path begins at its first point for sign 1, at its last point for sign −1, and at either end for sign 0.
    /// </summary>
    public void FindClosestPoint(int i, int sign, Vector2 p0, ref float best_dist, ref int best_path_id, ref int best_point_id)
    {
        var points = paths[i].Points;
        var looped = paths[i].looped;
        for (var j = 0; j < points.Count; j++)
        {
            int way;
            if (looped) way = sign < 0 ? -1 : 1;
            else if (j == 0 && sign >= 0) way = 1;
            else if (j == points.Count - 1 && sign <= 0) way = -1;
            else continue;
            var distance = (points[j] - p0).SqrMagnitude;
            // Old callers expect that an open path with a given start becomes the best path at any distance.
            var hasGivenStart = !looped && sign != 0;
            if (distance >= best_dist && !hasGivenStart) continue;
            best_dist = distance;
            best_path_id = i;
            best_point_id = j;
            // Old callers pass no parameter for the direction, so it is stored in a field.
            direction = way;
        }
    }
}
