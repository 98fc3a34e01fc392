/*
 * Checks the style of a rounded rectangle without a scene: UpdateMaterial turns it into shader
 * values and may enlarge the quad, PopulateMesh builds the quad, and UpdateRect works out the area
 * covered and the tinted shadow colour. Material, mesh, size and area go in by reference, so a
 * call can create them or update what an earlier call left.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Drawing;

/// <summary>The look alone: how it becomes a material and a quad.</summary>
public sealed class RoundRectTests
{
    /// <summary>
    /// The size is passed by reference and dropped afterwards, so tests that care about an enlarged
    /// quad call UpdateMaterial themselves.
    /// </summary>
    private static Material Make(RoundRect style, Material? source = null)
    {
        var material = default(Material);
        var size = new Vector2(100, 40);
        style.UpdateMaterial(ref material, source, ref size);
        return material;
    }

    [Fact]
    public void A_look_refines_a_material_of_its_shader_only()
    {
        var source = Make(new()
        {
            borderRadius = 7,
            borderSize = 3,
            gradientPosition = new(5, 6),
            gradientSize = new(8, 9),
            texturePosition = new(1, 2)
        });
        var style = new RoundRect { borderRadius = 20, borderSize = 30, gradientPosition = new(50, 60), texturePosition = new(3, 4) };

        Assert.Equal((7f, 3f, new Vector4(5, 6, 8, 9), new Vector2(1, 2)), Look(source));
        // Flags choose which values replace those of the source; the border size has no flag here
        // and stays 3. The gradient's position brings its size along, so 8 by 9 gives way to the
        // default 1 by 1. The texture offset follows the texture flag and not texturePosition, so
        // it stays (1, 2) here and changes below.
        style.overrides = RoundRect.Overrides.borderRadius | RoundRect.Overrides.gradientPosition | RoundRect.Overrides.texturePosition;
        Assert.Equal((20f, 3f, new Vector4(50, 60, 1, 1), new Vector2(1, 2)), Look(source));
        style.overrides = RoundRect.Overrides.texture;
        Assert.Equal((7f, 3f, new Vector4(5, 6, 8, 9), new Vector2(3, 4)), Look(source));
        // The flags still name only the texture, yet all values come from the style: a source with
        // another shader, or none, has nothing to keep.
        Assert.Equal((20f, 30f, new Vector4(50, 60, 1, 1), new Vector2(3, 4)), Look(new Material("SVG/Color")));
        Assert.Equal((20f, 30f, new Vector4(50, 60, 1, 1), new Vector2(3, 4)), Look(null));

        (float, float, Vector4, Vector2) Look(Material? from)
        {
            var m = Make(style, from);
            Assert.Equal(new(0, 0, 100, 40), m.GetVector("_QuadXYWH"));
            return (m.GetFloat("_BorderRadius"), m.GetFloat("_BorderSize"), m.GetVector("_GradientXYWH"), m.MainTextureOffset);
        }
    }

    [Theory]
    [InlineData(RoundRect.GradientType.Linear, true, "_GRADIENT_LINEAR")]
    [InlineData(RoundRect.GradientType.Radial, true, "_GRADIENT_RADIAL")]
    [InlineData(RoundRect.GradientType.Radial, false, "")]
    [InlineData(RoundRect.GradientType.None, true, "")]
    public void A_gradient_needs_two_colours(RoundRect.GradientType type, bool colorful, string keyword) =>
        Assert.Equal(keyword,
            string.Join(' ', Make(new() { gradientType = type, gradientColor1 = colorful ? Color.Red : Color.White }).Keywords));

    [Theory]
    [InlineData(0.5f, 1, 101, 41)]
    [InlineData(0, 2, 104, 44)]
    [InlineData(1, 0, 100, 40)]
    public void Displaced_points_need_a_larger_quad(float constant, float factor, float w, float h)
    {
        var material = default(Material);
        // In these rows each side gains factor × (1 - constant): 2 × (1 - 0) = 2 turns 100 into
        // 104, and 1 × (1 - 0.5) turns it into 101. A factor of 0 switches displacement off,
        // whatever the constant.
        var size = new Vector2(100, 40);
        new RoundRect { displaceConst = constant, displaceFactor = factor }.UpdateMaterial(ref material, null, ref size);
        Assert.Equal((new Vector2(w, h), factor != 0), (size, material.IsKeywordEnabled("USE_DISPLACE")));
    }

    [Theory]
    [InlineData(0, 0, 0, 0, "(0, 0, 0) (0, 20, 0) (10, 20, 0) (10, 0, 0)", 0.5f)]
    [InlineData(0.5f, 0.5f, 20, 40, "(-10, -20, 0) (-10, 20, 0) (10, 20, 0) (10, -20, 0)", 1)]
    public void The_quad_stands_on_its_pivot(float pivotX, float pivotY, float w, float h, string corners, float uv)
    {
        Mesh? mesh = null;
        // An expanded size of zero means that the plain 10 by 20 is used. Otherwise the expanded
        // size sets the corners about the same centre, and the texture coordinates grow in
        // proportion: 20 / 10 × 0.5 = 1.
        RoundRect.PopulateMesh(ref mesh, new(pivotX, pivotY), new(10, 20), new(w, h), new(-50, -60, 100, 120), Color.Red);
        Assert.Equal(corners, string.Join(' ', mesh.Vertices[..4]));
        Assert.Equal([new(-uv, -uv), new(-uv, uv), new(uv, uv), new(uv, -uv)], mesh.Uv[..4]);
        // The bounds are the area passed in, not the extent of the corners, so that culling can
        // take in more than the quad.
        Assert.Equal(new(100, 120, 0), mesh.Bounds.Size);
        Assert.True(RoundRect.Dependent(mesh));
        Assert.False(RoundRect.Dependent(new Mesh()));

        // A size of zero empties the existing mesh instead of leaving the old corners in it.
        RoundRect.PopulateMesh(ref mesh, default, default, default, default, Color.Red);
        Assert.Equal(0, mesh.VertexCount);
    }

    [Fact]
    public void The_area_holds_a_visible_shadow()
    {
        var style = new RoundRect { shadowColor = new(0, 0, 0, 0.5f), shadowPosition = new(30, 0), shadowDeltaSize = 0.5f };
        var material = Make(style);
        var expanded = Vector2.Zero;
        var area = default(Rect);
        Assert.True(RoundRect.UpdateRect(default, new(100, 40), material, new(1, 1, 1, 0.5f), ref expanded, ref area, false));
        // The tint's alpha scales the shadow's: 0.5 × 0.5 = 0.25. The shadow is 1.5 times as
        // large, 150 by 60, and centred on x = 30, so it spans -45 to 105; joined with the quad's
        // -50 to 50 that makes a width of 155.
        Assert.Equal((0.25f, new Rect(-50, -30, 155, 60)), (material.GetColor("_ShadowColor").a, area));
        // The result tells whether the area changed. A new tint alone leaves it as it was, while
        // the last argument, true, takes the shadow out and shrinks the area to the quad.
        Assert.False(RoundRect.UpdateRect(default, new(100, 40), material, Color.White, ref expanded, ref area, false));
        Assert.True(RoundRect.UpdateRect(default, new(100, 40), material, Color.White, ref expanded, ref area, true));
        Assert.Equal((Color.Clear, new Rect(-50, -20, 100, 40)), (material.GetColor("_ShadowColor"), area));
    }
}
