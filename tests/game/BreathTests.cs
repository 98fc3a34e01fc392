/*
 * Checks how Breath shortens the start of a spoken sound and before which phones it looks for a
 * breath at all.
 */
using Kelvo.Sounds;

namespace JollyDish.Tests;

public sealed class BreathTests
{
    private const int Rate = 24000;

    [Theory]
    [InlineData(0.1f, 1)]
    [InlineData(0.5f, 1.2)]
    public void A_sound_begins_with_its_voice_unless_what_comes_before_is_as_loud_as_speech(float loudnessBefore, double seconds)
    {
        float[] before = Tone(loudnessBefore, 0.2), silence = new float[Rate / 10], vowel = Tone(1, 1);

        // Silence of 0.1 seconds goes in both cases. The 0.2 seconds before the vowel go when
        // quiet, leaving 1, and stay when loud, leaving 1.2.
        Assert.Equal(seconds, Breath.Drop([.. silence, .. before, .. vowel], Rate).Length / (double)Rate, 0.02);
    }

    [Theory]
    [InlineData("ˈaxo", true)]
    [InlineData(" ɔ̃ ʒˈu", true)]
    [InlineData("xˈe", false)]
    public void Breath_is_looked_for_only_before_vowels(string phones, bool looked) => Assert.Equal(looked, Breath.MayPrecede(phones));

    private static float[] Tone(float loudness, double seconds) =>
        [.. Enumerable.Range(0, (int)(seconds * Rate)).Select(i => loudness * MathF.Sin(i * 0.05f))];
}
