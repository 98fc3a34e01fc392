using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Holds the number of foods that are looking out.</summary>
[AlsoNamed("PeepingFoodCount")]
public class QZ_AMBAR_LookingOutCounter : Script
{
    public int counterOfLookingObjects;
}
