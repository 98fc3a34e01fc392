using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Handles the back key in a game. The objects that are open decide which state machine gets which event.</summary>
public sealed class QZ_AndroidBackButtonEvent : Script
{
    private const string Pause = "JollyDishes/Pause", BackEsc = "JollyDishes/BackEsc";

    public SceneObject? go;

    private static bool Blocked =>
        Globals.Get<bool>(ScreenLock.FreezeFlag) || Search.Find("parentalGateUIView(Clone)") || Search.Find("CPUIViewControl")
        || AppState.instance.isShowUIView;

    protected override void OnUpdate()
    {
        if (!Input.KeyReleased(Keys.Escape) || Blocked) return;
        if (Found("RATE_US_START")) StateMachine.Send(go!.FindChild("CLOSE"), "OK");
        else if (Found("TRANSFER_FORM")) StateMachine.Send(go, "JollyDishes/CloseCross");
        else if (Found("closeButton")) StateMachine.Send(SceneObject, Pause);
        else if (Found("back"))
        {
            // Further presses of the key are ignored until the game's graph clears this flag.
            Globals.Set(ScreenLock.FreezeFlag, true);
            // Graphs may wait for either event.
            StateMachine.Send(go, Pause);
            StateMachine.Send(go, BackEsc);
        }
        else StateMachine.Send(SceneObject, BackEsc);
    }

    /// <summary>Searches an object by its name and stores it in <see cref="go"/>.</summary>
    private bool Found(string name)
    {
        go = Search.Find(name);
        return go;
    }
}

/// <summary>
/// Handles the back key in the start scene and on the map. The first open form gets the event to close. If no form is open, another state
/// machine gets the event instead. The action never finishes.
/// </summary>
public sealed class QV_SystemBackButton : MachineAction
{
    internal const string CloseForm = "Omnix/SystemCloseForm";

    public List<string> StartSceneObjectNames = [], MapSceneObjectNames = [];
    public SceneObject? go;

    /// <summary>The camera's first child holds the open views.</summary>
    private static bool ViewIsOpen => FirstChild(Camera.Main?.SceneObject)?.Transform.ChildCount > 0;

    public override void Update()
    {
        if (!Input.KeyReleased(Keys.Escape)) return;
        go = null;
        if (ActiveScene.Name == "START")
        {
            if (CloseFirstOf(StartSceneObjectNames)) return;
            // In start scenes the owner has several state machines, and the third listens to the back key.
            var thirdMachine = Owner.GetComponents<StateMachine>().ElementAtOrDefault(2);
            thirdMachine?.RaiseEvent(CloseForm);
            return;
        }
        if (ActiveScene.Name == "MAP")
        {
            // An open view on the map closes itself.
            if (ViewIsOpen) return;
            if (CloseFirstOf(MapSceneObjectNames)) return;
        }
        var appMachineHolder = FirstChild(Globals.Get<SceneObject?>("Omnix/MigrationObject"));
        StateMachine.Send(appMachineHolder, CloseForm);
    }

    private bool CloseFirstOf(List<string> names)
    {
        go = names.Select(Search.Find).FirstOrDefault(form => form);
        StateMachine.Send(go?.FindChild("CLOSE"), CloseForm);
        return go;
    }

    private static SceneObject? FirstChild(SceneObject? parent) =>
        parent && parent.Transform.ChildCount > 0 ? parent.Transform.GetChild(0).SceneObject : null;
}

/// <summary>Sends an event to every state machine when the back key is released.</summary>
public sealed class Omnix_CheckEscapeBtnPres : Script
{
    /// <summary>These three have no effect.</summary>
    public StateMachine? fsm;
    public string? escEvent;
    public EventTarget? eventTarget;

    protected override void OnUpdate()
    {
        if (Input.KeyReleased(Keys.Escape)) StateMachine.Broadcast(QV_SystemBackButton.CloseForm);
    }
}

/// <summary>Finishes when the back key is released.</summary>
public sealed class OmnixCheckEventEscape : MachineAction
{
    public override void Update()
    {
        if (Input.KeyReleased(Keys.Escape)) Finish();
    }
}
