using Kelvo.Engine;

namespace Kelvo.ToolKit.AppFlow;

internal static class ActiveScene
{
    public static string Name => Scenes.Active?.Name ?? "";

    /// <summary>The given name, or the active scene's name if the given name is empty.</summary>
    public static string NameUnlessGiven(Var<string> given) => given.Value == "" ? Name : given.Value;
}
