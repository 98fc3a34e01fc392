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
}
