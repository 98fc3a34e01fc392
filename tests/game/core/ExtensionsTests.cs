/*
 * Covers the extension methods for scene objects, dictionaries, time stamps, strings and lists.
 * The object test builds a small tree with Child and then searches and walks it. The helpers are
 * mostly asked about missing or bad input, and where they report it, the test reads the line from
 * Host.Console.
 */
using System.Net;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.Core;

public sealed class ExtensionsTests : GameTest
{
    [Fact]
    public void Objects_are_found_and_named_by_their_place()
    {
        // The tree is A with the children B (inactive, holding a C), D (holding another C) and a
        // second A.
        var root = new SceneObject("A");
        var b = Child(root, "B", active: false);
        var c = Child(b, "C");
        Child(Child(root, "D"), "C");
        Child(root, "A");

        Assert.Same(c, root.FindChild("C"));
        // The search begins with the object itself, so the root wins over its child of the same
        // name.
        Assert.Same(root, root.FindChild("A"));
        Assert.Null(root.FindChild("c"));
        Assert.Equal(("A/B/C", "A", "A"), (c.GetFullName(), c.GetRootName(), root.GetFullName()));
        var names = new List<string>();
        root.ForComponentsInChildren<Transform>(tfm => names.Add(tfm.Name));
        // The walk is depth first and includes inactive objects.
        Assert.Equal("ABCDCA", string.Concat(names));
        root.SetActive(false);
        // B is left out with all below it because it is inactive itself, but the root's own
        // inactive state doesn't count.
        Assert.Equal("ADCA", string.Concat(root.ShownParts<Transform>().Select(tfm => tfm.Name)));
    }

    [Fact]
    public void A_dictionary_read_fills_the_gap_or_falls_back()
    {
        var ages = new Dictionary<string, int>();
        // The first read stores 5 under the missing key, so the second returns that 5 and not its
        // own default of 7.
        Assert.Equal((5, 5), (ages.SafeGet("k", 5), ages.SafeGet("k", 7)));
        Assert.Equal(5, ages.SafeGet("x", or: "k"));
        Assert.Equal(0, ages.SafeGet("x", or: "y"));
        // Reads that fall back to another key store nothing, so "k" is still the only entry.
        Assert.Single(ages);
        Assert.Contains("doesn't contain default key: y", Assert.Single(Host.Console).Text);

        var fades = new Dictionary<VornAppFadingMode, bool>().SetValueForEnumKeys(true);
        Assert.Equal([VornAppFadingMode.In, VornAppFadingMode.InContinued, VornAppFadingMode.Out, VornAppFadingMode.OutContinued],
            fades.Keys);
        // Some of these values have two names.
        Assert.Contains(HttpStatusCode.Moved, new Dictionary<HttpStatusCode, bool>().SetValueForEnumKeys().Keys);
        Assert.Empty(new Dictionary<int, bool>().SetValueForEnumKeys(true));
        Assert.Equal("Bad EnumKey: Int32", Host.Console[^1].Text);
    }

    /// <summary>
    /// The format must match to the character; even a trailing space makes the stamp bad. A bad
    /// stamp gives the current time, hence the window of a minute either way.
    /// </summary>
    [Theory]
    [InlineData("2024.05.01 09:05:03.007", true)]
    [InlineData("2024.05.01 09:05:03.007 ", false)]
    [InlineData("2024-05-01 09:05:03.007", false)]
    [InlineData(null, false)]
    public void A_stored_stamp_is_utc_and_a_bad_one_is_now(string? text, bool valid)
    {
        var time = text.ToUtcDateTime();
        Assert.Equal(TimeSpan.Zero, time.Offset);
        if (valid)
            Assert.Equal(new DateTimeOffset(2024, 5, 1, 9, 5, 3, 7, TimeSpan.Zero), time);
        else
            Assert.InRange((Time.UtcNow - time.UtcDateTime).TotalMinutes, -1, 1);
    }

    [Fact]
    public void Small_helpers_accept_what_is_missing()
    {
        Assert.Equal(("x", "a", "none", " "), ("".Or("x"), "a".Or("x"), "".ToAnalyticsValue(), " ".ToAnalyticsValue()));
        List<int>? missing = null;
        // Extension methods can be called on null; this one must do nothing then, and the list
        // stays null.
        missing.Add(1, when: true);
        List<int> list = [];
        list.Add(1, when: false);
        list.Add(2, when: true);
        Assert.Equal([2], list);
        Assert.True(missing.IsNullOrEmpty() && !list.IsNullOrEmpty() && list.None(n => n > 2));
    }
}
