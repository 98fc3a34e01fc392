/*
 * Checks the two ways to copy: Clone, which copies an object with its children, and CopySettings,
 * which carries values from one component to another that exists already. Part has fields of the
 * kinds that are treated differently: references, plain values, records, services and marked or
 * private fields. A test fills a source, copies it and checks which values were copied, shared or
 * left out, and where references lead.
 */
namespace Kelvo.Engine.Tests;

public sealed class CloneTests : HeadlessTest
{
    public interface IPlan;
    public sealed class Service(string name) : IPlan { public string Name => name; }
    /// <summary>
    /// Holds a list so that a test can see whether the copy goes deeper than the record itself.
    /// </summary>
    public sealed record Bite(string Name, List<int> Sizes);

    public sealed class Part : Script
    {
        public Transform? Inside, Outside;
        public List<string> Words = [];
        public Bite? Bite;
        public Dictionary<SceneObject, Bite> Bites = [];
        public Part[] Friends = [];
        public Curve Ease = new();
        public IPlan? Plan;
        public Service? Service;
        public Action? Listener;
        public Material? Look;
        /// <summary>
        /// Taken along by Clone but left alone by CopySettings.
        /// </summary>
        [NotASetting] public int Own = 1;
        [NotCopied] public int Counted;
        [Authored] private int marked;
        /// <summary>
        /// Private and without an attribute, so neither way of copying takes it along. The private
        /// field marked is copied because of its attribute.
        /// </summary>
        private int playState;

        public (int, int) Private => (marked, playState);
        public void Set(int value)
        {
            marked = value;
            playState = value;
        }
    }

    [Fact]
    public void A_copy_has_its_own_tree_and_shares_what_lies_outside()
    {
        var outside = new SceneObject("Outside");
        var source = new SceneObject("Food") { Tag = "Carrot", Layer = 4 };
        var child = new SceneObject("Body");
        child.Transform.SetParent(source.Transform);
        child.SetActive(false);
        var part = source.AddComponent<Part>();
        var other = child.AddComponent<Part>();
        // Destroyed but not yet gone when the copy is made. The copy must leave it out, so its
        // Body has a single Part.
        EngineObject.Destroy(child.AddComponent<Part>());
        part.Inside = child.Transform;
        part.Outside = outside.Transform;
        part.Friends = [other, part];
        part.Words.Add("en");
        part.Bite = new("big", [1, 2]);
        // The child is a key here, so the copy's dictionary has to be built with the copy's own
        // child as the key.
        part.Bites[child] = part.Bite;
        part.Plan = new Service("a");
        part.Service = new Service("b");
        part.Listener = () => { };
        part.Counted = 5;
        part.Look = new Material("SVG/Color");
        part.Ease.Add(1, 5);
        part.Set(7);

        // Copying a component copies its whole object and gives back the matching component of the
        // copy.
        var copy = EngineObject.Clone(part);

        var body = copy.Transform.GetChild(0);
        Assert.Equal(("Food(Clone)", "Carrot", 4), (copy.Name, copy.SceneObject.Tag, copy.SceneObject.Layer));
        Assert.Equal(("Body", false), (body.Name, body.SceneObject.ActiveSelf));
        // Inside pointed into the copied tree and now leads to the copy's own child. Outside
        // pointed elsewhere and still leads to the same object.
        Assert.Same(body, copy.Inside);
        Assert.Same(outside.Transform, copy.Outside);
        Assert.Equal([body.GetComponent<Part>()!, copy], copy.Friends);
        Assert.Single(body.GetComponents<Part>());
        Assert.Equal((7, 0), copy.Private);
        Assert.Equal(part.Words, copy.Words);
        Assert.NotSame(part.Words, copy.Words);
        Assert.Equal(("big", 2), (copy.Bite!.Name, copy.Bite.Sizes.Count));
        // Lists are copied even inside a record; a shared one would let changes to the copy reach
        // the source.
        Assert.NotSame(part.Bite.Sizes, copy.Bite.Sizes);
        Assert.Equal("big", copy.Bites[body.SceneObject].Name);
        // The interface, the service, the delegate and the [NotCopied] field start out empty in
        // the copy. The material, in contrast, is shared as an asset.
        Assert.Equal((null, null, null, 0), (copy.Plan, copy.Service, copy.Listener, copy.Counted));
        Assert.Same(part.Look, copy.Look);
        Assert.Equal(5, copy.Ease.Evaluate(1));
    }

    [Fact]
    public void Often_copied_types_stay_right()
    {
        var source = new SceneObject("Food").AddComponent<Part>();
        source.Inside = source.Transform;
        source.Own = 3;
        source.Words = ["a"];
        source.Service = new("b");
        // Repeats the copy so that later rounds, and not only the first, are shown to be right.
        for (var i = 0; i < 100; i++)
        {
            var copy = EngineObject.Clone(source);
            Assert.Equal((copy.Transform, 3, "a", null), (copy.Inside, copy.Own, copy.Words.Single(), copy.Service));
        }
    }

    [Fact]
    public void A_copy_stands_where_it_is_asked_to()
    {
        var parent = new SceneObject("Table");
        parent.Transform.LocalPosition = new(10, 0);
        parent.Transform.LocalScale = new(2, 2, 2);
        var source = new SceneObject("Food");
        // With keepWorld off, the child's own scale stays at one under a parent of scale two.
        source.Transform.SetParent(parent.Transform, keepWorld: false);
        source.Transform.LocalPosition = new(1, 0);

        // Without a parent the copy gets the source's place in the world, 10 + 2 × 1 = 12, but its
        // local scale, not the doubled one. With a parent, the local position is kept instead.
        Assert.Equal((new Vector3(12, 0), Vector3.One, null), Place(EngineObject.Clone(source)));
        Assert.Equal((new Vector3(5, 5), Vector3.One, null), Place(EngineObject.Clone(source, new(5, 5), Quaternion.Identity)));
        Assert.Equal((new Vector3(1, 0), Vector3.One, parent.Transform), Place(EngineObject.Clone(source, parent)));

        static (Vector3, Vector3, Transform?) Place(SceneObject o) =>
            (o.Transform.LocalPosition, o.Transform.LocalScale, o.Transform.Parent);
    }

    [Fact]
    public void A_copy_of_what_was_just_destroyed_is_complete()
    {
        var source = new SceneObject("Food").AddComponent<Part>().SceneObject;
        Child(source, "Body").AddComponent<Part>();
        // Dirt is destroyed itself and stays out of the copy. Body goes only because its parent
        // does, so it is copied.
        EngineObject.Destroy(Child(source, "Dirt"));
        EngineObject.Destroy(source);

        var copy = EngineObject.Clone(source);
        // The step carries out the pending destruction, which must not reach the copy.
        Host.Step();
        Assert.Equal(["Food(Clone)", "Body"], copy.GetComponentsInChildren<Part>().Select(part => part.Name));
        Assert.Equal(1, copy.Transform.ChildCount);
    }

    [Fact]
    public void Settings_go_to_another_component()
    {
        var from = new SceneObject("A").AddComponent<Part>();
        var to = new SceneObject("B").AddComponent<Part>();
        from.Words = ["x"];
        from.Own = 9;
        from.Enabled = false;
        from.Set(4);
        EngineObject.CopySettings(from, to);
        // Own keeps its 1 and Enabled stays true, so neither counts as a setting. Of the private
        // pair only the marked value arrives.
        Assert.Equal(("x", 1, (4, 0), true), (to.Words.Single(), to.Own, to.Private, to.Enabled));
    }

    [Fact]
    public void Settings_that_refer_to_a_sibling_refer_to_the_same_sibling_of_the_other_object()
    {
        var from = new SceneObject("A", typeof(Part), typeof(Part)).GetComponents<Part>().ToArray();
        var to = new SceneObject("B", typeof(Part), typeof(Part)).GetComponents<Part>().ToArray();
        from[0].Friends = from;
        EngineObject.CopySettings(from[0], to[0]);
        // Siblings are matched by their position: the first and second Part of A become the first
        // and second of B.
        Assert.Equal(to, to[0].Friends);
    }

    [Fact]
    public void Settings_that_refer_to_their_own_component_refer_to_the_other_one()
    {
        var from = new SceneObject("A").AddComponent<Part>();
        // The target is the second Part, while the source is the first of its object. Matching by
        // position alone would lead to the wrong one, so a reference to the source itself must
        // become the target.
        var to = new SceneObject("B", typeof(Part), typeof(Part)).GetComponents<Part>().Last();
        from.Friends = [from];
        EngineObject.CopySettings(from, to);
        Assert.Equal([to], to.Friends);
    }
}
