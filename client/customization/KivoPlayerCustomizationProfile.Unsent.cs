using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

// Stores unsent changes on the device, so that they aren't lost if the game is closed or offline.
public sealed partial class KivoPlayerCustomizationProfile
{
    private const string UnsentKey = "UnsentLook";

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
