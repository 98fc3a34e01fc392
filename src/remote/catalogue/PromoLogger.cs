using static Kelvo.ToolKit.Core.ColorLogger;

namespace Kelvo.ToolKit.Remote;

/// <summary>Writes the log of one promotion service, if the build's settings switch this log on.</summary>
public sealed class PromoLogger(string source, Func<AppSettings.PromoSettings.LogOptions> options)
{
    public void Info(params object?[] parts) => PrintMessage(MessageType.Info, forceLog: false, parts);
    public void Warning(params object?[] parts) => PrintMessage(MessageType.Warning, forceLog: false, parts);
    public void Error(params object?[] parts) => PrintMessage(MessageType.Error, forceLog: false, parts);

    /// <summary>Writes the error even if the settings switch the log off.</summary>
    public void ForceError(params object?[] parts) => PrintMessage(MessageType.Error, forceLog: true, parts);

    private void PrintMessage(MessageType type, bool forceLog, object?[] parts)
    {
        if (forceLog || options().enabled) LogMsg(type, options().messageColor, source, parts);
    }
}
