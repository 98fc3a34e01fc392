using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Layers that follow the strip, each at its own rate.</summary>
public sealed class ParallaxBackground : Script
{
    /// <summary>The layers' places by name, kept while games are played, so that the layers stay in step with the restored strip.</summary>
    private static readonly Dictionary<string, float> shiftValue = [];

    public SceneObject scrollerContainer = null!;
    public List<Layers> layers = [];

    private float[] shifts = [];

    static ParallaxBackground() => Statics.Begin(() =>
    {
        shiftValue.Clear();
        PressedBackButton = true;
    });

    /// <summary>In spite of its name, it tells of the home button. After that the next map measures its shifts anew.</summary>
    public static bool PressedBackButton { get; private set; }

    protected override void OnEnable() => NavigationButtonsManager.HomeButtonPressed += OnHomeButtonPressed;
    protected override void OnDisable() => NavigationButtonsManager.HomeButtonPressed -= OnHomeButtonPressed;

    protected override void OnStart()
    {
        foreach (var entry in layers)
        {
            var layer = entry.Layer;
            var isKept = !PressedBackButton && shiftValue.ContainsKey(layer.Name);
            if (!isKept) shiftValue[layer.Name] = scrollerContainer.GetPositionX() - layer.GetPositionX();
        }
        shifts = [.. layers.Select(entry => shiftValue[entry.Layer.Name])];
        PressedBackButton = false;
    }

    protected override void OnLateUpdate()
    {
        var x = scrollerContainer.GetPositionX();
        for (var i = 0; i < shifts.Length; i++) layers[i].Layer.SetPositionX(x * layers[i].ParallaxCoefficient - shifts[i]);
    }

    private static void OnHomeButtonPressed() => PressedBackButton = true;

    public sealed class Layers
    {
        public SceneObject Layer = null!;
        public float ParallaxCoefficient;
    }
}

/// <summary>Undoes what a game did to the 3D gravity.</summary>
public sealed class SetNormalGravity : Script
{
    protected override void OnWake() => Physics.BallisticGravity = new(0, -9.81f, 0);
}
