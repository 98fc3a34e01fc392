using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Tells the reader that a component needs one of two others; nothing checks it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RequireAnyComponent(Type first, Type second) : Attribute
{
    public readonly Type m_Type0 = first, m_Type1 = second;
}
