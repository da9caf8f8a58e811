namespace Engine;

/// <summary>Reduces the volume of the mix before loud sounds clip, and slowly restores it. Delays the sound by one block to look ahead.</summary>
internal sealed class SoundLimiter
{
    private const float Ceiling = 0.95f;

    // Fraction of the missing volume that is restored per block. Restoring half of it takes about 0.15 s.
    private const float Recovery = 0.025f;

    private readonly float[] _delayedLeft = new float[VoiceMixer.Block];
    private readonly float[] _delayedRight = new float[VoiceMixer.Block];
    private float _gain = 1f;
    private float _delayedLimit = 1f;

    /// <summary>Replaces the new block with the previous one, at a volume that doesn't clip.</summary>
    public void Apply(Span<float> left, Span<float> right)
    {
        float peak = 0f;
        for (int i = 0; i < left.Length; i++)
            peak = MathF.Max(peak, MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));
        float limit = peak > Ceiling ? Ceiling / peak : 1f;

        float goal = MathF.Min(MathF.Min(limit, _delayedLimit), _gain + (1f - _gain) * Recovery);
        float rise = (goal - _gain) / left.Length;
        for (int i = 0; i < left.Length; i++)
        {
            _gain += rise;
            float heldLeft = _delayedLeft[i];
            float heldRight = _delayedRight[i];
            _delayedLeft[i] = left[i];
            _delayedRight[i] = right[i];
            left[i] = heldLeft * _gain;
            right[i] = heldRight * _gain;
        }
        _gain = goal;
        _delayedLimit = limit;
    }
}
