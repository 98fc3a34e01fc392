namespace Kelvo.Engine;

/// <summary>Turns authored scene files into object trees that do not wake yet.</summary>
internal static class SceneFiles
{
    public static string NameOf(string path) => Path.GetFileNameWithoutExtension(path);
    public static string? Find(string nameOrPath) => null;
    public static SceneObject[] Build(string path) => [];
    public static Task<SceneObject[]> Prepare(string path) => Task.Run(() => Build(path));
}
