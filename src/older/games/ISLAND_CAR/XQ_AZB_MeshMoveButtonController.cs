using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing.</summary>
public sealed class XQ_AZB_MeshMoveButtonController : Script;
