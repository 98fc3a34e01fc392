using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Passes the events of clips on to the event bus.</summary>
public sealed class KvAnimEventDecorator : Script
{
    /// <summary>The listeners get the texture's index and the object that is to show the texture.</summary>
    public const string ReplaceTextureEvent = "AE_ReplaceTexture";

    /// <summary>The listeners get the <see cref="ClipEvent"/>.</summary>
    public const string TransparentEffectEvent = "AE_TransparentEffect";

    public bool isTrace;

    /// <summary>
    /// The Text of the clip event names the object that is to show the texture: this object or an object below it. The Int is the texture's
    /// index.
    /// </summary>
    public void ReplaceTexture(ClipEvent call)
    {
        if (FindObject(call.Text, SceneObject) is { } target) Messenger.Dispatch(ReplaceTextureEvent, call.Int, target);
    }

    public void TransparentEffect(ClipEvent call)
    {
        if (isTrace)
            EngineConsole.Log($"AE_TransparentEffect: object: {call.Text} alpha: {call.Float} framecount: {call.Int}".WithTime());
        Messenger.Dispatch(TransparentEffectEvent, call);
    }

    public static SceneObject? FindObject(string name, SceneObject from) => from.FindChild(name);
}
