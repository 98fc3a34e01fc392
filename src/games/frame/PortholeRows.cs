using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Round windows in rows. On the flying saucer, which is named "Tarelka", the rows follow its curve.</summary>
internal readonly struct PortholeRows(Transform holder)
{
    private readonly Transform[] windows = [.. holder.Children];

    /// <summary>The place of the first window before any rows were laid.</summary>
    public Vector3 First { get; } = PlaceBefore(holder.GetChild(0));

    /// <summary>The size of the mesh on the first window's first child.</summary>
    public Vector3 Size { get; } = holder.FirstBelow(2)?.GetComponent<MeshFilter>().MeshSize() ?? Vector3.Zero;

    /// <summary>Puts the windows of one row beside each other.</summary>
    /// <param name="arc">How much higher each window of a saucer stands. Windows past the end of the list are not raised.</param>
    /// <param name="centring">A value of 2 centres the row, and a larger value moves it to the right.</param>
    public void Lay(Range row, float step, float y, float[] arc, float arcScale = 1, float centring = 2)
    {
        var inRow = windows[row];
        var isSaucer = holder.Parent?.Name == "Tarelka";
        foreach (var (i, window) in inRow.Index())
        {
            var x = step * (i - (inRow.Length - 1) / centring);
            var rise = isSaucer ? arc.ElementAtOrDefault(i) * arcScale : 0;
            window.Remembered<Height>().Replace(window.LocalPosition.y, y + rise);
            window.LocalPosition = new(x, y + rise, First.z);
        }
    }

    private static Vector3 PlaceBefore(Transform window)
    {
        var place = window.LocalPosition;
        return place with { y = window.Remembered<Height>().Before(place.y) };
    }

    private sealed class Height : OwnNumber;
}
