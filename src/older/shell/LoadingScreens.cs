using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class LoadingScreenByApp : SerializableDictionaryBase<StartScreenCategory, SceneObject>;

/// <summary>What is shown while the app of a category loads.</summary>
public sealed class LoadingScreensData : DataAsset
{
    public LoadingScreenByApp LoadingScreenByApp = [];

    public SceneObject? GetScreen(StartScreenCategory category) => LoadingScreenByApp.GetValueOrDefault(category);
}

public sealed class LoadingScreenInstantiater(LoadingScreensData data)
{
    private const float InFrontOfCamera = 5;

    public SceneObject InstantiateScreen(StartScreenCategory category)
    {
        var template = data.GetScreen(category) ?? throw new ArgumentException($"{category} has no loading screen");
        var screen = SceneObject.Clone(template);
        var depth = Camera.Main ? Camera.Main.Transform.Position.z : 0;
        screen.Transform.SetWorldZ(depth + InFrontOfCamera);
        return screen;
    }
}
