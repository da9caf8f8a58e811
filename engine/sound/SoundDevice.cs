using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound output: one stream that asks the mixer for more whenever it runs low.</summary>
internal static unsafe class SoundDevice
{
    private const int Rate = 48000;

    private static readonly float[] _block = GC.AllocateArray<float>(VoiceMixer.Block * 2, pinned: true);

    private static SDL_AudioStream* _stream;
    private static VoiceMixer? _mixer;

    /// <summary>Opens the device. Without one the game goes on in silence, until one is plugged in.</summary>
    public static void Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Warning($"SoundDevice: no sound system, the game stays silent: {SDL_GetError()}");
            return;
        }
        _mixer = new VoiceMixer(Rate);
        // Compiled now, so that the first sounds don't stutter.
        _mixer.Mix(_block);
        if (Connect()) return;
        Log.Warning($"SoundDevice: no sound output, the game is silent until there is one: {SDL_GetError()}");
        NativeEvents.Received += OnNativeEvent;
    }

    public static void Close()
    {
        NativeEvents.Received -= OnNativeEvent;
        Disconnect();
        if (_mixer is not null) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _mixer = null;
    }

    /// <summary>Connects to the system, which from then on leads the sound to whichever device is the usual one.</summary>
    private static bool Connect()
    {
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Refill, 0);
        if (_stream != null && SDL_ResumeAudioStreamDevice(_stream))
        {
            Sounds.Mixer = _mixer;
            return true;
        }
        Disconnect();
        return false;
    }

    private static void Disconnect()
    {
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    private static void OnNativeEvent(in SDL_Event what)
    {
        if (what.Type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED && !what.adevice.recording && Connect()) NativeEvents.Received -= OnNativeEvent;
    }

    /// <summary>Fills a piece of sound. Called by the device's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Refill(nint user, SDL_AudioStream* stream, int wanted, int total)
    {
        VoiceMixer? mixer = _mixer;
        fixed (float* block = _block)
        {
            for (int size = _block.Length * sizeof(float); wanted > 0; wanted -= size)
            {
                try
                {
                    mixer?.Mix(_block);
                }
                catch (Exception error)
                {
                    // Nothing may leave this thread: one voice lost its thread, the rest plays on.
                    Array.Clear(_block);
                    MainThread.Post(() => Log.Exception(error));
                }
                SDL_PutAudioStreamData(stream, (nint)block, size);
            }
        }
    }
}
