namespace Zorvik.UI;

// Scrolls the strip of tiers.
public sealed partial class CarEventUI
{
    private const float EdgeMargin = 30f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _focusDuration = 0.5f;

    [Authored]
    internal Ease _focusEase = Ease.InOutQuad;

    private Tween? _scrollTween;

    // Centres the race.

    public void FocusOnRace(RaceUI race) => _scroll.FocusOnItemCenter((UiRect)race.Transform);

    public void FocusOnRaceOverTime(RaceUI race, float duration) => ScrollTo(GetCentre(race), duration);

    /// <param name="raceIndex">Index across all tiers. Nothing moves if there is no such race.</param>
    public void FocusOnRace(int raceIndex)
    {
        if (FindRaceTileFromIndex(raceIndex) is { } race)
            FocusOnRace(race);
    }

    /// <inheritdoc cref="FocusOnRace(int)"/>
    public void FocusOnRaceOverTime(int raceIndex, float duration)
    {
        if (FindRaceTileFromIndex(raceIndex) is { } race)
            FocusOnRaceOverTime(race, duration);
    }

    public void FocusOnTierRewards(TierUI tier) => _scroll.FocusOnItemCenter((UiRect)tier.RewardsTile.Transform);

    public void FocusOnTierRewardsOverTime(TierUI tier, float duration) => ScrollTo(GetCentre(tier.RewardsTile), duration);

    /// <summary>Aligns the tier's first race with the left edge.</summary>
    public void FocusOnTierOverTime(TierUI tier, float duration)
    {
        if (tier.RaceTiles is [var first, ..])
            ScrollTo(_scroll.ComputeNormalizedPositionForLeftItem((UiRect)first.Transform, EdgeMargin), duration);
    }

    private float GetCentre(Component tile) => _scroll.ComputeNormalizedPositionForCenteredItem((UiRect)tile.Transform, UiAxis.Horizontal);

    private void OnTierClicked(NavigatorTierUI mark)
    {
        int tier = _tiers.IndexOf(mark.Tier);
        if (tier == _currentTierIndex)
            FocusOnRaceOverTime(_currentRaceGlobalIndex, _focusDuration);
        else if (tier >= 0)
            FocusOnTierOverTime(_tiers[tier], _focusDuration);
    }

    private void ScrollTo(float position, float duration)
    {
        _scrollTween?.Kill();
        _scrollTween = Tween
            .Value(() => _scroll.HorizontalNormalizedPosition, value => _scroll.HorizontalNormalizedPosition = value, position, duration)
            .With(_focusEase);
    }
}
