using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An ordinary button.</summary>
public sealed class XQ_AZB_MoveButtonContoller : Button;
