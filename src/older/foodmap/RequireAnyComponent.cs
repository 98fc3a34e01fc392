namespace Kelvo.ToolKit.FoodMap;

/// <summary>Says that a component needs one of two other components. This is only a note to the reader: nothing checks it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RequireAnyComponent(Type first, Type second) : Attribute
{
    public readonly Type m_Type0 = first, m_Type1 = second;
}
