namespace Kelvo.Engine;

/// <summary>Names of the layers 0 to 31.</summary>
public static class Layers
{
    private static readonly string?[] Names = new string?[32];

    static Layers() => Statics.Begin(static () =>
    {
        Array.Clear(Names);
        (Names[0], Names[1], Names[2], Names[4], Names[5]) = ("Default", "TransparentFX", "Ignore Raycast", "Water", "UI");
    });

    public static string NameOf(int layer) => Names[layer] ?? "";

    /// <summary>−1 when unknown.</summary>
    public static int ByName(string name) => string.IsNullOrEmpty(name) ? -1 : Array.IndexOf(Names, name);

    public static void Declare(int layer, string name) => Names[layer] = name;

    public static int Mask(params string[] names) => names.Select(ByName).Where(l => l >= 0).Aggregate(0, (mask, l) => mask | 1 << l);
}
