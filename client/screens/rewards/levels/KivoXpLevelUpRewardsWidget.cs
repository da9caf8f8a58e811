/*
 * Presents new levels one at a time as a modal window. LevelChangedEvent feeds InitializeReward,
 * which stores the level and asks the ModalWindowQueue for a turn; Show then fills the boxes and
 * hands the rewards to KivoRewardFeedbackManager. The collect button closes the popup, lets that
 * manager reveal the rewards and ends in OnRewardsCollected, which applies them locally, releases
 * held-back balances and requests a turn for the next level. Hide and Close only hide the popup
 * and collect nothing.
 */
using System.Globalization;
using Purchase;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Rewards;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>
/// Shows the player a new level and its rewards in the main menu. Each new level waits in the <see cref="ModalWindowQueue"/> for its turn.
/// </summary>
public sealed class KivoXpLevelUpRewardsWidget : Singleton<KivoXpLevelUpRewardsWidget>, IModalWindow
{
    /// <param name="isInWallet">Whether the reward's money is already in the wallet, because the level was reached during a race.</param>
    private sealed record LevelChangedData(
        ConsumablesDictionary consumable,
        GSMessageHelper.LevelUpGainedValuesHolder gainedValuesHolder,
        int level,
        List<RewardList> rewardLists,
        bool isInWallet
    );

    [Authored]
    internal LocalizedRichText _levelReachedText = null!;

    [Authored]
    internal RewardSocketFan? _rewardFan;

    /// <summary>Shows how many more points a deck's parts may cost in total.</summary>
    [Authored]
    internal GenericRewardItemUI? _rndPointsReward;

    [Authored]
    internal Label? _rndPointsIconNumber;

    /// <summary>Indexed by currency. Currencies without a box aren't shown.</summary>
    [Authored]
    internal List<GenericRewardItemUI?> _consumableRewards = [];

    [Authored]
    internal GenericRewardItemUI _stickersReward = new();

    [Authored]
    internal GenericRewardItemUI _liveryReward = new();

    [Authored]
    internal GenericRewardItemUI _packReward = new();

    [Authored]
    internal GenericRewardItemUI _itemsReward = new();

    [Authored]
    internal PopupWidget _popup = null!;

    /// <summary>Tells the player that they have a second deck now.</summary>
    [Authored]
    internal SceneObject? _lvlMultiDeckPopup;

    /// <summary>
    /// Levels still waiting. The level on screen has already been dequeued.
    /// </summary>
    private readonly Queue<LevelChangedData> _levelChangedData = [];
    /// <summary>
    /// The rewards of the level on screen. Null once they have been collected, which
    /// OnRewardsCollected treats as an empty list.
    /// </summary>
    private List<RewardList>? _rewardsToApply;
    /// <summary>
    /// Counts the stickers and liveries of the level on screen. The garage's notifications are
    /// refreshed only if it is above 0.
    /// </summary>
    private int _nbCustoReward;
    /// <summary>
    /// True from the start of Show until the rewards have been applied, so it covers the reveal as
    /// well as the popup.
    /// </summary>
    private bool _isDisplaying;
    /// <summary>
    /// OnRewardsCollected sets this back to true, so a caller that sets it to false has to do so
    /// again for a later level.
    /// </summary>
    private bool _isEquipPartDisplay = true;
    /// <summary>
    /// True only while this widget itself holds the balances back, so that it doesn't end a delay
    /// started by another screen.
    /// </summary>
    private bool _areBalancesDeferred;
    private Listeners<Action> _levelUpRewardCollectedEvent;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action LevelUpRewardCollectedEvent
    {
        add => _levelUpRewardCollectedEvent.Add(value);
        remove => _levelUpRewardCollectedEvent.Remove(value);
    }

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    /// <summary>Whether the next rewards may have a button that opens the player's parts.</summary>
    public bool IsEquipPartDisplay
    {
        get => _isEquipPartDisplay;
        set => _isEquipPartDisplay = value;
    }

    /// <summary>Whether a new level or one of its rewards is being shown.</summary>
    public bool IsDisplaying => _isDisplaying;

    public ModalWindowOrder Order => ModalWindowOrder.Level;

    /// <summary>Queues a new level.</summary>
    public void InitializeReward(
        int level,
        GSMessageHelper.LevelUpGainedValuesHolder gainedValuesHolder,
        ConsumablesDictionary consumableRewards,
        List<RewardList> rewardLists
    )
    {
        // LevelChanged is read now and stored with the level, because it may have another value by
        // the time the level is shown.
        _levelChangedData.Enqueue(
            new LevelChangedData(
                consumableRewards,
                gainedValuesHolder,
                level,
                rewardLists,
                isInWallet: KivoPlayerInfoManager.TryGetInstance?.LevelChanged == true
            )
        );
        // Only the first waiting level asks for a turn. If levels 5 and 6 arrive together, 5 asks
        // and 6 finds a count of 2; once 5 is collected, OnRewardsCollected asks for 6.
        if (_levelChangedData.Count == 1 && !_isDisplaying)
            Enqueue();
    }

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    /// <summary>Shows the first queued level. If that fails, its rewards are still applied, and the next level follows.</summary>
    public void Show()
    {
        try
        {
            Show(_levelChangedData.Dequeue());
        }
        catch (Exception error)
        {
            // The collection step also releases the balances, clears the display flag and raises
            // the closing event, so a failed window doesn't block those behind it.
            Log.Exception(error, this);
            _popup.Hide();
            OnRewardsCollected();
        }
    }

    public void Hide() => Close();

    public void Close() => _popup.Hide();

    public void ResetFan() => _rewardFan?.ResetRotations();

    public void RefreshFan() => _rewardFan?.AutoPlaceFan();

    /// <summary>Bound to the button.</summary>
    public void OnCollectButtonClick()
    {
        // The back action of LevelUpPopup ends up here too. Input that arrives when the popup
        // isn't open is ignored, so it can't start another collection.
        if (!_popup.IsOpen)
            return;
        Close();
        // With a manager, the rewards are applied when it calls back after the reveal; without
        // one, they are applied at once.
        if (KivoRewardFeedbackManager.TryGetInstance is { } reveal)
            reveal.DisplayAllRewards(OnRewardsCollected, _isEquipPartDisplay);
        else
            OnRewardsCollected();
    }

    /// <summary>Updates the garage's notifications.</summary>
    public void OnRewardsDisplayed() => KivoCustomizationHelpers.RefreshMainMenuCustoNotifications(_nbCustoReward);

    protected override void OnFirstFrame()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LevelChangedEvent += InitializeReward;
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LevelChangedEvent -= InitializeReward;
        // The switches are static members of WalletProfile and would stay off after this widget is
        // gone.
        ApplyDeferredBalances();
        _rewardsToApply = null;
        _levelChangedData.Clear();
        base.OnDestroy();
    }

    private void Show(LevelChangedData change)
    {
        // These fields are set before the steps that are more likely to throw, because the catch
        // in the public Show relies on _rewardsToApply to apply this level's rewards.
        _isDisplaying = true;
        _rewardsToApply = change.rewardLists;
        _nbCustoReward = 0;
        if (change.isInWallet)
            SubtractRewards(change.consumable);
        DeferBalances();
        // Fetch the player's parts, because the reveal shows how many copies of a new part the player has.
        UpdateDeck(null);
        ShowPoints(change);
        ShowCurrencies(change.consumable);
        ShowItems(change.rewardLists);
        _levelReachedText.AddReplacementString("%%playerLevel%%", change.level.ToString(CultureInfo.InvariantCulture));
        // Shown only on the step from one deck to more: the level before must have had exactly 1
        // deck. Going from 2 decks to 3 doesn't show it.
        _lvlMultiDeckPopup?.SetActive(
            change.gainedValuesHolder.DecksCountGained > 0 && KivoExperienceHelpers.GetDeckCount(change.level - 1) == 1
        );
        _popup.Show();
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Congratulations);
        // Comes after the boxes have been shown or hidden, because the fan keeps only sockets with
        // an active box. The fan works in two late frames: it collects the sockets in the first
        // and places them in the next.
        RefreshFan();
    }

    /// <summary>Applies the rewards to the local profile; the services have already granted them. Then queues the next level.</summary>
    private void OnRewardsCollected()
    {
        // An error here is only logged, so that the clean-up, the events and the next level below
        // still get their turn.
        try
        {
            if (KivoPlayerProfile.Current is { } player)
                foreach (RewardList list in _rewardsToApply ?? [])
                    RewardsHelper.Apply(list, player);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        // Comes after the local rewards. In the other order they would be added on top of restored
        // balances that may already include them.
        ApplyDeferredBalances();
        // Cleared before the events below, so that a level queued by one of their handlers can ask
        // for its turn.
        _isDisplaying = false;
        Common.MainMenu.MainMenu.Current?.UIMainMenu?.Header?.UpdateHeader();
        // The part notifications are refreshed in the callback, because they depend on the updated
        // parts.
        UpdateDeck(static (_, _) => RnDHelpers.RefreshMainMenuPartNotifications());
        _rewardsToApply = null;
        if (_nbCustoReward > 0)
            OnRewardsDisplayed();
        if (_levelChangedData.Count > 0)
            Enqueue();
        _levelUpRewardCollectedEvent.Alive?.Invoke();
        _isEquipPartDisplay = true;
        _windowClosedEvent.Alive?.Invoke(this);
    }

    private static void UpdateDeck(Action<bool, RnDProfile?>? callback)
    {
        // Without the manager or a profile there is no request, and the callback isn't called
        // either.
        if (GSManager.HasInstance && KivoPlayerProfile.Current is { } player)
            RnDHelpers.UpdateDeck(player, callback);
    }

    /// <summary>Removes the rewards from the displayed balance until the player collects them.</summary>
    private void SubtractRewards(ConsumablesDictionary gained)
    {
        if (KivoPlayerProfile.Current?.WalletProfile is not { } wallet)
            return;
        // Touches only currencies that have a box here and take their balance from the services. A
        // balance of 500 with 200 gained shows 300; a balance of 100 stops at 0 instead of -100.
        // No wallet event is raised.
        foreach ((Consumable currency, float amount) in gained)
            if (GetRewardItem(currency) is not null && WalletProfile.IsConsumableSetFromServerEnabled(currency))
                wallet.ApplyCurrency(currency, MathF.Max(wallet.GetCurrency(currency) - amount, 0f), silent: true, raiseEvent: false);
    }

    /// <summary>
    /// Delays new balances from the services until the player has collected the rewards. Does nothing if another screen already delays them.
    /// </summary>
    private void DeferBalances()
    {
        // The resource point switch stands for both, as EnableServerBalances sets the two
        // together.
        if (_areBalancesDeferred || !WalletProfile.IsConsumableSetFromServerEnabled(Consumable.ResourcePoint))
            return;
        _areBalancesDeferred = true;
        EnableServerBalances(false);
    }

    private void ApplyDeferredBalances()
    {
        if (!_areBalancesDeferred)
            return;
        _areBalancesDeferred = false;
        EnableServerBalances(true);
        // Switching the updates back on affects only later balances, so the latest one held back
        // is requested explicitly.
        KivoPlayerProfile.Current?.WalletProfile.RestoreLatestCurrenciesServerValues(triggerWalletChangedEvent: true);
    }

    private static void EnableServerBalances(bool isAllowed)
    {
        WalletProfile.EnableSetResourcePointsFromServer(isAllowed);
        WalletProfile.EnableSetKivoTicketsFromServer(isAllowed);
    }

    /// <summary>
    /// The numeric value of the currency is the index, so the order of the authored list must match
    /// the enum. An index outside the list gives null.
    /// </summary>
    private GenericRewardItemUI? GetRewardItem(Consumable currency) => _consumableRewards.ElementAtOrDefault((int)currency);

    private void ShowPoints(LevelChangedData change)
    {
        if (_rndPointsReward is not { } box)
            return;
        // The box shows the gain and the icon shows the total for the new level: with 5 gained and
        // a total of 40, the box has 5 and the icon 40.
        int gained = change.gainedValuesHolder.RndPointsGained;
        string total = KivoExperienceHelpers.GetRnDPoints(change.level).ToString(CultureInfo.InvariantCulture);
        box.Amount = gained;
        box.DisplayAmount();
        if (_rndPointsIconNumber != null)
            _rndPointsIconNumber.Text = total;
        if (gained <= 0 || KivoRewardFeedbackManager.TryGetInstance is not { } reveal)
            return;
        reveal.AddSpecialRewardFeedback(SpecialRewardType.RnDPoints, gained);
        reveal.AddSpecialRewardInfos(SpecialRewardType.RnDPoints, [total]);
    }

    private void ShowCurrencies(ConsumablesDictionary gained)
    {
        // The dictionary names only the currencies of this level, so a box left over from the
        // previous level has to be hidden first.
        foreach (GenericRewardItemUI? box in _consumableRewards)
            box?.Container?.SetActive(false);
        foreach ((Consumable currency, float amount) in gained)
        {
            if (GetRewardItem(currency) is not { } box)
                continue;
            // The cast drops the fraction: 12.7 is shown as 12, and an amount below 1 becomes 0,
            // which hides the box.
            box.Amount = (int)amount;
            box.DisplayAmount();
        }
    }

    private void ShowItems(List<RewardList> rewardLists)
    {
        // The boxes are reused for each level and ShowItem counts up from the current value, so
        // they have to start at 0.
        _itemsReward.Amount = 0;
        _liveryReward.Amount = 0;
        _stickersReward.Amount = 0;
        List<PerformancePartDescription> parts = [];
        foreach (string id in rewardLists.SelectMany(static list => list.Items))
            if (RewardsHelper.GetItemDescription(id) is { } item)
                ShowItem(item, parts);
        // Parts go to the reveal as one list, whereas ShowItem hands over other items one by one.
        if (parts.Count > 0)
            KivoRewardFeedbackManager.TryGetInstance?.SetPartsFeedback(parts);
        // Counts the parts found, not packs: three parts give 3.
        _packReward.Amount = parts.Count;
        ReadOnlySpan<GenericRewardItemUI> rewardBoxes = [_stickersReward, _liveryReward, _itemsReward, _packReward];
        foreach (GenericRewardItemUI box in rewardBoxes)
            box.DisplayAmount();
    }

    private void ShowItem(ItemDescription item, List<PerformancePartDescription> parts)
    {
        GenericRewardItemUI box;
        switch (item.Type)
        {
            case PurchaseType.PerformancePart:
                if (RewardsHelper.FindPart(item) is { } part)
                    parts.Add(part);
                // Returns before the shared steps below, because ShowItems counts and reveals the
                // parts itself.
                return;
            case PurchaseType.KivoSticker:
                box = _stickersReward;
                if (RewardPictures.FindPath(item.Type, item.UniqueID, out _) is { } picture)
                    box.LoadImage(picture);
                break;
            case PurchaseType.Livery:
                box = _liveryReward;
                break;
            case PurchaseType.OfficialHelmet or PurchaseType.Vehicle:
                box = _itemsReward;
                break;
            default:
                // The item gets no box and no reveal, but it stays in the list that
                // OnRewardsCollected applies.
                Logger.LogError(
                    nameof(KivoXpLevelUpRewardsWidget),
                    $"[{typeof(KivoXpLevelUpRewardsWidget).FullName}] You are trying to reward an un-handled reward type: {item.Type}"
                );
                return;
        }
        box.Amount++;
        // Two stickers, a livery and a helmet give 3, as the helmet isn't counted.
        if (item.Type is PurchaseType.KivoSticker or PurchaseType.Livery)
            _nbCustoReward++;
        KivoRewardFeedbackManager.TryGetInstance?.AddItemRewardFeedback(item);
    }
}
