using Kelvo.Engine;
using JollyDishes;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Hides its hand and stops its machine when the preference "JD2/HelpHand" is 1. In spite of the preference's name, 1 means
/// "no hand".
/// </summary>
public sealed class JD2_HelpHandSwitcher : Script
{
    protected override void OnStart()
    {
        if (PlayerPrefs.GetInt("JD2/HelpHand") != 1) return;
        GetComponent<StateMachine>()?.Enabled = false;
        SceneObject.SetActive(false);
    }
}

/// <summary>Stops its hand's machine when the preference "Omnix/DisableHelpHand" is 1.</summary>
public sealed class JD3_HelpHandSwitcher : Script
{
    protected override void OnStart()
    {
        if (PlayerPrefs.GetInt("Omnix/DisableHelpHand") == 1) GetComponent<StateMachine>()?.Enabled = false;
    }
}

/// <summary>
/// Hides its object once, before the first frame is drawn. The other components of the object have started by then.
/// </summary>
public sealed class WJ_HandKiller : Script
{
    protected override void OnLateUpdate() => DestroyNow(this);
    protected override void OnDestroy() => SceneObject.SetActive(false);
}

/// <summary>Does nothing.</summary>
public sealed class QX_HelpHandValues : Script;
