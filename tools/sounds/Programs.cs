/*
 * Starts an external program, waits for it, and turns a failed start or a nonzero exit code into
 * an InvalidOperationException, so callers go on only after success.
 */
using System.ComponentModel;
using System.Diagnostics;

namespace Kelvo.Sounds;

/// <summary>The programs that speak, shape and encode.</summary>
public static class Programs
{
    public const string Packages = "espeak-ng festival festvox-ru npm praat sox vorbis-tools";

    public static void Run(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
            // Reading comes before waiting: a program that fills the error pipe would otherwise
            // block and never exit.
            var errors = process.StandardError.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException($"{program} failed: {errors}");
        }
        catch (Win32Exception)
        {
            throw new InvalidOperationException($"{program} is not installed. On Debian: apt-get install {Packages}");
        }
    }
}
