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

    private int _seasonUId = None;
    private int _leagueTier;
    private int _points = None;
    private int _previousPoints = None;
    private int _bestPoints;
    private bool _completed;
    private DateTime _endDate;
    private readonly List<GPEventSerieProfile> _series = [];
    private readonly Dictionary<int, GPEventConsumedRewards> _progressiveReward = [];

    public int SeasonUID => _seasonUId;
    public int LeagueTier => Math.Max(_leagueTier, 0);

    /// <summary>The player's points; -1 until the services have sent them.</summary>
    public int Points => _points;

    /// <summary>The points that the player has seen last.</summary>
    public int PreviousPoints => _previousPoints;
    public int BestPoints => _bestPoints;
    public bool Completed => _completed;

    /// <summary>
    /// Whether the player has completed the grand prix in this or an earlier attempt. A new attempt resets <see cref="Completed"/>, but not the
    /// rewards.
    /// </summary>
    public bool WasCompleted =>
        Completed || (Series.Count > 0 && Series.TrueForAll(static serie => serie.Rewards.Consumed || serie.Rewards.IsWaiting));

    /// <summary>The end of the player's participation. Always the default date, because the services don't send it.</summary>
    public DateTime EndDate => _endDate;
    public List<GPEventSerieProfile> Series => _series;

    /// <summary>The rewards for points, by the points that were required.</summary>
    public Dictionary<int, GPEventConsumedRewards> ProgressiveReward => _progressiveReward;

    public bool IsPointsChange => Points != PreviousPoints;

    /// <summary>Whether the player hasn't seen the increase of points yet.</summary>
    public bool HasNewPoints => Points > PreviousPoints;

    public bool CanBeRanked() => Points > 0;

    public void SetPreviousPointToPoint() => _previousPoints = Points;

    /// <summary>Copies the earlier points from the previous profile, so that an increase can still be shown.</summary>
    public void KeepUnshownPoints(GPEventProfile former)
    {
        _previousPoints = former.PreviousPoints;
        _bestPoints = former.BestPoints;
    }

    public GPEventSerieProfile? GetSerieProfile(int serieID) => Series.Find(serie => serie.SerieId == serieID);

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile))
            return false;
        if (json![Keys.GPEvents.SeasonUID.Value] is { } season)
            _seasonUId = season.AsInt;
        if (json[Keys.Ranking.LeagueTier.Value] is { } tier)
            _leagueTier = tier.AsInt;
        if (json[Keys.GPEvents.Points.Value] is { } received)
        {
            // Keep the former points, so that the change can be shown. A reset to 0 isn't shown, nor a change from unknown points.
            int points = received.AsInt;
            _previousPoints = points >= 1 && Points >= 0 ? Points : points;
            _points = points;
        }
        if (json[Keys.GPEvents.BestPoints.Value] is { } best)
            _bestPoints = best.AsInt;
        if (json[Keys.GPEvents.Completed.Value] is { } completed)
            _completed = completed.AsBool;
        if (json[Keys.GPEvents.EndDate.Value] is not null)
            _endDate = GSExtensions.GetDate(json, Keys.GPEvents.EndDate.Value, isTicks: true);
        if (json[Keys.GPEvents.Series.Value] is { } series)
            ReadSeries(series.AsArray);
        if (json[Keys.ProgressiveRewards.Value] is { } rewards)
            ReadProgressiveRewards(rewards as JSONClass);
        return true;
    }

    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not GPEventProfile other)
            return;
        _seasonUId = other.SeasonUID;
        _leagueTier = other._leagueTier;
        _points = other.Points;
        _previousPoints = other.PreviousPoints;
        _bestPoints = other.BestPoints;
        _completed = other.Completed;
        _endDate = other.EndDate;
        Series.Clear();
        Series.AddRange(other.Series);
        ProgressiveReward.Clear();
        foreach ((int points, GPEventConsumedRewards reward) in other.ProgressiveReward)
            ProgressiveReward.Add(points, reward);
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

    /// <summary>Updates the rewards. Rewards that are missing in the data stay as they are.</summary>
    private void ReadProgressiveRewards(JSONClass? rewards)
    {
        if (rewards is null)
        {
            ProgressiveReward.Clear();
            return;
        }
        foreach ((string key, JSONNode? value) in rewards)
        {
            if (!int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out int points))
            {
                Logger.LogError(nameof(GPEventProfile), $"progressive reward error, Can not parse : {key} as integer");
                continue;
            }
            if (!ProgressiveReward.TryGetValue(points, out GPEventConsumedRewards? reward))
            {
                reward = new GPEventConsumedRewards();
                ProgressiveReward[points] = reward;
            }
            reward.SetFromJSON(value);
        }
    }
}
