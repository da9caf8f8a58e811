using System.Collections;
using Purchase;
using Transitions;
using Zorvik.Common.Player;

namespace Zorvik.UI;

// Each finished tier pays once, while the player looks at it.
public sealed partial class CarEventUI
{
    private const float Pause = 0.5f;

    /// <summary>Amounts fly over the whole screen.</summary>
    [Authored] internal UiRect _animCanvas = null!;

    /// <summary>Covers the screen meanwhile. A press lets them arrive at once.</summary>
    [Authored] internal Button _animButton = null!;

    private TierUI? _pendingTier;

    public UiRect AnimCanvas => _animCanvas;

    /// <summary>Bound to the button.</summary>
    public void OnAnimButtonClicked()
    {
        if (_pendingTier is { RewardsTile.IsAnimating: true } tier) tier.TryStartRewardsAnimation(OnRewardsAnimationFinished);
    }

    /// <summary>The last tier has no race behind it, and an earlier one may have been left out: all that are finished count.</summary>
    private IEnumerator CheckRewards()
    {
        foreach (TierUI tier in _tiers.Take(_currentTierIndex).ToArray())
        {
            if (tier.RewardsTile.AreRewardsAlreadyConsumed()) continue;
            while (TransitionManager.TryGetInstance is { IsInTransition: true }) yield return null;
            yield return Pause;
            _animButton.SceneObject.SetActive(true);
            SetCurrentSelectable(_animButton.SceneObject);
            _pendingTier = tier;
            FocusOnTierRewardsOverTime(tier, _focusDuration);
            // Amounts leave from where the prize lies then.
            while (_scrollTween is { IsDone: false }) yield return null;
            tier.TryStartRewardsAnimation(OnRewardsAnimationFinished);
            while (tier.RewardsTile.IsAnimating) yield return null;
        }
        if (!_animButton.SceneObject.ActiveSelf) yield break;
        _animButton.SceneObject.SetActive(false);
        if (FindRaceTileFromIndex(_currentRaceGlobalIndex) is { } race) FocusOnRaceOverTime(race, _focusDuration);
        RefreshSelection();
    }

    private void OnRewardsAnimationFinished(TierRewardsUI rewardsTile) => EndPaying();

    /// <summary>Who leaves earlier gets it all the same. What the services refuse is tried again when the screen opens next.</summary>
    private void EndPaying()
    {
        if (_pendingTier is not { RewardsTile.PurchaseContext: { } prize } tier) return;
        _pendingTier = null;
        tier.RewardsTile.SetState(ICarEventStepUI.State.Finished);
        PurchaseHelper.SafePurchase(prize, null, static (_, rewards) =>
        {
            // He has just seen them.
            foreach (RewardList list in rewards ?? [])
            {
                if (GameManager.TryGetInstance?.PlayerProfile is { } player) list.ApplyRewardsToProfile(player, silent: false);
                list.AlreadyConsumed = true;
            }
        });
    }
}
