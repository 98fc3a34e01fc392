using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>A tree of objects that are named after scenes: the way back from a scene leads to its parent.</summary>
internal static class SceneTree
{
    public static string Current => Scenes.Active?.Name ?? "";

    public static SceneObject? Node(SceneObject? root) => root?.Name == Current ? root : root?.FindChild(Current);

    /// <summary>The name of the parent scene, or null in the top scene and in scenes that the tree does not contain.</summary>
    public static string? WayBack(SceneObject? root)
    {
        var node = Node(root);
        return node == root ? null : node?.Transform.Parent?.Name;
    }
}

/// <summary>Grows under the finger, and acts when the finger is lifted on the button.</summary>
public abstract class PressedButton : Script
{
    public float bounceDelta = 1.05f;

    private Vector3 restingScale, pressedScale;
    private bool isPressed;

    protected abstract void Act();

    protected override void OnDisable() => EndPress();

    private void OnMouseDownMT()
    {
        if (isPressed) return;
        isPressed = true;
        restingScale = Transform.LocalScale;
        var grown = restingScale * bounceDelta;
        pressedScale = grown with { z = restingScale.z };
        Transform.LocalScale = pressedScale;
    }

    private void OnMouseExitMT() => EndPress();

    /// <summary>Called when the finger is lifted on the button, before OnMouseUpMT ends the press.</summary>
    private void OnMouseUpAsButtonMT()
    {
        // A finger that has left the button and come back does not press it any more.
        if (!isPressed) return;
        EndPress();
        Act();
    }

    private void OnMouseUpMT() => EndPress();

    private void EndPress()
    {
        if (!isPressed) return;
        isPressed = false;
        // A clip that lets the button grow in, or a resized window, may have given it another size since the press. That size stays.
        if (Transform.LocalScale == pressedScale) Transform.LocalScale = restingScale;
    }
}

public sealed class WJ_BackButton : PressedButton
{
    public SceneObject? root;

    protected override void Act()
    {
        if (SceneTree.WayBack(root) is not { } scene) return;
        Time.Scale = 1;
        StateMachine.Broadcast("JD2/StartLoadScene");
        Scenes.Load(scene);
    }
}

public sealed class WJ_RepeatButton : PressedButton
{
    protected override void Act()
    {
        Time.Scale = 1;
        Scenes.Load(SceneTree.Current);
    }
}

public sealed class WJ_SettingsButton : PressedButton
{
    public SceneObject? GUIContainer;
    public string SettingsTemplatePath = "", ClickSound = "";

    protected override void Act()
    {
        Audio.PlaySound(ClickSound, Globals.Get("JollyDishes/SystemVolume", undeclared: 1f));
        if (Assets.Load<SceneObject>(SettingsTemplatePath) is not { } template) return;
        var view = Clone(template, GUIContainer?.Transform);
        view.Name = template.Name;
        view.Transform.LocalPosition = Vector3.Zero;
    }
}

/// <summary>Tells which event closes its view when the back key is released.</summary>
public sealed class WJ_GUIObjectSetting : Script
{
    public SceneObject? closeGUIObject;
    public string closeGUIEvent = "";
}

/// <summary>
/// Handles the back key. The key closes the first open view. If no view is open, the parent scene is loaded, and the top scene quits the
/// game.
/// </summary>
public sealed class WJ_EscapeButton : Script
{
    public SceneObject? GUIContainer, root;

    /// <summary>True if a view was open when the key went down. Such a view may close by itself before this component's turn.</summary>
    private bool isMeantForView;

    protected override void OnStart()
    {
        // iOS devices have no back key.
        if (Device.Platform == "ios") Destroy(this);
    }

    protected override void OnUpdate()
    {
        if (Input.KeyPressed(Keys.Escape)) isMeantForView = AppState.instance.isShowUIView;
        if (!Input.KeyReleased(Keys.Escape) || AppState.instance.isShowCrossPromotion) return;
        if (GUIContainer && GUIContainer.Transform.ChildCount > 0)
        {
            // A view without a WJ_GUIObjectSetting stays open.
            if (GUIContainer.Transform.GetChild(0).GetComponent<WJ_GUIObjectSetting>() is { } view)
                StateMachine.Send(view.closeGUIObject, view.closeGUIEvent);
        }
        else if (isMeantForView) return;
        else if (root?.Name == SceneTree.Current) Game.Quit();
        // Unlike the back button, the key does not reset the game time and sends no event.
        else if (SceneTree.WayBack(root) is { } scene) Scenes.Load(scene);
    }
}

/// <summary>The buttons of a scene. Their objects have the same names.</summary>
public enum ButtonsNames { backButton = 0, repeatButton = 1, settingsButton = 2, infoButton = 3 }

/// <summary>Lists the buttons of a scene. The component sits on the scene's node in the scene tree.</summary>
public sealed class WJ_SceneSetting : Script
{
    public ButtonsNames[] buttons = [];
}

/// <summary>Shows the buttons that the active scene asks for.</summary>
public sealed class WJ_ButtonsManager : Script
{
    public SceneObject? buttons, root;

    protected override void OnEnable()
    {
        Scenes.Loaded += OnLoaded;
        Switch();
    }

    protected override void OnDisable() => Scenes.Loaded -= OnLoaded;

    private void OnLoaded(Scene scene, LoadMode mode) => Switch();

    private void Switch()
    {
        if (!buttons || SceneTree.Node(root)?.GetComponent<WJ_SceneSetting>() is not { } wanted) return;
        foreach (var button in buttons.Transform.Children) button.SceneObject.SetActive(false);
        foreach (var name in wanted.buttons) buttons.FindChild(name.ToString())?.SetActive(true);
    }
}

public sealed class BackButtonReaction : Script
{
    public string mapScene = "";

    private void OnMouseUpAsButtonMT() => Scenes.Load(mapScene);
}

public sealed class ReloadButtonReaction : Script
{
    private void OnMouseUpAsButtonMT() => Scenes.Load(SceneTree.Current);
}

/// <summary>In spite of the name, the button loads the app's first scene and not the current one.</summary>
public sealed class ResetLevelButton : Script
{
    public void ResetLEvel() => Scenes.Load(0);
}
