using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Holds a tilt value for graphs and clips.</summary>
public sealed class AccSimulate : Script
{
    public float acc;
}
