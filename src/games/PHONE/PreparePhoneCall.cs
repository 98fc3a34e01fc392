using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Prepares a call for its scenery. Stores how long the call lasts, which depends on the name of the scenery. In the dungeon, the calling
/// food is also dimmed a little.
/// </summary>
[AlsoNamed("PreparePhoneCall")]
public sealed class QY_PHONE_SET_TIME_FOR_NAME : InstantAction
{
    private static readonly Color DungeonLight = new(0.82f, 0.8f, 0.92f);

    public OwnerVar sceneObject = new();
    public Var<SceneObject?> food = new();
    public Var<float> timeResukt = new();

    protected override void Work()
    {
        timeResukt.Value = sceneObject.Value?.Name switch
        {
            "Pers_Mask" => 23,
            "Trampoline" or "DUNGEON_BG" => 9,
            "Parachute" => 9.5f,
            "Space" => 10,
            "Birthday" => 11,
            _ => timeResukt.Value,
        };
        if (sceneObject.Value?.Name == "DUNGEON_BG") Looks.Tint(food.Value, DungeonLight);
    }
}
