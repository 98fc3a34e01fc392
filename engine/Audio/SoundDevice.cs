using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine;

/// <summary>The loudspeaker of the computer. A game also runs on a computer without a loudspeaker.</summary>
internal static unsafe class SoundDevice
{
    private const int Channels = 2, Rate = 48000;

    /// <summary>The number of samples of each channel that the device asks for at once.</summary>
    private const int Block = 512;
    private static readonly float[] Buffer = new float[Block * Channels];
    private static SDL_AudioStream* stream;
    private static bool isSilent;

    /// <summary>
    /// Sounds that begin before the device is opened stand still until then. Otherwise the first sound of the game would lose its
    /// beginning.
    /// </summary>
    public static void Expect() => SoundMix.HasDevice = true;

    /// <summary>Does nothing when the device is already open.</summary>
    public static void Open()
    {
        if (stream != null) return;
        MuteDriverMessages();
        // Small blocks let a sound start at once when a child taps.
        SDL_SetHint("SDL_AUDIO_DEVICE_SAMPLE_FRAMES", $"{Block}");
        SoundMix.HasDevice = TryToStart();
    }

    /// <summary>Pauses or resumes the device. A device that is opened later follows the newest call.</summary>
    public static void SetSilent(bool silent)
    {
        isSilent = silent;
        if (stream == null) return;
        if (silent) SDL_PauseAudioStreamDevice(stream);
        else SDL_ResumeAudioStreamDevice(stream);
    }

    public static void Close()
    {
        SoundMix.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
    }

    private static bool TryToStart()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Pull, 0);
        if (stream == null) return false;
        // SDL opens the device paused, so it is silent already.
        return isSilent || SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Switches off the error messages that Linux writes to the console on a computer without a sound card.</summary>
    private static void MuteDriverMessages()
    {
        if (!OperatingSystem.IsLinux()) return;
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var address)) return;
        var setHandler = (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)address;
        setHandler(&Ignore);
    }

    /// <summary>The library passes arguments with each message. In this calling convention a function need not declare them.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint userData, SDL_AudioStream* to, int wanted, int total)
    {
        var samples = wanted / sizeof(float);
        while (samples > 0)
        {
            // The mix has a sample for the left and a sample for the right side by turns, so an odd number is rounded up.
            var evenNumber = samples + samples % 2;
            var piece = Buffer.AsSpan(0, Math.Min(evenNumber, Buffer.Length));
            // An exception must not escape into the audio thread's native code.
            try { SoundMix.Fill(piece, Rate); }
            catch (Exception e) { EngineConsole.Exception(e); }
            fixed (float* data = piece) SDL_PutAudioStreamData(to, (nint)data, piece.Length * sizeof(float));
            samples -= piece.Length;
        }
    }
}
