/*
 * Tests scenario text from three sides: parsing lines into a tree of entries, splitting one line
 * into characters and fields, and running a script stored in a scene file. The parser tests go
 * through the Parse helper, which fills a bare root and returns it. A last theory checks which
 * children a group object stands for under its filters.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace JollyDish.Tests.Scenario;

public sealed class ScenarioTextTests : GameTest
{
    private static string Field(string text) => TextWithFields.MakeMeta(text);

    private static ScenarioEntry Parse(EngineObject?[] objects, params string[] lines)
    {
        var root = new ScenarioEntry { subentries = [] };
        ScenarioText.Parse(new() { lines = lines, objects = objects }, root);
        return root;
    }

    /// <summary>
    /// Three tabs before c still put it one level below b, since a line can go at most one level
    /// deeper than the last. The empty, field-only and blank lines add no entry and leave the depth
    /// alone.
    /// </summary>
    [Fact]
    public void Indentation_makes_the_tree_and_lines_without_content_do_not_count()
    {
        var root = Parse([], "a", "\tb", "", Field("#fold=1"), "\t\t\tc", "   ", "\td", "e");
        Assert.Equal(["\t\t\ta", "\t\t\t\tb", "\t\t\t\t\tc", "\t\t\t\td", "\t\t\te"], root.ToText(true).Split(Environment.NewLine));
    }

    [Fact]
    public void Fields_bind_objects_and_leave_the_text()
    {
        var thing = new SceneObject("Thing");
        // Index 1 picks thing from the objects. Index 7 is past the end and y is no number, so
        // both bind null. Tabs before the field are indentation, but a tab after it stays in the
        // text.
        var lines = Parse([null, thing],
            $"\t{Field("&object=1")}move it ", $"{Field("&object=1")}\tmove", $"x{Field("&object=7")}{Field("&color=2")}",
            $"{Field("&object=y")}").subentries!;
        Assert.Equal([("move it ", thing), ("\tmove", thing), ("x", null), ("", null)],
            lines.Select(l => (l.val_data, (SceneObject?)l.obj_data)));
        Assert.Equal($"SceneObject#{thing.Id}\t\tThing\t\"say \"\"hi\"\"\"",
            new ScenarioEntry("say \"hi\"") { obj_data = thing }.ToText(false));
    }

    [Theory]
    [InlineData("ae\u0301", "a|e\u0301")]
    [InlineData("\u0003&color=1\u0002x\u0002y", "\u0003&color=1\u0002x\u0002|y")]
    [InlineData("\u0003ab", "\u0003|a|b")]
    [InlineData("\u0003a\u0003b=\u0002", "\u0003|a|\u0003b=\u0002")]
    public void Lines_split_into_characters_and_fields(string line, string expected) =>
        Assert.Equal(expected.Split('|'), TextWithFields.ParseElements(line));

    [Fact]
    public void Files_name_the_objects_in_the_text()
    {
        Author("scenes/SCRIPT.yaml", """
            - name: Player
              with:
                ScenarioPlayer:
                  source_code:
                    objects: [/Food/Carrot, ./Arm]
                    text: |
                      getscenario me
                        @Arm
                      {food} := @Carrot
              children: [{ name: Arm }]
            - { name: Food, children: [{ name: Carrot }] }
            """);
        Host.Load("SCRIPT");
        Host.Step(2);
        Assert.Empty(Host.Errors);
        Assert.Equal(Host.Find("Food/Carrot"), ScenarioPlayer.GetObjVar("food", null, true));
    }

    [Theory]
    [InlineData("", "A Inactive")]
    [InlineData("name=A", "A")]
    [InlineData("regex=^(A|Deep)$ children", "A Deep")]
    [InlineData("regex=( children", "")]
    [InlineData("path=Inactive children", "Inactive Deep")]
    [InlineData("name=A inverse", "Inactive")]
    public void A_group_stands_for_the_children_that_pass(string filter, string expected)
    {
        var group = new SceneObject("Group").AddComponent<SceneObjectGroup>();
        Child(group.SceneObject, "A");
        Child(Child(group.SceneObject, "Inactive", active: false), "Deep");
        // Splitting the empty filter gives one empty word, which sets nothing. The |= keeps a flag
        // that an earlier word has set.
        foreach (var word in filter.Split(' '))
        {
            if (word.Contains('=')) group.FilterName = word.Split('=')[1];
            group.FilterRegex |= word.StartsWith("regex");
            group.FilterPath |= word.StartsWith("path");
            group.FilterChildren |= word == "children";
            group.FilterInverse |= word == "inverse";
        }
        Assert.Equal(expected, string.Join(' ', group.FilteredChildren().Select(t => t.Name)));
        Assert.Equal(expected, string.Join(' ', Stage.IterateGroup<SceneObject>(group, use_group: true).Select(o => o!.Name)));
    }
}
