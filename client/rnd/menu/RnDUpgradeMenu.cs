/*
 * Shows a part before and after an upgrade by one level, together with the gains and the price,
 * and sends the upgrade request. Fill writes all of this from the part. The button and the
 * tutorial both end in Upgrade, which hands the payment check, the price and the number of copies
 * to SendRequest of the base class. The static events can be subscribed to without an instance;
 * RndInventoryPanel uses PartUpgradedEvent to sort its cards again.
 */
using Zorvik.Common;
using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Upgrades a part by one level. The player pays with copies of the part and resource points.</summary>
public sealed class RnDUpgradeMenu : RnDPartPopup<RnDUpgradeMenu>
{
    private const string LevelPlaceholder = "%%partLevel%%";
    private const string ExperiencePlaceholder = "%%xp%%";
    private const string Failure = "Could not upgrade part.";

    private static Listeners<Action<PerformancePart, int>> _partUpgradedEvent;
    private static Listeners<Action> _upgradeMenuOpenEvent;
    private static Listeners<Action> _upgradeMenuCloseEvent;

    [Authored]
    internal RnDPartOverview _currentState = null!;

    [Authored]
    internal RnDPartOverview _upgradePreviewState = null!;

    [Authored]
    internal RnDPartOverview _postUpgradeState = null!;

    /// <summary>One label for each stat that grows. The parents of unused labels are hidden.</summary>
    [Authored]
    internal Label[] _diffStatValues = [];

    [Authored]
    internal Label _diffPIValue = null!;

    /// <summary>
    /// The listener lists are static and outlive a single menu. Resetting them when the game loop
    /// ends drops subscribers that never removed themselves and could otherwise still be called
    /// later.
    /// </summary>
    static RnDUpgradeMenu() =>
        GameLoop.Ended += static () =>
        {
            _partUpgradedEvent = default;
            _upgradeMenuOpenEvent = default;
            _upgradeMenuCloseEvent = default;
        };

    /// <summary>Raised when a part was upgraded, with the number of copies used.</summary>
    public static event Action<PerformancePart, int> PartUpgradedEvent
    {
        add => _partUpgradedEvent.Add(value);
        remove => _partUpgradedEvent.Remove(value);
    }

    public static event Action UpgradeMenuOpenEvent
    {
        add => _upgradeMenuOpenEvent.Add(value);
        remove => _upgradeMenuOpenEvent.Remove(value);
    }

    public static event Action UpgradeMenuCloseEvent
    {
        add => _upgradeMenuCloseEvent.Add(value);
        remove => _upgradeMenuCloseEvent.Remove(value);
    }

    protected override string ProductName => "PartUpgrade";
    protected override CurrencyType Currency => CurrencyType.ResourcePoints;

    // Bound to the button.
    public void OnUpgradeClicked()
    {
        // Does nothing without a part. The result of CanBuyUpgrade doesn't stop the call here; it
        // is passed on as canPay.
        if (Part is { } part)
            Upgrade(part, RnDHelpers.CanBuyUpgrade(part), GetPrice(part));
    }

    /// <summary>Upgrades the part for free in a tutorial.</summary>
    public void TutorialAutoUpgradePart()
    {
        // Skips CanBuyUpgrade and waives the resource points only: Upgrade still passes the usual
        // GetRequiredPartCount.
        if (Part is { } part)
            Upgrade(part, canPay: true, price: 0);
    }

    protected override int GetPrice(PerformancePart part) => RnDHelpers.GetUpgradePrice(part);

    protected override void Fill(PerformancePart part)
    {
        _currentState.Init(part, 0, NoOverride, 0, NoOverride);
        _upgradePreviewState.Init(part, 1, NoOverride, 0, NoOverride);
        // Gains of legendary parts are percentages: a gain of 5 reads "+5%" for them and "+5" for
        // other parts. Their PI label stays blank.
        RnDGains.Show(_diffStatValues, part, gain => part.IsLegendary ? $" +{gain}%" : $" +{gain}");
        _diffPIValue.Text = part.IsLegendary ? "" : $" +{part.GetUpgradeStats().VehiclePI}";
        string price = FormatHelper.FormatPrice(Consumable.ResourcePoint, GetPrice(part), setFreeTextifEmpty: true);
        // The text names the level to be reached, so a part at level 3 shows 4.
        _contentPopup.AddReplacementString(LevelPlaceholder, $"{part.Level + 1}");
        _contentPopup.AddReplacementString(PricePlaceholder, price);
        // The popup's text and the button's text keep separate replacements, so both need the
        // price.
        _buttonText.AddReplacementString(PricePlaceholder, price);
        _rewardContent.AddReplacementString(ExperiencePlaceholder, $"{RnDHelpers.GetUpgradeXP(part)}");
    }

    protected override void OnOpened() => _upgradeMenuOpenEvent.Alive?.Invoke();

    protected override void OnClosed() => _upgradeMenuCloseEvent.Alive?.Invoke();

    protected override void RaiseChanged(PerformancePart part, int count) => _partUpgradedEvent.Alive?.Invoke(part, count);

    protected override void ShowResult(PerformancePart part, int count) => _postUpgradeState.ShowNewLevel(part, count);

    private void Upgrade(PerformancePart part, bool canPay, int price) =>
        SendRequest(canPay, price, RnDHelpers.UpgradePart, part.GetRequiredPartCount(), Failure);
}
