using Kelvo.Engine;

namespace Kelvo.ToolKit;

/// <summary>One step of a sequence: a clip on an object, with a sound.</summary>
public sealed class AnimClipItemData
{
    public AudioClip? audioClip;
    public Clip? animClip;

    /// <summary>The object to animate.</summary>
    public SceneObject? animSource;
    public float speed = 1;
    public int repeat = 1;
    public float volume = 1;

    // These values are stored and have no effect.
    public bool playStart;
    public int playCounter = 1;
    public float timeTouch;
}
