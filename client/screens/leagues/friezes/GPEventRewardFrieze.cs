using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows the tiers of a grand prix with the player's current and best points.</summary>
public sealed class GPEventRewardFrieze : FriezeWidget
{
    public const int BEST_SCORE_INDEX_CURSOR = 0;
    public const int ACTUAL_SCORE_INDEX_CURSOR = 1;

    /// <summary>
    /// Cursor for the player's total points, which the screen must set. The other cursors read their points from the player's profile. Not every
    /// frieze has this cursor.
    /// </summary>
    public const int SumCursor = 2;

    public const float TIME_ANIMATION_POINTS = 5f;

    private GPEventDescription? _eventDescription;
    private GPEventProfile? _eventProfile;

    public void Init(GPEventDescription? eventDescription, GPEventProfile? eventProfile)
    {
        _eventDescription = eventDescription;
        _eventProfile = eventProfile;
        Init();
    }

    /// <param name="sum">The initial points of <see cref="SumCursor"/>. Tiers up to this value are shown as collected from the start.</param>
    public void Init(GPEventDescription? eventDescription, GPEventProfile? eventProfile, float sum)
    {
        InitValue(sum, SumCursor);
        Init(eventDescription, eventProfile);
    }

    protected override void InitReward()
    {
        if (_eventDescription is not { } prix)
        {
            Logger.Log(nameof(GPEventRewardFrieze), "Event description is null (normal behaviour in some cases)");
            return;
        }
        MaxValue = 0f;
        int pool = GPEventManager.TryGetInstance?.GetCurSeasonDescription() is { } season ? GPEventHelper.GetLeaguePool(season) : 0;
        List<GPEventRewardsWithCondition> tiers = prix.GPEventRewardsWithCondition;
        foreach (GPEventRewardsWithCondition tier in tiers)
        {
            int points = GPEventHelper.GetGPPointToShow(tier.MinValue);
            MaxValue = MathF.Max(MaxValue, points);
            SceneObject reward = AddReward(points, tiers.Count);
            reward.GetComponent<GPEventLevelReward>()?.InitDescriptionContainer(tier.GetRewardForLeaguePool(pool));
            reward.GetComponentInChildren<GPEventRewardTypeSprite>(includeInactive: true)?.Show(tier.RewardQuality);
        }
    }

    /// <summary>Animates the points gained since the last visit, and raises the best score if necessary.</summary>
    protected override void InitCursorValue()
    {
        float points = Math.Max(_eventProfile?.Points ?? 0, 0);
        float previous = Math.Max(_eventProfile?.PreviousPoints ?? 0, 0);
        CursorContainer actual = CursorArray[ACTUAL_SCORE_INDEX_CURSOR];
        CursorContainer best = CursorArray[BEST_SCORE_INDEX_CURSOR];
        bool runs = IsDynamics && points > previous;
        actual.Value = runs ? previous : points;
        actual.NextValue = points;
        best.Value = best.NextValue = _eventProfile?.BestPoints ?? 0;
        if (runs)
        {
            actual.ValueJoinNextValueEvent += OnPointsReachNextValue;
            NbValueIncrementSec = (points - previous) / TIME_ANIMATION_POINTS;
        }
        actual.AddThresholdCursorEvent(BEST_SCORE_INDEX_CURSOR, OnScoreBetterThanBest);
    }

    private void OnPointsReachNextValue()
    {
        _eventProfile?.SetPreviousPointToPoint();
        CursorArray[ACTUAL_SCORE_INDEX_CURSOR].ValueJoinNextValueEvent -= OnPointsReachNextValue;
    }

    private void OnScoreBetterThanBest(float scoreValue)
    {
        CursorContainer best = CursorArray[BEST_SCORE_INDEX_CURSOR];
        best.Value = scoreValue;
        best.NextValue = CursorArray[ACTUAL_SCORE_INDEX_CURSOR].NextValue;
    }
}
