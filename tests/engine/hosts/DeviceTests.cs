/*
 * Checks what device and screen calls answer, on a headless host that records opened links.
 */
namespace Kelvo.Engine.Tests;

public sealed class DeviceTests : HeadlessTest
{
    [Theory]
    [InlineData("https://example.org/a b", true)]
    [InlineData("mailto:help@example.org", true)]
    [InlineData("market://details?id=x", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public void Only_harmless_links_open(string link, bool opens)
    {
        Assert.Equal(opens, Device.OpenLink(link));
        // A refused link has to leave no record; an accepted one is recorded unchanged, blank
        // included.
        Assert.Equal(opens ? [link] : [], Host.OpenedLinks);
    }

    /// <summary>
    /// Both "-" and "_" part a tag. For Chinese, the region or script picks the name; an unknown
    /// tag falls back to English.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "German")]
    [InlineData("pt_BR", "Portuguese")]
    [InlineData("zh-TW", "ChineseTraditional")]
    [InlineData("zh-Hans-CN", "ChineseSimplified")]
    [InlineData("xx", "English")]
    public void Languages_have_English_names(string tag, string name) => Assert.Equal(name, Device.LanguageName(tag));

    [Fact]
    public void The_window_gets_its_old_size_back_after_a_full_screen()
    {
        Screen.Set(800, 600, fullScreen: false);
        Screen.Set(1920, 1080, fullScreen: true);
        // Returns to the size of the last window, not to the one set for the full screen.
        Screen.ToggleFullScreen();
        Assert.Equal((800, 600, false), (Screen.Width, Screen.Height, Screen.FullScreen));
    }
}
