using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An ordinary button. It is kept because old scenes may contain a button of this type.</summary>
public sealed class XQ_AZB_MoveButtonContoller : Button;
