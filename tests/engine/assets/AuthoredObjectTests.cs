/*
 * Checks how objects and scenes are built from YAML: values turned into fields, references between
 * objects, templates, and the errors for faulty files. Tests write files with Author, load them
 * through Assets or Scenes, and compare the objects and the lines in Host.Console. Cook has fields
 * of many kinds for the files to fill, and Cook and Guest note in OnWake what they could see by
 * then. The last tests use AuthoredCheck, which reports faults across the files without opening a
 * scene.
 */
namespace Kelvo.Engine.Tests;

public sealed class AuthoredObjectTests : HeadlessTest
{
    public enum Taste { Sweet, VerySour }

    public sealed class Recipe
    {
        /// <summary>
        /// The initial value differs from the 4 that Cook gives its own Recipe, so a test can tell
        /// a Recipe that was filled in place from one that was made anew.
        /// </summary>
        public int Portions = 1;
        public Taste Taste;
        public List<string> Steps = ["wash"];
    }

    public sealed class Cook : Script
    {
        public string word = "";
        public float Speed;
        public bool Busy;
        public Taste[] Tastes = [];
        public Color Apron;
        public Vector3 Reach;
        public Rect Table;
        /// <summary>
        /// Starts at 3 so that "none" in a file visibly sets it to null.
        /// </summary>
        public int? Limit = 3;
        public Recipe Recipe { get; set; } = new() { Portions = 4 };
        public Dictionary<Taste, SceneObject?> Bowls = [];
        public SceneObject? Helper, Above, Oven, Spoon;
        public Cook? Friend;
        public EngineObject? Anything, AnyAsset;
        public List<Transform?> Places = [];
        public object? Untyped;
        /// <summary>
        /// Private, but a file may set it because of the attribute. The field hidden below lacks
        /// the attribute, and a file that names it gets an error.
        /// </summary>
        [Authored] private int secret;
        public int Secret => secret;
        private int hidden;
        public int Hidden => hidden;
        [NotCopied] public int Counted;
        /// <summary>
        /// Keeps what Oven was at waking. Looking at Oven later would not show whether the
        /// reference had been filled in time.
        /// </summary>
        public SceneObject? OvenAtWake;
        protected override void OnWake() => OvenAtWake = Oven;
        public void Hide() => hidden = 1;
    }

    public sealed class Guest : Script
    {
        public Cook? Chef;
        public SceneObject? OvenAtWake;
        /// <summary>
        /// Needs two references to be in place at waking: its own Chef and the Oven of that Chef.
        /// </summary>
        protected override void OnWake() => OvenAtWake = Chef?.Oven;
    }

    [Fact]
    public void Values_are_read_as_their_fields_want_them()
    {
        Author("resources/Spoon.yaml", "with: { Cook: { word: metal } }");
        // The field's type decides how a text is read: "no" stays a word in a string field and
        // 1.50 keeps its last zero. References are paths from the object itself, with self, parent
        // and .. as steps, ":Transform" to pick a component and "asset" before the name of an
        // asset. The Waiter's bare "busy" stands for a flag that is set to true.
        Author("resources/Kitchen.yaml", """
            name: Kitchen
            at: [1, 2]
            turn: 90
            scale: [2, 3]
            children:
              - name: Chef
                tag: Person
                active: false
                with:
                  Cook:
                    word: no
                    speed: 1e3
                    busy: true
                    tastes: [Sweet, very-sour]
                    apron: "#ff8000"
                    reach: [1, 2]
                    table: [1, 2, 3, 4]
                    limit: none
                    recipe: { taste: VerySour, steps: [cut, 1.50] }
                    bowls: { Sweet: self, VerySour: Hat }
                    helper: Hat/Feather
                    above: parent
                    spoon: asset Spoon
                    friend: ../Waiter
                    anything: ./Hat:Transform
                    anyAsset: spoon
                    places: [Hat, self]
                    untyped: 5
                    secret: 7
                children:
                  - { name: Hat, children: [ { name: Feather } ] }
              - { name: Waiter, with: { Cook: busy } }
            """);

        var kitchen = Assets.Load<SceneObject>("kitchen")!;

        Assert.Empty(Host.Console);
        var chef = kitchen.Transform.Find("Chef")!.SceneObject;
        var cook = chef.GetComponent<Cook>()!;
        var hat = chef.Transform.Find("Hat")!;
        // A missing third number becomes 0 in a position but 1 in a scale, so a flat scale does
        // not squash the object.
        Assert.Equal((new Vector3(1, 2, 0), 90f, new Vector3(2, 3, 1)),
            (kitchen.Transform.At, kitchen.Transform.LocalEulerAngles.z, kitchen.Transform.LocalScale));
        Assert.Equal(("Person", false), (chef.Tag, chef.ActiveSelf));
        Assert.Equal(("no", 1000f, true, null, 7), (cook.word, cook.Speed, cook.Busy, cook.Limit, cook.Secret));
        Assert.Equal([Taste.Sweet, Taste.VerySour], cook.Tastes);
        // The hexadecimal 80 in the colour is 128.
        Assert.Equal(((Color)new Color32(255, 128, 0, 255), new Vector3(1, 2, 0), new Rect(1, 2, 3, 4)),
            (cook.Apron, cook.Reach, cook.Table));
        // The file gives the recipe no portions. The 4 shows that the Recipe already in the
        // property was filled; a new one would have 1.
        Assert.Equal((4, Taste.VerySour), (cook.Recipe.Portions, cook.Recipe.Taste));
        Assert.Equal(["cut", "1.50"], cook.Recipe.Steps);
        Assert.Equal((chef, hat.SceneObject), (cook.Bowls[Taste.Sweet], cook.Bowls[Taste.VerySour]));
        Assert.Equal((hat.Find("Feather")!.SceneObject, kitchen), (cook.Helper, cook.Above));
        Assert.Same(Assets.Load<SceneObject>("Spoon"), cook.Spoon);
        Assert.True(cook.Friend!.Busy);
        Assert.Same(hat, cook.Anything);
        // The field takes any EngineObject and the chef has no child of that name, so the plain
        // "spoon" is found among the assets.
        Assert.Same(cook.Spoon, cook.AnyAsset);
        Assert.Equal([hat, chef.Transform], cook.Places);
        Assert.Equal(5, cook.Untyped);
    }

    [Fact]
    public void A_file_lies_over_its_template()
    {
        // "above: parent" on the topmost object has no target in the template itself; it can only
        // be resolved where the template is used. The same goes for /Oven, which only the scene
        // has.
        Author("resources/Food.yaml", """
            tag: Food
            with:
              Cook: [ { word: one, speed: 2 }, { word: two, above: parent } ]
            children:
              - { name: Body, at: [5, 6, 7], with: { Cook: { oven: /Oven, spoon: self } } }
            """);
        // Scenes are no assets: one may be called like a template.
        Author("scenes/Food.yaml", """
            - name: Table
              children:
                - name: Carrot
                  template: Food
                  with: { Cook: [ { speed: 3 } ] }
                  children:
                    - { name: Body, at: [1, 1] }
                    - { name: Leaf }
            - { name: Oven, active: false }
            """);

        Scenes.Load("Food");
        Host.Step();

        Assert.Empty(Host.Console);
        var carrot = Search.Find("Carrot")!;
        var cooks = carrot.GetComponents<Cook>();
        var body = carrot.Transform.Find("Body")!;
        Assert.Equal("Food", carrot.Tag);
        // Lists of one component are matched by position. The scene's single entry lies over the
        // first Cook, which keeps its word and gets speed 3; the second stays as the template made
        // it.
        Assert.Equal([("one", 3f), ("two", 0f)], cooks.Select(c => (c.word, c.Speed)));
        Assert.Equal("Table", cooks[1].Above!.Name);
        // Children are matched by name: Body is changed in place, and Leaf, which the template
        // lacks, is added after it.
        Assert.Equal(["Body", "Leaf"], carrot.Transform.Children.Select(c => c.Name));
        // The scene gives only two numbers, so the third stays the template's 7.
        Assert.Equal(new Vector3(1, 1, 7), body.LocalPosition);
        Assert.Same(body.SceneObject, body.GetComponent<Cook>()!.Spoon);
        // The Oven is inactive and stands after the Table in the file, but the reference to it is
        // there when Body wakes.
        Assert.Equal("Oven", body.GetComponent<Cook>()!.OvenAtWake!.Name);
    }

    [Theory]
    [InlineData("with:\n  Cok: {}", 2, "no component \"Cok\"")]
    [InlineData("with:\n  Cook:\n    sped: 1", 3, "no field \"sped\"")]
    [InlineData("with: { Cook: { speed: fast } }", 1, "a number is wanted, not fast")]
    [InlineData("with: { Cook: { tastes: [Sweet, 1] } }", 1, "one of Sweet, VerySour is wanted")]
    [InlineData("with: { Cook: { hidden: 1 } }", 1, "no field \"hidden\"")]
    [InlineData("with: { Cook: { helper: Hat } }", 1, "no object \"Hat\"")]
    [InlineData("with: { Cook: { spoon: asset Hat } }", 1, "there is no SceneObject \"Hat\"")]
    [InlineData("with: { Cook: { recipe: { steps: cut } } }", 1, "a list is wanted")]
    [InlineData("colour: red", 1, "an object has no \"colour\"")]
    [InlineData("with: { Cook: { word: a, word: b } }", 1, "stands here twice")]
    [InlineData("with: { Cook: { word: a }", 2, "")]
    [InlineData("template: Test", 1, "there is no SceneObject \"Test\"")]
    public void A_fault_is_one_error_with_file_and_line(string text, int line, string message)
    {
        Author("resources/Test.yaml", text);
        Assets.Load<SceneObject>("Test");
        var error = Assert.Single(Host.Console).Text;
        Assert.Contains($"resources/Test.yaml:{line}: ", error);
        Assert.Contains(message, error);
    }

    [Fact]
    public void A_child_that_is_there_gets_no_other_template()
    {
        Author("resources/Food.yaml", "children: [{ name: Body }]");
        Author("resources/Leaf.yaml", "tag: Leaf");
        // Body already comes from Food, so the second line could only swap its template
        // afterwards, which is refused.
        Author("resources/Test.yaml", """
            template: Food
            children: [{ name: Body, template: Leaf }]
            """);
        Assets.Load<SceneObject>("Test");
        Assert.Contains("resources/Test.yaml:2: \"Body\" is there already", Assert.Single(Host.Console).Text);
    }

    public sealed class Breaker : Script
    {
        public Breaker() => throw new InvalidOperationException("cannot be made");
    }

    [Fact]
    public void The_rest_of_a_faulty_file_is_there()
    {
        // Three separate faults: a constructor that throws, states that are no map, and a speed
        // that is no number. None of them may stop the rest, so the word beside the bad speed is
        // still set.
        Author("resources/Test.yaml", "with: { Breaker: {}, StateMachine: { states: 5 }, Cook: { speed: fast, word: a } }");
        Assert.Equal("a", Assets.Load<Cook>("Test")!.word);
        Assert.Equal(3, Host.Console.Length);
    }

    [Theory]
    [InlineData("Leaf.yaml", "tag: [", "{ template: Leaf }")]
    [InlineData("Leaf.svg", "<svg", "{ with: { Picture: { file: Leaf } } }")]
    [InlineData("Leaf.material.yaml", "shader: none", "{ with: { Picture: { material: Leaf } } }")]
    public void A_faulty_file_is_told_once_whoever_uses_it(string name, string text, string user)
    {
        Author("resources/" + name, text);
        // The tree uses the faulty file twice, and still only one line may reach the console. The
        // cases cover a template, a picture and a material.
        Author("resources/Tree.yaml", $"children: [{user}, {user}]");
        Assert.NotNull(Assets.Load<SceneObject>("Tree"));
        Assert.Contains("resources/" + name, Assert.Single(Host.Console).Text);
    }

    [Fact]
    public void A_scene_that_opens_again_refers_to_its_own_objects()
    {
        Author("scenes/Kitchen.yaml", "- { name: Stove }\n- { name: Chef, with: { Cook: { oven: /Stove } } }");
        // The second visit is the one that matters: a reference remembered from the first would
        // point to the old Stove.
        for (var visit = 0; visit < 2; visit++)
        {
            Scenes.Load("Kitchen");
            Host.Step();
            Assert.Same(Search.Find("Stove"), Search.First<Cook>()!.OvenAtWake);
        }
    }

    [Fact]
    public void Whoever_wakes_first_already_sees_what_others_refer_to()
    {
        // The Guest comes first in the file, before the Chef and the Stove it depends on. If
        // objects woke as they were made, it would see no Chef and note null.
        Author("scenes/Kitchen.yaml",
            "- { name: Guest, with: { Guest: { chef: /Chef } } }\n- { name: Stove }\n- { name: Chef, with: { Cook: { oven: /Stove } } }");
        Scenes.Load("Kitchen");
        Host.Step();
        Assert.Same(Search.Find("Stove"), Search.First<Guest>()!.OvenAtWake);
    }

    [Fact]
    public void The_check_finds_the_faults_of_all_files_and_wakes_nothing()
    {
        Author("scenes.yaml", "[Good, Missing]");
        Author("scenes/Good.yaml", "- { name: Stove, with: { Cook: { oven: /Stove } } }");
        Author("scenes/Lost.yaml", "- { name: Stove, with: { Cook: { oven: /Fridge } } }");
        Author("resources/Words.data.yaml", "type: Nothing");
        Author("resources/Pic.yaml", "\nwith: { Picture: { file: Pictures/NONE } }");
        // Differs from the file above only in case, and since paths ignore case, one of the two
        // hides the other.
        Author("resources/pic.YAML", "{}");

        // Cuts each message after its first slash, so the comparison does not depend on the folder
        // named before it. The faults are expected in this order, and Good.yaml adds none.
        Assert.Collection(AuthoredCheck.Run().Select(f => f[(f.IndexOf('/') + 1)..]),
            line => Assert.Contains("Pic.yaml: hides ", line),
            line => Assert.StartsWith("resources/Pic.yaml:2: There is no picture", line),
            line => Assert.StartsWith("resources/Words.data.yaml:1: there is no DataAsset", line),
            line => Assert.StartsWith("scenes/Lost.yaml:1: the scene has no object \"/Fridge\"", line),
            line => Assert.Equal("scenes.yaml: there is no scene \"Missing\"", line));
        Assert.Empty(Scenes.All);
    }

    [Fact]
    public void The_check_finds_a_track_whose_part_no_player_of_the_clip_has()
    {
        // Both objects below play this clip. Head is missing in Headless but present in Doll, and
        // one player that has the part is enough. No player has "Haed", so only the third line is
        // a fault.
        Author("resources/Nod.clip.yaml", "tracks:\n  Head turn.z: [[0, 0], [1, 9]]\n  Haed at.y: [[0, 0], [1, 9]]");
        Author("resources/Doll.yaml", "children: [{ name: Head }]\nwith: { Animation: { clips: [Nod] } }");
        Author("resources/Headless.yaml", "with: { Animation: { clip: Nod } }");
        Assert.EndsWith("Nod.clip.yaml:3: no object that plays this clip has a part \"Haed\"", Assert.Single(AuthoredCheck.Run()));
    }
}
