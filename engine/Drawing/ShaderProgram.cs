using System.Text;
using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>A shader as the card runs it: one for each pass, set of keywords and set of missing textures.</summary>
internal sealed class ShaderProgram
{
    private static readonly Dictionary<(Shader, string, int, int), ShaderProgram> Known = [];
    private static readonly Dictionary<string, string> Sources = [];

    private readonly uint id;
    private readonly int viewProjection, target, time, premultiplied;
    private int viewNumber = -1, premultipliedNow = -1;

    private ShaderProgram(Shader shader, string keywords, int pass, int unset)
    {
        Shader = shader;
        var source = SourceOf(shader.Row.Source);
        ReadsAllChannels = NeedsAllChannels(source);
        var gl = GraphicsDevice.Gl;
        id = gl.CreateProgram();
        var writer = new ShaderWriter(shader, keywords, pass, unset, source);
        Fault = Attach(gl, ShaderType.VertexShader, writer.Vertex()) ?? Attach(gl, ShaderType.FragmentShader, writer.Fragment()) ?? Link(gl);
        if (Fault != null)
        {
            EngineConsole.Error($"Shader \"{shader.Name}\": {Fault}");
            return;
        }
        (viewProjection, target) = (gl.GetUniformLocation(id, "ViewProjection"), gl.GetUniformLocation(id, "TargetSize"));
        (time, premultiplied) = (gl.GetUniformLocation(id, "Time"), gl.GetUniformLocation(id, "Premultiplied"));
        GpuState.Use(id);
        gl.Uniform1(gl.GetUniformLocation(id, "Values"), GpuState.ValuesUnit);
        for (var i = 0; i < shader.TextureIds.Length; i++) gl.Uniform1(gl.GetUniformLocation(id, Shader.NameOf(shader.TextureIds[i])), i);
    }

    /// <summary>Why it does not compile; then nothing is drawn with it.</summary>
    public string? Fault { get; }
    public bool Works => Fault == null;

    public Shader Shader { get; }

    /// <summary>More than position, first texture coordinates and colour: its meshes cannot be streamed.</summary>
    public bool ReadsAllChannels { get; }

    public static ShaderProgram Of(Shader shader, IReadOnlyList<string> keywords, int pass, int unset = 0)
    {
        if (Known.Count > 0 && generation != GraphicsDevice.Generation) Known.Clear();
        generation = GraphicsDevice.Generation;
        var key = (shader, string.Join(' ', keywords.Where(shader.Row.Keywords.Contains).Order()), pass, unset);
        if (Known.TryGetValue(key, out var program)) return program;
        return Known[key] = new(shader, key.Item2, pass, unset);
    }

    private static int generation;

    public void Use(in DrawView view, int premultipliedTextures)
    {
        GpuState.Use(id);
        var gl = GraphicsDevice.Gl;
        if (viewNumber != view.Number)
        {
            viewNumber = view.Number;
            gl.UniformMatrix4(viewProjection, 1, false, in view.ViewProjection.m00);
            gl.Uniform4(target, view.Width, view.Height, 1 / view.Width, 1 / view.Height);
            gl.Uniform1(time, Engine.Time.Seconds);
        }
        if (premultipliedNow == premultipliedTextures) return;
        premultipliedNow = premultipliedTextures;
        gl.Uniform1(premultiplied, premultipliedTextures);
    }

    internal static string SourceOf(string name)
    {
        lock (Sources)
            if (Sources.TryGetValue(name, out var known)) return known;
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream($"Kelvo.Engine.Drawing.Shaders.{name}.glsl")
            ?? throw new InvalidOperationException($"There is no shader source \"{name}\"");
        using var reader = new StreamReader(stream);
        var text = reader.ReadToEnd();
        lock (Sources) return Sources[name] = text;
    }

    private static bool NeedsAllChannels(string source) =>
        source.Contains("Uv2") || source.Contains("Uv3") || source.Contains("Uv4") || source.Contains("Normal") || source.Contains("Tangent");

    private string? Attach(GL gl, ShaderType type, string text)
    {
        var part = gl.CreateShader(type);
        gl.ShaderSource(part, text);
        gl.CompileShader(part);
        gl.AttachShader(id, part);
        // It lives on as long as the program does.
        gl.DeleteShader(part);
        return gl.GetShader(part, ShaderParameterName.CompileStatus) != 0 ? null : $"{type}: {gl.GetShaderInfoLog(part)}\n{text}";
    }

    private string? Link(GL gl)
    {
        gl.LinkProgram(id);
        return gl.GetProgram(id, ProgramPropertyARB.LinkStatus) != 0 ? null : gl.GetProgramInfoLog(id);
    }

    /// <summary>Writes a program without a card, on any thread, so that the first real one does not wait for all this code.</summary>
    internal static void WarmUp()
    {
        var shader = Shader.Find("KelvoUber/RGBA/TC/Blend: Alpha")!;
        var writer = new ShaderWriter(shader, "", 0, 0, SourceOf(shader.Row.Source));
        writer.Vertex();
        writer.Fragment();
    }

    /// <summary>For tests: compiles every pass of a shader with the given keywords.</summary>
    internal static void Check(Shader shader, params string[] keywords)
    {
        for (var pass = 0; pass < shader.PassCount; pass++) Of(shader, keywords, pass);
    }
}

/// <summary>
/// Puts declarations around a source file. Each draw has a run of vectors in a buffer: three matrix rows, then the
/// declared properties, which the source reads by name.
/// </summary>
internal sealed class ShaderWriter(Shader shader, string keywords, int pass, int unset, string source)
{
    /// <summary>Beyond this many floats, fragments read the buffer themselves: only so many can be handed over.</summary>
    private const int HandedOver = 48;
    public const int MatrixRows = 3;

    private static string Common => ShaderProgram.SourceOf("common");

    private readonly bool handsOver = shader.VectorIds.Sum(id => shader.IsNumber(id) ? 1 : 4) <= HandedOver;

    public string Vertex()
    {
        var text = Head("VERTEX");
        text.Append("""
            layout(location = 0) in vec3 Position;
            layout(location = 1) in vec4 Uv;
            layout(location = 2) in vec4 Tint;
            layout(location = 3) in int ValuesAt;
            layout(location = 4) in vec4 Uv2;
            layout(location = 5) in vec4 Uv3;
            layout(location = 6) in vec4 Uv4;
            layout(location = 7) in vec3 Normal;
            layout(location = 8) in vec4 Tangent;
            #define VARYING out
            vec4 value(int k) { return texelFetch(Values, ValuesAt + k); }
            vec3 toWorld(vec3 p) { vec4 q = vec4(p, 1.0); return vec3(dot(value(0), q), dot(value(1), q), dot(value(2), q)); }
            vec4 project(vec3 p) { return ViewProjection * vec4(toWorld(p), 1.0); }

            """);
        if (!handsOver) text.Append("flat out int FragmentValuesAt;\n");
        else EachValue((name, kind, _) => text.Append($"flat out {kind} f{name};\n"));
        EachValue((name, kind, place) => text.Append($"#define {name} {Read(kind, place)}\n"));
        Samplers(text);
        text.Append(Common).Append(source).Append("\nvoid main() {\n");
        if (!handsOver) text.Append("FragmentValuesAt = ValuesAt;\n");
        else EachValue((name, _, _) => text.Append($"f{name} = {name};\n"));
        return text.Append("vertex();\n}\n").ToString();
    }

    public string Fragment()
    {
        var text = Head("FRAGMENT");
        text.Append("#define VARYING in\nout vec4 Result;\nfloat cover = 1.0;\n");
        if (!handsOver)
        {
            text.Append("flat in int FragmentValuesAt;\nvec4 value(int k) { return texelFetch(Values, FragmentValuesAt + k); }\n");
            EachValue((name, kind, place) => text.Append($"#define {name} {Read(kind, place)}\n"));
        }
        else EachValue((name, kind, _) => text.Append($"flat in {kind} f{name};\n#define {name} f{name}\n"));
        Samplers(text);
        return text.Append(Common).Append(source).Append("""

            void main() {
                vec4 c = fragment();
            #ifdef AS_IS
                Result = c;
            #else
                Result = vec4(c.rgb * c.a, c.a * cover);
            #endif
            }
            """).ToString();
    }

    private StringBuilder Head(string stage)
    {
        var text = new StringBuilder($"#version 330 core\n#define {stage}\n#define PASS {pass}\n");
        foreach (var word in $"{shader.Row.Switches} {keywords}".Split(' ', StringSplitOptions.RemoveEmptyEntries)) text.Append($"#define {word}\n");
        return text.Append("""
            uniform samplerBuffer Values;
            uniform mat4 ViewProjection;
            uniform vec4 TargetSize;
            uniform float Time;
            uniform int Premultiplied;

            """);
    }

    /// <summary>"_MainTexAt(uv)" reads a texture as straight colours, however it is stored.</summary>
    private void Samplers(StringBuilder text)
    {
        for (var i = 0; i < shader.TextureIds.Length; i++)
        {
            var name = Shader.NameOf(shader.TextureIds[i]);
            if ((unset & 1 << i) != 0)
            {
                text.Append($"uniform sampler2D {name};\nvec4 {name}At(vec2 uv) {{ return vec4(1.0); }}\n");
                continue;
            }
            text.Append($$"""
                uniform sampler2D {{name}};
                vec4 {{name}}At(vec2 uv) {
                    vec4 c = texture({{name}}, uv);
                    return (Premultiplied & {{1 << i}}) != 0 && c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : c;
                }

                """);
        }
    }

    private void EachValue(Action<string, string, int> act)
    {
        for (var i = 0; i < shader.VectorIds.Length; i++)
            act(Shader.NameOf(shader.VectorIds[i]), shader.IsNumber(shader.VectorIds[i]) ? "float" : "vec4", i + MatrixRows);
    }

    private static string Read(string kind, int place) => kind == "float" ? $"value({place}).x" : $"value({place})";
}
