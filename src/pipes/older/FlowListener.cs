using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Hears the marks of all chains of one older edition: those named after its own object, and those named "out_…".</summary>
public abstract partial class FlowListener<TMark> : Script where TMark : PipeMark
{
    private const string Key = "PipeSystem_ProgressEvent", Prefix = "out_";

    /// <summary>When it is set, a mark "out_…" counts only with the own object's name behind it.</summary>
    public bool isDirectlyListner;

    // Older scenes carry these; nothing reads them.
    public List<FSMSceneObjectBridge>? fsmSubscribers;
    public string prefixGlobalFsmEvent = "GL_PSF_", prefixFsmEvent = "PSF_";

    private bool listens;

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

    /// <summary>Does nothing, as <see cref="fsmSubscribers"/> is not read either.</summary>
    public void SendEventToSubscribers(string fsmEvent) { }

    protected virtual void DoDirectlyProgressEvent() { }
    protected virtual void DoOutProgressEvent(TMark evt) { }

    /// <summary>
    /// Both editions use one key for marks of different types, so subscribing throws while the other edition has a listener.
    /// This listener then has nothing to unsubscribe later.
    /// </summary>
    protected override void OnEnable()
    {
        Messenger.Subscribe<TMark>(Key, OnProgressEvent);
        listens = true;
    }

    protected override void OnDisable()
    {
        if (listens) Messenger.Unsubscribe<TMark>(Key, OnProgressEvent);
        listens = false;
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
