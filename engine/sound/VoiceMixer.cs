namespace Engine;

/// <summary>Mixes all voices for the sound device. After construction it neither allocates memory nor waits for locks.</summary>
internal sealed class VoiceMixer
{
    public const int Block = 256;

    private const int VoiceCount = 96;

    /// <summary>Buffers for one block of a voice.</summary>
    public sealed class Scratch
    {
        public readonly float[] Source = new float[Resampler.MaxSourceFrames(Block)];
        public readonly float[] First = new float[Block];
        public readonly float[] Second = new float[Block];

        /// <summary>Sum of the sound that all voices send to the reverb.</summary>
        public readonly float[] Echo = new float[Block];
    }

    private readonly Voice[] _voices = new Voice[VoiceCount];
    private readonly Scratch _scratch = new();
    private readonly float[] _left = new float[Block];
    private readonly float[] _right = new float[Block];
    private readonly SoundLimiter _limiter = new();
    private readonly SoundEcho _echo;
    private readonly int _rate;

    public VoiceMixer(int rate)
    {
        _rate = rate;
        _echo = new SoundEcho(rate);
        for (int i = 0; i < _voices.Length; i++)
            _voices[i] = new Voice();
    }

    /// <summary>Peak level of the last block for the left and the right channel.</summary>
    public (float Left, float Right) Level { get; private set; }

    /// <summary>Returns a free voice. If there is none, returns null and ends a voice that is quieter than the new sound.</summary>
    public Voice? TakeFreeVoice(float loudness)
    {
        Voice? quietest = null;
        foreach (Voice voice in _voices)
        {
            if (voice.IsFree)
                return voice;
            if (voice.Owner is not null && voice.Loudness < (quietest?.Loudness ?? loudness))
                quietest = voice;
        }
        // The quietest voice fades out first, and is free in the next frame.
        quietest?.End();
        return null;
    }

    public void ReleaseClips()
    {
        foreach (Voice voice in _voices)
            voice.ReleaseClip();
    }

    /// <summary>Fills a span with interleaved stereo sound. The span's length must be a multiple of twice the block size.</summary>
    public void Mix(Span<float> output)
    {
        for (int start = 0; start < output.Length; start += Block * 2)
        {
            Array.Clear(_left);
            Array.Clear(_right);
            Array.Clear(_scratch.Echo);
            foreach (Voice voice in _voices)
                voice.Mix(_left, _right, _scratch, _rate);
            _echo.Apply(_scratch.Echo, _left, _right);
            _limiter.Apply(_left, _right);
            float highestLeft = 0f;
            float highestRight = 0f;
            for (int i = 0; i < Block; i++)
            {
                highestLeft = MathF.Max(highestLeft, MathF.Abs(_left[i]));
                highestRight = MathF.Max(highestRight, MathF.Abs(_right[i]));
                output[start + i * 2] = _left[i];
                output[start + i * 2 + 1] = _right[i];
            }
            Level = (highestLeft, highestRight);
        }
    }
}
