namespace Engine;

/// <summary>The surroundings whose reverb a sound source can have.</summary>
public enum ReverbPreset
{
    Off = 0,
    StoneCorridor = 14,
}

/// <summary>The reverb of long stone corridors, shared by all voices. Runs on the device's thread.</summary>
internal sealed class SoundEcho
{
    private const float Feedback = 0.81f;
    private const float Diffusion = 0.5f;
    private const float Loudness = 0.22f;

    /// <summary>Below this level the reverb has ended.</summary>
    private const float Silence = 1e-5f;

    // The delays of the reverb in seconds. None is a multiple of another, because that would add an audible tone.
    private static readonly float[] _combDelays = [0.0297f, 0.0371f, 0.0411f, 0.0437f];
    private static readonly float[] _allPassDelays = [0.005f, 0.0017f];

    private sealed class Side(int rate, int later)
    {
        private readonly float[][] _combs = [.. _combDelays.Select(seconds => new float[(int)(seconds * rate) + later])];
        private readonly float[][] _allPasses = [.. _allPassDelays.Select(seconds => new float[(int)(seconds * rate) + later])];
        private readonly int[] _combAt = new int[_combDelays.Length];
        private readonly int[] _allPassAt = new int[_allPassDelays.Length];
        private readonly float[] _damped = new float[_combDelays.Length];

        public float Next(float input)
        {
            float sum = 0f;
            for (int i = 0; i < _combs.Length; i++)
            {
                ref float cell = ref _combs[i][_combAt[i]];
                sum += cell;

                // Stone absorbs high frequencies first.
                _damped[i] = cell * 0.7f + _damped[i] * 0.3f;
                cell = input + _damped[i] * Feedback;
                _combAt[i] = (_combAt[i] + 1) % _combs[i].Length;
            }
            for (int i = 0; i < _allPasses.Length; i++)
            {
                ref float cell = ref _allPasses[i][_allPassAt[i]];
                float delayed = cell;
                cell = sum + delayed * Diffusion;
                sum = delayed - sum * Diffusion;
                _allPassAt[i] = (_allPassAt[i] + 1) % _allPasses[i].Length;
            }
            return sum * Loudness;
        }
    }

    private readonly Side _left;
    private readonly Side _right;
    private readonly int _maxDelaySamples;
    private int _silentSamples;

    public SoundEcho(int rate) => (_left, _right, _maxDelaySamples) = (new Side(rate, 0), new Side(rate, 23), (int)(rate * 0.05f));

    public void Apply(ReadOnlySpan<float> sent, Span<float> left, Span<float> right)
    {
        float loudest = 0f;
        foreach (float sample in sent)
            loudest = MathF.Max(loudest, MathF.Abs(sample));
        if (loudest == 0f && _silentSamples > _maxDelaySamples)
            return;
        float heard = 0f;
        for (int i = 0; i < sent.Length; i++)
        {
            float first = _left.Next(sent[i]);
            float second = _right.Next(sent[i]);
            left[i] += first;
            right[i] += second;
            heard = MathF.Max(heard, MathF.Abs(first) + MathF.Abs(second));
        }
        _silentSamples = loudest > 0f || heard > Silence ? 0 : _silentSamples + sent.Length;
    }
}
