/*
 * Checks small helpers for finding children, setting a world scale and loading clips from bundles.
 * Each test builds its own objects or files and stands alone.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Content;

public sealed class HelperTests : GameTest
{
    [Fact]
    public void One_search_goes_deep_first_and_the_other_tries_direct_children_first()
    {
        var root = new SceneObject();
        // This B is created before its namesake directly under the root, so a depth-first search
        // meets it first.
        var deep = Child(Child(root, "A"), "B");
        var direct = Child(root, "B");
        Assert.Same(deep, root.GetChildByName("B"));
        Assert.Same(direct, root.GetChildByName("B", recursive: false));
        Assert.Same(direct.Transform, root.Transform.FindDeepChild("B"));
        Assert.Same(deep.Transform, root.Transform.FindDeepChild("A/B"));
    }

    [Fact]
    public void A_world_scale_makes_up_for_that_of_the_parent()
    {
        var parent = new SceneObject();
        // Each axis becomes 2 divided by the parent's scale, giving 0.5 and 4; the zero axis
        // cannot be divided by and gets 1.
        parent.Transform.LocalScale = new(4, 0, 0.5f);
        var child = Child(parent, "child");
        child.SetGlobalScale(2, 2, 2);
        Assert.Equal(new Vector3(0.5f, 1, 4), child.Transform.LocalScale);
    }

    [Fact]
    public void A_bundle_in_a_subfolder_is_opened_only_once()
    {
        // The folder after AssetBundles names the bundle, and the clip's path inside it repeats
        // that folder.
        Author("streaming/AssetBundles/de/_LETTERS/Sounds/de/_LETTERS/A.ogg", GameSound("POP"));
        var first = JD4_WJExtensions.JD4_GetAudioclip("de/_LETTERS/", "A");
        Assert.NotNull(first);
        Assert.Same(first, JD4_WJExtensions.JD4_GetAudioclip("de/_LETTERS/", "A"));
        Assert.Same(Assert.Single(Bundle.Loaded), ShippedBundles.Get("de/_LETTERS"));
    }
}
