using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>How the player has made his cars look.</summary>
public sealed class KivoPlayerCustomizationProfile
{
    private const int FORCED_SELECTED_CUSTOMIZATION_INDEX = 0;

    private List<KivoPlayerVehicleCustomization> _vehicleCustomizations = [];

    public IReadOnlyList<KivoPlayerVehicleCustomization> VehicleCustomizations => _vehicleCustomizations;

    /// <summary>Its place in the list.</summary>
    public int SelectedVehicleCustomization { get; private set; } = FORCED_SELECTED_CUSTOMIZATION_INDEX;

    public KivoPlayerVehicleCustomization? GetSelectedVehicleCustomization() => _vehicleCustomizations.ElementAtOrDefault(SelectedVehicleCustomization);

    public void Clear() => (_vehicleCustomizations, SelectedVehicleCustomization) = ([], FORCED_SELECTED_CUSTOMIZATION_INDEX);

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.CustomizationProfile.Value] is not { } told)
            return Refuse("An error happend while trying to retrieve customization profile.");
        if (told[Keys.Customization.VehicleCustomizations.Value] is not { } customizations
            || !told.HasKey(Keys.Customization.SelectedVehicleCustomization.Value))
            return Refuse("An error happend while trying to retrieve customizations.");
        _vehicleCustomizations = [];
        foreach (JSONNode? node in customizations.AsArray)
        {
            var customization = new KivoPlayerVehicleCustomization();
            if (customization.SetFromJSON(node)) _vehicleCustomizations.Add(customization);
        }
        SelectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;
        return true;
    }

    private bool Refuse(string reason)
    {
        Clear();
        Logger.LogError(nameof(KivoPlayerCustomizationProfile), reason);
        return false;
    }
}
