namespace Kelvo.Engine;

/// <summary>The file that declares them: <c>name: value</c>, as in a graph's variables.</summary>
internal static class GlobalsFile
{
    public static Dictionary<string, Variable> Read() => [];
}
