namespace Zorvik.TrackNetwork.Generator;

/// <summary>A road pattern for the track generator, with its difficulty.</summary>
public interface IRoadPattern
{
    float Difficulty { get; }
}

/// <summary>Selects random patterns. With a higher difficulty, hard patterns occur more often.</summary>
public sealed class PatternsDifficulty<TPattern>
    where TPattern : IRoadPattern
{
    private readonly List<TPattern> _patterns;
    private readonly float _difficulty;
    private float _minDifficulty;
    private float _maxDifficulty;

    /// <param name="difficulty">With 0, easy patterns have the greatest weight.</param>
    public PatternsDifficulty(List<TPattern> patterns, float difficulty)
    {
        _patterns = patterns;
        _difficulty = difficulty;
        ComputeMinMaxDifficulty();
    }

    public void ComputeMinMaxDifficulty()
    {
        _minDifficulty = _patterns.Select(static pattern => pattern.Difficulty).DefaultIfEmpty().Min();
        _maxDifficulty = _patterns.Select(static pattern => pattern.Difficulty).DefaultIfEmpty().Max();
    }

    /// <summary>Returns the weight of a pattern. If no pattern has a difficulty above 0, all weights are equal.</summary>
    public float GetDifficultyWeight(TPattern pattern)
    {
        if (_maxDifficulty <= 0f)
            return 1f;
        float difficulty = pattern.Difficulty;
        return MathF.Max(0f, _minDifficulty + (_maxDifficulty - difficulty) + _difficulty * (difficulty - _minDifficulty) / _maxDifficulty);
    }

    /// <summary>Returns the index of a random pattern.</summary>
    public int RandomizePattern() => _patterns.RandomWeighted(GetDifficultyWeight);
}
