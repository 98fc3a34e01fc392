/*
 * Checks how the skill level that sets the helping hand's delay is loaded, aged, raised, lowered
 * and stored. Each test goes through Begin, which puts a level and a date into PlayerPrefs and
 * starts a HandSkill at second 0 on 30 March 2024; the tests then feed it touches and successes
 * and compare the level with the delay or the stored value. In the cases here the delay is 4
 * seconds plus 4 for each level, so level 3 gives 16.
 */
using JollyDishes;
using Kelvo.ToolKit.HintHand;

namespace JollyDish.Tests;

public sealed class HandSkillTests : GameTest
{
    private const string LevelKey = "Omnix/GAME_HandMode", DateKey = "Omnix/GAME_LastSessionDate";

    /// <summary>
    /// Only full spans of ten days count: the 25 days since 03.05 take 2 from level 3, the 9 days
    /// since 03/21 take nothing. An unreadable or future date costs nothing either, and a stored 99
    /// is cut to 3.
    /// </summary>
    [Theory]
    [InlineData(3, "03/21/2024", 3, 16)]
    [InlineData(3, "03.05.2024", 1, 8)]
    [InlineData(3, "03-20-2024", 2, 12)]
    [InlineData(3, "02/24/2024", 0, 4)]
    [InlineData(2, "soon", 2, 12)]
    [InlineData(2, "01/01/2030", 2, 12)]
    [InlineData(99, "03/30/2024", 3, 16)]
    public void The_level_fades_by_one_in_ten_days(int stored, string date, int level, int delay)
    {
        var skill = Begin(stored, date);
        Assert.Equal((level, delay), (skill.Level, skill.Delay));
        Assert.Equal((level, "03/30/2024"), (PlayerPrefs.GetInt(LevelKey), PlayerPrefs.GetString(DateKey)));
    }

    /// <summary>Touches and successes at whole seconds, from level 1.</summary>
    [Theory]
    [InlineData(new int[0], new[] { 10, 13 }, true, 2)]
    [InlineData(new int[0], new[] { 10, 72 }, true, 1)]
    [InlineData(new int[0], new[] { 1, 2, 3, 4 }, true, 3)]
    [InlineData(new[] { 19 }, new int[0], true, 1)]
    [InlineData(new[] { 25 }, new int[0], true, 0)]
    [InlineData(new[] { 25 }, new int[0], false, 1)]
    [InlineData(new[] { 25 }, new[] { 10 }, true, 1)]
    [InlineData(new[] { 35, 50 }, new int[0], true, 1)]
    [InlineData(new[] { 35, 55, 75 }, new int[0], true, 0)]
    public void Quick_successes_raise_it_and_touching_in_vain_lowers_it(int[] touches, int[] successes, bool judging, int level)
    {
        var skill = Begin(1, "03/30/2024");
        for (var second = 1; second < 80; second++)
        {
            // Within one second the touch is judged first and the success counted after it.
            skill.Watch(second, touches.Contains(second), judging);
            if (successes.Contains(second)) skill.Succeed(second);
        }
        Assert.Equal((level, level), (skill.Level, PlayerPrefs.GetInt(LevelKey)));
    }

    [Fact]
    public void A_quick_success_counts_also_after_a_hint()
    {
        var skill = Begin(1, "03/30/2024");
        skill.Succeed(10);
        skill.Hint();
        skill.Succeed(13);
        Assert.Equal((2, 12), (skill.Level, skill.Delay));
    }

    private static HandSkill Begin(int level, string date)
    {
        PlayerPrefs.SetInt(LevelKey, level);
        PlayerPrefs.SetString(DateKey, date);
        var skill = new HandSkill();
        skill.Begin("GAME", new(2024, 3, 30, 12, 0, 0), now: 0);
        return skill;
    }
}
