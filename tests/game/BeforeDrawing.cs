using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>Belongs on a camera. Tests see the scene here as it is drawn, which can differ from how all other code finds it.</summary>
internal sealed class BeforeDrawing : Script
{
    public Action? Call { get; set; }

    protected override void OnBeforeRender(Camera camera) => Call?.Invoke();
}
