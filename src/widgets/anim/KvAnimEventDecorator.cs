using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Passes the events of clips on to the event bus.</summary>
public sealed class KvAnimEventDecorator : Script
{
    /// <summary>Carries the texture's index and the object that shows it.</summary>
    public const string ReplaceTextureEvent = "AE_ReplaceTexture";

    /// <summary>Carries the clip's event itself.</summary>
    public const string TransparentEffectEvent = "AE_TransparentEffect";

    public bool isTrace;

    /// <summary>The event's text names the object, this one or one below it; its int is the index.</summary>
    public void ReplaceTexture(ClipEvent call)
    {
        if (FindObject(call.Text, SceneObject) is { } target) Messenger.Dispatch(ReplaceTextureEvent, call.Int, target);
    }

    public void TransparentEffect(ClipEvent call)
    {
        if (isTrace)
            Debug.Log($"AE_TransparentEffect: object: {call.Text} alpha: {call.Float} framecount: {call.Int}".WithTime());
        Messenger.Dispatch(TransparentEffectEvent, call);
    }

    public static SceneObject? FindObject(string name, SceneObject from) => from.FindChild(name);
}
