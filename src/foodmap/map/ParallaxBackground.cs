using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Moves the layers of the map's background when the map is scrolled. Each layer moves at its own rate.</summary>
public sealed class ParallaxBackground : Script
{
    /// <summary>
    /// The shift of each layer, by the layer's name. The shifts are kept while games are played. When the map opens again where the child
    /// left it, the layers are then at their old places too.
    /// </summary>
    private static readonly Dictionary<string, float> shiftValue = [];

    public SceneObject scrollerContainer = null!;
    public List<Layers> layers = [];

    private float[] shifts = [];

    static ParallaxBackground() => Statics.Begin(() =>
    {
        shiftValue.Clear();
        PressedBackButton = true;
    });

    /// <summary>
    /// In spite of its name, this is true after the home button was pressed. It is also true at the start of a run. If it is true, the next
    /// map measures the shifts of its layers again.
    /// </summary>
    public static bool PressedBackButton { get; private set; }

    protected override void OnEnable() => NavigationButtonsManager.HomeButtonPressed += OnHomeButtonPressed;
    protected override void OnDisable() => NavigationButtonsManager.HomeButtonPressed -= OnHomeButtonPressed;

    protected override void OnStart()
    {
        foreach (var entry in layers)
        {
            var layer = entry.Layer;
            var isKept = !PressedBackButton && shiftValue.ContainsKey(layer.Name);
            // Unlike in OnLateUpdate, the ParallaxCoefficient does not count here, for old scenes.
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

/// <summary>Sets the 3D gravity back to its normal value, since a game may have changed it.</summary>
public sealed class SetNormalGravity : Script
{
    protected override void OnWake() => Physics.BallisticGravity = new(0, -9.81f, 0);
}
