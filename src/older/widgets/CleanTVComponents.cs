using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Removes the menus for remote controls from a scene, unless the app runs on a television.</summary>
public class CleanTVComponents : Script
{
    /// <summary>Objects with this name are parts of the menus too.</summary>
    private const string MenuPartName = "OnIt";

    public bool cleanInAwake;

    public virtual void CleanComponents()
    {
        if (SysUtilsProxy.isTV) return;
        Remove<InputMTMenu>();
        Remove<InputMTButton>();
        Remove<ButtonSelectReaction>();
        Remove<ButtonToggleReaction>();
        SceneObject.ForComponentsInChildren<Transform>(t =>
        {
            if (t.Name == MenuPartName) Destroy(t.SceneObject);
        });
    }

    protected override void OnWake()
    {
        if (cleanInAwake) CleanComponents();
    }

    protected override void OnStart()
    {
        if (!cleanInAwake) CleanComponents();
    }

    private void Remove<T>() where T : Component => SceneObject.ForComponentsInChildren<T>(c => Destroy(c));
}
