using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// An SVG or PNG file. Each group of an SVG that has an id is a part, which can be shown alone. All pictures that show the same part share
/// its texture, mesh and material.
/// </summary>
public sealed class PictureFile : EngineObject
{
    private const int LargestSide = 16384, LargestArea = 1 << 24;

    private readonly ConcurrentDictionary<string, PicturePart?> parts = new();
    private readonly ConcurrentDictionary<string, Texture> uncovered = new();
    private readonly SvgDrawing? drawing;
    private readonly Texture? pixels;

    private PictureFile(AssetFile file)
    {
        Name = file.Name;
        Path = file.Path;
        if (file.Extension != ".svg")
        {
            pixels = Texture.Decode(file.Bytes(), file.Name) ?? throw new FormatException("this is no picture of a usable size");
            return;
        }
        drawing = ReadDrawing(file);
        if (!Fits(drawing.Whole))
            throw new FormatException($"a picture cannot be {drawing.Whole.Box.width} x {drawing.Whole.Box.height} units large");
    }

    /// <summary>The path below the resources, or in its bundle.</summary>
    public string Path { get; }
    public PicturePart Whole => Part("")!;

    /// <summary>
    /// Returns null when the file has no part of this name or the part is too large to draw. An empty name means the whole file.
    /// </summary>
    public PicturePart? Part(string name) => parts.GetOrAdd(name, Find);

    /// <summary>
    /// Returns the texture of a part with holes: wherever one of the parts in <paramref name="covers"/> lies, the texture is transparent.
    /// Returns null when the file has no part of this name.
    /// </summary>
    public Texture? Uncovered(string name, params string[] covers)
    {
        if (drawing?.Parts.GetValueOrDefault(name) is not { } part) return null;
        return uncovered.GetOrAdd($"{name} {string.Join(' ', covers)}", _ =>
        {
            var coverParts = covers.Select(drawing.Parts.GetValueOrDefault).OfType<SvgPart>();
            return new VectorTexture(part.Without([.. coverParts]), name);
        });
    }

    private PicturePart? Find(string name)
    {
        var isWhole = name == "";
        if (pixels != null)
            return isWhole ? new(Name, pixels, new(0, 0, pixels.Width, pixels.Height), pixels.Size / 2) : null;
        var part = isWhole ? drawing!.Whole : drawing!.Parts.GetValueOrDefault(name);
        if (part == null || !Fits(part)) return null;
        var shownName = isWhole ? Name : name;
        return new(shownName, new VectorTexture(part, shownName), part.Box, part.Pivot);
    }

    private static SvgDrawing ReadDrawing(AssetFile file)
    {
        try { return SvgReader.Read(new MemoryStream(file.Bytes())); }
        catch (SvgException e) { throw new AuthoringException($"{file}:{e.Line}: {e.Message}"); }
        catch (System.Xml.XmlException e) { throw new AuthoringException($"{file}:{e.LineNumber}: {e.Message}"); }
    }

    private static bool Fits(SvgPart part) => part.Box is { width: > 0 and <= LargestSide, height: > 0 and <= LargestSide } box
        && box.width * box.height <= LargestArea;

    private static PictureFile? Of(AssetFile file) => (PictureFile?)file.Load(file.Path, typeof(PictureFile));

    [ModuleInitializer]
    internal static void Register()
    {
        string[] extensions = [".svg", ".png"];
        foreach (var extension in extensions)
        {
            AssetKinds.Register<PictureFile>(extension, f => new(f));
            // A picture can also be loaded as its texture or its mesh alone.
            AssetKinds.Register<Texture>(extension, f => Of(f)?.Whole.Texture);
            AssetKinds.Register<Mesh>(extension, f => Of(f)?.Whole.Mesh);
        }
    }
}

/// <summary>One part of a picture file, or the whole file, ready to be shown.</summary>
public sealed class PicturePart
{
    private readonly Lazy<Material> material;

    internal PicturePart(string name, Texture texture, Rect box, Vector2 pivot)
    {
        Texture = texture;
        Box = box;
        Pivot = pivot;
        // In the box y grows downwards, in the mesh upwards.
        Mesh = Mesh.Quad(new(box.x - pivot.x, pivot.y - box.YMax, box.width, box.height), name);
        material = new(() => new Material("KelvoUber/RGBA/TC/Blend: Alpha") { Name = name, MainTexture = texture });
    }

    public Texture Texture { get; }

    /// <summary>A quad of the part's size, with the pivot as its origin.</summary>
    public Mesh Mesh { get; }
    public Material Material => material.Value;

    /// <summary>The box in file units, y down.</summary>
    public Rect Box { get; }

    /// <summary>The point on which the part stands and around which it turns, in file units, y down.</summary>
    public Vector2 Pivot { get; }

    /// <summary>Returns a copy of the material with this part's texture, or the material itself when it already has a texture.</summary>
    public Material Dress(Material look) => look.MainTexture is { Alive: true } ? look : look.CopyFor(Texture);
}
