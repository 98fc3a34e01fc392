using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public static class InternetConnection
{
    public static bool Enabled => Network.Online;
}
