using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Does nothing; scenes may carry it.</summary>
public sealed class QX_CSF_ChangeAnimationKeys : Script;
