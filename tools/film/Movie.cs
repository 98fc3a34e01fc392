using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.Film;

/// <summary>A few seconds of each of some games, one after the other, with a hand where the script touches.</summary>
internal static class Movie
{
    private const int FramesForEach = 4, Milliseconds = 67;
    private const float IdleSeconds = 1;

    /// <param name="takes">Each is GAME:FROM:SECONDS.</param>
    public static void Shoot(IEnumerable<string> takes, int width, int height, string file)
    {
        var film = new AnimatedWebp(width, height);
        foreach (var take in takes.Select(take => take.Split(':')))
        {
            // Drawn twice as large and halved, edges are smooth also where pictures meet.
            using var played = new PlayedGame(take[0], width * 2, height * 2, IdleSeconds);
            played.Play(Frames(take[1]));
            // A parent would try to press filmed buttons.
            Search.Find("Navigation")!.SetActive(false);
            new SceneObject("Hand").AddComponent<FilmedHand>();
            for (var left = Frames(take[2]); left > 0; left -= FramesForEach)
            {
                played.Play(FramesForEach);
                film.Add(Graphics.Capture().Pixels, Milliseconds);
            }
        }
        film.Save(file);
        Console.WriteLine($"{file}: {new FileInfo(file).Length / 1024} KB");
    }

    private static int Frames(string seconds) => (int)(float.Parse(seconds, CultureInfo.InvariantCulture) * 60);
}
