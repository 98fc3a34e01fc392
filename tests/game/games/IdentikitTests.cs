/*
 * Checks the action that cuts a picture into three bands and the one that fills a row with bands
 * of other pictures. Cut builds a picture below a new root and runs the cutting action, which also
 * drops spare bands into the shared trash, one heap per row. Replace then draws on those heaps, so
 * the strangers have to be cut before it is called. Expected scales and shifts follow from the
 * known width and centre of the stripe in each picture.
 */
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class IdentikitTests() : HeadlessTest(new HeadlessHost(256, 256, HeadlessHost.CanDraw))
{
    private readonly SceneObject stage = new("Stage"), trash = new("Trash");

    /// <summary>Cuts a picture of 400 by 400 that shows an upright stripe, and returns its character.</summary>
    private Transform Cut(string name, float stripeWidth = 100, float stripeX = 0, float scale = 1)
    {
        var stripe = new SceneObject("Stripe") { Layer = Snapshot.Layer, Transform = { Position = new(stripeX, 0) } };
        Snapshot.Show(stripe, new Texture(1, 1), Mesh.Quad(stripeWidth, 400), new(Shaders.Picture));
        stripe.GetComponent<Renderer>()!.SharedMaterial!.MainTexture = Texture.White;
        var photo = Snapshot.Draw(new(Vector3.Zero, new(400, 400, 0)), name)!;
        // The next call draws the same square around the origin, so a stripe left active would get
        // into its photo as well.
        stripe.SetActive(false);

        var root = Child(stage, "Root");
        // Three children in front put the picture at index 3 and its bands at 4 to 6, where
        // Replace and the tests look for them.
        for (var i = 0; i < 3; i++) Child(root, "Other");
        var picture = Child(root, name);
        Snapshot.Show(picture, photo, Mesh.Quad(400, 400), new(Shaders.Picture));
        picture.AddComponent<StateMachine>();
        root.Transform.LocalScale = new(scale, scale, 1);
        new WJ_PHOTOROBOT_Cut { Owner = picture, trashParent = trash, createTrash = true }.Enter();
        return root.Transform;
    }

    private Transform Replace(Transform root, int number)
    {
        Globals.Append<SceneObject?>("QV/PHO/Temp", trash);
        var place = root.GetChild(3 + number);
        new QV_PHOTOROBOT_ReplacePieces { Owner = place.SceneObject, Xdistance = 500f }.Enter();
        return place;
    }

    /// <summary>
    /// The picture reaches from -200 to 200 and is cut at 50 and -50. Band 1 therefore begins at
    /// 250 / 400 = 0.625, is 150 high and has its centre at 125, while its place lies on the cut at
    /// 50.
    /// </summary>
    [Theory]
    [InlineData(1, 0.625f, 1, 125, 50)]
    [InlineData(2, 0.375f, 0.625f, 0, 0)]
    [InlineData(3, 0, 0.375f, -125, -50)]
    [InlineData(3, 0, 0.375f, -125, -50, 0)]
    public void The_bands_together_are_the_picture_and_their_places_lie_on_the_cuts(
        int number, float low, float high, float y, float cut, float scaleBefore = 1)
    {
        Cut("B");
        var root = Cut("A", scale: scaleBefore);
        root.LocalScale = Vector3.One;
        var place = root.GetChild(3 + number);
        var band = place.FirstBelow(2)!;
        var mesh = band.GetComponent<MeshFilter>()!.SharedMesh!;
        Assert.Equal([new(0, low), new(0, high), new(1, high), new(1, low)], mesh.Uv);
        Assert.Equal((400 * (high - low), y, cut), (mesh.Bounds.Size.y, band.Position.y, place.Position.y));
        // B was cut first, so its spare comes before A's in the heap of the row.
        Assert.Equal([$"B_{number}", $"A_{number}"], trash.Transform.GetChild(number - 1).Children.Select(spare => spare.SceneObject.Name));
    }

    [Fact]
    public void The_bands_of_a_picture_that_cuts_itself_do_not_cut_themselves() =>
        Assert.Single(Cut("A").GetComponentsInChildren<StateMachine>());

    /// <summary>
    /// A's stripe is 200 wide, the strangers' are 100 wide and centred on 30. The width is scaled
    /// by 200 / 100 = 2, which moves the centre to 60, hence the shift of -60. A slot's y of 75 is
    /// the band's centre 125 less the place's 50.
    /// </summary>
    [SkippableTheory]
    [InlineData(1, 75)]
    [InlineData(3, -75)]
    [InlineData(3, -75, 0)]
    [InlineData(3, -75, 0.5f)]
    public void Bands_of_two_strangers_are_stretched_and_shifted_to_meet_the_centre(int number, float y, float scaleBefore = 1)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var root = Cut("A", 200);
        Cut("B", 100, 30);
        Cut("C", 100, 30);
        root.LocalScale = new(scaleBefore, scaleBefore, 1);
        // The first child holds the place's own band, the two after it the strangers.
        var slots = Replace(root, number).Children.Skip(1).ToArray();
        Assert.Equal([$"B_{number}", $"C_{number}"], slots.Select(slot => slot.GetChild(0).SceneObject.Name).Order());
        Assert.Equal([new(-500, y), new(500, y)], slots.Select(slot => slot.LocalPosition));
        Assert.All(slots, slot => Assert.Equal(2, slot.GetChild(0).LocalScale.x, 0.03f));
        Assert.All(slots, slot => Assert.Equal(1, slot.GetChild(0).LocalScale.y));
        Assert.All(slots, slot => Assert.Equal(-60, slot.GetChild(0).LocalPosition.x, 2f));
        Assert.NotEqual(0, Globals.Get<int>("QV/PHO/ChangeCount") % 3);
    }

    [SkippableFact]
    public void A_place_that_has_been_turned_can_be_filled_again()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var root = Cut("A", 200);
        Cut("B", 100, 30);
        Cut("C", 100, 30);
        var place = Replace(root, 1);
        var turn = new RollBands { Owner = place.SceneObject, pitch = 500f, stop = 3, seconds = 0f };
        turn.Enter();
        turn.Update();
        var slots = place.Children.Skip(1).ToArray();
        // The spares return to the heap of row 1 at scale one, so the second filling has to find
        // the factor 2 anew, in slots that have been turned.
        foreach (var slot in slots)
        {
            var spare = slot.GetChild(0);
            spare.SetParent(trash.Transform.GetChild(0), keepWorld: false);
            spare.LocalScale = Vector3.One;
        }
        Replace(root, 1);
        Assert.All(slots, slot => Assert.Equal(2, slot.GetChild(0).LocalScale.x, 0.03f));
        Assert.All(slots, slot => Assert.Equal(-60, slot.GetChild(0).LocalPosition.x, 2f));
    }

    [Fact]
    public void Two_strangers_are_enough_for_all_rows()
    {
        Rng.Seed(1);
        var root = Cut("A");
        Cut("B");
        Cut("C");
        for (var number = 1; number <= 3; number++)
        {
            var strangers = Replace(root, number).Children.Skip(1).Select(slot => slot.GetChild(0).Name);
            Assert.Equal([$"B_{number}", $"C_{number}"], strangers.Order());
        }
    }

    /// <summary>
    /// The one spare is A's own band. It fills the first slot, and the second stays empty.
    /// </summary>
    [Fact]
    public void Without_strangers_a_place_takes_what_there_is() =>
        Assert.Equal([1, 1, 0], Replace(Cut("A"), 1).Children.Select(slot => slot.ChildCount));
}
