using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing.</summary>
public sealed class XJ_LIFT_Reparent : Component;
