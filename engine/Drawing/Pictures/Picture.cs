namespace Kelvo.Engine;

/// <summary>
/// Shows an SVG or PNG file, or one part of it, through the mesh filter and the mesh renderer of its object. Code may change both
/// afterwards. One file unit is one world unit. A part stands at its place in the file, measured from the nearest ancestor that shows a
/// part of the same file.
/// </summary>
[Needs(typeof(MeshFilter)), Needs(typeof(MeshRenderer))]
public sealed class Picture : Component, IAuthored, IStoreHooks
{
    /// <summary>Replaces the usual material. A material without a texture is shown with the picture's texture.</summary>
    public Material? Material;
    public TextureWrap Wrap;

    // The file, part, wrap and material that Refresh applied last. While they stay the same, Refresh does nothing, so that the mesh filter
    // and the mesh renderer keep what code has changed on them. [Authored] copies this field too, so that a copied picture keeps these
    // changes.
    [Authored] private string shown = "";

    // A scene in a bundle can name a picture of that bundle, so the file is loaded from there while the scene is read.
    [Authored] private PictureFile? loaded;
    [Authored] private string file = "", part = "";

    /// <summary>The path below the resources. When it is empty, Part belongs to the file of the nearest picture above.</summary>
    public string File
    {
        get => file;
        set
        {
            file = value;
            // A graph that changes both sets first the file and then the part, so in between the part may be one of the old file.
            var awaitsPart = part != "" && Content == null;
            if (Woken && !awaitsPart) Refresh();
        }
    }

    /// <summary>The id of a group in the file. When it is empty, the whole file is shown.</summary>
    public string Part
    {
        get => part;
        set
        {
            part = value;
            if (Woken) Refresh();
        }
    }

    /// <summary>The width and height of the shown file or part, in file units.</summary>
    public Vector2 Size => Content?.Box.Size ?? Vector2.Zero;

    public void Show(string file, string part = "")
    {
        this.file = file;
        this.part = part;
        Refresh();
    }

    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        reader.FillFields(this, node);
        if (node["file"] is { Text: { } path } named) loaded = named.Source.Load(path, typeof(PictureFile)) as PictureFile;
    }

    void IStoreHooks.BeforeStoring() { }
    void IStoreHooks.AfterLoading() => Refresh();

    protected override void OnWake() => Refresh();

    protected override void OnEnable() => Sharpen();

    /// <summary>Has the picture drawn anew if its object has grown much since the last drawing.</summary>
    /// <param name="atOnce">The next frame waits for the new drawing, so that a photo of the screen shows a sharp picture.</param>
    public void Sharpen(bool atOnce = false)
    {
        if (GetComponent<MeshRenderer>()?.SharedMaterial?.MainTexture is not VectorTexture texture) return;
        var scale = Transform.WorldScale;
        texture.Prepare(MathF.Max(MathF.Abs(scale.x), MathF.Abs(scale.y)));
        if (atOnce) texture.ShowDrawing();
    }

    /// <summary>The picture that names the shown file: this picture, or an ancestor when this picture names only a part.</summary>
    private Picture FileOwner
    {
        get
        {
            if (File != "" || Part == "") return this;
            for (var t = Transform.Parent; t != null; t = t.Parent)
                if (t.GetComponent<Picture>() is { File: not "" } above) return above;
            return this;
        }
    }

    private string ShownFile => FileOwner.File;

    /// <summary>The file that is shown, or to which the shown part belongs.</summary>
    public PictureFile? Drawing
    {
        get
        {
            var owner = FileOwner;
            if (owner.File == "") return null;
            // Code may have set another file since the scene was read.
            var isCurrent = owner.loaded?.Path.Equals(owner.File, StringComparison.OrdinalIgnoreCase) == true;
            return isCurrent ? owner.loaded : Assets.Load<PictureFile>(owner.File);
        }
    }

    public PicturePart? Content => Drawing?.Part(Part);

    private void Refresh()
    {
        var file = ShownFile;
        var asked = $"{file}|{Part}|{Wrap}|{Material?.Id}";
        if (file == "" || asked == shown) return;
        shown = asked;
        if (Content is not { } content)
        {
            TellMissing(file);
            return;
        }
        // All pictures of this part share one texture. Clamp is not set here, so that it never undoes the Repeat of another picture.
        if (Wrap == TextureWrap.Repeat) content.Texture.Wrap = Wrap;
        // A new picture has both components, but code may have removed them since.
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = content.Mesh;
        SceneObject.GetOrAddComponent<MeshRenderer>().SharedMaterial = Material ? content.Dress(Material) : content.Material;
        if (Part != "") Transform.Rest = Place(content, file);
        if (IsActiveAndEnabled) Sharpen();
        if (File != "") RefreshPartsBelow();
    }

    /// <summary>Pictures below that name no file may show parts of this picture's file.</summary>
    private void RefreshPartsBelow()
    {
        foreach (var below in SceneObject.GetComponentsInChildren<Picture>(includeInactive: true))
            if (below.File == "") below.Refresh();
    }

    private void TellMissing(string file)
    {
        // A broken file was reported when it was loaded.
        if (Drawing == null && Assets.IsBroken(file)) return;
        var missing = Part == "" ? "picture" : $"part \"{Part}\" in the picture";
        EngineConsole.Error($"There is no {missing} \"{file}\"", this);
    }

    /// <summary>
    /// Returns where the part's pivot lies, measured from the pivot of the nearest ancestor that shows a part of the same file. Without
    /// such an ancestor it is measured from the middle of the file.
    /// </summary>
    private Vector3 Place(PicturePart content, string file)
    {
        var from = Drawing!.Whole.Box.Center;
        for (var t = Transform.Parent; t != null; t = t.Parent)
        {
            if (t.GetComponent<Picture>() is not { Part: not "", Content: { } outer } other) continue;
            if (!other.ShownFile.Equals(file, StringComparison.OrdinalIgnoreCase)) continue;
            from = outer.Pivot;
            break;
        }
        // In a file y grows downwards, in the world upwards.
        return new(content.Pivot.x - from.x, from.y - content.Pivot.y);
    }
}
