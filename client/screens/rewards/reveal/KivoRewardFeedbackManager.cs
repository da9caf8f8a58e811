using Purchase;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>
/// Shows new rewards: first special rewards, then all parts as one pack of cards, then the items one by one. Callers add the rewards first, and then
/// start the sequence.
/// </summary>
public sealed class KivoRewardFeedbackManager : Singleton<KivoRewardFeedbackManager>
{
    public const string LABEL_NEXT = "COMMON_NEXT";
    public const string LABEL_BACK_TO_SHOP = "COMMON_OK";
    public const string CUSTOMIZATION_REWARD_TITLE_PREFIX = "CUSTOMISATION_";
    public const string REWARD_CAR_TITLE = "CUSTOMISATION_CAR_CHOICE";
    public const string REWARD_STICKER_TITLE = "CUSTOMISATION_STICKER_CHOICE";
    public const string REWARD_LIVERY_TITLE = "CUSTOMISATION_LIVERY_CHOICE";
    public const string REWARD_HELMET_TITLE = "CUSTOMISATION_HELMET_CHOICE";

    [Authored]
    internal PackRewardFeedback _packRewardFeedback = null!;

    [Authored]
    internal SpecialRewardFeedback _specialRewardFeedback = null!;

    [Authored]
    internal ItemRewardFeedback _itemRewardFeedback = null!;

    /// <summary>Contains the close button and the equip button. It's moved to the panel that is shown.</summary>
    [Authored]
    internal UiRect _buttons = null!;

    [Authored]
    internal Button _closeClicker = null!;

    [Authored]
    internal Button _equipClicker = null!;

    [Authored]
    internal LocalizedRichText _closeLabel = null!;

    /// <summary>Covers the screen while a caller waits for the services.</summary>
    [Authored]
    internal SceneObject _inputBlocker = null!;

    private readonly Queue<Action> _sequences = [];
    private bool _isShowing;
    private bool _allowEquipDisplay = true;
    private bool _isEquipButtonDisplayed = true;
    private Action? _closeCallback;

    private bool _wasRevealed;

    /// <summary>Blocks the keyboard while a caller waits for the services, because the input blocker doesn't.</summary>
    private AsyncOperationWaiting? _waiter;

    /// <summary>Whether a reward is being shown.</summary>
    public bool IsShowing => _isShowing;

    public PackRewardFeedback PackRewardFeedback => _packRewardFeedback;

    private IRewardFeedback[] Panels => [_specialRewardFeedback, _packRewardFeedback, _itemRewardFeedback];

    // Add rewards to the queues.

    public void SetPartsFeedback(IEnumerable<PerformancePartDescription> partsDescs) => _packRewardFeedback.SetPartsFeedback(partsDescs);

    public void AddItemRewardFeedback(ItemDescription itemDescription) => _itemRewardFeedback.AddReward(itemDescription);

    public void AddSpecialRewardFeedback(SpecialRewardType type, int quantity) => _specialRewardFeedback.AddRewardQuantity(type, quantity);

    public void AddSpecialRewardInfos(SpecialRewardType type, IReadOnlyList<string> infos) =>
        _specialRewardFeedback.AddRewardInfos(type, infos);

    /// <summary>Shows all queued rewards.</summary>
    /// <param name="callback">Called when the player has closed the last one. Also called if there are none.</param>
    /// <param name="displayEquipButton">Whether a pack may have a button that opens the page with the player's parts.</param>
    public void DisplayAllRewards(Action? callback, bool displayEquipButton) =>
        Begin(() =>
        {
            _allowEquipDisplay = displayEquipButton;
            _closeCallback = callback;
            DisplayNext();
        });

    /// <summary>Shows these parts, but not the queued ones.</summary>
    /// <param name="haveNext">Whether the caller has more to show afterwards.</param>
    public void DisplayPartsFeedback(IReadOnlyList<PerformancePartDescription> partsDesc, Action? callback, bool haveNext) =>
        Begin(() =>
        {
            SetCloseLabel(haveNext);
            ShowPack(partsDesc, callback, displayEquip: !(TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague()));
        });

    public void DisplayPackFromExternalList(IReadOnlyList<PerformancePartDescription> partsDesc, Action? callback, bool displayEquip) =>
        Begin(() => ShowPack(partsDesc, callback, displayEquip));

    /// <summary>Shows the queued parts.</summary>
    public void DisplayPack(Action? callback) => Begin(() => _packRewardFeedback.DisplayPack(() => End(callback)));

    /// <param name="closeLabelIdentifier">null for the default text.</param>
    public void ShowSpecialReward(
        SpecialRewardType type,
        Sprite? rewardIcon,
        string? titleText,
        int rewardQuantity,
        string? closeLabelIdentifier,
        Action? callback
    ) =>
        Begin(() =>
        {
            _isEquipButtonDisplayed = false;
            _specialRewardFeedback.AddRewardIcon(type, rewardIcon);
            _specialRewardFeedback.OverrideRewardTitleText(type, titleText);
            _specialRewardFeedback.AddRewardQuantity(type, rewardQuantity);
            _closeLabel.SetUniqueId(closeLabelIdentifier ?? LABEL_BACK_TO_SHOP);
            _specialRewardFeedback.DisplayReward(() => End(callback));
        });

    public void BlockInputs(bool block)
    {
        _inputBlocker.SetActive(block);
        if (block)
        {
            _waiter ??= AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
                IconPosition.Invisible,
                useAlpha: false,
                isModal: true,
                buttonsToDisable: null
            );
        }
        else
        {
            RemoveWaiter();
        }
    }

    /// <summary>Queues a window with the pack if the player still has to choose between parts.</summary>
    public void CheckForUnopenedRewards()
    {
        if (DatabaseManager.TryGetInstance is { } data)
            data.LoadedEvent -= CheckForUnopenedRewards;
        _packRewardFeedback.CheckForUnopenedRewards(forceOpenPack: true);
    }

    /// <summary>
    /// Opens the pack in which the player still has to choose between parts. Called when it's the pack's turn in the queue of windows.
    /// </summary>
    internal void ShowUnopened()
    {
        // Rewards that are being shown may already include the choices.
        if (!_isShowing)
            DisplayAllRewards(null, displayEquipButton: true);
    }

    /// <summary>Returns the id of the item's own title, or of the general title for its type.</summary>
    public static string? GetItemLocalizedTitleUID(PurchaseType purchaseType, string uid)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is not { } texts)
        {
            Logger.LogError(nameof(KivoRewardFeedbackManager), "Failed to retrieve localization catalog");
            return null;
        }
        if (texts.HasString(CUSTOMIZATION_REWARD_TITLE_PREFIX + uid))
            return CUSTOMIZATION_REWARD_TITLE_PREFIX + uid;
        switch (purchaseType)
        {
            case PurchaseType.Vehicle:
                return REWARD_CAR_TITLE;
            case PurchaseType.KivoSticker:
                return REWARD_STICKER_TITLE;
            case PurchaseType.Livery:
                return REWARD_LIVERY_TITLE;
            case PurchaseType.OfficialHelmet:
                return REWARD_HELMET_TITLE;
            default:
                Logger.LogWarning(nameof(KivoRewardFeedbackManager), $"Purchase type {purchaseType} is not handled as an item category");
                return null;
        }
    }

    /// <summary>Bound to the button and to the back key.</summary>
    public void OnCloseClick()
    {
        if (!_closeClicker.SceneObject.ActiveInHierarchy)
            return;
        HideButtons();
        if (_specialRewardFeedback.IsActive)
            _specialRewardFeedback.OnCloseClick();
        if (_packRewardFeedback.IsActive)
            _packRewardFeedback.OnCloseClick();
        if (_itemRewardFeedback.IsActive)
            _itemRewardFeedback.OnCloseClick();
    }

    public void OnEquipClick()
    {
        HideButtons();
        foreach (IRewardFeedback panel in Panels)
            if (panel.IsActive)
                panel.OnEquipClick();
    }

    protected override void OnFirstFrame()
    {
        BlockInputs(false);
        HideButtons();
        foreach (IRewardFeedback panel in Panels)
            panel.RevealedTrigger += OnRewardRevealed;
        if (DatabaseManager.TryGetInstance is not { } data)
            return;
        if (data.IsDatabaseLoaded)
            CheckForUnopenedRewards();
        else
            data.LoadedEvent += CheckForUnopenedRewards;
    }

    protected override void OnDestroy()
    {
        RemoveWaiter();
        if (DatabaseManager.TryGetInstance is { } data)
            data.LoadedEvent -= CheckForUnopenedRewards;
        _closeCallback = null;
        _sequences.Clear();
        base.OnDestroy();
    }

    // Run one sequence after the other.

    private void Begin(Action sequence)
    {
        _sequences.Enqueue(sequence);
        if (!_isShowing)
            BeginNext();
    }

    private void BeginNext()
    {
        if (!_sequences.TryDequeue(out Action? sequence))
            return;
        _isShowing = true;
        BlockInputs(false);
        sequence();
    }

    private void End(Action? callback)
    {
        _isShowing = false;
        // The callback may have started another sequence.
        Utils.InvokeEach(callback.Alive, static handler => handler());
        if (!_isShowing)
            BeginNext();
        if (_isShowing || !_wasRevealed)
            return;
        _wasRevealed = false;
        ModalWindowQueue.Instance.IgnoreInputBriefly();
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }

    private void DisplayNext()
    {
        bool hasPack = _packRewardFeedback.HasReward || _packRewardFeedback.HasChoices;
        _isEquipButtonDisplayed = false;
        if (_specialRewardFeedback.HasReward)
        {
            _specialRewardFeedback.DisplayReward(DisplayNext);
            SetCloseLabel(_itemRewardFeedback.HasReward || _specialRewardFeedback.HasReward || hasPack);
        }
        else if (hasPack)
        {
            _isEquipButtonDisplayed = _allowEquipDisplay && !_itemRewardFeedback.HasReward;
            SetCloseLabel(_itemRewardFeedback.HasReward);
            _packRewardFeedback.DisplayPack(DisplayNext);
        }
        else if (_itemRewardFeedback.HasReward)
        {
            _itemRewardFeedback.DisplayReward(DisplayNext);
            SetCloseLabel(_itemRewardFeedback.HasReward);
        }
        else
        {
            Action? callback = _closeCallback;
            _closeCallback = null;
            End(callback);
        }
    }

    private void ShowPack(IReadOnlyList<PerformancePartDescription> parts, Action? callback, bool displayEquip)
    {
        _isEquipButtonDisplayed = displayEquip;
        _packRewardFeedback.DisplayPackFromExternalList(parts, () => End(callback));
    }

    private void SetCloseLabel(bool haveNext) => _closeLabel.SetUniqueId(haveNext ? LABEL_NEXT : LABEL_BACK_TO_SHOP);

    private void OnRewardRevealed()
    {
        if (Array.Find(Panels, static panel => panel.IsActive) is not { } shown)
            return;
        _wasRevealed = true;
        _buttons.SetParent(shown.ModalPanel.Transform, keepWorldPlace: false);
        _buttons.SetAsLastSibling();
        _closeClicker.SceneObject.SetActive(true);
        _equipClicker.SceneObject.SetActive(_isEquipButtonDisplayed && MainMenuNavigator.TryGetInstance?.HasPage(MainMenuPage.RnD) == true);
        shown.SetCurrentSelectable(_closeClicker.SceneObject);
    }

    private void HideButtons()
    {
        _closeClicker.SceneObject.SetActive(false);
        _equipClicker.SceneObject.SetActive(false);
    }
}
