/*
 * Launches celebrations from a graph: one action draws a random start and goal around the main
 * camera, the other finds or adds the celebration component, fills in its settings and starts it.
 * The two actions share no state.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Picks a start below the screen, away from the previous one, and a goal above the screen.</summary>
public sealed class Omnix_FanfaresControl : InstantAction
{
    private const int MostDraws = 100;

    public Var<Vector3> resultPosition = new(), moveToPos = new();
    public Var<float> distsance = 0f;

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var (centre, half) = (camera.Transform.Position, camera.HalfView());
        // With a half-height of 5, the start lies 8.5 below the centre, which is 3.5 under the
        // lower edge.
        Vector3 Draw() => centre + new Vector3(Rng.Range(-half.x, half.x), -1.7f * half.y, Rng.Range(2f, 15f));

        var place = Draw();
        // The variable still holds the previous start here. After 100 draws the last one is kept
        // even if it is too close, so a large distance cannot loop forever.
        for (var draws = 1; draws < MostDraws && Vector3.Distance(place, resultPosition.Value) <= distsance.Value; draws++) place = Draw();
        resultPosition.Value = place;
        moveToPos.Value = new(place.x * Rng.Range(0.7f, 1.3f), centre.y + 1.2f * half.y, place.z);
    }
}

/// <summary>Sets up the celebration on an object and starts it; the celebration sends the event when it is over.</summary>
public sealed class Omnix_fanfares_controller_PM : InstantAction
{
    public Omnix_fanfares_Data? fanfaresOptions;
    public OwnerVar goHasFanContScript = new(), conteinerForFanfares = new();
    public Var<bool> createFanContScript = false, randomFanfares = false, waitEnd = false;
    public EventTarget goFsmFinishEvent = new();
    public string? finishEvent;

    /// <summary>
    /// If the target is the owner and no machine is named, the event goes to the machine that runs
    /// this action.
    /// </summary>
    private StateMachine? Listener => goFsmFinishEvent is { Object.IsOwner: true, Machine: null }
        ? Machine
        : StateMachine.On(goFsmFinishEvent.Object.IsOwner ? Owner : goFsmFinishEvent.Object.Value, goFsmFinishEvent.Machine);

    protected override void Work()
    {
        var fanCont = goHasFanContScript.Get<Omnix_fanfares_controller>();
        // A component that is already there is reused, so repeated runs do not add more.
        if (!fanCont && createFanContScript.Value) fanCont = goHasFanContScript.Value?.AddComponent<Omnix_fanfares_controller>();
        if (!fanCont)
        {
            Log.Warning("Don't have script \"Omnix_fanfares_controller\"");
            return;
        }
        if (fanfaresOptions) fanCont.fanfaresOptions = fanfaresOptions;
        if (!fanCont.fanfaresOptions) Log.Warning("The asset with the fanfare options is missing");
        // This only switches on: a flag that is already true on the component stays true when the
        // action's value is false.
        fanCont.waitEnd |= waitEnd.Value;
        fanCont.randomFanfares |= randomFanfares.Value;
        (fanCont.parent, fanCont.fsm, fanCont.eventName) = (conteinerForFanfares.Value?.Transform, Listener, finishEvent);
        fanCont.PlayFanfare();
    }
}
