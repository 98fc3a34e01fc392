/*
 * Turns the command line into an immutable record, which GameRun and Guide read to choose the
 * window, the first scene and how the run ends. Parse starts with the defaults and takes arguments
 * from a queue, left to right; an option that needs a value takes the next one from the same
 * queue. Bad input throws a FormatException, and GameRun then prints its message with Help and
 * returns 2.
 */
using System.Globalization;

namespace Kelvo.Engine;

/// <summary>The options of the command line.</summary>
public sealed record PlayOptions
{
    public const string Help = """
        --scene NAME      begin in that scene
        --shot FILE       save a picture of the game and end
        --after SECONDS   when to take the picture (default 2)
        --play SCRIPT     let a script play the game and end; fails when an expectation fails or the console shows a warning or error
                          (--shot and --play begin as a new player and leave your own progress alone)
        --headless        run without a window, as fast as possible; draw only for a picture
        --seed N          the same random numbers in every run
        --trace           print every change of a state
        --language TAG    the language of the player's computer, such as ru-RU
        --size WxH        the size of the picture in the window, such as 1280x800
        --full            full screen; without this and --size, the window opens as it was left
        --check           load every authored file and report all faults; takes no other options
        """;

    /// <summary>
    /// Null means the scene at index 0, which GameRun looks up.
    /// </summary>
    public string? Scene { get; init; }
    public string? Shot { get; init; }
    /// <summary>
    /// In seconds; Guide reads it only when there is a picture to take and no script.
    /// </summary>
    public float After { get; init; } = 2;
    public string? Script { get; init; }
    public bool Headless { get; init; }
    public int? Seed { get; init; }
    public bool Trace { get; init; }
    public string? Language { get; init; }

    /// <summary>Null when the command line names no size.</summary>
    public (int Width, int Height)? Size { get; init; }
    /// <summary>
    /// Kept apart from Size because GameRun must still see that no size was given: only then can
    /// the window open as it was left.
    /// </summary>
    public (int Width, int Height) PictureSize => Size ?? (1280, 800);
    public bool FullScreen { get; init; }

    /// <summary>
    /// Throws a <see cref="FormatException"/> that names the unknown option or the wrong value. The option --check is not among the options
    /// here, because <see cref="GameRun"/> has handled it before.
    /// </summary>
    public static PlayOptions Parse(IReadOnlyList<string> args)
    {
        var options = new PlayOptions();
        var left = new Queue<string>(args);
        // Each option copies the record with one property changed, so a repeated option overwrites
        // the earlier value: "--seed 1 --seed 2" gives 2.
        while (left.TryDequeue(out var option))
            options = option switch
            {
                "--scene" => options with { Scene = Next() },
                "--shot" => options with { Shot = Next() },
                "--after" => options with { After = float.Parse(Next(), CultureInfo.InvariantCulture) },
                "--play" => options with { Script = Next() },
                "--size" => options with { Size = SizeIn(Next()) },
                "--seed" => options with { Seed = Whole(Next()) },
                "--trace" => options with { Trace = true },
                "--language" => options with { Language = Next() },
                "--headless" => options with { Headless = true },
                "--full" => options with { FullScreen = true },
                _ => throw new FormatException($"{option} is not known"),
            };
        return options;

        // The text must split into exactly two parts at a small x: "1280x800" gives 1280 and 800,
        // while "1280" and "1280x800x2" throw.
        static (int, int) SizeIn(string text) => text.Split('x') is [var width, var height]
            ? (Whole(width), Whole(height))
            : throw new FormatException($"{text} is no size such as 1280x800");

        // TryParse also returns false on overflow, so 3000000000 ends in the same message as
        // "abc".
        static int Whole(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"{text} is no whole number, or too large");

        // When no value is left, the option that needs one was the last argument.
        string Next() => left.TryDequeue(out var value) ? value : throw new FormatException($"{args[^1]} needs a value");
    }
}
