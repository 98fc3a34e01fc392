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
        Assert.Equal(2, caption.Characters.Length);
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
