namespace Kelvo.ToolKit.Enums;

/// <summary>Steps in the life of a view. The bus event for a step is "VornAppUIViewEvent." and the name of the step.</summary>
public enum VornAppUIViewEvent
{
    None = 0, LangUI = 1, CreateUIView = 2, ShowUIView = 3, CloseUIView = 4,
    BeforeCreateUIView = 5, CancelCreateUIView = 6, AfterCloseUIView = 7,
}
