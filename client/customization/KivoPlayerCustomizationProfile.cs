using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>The appearance of the player's cars. Dirty until all changes have been sent to the services.</summary>
public sealed partial class KivoPlayerCustomizationProfile : IProfile
{
    public const int FORCED_SELECTED_CUSTOMIZATION_INDEX = 0;

    private List<KivoPlayerVehicleCustomization> _vehicleCustomizations = [];
    private int _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;

    public IReadOnlyList<KivoPlayerVehicleCustomization> VehicleCustomizations => _vehicleCustomizations;

    /// <summary>Index in <see cref="VehicleCustomizations"/>.</summary>
    public int SelectedVehicleCustomization => _selectedVehicleCustomization;

    /// <summary>Returns the selected car's customization. Don't keep the result, because loading the player's data replaces the objects.</summary>
    public KivoPlayerVehicleCustomization? GetSelectedVehicleCustomization() =>
        _vehicleCustomizations.ElementAtOrDefault(_selectedVehicleCustomization);

    /// <param name="customizationIndex">Negative for the selected customization.</param>
    public bool IsStickerPlaced(int stickerId, int customizationIndex) =>
        _vehicleCustomizations
            .ElementAtOrDefault(customizationIndex < 0 ? _selectedVehicleCustomization : customizationIndex)
            ?.IsStickerPlaced(stickerId) == true;

    /// <summary>Clears the customization, but not the data that is stored on the device.</summary>
    public void Clear()
    {
        _vehicleCustomizations = [];
        _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;
        _CleanDirty();
    }

    /// <summary>Reads the customization, unless the local one contains unsent changes.</summary>
    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        bool keepsOwn = IsDirty() && _vehicleCustomizations.Count > 0;
        if (!keepsOwn)
            _vehicleCustomizations = [];
        if (playerJSON?[Keys.Player.CustomizationProfile.Value] is not { } profile)
            return Fail("An error happend while trying to retrieve customization profile.");
        if (
            profile[Keys.Customization.VehicleCustomizations.Value] is not { } customizations
            || !profile.HasKey(Keys.Customization.SelectedVehicleCustomization.Value)
        )
            return Fail("An error happend while trying to retrieve customizations.");
        if (!keepsOwn)
        {
            _vehicleCustomizations = ReadAll(customizations);
            _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;
        }
        if (_presetsByLivery.Count == 0)
            LoadLiveryPresets();
        return true;
    }

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.Customization.VehicleCustomizations.Value] = new JSONArray(
                _vehicleCustomizations.Select(car => car.ToJSONString(ignoreDirty))
            ),
            [Keys.Customization.SelectedVehicleCustomization.Value] = JSONNode.Text(_selectedVehicleCustomization),
        };

    /// <summary>Sends the unsent changes to the services.</summary>
    /// <param name="sent">Called with true if the services have stored the changes, otherwise with false. Not called if there are no changes.</param>
    public void SendChanges(Action<bool>? sent = null)
    {
        if (IsDirty())
            GSManager.TryGetInstance?.AddRequest(new GSUpdateCustomizationRequest(this, sent));
    }

    private static List<KivoPlayerVehicleCustomization> ReadAll(JSONNode? cars)
    {
        var customizations = new List<KivoPlayerVehicleCustomization>();
        foreach (JSONNode? node in cars.AsArray)
        {
            var car = new KivoPlayerVehicleCustomization();
            if (car.SetFromJSON(node))
                customizations.Add(car);
        }
        return customizations;
    }

    private static bool Fail(string reason)
    {
        Logger.LogError(nameof(KivoPlayerCustomizationProfile), reason);
        return false;
    }
}
