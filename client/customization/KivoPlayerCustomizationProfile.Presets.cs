namespace Zorvik.Kivo.Customization;

// The last look that the player gave each livery. It stays on this device, so that he finds it when he comes back to one.
public sealed partial class KivoPlayerCustomizationProfile
{
    public const string LIVERY_PRESETS_KEY = "liveryPresets";

    private readonly Dictionary<int, KivoPlayerVehicleCustomization> _presetsByLivery = [];

    public KivoPlayerVehicleCustomization? TryGetLiveryPreset(int liveryId) => _presetsByLivery.GetValueOrDefault(liveryId);

    /// <summary>Remembers the selected look. It is stored with the next <see cref="SaveLiveryPresets"/>.</summary>
    public void UpdateLiveryPreset()
    {
        if (GetSelectedVehicleCustomization() is not { } selected) return;
        if (TryGetLiveryPreset(selected.MasterLiveryId) is { } preset) preset.Copy(selected);
        else _presetsByLivery.Add(selected.MasterLiveryId, new KivoPlayerVehicleCustomization(selected));
    }

    public void SaveLocalData() => SaveLiveryPresets();

    public void SaveLiveryPresets()
    {
        Preferences.SetText(LIVERY_PRESETS_KEY, new JSONArray(_presetsByLivery.Values.Select(static preset => preset.ToJSONString(ignoreDirty: true))).ToString());
        Preferences.Save();
    }

    /// <summary>A damaged text is given up: the player can still paint his car anew.</summary>
    public void LoadLiveryPresets()
    {
        if (!Preferences.Has(LIVERY_PRESETS_KEY)) return;
        _presetsByLivery.Clear();
        if (JSONNode.Parse(Preferences.GetText(LIVERY_PRESETS_KEY)) is not JSONArray stored)
        {
            Logger.LogWarning(nameof(KivoPlayerCustomizationProfile), "The stored looks of liveries are damaged, and were dropped");
            Preferences.Delete(LIVERY_PRESETS_KEY);
            return;
        }
        foreach (KivoPlayerVehicleCustomization preset in ReadAll(stored)) _presetsByLivery[preset.MasterLiveryId] = preset;
    }
}
