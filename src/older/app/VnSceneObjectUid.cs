using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>A text id that no other object has, not even a copy of this object.</summary>
public sealed class VnSceneObjectUid : Script
{
    [NotCopied] public string uid = Guid.NewGuid().ToString();
}
