using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows one of several textures in place of the renderer's own: by an index that clips can animate, or on the bus event.</summary>
public sealed class KvAnimReplaceTextures : Script
{
    private const int Own = -1;

    /// <summary>Its whole part counts; outside the list the renderer's own texture shows.</summary>
    public float activeTextureIndex = Own;
    public Texture?[] textures = [];

    private Texture? _origTexture;
    private bool _firstReplace = true, _rendererEnabled = true;
    private int _cached_activeIndex = Own, _restore_activeIndex = Own;

    public bool ReplaceTexture(int index)
    {
        if (!Enabled) return false;
        activeTextureIndex = index;
        return _ReplaceTexture(index);
    }

    /// <summary>False when nothing changes.</summary>
    public bool _ReplaceTexture(int index) => Enabled && Show(index);

    /// <summary>The bus listener; other objects' textures are no concern.</summary>
    public void AE_ReplaceTexture(int index, SceneObject target)
    {
        if (target == SceneObject) ReplaceTexture(index);
    }

    public void _ResetTexture()
    {
        if (_origTexture && GetComponent<Renderer>()?.Material is { } material) material.MainTexture = _origTexture;
    }

    protected override void OnWake() => _origTexture = GetComponent<Renderer>()?.Material?.MainTexture;

    protected override void OnEnable()
    {
        if (_origTexture && _restore_activeIndex != Own) Show(_restore_activeIndex);
        Messenger.Subscribe<int, SceneObject>(KvAnimEventDecorator.ReplaceTextureEvent, AE_ReplaceTexture);
    }

    protected override void OnStart() => FollowIndex();

    protected override void OnUpdate() => FollowIndex();

    protected override void OnDisable()
    {
        if (_origTexture)
        {
            _restore_activeIndex = _cached_activeIndex;
            Show(Own);
        }
        Messenger.Unsubscribe<int, SceneObject>(KvAnimEventDecorator.ReplaceTextureEvent, AE_ReplaceTexture);
    }

    private void FollowIndex()
    {
        if ((int)activeTextureIndex != _cached_activeIndex) Show((int)activeTextureIndex);
    }

    private bool Show(int index)
    {
        if (index == _cached_activeIndex) return false;
        _cached_activeIndex = index;
        if (GetComponent<Renderer>() is not { Material: { } material } renderer) return false;
        if (index < 0 || index >= textures.Length)
        {
            _ResetTexture();
            if (!_firstReplace) renderer.Enabled = _rendererEnabled;
            _firstReplace = true;
            return true;
        }
        // A renderer that was off shows the replacement only.
        if (_firstReplace) (_firstReplace, _rendererEnabled) = (false, renderer.Enabled);
        renderer.Enabled = true;
        if (textures[index] is { Alive: true } texture) material.MainTexture = texture;
        return true;
    }
}
