using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells all machines "Off" when the app is paused, and "On" when it goes on.</summary>
[AlsoNamed("PauseTeller")]
public sealed class QY_TEF_AplicationPause : Script
{
    protected override void OnPause(bool paused) => StateMachine.Broadcast(paused ? "Off" : "On");
}

/// <summary>Keeps its shape however far the tongue, its parent, is stretched.</summary>
public sealed class TongueTip : Script
{
    protected override void OnLateUpdate()
    {
        var stretch = Transform.Parent?.LocalScale.y ?? 0;
        if (stretch > 0) Transform.LocalScale = new(1, 1 / stretch, 1);
    }
}

/// <summary>Tints the grey parts named "Skin…" below an object, little by little.</summary>
public sealed class ChangeSkin : TweenAction
{
    public Var<Color> color = Color.White;
    public float seconds = 0.6f;

    protected override IEnumerable<Tween> Begin(Transform thing) => thing.GetComponentsInChildren<MeshRenderer>(includeInactive: true)
        .Where(part => part.Name.StartsWith("Skin", StringComparison.Ordinal))
        .Select(part => part.Material!.ColorTo(color.Value, seconds).For(part));
}
