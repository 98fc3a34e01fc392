using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

public enum FlowDirection { None, Backward, Forward }

public sealed class FSMSceneObjectBridge
{
    public SceneObject? fsmOwner;
    public string fsmName = "FSM";
}

/// <summary>Hears the marks named "out_…" of all chains of one older edition while it is enabled.</summary>
public abstract class FlowListener<TMark> : Script where TMark : PipeMark
{
    private const string Key = "PipeSystem_ProgressEvent", Prefix = "out_";

    /// <summary>Only the mark "out_" + the own object's name counts.</summary>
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
}

/// <summary>A listener that retires after its first reaction, unless told otherwise.</summary>
public abstract class OneTimeListener<TMark> : FlowListener<TMark> where TMark : PipeMark
{
    [Authored] private bool _autoDisable = true, _autoDestroy, _fsmAutoEnable;

    public bool autoDisable
    {
        get => _autoDisable;
        set
        {
            if (value != _autoDisable) SetFlags(value, _autoDestroy && !value);
        }
    }

    public bool autoDestroy
    {
        get => _autoDestroy;
        set
        {
            if (value != _autoDestroy || _fsmAutoEnable) SetFlags(_autoDisable && !value, value);
        }
    }

    /// <summary>While set, the other two stay off.</summary>
    public bool fsmAutoEnable
    {
        get => _fsmAutoEnable;
        set
        {
            if (value == _fsmAutoEnable) return;
            _fsmAutoEnable = value;
            SetFlags(_autoDisable, _autoDestroy);
        }
    }

    protected void Retire()
    {
        if (_autoDisable) Enabled = false;
        else if (_autoDestroy) Destroy(this);
    }

    private void SetFlags(bool disable, bool destroy)
    {
        _autoDisable = disable && !_fsmAutoEnable;
        _autoDestroy = destroy && !_fsmAutoEnable;
    }
}
