namespace Kelvo.Engine;

public enum ShadowMode { Off, On, TwoSided, ShadowsOnly }

/// <summary>The base of all components that cameras draw. Each has a mesh, materials for it, and a box in the world.</summary>
public abstract class Renderer : Component, IOrdered
{
    private Material?[] materials = [null];

    /// <summary>Tells for each material whether it is a copy that the renderer has made for itself.</summary>
    private bool[] isOwnCopy = [false];
    private MaterialValues? values;
    private Camera? onlyFor;

    /// <summary>The number in scene order, which <see cref="RendererList"/> sets.</summary>
    internal int Order { get; private set; }
    int IOrdered.Order { get => Order; set => Order = value; }

    /// <summary>The index in <see cref="RendererList"/>, or −1 while the renderer is disabled.</summary>
    internal int ListIndex = -1;

    /// <summary>The number of the last drawing in which a camera saw the renderer.</summary>
    internal int SeenIn = -1;

    /// <summary>The canvas on which the renderer lies, or null. <see cref="RendererList"/> sets it.</summary>
    internal Canvas? Canvas;

    /// <summary>If this is not null, only this camera sees the renderer, whatever the camera's mask says.</summary>
    internal Camera? OnlyFor { get => onlyFor ?? Canvas?.OverlayCamera; set => onlyFor = value; }

    /// <summary>The sorting order of the renderer plus that of its canvas.</summary>
    internal int DrawnSortingOrder => Canvas is { } canvas ? SortingOrder + canvas.DrawnSortingOrder : SortingOrder;

    /// <summary>The assigned material itself. Other renderers may use the same material, and show every change of it.</summary>
    [Authored]
    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set => SetMaterial(0, value);
    }

    /// <summary>
    /// A material for this renderer alone. The first read copies the shared material, and from then on the renderer uses the copy. The
    /// name of the copy ends with " (Instance)".
    /// </summary>
    [NotCopied]
    public Material? Material
    {
        get => materials.Length > 0 ? OwnMaterial(0) : null;
        set => SetMaterial(0, value);
    }

    /// <summary>The materials for the sub-meshes. The array is copied, but the materials are not.</summary>
    [Authored]
    public Material?[] SharedMaterials
    {
        get => [.. materials];
        set
        {
            var before = materials;
            var wasOwnCopy = isOwnCopy;
            materials = [.. value];
            isOwnCopy = new bool[value.Length];
            // Code may read the renderer's own copies and assign them again. They are then still its own copies.
            var slotsInBoth = Math.Min(before.Length, value.Length);
            for (var i = 0; i < slotsInBoth; i++) isOwnCopy[i] = wasOwnCopy[i] && ReferenceEquals(before[i], value[i]);
        }
    }

    /// <summary>
    /// Lets a copied renderer make own copies of the same materials as its source. Otherwise, a change of the source would show on both.
    /// This property must stand below <see cref="SharedMaterials"/>, because properties are copied in the order of this file.
    /// </summary>
    [Authored]
    private bool[] OwnCopies
    {
        get => isOwnCopy;
        set
        {
            for (var i = 0; i < value.Length; i++)
                if (value[i]) OwnMaterial(i);
        }
    }

    /// <summary>The materials for this renderer alone. A read copies all that are still shared, like <see cref="Material"/>.</summary>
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

    /// <summary>Returns a single shared material without a copy of the array, or null when there is no such slot.</summary>
    public Material? SharedMaterialAt(int slot) => (uint)slot < materials.Length ? materials[slot] : null;

    public int MaterialCount => materials.Length;

    /// <summary>The box around the renderer in the world. It is up to date right after a move, even on an inactive object.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>
    /// Renderers with a lower sorting order are drawn first, whatever their depth. Materials with a queue of 5000 or more are an exception:
    /// they are drawn after all other materials, whatever the sorting order.
    /// </summary>
    public int SortingOrder { get; set; }

    /// <summary>Where the renderer may draw. With null it draws everywhere.</summary>
    [NotCopied]
    public DrawnPlace? Place { get; set; }

    /// <summary>This is true when a camera saw the renderer in the last complete drawing or in the present one.</summary>
    public bool IsVisible => SeenIn >= DrawingStep.Finished;

    // Code and files may set these four values, but they have no effect.
    public ShadowMode ShadowCasting { get; set; } = ShadowMode.On;
    public bool ReceivesShadows { get; set; } = true;
    public int LightProbes { get; set; }
    public int ReflectionProbes { get; set; }

    /// <summary>
    /// Copies values that replace those of the material, for this renderer alone. With null the material's own values count again.
    /// </summary>
    public void SetValues(MaterialValues? overrides)
    {
        if (overrides == null || overrides.IsEmpty)
        {
            values?.Clear();
            return;
        }
        values ??= new();
        values.Clear();
        values.Add(overrides);
    }

    /// <summary>Copies the values that <see cref="SetValues"/> has set.</summary>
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

    /// <summary>Tells whether the renderer is a mask, or is cut by masks.</summary>
    internal virtual Stencil StencilUse => Stencil.Off;

    /// <summary>Called for each camera that sees the renderer, before mesh and values are read.</summary>
    internal virtual void Prepare(Camera camera) { }

    protected override void OnEnable() => RendererList.Add(this);
    protected override void OnDisable() => RendererList.Remove(this);

    private Material? OwnMaterial(int slot)
    {
        if (isOwnCopy[slot] || materials[slot] is not { Alive: true } source) return materials[slot];
        isOwnCopy[slot] = true;
        materials[slot] = new Material(source) { Name = source.Name + " (Instance)" };
        return materials[slot];
    }

    private void SetMaterial(int slot, Material? value)
    {
        if (materials.Length == 0)
        {
            materials = [null];
            isOwnCopy = [false];
        }
        if (ReferenceEquals(materials[slot], value)) return;
        materials[slot] = value;
        isOwnCopy[slot] = false;
    }
}
