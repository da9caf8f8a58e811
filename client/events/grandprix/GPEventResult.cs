using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A result in a session: a time, or a rank and a time. Lower is better, and 0 means no result.</summary>
public class GPEventResult
{
    private float _subScore;
    private float _score;

    public KivoEventObjectiveType ObjectiveType { get; set; } = KivoEventObjectiveType.Time;

    public virtual void Clear()
    {
        _score = 0f;
        _subScore = 0f;
    }

    public void SetScore(float value) => _score = value;

    public void SetSubScore(float value) => _subScore = value;

    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Type.Value] is not { } type)
            return false;
        if (!Enum.TryParse(type.AsText, ignoreCase: true, out KivoEventObjectiveType found) || !Enum.IsDefined(found))
        {
            Logger.LogError(GetType().Name, $"Invalid enum value {type.AsText} error : there is no such objective");
            return false;
        }
        ObjectiveType = found;
        if (json[Keys.GPEvents.Score.Value] is { } score)
            _score = KivoEventObjectiveTypeHelper.ConvertScoreFromServer(found, score.AsLong);
        if (json[Keys.GPEvents.SubScore.Value] is { } subScore)
            _subScore = KivoEventObjectiveTypeHelper.ConvertSubScoreFromServer(found, subScore.AsLong);
        return true;
    }

    public bool TryGetScore(out float value)
    {
        value = _score > 0f ? _score : 0f;
        return _score > 0f;
    }

    /// <summary>
    /// Gets the time that belongs to a rank, in seconds. It is 0 if the score itself is a time. Returns false if there is no result.
    /// </summary>
    public bool TryGetSubScore(out float value)
    {
        value = _score > 0f ? _subScore : 0f;
        return _score > 0f;
    }

    /// <summary>Returns whether the score is at least as good as the opponent's.</summary>
    public bool IsScoreBetterThan(GPEventResult opponent) => _score > 0f && (opponent._score <= 0f || _score <= opponent._score);

    /// <summary>Returns whether the sub-score is better than the opponent's. Returns false if they are equal.</summary>
    public bool IsSubScoreBetterThan(GPEventResult opponent) =>
        _subScore > 0f && (opponent._subScore <= 0f || _subScore < opponent._subScore);
}
