using System.Runtime.InteropServices;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Causes errors on purpose. Testers use it to see whether errors are reported.</summary>
public static class Force
{
    private const string Tag = "Force";
    private static readonly ILog Log = LogFactory.Create(typeof(Force));

    /// <summary>The address belongs to the system. Writing to an address that cannot exist would only throw an exception.</summary>
    public static void AccessViolationCrash() => Marshal.WriteByte(unchecked((nint)0x7FFF_FFFF_F000), 0);

    public static void FatalErrorCrash() => Environment.FailFast($"{Tag} |> fatal error");
    public static void AbortCrash() => Environment.FailFast($"{Tag} |> abort");
    public static void PureVirtualFunctionCrash() => Environment.FailFast($"{Tag} |> pure virtual call");

    public static void NativeAssert() => Report(LineKind.Assert, nameof(NativeAssert));
    public static void NativeError() => Report(LineKind.Error, nameof(NativeError));
    public static void NativeWarning() => Report(LineKind.Warning, nameof(NativeWarning));

    public static void LogError()
    {
        Log.Debug("This is test debug log right before warning log");
        Log.Warning("This is test warning log between debug log and error log");
        Log.Error("This is test error log after debug and warning logs");
    }

    public static void ThrowException()
    {
        Log.Debug("This is test debug log right before exception");
        Log.Warning("This is test warning log between debug log and exception");
        throw new InvalidOperationException("This is test exception after debug and warning logs");
    }

    private static void Report(LineKind kind, string name) => EngineConsole.Write(kind, $"{Tag} |> {name}");
}
