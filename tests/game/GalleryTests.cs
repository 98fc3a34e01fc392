/*
 * Loads three gallery scenes and notes each shader that a renderer named "Look" uses below a
 * parent of the shader's name; a shader that is never noted fails the test, except the mask.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class GalleryTests : GameTest
{
    [Fact]
    public void A_gallery_shows_every_shader_above_its_name()
    {
        HashSet<string> shown = [];
        foreach (var scene in (string[])["SHADERS", "SHADERS_SHAPES", "SHADERS_UBER"])
        {
            Host.Load(scene);
            foreach (var look in Search.All<Renderer>().Where(r => r.Name == "Look"))
                if (look.SharedMaterial?.Shader.Name == look.Transform.Parent!.Name) shown.Add(look.Transform.Parent.Name);
        }
        // Masks draw nothing themselves.
        Assert.Empty(Shader.AllNames.Except(shown).Except(["sprite mask"]));
    }
}
