using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;

namespace Kelvo.Engine.Tests;

/// <summary>
/// A test that runs the frame loop, without a window. Each begins with nothing; <see cref="Host"/> steps and taps and knows what the
/// console said. C# fills the fields of a test before there is a host, so scene objects are made in its constructor.
/// </summary>
public abstract class HeadlessTest : IDisposable
{
    /// <summary>
    /// How long a test waits for another thread or process before it fails. The wait usually takes a moment, but the machine may be busy.
    /// </summary>
    protected static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    protected HeadlessTest(int width = 1024, int height = 768) : this(new HeadlessHost(width, height)) { }

    protected HeadlessTest(HeadlessHost host)
    {
        Host = host;
        // What testers see is tested in every build.
        Game.DebugBuild = true;
        TypeRegistry.Register(GetType().Assembly);
    }

    protected HeadlessHost Host { get; }

    public virtual void Dispose() => Host.Dispose();

    /// <summary>Steps while another thread, a server or a disk does its work, in real time.</summary>
    protected void WaitUntil(Func<bool> test, [CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var start = Stopwatch.GetTimestamp(); !test(); Thread.Sleep(2))
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < Patience, $"not within {Patience}: {what}");
            Host.Step();
        }
    }

    /// <summary>Puts a file into an assets folder of the test's own, which is the game's from then on.</summary>
    protected static void Author(string path, ReadOnlySpan<byte> content)
    {
        // Written first: another thread may list the folder as soon as it is set, and that list would lack the file.
        Folders.Replace(Path.Combine(Folders.Persistent, path), content);
        Assets.Folder = Folders.Persistent;
    }

    protected static void Author(string path, string text) => Author(path, Encoding.UTF8.GetBytes(text));

    /// <summary>A sound of the game itself, since making one takes more than a test has.</summary>
    protected static byte[] GameSound(string name)
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "assets/resources"))) folder = folder.Parent!;
        return File.ReadAllBytes(Path.Combine(folder.FullName, $"assets/resources/Sounds/{name}.ogg"));
    }

    /// <summary>An object below another.</summary>
    protected static SceneObject Child(SceneObject parent, string name, bool active = true)
    {
        var child = parent.Transform.AddChild(name).SceneObject;
        child.SetActive(active);
        return child;
    }
}
