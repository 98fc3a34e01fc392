using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Parents;

/// <summary>
/// Children often tap twice, and grown-ups double-click. When the first touch has opened or closed a view, this shield takes the second
/// touch, which would otherwise press whatever has appeared under the finger. The shield covers the screen for a moment.
/// </summary>
public sealed class SecondClickShield : Script
{
    private const float Seconds = 0.3f;
    private static readonly Vector3 OverEverything = new(12000, 12000, 0.01f);

    /// <summary>Code that reads the keys by itself must ask this before it presses something.</summary>
    public static bool IsRaised => Search.First<SecondClickShield>();

    public static void Raise()
    {
        if (Camera.Main is not { } camera) return;
        var shield = new SceneObject(nameof(SecondClickShield)) { Layer = TopCamera.Layer };
        shield.Transform.Position = camera.Transform.Position + Vector3.Forward;
        shield.AddComponent<BoxCollider>().Size = OverEverything;
        // This menu has no buttons, so the keys press nothing either.
        shield.AddComponent<InputMTMenu>().Priority = int.MaxValue;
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
