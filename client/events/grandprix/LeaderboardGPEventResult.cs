/*
 * Extends the base result with points and a serie ID, which are read only after the base class has
 * accepted the JSON.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A player's result in a practice, a qualification or a race of a grand prix, for leaderboards.</summary>
public sealed class LeaderboardGPEventResult : GPEventResult
{
    private int _points;

    public int SerieId { get; private set; } = -1;

    public int GetPoints() => _points;

    public void SetPoints(int points) => _points = points;

    public override void Clear()
    {
        base.Clear();
        _points = 0;
    }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
        {
            Logger.LogError(nameof(LeaderboardGPEventResult), $"Invalid JSON : {json}");
            return false;
        }
        // The `!` relies on the base method returning false for null. A missing key leaves the
        // former value in place instead of setting 0.
        if (json![Keys.GPEvents.Points.Value] is { } points)
            _points = points.AsInt;
        if (json[Keys.GPEvents.SerieId.Value] is { } serie)
            SerieId = serie.AsInt;
        return true;
    }
}
