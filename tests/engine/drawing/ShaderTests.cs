namespace Kelvo.Engine.Tests;

public class ShaderTests : DrawingTest
{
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
        Camera.Background = Color.Gray;
        var material = new Material(shader) { MainTexture = Plain(new(1, 0, 0, 0.5f)) };
        foreach (var value in values.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, parts) = (value.Split('=')[0], Array.ConvertAll(value.Split('=')[1].Split(','), float.Parse));
            if (name == "_MainTex_Alpha") material.SetTexture(name, Plain(new(parts[0], parts[0], parts[0])));
            else material.SetVector(name, new(parts[0], parts.ElementAtOrDefault(1), parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3)));
        }
        AddQuad(new(-10, -10, 20, 20), material);
        var shown = Shown(0, 0);
        Near(new(r, g, b), new(shown.r, shown.g, shown.b));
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
        foreach (var (x, expected) in ((int, Color)[])[(35, Color.Gray), (45, Color.Gray), (10, Color.White)]) Near(expected, picture.GetPixel(x, 30));
    }

    private static Texture Plain(Color color)
    {
        var texture = new Texture(1, 1);
        texture.SetPixel(0, 0, color);
        return texture;
    }
}
