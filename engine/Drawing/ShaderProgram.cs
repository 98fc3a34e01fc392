using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>A compiled shader. Each combination of pass, keywords and missing textures or light needs a program of its own.</summary>
internal sealed class ShaderProgram
{
    private static readonly Dictionary<(Shader shader, string keywords, int pass, int missing), ShaderProgram> Known = [];
    private static readonly Dictionary<string, string> Sources = [];
    private static readonly string[] FurtherChannels = ["Uv2", "Uv3", "Uv4", "Normal", "Tangent"];
    private static int generation;
    private static readonly int LightPlaceId = Shader.PropertyId("_LightPosSize"), LightColorId = Shader.PropertyId("_LightColor");

    /// <summary>
    /// A program leaves out the work for what is missing. The number "missing" has a bit for each texture that is not set, and this bit
    /// when no light falls on the object.
    /// </summary>
    public const int MissingLight = 1 << 30;

    private readonly uint id;

    /// <summary>The places of the uniforms in the program. A uniform that the program does not use has the place −1.</summary>
    private readonly int viewProjection, target, time, premultiplied, lightPlace, lightColor;
    private int viewNumber = -1, premultipliedNow = -1;

    private ShaderProgram(Shader shader, string keywords, int pass, int missing)
    {
        Shader = shader;
        var source = SourceOf(shader.Row.Source);
        var gl = GraphicsDevice.Gl;
        id = gl.CreateProgram();
        var writer = new ShaderWriter(shader, keywords, pass, missing, source);
        Fault = Attach(gl, ShaderType.VertexShader, writer.Vertex())
            ?? Attach(gl, ShaderType.FragmentShader, writer.Fragment()) ?? Link(gl);
        if (Fault != null)
        {
            EngineConsole.Error($"Shader \"{shader.Name}\": {Fault}");
            return;
        }
        // A channel that this program does not read has no location.
        ReadsAllChannels = Array.Exists(FurtherChannels, channel => gl.GetAttribLocation(id, channel) >= 0);
        viewProjection = gl.GetUniformLocation(id, "ViewProjection");
        target = gl.GetUniformLocation(id, "TargetSize");
        time = gl.GetUniformLocation(id, "Time");
        premultiplied = gl.GetUniformLocation(id, "Premultiplied");
        lightPlace = gl.GetUniformLocation(id, "LightPosSize");
        lightColor = gl.GetUniformLocation(id, "LightColor");
        GpuState.Use(id);
        gl.Uniform1(gl.GetUniformLocation(id, "Values"), GpuState.ValuesUnit);
        for (var i = 0; i < shader.TextureIds.Length; i++)
        {
            var texture = Shader.NameOf(shader.TextureIds[i]);
            gl.Uniform1(gl.GetUniformLocation(id, texture), i);
        }
    }

    /// <summary>Raised before a program is compiled, with its shader, its keywords, and the bits of what is missing.</summary>
    public static event Action<Shader, string, int>? Compiling;

    /// <summary>The compile error, or null. A program with an error draws nothing.</summary>
    public string? Fault { get; }
    public bool Works => Fault == null;

    public Shader Shader { get; }

    /// <summary>
    /// This is true when the shader reads more than position, first texture coordinates and colour. The buffer for small meshes has only
    /// these, so even a small mesh then needs buffers of its own.
    /// </summary>
    public bool ReadsAllChannels { get; }

    /// <summary>The alpha of the light's colour is the strength of the light.</summary>
    public static bool HasLight => Shader.Globals.GetVector(LightColorId).w > 0;

    public static ShaderProgram Of(Shader shader, IReadOnlyList<string> keywords, int pass, int missing = MissingLight)
    {
        if (generation != GraphicsDevice.Generation) Known.Clear();
        generation = GraphicsDevice.Generation;
        // Keywords that the shader does not have make no difference.
        var words = string.Join(' ', keywords.Where(shader.Row.Keywords.Contains).Order());
        var key = (shader, words, pass, missing);
        if (Known.TryGetValue(key, out var program)) return program;
        Compiling?.Invoke(shader, words, missing);
        program = new(shader, words, pass, missing);
        Known[key] = program;
        return program;
    }

    /// <summary>Bit i of the last argument is set when texture i holds colours that are multiplied by their alpha.</summary>
    public void Use(in DrawView view, int premultipliedBits)
    {
        GpuState.Use(id);
        var gl = GraphicsDevice.Gl;
        if (viewNumber != view.Number)
        {
            viewNumber = view.Number;
            gl.UniformMatrix4(viewProjection, 1, false, in view.ViewProjection.m00);
            gl.Uniform4(target, view.Width, view.Height, 1 / view.Width, 1 / view.Height);
            gl.Uniform1(time, Time.Seconds);
            if (lightColor >= 0) SetLight(gl);
        }
        if (premultipliedNow == premultipliedBits) return;
        premultipliedNow = premultipliedBits;
        gl.Uniform1(premultiplied, premultipliedBits);
    }

    private void SetLight(GL gl)
    {
        var place = Shader.Globals.GetVector(LightPlaceId);
        var color = Shader.Globals.GetVector(LightColorId);
        gl.Uniform4(lightPlace, place.x, place.y, place.z, place.w);
        gl.Uniform4(lightColor, color.x, color.y, color.z, color.w);
    }

    internal static string SourceOf(string name)
    {
        lock (Sources)
            if (Sources.TryGetValue(name, out var known)) return known;
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream($"Kelvo.Engine.Drawing.Shaders.{name}.glsl")
            ?? throw new InvalidOperationException($"There is no shader source \"{name}\"");
        using var reader = new StreamReader(stream);
        var text = reader.ReadToEnd();
        lock (Sources) Sources[name] = text;
        return text;
    }

    /// <summary>Returns the compile error, or null.</summary>
    private string? Attach(GL gl, ShaderType type, string text)
    {
        var part = gl.CreateShader(type);
        gl.ShaderSource(part, text);
        gl.CompileShader(part);
        gl.AttachShader(id, part);
        // The driver deletes the part only when the program is deleted.
        gl.DeleteShader(part);
        if (gl.GetShader(part, ShaderParameterName.CompileStatus) != 0) return null;
        return $"{type}: {gl.GetShaderInfoLog(part)}\n{text}";
    }

    /// <summary>Returns the link error, or null.</summary>
    private string? Link(GL gl)
    {
        gl.LinkProgram(id);
        return gl.GetProgram(id, ProgramPropertyARB.LinkStatus) != 0 ? null : gl.GetProgramInfoLog(id);
    }

    /// <summary>
    /// Writes the source of a program and throws it away. The first program then needs less time, because .NET has already compiled the
    /// methods. Any thread may call this.
    /// </summary>
    internal static void WarmUp()
    {
        var shader = Shader.Find("KelvoUber/RGBA/TC/Blend: Alpha")!;
        var writer = new ShaderWriter(shader, "", 0, MissingLight, SourceOf(shader.Row.Source));
        writer.Vertex();
        writer.Fragment();
    }

    /// <summary>Tests use this to compile every pass of a shader.</summary>
    internal static void Check(Shader shader, params string[] keywords)
    {
        for (var pass = 0; pass < shader.PassCount; pass++) Of(shader, keywords, pass);
        // The loop has compiled the passes without light. With missing: 0, the light is there too.
        if (shader.Row.TakesLight) Of(shader, keywords, pass: 0, missing: 0);
    }
}
