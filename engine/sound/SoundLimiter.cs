namespace Engine;

/// <summary>Reduces the volume of the whole mix before it would clip, and slowly restores it. Looks ahead by one block.</summary>
internal sealed class SoundLimiter
{
    private const float Ceiling = 0.95f;

    // Fraction of the way back to full volume per block: half the way takes about 0.15 s.
    private const float Recovery = 0.025f;

    private readonly float[] _delayedLeft = new float[VoiceMixer.Block], _delayedRight = new float[VoiceMixer.Block];
    private float _gain = 1f, _delayedLimit = 1f;

    /// <summary>Replaces the block by the previous block, whose volume is reduced as far as both blocks require.</summary>
    public void Apply(Span<float> left, Span<float> right)
    {
        float peak = 0f;
        for (int i = 0; i < left.Length; i++) peak = MathF.Max(peak, MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));
        float limit = peak > Ceiling ? Ceiling / peak : 1f;

        float goal = MathF.Min(MathF.Min(limit, _delayedLimit), _gain + (1f - _gain) * Recovery);
        float rise = (goal - _gain) / left.Length;
        for (int i = 0; i < left.Length; i++)
        {
            _gain += rise;
            float heldLeft = _delayedLeft[i], heldRight = _delayedRight[i];
            _delayedLeft[i] = left[i];
            _delayedRight[i] = right[i];
            left[i] = heldLeft * _gain;
            right[i] = heldRight * _gain;
        }
        _gain = goal;
        _delayedLimit = limit;
    }
}
