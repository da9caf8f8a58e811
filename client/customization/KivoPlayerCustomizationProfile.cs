using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>The appearance of the player's cars. Dirty until all changes have been sent to the services.</summary>
public sealed class KivoPlayerCustomizationProfile : IProfile
{
    public const int FORCED_SELECTED_CUSTOMIZATION_INDEX = 0;
    public const string LIVERY_PRESETS_KEY = "liveryPresets";

    private const string UnsentKey = "UnsentLook";

    private List<KivoPlayerVehicleCustomization> _vehicleCustomizations = [];
    private int _selectedVehicleCustomization = FORCED_SELECTED_CUSTOMIZATION_INDEX;

    /// <summary>The player's settings for each livery. They are stored on the device, and restored when the livery is selected again.</summary>
    private readonly Dictionary<int, KivoPlayerVehicleCustomization> _presetsByLivery = [];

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

    /// <summary>Stores unsent changes on the device, so that they aren't lost if the game is closed or offline.</summary>
    public void StoreUnsent(KivoPlayerProfile player) =>
        StoredPrefsHelper.SetString(
            UnsentKey,
            new JSONClass
            {
                [Keys.UID.Value] = player.ServerUID,
                [Keys.Player.CustomizationProfile.Value] = ToJSONString(ignoreDirty: true),
            }.ToString()
        );

    /// <summary>Deletes the stored changes, unless there are newer ones. Call this when the services have accepted or rejected the changes.</summary>
    public void ClearUnsent()
    {
        if (!IsDirty())
            StoredPrefsHelper.EmptyString(UnsentKey);
    }

    /// <summary>Sends the unsent changes of this session, or else the changes that are stored on the device. Called after signing in.</summary>
    public void SendUnsent(KivoPlayerProfile player)
    {
        if (!IsDirty() && player.IsSigned() && ReadUnsent(player) is { Count: > 0 } painted)
        {
            _vehicleCustomizations = painted;
            _SetDirty();
        }
        SendChanges();
    }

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

    /// <summary>Returns the cars in the stored changes; null if this player has none.</summary>
    private static List<KivoPlayerVehicleCustomization>? ReadUnsent(KivoPlayerProfile player)
    {
        if (!StoredPrefsHelper.TryGetString(UnsentKey, out string stored) || JSONNode.Parse(stored) is not { } unsent)
            return null;
        if (unsent[Keys.UID.Value].AsText != player.ServerUID)
            return null;
        return ReadAll(unsent[Keys.Player.CustomizationProfile.Value]?[Keys.Customization.VehicleCustomizations.Value]);
    }
}
