/*
 * Creating an AuthoredFolder resets the engine's static state and points Assets at a new temporary
 * folder, the indexer writes files into it, and Dispose resets the state again before it deletes
 * the folder.
 */
namespace Kelvo.Engine.Tests;

/// <summary>A fresh assets folder for one test, and what the console said about it.</summary>
public sealed class AuthoredFolder : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kelvo").FullName;

    public AuthoredFolder()
    {
        Statics.ResetAll();
        TypeRegistry.Register(typeof(AuthoredFolder).Assembly);
        Assets.Folder = folder;
        // The event can come from any thread, so lines are added under a lock.
        EngineConsole.WrittenAnyThread += line => { lock (Lines) Lines.Add(line.Text); };
    }

    public List<string> Lines { get; } = [];

    public string this[string name]
    {
        set
        {
            var path = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, value);
        }
    }

    public string PathOf(string name) => Path.Combine(folder, name);

    public void Dispose()
    {
        Statics.ResetAll();
        Directory.Delete(folder, recursive: true);
    }
}
