/*
 * Checks the actions that colour jars, name colours, lay out groups of shapes, fit foods into
 * boxes and take dropped pick-ups apart. Each test builds the few objects an action needs, enters
 * it and compares what it wrote to materials, labels, tags, variables or transforms. Painted
 * supplies things with a hue, and only the jar test enters the same action repeatedly, because it
 * has to remember the colours it has given.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class ShapesAndPairsTests : GameTest
{
    /// <summary>
    /// Gives the thing a material with the shader whose "_H" holds the hue, since the colour
    /// actions read and write that value. The hue is set through MaterialOf, the same way by which
    /// the tests read it back.
    /// </summary>
    private static SceneObject Painted(float hue = 0)
    {
        var thing = new SceneObject("Thing");
        thing.AddComponent<MeshRenderer>().SharedMaterial = new("SVG/Complex/HSV");
        JarColour.MaterialOf(thing)!.SetFloat("_H", hue);
        return thing;
    }

    [Fact]
    public void Jars_get_each_colour_once_and_then_all_of_them_again()
    {
        var label = Painted();
        var glaze = Painted();
        var paint = new QV_FOCOL_CustomSetHSV { etiketka = label, glazur = glaze };
        for (var turn = 0; turn < 2; turn++)
        {
            // The hue is the key, so a colour that came twice would overwrite its entry and leave
            // fewer than six. The value is the label's text, which must name the hue of the same
            // draw. The second turn shows that all six are available again.
            var given = new SortedDictionary<float, string>();
            for (var i = 0; i < 6; i++)
            {
                paint.Enter();
                given[JarColour.MaterialOf(glaze)!.GetFloat("_H")] = JarColour.TextOn(label);
            }
            Assert.Equal([0.03f, 0.3f, 0.4f, 0.7f, 0.89f, 0.98f], given.Keys);
            Assert.Equal(["0.03", "0.3", "0.4", "0.7", "0.89", "0.98"], given.Values);
        }
    }

    [Theory]
    [InlineData(0.03f, "0.03", "YEL")]
    [InlineData(0.89f, "0.89", "RED")]
    [InlineData(0.5f, "0.5", "Untagged")]
    public void A_copied_hue_names_the_object_if_it_is_one_of_the_six(float hue, string text, string tag)
    {
        var copy = Painted();
        // A hue of 0.5 is none of the six: it is still written on the label, but the tag stays as
        // it was.
        new QV_FOCOL_GetSetHSV { from = Painted(hue), to = copy }.Enter();
        Assert.Equal((text, tag), (JarColour.TextOn(copy), copy.Tag));
    }

    [Theory]
    [InlineData("en", "HE")]
    [InlineData("uk", "SHE")]
    public void Only_some_languages_keep_a_gender(string language, string gender)
    {
        var action = new QV_FOCOL_ColorNameLang { tag = "SHE", language = language };
        action.Enter();
        Assert.Equal(gender, action.tag.Value);
    }

    [Theory]
    [InlineData(1, 0, 3)]
    [InlineData(2, 4, 3)]
    [InlineData(1, 5, -1)]
    public void A_group_gets_its_digit_of_the_pattern(int pattern, int group, int count)
    {
        // The count starts at -1 to show whether Enter wrote it. Groups count from 0; group 5 has
        // no digit in pattern 1, so the -1 remains.
        var action = new ZJ_FOCOL_FormsGenerator { algIndex = pattern, i = group, count = -1 };
        action.Enter();
        Assert.Equal(count, action.count.Value);
    }

    [Theory]
    [InlineData(200, 100, 0.5f, 0.1f, 42.5f)]
    [InlineData(0, 0, 1, 1, 17.5f)]
    [InlineData(200, 100, 1, 1, 67.5f, false)]
    public void A_food_is_fitted_into_its_box(float width, float height, float scale, float depth, float y, bool hasLength = true)
    {
        var food = new SceneObject("Food");
        food.AddComponent<BoxCollider>().Size = new(width, height, 1);
        // A box 200 wide shrinks by half to fit the length of 100. Its height is then 50, and half
        // of that on top of 17.5 gives 42.5. A box without size keeps its scale instead of
        // dividing by zero, and so does a food without a length, which ends at 17.5 + 50 = 67.5.
        new QV_PAR_BoxControl { food = food, index = hasLength ? 100f : new Var<float>() }.Enter();
        Assert.Equal(new Vector3(scale, scale, depth), food.Transform.LocalScale);
        Assert.Equal(new Vector3(0, y, 0), food.Transform.LocalPosition);
    }

    [Fact]
    public void A_dropped_pick_up_hands_its_outline_down_to_its_child()
    {
        SceneObject parent = new("Parent"), owner = new("Owner"), child = new("Child");
        owner.Transform.SetParent(parent.Transform);
        child.Transform.SetParent(owner.Transform);
        child.Transform.LocalPosition = new(10, 20, 0);
        Vector2[] outline = [new(0, 0), new(50, 0), new(0, 50)];
        parent.AddComponent<PolygonCollider2D>().Points = outline;

        new DestroyPIckups { owner = owner, offset = true }.Enter();
        Host.StepSeconds(0.1f);

        Assert.Equal(outline, child.GetComponent<PolygonCollider2D>()!.Points);
        // The child sits at (10, 20), so the offset of (-10, -20) keeps the outline where the
        // parent had it.
        Assert.Equal(new Vector2(-10, -20), child.GetComponent<PolygonCollider2D>()!.Offset);
        Assert.Equal(new Vector2(-100, -2000), parent.GetComponent<ConstantForce>()!.Force);
        Assert.False(parent.GetComponent<PolygonCollider2D>());
    }
}
