/*
 * Tests the actions that fill a stage with foods and animals, either by creating them like a
 * reference object (etalon) or by dressing placeholders that already exist. The loaders choose
 * from the static table QX_LoadFoodByLang.foodCollection and also reorder it, so the constructor
 * sets a fresh one before each test. Loader and Dresser build the actions, Run executes them, and
 * the children of stage are the result. The last test covers the lookup of templates in bundles.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class CharacterLoaderTests : CharacterTest
{
    private readonly SceneObject stage, etalon, waiting;

    public CharacterLoaderTests()
    {
        stage = new("Stage");
        etalon = new("Etalon");
        waiting = new("Waiting");
        // Each row is a letter, a blank and a name, cut apart by position: "A APPLE" gives "A" and
        // "APPLE". The letter must therefore be a single character.
        string[] rows = ["A APPLE", "A APPLE_GREEN", "A APPLE_YELLOW", "B BANANA", "C CARROT", "C COOKIE", "P PEAR"];
        QX_LoadFoodByLang.foodCollection = new()
        {
            Letters = [.. rows.Select(row => new Letter { LetterName = row[..1], FoodName = row[2..], FoodLangName = row[2..] })],
        };
    }

    private XJ_LoadFoodByLang Loader(int count = 0) =>
        new() { GameLang = "en", foodParentGO = stage, FsmEtalon = etalon, loadFoodCount = count };

    /// <summary>Dresses the waiting placeholders and moves them to the stage.</summary>
    private MachineAction Dresser(Type type, int count)
    {
        // The theories pass types, so the fields are set through the two base types. An action of
        // neither kind would come back without parents and count.
        var action = (MachineAction)Activator.CreateInstance(type)!;
        if (action is WJ_FoodsLoad foods)
        {
            foods.etalonsParent = waiting;
            foods.loadFoodToParent = stage;
            foods.loadFoodCount = count;
        }
        if (action is NamedPlaceholderAction named)
        {
            named.NamesParent = waiting;
            named.SceneObjectsParent = stage;
            named.NamesCount = count;
        }
        return action;
    }

    [Fact]
    public void Foods_are_equipped_like_the_reference_object()
    {
        etalon.Transform.LocalScale = new(0.5f, 0.5f, 1);
        // Body, head machine, scale and inactivity are set on the reference object only; whatever
        // a food shows of them later must have been taken over from there.
        etalon.AddComponent<Body>().Kind = BodyKind.Kinematic;
        Child(Child(etalon, "Body"), "Head").AddComponent<StateMachine>().Graph = new Graph().Variable("n", 4).State("Hungry");
        etalon.SetActive(false);
        var load = Loader(99);
        load.loadCollider = FoodCollider.BoxCollider;
        load.forceSetActiveAllSpawnedFood = true;
        // Yellow takes out APPLE_YELLOW and further foods of that colour. The names match as a
        // whole, so APPLE goes while APPLE_GREEN stays.
        load.ColorExceptions = [FoodColor.Yellow];
        load.NameExceptions = new(["APPLE", "COOKIE"]);
        // Without chance the foods come in table order, which the child index below relies on.
        load.NoRandom = true;
        Run(load);
        Host.Step();
        Assert.Equal(["APPLE_GREEN", "CARROT"], ChildNames(stage));
        var carrot = stage.Transform.GetChild(1).SceneObject;
        // The count of 99 is cut to the seven rows of the table, not to the two foods that pass
        // the exceptions.
        Assert.Equal((7, "C"), (load.loadFoodCount.Value, carrot.GetComponent<FoodLangManager>()!.OriginalLetter));
        Assert.Equal(BodyKind.Kinematic, carrot.GetComponent<Body>()!.Kind);
        Assert.InRange(carrot.GetComponent<BoxCollider>()!.Bounds.Size.y, 255, 270);
        Assert.Null(carrot.GetComponent<PolygonCollider2D>());
        // The machine sat on the reference's Head and has to arrive on the food's part GOLOVA,
        // running and with its variable.
        var machine = Part(carrot, "GOLOVA").GetComponent<StateMachine>()!;
        Assert.Equal(("Hungry", 4), (machine.ActiveState, machine.Get<int>("n")));
        AssertSilent();
    }

    [Fact]
    public void The_machine_of_a_food_knows_the_parent_of_the_food()
    {
        var game = Assets.Folder;
        Author("resources/Home.graph.yaml", "variables: { home: { kind: object, value: parent } }\nstates: { Idle: {} }");
        var graph = Assets.Load<Graph>("Home");
        // The folder is put back after the graph is loaded, so that the loader finds the game's
        // own foods again.
        Assets.Folder = game;
        // Gives the reference another parent than the foods get. If "parent" were resolved on the
        // reference, home would be waiting instead of stage.
        etalon.Transform.SetParent(waiting.Transform);
        etalon.AddComponent<StateMachine>().Graph = graph;
        Run(Loader(1));
        Assert.Same(stage, stage.FirstChild()?.GetComponent<StateMachine>()?.Get<SceneObject>("home"));
    }

    /// <summary>The banana is of no size.</summary>
    [Fact]
    public void Leaving_out_all_sizes_leaves_out_every_food_that_has_one()
    {
        var load = Loader(99);
        load.SizeExceptions = [.. Enum.GetValues<FoodSize>()];
        Run(load);
        Host.Step();
        Assert.Equal(["BANANA"], ChildNames(stage));
    }

    [Fact]
    public void The_table_has_the_order_of_the_foods_afterwards()
    {
        Run(Loader(99));
        // The foods come in random order, so equal sequences show that the table itself was
        // shuffled along with them.
        Assert.Equal(ChildNames(stage), QX_LoadFoodByLang.foodCollection.Letters.Select(row => row.FoodName));
    }

    /// <summary>
    /// The first run can make only one food from the one-row table. If that cut replaced the
    /// written count of 3, the second run would add one more instead of three.
    /// </summary>
    [Fact]
    public void A_written_count_holds_again_after_a_shorter_table()
    {
        var longer = QX_LoadFoodByLang.foodCollection;
        QX_LoadFoodByLang.foodCollection = new() { Letters = longer.Letters[..1] };
        var machine = Run(Loader(3));
        QX_LoadFoodByLang.foodCollection = longer;
        machine.RaiseEvent("AGAIN");
        Assert.Equal(1 + 3, stage.Transform.ChildCount);
    }

    [Fact]
    public void Each_wanted_letter_gets_one_food_and_the_right_one_always()
    {
        var load = Loader();
        load.UseLearningSystemMechanism = true;
        load.trueChar = "b";
        load.falseChars = new(["A", "c"]);
        // Skipping does not hold for the right letter: BANANA is skipped by name but still has to
        // come. COOKIE is left out, so CARROT is the only choice for "c".
        load.SkipLoadingChars = new(["BANANA", "COOKIE"]);
        load.StoreTrueCharGO = new(null);
        load.StoreFalseCharsGOArray = new([]);
        var machine = Run(load);
        // Foods are picked by chance, so the rule is checked over ten rounds; the array is emptied
        // each time so that a round is judged by its own foods.
        for (var round = 0; round < 10; round++)
        {
            Assert.Equal("BANANA", load.StoreTrueCharGO.Value!.Name);
            // Five characters are enough to treat the three apples alike, whichever was picked.
            // The letters were given in mixed case and must match regardless.
            Assert.Equal(["APPLE", "CARRO"], load.StoreFalseCharsGOArray.Select(food => ((SceneObject)food!).Name[..5]).Order());
            load.StoreFalseCharsGOArray.Clear();
            machine.RaiseEvent("AGAIN");
        }
    }

    /// <summary>
    /// Here the reference object, or a parent of it, carries the very machine that runs the loader.
    /// A copy that took over this action would load again and multiply, so after five frames there
    /// must be just one child for each of the four runs.
    /// </summary>
    [Fact]
    public void What_is_made_like_its_maker_makes_nothing_itself()
    {
        Run(Loader(1), etalon);
        Run(new JD2_XJ_LoadFoodByLang { GameLang = "en", foodParentGO = stage, FsmEtalon = waiting }, waiting);
        var guide = new SceneObject("Guide");
        Run(new ZJ_LoadPers { sceneObjectsParent = stage, templateObject = guide }, guide);
        var group = new SceneObject("Group");
        var model = Child(group, "Model");
        Run(new JD1_XJ_LoadFoodByLang { GameLang = "en", foodParentGO = stage, FsmEtalon = model, largeHierarhy = true }, group);
        Host.Step(5);
        Assert.Equal(4, stage.Transform.ChildCount);
    }

    [Fact]
    public void Foods_that_grow_from_nothing_can_be_touched_afterwards()
    {
        etalon.Transform.LocalScale = Vector3.Zero;
        var load = Loader(1);
        load.loadCollider = FoodCollider.BoxCollider;
        Run(load);
        var food = stage.FirstChild()!;
        Assert.Equal(Vector3.Zero, food.Transform.LocalScale);
        // Size is measured in the food's own units; one derived from the zero scale would not lie
        // in this range, and the food could not be touched once grown.
        Assert.InRange(food.GetComponent<BoxCollider>()!.Size.y, 200, 700);
    }

    [Fact]
    public void Spread_over_frames_a_food_comes_in_every_second_one()
    {
        var load = Loader(3);
        load.LoadOneFoodPerFrame = true;
        var machine = Run(load);
        var counts = "";
        // The condition records the child count at each check; its first half is always true and
        // is there for the side effect. The string thus reads as two checks for each of the counts
        // 0, 1 and 2, then 3 until the machine has finished.
        Host.StepUntil(() => (counts += stage.Transform.ChildCount) != "" && machine.ActiveState == "Finished");
        Assert.Equal("001122333", counts);
    }

    [Fact]
    public void An_edition_takes_one_colour_of_each_food_in_every_round_and_can_wrap_and_rename_them()
    {
        etalon.Transform.SetParent(waiting.Transform);
        waiting.AddComponent<BoxCollider>();
        var machine = Run(new JD2_XJ_LoadFoodByLang { GameLang = "en", foodParentGO = stage, FsmEtalon = etalon, loadFoodCount = 999 });
        var first = ChildNames(stage);
        // The part before the underscore is the food without its colour, so APPLE and APPLE_GREEN
        // together would be a duplicate.
        Assert.Distinct(first.Select(name => name.Split('_')[0]));
        // Empties the stage without destroying anything, so the next count covers the new round
        // alone.
        stage.Transform.DetachChildren();
        machine.RaiseEvent("AGAIN");
        Assert.Equal(first.Length, stage.Transform.ChildCount);

        stage.Transform.DetachChildren();
        Run(new JD2_XJ_LoadFoodByLang
        {
            GameLang = "en",
            foodParentGO = stage,
            FsmEtalon = etalon,
            loadFoodCount = 999,
            ColorExceptions = [FoodColor.Red],
        });
        Assert.Contains("APPLE_YELLOW", ChildNames(stage));
        Assert.DoesNotContain("TOMATO", ChildNames(stage));

        stage.Transform.DetachChildren();
        // The banana now hangs inside an outer object: that one carries the plain name, and
        // OldNames shows on the child within. The outer one gets a polygon as touch area, although
        // the parent of the reference object carries a box.
        Run(new JD1_XJ_LoadFoodByLang
        {
            GameLang = "en",
            foodParentGO = stage,
            FsmEtalon = etalon,
            LoadByName = new(["BANANA"]),
            OldNames = true,
            largeHierarhy = true,
        });
        Assert.Equal(["BANANA"], ChildNames(stage));
        Assert.Equal(["BANAN_PERS_CONTROL"], ChildNames(stage.FirstChild()!));
        Assert.IsType<PolygonCollider2D>(stage.FirstChild()!.GetComponent<TouchArea>());
        AssertSilent();
    }

    /// <summary>
    /// Names must be listed in alphabetical order, because the children are sorted before they are
    /// compared with them.
    /// </summary>
    [Theory]
    [InlineData(typeof(WJ_FoodsLoad), "Characters/FoodPlaceholder", "CARROT EGG")]
    [InlineData(typeof(JD2_WJ_FoodsLoad), "Characters/FoodPlaceholder", "CARROT EGG")]
    [InlineData(typeof(JD3_WJ_FoodsLoad), "Characters/FoodPlaceholder", "CARROT EGG")]
    [InlineData(typeof(WJ_PersLoad), "Characters/AnimalPlaceholder", "DOG RACCOON")]
    [InlineData(typeof(WJ_PersLoadNew), "Characters/AnimalPlaceholder", "DOG RACCOON")]
    [InlineData(typeof(JD3_WJ_PersLoad), "Characters/AnimalPlaceholder", "DOG KAT LION MONKEY PANDA RACCOON TIGER")]
    [InlineData(typeof(JD2_WJ_PersLoad), "Animal", "DOG RACCOON")]
    public void A_dressed_placeholder_looks_and_moves_like_its_character(Type type, string placeholder, string names)
    {
        var ids = names.Split(' ');
        foreach (var id in ids) EngineObject.Clone(Characters.Template(placeholder)!, waiting).Name = id;
        Run(Dresser(type, ids.Length));
        Assert.Equal(ids, ChildNames(stage).Order());
        foreach (var dressed in stage.Transform.Children.Select(child => child.SceneObject))
        {
            var model = Characters.Create(dressed.Name)!;
            // Both puppets lose their liveliness and start the same movement, so after the same 20
            // frames their parts can be compared in place.
            foreach (var puppet in (Puppet[])[dressed.GetComponentInChildren<Puppet>()!, model.GetComponentInChildren<Puppet>()!])

            {
                puppet.lively = false;
                _ = puppet.Play("PERS_PRIG");
            }
            Host.Step(20);
            foreach (var name in (string[])["GOLOVA", "PUPIL_R", "ROT_1", "ARM_L", "LEG_R"])
            {
                var expected = Part(model, name).GetComponent<Renderer>()!;
                var found = Part(dressed, name).GetComponent<Renderer>()!;
                // The very same material object is expected, not one that looks alike; positions
                // may differ by less than one unit.
                Assert.Same(expected.SharedMaterial, found.SharedMaterial);
                Assert.True(Vector2.Distance(expected.Bounds.center, found.Bounds.center) < 1, $"{dressed.Name} {name}");
            }
            // The face must look with parts of its own character; a reference left over from a
            // template would lie outside this object.
            Assert.All(dressed.GetComponentInChildren<FaceLooker>()!.childTransforms, part =>
                Assert.True(part!.IsChildOf(dressed.Transform)));
        }
        AssertSilent();
    }

    /// <summary>
    /// The first edition overwrites the tag Choice with ORA, the second keeps it. The placeholder
    /// itself moves to the stage, so it can be checked through the old variable.
    /// </summary>
    [Theory]
    [InlineData(typeof(WJ_FoodsLoad), "ORA")]
    [InlineData(typeof(JD2_WJ_FoodsLoad), "Choice")]
    public void The_second_edition_leaves_the_tag_of_a_placeholder_alone(Type type, string tag)
    {
        var placeholder = EngineObject.Clone(Characters.Template("Characters/FoodPlaceholder")!, waiting);
        placeholder.Name = "CARROT";
        placeholder.FirstChild()!.Tag = "Choice";
        Run(Dresser(type, 1));
        Assert.Same(stage.Transform, placeholder.Transform.Parent);
        Assert.Equal(tag, placeholder.FirstChild()!.Tag);
    }

    [Fact]
    public void An_animal_whose_placeholder_has_a_part_of_its_own_is_dressed_only_down_to_there()
    {
        var placeholder = EngineObject.Clone(Characters.Template("Animal")!, waiting);
        placeholder.Name = "DOG";
        // The extra child below BODY_CONTROL makes the loader stop there: the leg keeps its mesh,
        // while the head is still exchanged.
        Child(Part(placeholder, "BODY_CONTROL").SceneObject, "ROPE");
        var leg = Part(placeholder, "LEG_L").GetComponent<MeshFilter>()!.SharedMesh;
        var head = Part(placeholder, "GOLOVA").GetComponent<MeshFilter>()!.SharedMesh;
        Run(new JD2_WJ_PersLoad { NamesParent = waiting, SceneObjectsParent = stage, NamesCount = 1 });
        Assert.Same(leg, Part(placeholder, "LEG_L").GetComponent<MeshFilter>()!.SharedMesh);
        Assert.NotSame(head, Part(placeholder, "GOLOVA").GetComponent<MeshFilter>()!.SharedMesh);
    }

    [Fact]
    public void An_animal_of_which_only_the_head_is_wanted_has_a_face_and_a_tag_but_no_body()
    {
        EngineObject.Clone(Characters.Template("Characters/AnimalPlaceholder")!, waiting).Name = "DOG";
        // Only the head is taken over, so the face parts exist but BODY_CONTROL does not. The tag
        // has to be on the animal and on its HEAD as well.
        Run(new WJ_PersLoad { NamesParent = waiting, SceneObjectsParent = stage, NamesCount = 1, isHeadOnly = true });
        var dog = stage.FirstChild()!;
        Assert.Equal(("_ANIMALS/DOG", "_ANIMALS/DOG"), (dog.Tag, Part(dog, "HEAD").SceneObject.Tag));
        Assert.NotNull(Part(dog, "PUPIL_R"));
        Assert.Null(Part(dog, "BODY_CONTROL"));
    }

    [Fact]
    public void Every_animal_drools_from_its_mouth()
    {
        foreach (var id in (string[])["DOG", "LION"])
            EngineObject.Clone(Characters.Template("Characters/AnimalPlaceholder")!, waiting).Name = id;
        var drop = new SceneObject("Drop");
        drop.Transform.LocalPosition = new(0, -10, -1);
        Run(new WJ_PersLoadNew { NamesParent = waiting, SceneObjectsParent = stage, NamesCount = 2, addSlyn = true, slyn = drop });
        foreach (var animal in stage.Transform.Children.Select(child => child.SceneObject))
        {
            // The drop's own position counts as an offset from the mouth, so it is measured
            // against ROT_CONTROL. Two animals are used to show that the offset holds for more
            // than one face.
            var fromMouth = Part(animal, "Drop(Clone)").LocalPosition - Part(animal, "ROT_CONTROL").LocalPosition;
            Assert.Equal(new(0, -10, -1), fromMouth, (Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 1);
        }
    }

    [Fact]
    public void More_than_seven_animals_give_each_one_once()
    {
        etalon.AddComponent<BoxCollider2D>().Size = new(30, 40);
        // Nine are asked for, more than there are animals, so the surplus must be dropped and not
        // filled with repeats. The collider size comes from the template object.
        Run(new ZJ_LoadPers { sceneObjectsParent = stage, count = 9, templateObject = etalon });
        Host.Step(10);
        Assert.Equal(Characters.Animals.Order(), ChildNames(stage).Order());
        Assert.Equal(new(30, 40), stage.Transform.Find("LION")!.GetComponent<BoxCollider2D>()!.Size);
        Assert.Equal("_ANIMALS/LION", stage.Transform.Find("LION")!.SceneObject.Tag);
    }

    /// <summary>
    /// The name "a_watermelon" also ends in "melon", so the exact match has to be preferred.
    /// WATERMELON has no exact match and is found by its ending. Folder and letter case do not
    /// matter here, and the last argument set to true yields a clone instead of the template.
    /// </summary>
    [Fact]
    public void In_a_bundle_the_exact_name_wins_over_one_that_only_ends_so()
    {
        foreach (var name in (string[])["a_watermelon", "melon"])
            Author($"streaming/AssetBundles/pers/assets/{name}.yaml", $"name: {name}");
        Assert.Equal("melon", JD1_LoadTemplateAsset.LoadTemplateFromBundle("Prefabs/MELON")!.Name);
        Assert.Equal("a_watermelon(Clone)", JD1_LoadTemplateAsset.LoadTemplateFromBundle("Prefabs/WATERMELON", "", true)!.Name);
        Assert.Null(LoadTemplateAsset.LoadTemplateFromBundle("/watermelon.prefab", "pers", false));
    }
}
