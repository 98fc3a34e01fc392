/*
 * Gives sound tests silent clips, steps measured in seconds and the console's error texts.
 */
using JollyDish.Tests.Core;
using Kelvo.Engine;

namespace JollyDish.Tests.Widgets;

/// <summary>Silent clips that last as long as they should.</summary>
public abstract class SoundTest : CoreTest
{
    private const int Rate = 1000;

    /// <summary>
    /// One channel at 1000 samples a second: 0.5 seconds make 500 zeros, and fractions are cut off.
    /// </summary>
    protected static AudioClip Clip(float seconds, string name = "clip") => new(name, new float[(int)(seconds * Rate)], channels: 1, Rate);

    protected void StepSeconds(float seconds) => Step((int)MathF.Round(seconds * 60));

    protected string[] Errors => [.. Console.Where(l => l.Kind is LineKind.Error or LineKind.Exception).Select(l => l.Text)];
}
