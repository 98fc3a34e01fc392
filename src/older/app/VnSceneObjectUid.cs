using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>A text id that no other object has.</summary>
public sealed class VnSceneObjectUid : Script
{
    public string uid = Guid.NewGuid().ToString();
}
