/*
 * Checks that Localization reads its language list and text files, looks texts up in the chosen
 * language and falls back step by step to English.
 */
namespace Kelvo.Engine.Tests;

public sealed class LocalizationTests : HeadlessTest
{
    [Fact]
    public void Texts_follow_the_language_and_fall_back_to_English()
    {
        Author("resources/Texts/languages.txt", "en: English\nzh-TW: Chinese (Traditional)");
        // Only the first colon parts key from text, and a backslash followed by n becomes a line
        // break.
        Author("resources/Texts/en.txt", "# greetings\r\nHELLO: Hello: you\\nthere\r\nBYE: Bye\r\n");
        Author("resources/Texts/zh-TW.txt", "HELLO: 你好");
        var told = 0;
        Localization.Changed += () => told++;
        Assert.Equal("Hello: you\nthere", Localization.Text("hello"));
        Assert.True(Localization.Set("ZhTw"));
        Assert.False(Localization.Set("Klingon"));
        // The unknown language changed nothing, so the event was raised once, and a missing key
        // gives null without a message.
        Assert.Equal(("zh-TW", "你好", "Bye", null, 1),
            (Localization.CurrentCode, Localization.Text("HELLO"), Localization.Text("BYE"), Localization.Text("NONE"), told));
        Assert.Empty(Host.Console);
    }

    [Fact]
    public void A_region_without_texts_of_its_own_speaks_its_language()
    {
        Author("resources/Texts/languages.txt", "en: English\nes: Spanish\nes-MX: Spanish (Mexico)");
        Author("resources/Texts/en.txt", "HELLO: Hello\nBYE: Bye");
        Author("resources/Texts/es.txt", "HELLO: Hola");
        Localization.Set("es-MX");
        // The region has no file, so HELLO comes from es and BYE from en.
        Assert.Equal(("Hola", "Bye"), (Localization.Text("HELLO"), Localization.Text("BYE")));
    }

    [Fact]
    public void A_file_that_holds_no_texts_is_one_error()
    {
        Author("resources/Texts/en.txt", "HELLO: Hello\nwhat\nis this");
        Assert.Equal("Hello", Localization.Text("HELLO"));
        Assert.StartsWith("Texts/en:2: ", Assert.Single(Host.Errors));
    }
}
