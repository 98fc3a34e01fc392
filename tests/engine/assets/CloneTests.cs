namespace Kelvo.Engine.Tests;

public sealed class CloneTests : IDisposable
{
    public CloneTests() => Statics.ResetAll();
    public void Dispose() => Statics.ResetAll();

    public sealed class Part : Script
    {
        public Transform? Inside, Outside;
        public List<string> Words = [];
        [Authored] private int marked;
        private int playState;
        public int Wakes;

        public (int, int) Private => (marked, playState);
        public void Set(int value) => (marked, playState) = (value, value);
        protected override void OnWake() => Wakes++;
    }

    [Fact]
    public void A_copy_has_its_own_tree_and_shares_what_lies_outside()
    {
        var outside = new SceneObject("Outside");
        var source = new SceneObject("Food") { Tag = "Carrot" };
        var child = new SceneObject("Body");
        child.Transform.SetParent(source.Transform);
        var part = source.AddComponent<Part>();
        (part.Inside, part.Outside) = (child.Transform, outside.Transform);
        part.Words.Add("en");
        part.Set(7);

        var copy = EngineObject.Clone(part);

        Assert.Equal(("Food(Clone)", "Carrot"), (copy.Name, copy.SceneObject.Tag));
        Assert.Equal("Body", copy.Transform.GetChild(0).Name);
        Assert.Same(copy.Transform.GetChild(0), copy.Inside);
        Assert.Same(outside.Transform, copy.Outside);
        Assert.Equal((7, 0), copy.Private);
        Assert.Equal(part.Words, copy.Words);
        Assert.NotSame(part.Words, copy.Words);
    }
}
