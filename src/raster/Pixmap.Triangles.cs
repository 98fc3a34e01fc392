using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Triangles on the map, see <see cref="TriRasterizer"/>; callbacks get the weights of the three corners.</summary>
public partial class Pixmap<T>
{
    public void TriScan(Vector2 v0, Vector2 v1, Vector2 v2, Action<int, int, Vector3> callback, int cull = 0, int sub_bits = 4)
    {
        if (w > 0 && h > 0) TriRasterizer.Rasterize(v0, v1, v2, new(0, 0, w, h), callback, cull, sub_bits);
    }

    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<int, int, Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, bw) => this[x, y] = callback(x, y, bw), cull, sub_bits);

    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<T, Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, bw) => this[x, y] = callback(this[x, y], bw), cull, sub_bits);

    public void TriDraw(Vector2 v0, Vector2 v1, Vector2 v2, Func<Vector3, T> callback, int cull = 0, int sub_bits = 4) =>
        TriScan(v0, v1, v2, (x, y, bw) => this[x, y] = callback(bw), cull, sub_bits);
}
