using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

public sealed class ApplicationInstallState
{
    /// <summary>The app of that tag, or its paid edition.</summary>
    public bool Installed(string appTag) => AppsIdentifiersContoller.instance.IsInstalled(appTag, forceCheck: true);
}
