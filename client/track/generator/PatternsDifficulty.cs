namespace Zorvik.TrackNetwork.Generator;

/// <summary>A piece of road for the track generator, with how hard it is to drive.</summary>
public interface IRoadPattern
{
    float Difficulty { get; }
}

/// <summary>Draws patterns by chance. The higher the wanted difficulty, the more often the hard ones come.</summary>
public sealed class PatternsDifficulty<TPattern> where TPattern : IRoadPattern
{
    private readonly List<TPattern> _patterns;
    private readonly float _difficulty;
    private float _minDifficulty;
    private float _maxDifficulty;

    /// <param name="difficulty">At 0 easy patterns weigh most.</param>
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

    /// <summary>How often a pattern comes for its difficulty. Where none is difficult, all weigh the same.</summary>
    public float GetDifficultyWeight(TPattern pattern)
    {
        if (_maxDifficulty <= 0f) return 1f;
        float difficulty = pattern.Difficulty;
        return MathF.Max(0f,
            _minDifficulty + (_maxDifficulty - difficulty) + _difficulty * (difficulty - _minDifficulty) / _maxDifficulty);
    }

    /// <summary>The place of the drawn pattern in the list.</summary>
    public int RandomizePattern() => _patterns.RandomWeighted(GetDifficultyWeight);
}
