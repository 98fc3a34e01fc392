using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Animates a painted picture. All frames except the child's own painting are tinted with the painting's average colour.</summary>
public sealed class ContourFrameAnim : Script
{
    private const string ReplaceEvent = "AE_ReplaceTexture";

    public Renderer? rndr;
    public ContourDrawable? drawable;
    public KvAnimReplaceTextures? tex_replacer;

    /// <summary>The look of the child's painting. <see cref="Show"/> reads it before another frame replaces the painting.</summary>
    private Material? defaultMaterial;
    private Texture? defaultTexture;

    /// <summary>Frames that do not exist show the painting too.</summary>
    private bool showsPainting = true;

    /// <summary>The number of the shown frame, or −1 for the child's painting.</summary>
    public int current_frame { get; private set; } = -1;

    public void Init()
    {
        if (!rndr) rndr = GetComponent<Renderer>();
        if (!drawable) drawable = GetComponent<ContourDrawable>();
        if (!tex_replacer) tex_replacer = GetComponent<KvAnimReplaceTextures>();
        tex_replacer?.IsTakenOver = true;
    }

    public void ReplaceTexture(int index)
    {
        if (Enabled) Show(index);
    }

    public void AE_ReplaceTexture(int index, SceneObject obj)
    {
        if (obj == SceneObject) ReplaceTexture(index);
    }

    // Code may add the other components after this one, and so after the first OnEnable.
    protected override void OnStart() => Init();

    protected override void OnEnable()
    {
        Init();
        Messenger.Subscribe<int, SceneObject>(ReplaceEvent, AE_ReplaceTexture);
    }

    protected override void OnDisable()
    {
        Messenger.Unsubscribe<int, SceneObject>(ReplaceEvent, AE_ReplaceTexture);
        tex_replacer?.IsTakenOver = false;
        // When the whole object is deactivated or destroyed, Enabled stays true.
        var isOnlyThisSwitchedOff = !Enabled;
        // A component that is switched off alone leaves its present frame on show.
        if (isOnlyThisSwitchedOff) return;
        Show(-1);
    }

    protected override void OnUpdate()
    {
        if (!tex_replacer) return;

        // An animation clip writes the number of the due frame into the replacer. The replacer itself is switched off, because it would
        // show the unpainted frame.
        var index = (int)tex_replacer.activeTextureIndex;
        tex_replacer.Enabled = false;
        ReplaceTexture(index);
    }

    private void Show(int index)
    {
        if (index == current_frame) return;
        // The child may have changed the painting since the last animation.
        if (showsPainting) ForgetPainting();
        current_frame = index;
        // Without the new number in the replacer, the next update would show the old frame again.
        tex_replacer?.activeTextureIndex = index;
        if (!drawable || !rndr) return;

        // The material is copied, because the renderer frees its own material when it gets another.
        if (!defaultMaterial && rndr.SharedMaterial is { } shown) defaultMaterial = RuntimeAssets.MarkGC(new Material(shown));
        if (!defaultTexture) defaultTexture = defaultMaterial?.MainTexture;
        showsPainting = drawable.deriv_info.UseSource ? ShowTexture(rndr, index) : ShowMaterial(rndr, drawable, index);
        ContourDrawable.Tint(RuntimeAssets.MarkGC(rndr.Material), showsPainting ? Color.White : drawable.FrameTint);
    }

    private void ForgetPainting()
    {
        // The renderer shows a copy of this material.
        Destroy(defaultMaterial);
        defaultMaterial = null;
        defaultTexture = null;
    }

    private bool ShowTexture(Renderer renderer, int index)
    {
        var texture = CollectionsUtils.SafeGet(tex_replacer?.textures, index) ?? defaultTexture;
        renderer.Material?.MainTexture = texture;
        return texture == defaultTexture;
    }

    private bool ShowMaterial(Renderer renderer, ContourDrawable picture, int index)
    {
        var material = CollectionsUtils.SafeGet(picture.deriv_info.DstFrames, index) ?? defaultMaterial;
        renderer.SharedMaterial = material;
        return material == defaultMaterial;
    }
}
