using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Writes lines with the time of day to the console. Older callers give a colour, which has no effect.</summary>
public static class ColorLogger
{
    public enum MessageType { Info = 0, Warning = 1, Error = 2 }

    public static void LogInfoMsg(string source, params object?[] parts) => LogMsg(MessageType.Info, default, source, parts);

    public static void LogErrorMsg(string source, params object?[] parts) => LogMsg(MessageType.Error, default, source, parts);

    public static void LogMsg(MessageType type, Color color, string source, params object?[] parts)
    {
        var time = Time.LocalNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
        var kind = type switch
        {
            MessageType.Info => LineKind.Log,
            MessageType.Warning => LineKind.Warning,
            _ => LineKind.Error,
        };
        EngineConsole.Write(kind, $"{time} {source}: {string.Concat(parts)}", stack: "");
    }
}
