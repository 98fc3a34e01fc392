using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>A list of materials from which graphs choose.</summary>
internal static class MaterialChoice
{
    /// <summary>If several materials have the name, the result is the last of them.</summary>
    public static Material? Named(this Var<Material?>[] materials, string name) =>
        materials.LastOrDefault(m => m.Value?.Name == name)?.Value;

    /// <summary>
    /// Draws a random material whose name is not in <paramref name="used"/>, and adds the name. When all names have been used,
    /// <paramref name="used"/> is emptied before the draw. With null, every material can be drawn every time.
    /// </summary>
    public static Material? Draw(this Var<Material?>[] materials, HashSet<string>? used)
    {
        List<Material> choice = [.. materials.Select(m => m.Value).OfType<Material>()];
        if (choice.Count == 0) return null;
        if (used == null) return Rng.Pick(choice);
        if (choice.TrueForAll(m => used.Contains(m.Name))) used.Clear();
        var drawn = Rng.Pick(choice.FindAll(m => !used.Contains(m.Name)));
        used.Add(drawn.Name);
        return drawn;
    }
}
