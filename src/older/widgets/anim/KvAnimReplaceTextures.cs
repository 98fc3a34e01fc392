using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Shows one of several textures in place of the renderer's own texture. Clips choose the texture by animating
/// <see cref="activeTextureIndex"/>, or by an event on the bus.
/// </summary>
public sealed class KvAnimReplaceTextures : Script, IKeepsAsset
{
    private const int Own = -1;

    /// <summary>
    /// Only the whole part of this number counts. If <see cref="textures"/> has no such index, the renderer shows its own texture.
    /// </summary>
    public float activeTextureIndex = Own;
    public Texture?[] textures = [];

    // An object may be copied while another texture shows. The copy needs the next four values to find its own texture again.
    [Authored] private Texture? origTexture;

    /// <summary>
    /// True while the renderer shows its own texture. This is so for the index Own, and for all other indices that <see cref="textures"/>
    /// does not have.
    /// </summary>
    [Authored] private bool showsOwn = true;

    /// <summary>Whether the renderer was enabled before its own texture was replaced.</summary>
    [Authored] private bool rendererWasOn = true;

    /// <summary>The index of the texture that shows now.</summary>
    [Authored] private int cachedActiveIndex = Own;

    /// <summary>The index of the texture that showed when this component was disabled.</summary>
    private int restoreActiveIndex = Own;

    /// <summary>
    /// True while another component shows the textures in place of this one. A script that enables all components of the object also
    /// enables this one, which must then replace nothing.
    /// </summary>
    [NotCopied] public bool IsTakenOver { get; set; }

    /// <summary>While another texture shows, no renderer shows the own one.</summary>
    EngineObject? IKeepsAsset.KeptAsset => showsOwn ? null : origTexture;

    public bool ReplaceTexture(int index)
    {
        if (!Enabled) return false;
        activeTextureIndex = index;
        return _ReplaceTexture(index);
    }

    /// <summary>
    /// Shows the texture for this frame only, because <see cref="activeTextureIndex"/> decides in each frame anew. The result is false when
    /// nothing changes.
    /// </summary>
    public bool _ReplaceTexture(int index) => Enabled && Show(index);

    /// <summary>The event reaches all components of this kind, so events for other objects are ignored here.</summary>
    public void AE_ReplaceTexture(int index, SceneObject target)
    {
        if (target == SceneObject) ReplaceTexture(index);
    }

    public void _ResetTexture()
    {
        if (origTexture && GetComponent<Renderer>()?.Material is { } material) material.MainTexture = origTexture;
    }

    protected override void OnWake()
    {
        if (showsOwn) origTexture = GetComponent<Renderer>()?.Material?.MainTexture;
    }

    protected override void OnEnable()
    {
        // Without this, the renderer's own texture would show until the next update.
        if (origTexture && restoreActiveIndex != Own) Show(restoreActiveIndex);
        Messenger.Subscribe<int, SceneObject>(KvAnimEventDecorator.ReplaceTextureEvent, AE_ReplaceTexture);
    }

    protected override void OnStart() => FollowIndex();

    protected override void OnUpdate() => FollowIndex();

    protected override void OnDisable()
    {
        // If the renderer had no texture of its own, there is nothing to restore, and the replacement stays.
        if (origTexture)
        {
            restoreActiveIndex = cachedActiveIndex;
            Show(Own);
        }
        Messenger.Unsubscribe<int, SceneObject>(KvAnimEventDecorator.ReplaceTextureEvent, AE_ReplaceTexture);
    }

    private void FollowIndex() => Show((int)activeTextureIndex);

    private bool Show(int index)
    {
        if (index == cachedActiveIndex) return false;
        if (IsTakenOver && index != Own) return false;
        cachedActiveIndex = index;
        if (GetComponent<Renderer>() is not { } renderer) return false;
        if (renderer.Material is not { } material)
        {
            EngineConsole.Error($"{Name} ReplaceTexture say: internal error: not access to material!".WithTime());
            return false;
        }
        if (index < 0 || index >= textures.Length)
        {
            _ResetTexture();
            if (!showsOwn) renderer.Enabled = rendererWasOn;
            showsOwn = true;
            return true;
        }
        // A renderer that was off is switched on for the replacement, and off again when its own texture comes back.
        if (showsOwn)
        {
            showsOwn = false;
            rendererWasOn = renderer.Enabled;
        }
        renderer.Enabled = true;
        // If the entry is empty, the present texture stays.
        if (textures[index] is { Alive: true } texture) material.MainTexture = texture;
        return true;
    }
}
