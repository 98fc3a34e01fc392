using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Does nothing.</summary>
public sealed class EmptyBehaviour : Script;
