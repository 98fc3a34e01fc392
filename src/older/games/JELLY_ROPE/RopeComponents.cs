using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Only refers to a scene's rope.</summary>
public sealed class XQ_ROPE_GameManager : Script
{
    public SceneObject? rope;
}

/// <summary>Does nothing.</summary>
public sealed class XQ_ROPE_Input : Script;
