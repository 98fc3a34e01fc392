using System.Globalization;

namespace Kelvo.Engine;

/// <summary>
/// How the target's pixels change where something is drawn. The last three are for shadows, which are collected in the target's alpha.
/// </summary>
internal enum Blend { Alpha, Opaque, Darken, Erase, AlphaOnly, AlphaMax, ByTargetAlpha }

/// <summary>Tells the GPU how to draw something. A shader is compiled when something is first drawn with it.</summary>
public sealed class Shader : EngineObject
{
    private static readonly Dictionary<string, int> Ids = [];
    private static readonly Dictionary<string, Shader?> Found = [];
    private static readonly int MeshBoxId = PropertyId("MeshBox");

    private readonly Dictionary<int, Vector4> defaults = [];
    private readonly HashSet<int> numbers = [], declared = [];

    /// <summary>
    /// A shader may have a second name for one of its properties. These are the ids of the second name and of the property, or else 0.
    /// </summary>
    private readonly int aliasFrom, aliasTo;

    static Shader() => Statics.OnReset(() => Globals.Clear());

    private Shader(ShaderRow row)
    {
        Row = row;
        Name = row.Name;
        List<int> vectors = [], textures = [];
        foreach (var property in row.Properties.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = property.Split('=');
            var id = PropertyId(parts[0].TrimStart('@'));
            var isTexture = parts.Length == 1;
            if (IsFilledIn(parts)) vectors.Add(id);
            else if (isTexture) textures.Add(id);
            else if (IsSecondName(parts))
            {
                aliasFrom = id;
                aliasTo = PropertyId(parts[1]);
            }
            else
            {
                // "name=1" is a number with its default, and "name=1,1,1,1" a vector.
                vectors.Add(id);
                defaults[id] = ParseVector(parts[1]);
                if (!parts[1].Contains(',')) numbers.Add(id);
            }
        }
        declared.UnionWith(defaults.Keys);
        declared.UnionWith(textures);
        // Each texture also has a vector for its scale and offset. Materials set them through the texture's name, so this vector is
        // not among the declared properties.
        foreach (var texture in textures)
        {
            var placement = PropertyId(NameOf(texture) + "_ST");
            vectors.Add(placement);
            defaults[placement] = new(1, 1, 0, 0);
        }
        VectorIds = [.. vectors];
        TextureIds = [.. textures];
        MeshBoxPlace = vectors.IndexOf(MeshBoxId);
        // A shader that needs the size of a texture names it among its properties, such as "@_MainTex_Size". Otherwise the place is −1.
        SizePlaces = [.. textures.Select(t => vectors.IndexOf(PropertyId(NameOf(t) + "_Size")))];
    }

    /// <summary>These values count for every material that has no value of its own.</summary>
    public static MaterialValues Globals { get; } = new();

    /// <summary>The place in the drawing order for materials that do not set a <see cref="Material.Queue"/>.</summary>
    public int Queue => Row.Queue;
    public int PassCount => Row.Passes;

    /// <summary>
    /// The declared properties with their defaults, such as "0" or "1,1,1,1". The default of a texture is null. Second names, and values
    /// that the engine fills in, are left out.
    /// </summary>
    public IEnumerable<(string Name, string? Default)> Properties =>
        from property in Row.Properties.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        let parts = property.Split('=')
        where !IsFilledIn(parts) && !IsSecondName(parts)
        select (parts[0], parts.ElementAtOrDefault(1));

    internal ShaderRow Row { get; }

    /// <summary>The index in <see cref="VectorIds"/> of the mesh's centre and size, or −1 when the shader does not read them.</summary>
    internal int MeshBoxPlace { get; }

    /// <summary>For each texture the index in <see cref="VectorIds"/> of its size, or −1 when the shader does not read the size.</summary>
    internal int[] SizePlaces { get; }
    internal int[] VectorIds { get; }
    internal int[] TextureIds { get; }

    /// <summary>Returns null when there is no shader of exactly this name.</summary>
    public static Shader? Find(string name)
    {
        lock (Found)
        {
            if (Found.TryGetValue(name, out var known)) return known;
            var made = ShaderTable.Rows.TryGetValue(name, out var row) ? new Shader(row) : null;
            Found[name] = made;
            return made;
        }
    }

    /// <summary>Every name that <see cref="Find"/> knows.</summary>
    public static IEnumerable<string> AllNames => ShaderTable.Rows.Keys;

    /// <summary>
    /// Returns the number of a property name. The number stays the same until the program ends, and is faster to look up.
    /// </summary>
    public static int PropertyId(string name)
    {
        lock (Ids)
        {
            if (Ids.TryGetValue(name, out var known)) return known;
            // The ids begin at 1, because 0 stands for no property.
            var id = Ids.Count + 1;
            Ids.Add(name, id);
            return id;
        }
    }

    public static void SetGlobalFloat(string name, float value) => Globals.SetFloat(name, value);
    public static void SetGlobalColor(string name, Color value) => Globals.SetColor(name, value);
    public static void SetGlobalVector(string name, Vector4 value) => Globals.SetVector(name, value);
    public static void SetGlobalTexture(string name, Texture? value) => Globals.SetTexture(name, value);

    public bool Declares(string name) => Declares(Resolve(PropertyId(name)));
    internal bool Declares(int id) => declared.Contains(id);
    internal bool IsNumber(int id) => numbers.Contains(id);
    internal Vector4 DefaultOf(int id) => defaults.GetValueOrDefault(id);

    /// <summary>A shader may have a second name for a property. For this name the method returns the id of the property itself.</summary>
    internal int Resolve(int id) => id == aliasFrom ? aliasTo : id;

    /// <summary>Returns the id of a property's second name, or the same id when the property has only one name.</summary>
    internal int SecondNameOf(int id) => id == aliasTo ? aliasFrom : id;

    internal static string NameOf(int id)
    {
        lock (Ids)
            foreach (var (name, number) in Ids)
                if (number == id) return name;
        return "";
    }

    /// <summary>True for "@name", a value that the engine fills in while drawing.</summary>
    private static bool IsFilledIn(string[] parts) => parts[0].StartsWith('@');

    /// <summary>True for "name=_other", a second name for another property.</summary>
    private static bool IsSecondName(string[] parts) => parts.Length == 2 && parts[1].StartsWith('_');

    private static Vector4 ParseVector(string text)
    {
        var value = default(Vector4);
        var parts = text.Split(',');
        for (var i = 0; i < parts.Length; i++) value[i] = float.Parse(parts[i], CultureInfo.InvariantCulture);
        return value;
    }
}
