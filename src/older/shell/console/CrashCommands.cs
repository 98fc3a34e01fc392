namespace Kelvo.ToolKit.Shell;

public sealed class ForceAccessViolationCrashCommand() : CrashCommand(Force.AccessViolationCrash);

public sealed class ForceFatalErrorCrashCommand() : CrashCommand(Force.FatalErrorCrash);

public sealed class ForceAbortCrashCommand() : CrashCommand(Force.AbortCrash);

public sealed class ForcePureVirtualFunctionCrashCommand() : CrashCommand(Force.PureVirtualFunctionCrash);

public sealed class ForceNativeAssertCommand() : CrashCommand(Force.NativeAssert);

public sealed class ForceNativeErrorCommand() : CrashCommand(Force.NativeError);

public sealed class ForceNativeWarningCommand() : CrashCommand(Force.NativeWarning);

public sealed class ForceLogErrorCommand() : CrashCommand(Force.LogError);

public sealed class ForceThrowExceptionCommand() : CrashCommand(Force.ThrowException);
