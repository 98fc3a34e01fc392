/*
 * Checks that values on objects, components and materials can be read and written through a path
 * in text, and how a value is converted on the way. The tests use Members directly or through
 * PropertyVar and the Field action, then look at the object itself for the effect.
 */
namespace Kelvo.Engine.Tests;

public sealed class MembersTests : HeadlessTest
{
    [Fact]
    public void A_path_in_lower_case_reaches_the_property_and_not_the_field_behind_it()
    {
        var label = new SceneObject();
        var caption = label.AddComponent<RichText>();
        Host.Step();
        Members.Set(label, "RichText.text", "12");
        // Two characters right after the call show that the setter did its work; writing a bare
        // field would leave them as they were.
        Assert.Equal(2, caption.Characters.Length);
    }

    [Fact]
    public void A_number_of_a_material_reads_back_as_a_number()
    {
        var picture = new SceneObject();
        picture.AddComponent<SpriteRenderer>().SharedMaterial = new Material("hue");
        Members.Set(picture, "material._H", 0.5f);
        // Given a value so that it is bound; an unbound variable would drop what Get stores.
        var hue = new Var<float>(0);
        new PropertyVar { path = "material._H", value = hue }.Get(picture);
        Assert.Equal(0.5f, hue.Value);
    }

    [Fact]
    public void A_caption_can_be_tinted_before_it_is_shown()
    {
        var word = new SceneObject("Word");
        word.SetActive(false);
        var caption = word.AddComponent<RichText>();
        caption.Font = Font.Find("OpenSans");
        Members.Set(word, "material._Color.a", 0.5f);
        // The name shows that the tint went to an instance of the font's material.
        Assert.Equal((0.5f, "OpenSans (Instance)"), (caption.FontMaterial.Color.a, caption.FontMaterial.Name));
    }

    [Fact]
    public void A_graph_may_write_the_colour_of_a_material_as_text()
    {
        var picture = new SceneObject();
        var renderer = picture.AddComponent<SpriteRenderer>(made => made.SharedMaterial = new("hue"));
        new Field { target = picture, path = "material._Color", set = new Var<string>("#ff0000") }.Enter();
        Assert.Equal(new Color(1, 0, 0), renderer.Material!.Color);
    }

    [Fact]
    public void A_value_that_cannot_be_converted_becomes_zero()
    {
        Assert.Equal(0.0, Values.Convert("abc", typeof(double)));
        // 300 does not fit into a byte and gives 0, neither wrapped to 44 nor cut to 255.
        Assert.Equal((byte)0, Values.Convert(300, typeof(byte)));
        Assert.Equal(2.5, Values.Convert("2.5", typeof(double)));
    }

    [Fact]
    public void A_component_itself_cannot_be_replaced_by_a_value()
    {
        var label = new SceneObject();
        label.AddComponent<RichText>();
        var error = Assert.Throws<ArgumentException>(() => Members.Set(label, "RichText", "12"));
        Assert.Equal("SceneObject has no value \"RichText\"", error.Message);
    }
}
