using Purchase;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A window in which players pay for a change to a part and then see the result.</summary>
public abstract class RnDPartPopup<T> : Singleton<T>, IBackButtonUser
    where T : RnDPartPopup<T>
{
    protected const string PartPlaceholder = "%%partType%%";
    protected const string PricePlaceholder = "%%price%%";
    protected const int NoOverride = -1;

    [Authored]
    internal PopupWidget _root = null!;

    [Authored]
    internal LocalizedRichText _titlePopup = null!;

    [Authored]
    internal LocalizedRichText _contentPopup = null!;

    [Authored]
    internal LocalizedRichText _rewardContent = null!;

    [Authored]
    internal LocalizedRichText _buttonText = null!;

    /// <summary>Pays for the change. Hidden afterwards.</summary>
    [Authored]
    internal SceneObject _button = null!;

    [Authored]
    internal SceneObject _preUpdatePanel = null!;

    [Authored]
    internal SceneObject _postUpdatePanel = null!;

    /// <summary>Parts with a pending request. The window may have been closed and reopened since.</summary>
    private readonly HashSet<int> _pending = [];
    private Action<bool, PerformancePart?>? _callback;

    protected PerformancePart? Part { get; private set; }
    protected abstract string ProductName { get; }
    protected abstract CurrencyType Currency { get; }

    /// <summary>Fills the window.</summary>
    /// <param name="callback">Called after the change if the window is still open.</param>
    public void Init(PerformancePart part, Action<bool, PerformancePart?>? callback)
    {
        Part = part;
        _callback = callback;
        _postUpdatePanel.SetActive(false);
        _titlePopup.AddReplacementString(PartPlaceholder, PerformancePartUI.NameOf(part.Description!));
        _contentPopup.AddReplacementString(PartPlaceholder, PerformancePartUI.NameOf(part.Description!));
        Fill(part);
        ResearchAnalytics.ReportPurchaseIntent(ProductName, Currency, GetPrice(part));
    }

    public void Show()
    {
        _preUpdatePanel.SetActive(true);
        _button.SetActive(true);
        BackButton.TryGetInstance?.RegisterUser(this);
        _root.Show();
        OnOpened();
    }

    public void Hide() => _root.Hide();

    // Bound to the window's controls.

    public void OnCloseClicked() => Hide();

    public void OnBackButtonClicked() => Hide();

    protected abstract int GetPrice(PerformancePart part);
    protected abstract void Fill(PerformancePart part);
    protected abstract void OnOpened();
    protected abstract void OnClosed();

    /// <summary>Raises the event for the change. The window may show another part by now.</summary>
    /// <param name="count">Number of copies used.</param>
    protected abstract void RaiseChanged(PerformancePart part, int count);

    /// <summary>Shows the result. Only called if the window still shows the same part.</summary>
    /// <param name="count">Number of copies used.</param>
    protected abstract void ShowResult(PerformancePart part, int count);

    /// <summary>Sends the request, or opens the shop if the player can't pay. Does nothing while a request for the same part is pending.</summary>
    protected void SendRequest(
        bool canPay,
        int price,
        Action<KivoPlayerProfile, int, Action<bool, PerformancePart?, WalletProfile?>> request,
        int count,
        string failure
    )
    {
        if (Part is not { } requestedPart || _pending.Contains(requestedPart.UniqueID) || KivoPlayerProfile.Current is not { } player)
            return;
        if (!canPay)
        {
            ResearchAnalytics.ReportMissingCurrency(ProductName, Currency, price);
            PurchaseHelper.GoToCashShop(Currency == CurrencyType.ResourcePoints ? Consumable.ResourcePoint : Consumable.KivoTicket, null);
            Hide();
            return;
        }
        _pending.Add(requestedPart.UniqueID);
        request(player, requestedPart.UniqueID, (success, part, _) =>
            OnResponse(requestedPart, success ? part : null, count, price, failure)
        );
    }

    protected override void Initialize() => _root.HidePopupEvent += OnHidden;

    protected override void OnDestroy()
    {
        Part = null;
        _callback = null;
        base.OnDestroy();
    }

    /// <summary>Handles the response. The profile is already updated, and the window may show another part by now.</summary>
    /// <param name="part">Null if the request was refused.</param>
    private void OnResponse(PerformancePart requestedPart, PerformancePart? part, int count, int price, string failure)
    {
        _pending.Remove(requestedPart.UniqueID);
        if (part is null)
            Logger.LogError(typeof(T).Name, failure);
        // The window may have been destroyed, for example because a race has started.
        if (this == null)
            return;
        if (part is not null)
        {
            ResearchAnalytics.Confirm(ProductName, Currency, price);
            RaiseChanged(part, count);
            RnDHelpers.RefreshMainMenuPartNotifications();
        }
        if (!ReferenceEquals(requestedPart, Part))
            return;
        if (part is null)
        {
            Hide();
            return;
        }
        _preUpdatePanel.SetActive(false);
        _postUpdatePanel.SetActive(true);
        _button.SetActive(false);
        _root.RefreshSelection();
        ShowResult(part, count);
        _callback.Alive?.Invoke(true, part);
    }

    private void OnHidden()
    {
        Part = null;
        _callback = null;
        BackButton.TryGetInstance?.UnregisterUser(this);
        OnClosed();
    }
}
