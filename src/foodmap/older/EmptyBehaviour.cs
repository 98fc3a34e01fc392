using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Does nothing; scenes may carry it.</summary>
public sealed class EmptyBehaviour : Script;
