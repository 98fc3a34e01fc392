/*
 * Compiles the shaders and draws with them, comparing points with colours worked out by hand.
 * Letters and Plain build captions and one-pixel textures, while materials, global vectors and
 * MaterialValues carry the settings. Some tests read points through Shown and At; others step the
 * host and capture the picture, in which the scene's origin lies at pixel 40, 30. The shadow tests
 * set up casters and lay a Shadow2D/Filter quad over the view to make their shadows visible.
 */
using System.Globalization;

namespace Kelvo.Engine.Tests;

public sealed class ShaderTests : DrawingTest
{
    [SkippableFact]
    public void Every_shader_compiles_with_every_keyword()
    {
        foreach (var name in Shader.AllNames)
        {
            var shader = Shader.Find(name)!;
            // Tried bare, with its keywords together and with one at a time; other mixes are not
            // covered.
            ShaderProgram.Check(shader);
            ShaderProgram.Check(shader, shader.Row.Keywords);
            foreach (var keyword in shader.Row.Keywords) ShaderProgram.Check(shader, keyword);
        }
    }

    [SkippableFact]
    public void Blur_softens_an_edge_along_its_axis_and_keeps_the_colour()
    {
        var half = new Texture(16, 16);
        for (var y = 0; y < 16; y++)
            for (var x = 8; x < 16; x++) half.SetPixel(x, y, Color.Yellow);
        var blur = new Material("blur");
        blur.SetVector("_Parameter", new(1, -1, 0, 0));
        // The picture changes only from left to right, so a blur along y leaves the edge at 0 and
        // 255, while pass 1 mixes the two sides.
        Assert.Equal((0, 255), Edge(pass: 2));
        var (left, right) = Edge(pass: 1);
        Assert.InRange(left, 70, 125);
        Assert.InRange(right, 130, 185);

        (int left, int right) Edge(int pass)
        {
            var target = new RenderTexture(16, 16);
            Graphics.Copy(half, target, blur, pass);
            // Row 8 of 16, in which pixels 7 and 8 are the last clear and the first yellow one.
            var row = target.Read().AsSpan(8 * 16, 16);
            // Clear neighbours may lower the alpha but not darken the yellow, so the colour is
            // compared at the alpha that was read.
            Near(Color.Yellow.WithAlpha(row[8].a / 255f), row[8]);
            return (row[7].a, row[8].a);
        }
    }

    [SkippableFact]
    public void A_global_light_brightens_pictures_near_it()
    {
        AddQuad(new(-40, -30, 80, 60), new("KelvoUber/RGBA/TC/Blend: Alpha") { Color = Color.Gray });
        Near(Color.Gray, Shown(0, 0));
        // The fourth value acts as one over the squared reach: 1 / 400 stands for 20, so the point
        // at 25 keeps its grey.
        Shader.SetGlobalVector("_LightPosSize", new(0, 0, 0, 1 / 400f));
        Shader.SetGlobalVector("_LightColor", new(1, 0, 0, 1));
        Near(new(1, 0.5f, 0.5f), Shown(0, 0), tolerance: 5);
        Near(Color.Gray, At(25, 0));
    }

    /// <summary>A red picture, half clear, on grey.</summary>
    [SkippableTheory]
    [InlineData("KelvoUber/RGBA/TC/Blend: Alpha", "", 0.75, 0.25, 0.25)]
    [InlineData("KelvoUber/RGB+A/TC/Blend: Alpha", "_MainTex_Alpha=0.5", 0.625, 0.375, 0.375)]
    [InlineData("KelvoUber/RGBA/TC/Color: Silhouette Alpha", "_Color=0,0,1,1", 0.25, 0.25, 0.75)]
    [InlineData("KelvoUber/RGBA/TC/Color: HSV", "_H=0.3333", 0.25, 0.75, 0.25)]
    [InlineData("Unlit/AndroidTransparentTovan", "_Color=0,0,1,1", 0.75, 0.25, 0.75)]
    [InlineData("BlendMode/Darken", "", 0.5, 0.5, 0.5)]
    [InlineData("glow", "_Additivity=1", 1, 0.5, 0.5)]
    [InlineData("SVG/Color", "_Color=0,1,0,1 _Alpha=0.5", 0.375, 0.625, 0.375)]
    [InlineData("two colours", "_ColorRight=1,1,1,0 _Slider=-1", 0.5, 0.5, 0.5)]
    public void Shaders_mix_picture_and_background(string shader, string values, float r, float g, float b)
    {
        // The expected values build on this 0.5 grey. Plain blending gives red 0.5 * 1 + 0.5 * 0.5
        // = 0.75 and 0.25 for the others. An alpha texture of 0.5 lowers the alpha to 0.25, so red
        // is 0.25 + 0.75 * 0.5 = 0.625. With _Additivity at 1 the background is not dimmed: 0.5 +
        // 0.5 = 1.
        Camera.Background = Color.Gray;
        var material = new Material(shader) { MainTexture = Plain(new(1, 0, 0, 0.5f)) };
        // Settings are parted by blanks, their numbers by commas. An empty string gives no turns,
        // and numbers left out become 0, so "_H=0.3333" sets (0.3333, 0, 0, 0).
        foreach (var value in values.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var name = value.Split('=')[0];
            // Without the invariant culture, a machine with a decimal comma would misread 0.5.
            var parts = Array.ConvertAll(value.Split('=')[1].Split(','), part => float.Parse(part, CultureInfo.InvariantCulture));
            // This name takes a texture, not numbers, so its value becomes a grey pixel.
            if (name == "_MainTex_Alpha") material.SetTexture(name, Plain(new(parts[0], parts[0], parts[0])));
            else
                material.SetVector(name,
                    new(parts[0], parts.ElementAtOrDefault(1), parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3)));
        }
        AddQuad(new(-10, -10, 20, 20), material);
        var shown = Shown(0, 0);
        // Compares red, green and blue only; the alpha left in the picture is not under test.
        Near(new(r, g, b), new(shown.r, shown.g, shown.b));
    }

    /// <summary>Strokes as thin as a pixel are equally dark wherever they fall between pixels.</summary>
    [SkippableFact]
    public void Small_print_keeps_all_its_strokes()
    {
        var caption = Letters("llllllllll", size: 13);
        Host.Step();
        List<int> strengths = [];
        foreach (var letter in caption.Characters)
        {
            var middle = (letter.BottomLeft + letter.TopRight) / 2;
            // Adds the middle pixel and its two neighbours, so a stroke split as 128 + 127 counts
            // as much as one of 255 in a single pixel. Three pixels give at most 765.
            strengths.Add(Enumerable.Range(-1, 3).Sum(x => At(middle.x + x, middle.y).r));
        }
        Assert.InRange(strengths.Min(), strengths.Max() * 0.7, 765);
    }

    [SkippableFact]
    public void A_picture_on_letters_is_whole_on_each_of_them()
    {
        var half = new Texture(1, 2);
        half.SetPixel(0, 0, Color.Red);
        half.SetPixel(0, 1, Color.Green);
        var caption = Letters("ll");
        caption.FontMaterial.SetTexture("_FaceTex", half);
        Host.Step();
        foreach (var letter in caption.Characters)
        {
            var x = (letter.BottomLeft.x + letter.TopRight.x) / 2;
            // Row 0 of the texture is its bottom, so red belongs at the foot of the letter.
            // Reading 4 inside keeps off the letter's edges.
            Near(Color.Red, At(x, letter.BottomLeft.y + 4));
            Near(Color.Green, At(x, letter.TopRight.y - 4));
        }
    }

    [SkippableTheory]
    [InlineData("OUTLINE_ON", "_OutlineWidth")]
    [InlineData("UNDERLAY_ON", "_UnderlayDilate")]
    public void The_thickest_edge_of_a_letter_leaves_the_empty_corner_of_an_L_free(string keyword, string thickness)
    {
        Camera.Background = Color.White;
        var caption = Letters("L");
        caption.FontMaterial.EnableKeyword(keyword);
        caption.FontMaterial.SetFloat(thickness, 1);
        Host.Step();
        // An L has no ink at the top right of its box, so one unit inside that corner only an edge
        // grown too far could change the white.
        var corner = caption.Characters[0].TopRight;
        Near(Color.White, At(corner.x - 1, corner.y - 1));
    }

    [SkippableFact]
    public void Overlapping_shadows_do_not_add_up()
    {
        Camera.Background = Color.White.WithAlpha(0);
        var fade = new MaterialValues();
        fade.SetFloat("_Shadow2D_Fade", 0.5f);
        foreach (var x in (int[])[-10, 0])
            AddQuad(new(x, -10, 20, 20), new Material("Shadow2D/Caster")).SetValues(fade);
        AddQuad(new(-40, -30, 80, 60), new Material("Shadow2D/Filter") { Color = Color.Black }, z: -1);
        Host.Step();
        var picture = Graphics.Capture();
        // Scene x is pixel x minus 40: 35 lies under the first caster alone, 45 where both
        // overlap, 10 under neither. Shadows that add up would make 45 darker than 35.
        foreach (var (x, expected) in ((int, Color)[])[(35, Color.Gray), (45, Color.Gray), (10, Color.White)])
            Near(expected, picture.GetPixel(x, 30));
    }

    [SkippableFact]
    public void The_shadow_of_a_letter_ends_at_the_edge_of_the_letter()
    {
        Camera.Background = Color.White.WithAlpha(0);
        var letters = new MaterialValues();
        letters.SetFloat("_Shadow2D_Fade", 0);
        letters.SetFloat("_Shadow2D_Letters", 1);
        // Alpha serves as a distance here, with the edge between 0.3 and 0.7: the first caster
        // gives no shadow, the second a full one rather than one of 70 percent.
        foreach (var (x, distance) in ((int, float)[])[(-30, 0.3f), (10, 0.7f)])
            AddQuad(new(x, -10, 20, 20), new Material("Shadow2D/Caster") { MainTexture = Plain(Color.White.WithAlpha(distance)) })
                .SetValues(letters);
        AddQuad(new(-40, -30, 80, 60), new Material("Shadow2D/Filter") { Color = Color.Black }, z: -1);
        Host.Step();
        var picture = Graphics.Capture();
        Near(Color.White, picture.GetPixel(20, 30));
        Near(Color.Black, picture.GetPixel(60, 30));
    }

    [SkippableFact]
    public void A_shadow_fades_with_its_material_and_with_its_mesh()
    {
        Camera.Background = Color.White.WithAlpha(0);
        var half = Color.White.WithAlpha(0.5f);
        var byMaterial = AddQuad(new(-30, -10, 20, 20), new Material("Shadow2D/Caster") { Color = half });
        var byMesh = AddQuad(new(10, -10, 20, 20), new Material("Shadow2D/Caster"));
        byMesh.GetComponent<MeshFilter>()!.SharedMesh!.Colors = [half, half, half, half];
        var shown = new MaterialValues();
        // Fade 0 leaves the shadow at full strength, so the grey can come only from the alpha of
        // 0.5, in the material's colour or in the vertex colours.
        shown.SetFloat("_Shadow2D_Fade", 0);
        byMaterial.SetValues(shown);
        byMesh.SetValues(shown);
        AddQuad(new(-40, -30, 80, 60), new Material("Shadow2D/Filter") { Color = Color.Black }, z: -1);
        Host.Step();
        var picture = Graphics.Capture();
        Near(Color.Gray, picture.GetPixel(20, 30));
        Near(Color.Gray, picture.GetPixel(60, 30));
    }

    [SkippableFact]
    public void A_renderer_can_replace_the_main_colour_of_a_caption()
    {
        var letter = Letters("l");
        var red = new MaterialValues();
        red.SetColor("_Color", Color.Red);
        letter.SetValues(red);
        // No frame has been stepped yet, so the characters have to be laid out without one.
        var middle = (letter.Characters[0].BottomLeft + letter.Characters[0].TopRight) / 2;
        Near(Color.Red, Shown(middle.x, middle.y));
    }

    private static RichText Letters(string text, float size = 40) =>
        new SceneObject("Caption").AddComponent<RichText>(t =>
        {
            t.Text = text;
            t.FontSize = size;
            t.Font = Font.Find("OpenSans");
        });

    private static Texture Plain(Color color)
    {
        // A single pixel gives the same colour wherever a quad samples it.
        var texture = new Texture(1, 1);
        texture.SetPixel(0, 0, color);
        return texture;
    }
}
