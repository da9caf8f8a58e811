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

    /// <summary>Without a device the game goes on in silence.</summary>
    public static void Open()
    {
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            _mixer = new VoiceMixer(Rate);
            // Compiled now, so that the first sounds don't stutter.
            _mixer.Mix(_block);
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Refill, 0);
        }
        if (_stream == null || !SDL_ResumeAudioStreamDevice(_stream))
        {
            Log.Warning($"SoundDevice: no sound output, the game stays silent: {SDL_GetError()}");
            Close();
            return;
        }
        Sounds.Mixer = _mixer;
    }

    public static void Close()
    {
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        if (_mixer is not null) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _stream = null;
        _mixer = null;
    }

    /// <summary>Called by the device's own thread.</summary>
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
