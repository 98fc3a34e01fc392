using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Does nothing, but scenes may contain it.</summary>
public sealed class EmptyBehaviour : Script;
