using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>How the player has made his cars look. It is dirty while the services haven't heard of a change.</summary>
public sealed partial class KivoPlayerCustomizationProfile : IProfile
{
    public const int FORCED_SELECTED_CUSTOMIZATION_INDEX = 0;

    private List<KivoPlayerVehicleCustomization> _vehicleCustomizations = [];
    private int _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;

    public IReadOnlyList<KivoPlayerVehicleCustomization> VehicleCustomizations => _vehicleCustomizations;

    /// <summary>Its place in the list.</summary>
    public int SelectedVehicleCustomization => _selectedVehicleCustomization;

    /// <summary>Each reading of the player brings new ones: ask again rather than keep it.</summary>
    public KivoPlayerVehicleCustomization? GetSelectedVehicleCustomization() => _vehicleCustomizations.ElementAtOrDefault(_selectedVehicleCustomization);

    /// <param name="customizationIndex">Negative for the selected one.</param>
    public bool IsStickerPlaced(int stickerId, int customizationIndex) =>
        _vehicleCustomizations.ElementAtOrDefault(customizationIndex < 0 ? _selectedVehicleCustomization : customizationIndex)?.IsStickerPlaced(stickerId) == true;

    /// <summary>What is kept on this device stays.</summary>
    public void Clear()
    {
        (_vehicleCustomizations, _selectedVehicleCustomization) = ([], FORCED_SELECTED_CUSTOMIZATION_INDEX);
        _CleanDirty();
    }

    /// <summary>What the services don't know yet isn't overwritten by what they knew before.</summary>
    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        bool keepsOwn = IsDirty() && _vehicleCustomizations.Count > 0;
        if (!keepsOwn) _vehicleCustomizations = [];
        if (playerJSON?[Keys.Player.CustomizationProfile.Value] is not { } told)
            return Fail("An error happend while trying to retrieve customization profile.");
        if (told[Keys.Customization.VehicleCustomizations.Value] is not { } customizations
            || !told.HasKey(Keys.Customization.SelectedVehicleCustomization.Value))
            return Fail("An error happend while trying to retrieve customizations.");
        if (!keepsOwn)
        {
            _vehicleCustomizations = ReadAll(customizations);
            _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;
        }
        if (_presetsByLivery.Count == 0) LoadLiveryPresets();
        return true;
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => new JSONClass
    {
        [Keys.Customization.VehicleCustomizations.Value] = new JSONArray(_vehicleCustomizations.Select(car => car.ToJSONString(ignoreDirty))),
        [Keys.Customization.SelectedVehicleCustomization.Value] = JSONNode.Text(_selectedVehicleCustomization),
    };

    /// <summary>What the services haven't heard yet, because the connection was gone.</summary>
    /// <param name="sent">Told whether the services have stored it.</param>
    public void SendChanges(Action<bool>? sent = null)
    {
        if (IsDirty()) GSManager.TryGetInstance?.AddRequest(new GSUpdateCustomizationRequest(this, sent));
    }

    private static List<KivoPlayerVehicleCustomization> ReadAll(JSONNode? cars)
    {
        var known = new List<KivoPlayerVehicleCustomization>();
        foreach (JSONNode? node in cars.AsArray)
        {
            var car = new KivoPlayerVehicleCustomization();
            if (car.SetFromJSON(node)) known.Add(car);
        }
        return known;
    }

    private static bool Fail(string reason)
    {
        Logger.LogError(nameof(KivoPlayerCustomizationProfile), reason);
        return false;
    }
}
