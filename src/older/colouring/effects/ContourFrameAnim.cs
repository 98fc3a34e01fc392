using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Animates a painted picture. All frames except the child's own painting are tinted with the painting's average colour.</summary>
public sealed class ContourFrameAnim : Script, IKeepsAsset, IStoreHooks
{
    private const string ReplaceEvent = "AE_ReplaceTexture";

    public Renderer? rndr;
    public ContourDrawable? drawable;
    public KvAnimReplaceTextures? tex_replacer;

    // An object may be copied while it shows a frame. The copy needs the next four values to find the painting again.

    /// <summary>The look of the child's painting, and its texture. A frame replaces either the whole look or only the texture.</summary>
    [Authored] private Material? painting;
    [Authored] private Texture? paintingTexture;

    /// <summary>The number of the shown frame, or −1 for the child's painting.</summary>
    [Authored] public int current_frame { get; private set; } = -1;

    /// <summary>Tells a copy whether the original showed a frame.</summary>
    [Authored] private bool showedFrame;

    /// <summary>The material that shows the present frame, or null while the painting shows.</summary>
    private Material? frameLook;

    /// <summary>False if the child has painted anew since the last frame came. The renderer shows the painting then.</summary>
    private bool ShowsFrame => frameLook && rndr?.SharedMaterial == frameLook;

    /// <summary>While a frame shows, no renderer shows the painting.</summary>
    EngineObject? IKeepsAsset.KeptAsset => ShowsFrame ? painting : null;

    void IStoreHooks.BeforeStoring() => showedFrame = ShowsFrame;

    void IStoreHooks.AfterLoading()
    {
        // The renderer of a copy has a material of its own.
        if (showedFrame) frameLook = rndr?.SharedMaterial;
    }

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
        current_frame = index;
        // Without the new number in the replacer, the next update would show the old frame again.
        tex_replacer?.activeTextureIndex = index;
        if (!drawable || !rndr) return;

        if (HasFrame(drawable, index)) ShowFrame(rndr, drawable, index);
        else if (ShowsFrame) ShowPainting(rndr, drawable);
    }

    private bool HasFrame(ContourDrawable picture, int index) => picture.deriv_info.UseSource
        ? CollectionsUtils.SafeGet(tex_replacer?.textures, index)
        : CollectionsUtils.SafeGet(picture.deriv_info.DstFrames, index);

    private void ShowFrame(Renderer renderer, ContourDrawable picture, int index)
    {
        if (!ShowsFrame)
        {
            painting = renderer.SharedMaterial;
            paintingTexture = painting?.MainTexture;
        }
        if (picture.deriv_info.UseSource) renderer.Material?.MainTexture = tex_replacer!.textures[index];
        else renderer.SharedMaterial = picture.deriv_info.DstFrames[index];
        frameLook = RuntimeAssets.MarkGC(renderer.Material);
        // The picture's own texture may be one of the frames. It already has the right colours.
        var isOwnTexture = picture.deriv_info.UseSource && frameLook?.MainTexture == paintingTexture;
        ContourDrawable.Tint(frameLook, isOwnTexture ? Color.White : picture.FrameTint);
    }

    private void ShowPainting(Renderer renderer, ContourDrawable picture)
    {
        frameLook = null;
        if (picture.deriv_info.UseSource) renderer.Material?.MainTexture = paintingTexture;
        else renderer.SharedMaterial = painting;
        // While the child paints, the painting's material is hidden, and it appears at the end. A tint would replace it by a copy, which
        // would stay hidden.
        if (picture.IsLiving) return;
        ContourDrawable.Tint(RuntimeAssets.MarkGC(renderer.Material), Color.White);
    }
}
