using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public sealed class EmptyBehaviour : Script;
