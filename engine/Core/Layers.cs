namespace Kelvo.Engine;

/// <summary>Names of the layers 0 to 31. Scene files give a layer by its number, so a number must keep its name.</summary>
public static class Layers
{
    private static readonly string?[] Names = new string?[32];

    static Layers() => Statics.Begin(static () =>
    {
        Array.Clear(Names);
        Names[0] = "Default";
        Names[1] = "TransparentFX";
        Names[2] = "Ignore Raycast";
        Names[4] = "Water";
        Names[5] = "UI";
        Names[11] = "RendTex";
    });

    public static string NameOf(int layer) => Names[layer] ?? "";

    /// <summary>Returns −1 for an unknown name.</summary>
    public static int ByName(string name) => string.IsNullOrEmpty(name) ? -1 : Array.IndexOf(Names, name);

    public static void Declare(int layer, string name) => Names[layer] = name;

    public static int Mask(params string[] names)
    {
        var mask = 0;
        foreach (var layer in names.Select(ByName))
            if (layer >= 0) mask |= 1 << layer;
        return mask;
    }

    /// <summary>A mask has one bit for each layer.</summary>
    public static bool IsIn(int mask, int layer) => (mask & (1 << layer)) != 0;
}
