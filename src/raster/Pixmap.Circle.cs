namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    /// <summary>
    /// Runs the filter on every pixel of the box around a circle. The weight is 1 inside the circle, 0 outside, and a half on the circle
    /// itself. It falls from 1 to 0 over the width of the feather.
    /// </summary>
    public void ApplyCircle(float CenterX, float CenterY, float Radius, float Feather, Func<int, int, T, float, T> filter)
    {
        var half = Feather * 0.5f;
        var outer = Radius + half;
        var outer2 = outer * outer;
        var inner = Radius - half;
        // If inner is negative, inner2 still gives the weight 1 to some pixels around the centre. Old pictures are painted like that.
        var inner2 = inner * inner;
        int x0 = Math.Max((int)MathF.Floor(CenterX - outer), 0), x1 = Math.Min((int)MathF.Ceiling(CenterX + outer), w - 1);
        int y0 = Math.Max((int)MathF.Floor(CenterY - outer), 0), y1 = Math.Min((int)MathF.Ceiling(CenterY + outer), h - 1);
        for (var y = y0; y <= y1; y++)
        {
            var dy2 = (y - CenterY) * (y - CenterY);
            for (var x = x0; x <= x1; x++)
            {
                var d2 = dy2 + (x - CenterX) * (x - CenterX);
                var weight = 0f;
                if (d2 < inner2) weight = 1;
                else if (d2 < outer2) weight = (Radius - MathF.Sqrt(d2)) / Feather + 0.5f;
                var i = x + y * w;
                pixels[i] = filter(x, y, pixels[i], weight);
            }
        }
    }
}
