/*
 * Checks that ZJ_AddPartToCookies puts decorations where ZJ_GetPartPos recorded them, that the
 * stored spots of each letter lie on its dough, and that no solid triangle joins the dots of Ё to
 * its bar. The first test builds its own scene objects and hands the recorder's scrObj to the
 * decorating action. The other two load assets and compare them with the lines of a ThickLetter.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class CookieTests : GameTest
{
    private static Transform Below(Transform parent)
    {
        var child = new SceneObject("A").Transform;
        child.SetParent(parent);
        return child;
    }

    /// <summary>A cookie or holder of scale 0 has yet to grow.</summary>
    [Theory, InlineData(1, 5), InlineData(0, 5), InlineData(1, 0)]
    public void Recorded_spots_are_decorated_relative_to_the_cookie_whatever_its_holder_is_like(float cookieScale, float holderScale)
    {
        var recorder = new SceneObject("Models").AddComponent<ZJ_GetPartPos>();
        recorder.scrObj = new();
        recorder.parent = recorder.SceneObject;
        var spot = Below(Below(recorder.Transform));
        spot.LocalPosition = new(10, 20, 0);
        spot.LocalEulerAngles = new(0, 0, 90);
        spot.LocalScale = Vector3.One * 2;
        spot.SceneObject.AddComponent<Particles>();
        spot.SceneObject.SetActive(false);
        recorder.getPos();
        // The first call fills scrObj; a second one into the same data must throw instead of
        // recording the spot twice.
        Assert.Throws<ArgumentException>(recorder.getPos);

        var cookie = new SceneObject("A").Transform;
        // The fourth child holds the decorations.
        for (var i = 0; i < 3; i++) Below(cookie);
        var holder = Below(cookie);
        cookie.Position = new(100, 0, 0);
        cookie.LocalScale = Vector3.One * cookieScale;
        holder.LocalScale = Vector3.One * holderScale;
        new ZJ_AddPartToCookies { goCookis = cookie.SceneObject, EtalonParticle = spot.SceneObject, data = recorder.scrObj }.Enter();
        cookie.LocalScale = Vector3.One;
        // A holder of scale 0 is set to 1 only to make the copy measurable. One of scale 5 stays
        // as it is, and the copy must still measure 2, not 10. The expected 110 is the cookie's x
        // of 100 plus the recorded 10.
        if (holderScale == 0) holder.LocalScale = Vector3.One;
        var copy = Assert.Single(holder.Children);
        Assert.True(copy.SceneObject.ActiveSelf);
        float[] placed = [copy.Position.x, copy.Position.y, copy.EulerAngles.z, copy.WorldScale.x];
        Assert.Equal([110, 20, 90, 2], placed.Select(value => MathF.Round(value)));
    }

    [Theory]
    [InlineData("ABCDEFGHIJKLMNÑOPQRSTUVWXYZ")]
    [InlineData("АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЭЮЯ")]
    public void Every_letter_has_spots_and_they_lie_on_its_dough(string letters)
    {
        var spots = Assets.Load<ZJ_CreateDataCookies>("Games/FACTORY_OF_COOKIES/Spots")!.dicPartPos;
        var cookie = Assets.Load<SceneObject>("Games/FACTORY_OF_COOKIES/Cookie")!.GetComponentInChildren<ThickLetter>(true)!;
        Assert.All(letters.Select(letter => $"{letter}"), letter =>
        {
            var dough = cookie.Lines(letter).SelectMany(line => new PipingLine(line[0], line, 4).Points).ToArray();
            Assert.NotEmpty(spots[letter].list);
            // One sampled dough point less than 8 units away is enough for a spot to pass.
            Assert.All(spots[letter].list, spot => Assert.Contains(dough, point => Vector2.Distance(point, spot.position) < 8));
        });
    }

    [Theory]
    [InlineData("Games/FACTORY_OF_COOKIES/Cookie")]
    [InlineData("Games/SWEET_SHOP/Sweet")]
    public void The_dots_of_a_thick_letter_stand_clear_of_its_top_bar(string template)
    {
        var letter = EngineObject.Clone(Assets.Load<SceneObject>(template)!).GetComponentInChildren<ThickLetter>(true)!;
        letter.Write("Ё");
        var lines = letter.Lines("Ё");
        var halfway = (lines[1][0].y + lines[^1][^1].y) / 2;
        var mesh = letter.GetComponent<MeshFilter>()!.SharedMesh!;
        var solid = mesh.Triangles.Chunk(3).Where(corners => corners.All(i => mesh.Colors[i].a > 0));
        // Each corner gives true above the halfway height and false below it. A triangle that
        // bridges the gap yields both values, so Single fails.
        Assert.All(solid, corners => Assert.Single(corners.Select(i => mesh.Vertices[i].y > halfway).Distinct()));
    }
}
