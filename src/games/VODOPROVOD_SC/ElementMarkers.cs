using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

public enum HeightOfElement { Tall, Low }

public enum TypeOfPositioning { Side, Front }

/// <summary>Tells graphs whether an element of the pipe is a tall or a low one.</summary>
[AlsoNamed("PipeHeight")]
public sealed class QZ_VOD_HieghtOfElement : Component
{
    public HeightOfElement heightOfElement;

    public string HeightOfElement => heightOfElement.ToString();
}

/// <summary>Tells graphs which way an element of the pipe faces.</summary>
[AlsoNamed("PipeFacing")]
public sealed class QZ_VOD_TypeOfElementPositioning : Component
{
    public TypeOfPositioning typeOfPositioning;

    public string TypeOfPositioning => typeOfPositioning.ToString();
}

/// <summary>Tells graphs how many elements there may be at most.</summary>
[AlsoNamed("ElementLimit")]
public sealed class QZ_VOD_MaxNumberForShape : Component
{
    public int MaxNumberOfElements;
}
