namespace Kelvo.ToolKit.Games;

/// <summary>The same as <see cref="ZJ_FOCOL_FormsGenerator"/>.</summary>
public sealed class JD3_QV_FOCOL_FormsGenerator : ZJ_FOCOL_FormsGenerator;
