using System.Collections;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The reward for finishing a tier: money, and a lower price of the event's car.</summary>
public sealed class TierRewardsUI : ICarEventStepUI
{
    // Texts with the placeholders "%%count%%" and "%%carName%%".
    [Authored]
    internal LocalizedRichText _tierLoc = null!;

    [Authored]
    internal LocalizedRichText _promoCarLoc = null!;

    /// <summary>One for each reward.</summary>
    [Authored]
    internal TextCounter[] _rewardCounters = [];

    [Authored]
    internal Label _rebateText = null!;

    [Authored]
    internal Label _tierText = null!;

    [Authored]
    internal Label _titleText = null!;

    [Authored]
    internal Label _promoSaveText = null!;

    [Authored]
    internal Label _promoCarText = null!;

    [Authored]
    internal SceneObject _halo = null!;

    [Authored]
    internal SceneObject _finishedPanel = null!;

    [Authored]
    internal Color _finishedTextColor = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Image _rewardsPicture = null!;

    [Authored]
    internal TextCounterTransfertAnimation _transfertAnimation = null!;

    private readonly ChampionshipDiapoLoader _picture = new();
    private CarEventTierDescription? _tier;
    private QuorPurchaseContext? _purchaseContext;
    private Routine? _animationRoutine;
    private Action<TierRewardsUI>? _animationFinished;

    /// <summary>Whether the rewards are flying to the header.</summary>
    public bool IsAnimating => _animationRoutine is not null;
    public QuorPurchaseContext? PurchaseContext => _purchaseContext;

    public void Init(CarEventDescription description, CarEventUI screen, CarEventTierDescription tier, QuorVehicleProfile? car, State state)
    {
        Init(description, screen);
        _tier = tier;
        InitPurchaseContext();
        Refresh(state);
        int number = description.FindTierIndex(tier);
        _tierLoc.AddReplacementString("%%count%%", $"{number + 1}");
        _promoCarLoc.AddReplacementString("%%carName%%", car is null ? "" : VehicleHelpers.GetModelName(car));
        if (CurrentState != State.Finished)
            ShowRewards();
        _rebateText.Text =
            $"-{CarEventUI.ComputeRebate(screen.CarPrices.GetValueOrDefault(number + 1), screen.CarPrices.GetValueOrDefault(0))} %";
    }

    /// <summary>Updates the state. A finished tier counts as current until its rewards are paid.</summary>
    /// <param name="state">State of the tier.</param>
    public void Refresh(State state) => SetState(state == State.Finished && !AreRewardsAlreadyConsumed() ? State.Current : state);

    /// <summary>Returns whether the rewards have been paid. Also true if the tier has none.</summary>
    public bool AreRewardsAlreadyConsumed() => _purchaseContext?.IsOwned != false;

    public override void SetState(State state)
    {
        base.SetState(state);
        _finishedPanel.SetActive(state == State.Finished);
        _halo.SetActive(state == State.Current);
        if (state != State.Finished)
            return;
        ReadOnlySpan<Label> texts = [_tierText, _titleText, _promoSaveText, _promoCarText];
        foreach (Label text in texts)
            text.Color = _finishedTextColor;
        foreach (TextCounter counter in _rewardCounters)
            counter.SceneObject.SetActive(false);
    }

    /// <summary>
    /// Starts to send the rewards to the header, one after another. During the animation, a call makes the current reward arrive immediately instead.
    /// </summary>
    /// <returns>Whether the animation was started.</returns>
    public bool TryStartAnimation(Action<TierRewardsUI> finished)
    {
        if (IsAnimating)
        {
            if (_transfertAnimation.IsStarted)
                _transfertAnimation.SkipAnimation();
            return false;
        }
        _animationFinished = finished;
        _animationRoutine = StartRoutine(AnimateRewards());
        return true;
    }

    /// <summary>Ends the animation immediately.</summary>
    public void EndAnimation()
    {
        if (_animationRoutine is not { } running)
            return;
        StopRoutine(running);
        if (_transfertAnimation.IsStarted)
            _transfertAnimation.SkipAnimation();
        Finish();
    }

    public override void LoadImage() => Load(_picture, _rewardsPicture, _tier?.RewardsIllustrationResourcePath ?? "", "Rewards Picture");

    public override void UnloadImage() => _picture.UnloadDiapoSprite();

    protected override void OnDestroy()
    {
        UnloadImage();
        _tier = null;
        _purchaseContext = null;
        _animationFinished = null;
        base.OnDestroy();
    }

    private void InitPurchaseContext() =>
        _purchaseContext = _tier?.GetPurchasableTierDescription() is { } prize
            ? new QuorPurchaseContext(prize, count: 1, instantPurchase: true, CarEventProfile)
            : null;

    private void ShowRewards()
    {
        IReadOnlyList<Reward> rewards = _purchaseContext?.GetRewards(disregardPurchaseHistory: false) ?? [];
        if (rewards.Count > _rewardCounters.Length)
        {
            Logger.LogError(
                nameof(TierRewardsUI),
                $"There's more than {_rewardCounters.Length} rewards for this tier, some rewards won't be displayed."
            );
        }
        for (int i = 0; i < _rewardCounters.Length; i++)
        {
            _rewardCounters[i].SceneObject.SetActive(i < rewards.Count);
            if (i < rewards.Count)
            {
                _rewardCounters[i].CounterUnit = rewards[i].Type;
                _rewardCounters[i].Value = rewards[i].Value;
            }
        }
    }

    private IEnumerator AnimateRewards()
    {
        // Wait until the caller has stored the routine.
        yield return null;
        foreach (TextCounter counter in _rewardCounters)
        {
            if (!counter.SceneObject.ActiveSelf)
                continue;
            _transfertAnimation.Reset();
            // Move the counter out of the strip, which would clip it.
            counter.Transform.SetParent(CarEventUI.AnimCanvas);
            counter.Transform.LocalPosition = counter.Transform.LocalPosition with { Z = 0f };
            _transfertAnimation.StartCounter = counter;
            if (_transfertAnimation.TryFindEndInHeader())
                _transfertAnimation.StartAnimation();
            while (_transfertAnimation.IsStarted)
                yield return null;
            counter.SceneObject.SetActive(false);
        }
        Finish();
    }

    private void Finish()
    {
        SetState(State.Finished);
        Action<TierRewardsUI>? finished = _animationFinished;
        _animationRoutine = null;
        _animationFinished = null;
        finished?.Invoke(this);
    }
}
