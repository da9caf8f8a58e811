using Zorvik.Kivo.Event;
using Zorvik.Localization;

namespace Zorvik.Kivo.Race.UI;

// What was reached, and what it leads to.
public abstract partial class GrandPrixEndRaceResultPanel
{
    public void SetQualifPanel(GrandPrixRaceMode mode, GPEventProfile? profile, GPEventDescription? description)
    {
        float time = 0f;
        mode.GrandPrixRewardsHolder?.TryGetPlayerRaceScore(out time);
        WriteTimes(time, FindSessionProfile(mode, profile)?.BestScore ?? 0f);
        if (FindGridTimes(mode, description) is not { } grid) return;
        int position = grid.FindPosition(time);
        Write(_positionQualifText, Ranking, LocalizationTools.FormatOrdinal(position));
        if (_nextPositionTimeQualifText != null)
        {
            _nextPositionTimeQualifText!.SceneObject.SetActive(position >= 2);
            if (position >= 2) Write(_nextPositionTimeQualifText, Time, FormatTime(grid.FindTime(position - 1)));
        }
        int points = GPEventHelper.GetGPPointToShow(mode.GrandPrixRewardsHolder?.RerwardPoints ?? 0);
        Write(_timeRewardPointsText, Points, $"{points}");
        CountPoints(profile, points);
    }

    public void SetRacePanel(GrandPrixRaceMode mode, GPEventProfile? profile)
    {
        float time = 0f, place = 0f;
        mode.GrandPrixRewardsHolder?.TryGetPlayerRaceSubScore(out time);
        mode.GrandPrixRewardsHolder?.TryGetPlayerRaceScore(out place);
        WriteTimes(time, FindSessionProfile(mode, profile)?.BestSubScore ?? 0f);
        if (_positionRaceText != null) _positionRaceText!.Text = LocalizationTools.FormatOrdinal((int)place);
        Show(_nextRaceStartPositionText, mode.GetGPEventSessionIndex() == 0);
        int points = GPEventHelper.GetGPPointToShow(mode.GrandPrixRewardsHolder?.RerwardPoints ?? 0);
        // Places beyond the table earn nothing.
        int placePoints = mode.GetGPEventSerie()?.PointsArray.ElementAtOrDefault((int)place - 1) ?? 0;
        Write(_timeRewardPointsText, Points, $"{points - placePoints}");
        Write(_positionRewardPointsText, Points, $"+ {placePoints}");
        CountPoints(profile, points);
    }

    private static GPEventSessionProfile? FindSessionProfile(GrandPrixRaceMode mode, GPEventProfile? profile) =>
        mode.GetGPEventSerie() is { } serie ? profile?.GetSerieProfile(serie.Id)?.GetSessionProfile(GPEventManager.Instance.CurSessionUID) : null;

    /// <summary>The race that follows says which time is worth which place.</summary>
    private GrandPrixGridTimes? FindGridTimes(GrandPrixRaceMode mode, GPEventDescription? description)
    {
        int season = GPEventManager.Instance.GetCurSeasonID();
        if (GPEventManager.Instance.GetEventSeasonProfile(season) is not { PoolId: var pool })
        {
            Logger.LogError(GetType().Name, $"Can not find GP Season event Profile for UID : {season}");
            return null;
        }
        if (description?.GetFirstSerieByType(GPEventSerieType.Race) is not { } race || pool >= race.PolePositionTimes.Count
            || pool >= race.R1PositionTimes.Count) return null;
        float wanted = race.GetGPEventSessionDescriptionByIndex(0)?.Objectives?.GetObjectiveValuesForPoolId(pool)?.Value ?? 1f;
        return new GrandPrixGridTimes(race.PolePositionTimes[pool].Value, (int)wanted, race.R1PositionTimes[pool].Value, race.MaxBeginRank,
            mode.GetObjectiveValue());
    }

    private void WriteTimes(float time, float best)
    {
        if (_actualTimeText != null) _actualTimeText!.Text = FormatTime(time);
        Write(_bestTimeText, Time, best > 0f ? FormatTime(best) : "--:--.--");
    }

    /// <summary>As the table of all drivers writes it.</summary>
    private static string FormatTime(float seconds) => StringFormattingTools.FormatTime(seconds, noSign: true);

    private void CountPoints(GPEventProfile? profile, int points)
    {
        _isPointChange = points > 0;
        if (_rewardFrieze == null) return;
        _rewardFrieze!.ChangeValue(Math.Max(profile?.Points ?? 0, 0) + points, PointsCursor);
        _rewardFrieze.AddOnValueJoinNext(PointsCursor, OnFriezePointJoint);
        _rewardFrieze.NbValueIncrementSec = points / TIME_ANIMATION_POINTS;
    }
}
