using Zorvik.Kivo.Event;
using Zorvik.Localization;

namespace Zorvik.Kivo.Race.UI;

// The results and the points that they give.
public abstract partial class GrandPrixEndRaceResultPanel
{
    public void SetQualifPanel(GrandPrixRaceMode mode, GPEventProfile? profile, GPEventDescription? description)
    {
        (GrandPrixAttempt driven, GrandPrixAttempt counted) = GetAttempts(mode);
        WriteTimes(driven.Score, mode.BestPreviousAttempt?.Score, FindSessionProfile(mode, profile)?.BestScore ?? 0f);
        if (FindGridTimes(mode, description) is not { } grid)
            return;
        int position = grid.FindPosition(counted.Score);
        Write(_positionQualifText, Ranking, LocalizationTools.FormatOrdinal(position));
        if (_nextPositionTimeQualifText != null)
        {
            _nextPositionTimeQualifText.SceneObject.SetActive(position >= 2);
            if (position >= 2)
                Write(_nextPositionTimeQualifText, Time, FormatTime(grid.FindTime(position - 1)));
        }
        int points = GPEventHelper.GetGPPointToShow(counted.Points);
        Write(_timeRewardPointsText, Points, $"{points}");
        CountPoints(mode, profile, points);
    }

    public void SetRacePanel(GrandPrixRaceMode mode, GPEventProfile? profile)
    {
        (GrandPrixAttempt driven, GrandPrixAttempt counted) = GetAttempts(mode);
        WriteTimes(driven.SubScore, mode.BestPreviousAttempt?.SubScore, FindSessionProfile(mode, profile)?.BestSubScore ?? 0f);
        if (_positionRaceText != null)
            _positionRaceText.Text = LocalizationTools.FormatOrdinal((int)counted.Score);
        Show(_nextRaceStartPositionText, mode.GetGPEventSessionIndex() == 0);
        int points = GPEventHelper.GetGPPointToShow(counted.Points);
        // Positions that aren't in the points array give no points.
        int placePoints = mode.GetGPEventSerie()?.PointsArray.ElementAtOrDefault((int)counted.Score - 1) ?? 0;
        Write(_timeRewardPointsText, Points, $"{points - placePoints}");
        Write(_positionRewardPointsText, Points, $"+ {placePoints}");
        CountPoints(mode, profile, points);
    }

    /// <summary>Returns the current attempt and the best attempt so far. Only the best attempt counts.</summary>
    private protected static (GrandPrixAttempt Driven, GrandPrixAttempt Counted) GetAttempts(GrandPrixRaceMode mode)
    {
        GrandPrixAttempt driven = mode.GrandPrixRewardsHolder?.Attempt ?? new(0f, 0f, 0);
        return (driven, mode.BestAttempt ?? driven);
    }

    private static GPEventSessionProfile? FindSessionProfile(GrandPrixRaceMode mode, GPEventProfile? profile) =>
        mode.GetGPEventSerie() is { } serie
            ? profile?.GetSerieProfile(serie.Id)?.GetSessionProfile(GPEventManager.Instance.CurSessionUID)
            : null;

    /// <summary>Returns the qualifying times that decide the positions on the grid, or null if they aren't known.</summary>
    private GrandPrixGridTimes? FindGridTimes(GrandPrixRaceMode mode, GPEventDescription? description)
    {
        int season = GPEventManager.Instance.GetCurSeasonID();
        if (GPEventManager.Instance.GetEventSeasonProfile(season) is not { PoolId: var pool })
        {
            Logger.LogError(GetType().Name, $"Can not find GP Season event Profile for UID : {season}");
            return null;
        }
        if (
            description?.GetFirstSerieByType(GPEventSerieType.Race) is not { } race
            || pool >= race.PolePositionTimes.Count
            || pool >= race.R1PositionTimes.Count
        )
            return null;
        float objective = race.GetGPEventSessionDescriptionByIndex(0)?.Objectives?.GetObjectiveValuesForPoolId(pool)?.Value ?? 1f;
        return new GrandPrixGridTimes(
            race.PolePositionTimes[pool].Value,
            (int)objective,
            race.R1PositionTimes[pool].Value,
            race.MaxBeginRank,
            mode.GetObjectiveValue()
        );
    }

    /// <param name="former">Time of the best earlier attempt, or null if there is none.</param>
    /// <param name="record">The player's stored record, or 0 if there is none.</param>
    private void WriteTimes(float time, float? former, float record)
    {
        if (_actualTimeText != null)
            _actualTimeText.Text = FormatTime(time);
        float best = MathF.Min(time, MathF.Min(former ?? time, record > 0f ? record : time));
        Write(_bestTimeText, Time, former is null && record <= 0f ? "--:--.--" : FormatTime(best));
    }

    /// <summary>Formats a time in the same way as the table of all drivers.</summary>
    private static string FormatTime(float seconds) => StringFormattingTools.FormatTime(seconds, noSign: true);

    /// <summary>
    /// Returns the player's total points before this attempt. The profile's points for this session may be out of date, so the points of the best
    /// earlier attempt are used instead.
    /// </summary>
    private static int FindPointsBefore(GrandPrixRaceMode mode, GPEventProfile? profile) =>
        Math.Max(profile?.Points ?? 0, 0) - (FindSessionProfile(mode, profile)?.Points ?? 0) + GetBestPreviousPoints(mode);

    private static int GetBestPreviousPoints(GrandPrixRaceMode mode) =>
        GPEventHelper.GetGPPointToShow(mode.BestPreviousAttempt?.Points ?? 0);

    private void CountPoints(GrandPrixRaceMode mode, GPEventProfile? profile, int points)
    {
        int gained = points - GetBestPreviousPoints(mode);
        _isPointChange = gained > 0;
        if (_rewardFrieze == null)
            return;
        _rewardFrieze.ChangeValue(FindPointsBefore(mode, profile) + gained, PointsCursor);
        _rewardFrieze.AddOnValueJoinNext(PointsCursor, OnFriezePointJoint);
        _rewardFrieze.NbValueIncrementSec = gained / TIME_ANIMATION_POINTS;
    }
}
