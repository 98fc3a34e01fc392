using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

/// <summary>Hears the marks named "out_…" of all chains of one older edition while it is enabled.</summary>
public abstract partial class FlowListener<TMark> : Script where TMark : PipeMark
{
    private const string Key = "PipeSystem_ProgressEvent", Prefix = "out_";

    /// <summary>When it is set, only the mark "out_" + the own object's name counts.</summary>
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

    public void SendEventToSubscribers(string fsmEvent) { }

    protected virtual void DoDirectlyProgressEvent() { }
    protected virtual void DoOutProgressEvent(TMark evt) { }

    /// <summary>Both editions use one key, so the bus refuses a listener of one while the other has any.</summary>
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
