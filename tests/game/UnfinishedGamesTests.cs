/*
 * Runs AuthoredCheck over a small game called SOUP and compares the faults it returns. Each test
 * first writes its files with Author, then calls AuthoredCheck.Run, so the set of files written
 * beforehand decides the outcome. A fault is a string that starts with a path and a colon, and the
 * tests look at that path or at the words after it.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class UnfinishedGamesTests : GameTest
{
    private const string Folder = "scenes/Games/SOUP/";

    [Fact]
    public void The_check_tells_where_to_write_what_a_game_lacks()
    {
        Author(Folder + "SOUP.yaml", "- name: Pot");
        Author("voice.en.txt", "");
        Author("resources/Texts/languages.txt", "en: English\nde: German");
        Author("resources/Texts/en.txt", "Texts/SOUP: Soup");
        Author("resources/Texts/de.txt", "HELLO: Hallo");

        // The order and the number of faults both count. Only the German game text is listed,
        // because en.txt already holds Texts/SOUP while de.txt has just HELLO.
        string[] files =
        [
            "resources/GamesOrder.data.yaml", Folder + "ICON.svg", Folder + "Texts/de.txt", Folder + "sounds.txt",
            "voice.en.txt", "voice.en.txt",
        ];
        // Cuts each fault at its first colon and drops the leading "assets/", so
        // "assets/voice.en.txt: ..." is compared as "voice.en.txt".
        Assert.Equal(files, AuthoredCheck.Run().Select(fault => fault.Split(':')[0]["assets/".Length..]));
    }

    [Fact]
    public void A_list_that_cannot_be_read_is_told_alone()
    {
        Author(Folder + "SOUP.yaml", "- name: Pot");
        // The brackets stay open, so this is no valid YAML. The lacking icon and texts must not be
        // told beside it.
        Author("resources/GamesOrder.data.yaml", "type: GamesOrder\ngames: [{ scene: SOUP");

        Assert.Contains("GamesOrder.data.yaml:", Assert.Single(AuthoredCheck.Run()));
    }

    [Fact]
    public void A_game_without_rounds_and_with_an_unmade_tune_is_told_so()
    {
        Author(Folder + "SOUP.yaml", "- name: Pot");
        Author(Folder + "sounds.txt", "Music/SOUP tempo=200");
        Author("resources/GamesOrder.data.yaml", "type: GamesOrder\ngames: [{ scene: SOUP, music: SOUP }]");

        var faults = AuthoredCheck.Run();

        Assert.Contains(faults, fault => fault.Contains("SOUP.yaml: no state takes Game/Round"));
        Assert.Contains(faults, fault => fault.Contains("SOUP.yaml: no state does RoundWon"));
        Assert.Contains(faults, fault => fault.Contains("sounds.txt: \"Music/SOUP\" is written, but not made yet"));
    }

    [Fact]
    public void A_complete_game_lacks_nothing()
    {
        // Game/Round leads from any state to Cook, and Cook does RoundWon: the two things the
        // scene in the test above lacks.
        Author(Folder + "SOUP.yaml", """
            - name: Pot
              with: { StateMachine: { any: { Game/Round: Cook }, states: { Wait: {}, Cook: { do: [ RoundWon: {} ] } } } }
            """);
        Author(Folder + "ICON.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'/>");
        Author(Folder + "Texts/en.txt", "Texts/SOUP: Soup");
        Author("resources/Texts/en.txt", "HELLO: Hello");
        Author("resources/GamesOrder.data.yaml",
            "type: GamesOrder\ncategory: [MATH]\ngames: [{ scene: SOUP, category: MATH, music: SOUP }]");
        foreach (var sound in (string[])["Music/SOUP", "en/_GAMES/SOUP", "en/_INSTRUCTIONS/SOUP"])
            Author($"resources/Sounds/{sound}.ogg", GameSound("POP"));

        Assert.Empty(AuthoredCheck.Run());
    }

    [Theory]
    [InlineData("[APPLE, PEER, LEMON]", "\"PEER\"")]
    [InlineData("[APPLE, TREE, HOUSE]", null)]
    public void A_misspelt_food_is_told_where_most_of_a_list_are_foods(string list, string? told)
    {
        // Two of the three words in the first list are prefabs, so PEER is told. In the second
        // only APPLE is one, so the list passes as ordinary words.
        Author("resources/Prefabs/APPLE.yaml", "{}");
        Author("resources/Prefabs/LEMON.yaml", "{}");
        Author("resources/A.graph.yaml", $"variables:\n  foods: {{ kind: array of text, value: {list} }}\nstates: {{ Rest: {{}} }}");

        var faults = AuthoredCheck.Run();

        if (told == null) Assert.Empty(faults);
        else Assert.Contains($"A.graph.yaml:2: there is no character {told}", Assert.Single(faults));
    }
}
