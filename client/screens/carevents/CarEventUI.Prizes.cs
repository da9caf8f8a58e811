using System.Collections;
using Purchase;
using Transitions;
using Zorvik.Common.Player;

namespace Zorvik.UI;

// The strip of tiers glides to what matters, and each finished tier pays once.
public sealed partial class CarEventUI
{
    private const float Pause = 0.5f, EdgeMargin = 30f;

    /// <summary>Seconds.</summary>
    [Authored] internal float _focusDuration = 0.5f;
    [Authored] internal Ease _focusEase = Ease.InOutQuad;

    /// <summary>Amounts fly over the whole screen.</summary>
    [Authored] internal UiRect _animCanvas = null!;

    /// <summary>Covers the screen meanwhile. A press lets them arrive at once.</summary>
    [Authored] internal Button _animButton = null!;

    private Tween? _scrolling;
    private TierRewardsUI? _paying;

    /// <summary>Bound to the button.</summary>
    public void OnAnimButtonClicked()
    {
        if (_paying is { } tile) tile.Skip();
    }

    internal void FocusOnTier(TierUI tier)
    {
        if (tier.TierNumber == CurrentTierIndex && CurrentRace is { } race) FocusOverTime(race);
        else if (tier.RaceTiles.Count > 0) ScrollTo(_scroll.ComputeNormalizedPositionForLeftItem((UiRect)tier.RaceTiles[0].Transform, EdgeMargin));
    }

    internal void FocusOverTime(Component tile) => ScrollTo(_scroll.ComputeNormalizedPositionForCenteredItem((UiRect)tile.Transform, UiAxis.Horizontal));

    private void ScrollTo(float position)
    {
        _scrolling?.Kill();
        _scrolling = Tween.Value(() => _scroll.HorizontalNormalizedPosition, value => _scroll.HorizontalNormalizedPosition = value, position, _focusDuration).With(_focusEase);
    }

    /// <summary>The race that comes next, and after the last one the last prize.</summary>
    private UiRect? FindPlace() => (UiRect?)(CurrentRace?.Transform ?? _tiers.LastOrDefault()?.RewardsTile.Transform);

    private IEnumerator PayTiers()
    {
        foreach (TierUI tier in _tiers.Take(CurrentTierIndex).ToArray())
        {
            if (tier.RewardsTile.AreRewardsAlreadyConsumed()) continue;
            while (TransitionManager.TryGetInstance is { IsInTransition: true }) yield return null;
            yield return Pause;
            _animButton.SceneObject.SetActive(true);
            SetCurrentSelectable(_animButton.SceneObject);
            FocusOverTime(tier.RewardsTile);
            yield return _focusDuration;
            _paying = tier.RewardsTile;
            yield return _paying.Fly(_animCanvas);
            EndPaying();
        }
        if (!_animButton.SceneObject.ActiveSelf) yield break;
        _animButton.SceneObject.SetActive(false);
        if (FindPlace() is { } place) FocusOverTime(place);
        RefreshSelection();
    }

    /// <summary>Who leaves earlier gets it all the same. What the services refuse is tried again when the screen opens next.</summary>
    private void EndPaying()
    {
        if (_paying is not { PurchaseContext: { } prize } tile) return;
        _paying = null;
        tile.SetState(ICarEventStepUI.State.Finished);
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
