using Kelvo.Engine;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;

namespace Kelvo.Film;

/// <summary>A game that its winning script plays, a frame at a time. Only frames that are looked at are drawn.</summary>
internal sealed class PlayedGame : IDisposable
{
    /// <summary>A camera may show what another one drew into a texture a frame earlier.</summary>
    private const int FramesForPicture = 2;

    private readonly HeadlessHost host;
    private readonly PlayScript script;

    public PlayedGame(string game, int width, int height, float idleSeconds)
    {
        host = new(width, height, draw: true) { Draws = false };
        Rng.Seed(1);
        ProjectContext.Prepare();
        Launch.Begin(game);
        for (var i = 0; i < idleSeconds * 60; i++) Step();
        var file = Path.Combine(Assets.Folder, "../tests/play/win", $"{game}.play");
        script = new(File.ReadAllText(file), file);
    }

    public bool Done => script.Done;

    /// <summary>Plays so many frames and draws the last.</summary>
    public void Play(int frames)
    {
        for (var left = frames; left > 0; left--)
        {
            if (!script.Done) script.NextFrame();
            if (script.Failure is { } failure) throw new InvalidOperationException(failure);
            host.Draws = left <= FramesForPicture;
            Step();
        }
    }

    public void Dispose()
    {
        script.Dispose();
        host.Dispose();
    }

    private void Step()
    {
        AssetSource.FinishPreloads();
        host.Step();
    }
}
