using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

public sealed class XQ_AZB_MeshMoveButtonController : Script;
