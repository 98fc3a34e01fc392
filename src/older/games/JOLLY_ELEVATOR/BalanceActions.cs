using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing. It is kept because old scenes may contain it.</summary>
public sealed class XJ_LIFT_Reparent : Component;
