/*
 * Queues messages and shows them one at a time in a single popup. Show adds messages and starts
 * LoadNext when nothing is in progress; the loaded template becomes the content, and OpenPopup
 * fills in the texts, promotion and price when the popup gets its turn. Closing leads to OnHidden,
 * which reports the result, and Next then frees the content, removes the message and loads the one
 * behind it. The message in progress stays at the head of the queue until Next, so a queue that
 * isn't empty means that the popup is busy.
 */
using Analytics;
using Purchase;
using Store;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.TargetingMessage.UI;

/// <summary>Shows the game's messages one after the other. Each has its own content.</summary>
public sealed class TargetingMessagePopup : Singleton<TargetingMessagePopup>
{
    private const string PassPriceColor = "#FFD700FF";

    [Authored]
    internal PopupWidget _popup = null!;

    /// <summary>Parent of the content.</summary>
    [Authored]
    internal UiRect _contentParent = null!;

    [Authored]
    internal SceneObject _cancelButton = null!;

    [Authored]
    internal LocalizedRichText _cancelButtonLocalizedTextButton = null!;

    [Authored]
    internal LocalizedRichText _localizedTextButton = null!;

    [Authored]
    internal PromoLayerUI _promoLayerUI = null!;

    /// <summary>
    /// The head is the message being loaded or shown. Only Next removes it, so code that runs
    /// between loading and closing can read it through CurrentTargetingMessageDescription.
    /// </summary>
    private readonly Queue<TargetingMessageDescription> _targetingMessageDescriptions = [];
    /// <summary>
    /// Keeps the head's template loaded while its content exists, and tells OnLoaded which load is
    /// still the expected one.
    /// </summary>
    private IAsyncRef? _contentAsyncRef;
    /// <summary>
    /// Null from Next until the following template is loaded. OpenPopup and OnHidden do nothing in
    /// that time.
    /// </summary>
    private SceneObject? _content;
    private Action<string>? _onClosePopup;
    /// <summary>
    /// Set by ClosePopup and reset by OpenPopup. If it is still false when the popup is hidden, the
    /// message counts as declined.
    /// </summary>
    private bool _isAnswered;

    public TargetingMessageDescription? CurrentTargetingMessageDescription =>
        _targetingMessageDescriptions.TryPeek(out TargetingMessageDescription? current) ? current : null;
    public LocalizedRichText CancelButtonLocalizedTextButton => _cancelButtonLocalizedTextButton;
    public PromoLayerUI PromoLayerUI => _promoLayerUI;

    /// <param name="onClosePopup">Called with the id of each message that the player has seen.</param>
    public void Show(List<TargetingMessageDescription> content, Action<string> onClosePopup)
    {
        // The newest callback also receives the ids of messages that earlier calls have queued.
        _onClosePopup = onClosePopup;
        // Must be read before the loop. Afterwards the count would include the new messages, the
        // popup would look busy and nothing would start loading.
        bool isBusy = _targetingMessageDescriptions.Count > 0;
        // Except drops messages that are already queued and repeated ones in the list: with A
        // queued, a list of A, B, B adds B once. It reads the whole queue before it yields its
        // first result, so adding to the queue inside the loop doesn't disturb it.
        foreach (TargetingMessageDescription message in content.Except(_targetingMessageDescriptions))
            _targetingMessageDescriptions.Enqueue(message);
        if (!isBusy)
            LoadNext();
    }

    // Bound to the buttons.

    public void OnButtonClicked()
    {
        // The message is kept in a local because closing the popup can move the queue on before
        // the result is reported below.
        if (CurrentTargetingMessageDescription is not { } message)
            return;
        // The first matching case wins: content with its own confirmation, then a menu page, then
        // a web page. The first receives ClosePopup as a callback, so the popup isn't closed
        // directly here. A message that matches no case is reported but not closed by this method.
        if (_content?.GetComponent<TargetingMessageGetNotification>() != null)
            TargetingMessageGetNotification.CustomValidateAction(ClosePopup);
        else if (message.GoToMainMenuPage)
            GoTo(message);
        else if (message.OpenWebPage)
        {
            // Without an address the click is only logged, but the popup still closes, so the
            // player isn't stuck on the message.
            if (message.UrlToOpen.Length > 0)
                WebAddress.OpenPage(message.UrlToOpen);
            else
                Logger.Log(GetType().Name, "Redirection link has not been registered correctly");
            ClosePopup();
        }
        ReportResult(message, declined: false);
    }

    /// <summary>
    /// Leaves _isAnswered unset, so OnHidden reports the message as declined.
    /// </summary>
    public void HandleBackButton() => _popup.Hide();

    /// <summary>Closes the popup. Called when the player has accepted the message.</summary>
    public void ClosePopup()
    {
        // Must be set before hiding, because OnHidden reads it and may run during the call to
        // Hide.
        _isAnswered = true;
        _popup.Hide();
    }

    protected override void OnWake()
    {
        base.OnWake();
        // OnHidden is what advances the queue, so without this subscription the first message
        // would also be the last.
        _popup.HidePopupEvent += OnHidden;
    }

    protected override void OnDestroy()
    {
        // With an empty queue, OpenPopup and OnHidden return at their first check if they are
        // still called.
        _targetingMessageDescriptions.Clear();
        _contentAsyncRef?.Unref();
        base.OnDestroy();
    }

    private static void ReportResult(TargetingMessageDescription message, bool declined)
    {
        // Without an analytics manager or service, the event is dropped silently.
        ShopService? analytics = AnalyticsManager.TryGetInstance?.GetService<ShopService>();
        analytics?.TargetingMessageEvent(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            message.Name,
            message.MainMenuPage == MainMenuPage.Shop,
            declined,
            message.TargetStoreItemUID
        );
    }

    private static void OpenShopPopup(TargetingMessageDescription message)
    {
        // The category's numeric value is the index of its tab. A value outside the list gives
        // null, and then no offer is opened.
        if (ShopMenuPanel.Current?.Tabs.ElementAtOrDefault((int)message.ShopTabCategory) is not { } tab)
            return;
        // Offers of the team tab open directly in the shop popup. For other tabs, the code acts as
        // if the player had pressed the info button on the offer's tile.
        if (message.ShopTabCategory == ShopSectionCategory.TeamTab)
        {
            ShopPopup.TryGetInstance?.Show(
                message.ShopOfferType,
                QuorStoreManager.TryGetInstance?.GetStoreItem(message.TargetStoreItemUID),
                callback: null
            );
        }
        else
        {
            // Waits for the tab, whose tiles may not exist right after the shop is opened. An id
            // without a tile does nothing.
            tab.WhenReady(() => tab.GetShopTileById(message.TargetStoreItemUID)?.OnInfoButtonClicked());
        }
    }

    /// <summary>Loads the content of the next message. Skips messages whose content can't be loaded.</summary>
    private void LoadNext()
    {
        if (CurrentTargetingMessageDescription is not { } message)
            return;
        _contentAsyncRef = new IAsyncRef { FilePath = message.LocalizedTextTemplate };
        // Subscribed before the load starts, so that a load that ends at once is still noticed.
        _contentAsyncRef.Loaded += OnLoaded;
        RoutineManager.Start(_contentAsyncRef.LoadAsync());
    }

    private void OnLoaded(IAsyncRef template)
    {
        template.Loaded -= OnLoaded;
        // Ignores a load that ends after the popup was destroyed, or after Next has cleared or
        // replaced the reference.
        if (this == null || !ReferenceEquals(template, _contentAsyncRef))
            return;
        if (template.Asset != null && template.InstantiateAsset<SceneObject>() is { } content)
        {
            _content = content;
            _content.Transform.SetParent(_contentParent, keepWorldPlace: false);
            // OpenPopup is passed on rather than called, since other windows may come first. The
            // content waits under its parent until then.
            _popup.ShowQueued(ModalWindowOrder.Message, OpenPopup);
            return;
        }
        Logger.LogError(GetType().Name, $"Can't load the message {template.FilePath}");
        // The player hasn't seen this message, so it is removed without a report and without a
        // call to _onClosePopup.
        Next();
    }

    private void OpenPopup()
    {
        // The queue may have been emptied while the popup waited for its turn.
        if (CurrentTargetingMessageDescription is not { } message || _content == null)
            return;
        _isAnswered = false;
        _popup.Show();
        // The previous message may have replaced the text by a price.
        _localizedTextButton.Enabled = true;
        _localizedTextButton.SetUniqueId(message.LocalizedButtonText.Identifier);
        _cancelButton.SetActive(message.ActivateCancelButton);
        // Content with its own script gets the popup and can reach the cancel text and promo layer
        // through the public properties. The promo layer isn't set up here in that case.
        if (_content.GetComponent<CustomTargetingMessagePopup>() is { } custom)
            custom.Initialize(this, "");
        else
            InitializePromoLayer(message);
        // The order matters: the first call also fills the placeholders, and the price is only
        // looked up if it has found the offer.
        if (message.RetreiveDataFromItemDescription && InitializeLeaguePackContentDisplay(message))
            InitializeButtonPrice(message);
    }

    private void InitializePromoLayer(TargetingMessageDescription message)
    {
        if (!message.EnablePromoLayer)
        {
            _promoLayerUI.Hide();
        }
        else
        {
            // A promotion for this very item comes before one for its whole content type. Only
            // team packs ask for a computed percentage.
            _promoLayerUI.Init(
                ShopHelpers.GetDateBasedPromoByContentId(message.TargetStoreItemUID, ignoreDate: false)
                    ?? ShopHelpers.GetGroupedDateBasedPromoByContentType(message.ShopOfferType),
                computePromoPercentage: message.ShopOfferType == ShopContentType.TeamPack
            );
        }
    }

    /// <summary>Replaces placeholders such as %%XP%% by the amounts in the offer. Returns false if there is no offer.</summary>
    private bool InitializeLeaguePackContentDisplay(TargetingMessageDescription message)
    {
        if (ShopHelpers.PurchaseDesc is not { } catalog || catalog.GetStore(message.TargetStoreItemUID) is not { } offer)
        {
            Logger.LogWarning(GetType().Name, $"{message.Name} requires a store item but reference is null");
            return false;
        }
        // Items that aren't shop packs are left out, so they add neither rewards nor parts.
        List<IShopPackDescription> packs = [.. offer.Items.Select(catalog.GetCustom).OfType<IShopPackDescription>()];
        // Groups the offer's own rewards and those of its packs by type name. With 100 XP in the
        // offer and 50 XP in a pack, the XP group holds both, and its label becomes x150.
        ILookup<string, float> amounts = offer
            .Rewards.Concat(packs.SelectMany(static pack => pack.Rewards))
            .ToLookup(static reward => $"{reward.Type}", static reward => (float)reward.Value);
        foreach (Label label in _content!.GetComponentsInChildren<Label>())
        {
            // Splitting "Get %%XP%% now" gives "Get ", "XP" and " now", so the second piece is the
            // key. A text without the marker has one piece and is skipped. The whole label is
            // replaced later, including the words around the placeholder.
            if (label.Text.Split("%%") is not [_, var key, ..])
                continue;
            // Part is the sum of the packs' minimum part counts. Other keys must match a
            // Consumable name, including its case, or the label keeps its text. A valid type that
            // the offer lacks gives x0, because a lookup returns an empty group for a missing key.
            if (key == "Part")
                label.Text = $"x{packs.Sum(static pack => pack.MinPartCount)}";
            else if (Enum.TryParse(key, out Consumable _))
                label.Text = $"x{amounts[key].Sum():0}";
        }
        return true;
    }

    /// <summary>Shows the normal and the current price on the button if the offer is discounted.</summary>
    private void InitializeButtonPrice(TargetingMessageDescription message)
    {
        if (
            QuorStoreManager.TryGetInstance?.GetStoreItem(message.TargetStoreItemUID) is not { } offer
            || _localizedTextButton.Label is not { } label
        )
            return;
        // Takes the first item even if the offer has several. An empty list or another kind of
        // purchasable gives null, and then no promotion applies.
        CustomDescription? pack = offer.Purchasable is StoreDescription { Items: [var only, ..] }
            ? ShopHelpers.PurchaseDesc?.GetCustom(only)
            : null;
        KivoPromoDescription? promotion = pack switch
        {
            LeaguePackDescription => ShopHelpers.GetCurrentLeaguePromoDescription(),
            SeasonPassPackDescription => ShopHelpers.GetPromoDescription(offer.Id, anyTime: false),
            _ => null,
        };
        // Without a promotion, the former price is that of the item which the discounted one
        // replaces. An empty string means no discount, and the button keeps its normal text.
        string former = promotion is null
            ? offer.DiscountReplaceItem?.LocalizedPriceString ?? ""
            : ShopHelpers.FormatOriginalPrice(offer, promotion);
        if (former.Length == 0)
            return;
        string price = ShopHelpers.FormatPrice(offer);
        // Turns the localized text off before writing, so that it can't overwrite the price.
        // OpenPopup turns it on again for the next message.
        _localizedTextButton.Enabled = false;
        // A former price of 9.99 and a current one of 4.99 appear as 9.99 struck through, four
        // spaces and 4.99. The current price is coloured only for season pass packs.
        label.Text = $"<s>{former}</s>    {(pack is SeasonPassPackDescription ? $"<color={PassPriceColor}>{price}</color>" : price)}";
    }

    private void GoTo(TargetingMessageDescription message)
    {
        // Closes first, so that the destination isn't opened beneath this popup. The message is a
        // parameter and stays usable when the queue moves on.
        ClosePopup();
        if (message.MainMenuPage == MainMenuPage.GameOptions)
        {
            Common.MainMenu.MainMenu.Current?.UIMainMenu?.MenuOptionPanel?.SettingsMenuPanel?.Show();
            return;
        }
        if (message.MainMenuPage != MainMenuPage.Shop)
        {
            MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(message.MainMenuPage);
            return;
        }
        // Must come before OpenShopPopup, which looks for the tab in the current shop panel.
        ShopMenuPanel.Open(message.ShopTabCategory);
        if (message.OpenShopPopup)
            OpenShopPopup(message);
    }

    /// <summary>Shows the next message when the popup has been closed. Does nothing if the popup is still open below another popup.</summary>
    private void OnHidden()
    {
        // Without content there is nothing to finish. This also keeps a second hide event from
        // removing a message that is still loading.
        if (_popup.IsOpen || _content == null || CurrentTargetingMessageDescription is not { } message)
            return;
        if (!_isAnswered)
            ReportResult(message, declined: true);
        // Accepted and declined messages both count as seen.
        _onClosePopup.Alive?.Invoke($"{message.UniqueID}");
        Next();
    }

    private void Next()
    {
        // The instance goes before the reference to the template it was made from. Clearing the
        // reference makes OnLoaded ignore a late load, and the message must leave the queue before
        // LoadNext reads the new head.
        EngineObject.Destroy(_content);
        _content = null;
        _contentAsyncRef?.Unref();
        _contentAsyncRef = null;
        _targetingMessageDescriptions.TryDequeue(out _);
        LoadNext();
    }
}
