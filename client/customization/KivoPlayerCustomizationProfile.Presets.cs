namespace Zorvik.Kivo.Customization;

// Stores the player's settings for each livery on the device. They are restored when the livery is selected again.
public sealed partial class KivoPlayerCustomizationProfile
{
    public const string LIVERY_PRESETS_KEY = "liveryPresets";

    private readonly Dictionary<int, KivoPlayerVehicleCustomization> _presetsByLivery = [];

    public KivoPlayerVehicleCustomization? TryGetLiveryPreset(int liveryId) => _presetsByLivery.GetValueOrDefault(liveryId);

    /// <summary>Updates the preset of the current livery. It's only stored by <see cref="SaveLiveryPresets"/>.</summary>
    public void UpdateLiveryPreset()
    {
        if (GetSelectedVehicleCustomization() is not { } selected)
            return;
        if (TryGetLiveryPreset(selected.MasterLiveryId) is { } preset)
            preset.Copy(selected);
        else
            _presetsByLivery.Add(selected.MasterLiveryId, new KivoPlayerVehicleCustomization(selected));
    }

    public void SaveLocalData() => SaveLiveryPresets();

    public void SaveLiveryPresets()
    {
        Preferences.SetText(
            LIVERY_PRESETS_KEY,
            new JSONArray(_presetsByLivery.Values.Select(static preset => preset.ToJSONString(ignoreDirty: true))).ToString()
        );
        Preferences.Save();
    }

    /// <summary>Loads the presets from the device. Deletes corrupted data.</summary>
    public void LoadLiveryPresets()
    {
        if (!Preferences.Has(LIVERY_PRESETS_KEY))
            return;
        _presetsByLivery.Clear();
        if (JSONNode.Parse(Preferences.GetText(LIVERY_PRESETS_KEY)) is not JSONArray stored)
        {
            Logger.LogWarning(nameof(KivoPlayerCustomizationProfile), "The stored livery presets are corrupted and were deleted");
            Preferences.Delete(LIVERY_PRESETS_KEY);
            return;
        }
        foreach (KivoPlayerVehicleCustomization preset in ReadAll(stored))
            _presetsByLivery[preset.MasterLiveryId] = preset;
    }
}
