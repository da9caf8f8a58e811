using SeasonalContent;

namespace Zorvik.UI;

/// <summary>A tier of a car event: its races, and behind them what they bring.</summary>
public sealed class TierUI : ICarEventStepUI
{
    [Authored] internal RaceUI _raceTemplate = null!;
    [Authored] internal TierRewardsUI _rewardsTemplate = null!;
    [Authored] internal UiRect _raceListParent = null!;
    [Authored] internal LocalizedRichText _tierName = null!;

    public List<RaceUI> RaceTiles { get; } = [];
    public TierRewardsUI RewardsTile { get; private set; } = null!;

    /// <summary>From 0.</summary>
    public int TierNumber { get; private set; }

    public void Init(CarEventUI screen, CarEventTierDescription tier, string carName)
    {
        TierNumber = screen.CarEventDesc.FindTierIndex(tier);
        _tierName.AddReplacementString("%%count%%", $"{TierNumber + 1}");
        foreach (CarEventRaceDescription race in tier.TierRaces)
        {
            RaceUI tile = Clone(_raceTemplate, _raceListParent);
            tile.Init(screen, race);
            tile.SceneObject.SetActive(true);
            RaceTiles.Add(tile);
        }
        RewardsTile = Clone(_rewardsTemplate, _raceListParent);
        RewardsTile.Init(screen, tier, TierNumber, carName);
        RewardsTile.SceneObject.SetActive(true);
    }

    /// <summary>A finished tier that hasn't paid yet still waits.</summary>
    public void Refresh()
    {
        RaceTiles.ForEach(static race => race.Refresh());
        SetState(RaceTiles.Exists(static race => race.CurrentState == State.Current) ? State.Current
            : RaceTiles.Exists(static race => race.CurrentState == State.Finished) ? State.Finished : State.Locked);
        RewardsTile.SetState(CurrentState == State.Finished && !RewardsTile.AreRewardsAlreadyConsumed() ? State.Current : CurrentState);
    }

    public void LoadImages()
    {
        RaceTiles.ForEach(static race => race.LoadImage());
        RewardsTile.LoadImage();
    }

    public void UnloadImages()
    {
        RaceTiles.ForEach(static race => race.UnloadImage());
        RewardsTile.UnloadImage();
    }
}
