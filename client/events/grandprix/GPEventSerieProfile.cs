using Zorvik.Kivo.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a qualification or a race.</summary>
public sealed class GPEventSerieProfile
{
    private const int None = -1;

    private int _serieID = None;
    private int _points;
    private bool _locked = true;
    private bool _completed;
    private int _curSessionUId = None;
    private int _position = None;
    private float _nextPositionTime;
    private readonly List<GPEventSessionProfile> _sessionProfiles = [];

    public int SerieId => _serieID;
    public int Points => _points;
    public bool Locked => _locked;
    public bool Completed => _completed;

    /// <summary>The ID of the session that the player drives next.</summary>
    public int CurSessionUID => _curSessionUId;

    /// <summary>The player's grid position.</summary>
    public int Position => _position;

    /// <summary>The qualifying time for the next better grid position, in seconds. 0 in the first position.</summary>
    public float NextPositionTime => _nextPositionTime;

    /// <summary>Always 0, because the services don't send the number.</summary>
    public int RetriesCount => 0;
    public List<GPEventSessionProfile> SessionProfiles => _sessionProfiles;

    /// <summary>Rewards for driving all sessions.</summary>
    public GPEventConsumedRewards Rewards { get; } = new();

    public GPEventSessionProfile? GetSessionProfile(int sessionUID) =>
        SessionProfiles.Find(session => session.GPEventSessionDescriptionUID == sessionUID);

    public bool HasScored() => SessionProfiles.Exists(static session => session.HasScored);

    /// <summary>Returns the best score of all sessions, or -1 if there is none.</summary>
    public float GetBestScore()
    {
        if (!HasSessions())
            return None;
        float[] scores = [.. SessionProfiles.Select(static session => session.BestScore).Where(static score => score > 0f)];
        switch (SessionProfiles[0].Type)
        {
            case KivoEventObjectiveType.Speed:
                return scores.Length == 0 ? None : scores.Aggregate(MoreIsBetter);
            case KivoEventObjectiveType.Time or KivoEventObjectiveType.Rank:
                return scores.Length == 0 ? None : scores.Aggregate(LessIsBetter);
            default:
                Logger.LogError(
                    nameof(GPEventSerieProfile),
                    $"KivoEventObjectiveType {SessionProfiles[0].Type} not yet implemented: bestScore is -1"
                );
                return None;
        }
    }

    /// <summary>Returns the total of the player's race times in seconds, or -1 if there are no sessions.</summary>
    public float GetCumulativeSubScore() =>
        HasSessions() ? SessionProfiles.Where(static session => session.HasScored).Sum(static session => session.SubScore) : None;

    public static float LessIsBetter(float a, float b) => a <= b ? a : b;

    public static float MoreIsBetter(float a, float b) => a >= b ? a : b;

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.SerieId.Value] is not { } id)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        _serieID = id.AsInt;
        _locked = json[Keys.Locked.Value].AsBool;
        _completed = json[Keys.Completed.Value].AsBool;
        _curSessionUId = json[Keys.SessionUID.Value].AsInt;
        _position = json[Keys.Position.Value].AsInt;
        if (json[Keys.Points.Value] is { } points)
            _points = points.AsInt;
        if (json[KivoServer.Parameters.Rewards.Value] is { } rewards)
            Rewards.SetFromJSON(rewards);
        if (json[Keys.NextPositionTime.Value] is { } time)
            _nextPositionTime = time.AsLong / (float)TimeSpan.TicksPerSecond;
        foreach (JSONNode? each in json[Keys.Sessions.Value].AsArray)
        {
            var session = new GPEventSessionProfile();
            session.SetFromJSON(each);
            SessionProfiles.Add(session);
        }
        return true;
    }

    private bool HasSessions()
    {
        if (SessionProfiles.Count == 0)
            Logger.LogWarning(nameof(GPEventSerieProfile), "No session hence no best score");
        return SessionProfiles.Count > 0;
    }
}
