using System.Text;

namespace Kelvo.Engine;

/// <summary>
/// Adds declarations to a shader's source file. The GPU reads the values of an object from a buffer: first three rows of its matrix,
/// then its properties. The declarations let the source file read the properties by name.
/// </summary>
/// <param name="missing">
/// Has bit i when the material has no texture for <c>TextureIds[i]</c>, and <see cref="ShaderProgram.MissingLight"/> when no light
/// falls on the object.
/// </param>
internal sealed class ShaderWriter(Shader shader, string keywords, int pass, int missing, string source)
{
    /// <summary>
    /// A vertex shader can hand over only a limited number of floats to the fragment shader. When the properties have more floats than
    /// this, the fragment shader reads them from the buffer itself.
    /// </summary>
    private const int MostHandedOver = 48;
    public const int MatrixRows = 3;

    private static string Common => ShaderProgram.SourceOf("common");

    private readonly bool handsOver = shader.VectorIds.Sum(id => shader.IsNumber(id) ? 1 : 4) <= MostHandedOver;

    public string Vertex()
    {
        var text = Head("VERTEX");
        // The locations are the numbers in VertexSlot.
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
        if (handsOver) EachValue((name, kind, _) => text.Append($"flat out {kind} {HandedOver(name)};\n"));
        else text.Append("flat out int FragmentValuesAt;\n");
        EachValue((name, kind, place) => text.Append($"#define {name} {Read(kind, place)}\n"));
        Samplers(text);
        text.Append(Common).Append(source).Append("\nvoid main() {\n");
        if (handsOver) EachValue((name, _, _) => text.Append($"{HandedOver(name)} = {name};\n"));
        else text.Append("FragmentValuesAt = ValuesAt;\n");
        return text.Append("vertex();\n}\n").ToString();
    }

    public string Fragment()
    {
        var text = Head("FRAGMENT");
        // A source file can set "cover" to 0. The object's colours are then added to the colours behind it, and do not hide them.
        text.Append("#define VARYING in\nout vec4 Result;\nfloat cover = 1.0;\n");
        if (handsOver)
        {
            EachValue((name, kind, _) => text.Append($"flat in {kind} {HandedOver(name)};\n"));
            EachValue((name, _, _) => text.Append($"#define {name} {HandedOver(name)}\n"));
        }
        else
        {
            text.Append("flat in int FragmentValuesAt;\nvec4 value(int k) { return texelFetch(Values, FragmentValuesAt + k); }\n");
            EachValue((name, kind, place) => text.Append($"#define {name} {Read(kind, place)}\n"));
        }
        Samplers(text);
        // Some shaders in the ShaderTable have the switch AS_IS. Their colour is written without a change.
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

    /// <summary>The name under which the vertex shader hands a property over to the fragment shader.</summary>
    private static string HandedOver(string property) => "f" + property;

    private StringBuilder Head(string stage)
    {
        var text = new StringBuilder($"#version 330 core\n#define {stage}\n#define PASS {pass}\n");
        foreach (var word in $"{shader.Row.Switches} {keywords}".Split(' ', StringSplitOptions.RemoveEmptyEntries))
            text.Append($"#define {word}\n");
        if ((missing & ShaderProgram.MissingLight) == 0) text.Append("#define LIT\nuniform vec4 LightPosSize, LightColor;\n");
        return text.Append("""
            uniform samplerBuffer Values;
            uniform mat4 ViewProjection;
            uniform vec4 TargetSize;
            uniform float Time;
            uniform int Premultiplied;

            """);
    }

    /// <summary>
    /// Adds a function for each texture, such as "_MainTexAt(uv)". Some textures are stored with colours multiplied by alpha, and the
    /// function divides them again. An unset texture is white. For a texture that is set, a switch such as "HAS_MainTex" is on.
    /// </summary>
    private void Samplers(StringBuilder text)
    {
        for (var i = 0; i < shader.TextureIds.Length; i++)
        {
            var name = Shader.NameOf(shader.TextureIds[i]);
            if ((missing & (1 << i)) != 0)
            {
                // The source file may still ask for the size of the texture.
                text.Append($"uniform sampler2D {name};\nvec4 {name}At(vec2 uv) {{ return vec4(1.0); }}\n");
                continue;
            }
            text.Append($$"""
                #define HAS{{name}}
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
        {
            var id = shader.VectorIds[i];
            var kind = shader.IsNumber(id) ? "float" : "vec4";
            act(Shader.NameOf(id), kind, i + MatrixRows);
        }
    }

    private static string Read(string kind, int place) => kind == "float" ? $"value({place}).x" : $"value({place})";
}
