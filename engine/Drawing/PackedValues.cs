namespace Kelvo.Engine;

/// <summary>A material's values in the order in which its shader reads them, kept until something changes.</summary>
internal sealed class PackedValues
{
    private static readonly PackedValues Other = new();

    private Shader? shader;
    private int kindVersion = -1, valuesVersion = -1, globalsVersion = -1, generation;
    private readonly ShaderProgram?[] programs = new ShaderProgram?[8];

    public Vector4[] Vectors = [];
    public Texture[] Textures = [];

    /// <summary>With a replacement shader, the material's values still apply.</summary>
    public static PackedValues Of(Material material, Shader? replacement)
    {
        var packed = replacement == null || replacement == material.Shader ? material.Packed ??= new() : Other;
        packed.Refresh(material, replacement ?? material.Shader, always: packed == Other);
        return packed;
    }

    public ShaderProgram Program(Material material, int pass) =>
        programs[pass] ??= ShaderProgram.Of(shader!, material.Keywords, pass);

    private void Refresh(Material material, Shader next, bool always)
    {
        var globals = Shader.Globals;
        if (shader != next || kindVersion != material.KindVersion || generation != GraphicsDevice.Generation || always)
        {
            Array.Clear(programs);
            if (Vectors.Length != next.VectorIds.Length) Vectors = new Vector4[next.VectorIds.Length];
            if (Textures.Length != next.TextureIds.Length) Textures = new Texture[next.TextureIds.Length];
        }
        else if (valuesVersion == material.Values.Version && globalsVersion == globals.Version) return;
        (shader, kindVersion, valuesVersion, globalsVersion, generation) =
            (next, material.KindVersion, material.Values.Version, globals.Version, GraphicsDevice.Generation);

        var own = material.Values;
        for (var i = 0; i < Vectors.Length; i++)
        {
            var id = next.VectorIds[i];
            if (!own.TryGet(id, out Vectors[i]) && !globals.TryGet(id, out Vectors[i])) Vectors[i] = next.DefaultOf(id);
        }
        for (var i = 0; i < Textures.Length; i++)
        {
            var id = next.TextureIds[i];
            Textures[i] = own.TryGet(id, out Texture? t) || globals.TryGet(id, out t) ? t! : Texture.White;
            if (next.SizePlaces[i] is >= 0 and var place) Vectors[place] = Textures[i].Size;
        }
    }
}
