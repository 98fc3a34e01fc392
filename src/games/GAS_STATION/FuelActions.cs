using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives the chosen fuel's look to the pump and the letter, and starts the flow in both.</summary>
[AlsoNamed("PumpFuel")]
public sealed class QY_GAS_CheckNameSymbol : InstantAction
{
    private const string Partition = "PARTITION";

    /// <summary>The index of the fuel that a letter gets if its symbol is unknown.</summary>
    private const int Cloud = 3;
    private static readonly string[] Fuels = ["bubbles", "rainbow", "fire", "cloud", "lightning", "notes"];

    public Var<string> nameSymbol = "";
    public Var<int> indexPipeSystem = 0;
    public Var<SceneObject?> pipeSystemParentName = new(), letterGo = new();

    /// <summary>The looks of the fuels. A fuel without a look is plain water.</summary>
    public WaterPArams[] waterArray = [];
    public Var<int> indexFuel = new();

    protected override void Work()
    {
        var index = Array.IndexOf(Fuels, nameSymbol.Value);
        if (index < 0) index = Cloud;
        indexFuel.Value = index;
        var fuel = waterArray.ElementAtOrDefault(index) ?? new();
        var pump = JD4_PipeSystem.OnChildrenOf(pipeSystemParentName.Value);
        if (pump.ElementAtOrDefault(indexPipeSystem.Value) is { } source)
        {
            fuel.ApplyTo(source);
            source.activated = true;
        }
        // The pump's last chain gets the fuel's look too. Its flow is started by the chain before it.
        if (pump.Length > 0) fuel.ApplyTo(pump[^1]);
        if (letterGo.Value is { } letter) Fill(letter, fuel);
    }

    private static void Fill(SceneObject letter, WaterPArams fuel)
    {
        var strokes = letter.ShownParts<JD4_PipeSystem>();
        foreach (var stroke in strokes) fuel.ApplyTo(stroke);
        // The other strokes start later, when the child taps their QY_GAS_Collider.
        strokes.FirstOrDefault()?.activated = true;
        ColourPartitions(letter, fuel);
    }

    private static void ColourPartitions(SceneObject letter, WaterPArams fuel)
    {
        // If no child of the letter is a partition, the partitions deeper in the letter keep their colour, for old scenes.
        var keepColour = !letter.Transform.Children.Any(child => child.Name.Contains(Partition));
        if (keepColour) return;
        // All partitions share one material, so it is enough to colour the first.
        var material = letter.FindChild(Partition)?.GetComponent<Renderer>()?.SharedMaterial;
        material?.SetFloat("_S", fuel.staturationValue);
        material?.SetFloat("_H", fuel.hueValue);
    }

    /// <summary>The look of one fuel.</summary>
    public sealed class WaterPArams
    {
        public float hueValue, staturationValue, value;
        public Color colorValue = Color.White;
        public float WaterTexScale = 165;
        public string pathTexture = "Graphics/anim_water";

        public void ApplyTo(JD4_PipeSystem chain)
        {
            chain.hueValue = hueValue;
            chain.saturationValue = staturationValue;
            chain.valueValue = value;
            chain.WaterColorTint = colorValue;
            chain.WaterTexPath = pathTexture;
            chain.WaterTexScale = WaterTexScale;
        }
    }
}

/// <summary>Switches the chains on an object and on its children on or off.</summary>
[AlsoNamed("SwitchPipes")]
public sealed class QY_GAS_PipeOff : InstantAction
{
    public Var<SceneObject?> pipeSystemParentName = new();
    public Var<bool> trigger = false;

    protected override void Work()
    {
        pipeSystemParentName.Value?.GetComponent<JD4_PipeSystem>()?.activated = trigger.Value;
        foreach (var chain in JD4_PipeSystem.OnChildrenOf(pipeSystemParentName.Value)) chain.activated = trigger.Value;
    }
}
