/*
 * Hands triangles to the rasterizer with the whole map as bounds; the drawing methods go through
 * TriScan and store their callback's result at the visited pixel.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Visits and fills triangles, see <see cref="TriRasterizer"/>. The vector in the callbacks holds the weights of the three corners.
/// </summary>
public partial class Pixmap<T>
{
    public void TriScan(Vector2 v0, Vector2 v1, Vector2 v2, Action<int, int, Vector3> callback, int cull = 0, int sub_bits = 4)
    {
        // On a map without columns or rows, the callback never runs.
        if (w > 0 && h > 0) TriRasterizer.Rasterize(v0, v1, v2, new(0, 0, w, h), callback, cull, sub_bits);
    }

    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<int, int, Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, weights) => this[x, y] = callback(x, y, weights), cull, sub_bits);

    /// <summary>
    /// The callback also gets the pixel's current value, so where two triangles overlap, the later
    /// one sees the earlier one's result.
    /// </summary>
    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<T, Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, weights) => this[x, y] = callback(this[x, y], weights), cull, sub_bits);

    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, weights) => this[x, y] = callback(weights), cull, sub_bits);
}
