using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>The dots and the band that show where the hero will fly, up to the first target.</summary>
public sealed class DottedPath
{
    private readonly Transform[] dots;
    private readonly LineRenderer band;
    private readonly float step, scale, halfWidth;

    /// <summary>The index of the last dot that is shown.</summary>
    private int last;

    public DottedPath(SceneObject template, Transform parent, LineRenderer band, int count, float step, float scale, float width)
    {
        while (parent.ChildCount < count) EngineObject.Clone(template, parent);
        dots = [.. parent.Children.Take(count)];
        this.band = band;
        this.step = step;
        this.scale = scale;
        halfWidth = width / 2;
        band.Count = count;
        band.StartWidth = width;
        band.EndWidth = width;
        last = count - 1;
        Hide();
    }

    /// <summary>Draws the path up to the first target, and returns whether the path has met a target.</summary>
    /// <param name="meets">Tells whether a target touches a line. The line crosses the band from edge to edge.</param>
    public bool Draw(Vector3 start, Vector3 shot, Func<Vector3, Vector3, bool> meets)
    {
        band.Enabled = true;
        // In each frame, the band gains or loses at most one point, for old scenes.
        var lengthBefore = last + 1;
        band.Count += Math.Sign(lengthBefore - band.Count);
        for (var i = 0; i < dots.Length; i++)
        {
            dots[i].Position = Slingshot.PointAt(start, shot, i * step);
            Slingshot.Face(dots[i], Slingshot.HeadingAt(shot, i * step));
            if (i < band.Count) band[i] = dots[i].Position;
        }
        var met = false;
        last = 0;
        // The path ends one dot after the dot that touches the target, for old scenes.
        while (!met && last < dots.Length - 1)
        {
            // A small target fits between two dots. Without the test halfway, it would flicker while the child pulls.
            met = MeetsAcross(last) || MeetsAcross(last + 0.5f);
            last++;
        }
        ShowDots(met);
        return met;

        bool MeetsAcross(float dot)
        {
            var middle = Slingshot.PointAt(start, shot, dot * step);
            var heading = Slingshot.HeadingAt(shot, dot * step);
            var across = Quaternion.Euler(0, 0, heading) * Vector3.Up * halfWidth;
            return meets(middle + across, middle - across);
        }
    }

    public void Hide()
    {
        foreach (var dot in dots)
            if (dot) dot.SceneObject.SetActive(false);
        if (band) band.Enabled = false;
    }

    /// <summary>The dots grow smaller towards the end. If the path ends at a target, they are all a little larger.</summary>
    private void ShowDots(bool endsAtTarget)
    {
        var growth = endsAtTarget ? 0.1f : 0;
        for (var i = 0; i < dots.Length; i++)
        {
            // The first dot lies at the hero, and is never shown.
            var isShown = i > 0 && i <= last;
            dots[i].SceneObject.SetActive(isShown);
            if (!isShown) continue;
            var left = (float)(last - i) / last;
            dots[i].LocalScale = Vector3.One * (scale * Math.Clamp(left + growth, 0.5f, 1));
        }
    }
}
