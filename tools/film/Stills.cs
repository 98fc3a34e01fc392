using Kelvo.Engine;

namespace Kelvo.Film;

/// <summary>Pictures of a game from its start to its last move, for somebody to look at.</summary>
internal static class Stills
{
    private const int Count = 6, FirstFrames = 2, FramesApart = 100;
    private const float IdleSeconds = 9;

    public static void Take(string game, int width, int height, string folder)
    {
        using var played = new PlayedGame(game, width, height, IdleSeconds);
        var pictures = new List<byte[]>();
        Add(FirstFrames);
        while (!played.Done) Add(FramesApart);
        // The last one is of the celebration, which all games share.
        var last = Math.Max(0, pictures.Count - 2);
        for (var i = 0; i < Count; i++) Folders.Replace(Path.Combine(folder, $"{game}-{i + 1}.png"), pictures[i * last / (Count - 1)]);

        void Add(int frames)
        {
            played.Play(frames);
            pictures.Add(Graphics.Capture().EncodePng());
        }
    }
}
