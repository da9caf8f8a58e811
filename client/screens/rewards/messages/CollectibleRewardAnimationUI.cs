/*
 * Flies collected currency to the header's counters and then grants the rewards. CollectRewards
 * stores its arguments, creates a start marker on the canvas and starts AnimateRewards, which
 * launches one flight per currency and keeps the marker in place until they end. The routine then
 * destroys its own object, and OnDestroy applies the rewards, runs the callback and raises
 * RewardCollectEnded. A normal end and an interruption therefore share one path, and an instance
 * serves a single collection.
 */
using System.Collections;
using Network;
using Purchase;
using Zorvik.Kivo.Rewards;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>
/// Moves rewards from where the player found them to the header. The rewards are applied at the end, even if the animation is interrupted.
/// </summary>
public sealed class CollectibleRewardAnimationUI : Component
{
    [Authored]
    internal TextCounterTransfertAnimation _rewardCounterAnimationTemplate = null!;

    [Authored]
    internal Canvas _animationsParentCanvas = null!;

    private Transform? _startTransform;
    private bool _isFromWorld;
    /// <summary>
    /// True while the animation runs. OnDisable uses it to recognise an interruption.
    /// </summary>
    private bool _collecting;
    /// <summary>
    /// Used as the start once the caller's object has been destroyed.
    /// </summary>
    private Vector3 _lastGoodPosition;
    /// <summary>
    /// Also tells OnDestroy whether a collection was started: if it is null, there is nothing to
    /// apply.
    /// </summary>
    private UITarget? _internalStartUITarget;
    private IReadOnlyList<RewardList> _collectedRewardsList = [];
    private Action<bool, QuorHttpRestRequestPool?>? _consumedCallback;
    private Listeners<Action<IReadOnlyList<RewardList>>> _rewardCollectEnded;

    public event Action<IReadOnlyList<RewardList>> RewardCollectEnded
    {
        add => _rewardCollectEnded.Add(value);
        remove => _rewardCollectEnded.Remove(value);
    }

    public TextCounterTransfertAnimation RewardCounterAnimationTemplate => _rewardCounterAnimationTemplate;
    public Canvas AnimationsParentCanvas => _animationsParentCanvas;

    /// <param name="startTransform">
    /// The object where the animation starts, in the UI or in the world. It may be destroyed during the animation.
    /// </param>
    /// <param name="consumedCallback">Called when the rewards have been applied. It may add its own requests to the pool.</param>
    public void CollectRewards(
        IReadOnlyList<RewardList> rewardLists,
        Transform? startTransform,
        Action<bool, QuorHttpRestRequestPool?>? consumedCallback
    )
    {
        _collectedRewardsList = rewardLists;
        _startTransform = startTransform;
        _consumedCallback = consumedCallback;
        // Anything that isn't a UiRect counts as an object in the world, including null.
        _isFromWorld = startTransform is not UiRect;
        // The flights start from this marker and not from the caller's object, which may disappear
        // on the way.
        var start = new SceneObject("CollectStart", typeof(UiRect));
        start.Transform.SetParent(_animationsParentCanvas.Transform, keepWorldPlace: false);
        _internalStartUITarget = start.AddComponent<UITarget>();
        StartRoutine(AnimateRewards());
    }

    /// <summary>Applies the rewards and reports them to the services. Skips lists that have already been applied.</summary>
    public static void ApplyRewardsToProfileAndConsume(
        IReadOnlyList<RewardList> rewardLists,
        Action<bool, QuorHttpRestRequestPool?>? consumedCallback
    )
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        // A pool is needed only if requests can share it: for several lists, or for a callback
        // that may add its own. A single list without a callback gets none.
        QuorHttpRestRequestPool? pool =
            consumedCallback is not null || rewardLists.Count > 1
                ? RequestHelper.Instance.CreateRequestPool(requestEmitter: null, isLocal: true)
                : null;
        foreach (RewardList list in rewardLists.Where(static list => !list.AlreadyConsumed))
        {
            RequestHelper.Instance.PerformConsumeRewards(list, player, callback: null, delay: null, pool);
            RewardsHelper.Apply(list, player, silent: true);
        }
        // Runs before PerformPool, so that requests added by the callback are sent with the
        // others.
        consumedCallback.Alive?.Invoke(true, pool);
        pool?.PerformPool();
    }

    protected override void OnDisable()
    {
        // Destroying the object leads to OnDestroy, so an animation that is cut short still grants
        // its rewards.
        if (_collecting)
            Destroy(SceneObject);
        _collecting = false;
    }

    protected override void OnDestroy()
    {
        if (_internalStartUITarget is not { } start)
            return;
        // Cleared before the rewards are applied, so that they can't be applied a second time
        // through this path.
        _internalStartUITarget = null;
        // The marker is a child of the canvas and may already have been destroyed with it.
        if (start != null)
            Destroy(start.SceneObject);
        ApplyRewardsToProfileAndConsume(_collectedRewardsList, _consumedCallback);
        _rewardCollectEnded.Alive?.Invoke(_collectedRewardsList);
        _startTransform = null;
        _consumedCallback = null;
    }

    private IEnumerator AnimateRewards()
    {
        _collecting = true;
        // The marker needs its position before the flights are launched from it.
        UpdateStartPosition();
        ConsumablesDictionary totals = [];
        // Adds up the lists by currency: 100 and 50 of the same currency give one flight of 150.
        foreach (RewardList list in _collectedRewardsList.Where(static list => !list.AlreadyConsumed))
            totals.BankConsumables(list.Rewards);
        // ToList runs the query once. Without it, each pass over the flights would launch new
        // ones. Currencies without a counter give null and are dropped here, but OnDestroy still
        // applies them.
        List<TextCounterTransfertAnimation> flights = totals
            .Where(static total => total.Value > 0f)
            .Select(total => Launch(total.Key, total.Value))
            .OfType<TextCounterTransfertAnimation>()
            .ToList();
        // With no flights the loop ends at once and the rewards are granted without a wait.
        while (flights.Exists(static flight => flight.IsStarted))
        {
            UpdateStartPosition();
            yield return null;
        }
        foreach (TextCounterTransfertAnimation flight in flights)
            Destroy(flight.SceneObject);
        // Cleared before Destroy, so that OnDisable doesn't take the normal end for an
        // interruption.
        _collecting = false;
        Destroy(SceneObject);
    }

    private TextCounterTransfertAnimation? Launch(Consumable currency, float amount)
    {
        if (GetAdequateTextCounter(currency) is not { } end)
            return null;
        TextCounterTransfertAnimation flight = Clone(_rewardCounterAnimationTemplate, _animationsParentCanvas.Transform);
        flight.SceneObject.SetActive(true);
        // The template must have a start counter. Unit, value and both ends are set before
        // StartAnimation, which needs them.
        flight.StartCounter!.CounterUnit = currency;
        flight.StartCounter.Value = amount;
        flight.AlternateStart = _internalStartUITarget;
        flight.End = end;
        flight.StartAnimation(amount);
        return flight;
    }

    /// <summary>Returns the currency's counter in the header, or null if there is none.</summary>
    private static TextCounter? GetAdequateTextCounter(Consumable currency)
    {
        // Without a header the result is null for each currency, and Launch then skips the flight.
        UIHeaderMenu? header = UIHeaderFinder.TryGetInstance?.Header;
        if (currency == Consumable.ResourcePoint)
            return header?.PlayerDollars;
        if (currency == Consumable.KivoTicket)
            return header?.PlayerGold;
        Log.Error($"[AchievementItem] Trying to get a counter for {currency}. This isn't in the header menu. This shouldn't happens.");
        return null;
    }

    private void UpdateStartPosition()
    {
        if (_startTransform != null)
            _lastGoodPosition = _startTransform.Position;
        Transform start = _internalStartUITarget!.Transform;
        // A world position has to be converted to the canvas's local space, while a UI position
        // can be copied directly.
        if (_isFromWorld)
            start.LocalPosition = _animationsParentCanvas.WorldToCanvasLocal(_lastGoodPosition);
        else
            start.Position = _lastGoodPosition;
    }
}
