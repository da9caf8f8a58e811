/*
 * Supplies the recycling steps for the flow in RnDPartPopup. Init there calls Fill, and a click on
 * the button passes price, request and number of copies to SendRequest. When the response arrives,
 * a success leads to RaiseChanged, and then to ShowResult if the window still shows the same part.
 * Opening, closing and recycling are announced by static events, so listeners such as RnDMenu need
 * no reference to the window.
 */
using Zorvik.Common;
using Zorvik.Kivo.Analytics;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Recycles all additional copies of a part into resource points.</summary>
public sealed class RnDRecycleMenu : RnDPartPopup<RnDRecycleMenu>
{
    /// <summary>
    /// The placeholders must match the tokens in the localized texts exactly, or the values from
    /// Fill won't appear.
    /// </summary>
    private const string CountPlaceholder = "%%count%%";
    private const string NeededPlaceholder = "%%needed%%";
    private const string ValuePlaceholder = "%%value%%";
    private const string RarityPlaceholder = "%%rarity%%";
    private const string Failure = "Could not recycle part.";

    /// <summary>
    /// Static, so the handlers outlast a single window. The static constructor empties the lists
    /// when the game loop ends.
    /// </summary>
    private static Listeners<Action<PerformancePart, int>> _partRecycledEvent;
    private static Listeners<Action> _recycleMenuOpenEvent;
    private static Listeners<Action> _recycleMenuCloseEvent;

    [Authored]
    internal RnDPartOverview _preRecycleOverview = null!;

    [Authored]
    internal RnDPartOverview _postRecycleOverview = null!;

    /// <summary>The value of one copy. Only the first element of each array is shown.</summary>
    [Authored]
    internal LocalizedRichText[] _conversionTexts = [];

    [Authored]
    internal Label[] _conversionValues = [];

    /// <summary>
    /// May be shorter than the texts and values; Fill checks its length separately.
    /// </summary>
    [Authored]
    internal Label[] _conversionIcons = [];

    [Authored]
    internal LocalizedString _recycleForFreeText = new();

    [Authored]
    internal LocalizedString _recycleText = new();

    // Asks whether to recycle. The second text is used if the next level requires copies of this part.
    [Authored]
    internal LocalizedString _surplusText = new();

    [Authored]
    internal LocalizedString _neededText = new();

    /// <summary>
    /// Static fields would otherwise carry handlers of a finished game loop, and the objects behind
    /// them, into the next one.
    /// </summary>
    static RnDRecycleMenu() =>
        GameLoop.Ended += static () =>
        {
            _partRecycledEvent = default;
            _recycleMenuOpenEvent = default;
            _recycleMenuCloseEvent = default;
        };

    /// <summary>Raised when a part was recycled, with the number of copies.</summary>
    public static event Action<PerformancePart, int> PartRecycledEvent
    {
        add => _partRecycledEvent.Add(value);
        remove => _partRecycledEvent.Remove(value);
    }

    public static event Action RecycleMenuOpenEvent
    {
        add => _recycleMenuOpenEvent.Add(value);
        remove => _recycleMenuOpenEvent.Remove(value);
    }

    public static event Action RecycleMenuCloseEvent
    {
        add => _recycleMenuCloseEvent.Add(value);
        remove => _recycleMenuCloseEvent.Remove(value);
    }

    protected override string ProductName => "PartRecycle";
    /// <summary>
    /// SendRequest opens the ticket shop for any currency but resource points, so that is where a
    /// player who can't pay is sent.
    /// </summary>
    protected override CurrencyType Currency => CurrencyType.KivoCredits;

    // Bound to the button.
    public void OnRecycleClicked()
    {
        // The number of copies is read before the request, because the profile is already updated
        // when the response arrives. With 4 copies now, listeners are told 4, whatever the part
        // holds by then. Part is null once the window is hidden, so a late click does nothing.
        if (Part is { } part)
            SendRequest(RnDHelpers.CanBuyRecycle(part), GetPrice(part), RnDHelpers.RecyclePart, part.PartCount, Failure);
    }

    protected override int GetPrice(PerformancePart part) => RnDHelpers.GetRecyclePrice(part);

    protected override void Fill(PerformancePart part)
    {
        _preRecycleOverview.Init(part, 0, NoOverride, 0, part.PartCount);
        int price = GetPrice(part);
        string formatted = FormatHelper.FormatPrice(Consumable.KivoTicket, price, setFreeTextifEmpty: true);
        int needed = part.GetRequiredPartCount();
        // With a requirement of 0, the surplus text is used; from 1 upwards, the text that
        // mentions the needed copies.
        _contentPopup.SetUniqueId(needed > 0 ? _neededText.Identifier : _surplusText.Identifier);
        _contentPopup.AddReplacementString(NeededPlaceholder, $"{needed}");
        _contentPopup.AddReplacementString(CountPlaceholder, $"{part.PartCount}");
        _contentPopup.AddReplacementString(PricePlaceholder, formatted);
        _buttonText.SetUniqueId(price == 0 ? _recycleForFreeText.Identifier : _recycleText.Identifier);
        _buttonText.AddReplacementString(PricePlaceholder, formatted);
        _rewardContent.AddReplacementString(ValuePlaceholder, $"{RnDHelpers.GetRecycleResourcePoints(part)}");
        // Runs to the end of the shorter array. Row 0 is shown and filled, and the later rows are
        // only switched off.
        for (int i = 0; i < Math.Min(_conversionTexts.Length, _conversionValues.Length); i++)
        {
            _conversionTexts[i].SceneObject.SetActive(i == 0);
            _conversionValues[i].SceneObject.SetActive(i == 0);
            if (i < _conversionIcons.Length)
                _conversionIcons[i].SceneObject.SetActive(i == 0);
            if (i > 0)
                continue;
            _conversionTexts[i].AddReplacementString(RarityPlaceholder, $"1 {RnDHelpers.GetRarityLocalization(part.Rarity)}");
            // This overload takes the rarity and gives the value of one copy, while the reward
            // text above uses the value for the part.
            _conversionValues[i].Text = $"= {RnDHelpers.GetRecycleResourcePoints(part.Rarity)}";
        }
    }

    protected override void OnOpened() => _recycleMenuOpenEvent.Alive?.Invoke();

    protected override void OnClosed() => _recycleMenuCloseEvent.Alive?.Invoke();

    /// <summary>
    /// Also runs if the window has been closed or shows another part, so listeners must rely on the
    /// arguments and not on the window.
    /// </summary>
    protected override void RaiseChanged(PerformancePart part, int count) => _partRecycledEvent.Alive?.Invoke(part, count);

    /// <summary>Shows the part, but not as new. By default, a card marks level 1 parts without additional copies as new.</summary>
    protected override void ShowResult(PerformancePart part, int count)
    {
        _postRecycleOverview.Init(part, 0, NoOverride, 0, NoOverride);
        // Has to follow Init, which would set the mark again.
        _postRecycleOverview.DisplayAsNew(false);
    }
}
