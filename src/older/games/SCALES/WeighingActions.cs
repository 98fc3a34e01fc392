using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Silences the spoken numbers 1 to 5, except the one that the owner is named after.</summary>
public sealed class JW_VES_mute : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        for (var number = 1; number <= 5; number++)
            if (owner.Value?.Name != StringUtils.PrintInt(number)) NumberVoices.Silence(first: number, last: number);
    }
}

/// <summary>Stores the weight 1 if a stack has one piece. For other stacks, the stored weight stays as it is.</summary>
public sealed class JW_VES_trueGirya : InstantAction
{
    public OwnerVar owner = new();
    public Var<int> trueGirya = 0;

    protected override void Work()
    {
        if (owner.Value?.Transform.ChildCount == 1) trueGirya.Value = 1;
    }
}

/// <summary>Marks the right food, for graphs to look up.</summary>
public sealed class JW_VES_getTrueFood : Component;
