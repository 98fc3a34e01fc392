namespace Kelvo.Engine;

public enum ShadowMode { Off, On, TwoSided, ShadowsOnly }

/// <summary>Anything in the world that cameras draw: a mesh with materials and a world box.</summary>
public abstract class Renderer : Component, IOrdered
{
    private Material?[] materials = [null];

    /// <summary>Tells of each material whether it is this renderer's own copy.</summary>
    private bool[] own = [false];
    private MaterialValues? values;
    private Camera? onlyFor;

    /// <summary>The place in scene order; kept by <see cref="RendererList"/>.</summary>
    internal int Order { get; private set; }
    int IOrdered.Order { get => Order; set => Order = value; }

    /// <summary>The place in <see cref="RendererList"/>; −1 means that it is not there.</summary>
    internal int ListIndex = -1;

    /// <summary>The last drawing in which a camera saw it.</summary>
    internal int SeenIn = -1;

    /// <summary>The last camera pass that told its object that it is drawn.</summary>
    internal int ToldIn = -1;

    /// <summary>The canvas that it lies on, if any; kept by <see cref="RendererList"/>.</summary>
    internal Canvas? Canvas;

    /// <summary>Draws for this camera alone, whatever its mask says.</summary>
    internal Camera? OnlyFor { get => onlyFor ?? Canvas?.OverlayCamera; set => onlyFor = value; }

    /// <summary>The canvas's order counts for all that lies on it.</summary>
    internal int DrawnSortingOrder => Canvas is { } canvas ? SortingOrder + canvas.DrawnSortingOrder : SortingOrder;

    /// <summary>The assigned material itself.</summary>
    [Authored]
    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set => SetMaterial(0, value);
    }

    /// <summary>
    /// The material of this renderer alone. The first read copies the shared one, adds " (Instance)" to its name, and puts it in its place.
    /// </summary>
    [NotCopied]
    public Material? Material
    {
        get => materials.Length > 0 ? OwnMaterial(0) : null;
        set => SetMaterial(0, value);
    }

    /// <summary>One per sub-mesh; the array is copied in and out.</summary>
    [Authored]
    public Material?[] SharedMaterials
    {
        get => [.. materials];
        set
        {
            var before = materials;
            var owned = own;
            materials = [.. value];
            own = new bool[value.Length];
            // This renderer's own copies stay its own when they are assigned again.
            var slotsInBoth = Math.Min(before.Length, value.Length);
            for (var i = 0; i < slotsInBoth; i++) own[i] = owned[i] && ReferenceEquals(before[i], value[i]);
        }
    }

    [NotCopied]
    public Material?[] Materials
    {
        get
        {
            for (var i = 0; i < materials.Length; i++) OwnMaterial(i);
            return [.. materials];
        }
        set => SharedMaterials = value;
    }

    /// <summary>One slot without copying the array; null when there is no such slot.</summary>
    public Material? SharedMaterialAt(int slot) => (uint)slot < materials.Length ? materials[slot] : null;

    public int MaterialCount => materials.Length;

    /// <summary>The axis-aligned box in the world. It is up to date right after a move, also on inactive objects.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>This order counts before queue and depth; a higher one is drawn later.</summary>
    [Authored] public int SortingOrder { get; set; }

    /// <summary>This is true when some camera saw it in the last drawing.</summary>
    public bool IsVisible => SeenIn >= DrawingStep.Finished;

    // These four values are stored and have no effect.
    [Authored] public ShadowMode ShadowCasting { get; set; } = ShadowMode.On;
    [Authored] public bool ReceivesShadows { get; set; } = true;
    [Authored] public int LightProbes { get; set; }
    [Authored] public int ReflectionProbes { get; set; }

    /// <summary>Puts values over those of the material, for this renderer alone; they are copied. Null takes them away.</summary>
    public void SetValues(MaterialValues? over)
    {
        if (over == null || over.IsEmpty)
        {
            values?.Clear();
            return;
        }
        values ??= new();
        values.Clear();
        values.Add(over);
    }

    /// <summary>Replaces what <paramref name="into"/> holds by the present values.</summary>
    public void GetValues(MaterialValues into)
    {
        into.Clear();
        if (values != null) into.Add(values);
    }

    internal virtual MaterialValues? Values => values;
    internal ReadOnlySpan<Material?> MaterialSpan => materials;

    /// <summary>The mesh to draw now, or null.</summary>
    internal abstract Mesh? DrawnMesh { get; }

    /// <summary>Places the drawn mesh in the world.</summary>
    internal virtual ref readonly Matrix4 DrawnMatrix => ref Transform.LocalToWorld;

    /// <summary>Tells how it uses the shapes of sprite masks.</summary>
    internal virtual Stencil StencilUse => Stencil.Off;

    /// <summary>It is called once for each camera that sees it, before its mesh and values are read.</summary>
    internal virtual void Prepare(Camera camera) { }

    protected override void OnEnable() => RendererList.Add(this);
    protected override void OnDisable() => RendererList.Remove(this);

    private Material? OwnMaterial(int slot)
    {
        if (own[slot] || materials[slot] is not { Alive: true } source) return materials[slot];
        own[slot] = true;
        materials[slot] = new Material(source) { Name = source.Name + " (Instance)" };
        return materials[slot];
    }

    private void SetMaterial(int slot, Material? value)
    {
        if (materials.Length == 0)
        {
            materials = [null];
            own = [false];
        }
        if (ReferenceEquals(materials[slot], value)) return;
        materials[slot] = value;
        own[slot] = false;
    }
}
