namespace Kelvo.Engine.Tests;

public class ShaderTests : DrawingTest
{
    private static readonly Rect Middle = new(-10, -10, 20, 20);

    [SkippableFact]
    public void Every_shader_compiles_with_every_keyword()
    {
        foreach (var name in Shader.AllNames)
        {
            var shader = Shader.Find(name)!;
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
        Assert.Equal((0, 255), Edge(pass: 2));
        var (left, right) = Edge(pass: 1);
        Assert.InRange(left, 70, 125);
        Assert.InRange(right, 130, 185);

        (int left, int right) Edge(int pass)
        {
            var target = new RenderTexture(16, 16);
            Graphics.Copy(half, target, blur, pass);
            var row = target.Read().AsSpan(8 * 16, 16);
            Near(Color.Yellow.WithAlpha(row[8].a / 255f), row[8]);
            return (row[7].a, row[8].a);
        }
    }

    /// <summary>The frame's alpha is cleared, takes the shapes of what casts a shadow, and tells the filter where to darken.</summary>
    [SkippableFact]
    public void Shadows_collect_in_the_alpha_of_the_frame_without_adding_up()
    {
        AddQuad(new(-40, -30, 80, 60), new("Shadow2D/AlphaClear"), z: 5);
        AddQuad(Middle, Cast(0.5f), z: 4);
        AddQuad(new(0, -10, 20, 20), Cast(0.5f), z: 3);
        AddQuad(new(-30, -10, 10, 20), Cast(-1), z: 2);
        AddQuad(new(-40, -30, 80, 60), new("Shadow2D/Filter") { Color = Color.Black }, z: 1);
        Camera.Background = Color.White;
        Host.Step();
        var picture = Graphics.Capture();
        Near(Color.Gray, picture.GetPixel(35, 30));
        Near(Color.Gray, picture.GetPixel(45, 30));
        Near(Color.White, picture.GetPixel(15, 30));

        static Material Cast(float fade)
        {
            var caster = new Material("Shadow2D/Caster");
            caster.SetFloat("_Shadow2D_Fade", fade);
            return caster;
        }
    }

    [SkippableFact]
    public void A_global_light_brightens_pictures_near_it()
    {
        AddQuad(new(-40, -30, 80, 60), new("KelvoUber/RGBA/TC/Blend: Alpha") { Color = Color.Gray });
        Near(Color.Gray, Shown(0, 0));
        Shader.SetGlobalVector("_LightPosSize", new(0, 0, 0, 1 / 400f));
        Shader.SetGlobalVector("_LightColor", new(1, 0, 0, 1));
        Near(new(1, 0.5f, 0.5f), Shown(0, 0), tolerance: 5);
        Near(Color.Gray, At(25, 0));
    }
}
