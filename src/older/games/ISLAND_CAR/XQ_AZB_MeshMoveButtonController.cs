using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing. It is kept because old scenes may contain it.</summary>
public sealed class XQ_AZB_MeshMoveButtonController : Script;
