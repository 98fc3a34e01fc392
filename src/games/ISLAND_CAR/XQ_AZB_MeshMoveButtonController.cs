using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing; scenes may carry it.</summary>
public sealed class XQ_AZB_MeshMoveButtonController : Script;
