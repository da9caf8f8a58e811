using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound output. It requests more sound from the mixer before the current sound runs out.</summary>
internal static unsafe class SoundDevice
{
    private const int Rate = 48000;

    // Seconds until the first attempt to reconnect to a sound server that has ended, and the maximum between further attempts. Each attempt delays a
    // frame by up to 60 ms.
    private const double FirstRetry = 1.0;
    private const double MaxRetry = 10.0;

    // Seconds without a request for sound before the connection to the sound server is restarted. Doubled after each restart that doesn't help.
    private const double MinTimeout = 3.0;
    private const double MaxTimeout = 60.0;

    private const double MaxFrameSeconds = 0.5;

    /// <summary>The highest priority that RealtimeKit grants to threads without real-time scheduling. This is a nice level.</summary>
    private const int SoundPriority = -15;

    private static readonly float[] _block = GC.AllocateArray<float>(VoiceMixer.Block * 2, pinned: true);

    private static SDL_AudioStream* _stream;
    private static VoiceMixer? _mixer;
    private static double _untilRestart = MinTimeout;
    private static double _timeout = MinTimeout;
    private static bool _isLost;
    private static bool _endsSilently;
    private static volatile bool _wasSoundRequested;

    /// <summary>Opens the sound output. Without a device, the game is silent until one is connected.</summary>
    public static void Open()
    {
        if (!Start())
        {
            Log.Warning($"SoundDevice: no sound system, the game stays silent: {SDL_GetError()}");
            return;
        }
        string? driver = SDL_GetCurrentAudioDriver();
        // Keep this driver. Without a sound server, SDL would otherwise open the sound card directly and block it for other programs.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        _endsSilently = driver == "pipewire";
        _mixer = new VoiceMixer(Rate);
        // Compile the mixer now, so that the first sounds don't stutter.
        _mixer.Mix(_block);
        if (!Connect())
            Log.Warning($"SoundDevice: no sound output, the game is silent until there is one: {SDL_GetError()}");
        NativeEvents.Received += OnNativeEvent;
    }

    /// <summary>
    /// Reconnects after the sound server was restarted. SDL reports the end of PulseAudio, but PipeWire only stops requesting sound. With PulseAudio,
    /// missing requests are ignored: it may be suspended, and reconnecting would then block the game.
    /// </summary>
    /// <param name="seconds">Seconds since the last frame.</param>
    public static void Update(double seconds)
    {
        if (!OperatingSystem.IsLinux() || (_stream == null && !_isLost))
            return;
        if (!_isLost && (_wasSoundRequested || !_endsSilently))
        {
            _wasSoundRequested = false;
            _untilRestart = _timeout = MinTimeout;
            return;
        }
        // After the machine was suspended, a frame can be very long.
        _untilRestart -= Math.Min(seconds, MaxFrameSeconds);
        if (_untilRestart > 0.0)
            return;
        Disconnect();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _isLost = !Start();
        _timeout = Math.Min(_timeout * 2.0, MaxTimeout);
        _untilRestart = _isLost ? Math.Min(_timeout, MaxRetry) : _timeout;
        if (!_isLost)
            Connect();
    }

    public static void Close()
    {
        NativeEvents.Received -= OnNativeEvent;
        Disconnect();
        if (_mixer is not null)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        _mixer = null;
        _isLost = false;
    }

    private static bool Start()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return false;
        if (OperatingSystem.IsLinux())
            RaiseServerThreads();
        return true;
    }

    /// <summary>
    /// Raises the priority of PulseAudio's threads. Otherwise, the mixing thread may wait for them on a busy machine, which leaves gaps in the sound.
    /// </summary>
    [SupportedOSPlatform("linux")]
    private static void RaiseServerThreads()
    {
        foreach (string thread in Directory.GetDirectories("/proc/self/task"))
        {
            try
            {
                if (File.ReadAllText(Path.Combine(thread, "comm")).StartsWith("Pulse", StringComparison.Ordinal))
                    SDL_SetLinuxThreadPriority(long.Parse(Path.GetFileName(thread), CultureInfo.InvariantCulture), SoundPriority);
            }
            catch (IOException)
            {
                // The thread has ended in the meantime.
            }
        }
    }

    /// <summary>Connects to the system, which routes the sound to the current default device.</summary>
    private static bool Connect()
    {
        var form = new SDL_AudioSpec
        {
            format = SDL_AudioFormat.SDL_AUDIO_F32LE,
            channels = 2,
            freq = Rate,
        };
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
        if (_stream != null)
            SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    private static void OnNativeEvent(in SDL_Event what)
    {
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !what.adevice.recording && _stream == null:
                Connect();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !HasOutput():
                _isLost = true;
                _untilRestart = FirstRetry;
                break;
        }
    }

    /// <summary>Returns whether any output is left. A sound server always has one, even without a sound card.</summary>
    private static bool HasOutput()
    {
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count > 0;
    }

    /// <summary>Provides more sound. Called on the device's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Refill(nint user, SDL_AudioStream* stream, int neededBytes, int total)
    {
        _wasSoundRequested = true;
        VoiceMixer? mixer = _mixer;
        fixed (float* block = _block)
        {
            for (int size = _block.Length * sizeof(float); neededBytes > 0; neededBytes -= size)
            {
                try
                {
                    mixer?.Mix(_block);
                }
                catch (Exception error)
                {
                    // No exception may leave this callback. Play silence for this block.
                    Array.Clear(_block);
                    MainThread.Post(() => Log.Exception(error));
                }
                SDL_PutAudioStreamData(stream, (nint)block, size);
            }
        }
    }
}
