using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public enum JollyDishName { JD1 = 0, JD2 = 1, JD3 = 2 }

/// <summary>Copies its first child once for each scene of an edition, and then removes the first child.</summary>
public sealed class GamesContainer : Script
{
    public JollyDishName gamesGroup;

    protected override void OnStart()
    {
        var template = Transform.GetChild(0).SceneObject;
        for (var index = 0; index < Scenes.CountInBuild; index++)
        {
            if (!Scenes.PathOf(index).Contains(gamesGroup.ToString())) continue;
            var button = Clone(template, Transform);
            button.GetComponent<StartGame>()!.index = index;
        }
        Destroy(template);
    }
}

/// <summary>A button that is labelled with a scene of the build list and opens it.</summary>
public sealed class StartGame : Script
{
    /// <summary>An event in the scene file shrinks the pressed button by this factor. <see cref="MouseUp"/> undoes it.</summary>
    private const float PressedScale = 0.9f;

    public string scene = "";
    public int index;

    public void MouseUp()
    {
        Transform.LocalScale /= PressedScale;
        Scenes.Load(index);
    }

    protected override void OnStart()
    {
        scene = Scenes.PathOf(index);
        Name = Path.GetFileNameWithoutExtension(scene);
        if (GetComponentInChildren<IText>() is { } label) label.Text = Name;
    }
}
