using static Kelvo.ToolKit.Core.ColorLogger;

namespace Kelvo.ToolKit.Remote;

/// <summary>Log lines of one promotion service, as the build's settings switch them on.</summary>
public sealed class PromoLogger(string source, Func<AppSettings.PromoSettings.LogOptions> options)
{
    public void Info(params object?[] parts) => PrintMessage(MessageType.Info, false, parts);
    public void Warning(params object?[] parts) => PrintMessage(MessageType.Warning, false, parts);
    public void Error(params object?[] parts) => PrintMessage(MessageType.Error, false, parts);

    /// <summary>Writes the error whatever the settings say.</summary>
    public void ForceError(params object?[] parts) => PrintMessage(MessageType.Error, true, parts);

    private void PrintMessage(MessageType type, bool forceLog, object?[] parts)
    {
        if (forceLog || options().enabled) LogMsg(type, options().messageColor, source, parts);
    }
}
