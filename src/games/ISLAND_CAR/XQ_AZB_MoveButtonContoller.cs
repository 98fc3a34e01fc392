using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An ordinary button; scenes may name it so.</summary>
public sealed class XQ_AZB_MoveButtonContoller : Button;
