using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Shows the name and price of a car at the dealer, and arrows to the other cars.</summary>
public sealed class UIVehiclePurchaseMenu : IMenu
{
    [Authored]
    internal Label? _textPrice;

    [Authored]
    internal Label? _textPriceLocked;

    /// <summary>One for each <see cref="DealerPurchaseState"/>.</summary>
    [Authored]
    internal Button[] _purchaseButtons = new Button[Enum.GetValues<DealerPurchaseState>().Length];

    /// <summary>Replaces the buttons if the player owns the car and can't buy another one.</summary>
    [Authored]
    internal SceneObject? _ownedText;

    [Authored]
    internal Image? _imageManufacturer;

    [Authored]
    internal Label _textName = null!;

    /// <summary>What is included with the car, and what it unlocks.</summary>
    [Authored]
    internal Label? _textExtras;

    [Authored]
    internal Button _rightArrow = null!;

    [Authored]
    internal Button _leftArrow = null!;

    [Authored]
    internal UITestDriveButton _testDriveButtonController = null!;

    // The first is for touch, the others for keys and gamepads.
    [Authored]
    internal SceneObject? _rectButtonTextUpper;

    [Authored]
    internal SceneObject? _rectNameTextUpper;

    [Authored]
    internal SceneObject? _carNameLine;

    private Actor? _displayedActor;
    private string _manufacturerPath = "";
    private VehicleDealer? _vehicleDealer;
    private int _vehicleDisplayedIndexInCarDealer = -1;
    private bool _shouldDisplayArrows = true;
    private Listeners<Action> _purchaseAskedEvent;

    public event Action PurchaseAsked
    {
        add => _purchaseAskedEvent.Add(value);
        remove => _purchaseAskedEvent.Remove(value);
    }

    public bool ShoudDisplayArrow
    {
        get => _shouldDisplayArrows;
        set => _shouldDisplayArrows = value;
    }

    /// <summary>Index in the dealer's list, or -1 if no car is shown.</summary>
    public int VehicleDisplayedIndexInCarDealer
    {
        get => _vehicleDisplayedIndexInCarDealer;
        set => _vehicleDisplayedIndexInCarDealer = value;
    }

    public void Display(Actor actor)
    {
        _displayedActor = actor;
        EnableSwitchArrows();
        Refresh();
        _testDriveButtonController.Init(actor);
        _testDriveButtonController.EnableButton(
            (DeviceHelper.IsTouchMainController() || DeviceHelper.IsCyclicMenuNavigation())
                && GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.CarDealerTestDrive) == true
        );
    }

    /// <param name="state">null if the player owns the car and can't buy another one.</param>
    public void SetPurchaseButtonState(DealerPurchaseState? state)
    {
        for (int i = 0; i < _purchaseButtons.Length; i++)
            if (_purchaseButtons[i] != null)
                _purchaseButtons[i].SceneObject.SetActive(i == (int?)state);
        if (_ownedText != null)
            _ownedText.SetActive(state is null);
        RefreshSelection();
    }

    public override SceneObject? GetFirstSelectable() =>
        Array.Find(_purchaseButtons, static button => button != null && button.SceneObject.ActiveInHierarchy)?.SceneObject
        ?? base.GetFirstSelectable();

    // Bound to the buttons, except LaunchTestDrive, which nothing calls.

    public void OnButtonPurchasePressed() => _purchaseAskedEvent.Alive?.Invoke();

    public void LaunchTestDrive() => _testDriveButtonController.OnTestDriveClicked();

    public void OnRightArrowPressed()
    {
        if (_shouldDisplayArrows)
            _vehicleDealer?.OnNextVehicleRight(VehicleDisplayedIndexInCarDealer);
    }

    public void OnLeftArrowPressed()
    {
        if (_shouldDisplayArrows)
            _vehicleDealer?.OnNextVehicleLeft(VehicleDisplayedIndexInCarDealer);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ReleaseLogo();
        _vehicleDealer = null;
        _displayedActor = null;
        _purchaseAskedEvent = default;
    }

    private void EnableSwitchArrows()
    {
        _vehicleDealer = VehicleDealer.Current;
        IReadOnlyList<int> models = _vehicleDealer?.CurrentVehicleIds ?? [];
        VehicleDisplayedIndexInCarDealer = -1;
        for (int i = 0; i < models.Count && VehicleDisplayedIndexInCarDealer < 0; i++)
            if (models[i] == _displayedActor!.Profile?.ModelDescUniqueID)
                VehicleDisplayedIndexInCarDealer = i;
        _leftArrow.SceneObject.SetActive(LeadsTo(VehicleDisplayedIndexInCarDealer - 1));
        _rightArrow.SceneObject.SetActive(LeadsTo(VehicleDisplayedIndexInCarDealer + 1));

        bool LeadsTo(int index) =>
            _shouldDisplayArrows && index >= 0 && index < models.Count && _vehicleDealer!.IsVehicleIndexSelectable(index);
    }

    private void Refresh()
    {
        ReleaseLogo();
        if (_displayedActor is not { ModelDescription: { } model, Profile: { } profile })
            return;
        string price = FormatHelper.FormatPrice(
            VehicleDealer.GetPrice(model, profile),
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
        if (_textPrice != null)
            _textPrice.Text = price;
        if (_textPriceLocked != null)
            _textPriceLocked.Text = price;
        _textName.Text = model.GetLocalizedName();
        if (_textExtras != null)
            _textExtras.Text = string.Join("\n", ListExtras(model));
        if (_imageManufacturer != null)
        {
            _manufacturerPath = ActorHelper.RetrieveManufacturerSprite(model, ActorHelper.ManufacturerSpriteType.Logo_Regular);
            _imageManufacturer.Sprite = ResourceManager.TryGetInstance?.GetResource<Sprite>(_manufacturerPath);
        }
        Show(_rectButtonTextUpper, InputManager.IsTouchActive);
        Show(_rectNameTextUpper, !InputManager.IsTouchActive);
        Show(_carNameLine, !InputManager.IsTouchActive);

        static void Show(SceneObject? part, bool isShown)
        {
            if (part != null)
                part.SetActive(isShown);
        }
    }

    private static IEnumerable<string> ListExtras(ModelDescription model)
    {
        foreach (string item in model.GetPurchasableBundle()?.Items ?? [])
            if (int.TryParse(item, out int id) && RnDHelpers.FindPartDesc(id) is { } part)
            {
                yield return LocalizationTools
                    .GetText("CARDEALER_WITH_PART")
                    .Replace("%%partName%%", PerformancePartUI.NameOf(part), StringComparison.Ordinal)
                    .Replace("%%rarity%%", RnDHelpers.GetRarityLocalization(part.Rarity), StringComparison.Ordinal);
            }
        foreach (Event contest in MapElementCatalog.Current?.FindEventsByType(MapElementType.ChampionshipSolo) ?? [])
            if (contest.VehicleDescriptions.Contains(model.VehicleDescription.UniqueID))
            {
                yield return LocalizationTools
                    .GetText("CARDEALER_OPENS")
                    .Replace("%%championshipName%%", contest.Name, StringComparison.Ordinal);
            }
    }

    private void ReleaseLogo()
    {
        if (_imageManufacturer == null || _imageManufacturer.Sprite is null)
            return;
        ResourceManager.TryGetInstance?.DisposeResource(_manufacturerPath);
        _imageManufacturer.Sprite = null;
    }
}
