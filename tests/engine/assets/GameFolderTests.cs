/*
 * Writes a small SOUP game next to shared files, then checks and loads it to show that its scene,
 * template, graph, globals and texts work together.
 */
namespace Kelvo.Engine.Tests;

public sealed class GameFolderTests : HeadlessTest
{
    [Fact]
    public void A_game_brings_its_scene_templates_texts_and_globals_in_its_own_folder()
    {
        Author("globals.yaml", "Shared: 1");
        Author("resources/Texts/en.txt", "HELLO: Hello");
        Author("scenes/Games/SOUP/SOUP.yaml", "- { name: Pot, template: Games/SOUP/Pot }");
        Author("scenes/Games/SOUP/Pot.yaml", "with: { StateMachine: { graph: Games/SOUP/Graphs/Boil } }");
        Author("scenes/Games/SOUP/Graphs/Boil.graph.yaml",
            "states: { Hot: { do: [ SetValue: { store: $$Soup/Heat, value: $$Shared } ] } }");
        // Heat starts at 0, so the 1 read after loading can only come from the graph copying the
        // shared global.
        Author("scenes/Games/SOUP/globals.yaml", "Soup/Heat: 0");
        Author("scenes/Games/SOUP/Texts/en.txt", "SOUP: Soup");

        Assert.Empty(AuthoredCheck.Run());
        Host.Load("SOUP");

        Assert.Equal(1, Globals.Get<int>("Soup/Heat"));
        Assert.Equal(("Soup", "Hello"), (Localization.Text("SOUP"), Localization.Text("HELLO")));
        // Pot.yaml lies below scenes, yet as a template it must not count as a scene.
        Assert.False(Scenes.Exists("Pot"));
    }
}
