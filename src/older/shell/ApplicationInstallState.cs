using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

public sealed class ApplicationInstallState
{
    /// <summary>Whether the app with this tag is installed. Its paid edition counts too.</summary>
    public bool Installed(string appTag) => AppsIdentifiersContoller.instance.IsInstalled(appTag, forceCheck: true);
}
