using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

public sealed class ApplicationInstallState
{
    /// <summary>Whether the app of that tag is installed, or its paid edition.</summary>
    public bool Installed(string appTag) => AppsIdentifiersContoller.instance.IsInstalled(appTag, forceCheck: true);
}
