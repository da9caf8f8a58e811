using System.Globalization;
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Network;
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

    /// <summary>Until then the player takes part.</summary>
    public DateTime EndDate { get; private set; }
    public List<GPEventSerieProfile> Series { get; } = [];

    /// <summary>What points have brought, by the points that were needed.</summary>
    public Dictionary<int, GPEventConsumedRewards> ProgressiveReward { get; } = [];

    public bool IsPointsChange => Points != PreviousPoints;

    /// <summary>The player hasn't seen yet how many there are.</summary>
    public bool HasNewPoints => Points > PreviousPoints;

    public bool CanBeRanked() => Points > 0;
    public void SetPreviousPointToPoint() => PreviousPoints = Points;

    /// <summary>The services have told it anew, and it hasn't been shown yet.</summary>
    public void KeepNews(GPEventProfile former) => (PreviousPoints, BestPoints) = (former.PreviousPoints, former.BestPoints);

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
        if (json[Keys.GPEvents.EndDate.Value] is not null) EndDate = GSExtensions.GetDate(json, Keys.GPEvents.EndDate.Value, isTicks: true);
        if (json[Keys.GPEvents.Series.Value] is { } series) ReadSeries(series.AsArray);
        if (json[Keys.ProgressiveRewards.Value] is { } rewards) ReadProgressiveRewards(rewards as JSONClass);
        return true;
    }

    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not GPEventProfile other) return;
        (SeasonUID, _leagueTier, Points, PreviousPoints, BestPoints) = (other.SeasonUID, other._leagueTier, other.Points, other.PreviousPoints, other.BestPoints);
        (Completed, EndDate) = (other.Completed, other.EndDate);
        Series.Clear();
        Series.AddRange(other.Series);
        ProgressiveReward.Clear();
        foreach ((int points, GPEventConsumedRewards reward) in other.ProgressiveReward) ProgressiveReward.Add(points, reward);
    }

    private void ReadSeries(JSONArray series)
    {
        Series.Clear();
        foreach (JSONNode? each in series)
        {
            var serie = new GPEventSerieProfile();
            serie.SetFromJSON(each);
            Series.Add(serie);
        }
    }

    /// <summary>What isn't told stays.</summary>
    private void ReadProgressiveRewards(JSONClass? rewards)
    {
        if (rewards is null)
        {
            ProgressiveReward.Clear();
            return;
        }
        foreach ((string key, JSONNode? told) in rewards)
        {
            if (!int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out int points))
            {
                Logger.LogError(nameof(GPEventProfile), $"progressive reward error, Can not parse : {key} as integer");
                continue;
            }
            if (!ProgressiveReward.TryGetValue(points, out GPEventConsumedRewards? reward)) ProgressiveReward[points] = reward = new GPEventConsumedRewards();
            reward.SetFromJSON(told);
        }
    }
}
