using System.Collections;
using Purchase;
using Transitions;
using Zorvik.Common.Player;

namespace Zorvik.UI;

// Pays the rewards of finished tiers, once each, while the screen is open.
public sealed partial class CarEventUI
{
    private const float Pause = 0.5f;

    /// <summary>Parent of the flying rewards, which are drawn above the rest of the screen.</summary>
    [Authored]
    internal UiRect _animCanvas = null!;

    /// <summary>Covers the screen while rewards fly to the header. A press skips the current animation.</summary>
    [Authored]
    internal Button _animButton = null!;

    private TierUI? _pendingTier;

    public UiRect AnimCanvas => _animCanvas;

    /// <summary>Bound to the button.</summary>
    public void OnAnimButtonClicked()
    {
        if (_pendingTier is { RewardsTile.IsAnimating: true } tier)
            tier.TryStartRewardsAnimation(OnRewardsAnimationFinished);
    }

    /// <summary>Pays the unpaid rewards of all finished tiers, one tier after the other.</summary>
    private IEnumerator CheckRewards()
    {
        foreach (TierUI tier in _tiers.Take(_currentTierIndex).ToArray())
        {
            if (tier.RewardsTile.AreRewardsAlreadyConsumed())
                continue;
            while (TransitionManager.TryGetInstance is { IsInTransition: true })
                yield return null;
            yield return Pause;
            _animButton.SceneObject.SetActive(true);
            SetCurrentSelectable(_animButton.SceneObject);
            _pendingTier = tier;
            FocusOnTierRewardsOverTime(tier, _focusDuration);
            // Scroll first: the rewards start from the tile's position.
            while (_scrollTween is { IsDone: false })
                yield return null;
            tier.TryStartRewardsAnimation(OnRewardsAnimationFinished);
            while (tier.RewardsTile.IsAnimating)
                yield return null;
        }
        if (!_animButton.SceneObject.ActiveSelf)
            yield break;
        _animButton.SceneObject.SetActive(false);
        if (FindRaceTileFromIndex(_currentRaceGlobalIndex) is { } race)
            FocusOnRaceOverTime(race, _focusDuration);
        RefreshSelection();
    }

    private void OnRewardsAnimationFinished(TierRewardsUI rewardsTile) => EndPaying();

    /// <summary>Pays the pending reward. If the payment fails, it is repeated the next time the screen opens.</summary>
    private void EndPaying()
    {
        if (_pendingTier is not { RewardsTile.PurchaseContext: { } prize } tier)
            return;
        _pendingTier = null;
        tier.RewardsTile.SetState(ICarEventStepUI.State.Finished);
        PurchaseHelper.SafePurchase(prize, null, static (_, rewards) =>
        {
            // The player has just seen these rewards. Apply them now, and mark them as received.
            foreach (RewardList list in rewards ?? [])
            {
                if (GameManager.TryGetInstance?.PlayerProfile is { } player)
                    list.ApplyRewardsToProfile(player, silent: false);
                list.AlreadyConsumed = true;
            }
        });
    }
}
