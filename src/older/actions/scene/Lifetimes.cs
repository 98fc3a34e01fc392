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
    /// <summary>The object that is kept.</summary>
    public static SceneObject? checkDuplication { get; private set; }

    static KeptOnce() => Statics.OnReset(() => checkDuplication = null);

    /// <summary>Whether a later object may exist beside the kept object.</summary>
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

/// <summary>
/// Keeps the first object across scene loads and destroys later objects. While the kept object has the name "ok", later objects live as
/// long as their own scene.
/// </summary>
public sealed class JD1_QZ_DontDestroyOnLoad : KeptOnce<JD1_QZ_DontDestroyOnLoad>
{
    protected override bool Tolerates(SceneObject kept) => kept.Name == "ok";
}

public sealed class JD2_QZ_DontDestroyOnLoad : KeptOnce<JD2_QZ_DontDestroyOnLoad>;

/// <summary>Does nothing.</summary>
public sealed class XQ_SetActiveArrayGO : Script;
