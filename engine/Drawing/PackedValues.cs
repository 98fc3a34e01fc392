namespace Kelvo.Engine;

/// <summary>A material's values in the order in which its shader reads them, kept until something changes.</summary>
internal sealed class PackedValues
{
    /// <summary>More passes than any shader has.</summary>
    private const int MostPasses = 8;

    /// <summary>The latest program of each pass, and the <c>missing</c> bits for which <see cref="Program"/> chose it.</summary>
    private readonly (ShaderProgram program, int missing)[] programs = new (ShaderProgram, int)[MostPasses];
    private int kindVersion = -1, valuesVersion = -1, globalsVersion = -1, generation;

    public Shader Shader = null!;
    public Vector4[] Vectors = [];
    public Texture[] Textures = [];

    /// <summary>Returns the material's present values for its own shader, or for the replacement shader if there is one.</summary>
    public static PackedValues Of(Material material, Shader? replacement)
    {
        if (replacement == null)
        {
            material.Packed ??= new();
            material.Packed.Refresh(material, material.Shader);
            return material.Packed;
        }
        material.PackedForReplacement ??= new();
        material.PackedForReplacement.Refresh(material, replacement);
        return material.PackedForReplacement;
    }

    /// <summary>
    /// Returns the program for a pass. <paramref name="missing"/> has a bit for each unset texture, and
    /// <see cref="ShaderProgram.MissingLight"/> when no light falls on the object.
    /// </summary>
    public ShaderProgram Program(Material material, int pass, int missing)
    {
        ref var known = ref programs[pass];
        if (known.program == null || known.missing != missing)
            known = (ShaderProgram.Of(Shader, material.Keywords, pass, missing), missing);
        return known.program;
    }

    private void Refresh(Material material, Shader next)
    {
        var own = material.Values;
        var globals = Shader.Globals;
        var programsAreCurrent = Shader == next && kindVersion == material.KindVersion && generation == GraphicsDevice.Generation;
        if (programsAreCurrent && valuesVersion == own.Version && globalsVersion == globals.Version) return;
        if (!programsAreCurrent) Restart(next);
        Shader = next;
        kindVersion = material.KindVersion;
        valuesVersion = own.Version;
        globalsVersion = globals.Version;
        generation = GraphicsDevice.Generation;
        Pack(next, own, globals);
    }

    /// <summary>Forgets the programs, and makes the arrays as long as the next shader needs them.</summary>
    private void Restart(Shader next)
    {
        Array.Clear(programs);
        if (Vectors.Length != next.VectorIds.Length) Vectors = new Vector4[next.VectorIds.Length];
        if (Textures.Length != next.TextureIds.Length) Textures = new Texture[next.TextureIds.Length];
    }

    private void Pack(Shader next, MaterialValues own, MaterialValues globals)
    {
        for (var i = 0; i < Vectors.Length; i++)
        {
            var id = next.VectorIds[i];
            if (!own.TryGet(id, out Vectors[i]) && !globals.TryGet(id, out Vectors[i])) Vectors[i] = next.DefaultOf(id);
        }
        for (var i = 0; i < Textures.Length; i++)
        {
            var id = next.TextureIds[i];
            if (!own.TryGet(id, out Texture? texture) && !globals.TryGet(id, out texture)) texture = Texture.White;
            Textures[i] = texture!;
            var sizePlace = next.SizePlaces[i];
            if (sizePlace >= 0) Vectors[sizePlace] = Textures[i].Size;
        }
    }
}
