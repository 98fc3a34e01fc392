using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>The windows of a flying saucer, which stand in rows that follow its curve.</summary>
internal readonly struct PortholeRows(Transform holder)
{
    private readonly Transform[] windows = [.. holder.Children];

    /// <summary>The place of the first window before the rows are laid.</summary>
    public Vector3 First { get; } = holder.GetChild(0).LocalPosition;

    /// <summary>The size of the mesh on the first window's first child.</summary>
    public Vector3 Size { get; } = holder.FirstBelow(2)?.GetComponent<MeshFilter>().MeshSize() ?? Vector3.Zero;

    /// <summary>Only the windows of a saucer follow the <paramref name="arc"/>, and only as far as it goes.</summary>
    /// <param name="centring">With 2 the row is centred; with more it stands a little to the right.</param>
    public void Lay(Range row, float step, float y, float[] arc, float arcScale = 1, float centring = 2)
    {
        var inRow = windows[row];
        var curved = holder.Parent?.Name == "Tarelka";
        foreach (var (i, window) in inRow.Index())
        {
            var x = step * (i - (inRow.Length - 1) / centring);
            var rise = curved ? arc.ElementAtOrDefault(i) * arcScale : 0;
            window.LocalPosition = new(x, y + rise, First.z);
        }
    }
}
