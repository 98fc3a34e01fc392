namespace Kelvo.Engine;

/// <summary>
/// Shows an SVG or PNG, whole or one part, through an ordinary mesh filter and mesh renderer that are complete from loading on and free to
/// change. One file unit is one world unit. A part stands where the file has it: its pivot is placed from the pivot of the nearest ancestor
/// that shows a part of the same file.
/// </summary>
[Needs(typeof(MeshFilter)), Needs(typeof(MeshRenderer))]
public sealed class Picture : Component, IAuthored, IStoreHooks
{
    /// <summary>The file's path below the resources; a part without one belongs to the nearest picture above it.</summary>
    public string File = "";

    /// <summary>The id of a group in the file; empty shows all of it.</summary>
    public string Part = "";

    /// <summary>The material in place of the usual one; without a texture of its own it gets the picture's.</summary>
    public Material? Material;
    public TextureWrap Wrap;

    // This names what the filter and the renderer were last given. While the picture shows the same, they are left alone, so that code may
    // change them. It is authored so that copies know it too.
    [Authored] private string shown = "";

    // The file is looked up from where its path is written, which may be a bundle.
    [Authored] private PictureFile? written;

    /// <summary>The box of what it shows, in file units.</summary>
    public Vector2 Size => Content?.Box.Size ?? Vector2.Zero;

    public void Show(string file, string part = "")
    {
        File = file;
        Part = part;
        Refresh();
    }

    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        reader.FillFields(this, node);
        if (node["file"] is { Text: { } path } named) written = named.Source.Load(path, typeof(PictureFile)) as PictureFile;
    }

    void IStoreHooks.BeforeStoring() { }
    void IStoreHooks.AfterLoading() => Refresh();

    protected override void OnWake() => Refresh();

    protected override void OnEnable() => Sharpen();

    /// <summary>Has the picture drawn anew for its present size, when it has grown much since it was enabled.</summary>
    /// <param name="atOnce">The next frame waits for it, so that a photo of the screen shows it sharp.</param>
    public void Sharpen(bool atOnce = false)
    {
        if (GetComponent<MeshRenderer>()?.SharedMaterial?.MainTexture is not VectorTexture texture) return;
        var scale = Transform.WorldScale;
        texture.Prepare(MathF.Max(MathF.Abs(scale.x), MathF.Abs(scale.y)));
        if (atOnce) texture.ShowDrawing();
    }

    /// <summary>The picture whose file this one uses: itself or an ancestor.</summary>
    private Picture Namer
    {
        get
        {
            if (File != "" || Part == "") return this;
            for (var t = Transform.Parent; t != null; t = t.Parent)
                if (t.GetComponent<Picture>() is { File: not "" } above) return above;
            return this;
        }
    }

    private string Source => Namer.File;

    /// <summary>The file that it shows, or shows a part of.</summary>
    public PictureFile? Drawing
    {
        get
        {
            var namer = Namer;
            if (namer.File == "") return null;
            // Code may have set another path since the file was read.
            if (namer.written is { } known && known.Path.Equals(namer.File, StringComparison.OrdinalIgnoreCase)) return known;
            return Assets.Load<PictureFile>(namer.File);
        }
    }

    public PicturePart? Content => Drawing?.Part(Part);

    private void Refresh()
    {
        var file = Source;
        var asked = $"{file}|{Part}|{Wrap}|{Material?.Id}";
        if (file == "" || asked == shown) return;
        shown = asked;
        if (Content is not { } content)
        {
            TellMissing(file);
            return;
        }
        // All who show this part share its texture, so one that does not repeat leaves the setting to the others.
        if (Wrap == TextureWrap.Repeat) content.Texture.Wrap = Wrap;
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = content.Mesh;
        SceneObject.GetOrAddComponent<MeshRenderer>().SharedMaterial = Material ? content.Dress(Material) : content.Material;
        if (Part != "") Transform.Rest = Place(content, file);
        if (IsActiveAndEnabled) Sharpen();
        if (File != "") RefreshPartsBelow();
    }

    /// <summary>Parts that name no file may take theirs from here.</summary>
    private void RefreshPartsBelow()
    {
        foreach (var below in SceneObject.GetComponentsInChildren<Picture>(includeInactive: true))
            if (below.File == "") below.Refresh();
    }

    private void TellMissing(string file)
    {
        // What is wrong with a broken file has been reported already.
        if (Drawing == null && Assets.IsBroken(file)) return;
        var missing = Part == "" ? "picture" : $"part \"{Part}\" in the picture";
        EngineConsole.Error($"There is no {missing} \"{file}\"", this);
    }

    /// <summary>The way to the part's pivot from that of the nearest part above it; without one, from the middle of the file.</summary>
    private Vector3 Place(PicturePart content, string file)
    {
        var from = Drawing!.Whole.Box.Center;
        for (var t = Transform.Parent; t != null; t = t.Parent)
        {
            if (t.GetComponent<Picture>() is not { Part: not "", Content: { } outer } other) continue;
            if (!other.Source.Equals(file, StringComparison.OrdinalIgnoreCase)) continue;
            from = outer.Pivot;
            break;
        }
        // A file counts downwards, the world upwards.
        return new(content.Pivot.x - from.x, from.y - content.Pivot.y);
    }
}
