using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Broadcasts events when its object is destroyed.</summary>
public sealed class ZJ_SendEventOnDestroy : Script
{
    public List<string> lstEvents = [];

    protected override void OnDestroy() => lstEvents.ForEach(StateMachine.Broadcast);
}

/// <summary>Keeps the first object of its class across scene loads and destroys later ones.</summary>
public abstract class KeptOnce<TSelf> : Script
{
    /// <summary>The object that is kept; a destroyed one counts as none.</summary>
    public static SceneObject? checkDuplication { get; private set; }

    static KeptOnce() => Statics.OnReset(() => checkDuplication = null);

    protected virtual bool Tolerates(SceneObject kept) => false;

    protected override void OnWake()
    {
        if (!checkDuplication)
        {
            checkDuplication = SceneObject;
            Scenes.Keep(SceneObject);
        }
        else if (!Tolerates(checkDuplication)) Destroy(SceneObject);
    }
}

/// <summary>Keeps one object across scene loads; while that one is called "ok", later ones stay in their own scene.</summary>
public sealed class JD1_QZ_DontDestroyOnLoad : KeptOnce<JD1_QZ_DontDestroyOnLoad>
{
    protected override bool Tolerates(SceneObject kept) => kept.Name == "ok";
}

public sealed class JD2_QZ_DontDestroyOnLoad : KeptOnce<JD2_QZ_DontDestroyOnLoad>;

/// <summary>A marker without behaviour.</summary>
public sealed class XQ_SetActiveArrayGO : Script;
