/*
 * Builds one tier of a car event from templates: a tile for each race, then a reward tile under
 * the same parent. The tier has no state of its own to load; it derives one from its race tiles
 * and passes it on to the reward tile. Updates therefore run in a fixed order: races, tier,
 * reward. Init must come before the refresh, image and animation calls, since they use the reward
 * tile that it creates.
 */
using QuorProfile;
using SeasonalContent;

namespace Zorvik.UI;

/// <summary>A tier of a car event: its races, followed by their reward.</summary>
public sealed class TierUI : ICarEventStepUI
{
    [Authored]
    internal RaceUI _raceTemplate = null!;

    [Authored]
    internal TierRewardsUI _rewardsTemplate = null!;

    [Authored]
    internal UiRect _raceListParent = null!;

    /// <summary>Text with the placeholder "%%count%%".</summary>
    [Authored]
    internal LocalizedRichText _tierName = null!;

    private readonly List<RaceUI> _raceTiles = [];
    private TierRewardsUI? _rewardsTile;
    private int _tierIndex;

    public List<RaceUI> RaceTiles => _raceTiles;
    /// <summary>
    /// Null before Init and after OnDestroy, despite the declared type.
    /// </summary>
    public TierRewardsUI RewardsTile => _rewardsTile!;

    /// <summary>Number of the tier, from 0.</summary>
    public int TierNumber => _tierIndex;

    public void Init(CarEventDescription description, CarEventUI screen, CarEventTierDescription tier, QuorVehicleProfile? car)
    {
        Init(description, screen);
        _tierIndex = description.FindTierIndex(tier);
        // The index counts from 0 but the player sees it from 1, so index 2 is written as 3.
        _tierName.AddReplacementString("%%count%%", $"{_tierIndex + 1}");
        foreach (CarEventRaceDescription race in tier.TierRaces)
        {
            RaceUI tile = Clone(_raceTemplate, _raceListParent);
            tile.Init(description, screen, race);
            tile.SceneObject.SetActive(true);
            _raceTiles.Add(tile);
        }
        CheckState();
        _rewardsTile = Clone(_rewardsTemplate, _raceListParent);
        _rewardsTile.Init(description, screen, tier, car, CurrentState);
        _rewardsTile.SceneObject.SetActive(true);
    }

    public override void Refresh()
    {
        _raceTiles.ForEach(static race => race.Refresh());
        CheckState();
        RewardsTile.Refresh(CurrentState);
    }

    public override void LoadImage()
    {
        _raceTiles.ForEach(static race => race.LoadImage());
        RewardsTile.LoadImage();
    }

    public override void UnloadImage()
    {
        RewardsTile.UnloadImage();
        _raceTiles.ForEach(static race => race.UnloadImage());
    }

    /// <inheritdoc cref="TierRewardsUI.TryStartAnimation"/>
    public bool TryStartRewardsAnimation(Action<TierRewardsUI> finished) => RewardsTile.TryStartAnimation(finished);

    protected override void OnDestroy()
    {
        _raceTiles.Clear();
        _rewardsTile = null;
        base.OnDestroy();
    }

    /// <summary>
    /// A current race outweighs finished ones: Finished, Current, Locked gives Current, while
    /// Finished, Locked gives Finished. With neither, or with no races, the tier is Locked.
    /// </summary>
    private void CheckState() =>
        SetState(
            _raceTiles.Exists(static race => race.CurrentState == State.Current) ? State.Current
            : _raceTiles.Exists(static race => race.CurrentState == State.Finished) ? State.Finished
            : State.Locked
        );
}
