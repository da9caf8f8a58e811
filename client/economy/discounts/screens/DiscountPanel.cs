/*
 * Fills a panel from a DiscountContainer, counts down its remaining time and carries a purchase
 * from the button press to the last flying amount. InitializePanel has to come first, because the
 * buttons and the countdown do nothing until a discount is stored. A press on the buy button stops
 * the header from following the wallet and informs the listeners; HandleResult then starts the
 * SendItems routine or lets the header follow again. The routine ends in FinishPurchaseAnimation,
 * which raises AnimationFinished. The flag _purchaseStarted links these steps, and TerminatePanel
 * cuts them short before the panel is destroyed.
 */
using System.Collections;
using System.Globalization;
using Purchase;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Shows a discount with its contents, prices and remaining time. Purchased amounts fly into the header.</summary>
public sealed partial class DiscountPanel : Component
{
    public enum ItemType
    {
        Consumable = 0,
        Item = 1,
        Vehicle = 2,
    }

    /// <summary>
    /// The folder constants end with a slash because an ImageID is appended directly. An ImageID of
    /// "abc" gives "Sprites/UI/Discounts/MainImages/abc" here and "Sprites/UI/Discounts/Banner/abc"
    /// in UIDiscountBanner.
    /// </summary>
    public const string ImageFolder = "Sprites/UI/Discounts/";
    public const string MainImageFolder = ImageFolder + "MainImages/";
    public const string BannerFolder = ImageFolder + "Banner/";

    [Authored]
    internal LocalizedRichText _title = null!;

    [Authored]
    internal Button _buyButton = null!;

    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Label _timeLeft = null!;

    [Authored]
    internal Label _oldPrice = null!;

    [Authored]
    internal Label _price = null!;

    [Authored]
    internal Label _percentage = null!;

    [Authored]
    internal Label _mainImageDescription = null!;

    [Authored]
    internal Image _mainImage = null!;

    [Authored]
    internal Image _mainImageIcon = null!;

    /// <summary>Moves the main item's amount to the header. Must be on the same object as the amount's text.</summary>
    [Authored]
    internal TextCounterTransfertAnimation _mainImageTextCounterAnimation = null!;

    [Authored]
    internal LayoutElement _mainImagePanel = null!;

    [Authored]
    internal UiRect _contentAnchor = null!;

    [Authored]
    internal DiscountItem _contentItemTemplate = null!;

    [Authored]
    internal SceneObject _discountRibbon = null!;

    [Authored]
    internal SceneObject _oldPriceTransitionImage = null!;

    private readonly List<DiscountItemContainer> _discountItemContainers = [];
    private readonly List<DiscountItem> _discountItems = [];
    private DiscountContainer? _discountDisplayed;
    private QuorPurchaseContext? _discountPurchaseContext;
    private Transform? _discountItemsAnchor;
    private SceneObject? _mainItemAnimationAlternateStart;
    /// <summary>
    /// Not null only while SendItems is running. This prevents a second start and tells
    /// TerminatePanel whether there is anything to cut short.
    /// </summary>
    private Routine? _purchaseAnimationRoutine;
    /// <summary>
    /// True from the press on the buy button until the purchase fails or its animation ends. While
    /// it is true, further presses are ignored and the header doesn't follow the wallet.
    /// </summary>
    private bool _purchaseStarted;
    /// <summary>
    /// The seconds that the label shows now, so that the text is formatted only when they change.
    /// The initial value can't equal a real countdown, which is at least 0, so the first frame
    /// writes the text.
    /// </summary>
    private int _shownSeconds = int.MinValue;
    private Listeners<Action<DiscountContainer>> _purchaseButtonPressed;
    private Listeners<Action<DiscountContainer>> _closeButtonPressed;
    private Listeners<Action<DiscountContainer>> _animationFinished;

    public event Action<DiscountContainer> PurchaseButtonPressed
    {
        add => _purchaseButtonPressed.Add(value);
        remove => _purchaseButtonPressed.Remove(value);
    }

    public event Action<DiscountContainer> CloseButtonPressed
    {
        add => _closeButtonPressed.Add(value);
        remove => _closeButtonPressed.Remove(value);
    }

    public event Action<DiscountContainer> AnimationFinished
    {
        add => _animationFinished.Add(value);
        remove => _animationFinished.Remove(value);
    }

    /// <summary>Creates a panel within another object.</summary>
    public static DiscountPanel Make(DiscountPanel template, Transform parent)
    {
        DiscountPanel panel = Clone(template, parent);
        ((UiRect)panel.Transform).AnchoredPosition = Vector2.Zero;
        panel.Transform.LocalScale = Vector3.One;
        panel.SceneObject.SetActive(true);
        return panel;
    }

    /// <summary>Returns the ancestor this many levels up, or the root if there are fewer levels.</summary>
    public static Transform FindAncestor(Transform from, int levels)
    {
        // Stops early when there is no parent. With two ancestors and levels = 5, the result is
        // the root after two steps; with levels = 0 it is the starting object itself.
        for (; levels > 0 && from.Parent is { } parent; levels--)
            from = parent;
        return from;
    }

    /// <param name="discountItemsAnchor">Purchased amounts fly in front of everything in this object.</param>
    /// <param name="closeButtonCallback">Null if the panel can't be closed.</param>
    /// <returns>The purchase; null for a custom discount or an unknown pack.</returns>
    public QuorPurchaseContext? InitializePanel(
        DiscountContainer? container,
        Transform discountItemsAnchor,
        Action<DiscountContainer>? purchaseButtonCallback,
        Action<DiscountContainer>? closeButtonCallback
    )
    {
        if (container is null)
        {
            Logger.LogError(nameof(DiscountPanel), "You can't initialize a Discount Panel with an empty container.");
            // Nothing has been changed at this point, so the panel keeps its earlier discount, and
            // the caller gets that discount's purchase, or null on a new panel.
            return _discountPurchaseContext;
        }
        _discountDisplayed = container;
        _discountItemsAnchor = discountItemsAnchor;
        // Cleared before the setup below, so that the purchase of an earlier discount can't be
        // returned for this one.
        _discountPurchaseContext = null;
        _shownSeconds = int.MinValue;
        _purchaseButtonPressed.Add(purchaseButtonCallback);
        _closeButtonPressed.Add(closeButtonCallback);
        // Depends on the listeners present now, including those added through the event
        // beforehand. A close listener that is added later doesn't make the button appear.
        _closeButton.SceneObject.SetActive(_closeButtonPressed.Alive is not null);
        Show(_mainImage, MainImageFolder + container.ImageID);
        // Both the class and the type must match. A CustomDiscount of another type is set up like
        // a catalog discount.
        if (container is CustomDiscount { Type: DiscountType.Custom } custom)
            SetupCustomDiscountPanel(custom);
        else
            SetupCatalogPanel(container);
        // An old price is shown only for 1 to 99 percent, while the ribbon needs just a value
        // other than 0. So 30 shows both, 100 shows the ribbon alone and 0 shows neither.
        bool isCheaper = container.DiscountPercent is > 0 and < 100;
        _percentage.Text = string.Create(CultureInfo.InvariantCulture, $"{container.DiscountPercent}%");
        _discountRibbon.SetActive(container.DiscountPercent != 0);
        _oldPriceTransitionImage.SetActive(isCheaper);
        _oldPrice.SceneObject.SetActive(isCheaper);
        return _discountPurchaseContext;
    }

    // Bound to the buttons.

    public void OnPurchaseDiscountButtonPressed()
    {
        if (_purchaseStarted || _discountDisplayed is not { } discount)
            return;
        _purchaseStarted = true;
        // Done before the listeners run. Otherwise the header could already show the new wallet
        // amount before the purchased amounts fly into it.
        SetHeaderAutoRefresh(false);
        _purchaseButtonPressed.Alive?.Invoke(discount);
    }

    public void OnCloseButtonPressed()
    {
        if (_discountDisplayed is { } discount)
            _closeButtonPressed.Alive?.Invoke(discount);
    }

    /// <summary>
    /// Any result other than Success ends the attempt, which makes the buy button usable again.
    /// </summary>
    public void HandleResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            StartPurchaseAnimation();
        else
            CancelPurchaseAnimation();
    }

    public void StartPurchaseAnimation()
    {
        // A success without a preceding press on the buy button starts nothing, and a repeated
        // success doesn't start a second routine.
        if (_purchaseAnimationRoutine is null && _purchaseStarted)
            _purchaseAnimationRoutine = StartRoutine(SendItems());
    }

    public void CancelPurchaseAnimation()
    {
        // Touches the header only if this panel stopped it before. That makes the method harmless
        // to call repeatedly, as TerminatePanel and OnDestroy do.
        if (_purchaseStarted)
            SetHeaderAutoRefresh(true);
        _purchaseStarted = false;
    }

    public void SkipPurchaseAnimation()
    {
        foreach (DiscountItem item in _discountItems)
            item.SkipCurrencyAnimationRoutine();
        if (_mainImageTextCounterAnimation is { Enabled: true, IsStarted: true } main)
            main.SkipAnimation();
        FinishPurchaseAnimation();
    }

    public void FinishPurchaseAnimation()
    {
        // Comes before the event, so that listeners find the header following the wallet again and
        // the panel ready for another purchase.
        CancelPurchaseAnimation();
        if (_discountDisplayed is { } discount)
            _animationFinished.Alive?.Invoke(discount);
    }

    /// <summary>Ends all animations before the panel is destroyed. Amounts that are still flying arrive immediately.</summary>
    public void TerminatePanel()
    {
        // A routine that is still running is stopped first, so that it can't continue with items
        // that are destroyed below. Skipping then raises AnimationFinished, while the items still
        // exist. After a completed animation the field is null, and the event isn't raised again.
        if (_purchaseAnimationRoutine is { } routine)
        {
            StopRoutine(routine);
            _purchaseAnimationRoutine = null;
            SkipPurchaseAnimation();
        }
        CancelPurchaseAnimation();
        _discountItemContainers.Clear();
        foreach (DiscountItem item in _discountItems)
        {
            item.ReleaseItem();
            Destroy(item.SceneObject);
        }
        _discountItems.Clear();
        if (_mainItemAnimationAlternateStart is { } start && start != null)
            Destroy(start);
        _mainItemAnimationAlternateStart = null;
    }

    protected override void OnFrame()
    {
        if (_discountDisplayed is null)
            return;
        // An expired discount may report a negative duration, which is shown as zero: -5 becomes
        // 0, and the text then stays unchanged.
        int seconds = Math.Max(0, _discountDisplayed.GetDuration());
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _timeLeft.Text = LocalizationTools.FormatDDHHMMSS(seconds, LocalizationTools.TimeSeparator.Space);
    }

    protected override void OnDestroy()
    {
        // Needed if the panel is destroyed during a purchase, because the header would otherwise
        // stay detached from the wallet.
        CancelPurchaseAnimation();
        _purchaseButtonPressed = default;
        _closeButtonPressed = default;
        _animationFinished = default;
        _discountDisplayed = null;
    }

    /// <summary>Sets whether the header follows the wallet. Otherwise its counters rise with the arriving amounts.</summary>
    private static void SetHeaderAutoRefresh(bool follows)
    {
        // Without a header there is nothing to switch, and the purchase continues normally.
        if (UIHeaderFinder.TryGetInstance?.Header is { } header)
            header.AutoRefreshWallet = follows;
    }

    private static void Show(Image image, string path)
    {
        image.Sprite = Resources.Load<Sprite>(path);
        // If no sprite was found at the path, the image is turned off instead of being drawn
        // without a picture.
        image.Enabled = image.Sprite != null;
    }

    /// <summary>Animates the items one after another, the main one last.</summary>
    private IEnumerator SendItems()
    {
        // Puts the rest off until StartRoutine has returned and its result is stored. Without this
        // wait, a panel with nothing to animate could clear the field first and then have it set
        // to a finished routine.
        yield return null;
        foreach (DiscountItem item in _discountItems)
            yield return item.AnimateCurrencyRoutine();
        if (_mainImageTextCounterAnimation.Enabled)
        {
            _mainImageTextCounterAnimation.StartAnimation();
            while (_mainImageTextCounterAnimation.IsStarted)
                yield return null;
        }
        // Cleared before the event is raised, so that a listener may call TerminatePanel without
        // the animation being skipped and AnimationFinished being raised a second time.
        _purchaseAnimationRoutine = null;
        FinishPurchaseAnimation();
    }
}
