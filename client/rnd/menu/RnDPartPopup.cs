using Purchase;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Asks whether the player wants to pay for a change of one of his parts, and shows what came of it.</summary>
public abstract class RnDPartPopup<T> : Singleton<T>, IBackButtonUser where T : RnDPartPopup<T>
{
    protected const string PartPlaceholder = "%%partType%%", PricePlaceholder = "%%price%%";
    protected const int NoOverride = -1;

    [Authored] internal PopupWidget _root = null!;
    [Authored] internal LocalizedRichText _titlePopup = null!, _contentPopup = null!, _rewardContent = null!, _buttonText = null!;

    /// <summary>Pays for the change. Afterwards there is nothing more to pay.</summary>
    [Authored] internal SceneObject _button = null!;

    /// <summary>Before the change, and after it.</summary>
    [Authored] internal SceneObject _preUpdatePanel = null!, _postUpdatePanel = null!;

    /// <summary>Parts whose change nobody has answered yet. The window may have been closed, and opened anew.</summary>
    private readonly HashSet<int> _pending = [];
    private Action<bool, PerformancePart?>? _callback;

    protected PerformancePart? Part { get; private set; }
    protected abstract string ProductName { get; }
    protected abstract CurrencyType Currency { get; }

    /// <summary>Fills the window.</summary>
    /// <param name="callback">Hears of the change if the window is still open then.</param>
    public void Init(PerformancePart part, Action<bool, PerformancePart?>? callback)
    {
        (Part, _callback) = (part, callback);
        _postUpdatePanel.SetActive(false);
        _titlePopup.AddReplacementString(PartPlaceholder, PerformancePartUI.NameOf(part.Description!));
        _contentPopup.AddReplacementString(PartPlaceholder, PerformancePartUI.NameOf(part.Description!));
        Fill(part);
        ResearchAnalytics.ReportPurchaseIntent(ProductName, Currency, PriceOf(part));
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

    protected abstract int PriceOf(PerformancePart part);
    protected abstract void Fill(PerformancePart part);
    protected abstract void OnOpened();
    protected abstract void OnClosed();

    /// <summary>Tells everybody of the change. The window may show another part by now, or none.</summary>
    /// <param name="count">The copies that it took.</param>
    protected abstract void RaiseChanged(PerformancePart part, int count);

    /// <summary>After the change, in the window that has asked for it.</summary>
    /// <param name="count">The copies that it took.</param>
    protected abstract void ShowResult(PerformancePart part, int count);

    /// <summary>One request at a time for each part. Who can't pay is told where to get more.</summary>
    protected void SendRequest(bool canPay, int price, Action<KivoPlayerProfile, int, Action<bool, PerformancePart?, WalletProfile?>> request, int count, string failure)
    {
        if (Part is not { } asked || _pending.Contains(asked.UniqueID) || KivoPlayerProfile.Current is not { } player) return;
        if (!canPay)
        {
            ResearchAnalytics.ReportMissingCurrency(ProductName, Currency, price);
            PurchaseHelper.GoToCashShop(Currency == CurrencyType.ResourcePoints ? Consumable.ResourcePoint : Consumable.KivoTicket, null);
            Hide();
            return;
        }
        _pending.Add(asked.UniqueID);
        request(player, asked.UniqueID, (success, part, _) => OnResponse(asked, success ? part : null, count, price, failure));
    }

    protected override void Initialize() => _root.HidePopupEvent += OnHidden;

    protected override void OnDestroy()
    {
        (Part, _callback) = (null, null);
        base.OnDestroy();
    }

    /// <summary>The profile knows already. An answer counts for the part that was asked for, whatever the window shows now.</summary>
    /// <param name="part">None after a refusal.</param>
    private void OnResponse(PerformancePart asked, PerformancePart? part, int count, int price, string failure)
    {
        _pending.Remove(asked.UniqueID);
        if (part is null) Logger.LogError(typeof(T).Name, failure);
        // A race was started meanwhile.
        if (this == null) return;
        if (part is not null)
        {
            ResearchAnalytics.Confirm(ProductName, Currency, price);
            RaiseChanged(part, count);
            RnDHelpers.RefreshMainMenuPartNotifications();
        }
        if (!ReferenceEquals(asked, Part)) return;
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
        (Part, _callback) = (null, null);
        BackButton.TryGetInstance?.UnregisterUser(this);
        OnClosed();
    }
}
