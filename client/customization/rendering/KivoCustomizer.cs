using Vehicle;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Kivo.Customization;

/// <summary>Which parts of a car's appearance are customized.</summary>
public enum CustomizationType
{
    LiveryOnly = 0,
    StickersAndLiveries = 1,

    /// <summary>The team's livery with the driver's number.</summary>
    FixedStickers = 2,

    /// <summary>Nothing, or the driver isn't known yet.</summary>
    None = 3,
}

/// <summary>Applies the driver's livery and stickers to a car, or the team's livery with the driver's number.</summary>
public sealed partial class KivoCustomizer : Component, IGraphicsUpdatable
{
    private const int None = -1;

    private Actor? _actor;
    private VehicleSticker? _sticker;
    private CustomizationType _customizationType = CustomizationType.None;

    /// <summary>Whether the driver's name or number has changed while the car was inactive.</summary>
    private bool _hasPlayerProfileChanged;

    private bool _isApplying;
    private Listeners<Action<KivoPlayerVehicleCustomization>> _customizationApplied;

    /// <summary>Raised when the car shows the driver's whole customization. Not raised for previews.</summary>
    public event Action<KivoPlayerVehicleCustomization> CustomizationApplied
    {
        add => _customizationApplied.Add(value);
        remove => _customizationApplied.Remove(value);
    }

    private static KivoCustomizationDescription? CustomizationDescription =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;

    public void RegisterToUpdater() => this.RegisterToActor(UpdateGraphics);

    public void UnregisterFromUpdater() => this.UnregisterToActor(UpdateGraphics);

    /// <summary>Applies the customization again. Called when the car's parts or model have changed.</summary>
    public void UpdateGraphics()
    {
        ChangeType(GetCustomizationType());
        if (_customizationType == CustomizationType.None)
            return;
        if (_hasPlayerProfileChanged && _customizationType == CustomizationType.FixedStickers)
            OnOfficialCarNumberChanged();
        _hasPlayerProfileChanged = false;
        ApplyCustomization();
    }

    public void ApplyCustomization()
    {
        if (_customizationType == CustomizationType.None)
            ChangeType(GetCustomizationType());
        switch (_customizationType)
        {
            case CustomizationType.None:
                break;
            case CustomizationType.LiveryOnly or CustomizationType.StickersAndLiveries:
                _isApplying = true;
                if (GetVehicleCustomization() is { } look)
                    ApplyVehicleCustomizationProfile(look, _customizationType == CustomizationType.LiveryOnly);
                break;
            case CustomizationType.FixedStickers:
                if (GetOfficialCarCustomizationDesc() is { } stickers)
                    ApplyFixedCustomization(stickers);
                break;
            default:
                throw new NotImplementedException($"Customization type {_customizationType}is not handled");
        }
    }

    /// <summary>Returns which parts of the car's appearance are customized. Only the generic car can have a custom livery.</summary>
    public CustomizationType GetCustomizationType()
    {
        if (_actor == null || _actor.ModelDescription is null)
            return CustomizationType.None;
        if (KivoCustomizationHelpers.IsGenericCar(_actor))
        {
            KivoPlayerVehicleCustomization? look = GetVehicleCustomization();
            if (look is null && IsWaitingForDriver())
            {
                Logger.Log(nameof(KivoCustomizer), "Unable to get current vehicle customization : will be retried later");
                return CustomizationType.None;
            }
            if (look is not null && look.MasterLiveryId != _missingLiveryId && GetLiveryDesc(look.MasterLiveryId) is not null)
            {
                return KivoCustomizationHelpers.AreStickersAllowedOnLivery(look.MasterLiveryId)
                    ? CustomizationType.StickersAndLiveries
                    : CustomizationType.LiveryOnly;
            }
        }
        return GetOfficialCarCustomizationDesc() is null ? CustomizationType.None : CustomizationType.FixedStickers;
    }

    /// <summary>Finds the renderers that can show the driver's own livery. Returns false if the car can't be customized.</summary>
    /// <param name="isFixedCustomization">Whether the car shows its team's livery instead. Then such renderers aren't required.</param>
    public bool TryPrepareCustomization(Actor? actor, bool isFixedCustomization)
    {
        _liveryRenderers.Clear();
        if (actor == null || actor.BundleRoot is null)
            return false;
        if (_sticker == null)
            _sticker = actor.GetComponent<VehicleSticker>();
        if (_sticker == null)
            return false;
        _sticker.UpdateGraphics();
        _liveryRenderers.AddRange(_sticker.Receivers);
        return isFixedCustomization || _liveryRenderers.Count > 0;
    }

    public void TryApplyVehicleCustomization(KivoPlayerVehicleCustomization vehicleCustomization) =>
        ApplyVehicleCustomizationProfile(vehicleCustomization, removeStickers: false);

    /// <summary>Replaces the car's whole appearance.</summary>
    public void ApplyVehicleCustomizationProfile(KivoPlayerVehicleCustomization vehicleCustomization, bool removeStickers)
    {
        if (!TryPrepareCustomization(_actor, isFixedCustomization: false))
            return;
        UpdateLivery(vehicleCustomization.MasterLiveryId);
        ApplyAllLiveryColors(vehicleCustomization);
        if (removeStickers)
            RemoveAllStickers();
        else
        {
            KivoStickerCustomization[] placed = vehicleCustomization
                .StickerCustomizations.Where(static sticker => sticker.StickerId >= 0)
                .ToArray();
            _emptyStickersLocations.Clear();
            _emptyStickersLocations.AddRange(
                _stickerTypePerLocation.Keys.Where(location => !Array.Exists(placed, sticker => sticker.StickerLocationId == location))
            );
            foreach (int location in _emptyStickersLocations)
                RemoveStickerFromLocation(location);
            foreach (KivoStickerCustomization sticker in placed)
                Place(sticker);
        }
        TryGenerateSticker();
    }

    /// <summary>Places a sticker. Uses the default for colours that haven't been selected.</summary>
    private void Place(KivoStickerCustomization sticker)
    {
        UpdateSticker(sticker.StickerId, sticker.StickerLocationId);
        if (GetStickerDesc(sticker.StickerId) is not { } description)
            return;
        for (int part = 0; part < MasterLiveryDescription.MAX_COLORS_COUNT; part++)
        {
            int color =
                part < sticker.StickerColorsIds.Count && sticker.StickerColorsIds[part] >= 0
                    ? sticker.StickerColorsIds[part]
                    : description.GetDefaultColorId(part);
            UpdateStickerColor(color, part, sticker.StickerLocationId);
        }
    }

    protected override void OnEnable()
    {
        _actor = GetComponentInParent<Actor>(includeInactive: true);
        UpdateGraphics();
        RegisterToUpdater();
        TryRegisterToPlayerProfileChange(register: true);
    }

    /// <summary>Stops updating the graphics. Changes of the driver's profile are still received.</summary>
    protected override void OnDisable() => UnregisterFromUpdater();

    protected override void OnDestroy()
    {
        TryRegisterToPlayerProfileChange(register: false);
        if (FindRaceMode() is { } race)
            race.OnRacersSorted -= ApplyCustomization;
        _actor = null;
        UnloadTextures();
        DeleteLivery();
        DeleteStickers();
        _sticker = null;
    }

    private void TryRegisterToPlayerProfileChange(bool register)
    {
        if (_actor?.ActorType != ActorType.PlayerGarage || KivoPlayerProfile.Current is not { } player)
            return;
        player.ShortNameChanged -= OnShortNameChanged;
        player.NumberChanged -= OnNumberChanged;
        player.PlayerProfileUpdatedEvent -= OnPlayerProfileUpdated;
        if (!register)
            return;
        player.ShortNameChanged += OnShortNameChanged;
        player.NumberChanged += OnNumberChanged;
        player.PlayerProfileUpdatedEvent += OnPlayerProfileUpdated;
    }

    private void OnShortNameChanged(string newShortName) => OnDriverChanged();

    private void OnNumberChanged(int newNumber)
    {
        if (IsActiveAndEnabled && _customizationType == CustomizationType.FixedStickers)
            OnOfficialCarNumberChanged();
        OnDriverChanged();
    }

    /// <summary>Updates the car, because the services may have sent another customization.</summary>
    private void OnPlayerProfileUpdated(KivoPlayerProfile player)
    {
        if (IsActiveAndEnabled)
            UpdateGraphics();
    }

    private void OnDriverChanged()
    {
        if (IsActiveAndEnabled)
            ApplyCustomization();
        else
            _hasPlayerProfileChanged = true;
    }

    /// <summary>Removes the livery and stickers if they aren't valid for the new type.</summary>
    private void ChangeType(CustomizationType type)
    {
        bool wasPainted = _customizationType is CustomizationType.LiveryOnly or CustomizationType.StickersAndLiveries;
        bool isPainted = type is CustomizationType.LiveryOnly or CustomizationType.StickersAndLiveries;
        _customizationType = type;
        if (wasPainted && !isPainted)
            HideLivery();
        if (wasPainted != isPainted)
            ClearStickers();
    }
}
