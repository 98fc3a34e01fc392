using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// Hears all marks of the type <typeparamref name="TMark"/>, and reacts to marks that have the name of the listener's object or begin with
/// "out_".
/// </summary>
public abstract partial class FlowListener<TMark> : Script where TMark : PipeMark
{
    private const string Key = "PipeSystem_ProgressEvent", Prefix = "out_";

    /// <summary>When this is on, the listener reacts to an "out_" mark only if the name of the listener's object follows.</summary>
    public bool isDirectlyListner;

    // These fields have no effect.
    public List<FSMSceneObjectBridge>? fsmSubscribers;
    public string prefixGlobalFsmEvent = "GL_PSF_", prefixFsmEvent = "PSF_";

    private bool isSubscribed;

    public void OnProgressEvent(TMark evt)
    {
        if (evt.name == Name)
        {
            Trace("PipeSystemFlowListner:OnProgressEvent: direct object");
            DoDirectlyProgressEvent();
        }
        else if (evt.name?.StartsWith(Prefix, StringComparison.Ordinal) == true)
        {
            Trace("PipeSystemFlowListner:OnProgressEvent:  other system event");
            if (!isDirectlyListner || evt.name[Prefix.Length..] == Name) DoOutProgressEvent(evt);
        }
    }

    /// <summary>Does nothing.</summary>
    public void SendEventToSubscribers(string fsmEvent) { }

    protected virtual void DoDirectlyProgressEvent() { }
    protected virtual void DoOutProgressEvent(TMark evt) { }

    protected override void OnEnable()
    {
        // Subscribe throws if there are listeners for another type of marks. Then there is nothing to unsubscribe in OnDisable.
        Messenger.Subscribe<TMark>(Key, OnProgressEvent);
        isSubscribed = true;
    }

    protected override void OnDisable()
    {
        if (isSubscribed) Messenger.Unsubscribe<TMark>(Key, OnProgressEvent);
        isSubscribed = false;
    }

    private static void Trace(string text)
    {
        if (Game.DebugBuild) EngineConsole.Log(text);
    }

    public enum FlowDirection { None, Backward, Forward }

    public sealed class FSMSceneObjectBridge
    {
        public SceneObject? fsmOwner;
        public string fsmName = "FSM";
    }
}
