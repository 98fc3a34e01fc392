using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

public sealed class QZ_Pryatki_LookingOutCounter : QZ_AMBAR_LookingOutCounter;

/// <summary>Holds a number for state machines.</summary>
public class QZ_AKV_CounterOnFood : Script
{
    public int Counter;
}

public sealed class QZ_BankiCounter : QZ_AKV_CounterOnFood;
