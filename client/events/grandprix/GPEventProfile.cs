using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in one grand prix.</summary>
public sealed class GPEventProfile : IKivoEventProfile
{
    private const int None = -1;

    private int _leagueTier;

    public int SeasonUID { get; private set; } = None;
    public int LeagueTier => Math.Max(_leagueTier, 0);

    /// <summary>-1 before the services have told any.</summary>
    public int Points { get; private set; } = None;

    /// <summary>Those that the player has seen last.</summary>
    public int PreviousPoints { get; private set; } = None;
    public int BestPoints { get; private set; }
    public bool Completed { get; private set; }
    public List<GPEventSerieProfile> Series { get; } = [];

    public bool IsPointsChange => Points != PreviousPoints;

    public bool CanBeRanked() => Points > 0;
    public void SetPreviousPointToPoint() => PreviousPoints = Points;
    public GPEventSerieProfile? GetSerieProfile(int serieID) => Series.Find(serie => serie.SerieId == serieID);

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile)) return false;
        if (json![Keys.GPEvents.SeasonUID.Value] is { } season) SeasonUID = season.AsInt;
        if (json[Keys.Ranking.LeagueTier.Value] is { } tier) _leagueTier = tier.AsInt;
        if (json[Keys.GPEvents.Points.Value] is { } received)
        {
            // A change is shown once, and only from points that were known.
            int points = received.AsInt;
            (PreviousPoints, Points) = (points >= 1 && Points >= 0 ? Points : points, points);
        }
        if (json[Keys.GPEvents.BestPoints.Value] is { } best) BestPoints = best.AsInt;
        if (json[Keys.GPEvents.Completed.Value] is { } completed) Completed = completed.AsBool;
        if (json[Keys.GPEvents.Series.Value] is not { } series) return true;
        Series.Clear();
        foreach (JSONNode? each in series.AsArray)
        {
            var serie = new GPEventSerieProfile();
            serie.SetFromJSON(each);
            Series.Add(serie);
        }
        return true;
    }
}
