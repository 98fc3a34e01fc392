/*
 * Tests the small helper actions of the tongue game, and one component, on hand-made objects.
 * Nearly all follow one pattern: set the inputs, call Enter once, and compare the field that the
 * action wrote or the object that it moved. The capsule component gets its turn by stepping the
 * host instead. The last test starts the real game and drives a card by sending it events.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class TongueHelperTests : GameTest
{
    private static SceneObject Below(SceneObject parent, string name = "Child") => Child(parent, name);

    /// <summary>
    /// Only the first letter of the word counts, and the children are searched in order: "Bread"
    /// finds "banana", which stands before "BEAN". Without a match the result stays null and the
    /// action does not finish.
    /// </summary>
    [Theory]
    [InlineData("Bread", "banana")]
    [InlineData("я", "Яблоко")]
    [InlineData("C", null)]
    public void The_first_food_of_a_letter_is_found_in_either_case(string word, string? found)
    {
        var foods = new SceneObject();
        foreach (var name in new[] { "Apple", "banana", "BEAN", "Яблоко" }) Below(foods, name);
        var load = new QY_TEF_LoadFoodByName { parenPrefs = foods, firstLatterFood = word, foodPref = new(null) };
        load.Enter();
        Assert.Equal((found, found != null), (load.foodPref.Value?.Name, load.Finished));
    }

    /// <summary>
    /// 6 % 3 is 0, so the earlier 5 stays; 7 % 3 is 1, which replaces it.
    /// </summary>
    [Theory]
    [InlineData(6, 3, 5)]
    [InlineData(7, 3, 1)]
    public void Only_a_remainder_changes_the_value(int x, int y, int value)
    {
        var divide = new QY_CHAMELEON_remainder { x = x, y = y, param = 5 };
        divide.Enter();
        Assert.Equal(value, divide.param.Value);
    }

    /// <summary>
    /// Above a vertical scale of 1 the axis goes from 0 to 1, and at 1 it goes back to 0. A capsule
    /// that lies along axis 2 keeps it even when its parent is stretched.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 0, 1)]
    [InlineData(1, 1, 0)]
    [InlineData(2, 2, 2)]
    public void The_capsule_stands_up_only_while_its_parent_is_stretched(float stretch, int axis, int turned)
    {
        var tongue = new SceneObject();
        var capsule = Below(tongue).AddComponent<CapsuleCollider>(capsule => capsule.Axis = axis);
        capsule.SceneObject.AddComponent<QY_CHAMELEON_COLLIDER_CONTROL>();
        tongue.Transform.LocalScale = new(1, stretch, 1);
        Host.Step(2);
        Assert.Equal(turned, capsule.Axis);
    }

    /// <summary>
    /// The parent's scale of 2 counts only in world space: 10 becomes 20, and 3 becomes 6. The copy
    /// has no parent, so its local values can be read for both cases.
    /// </summary>
    [Theory]
    [InlineData(QY_TEF_CopyTransformValues.Space.World, 20, 6)]
    [InlineData(QY_TEF_CopyTransformValues.Space.Self, 10, 3)]
    public void A_copy_takes_place_and_scale_in_the_chosen_space(QY_TEF_CopyTransformValues.Space space, float x, float scale)
    {
        var parent = new SceneObject();
        var copy = new SceneObject();
        var model = Below(parent);
        model.Transform.LocalPosition = new(10, 0, 0);
        model.Transform.LocalScale = Vector3.One * 3;
        parent.Transform.LocalScale = Vector3.One * 2;
        new QY_TEF_CopyTransformValues { sceneObject = model, storeSceneObject = copy, space = space }.Enter();
        Assert.Equal((x, scale), (copy.Transform.LocalPosition.x, copy.Transform.LocalScale.y));
    }

    [Fact]
    public void A_mesh_is_made_as_wide_as_another()
    {
        var model = Wide(300);
        var copy = Wide(100);
        model.Transform.LocalScale = new(2, 4, 5);
        var fit = new QY_TEF_SetRealScale { sceneObject = model, storeSceneObject = copy, scaleY = 0f };
        fit.Enter();
        // The widths are 300 and 100, a factor of 3, which is applied to the model's x and y
        // scale: 2 * 3 = 6 and 4 * 3 = 12. The z scale is taken over as it is, and scaleY receives
        // the 12.
        Assert.Equal((new Vector3(6, 12, 5), 12f), (copy.Transform.LocalScale, fit.scaleY.Value));

        static SceneObject Wide(float width)
        {
            var mesh = new Mesh { Vertices = [Vector3.Zero, new(width, 10, 0)] };
            mesh.RecalculateBounds();
            return new SceneObject().AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh).SceneObject;
        }
    }

    [Fact]
    public void Each_listed_material_comes_once()
    {
        Material[] paints = [.. Enumerable.Range(0, 3).Select(_ => new Material(Shader.Find("KelvoUber/RGB+A/TC/Color: HSV")!))];
        var card = new SceneObject().AddComponent<MeshRenderer>();
        // The array lists which materials may be given, so number 1 must not turn up. Each Enter
        // takes one entry out, which is why two calls use up the list.
        var paint = new QY_TEF_RandomMaterial { sceneObject = card.SceneObject, array = new([2, 0]), mats = [.. paints] };
        List<int> given = [];
        for (var turn = 0; turn < 2; turn++)
        {
            paint.Enter();
            given.Add(Array.IndexOf(paints, card.SharedMaterial));
        }
        // The choice is random, so the numbers are sorted before they are compared.
        Assert.Equal([0, 2], given.Order());
        Assert.Equal(0, paint.array.Length);
    }

    [Fact]
    public void A_food_is_told_where_its_eye_is_at_the_height()
    {
        var food = new SceneObject();
        food.Transform.Position = new(5, 100, 7);
        // The eye is two levels down and 30 above the food. To bring the eye to a height of 50 the
        // food must be at 50 - 30 = 20, while x and z stay those of the food, not of the eye.
        Below(Below(food), "GLAZ_R_CONTROL").Transform.Position = new(40, 130, 0);
        var place = new QY_CHAMELEON_POSITION_FOOD { sceneObject = food, y = 50f, returnVec3 = Vector3.Zero };
        place.Enter();
        Assert.Equal(new(5, 20, 7), place.returnVec3.Value);
    }

    [Fact]
    public void Flies_sit_at_the_ends_of_the_text()
    {
        var card = new SceneObject();
        var text = Below(Below(card)).AddComponent<RichText>(text => text.Text = "W");
        // The action is given only the label, so it finds the flies through the hierarchy. They
        // must come after the text's branch, left before right.
        var left = Below(card).Transform;
        var right = Below(card).Transform;
        left.LocalPosition = new(0, 9, 1);
        new QY_CHAMELEON_POSITION_FLY { LabelGO = text.SceneObject }.Enter();
        var width = text.TextBounds.Size.x;
        Assert.True(width > 0);
        Assert.Equal((new Vector3(-width / 2, 9, 1), width / 2), (left.LocalPosition, right.LocalPosition.x));

        // The second call starts from the text's width again, not from where the flies now are:
        // width / 2 * 2 gives the full width on each side.
        new QY_CHAMELEON_POSITION_FLY { LabelGO = text.SceneObject, coef = 2f }.Enter();
        Assert.Equal((-width, width), (left.LocalPosition.x, right.LocalPosition.x));
    }

    [Fact]
    public void A_card_that_dodged_comes_back_without_ever_lying_on_its_side()
    {
        // The seed makes the eight dodges the same in every run.
        Rng.Seed(1);
        StartGame("TONGUE_FOOD");
        Host.StepSeconds(2);
        var card = Search.Find("Letters")!.Transform.GetChild(0).GetChild(0);
        Search.Find("Head")!.Transform.LookAt(card.Position, Vector3.Forward);
        var steepest = 0f;
        for (var dodge = 0; dodge < 8; dodge++)
        {
            StateMachine.Send(card.SceneObject, "QY/TEF/TriggerC/Dodge");
            Host.StepSeconds(0.3f);
            // The card must have left its place by now, or the tilt measured on the way back would
            // prove nothing.
            Assert.InRange(Vector2.Distance(card.LocalPosition, Vector2.Zero), 220, 320);
            for (var frame = 0; frame < 80; frame++)
            {
                steepest = MathF.Max(steepest, Vector3.Angle(card.Up, Vector3.Up));
                Host.Step();
            }
        }
        // The lower limit shows that the card does tilt; the upper one allows 45 degrees and a
        // little for rounding.
        Assert.InRange(steepest, 10, 45.1f);
    }
}
