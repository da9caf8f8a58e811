using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

// A look that the services don't know yet waits on this device with its account: the game may be closed in the paint shop, or the connection be gone.
public sealed partial class KivoPlayerCustomizationProfile
{
    private const string UnsentKey = "UnsentLook";

    public void StoreUnsent(KivoPlayerProfile player) => StoredPrefsHelper.SetString(UnsentKey, new JSONClass
    {
        [Keys.UID.Value] = player.ServerUID, [Keys.Player.CustomizationProfile.Value] = ToJSONString(ignoreDirty: true),
    }.ToString());

    /// <summary>The services have stored it, or never will. What was painted since then goes on waiting.</summary>
    public void ClearUnsent()
    {
        if (!IsDirty()) StoredPrefsHelper.EmptyString(UnsentKey);
    }

    /// <summary>After a sign-in: what this launch or the last one has left.</summary>
    public void SendUnsent(KivoPlayerProfile player)
    {
        if (!IsDirty() && player.IsSigned() && StoredPrefsHelper.TryGetString(UnsentKey, out string stored) && JSONNode.Parse(stored) is { } kept
            && kept[Keys.UID.Value].AsText == player.ServerUID
            && ReadAll(kept[Keys.Player.CustomizationProfile.Value]?[Keys.Customization.VehicleCustomizations.Value]) is { Count: > 0 } painted)
        {
            _vehicleCustomizations = painted;
            _SetDirty();
        }
        SendChanges();
    }
}
