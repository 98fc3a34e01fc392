using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing.</summary>
public sealed class QX_CSF_ChangeAnimationKeys : Script;
