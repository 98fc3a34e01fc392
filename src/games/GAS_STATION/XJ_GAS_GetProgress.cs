using Kelvo.Engine;
using Kelvo.ToolKit.Pipes;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows on a bar how full the letter is. Sparks fly at the front of the fuel while the fuel advances.</summary>
[AlsoNamed("ShowFuelProgress")]
public sealed class XJ_GAS_GetProgress : MachineAction
{
    /// <summary>The seconds that the action waits until all chains have started and measured their length.</summary>
    private const float Settling = 0.5f;

    public Var<SceneObject?> sceneObject = new();

    /// <summary>In spite of its name, this variable receives the percentage that is full.</summary>
    public Var<float> TotalLenght = new();

    /// <summary>The x scale of the bar when the letter is full.</summary>
    public Var<float> fullScaleProgressBar = 1f;
    public Var<SceneObject?> greenProgressBar = new(), partical = new();

    private JD4_PipeSystem[] chains = [];
    private Particles? sparks;
    private int lastChain;
    private float lastProgress, time;

    public override void Enter()
    {
        greenProgressBar.Value?.GetComponentsInChildren<Particles>().FirstOrDefault()?.Play();
        sparks = partical.Value?.GetComponent<Particles>();
        sparks?.Stop();
        chains = JD4_PipeSystem.OnChildrenOf(sceneObject.Value);
        lastChain = -1;
        time = 0;
        TotalLenght.Value = 0;
        if (chains.Length == 0) Finish();
    }

    public override void Update()
    {
        time += Time.Delta;
        if (time < Settling) return;
        // Until the fuel flows, the sparks wait where it will begin.
        if (lastChain < 0) MoveSparksTo(chains[0]);
        var filled = 0f;
        var full = 0f;
        for (var i = 0; i < chains.Length; i++)
        {
            var chain = chains[i];
            filled += chain.PipeProgress;
            // The fuel's soft front runs a little past the end of a full chain. This extra way counts in both sums, so a full chain counts
            // as exactly full.
            full += MathF.Max(chain.TotalLength, chain.PipeProgress);
            if (chain.activated && chain.PipeProgress < chain.TotalLength) Follow(chain, i);
        }
        var share = full > 0 ? filled / full : 0;
        TotalLenght.Value = share * 100;
        greenProgressBar.Value?.Transform.LocalScale = new(share * fullScaleProgressBar.Value, 1, 1);
        // A stroke may be hidden until its turn comes. Its chain has no length before.
        var isFull = Array.TrueForAll(chains, static chain => chain.IsFull);
        if (!isFull) return;
        // The logs of older builds report a full letter with the same text.
        Log.Info("PIPE_FINISH_________________100");
        Finish();
    }

    public override void Exit()
    {
        if (sparks) sparks.Stop();
    }

    private void Follow(JD4_PipeSystem chain, int index)
    {
        if (!sparks) return;
        // The sparks pause when the fuel begins to fill another chain or flows back.
        if (index != lastChain || chain.PipeProgress < lastProgress) sparks.Stop();
        else if (chain.PipeProgress > lastProgress && !sparks.Playing)
        {
            Audio.PlaySound("GAMES/GAS_STATION/StarsInProgresBar");
            sparks.Play();
        }
        lastChain = index;
        lastProgress = chain.PipeProgress;
        MoveSparksTo(chain);
    }

    private void MoveSparksTo(JD4_PipeSystem chain)
    {
        if (!sparks) return;
        sparks.Transform.Position = chain.PointAtProgress(chain.PipeProgress) with { z = sparks.Transform.Position.z };
    }
}
