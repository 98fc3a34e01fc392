using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Only refers to a scene's rope. It is kept because old scenes may contain it.</summary>
public sealed class XQ_ROPE_GameManager : Script
{
    public SceneObject? rope;
}

/// <summary>Does nothing. It is kept because old scenes may contain it.</summary>
public sealed class XQ_ROPE_Input : Script;
