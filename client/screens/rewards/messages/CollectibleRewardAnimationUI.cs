using System.Collections;
using Network;
using Purchase;
using Zorvik.Kivo.Rewards;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>Rewards fly from where the player has found them into the header. With its end, however that comes, they are his.</summary>
public sealed class CollectibleRewardAnimationUI : Component
{
    [Authored] internal TextCounterTransfertAnimation _rewardCounterAnimationTemplate = null!;
    [Authored] internal Canvas _animationsParentCanvas = null!;

    private Transform? _startTransform;
    private Vector3 _lastGoodPosition;
    private UITarget? _internalStartUITarget;
    private IReadOnlyList<RewardList> _collectedRewardsList = [];
    private Action<bool, QuorHttpRestRequestPool?>? _consumedCallback;
    private Listeners<Action<IReadOnlyList<RewardList>>> _rewardCollectEnded;

    public event Action<IReadOnlyList<RewardList>> RewardCollectEnded { add => _rewardCollectEnded.Add(value); remove => _rewardCollectEnded.Remove(value); }

    /// <param name="startTransform">On a screen or in the world. It may go while they fly.</param>
    /// <param name="consumedCallback">May add requests of its own to the pool.</param>
    public void CollectRewards(IReadOnlyList<RewardList> rewardLists, Transform? startTransform, Action<bool, QuorHttpRestRequestPool?>? consumedCallback)
    {
        (_collectedRewardsList, _startTransform, _consumedCallback) = (rewardLists, startTransform, consumedCallback);
        var start = new SceneObject("CollectStart", typeof(UiRect));
        start.Transform.SetParent(_animationsParentCanvas.Transform, keepWorldPlace: false);
        _internalStartUITarget = start.AddComponent<UITarget>();
        StartRoutine(AnimateRewards());
    }

    /// <summary>Lists that were handed over before are the player's already.</summary>
    public static void ApplyRewardsToProfileAndConsume(IReadOnlyList<RewardList> rewardLists, Action<bool, QuorHttpRestRequestPool?>? consumedCallback)
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player) return;
        QuorHttpRestRequestPool? pool = consumedCallback is not null || rewardLists.Count > 1
            ? RequestHelper.Instance.CreateRequestPool(requestEmitter: null, isLocal: true) : null;
        foreach (RewardList list in rewardLists.Where(static list => !list.AlreadyConsumed))
        {
            RequestHelper.Instance.PerformConsumeRewards(list, player, callback: null, delay: null, pool);
            RewardsHelper.Apply(list, player, silent: true);
        }
        consumedCallback.Alive?.Invoke(true, pool);
        pool?.PerformPool();
    }

    protected override void OnDisable()
    {
        if (_internalStartUITarget is not null) Destroy(SceneObject);
    }

    protected override void OnDestroy()
    {
        if (_internalStartUITarget is not { } start) return;
        _internalStartUITarget = null;
        if (start != null) Destroy(start.SceneObject);
        ApplyRewardsToProfileAndConsume(_collectedRewardsList, _consumedCallback);
        _rewardCollectEnded.Alive?.Invoke(_collectedRewardsList);
        (_startTransform, _consumedCallback) = (null, null);
    }

    private IEnumerator AnimateRewards()
    {
        UpdateStartPosition();
        ConsumablesDictionary totals = [];
        foreach (RewardList list in _collectedRewardsList.Where(static list => !list.AlreadyConsumed)) totals.BankConsumables(list.Rewards);
        List<TextCounterTransfertAnimation> flights = [.. totals.Where(static total => total.Value > 0f).Select(total => Launch(total.Key, total.Value)).OfType<TextCounterTransfertAnimation>()];
        while (flights.Exists(static flight => flight.IsStarted))
        {
            UpdateStartPosition();
            yield return null;
        }
        foreach (TextCounterTransfertAnimation flight in flights) Destroy(flight.SceneObject);
        Destroy(SceneObject);
    }

    private TextCounterTransfertAnimation? Launch(Consumable currency, float amount)
    {
        if (UIHeaderFinder.TryGetInstance?.Header?.GetTextCounterForConsumable(currency) is not TextCounter end)
        {
            Logger.LogError(nameof(CollectibleRewardAnimationUI), $"Trying to get a counter for {currency}. This isn't in the header menu.");
            return null;
        }
        TextCounterTransfertAnimation flight = Clone(_rewardCounterAnimationTemplate, _animationsParentCanvas.Transform);
        flight.SceneObject.SetActive(true);
        (flight.StartCounter!.CounterUnit, flight.StartCounter.Value) = (currency, amount);
        (flight.AlternateStart, flight.End) = (_internalStartUITarget, end);
        flight.StartAnimation(amount);
        return flight;
    }

    private void UpdateStartPosition()
    {
        if (_startTransform != null) _lastGoodPosition = _startTransform!.Position;
        Transform start = _internalStartUITarget!.Transform;
        if (_startTransform is UiRect) start.Position = _lastGoodPosition;
        else start.LocalPosition = Camera.Main is { } eye ? new Screen3D2DUtils(_animationsParentCanvas, eye).GetUIPosition(_lastGoodPosition) : Vector3.Zero;
    }
}
