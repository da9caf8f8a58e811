using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a qualification or a race.</summary>
public sealed class GPEventSerieProfile
{
    private const int None = -1;

    public int SerieId { get; private set; } = None;
    public int Points { get; private set; }
    public bool Locked { get; private set; } = true;
    public bool Completed { get; private set; }

    /// <summary>The session that comes next.</summary>
    public int CurSessionUID { get; private set; } = None;

    /// <summary>Where on the grid the player begins.</summary>
    public int Position { get; private set; } = None;

    /// <summary>The time, in seconds, for one place better.</summary>
    public float NextPositionTime { get; private set; }
    public List<GPEventSessionProfile> SessionProfiles { get; } = [];

    public GPEventSessionProfile? GetSessionProfile(int sessionUID) =>
        SessionProfiles.Find(session => session.GPEventSessionDescriptionUID == sessionUID);

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.SerieId.Value] is not { } id)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        (SerieId, Locked, Completed) = (id.AsInt, json[Keys.Locked.Value].AsBool, json[Keys.Completed.Value].AsBool);
        (CurSessionUID, Position) = (json[Keys.SessionUID.Value].AsInt, json[Keys.Position.Value].AsInt);
        if (json[Keys.Points.Value] is { } points) Points = points.AsInt;
        if (json[Keys.NextPositionTime.Value] is { } time) NextPositionTime = time.AsLong / (float)TimeSpan.TicksPerSecond;
        foreach (JSONNode? each in json[Keys.Sessions.Value].AsArray)
        {
            var session = new GPEventSessionProfile();
            session.SetFromJSON(each);
            SessionProfiles.Add(session);
        }
        return true;
    }
}
