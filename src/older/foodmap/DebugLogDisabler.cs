using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Silences the console for the rest of the run.</summary>
public sealed class DebugLogDisabler : Script
{
    protected override void OnStart() => EngineConsole.Enabled = false;
}
