using System.Collections;
using Purchase;
using SeasonalContent;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>What a finished tier brings: money, and a lower price of the event's car.</summary>
public sealed class TierRewardsUI : ICarEventStepUI
{
    [Authored] internal LocalizedRichText _promoCarLoc = null!;
    [Authored] internal List<TextCounter> _rewardCounters = [];
    [Authored] internal Label _rebateText = null!, _titleText = null!;
    [Authored] internal SceneObject _halo = null!, _finishedPanel = null!;
    [Authored] internal Color _finishedTextColor = new(0.5f, 0.5f, 0.5f);
    [Authored] internal Image _rewardsPicture = null!;
    [Authored] internal TextCounterTransfertAnimation _transfertAnimation = null!;

    private readonly ChampionshipDiapoLoader _picture = new();
    private CarEventTierDescription _tier = null!;

    public QuorPurchaseContext? PurchaseContext { get; private set; }

    public void Init(CarEventUI screen, CarEventTierDescription tier, int number, string carName)
    {
        _tier = tier;
        if (tier.GetPurchasableTierDescription() is { } prize) PurchaseContext = new QuorPurchaseContext(prize, count: 1, instantPurchase: true, screen.CarEventProfile);
        _promoCarLoc.AddReplacementString("%%carName%%", carName);
        IReadOnlyList<Reward> rewards = PurchaseContext?.GetRewards(disregardPurchaseHistory: false) ?? [];
        if (rewards.Count > _rewardCounters.Count)
            Logger.LogError(nameof(TierRewardsUI), $"There's more than {_rewardCounters.Count} rewards for this tier, some rewards won't be displayed.");
        for (int i = 0; i < _rewardCounters.Count; i++)
        {
            _rewardCounters[i].SceneObject.SetActive(i < rewards.Count);
            if (i < rewards.Count) (_rewardCounters[i].CounterUnit, _rewardCounters[i].Value) = (rewards[i].Type, rewards[i].Value);
        }
        _rebateText.Text = $"-{CarEventUI.ComputeRebate(screen.CarPrices.GetValueOrDefault(number + 1), screen.CarPrices.GetValueOrDefault(0))} %";
    }

    /// <summary>What can't be had needs no waiting for.</summary>
    public bool AreRewardsAlreadyConsumed() => PurchaseContext?.IsOwned != false;

    public override void SetState(State state)
    {
        base.SetState(state);
        _finishedPanel.SetActive(state == State.Finished);
        _halo.SetActive(state == State.Current);
        if (state != State.Finished) return;
        _titleText.Color = _promoCarLoc.Label!.Color = _rebateText.Color = _finishedTextColor;
        foreach (TextCounter counter in _rewardCounters) counter.SceneObject.SetActive(false);
    }

    /// <summary>One amount after the other flies to the player's own.</summary>
    public IEnumerator Fly(UiRect sky)
    {
        foreach (TextCounter counter in _rewardCounters)
        {
            if (!counter.SceneObject.ActiveSelf) continue;
            _transfertAnimation.Reset();
            // The strip would cut it off.
            counter.Transform.SetParent(sky);
            _transfertAnimation.StartCounter = counter;
            if (_transfertAnimation.TryFindEndInHeader()) _transfertAnimation.StartAnimation();
            while (_transfertAnimation.IsStarted) yield return null;
            counter.SceneObject.SetActive(false);
        }
    }

    /// <summary>What is on its way arrives.</summary>
    public void Skip()
    {
        if (_transfertAnimation.IsStarted) _transfertAnimation.SkipAnimation();
    }

    public void LoadImage() => _picture.BeginLoadDiapoSprite(_rewardsPicture, _tier.RewardsIllustrationResourcePath);
    public void UnloadImage() => _picture.UnloadDiapoSprite();
}
