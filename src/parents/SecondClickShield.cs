using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Parents;

/// <summary>
/// Grown-ups often double-click. When the first click has closed a view, this shield takes the second click, so that it does not press
/// what lies behind the view. The shield covers the screen for a moment and then disappears.
/// </summary>
public sealed class SecondClickShield : Script
{
    private const float Seconds = 0.3f;
    private static readonly Vector3 OverEverything = new(12000, 12000, 0.01f);

    /// <summary>Puts a shield in the place of a view.</summary>
    public static void Replace(SceneObject view)
    {
        var shield = new SceneObject(nameof(SecondClickShield));
        shield.Transform.Position = view.Transform.Position;
        shield.AddComponent<BoxCollider>().Size = OverEverything;
        shield.AddComponent<SecondClickShield>();
    }

    protected override void OnStart() => StartRoutine(Disappear());

    private IEnumerator Disappear()
    {
        // Game time may stand still while grown-ups are asked.
        yield return Wait.RealSeconds(Seconds);
        Destroy(SceneObject);
    }
}
