/*
 * On entering its state, reports the fanfare's end to MiniGameManager, then finishes immediately.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public sealed class MiniGameManagerFanfaresEndedAction : MachineAction
{
    public override void Enter()
    {
        MiniGameManager.OnFanfareFinish();
        Finish();
    }
}
