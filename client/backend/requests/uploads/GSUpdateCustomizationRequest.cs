using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores how the player's cars look.</summary>
public sealed class GSUpdateCustomizationRequest(KivoPlayerCustomizationProfile customizationProfile, Action<bool>? callback) : IGSRequest
{
    private readonly KivoPlayerCustomizationProfile _customizationProfile = customizationProfile;
    private readonly Action<bool>? _callback = callback;
    private JSONClass? _customizations;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    /// <summary>The player wears what isn't his, or what there isn't any more.</summary>
    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.Customization.VehicleCustomizations.Value];

    /// <summary>
    /// As they look at the first try. What changes from here on is news again: services that know one try already wouldn't look at another.
    /// </summary>
    protected override void SendRequest()
    {
        if (_customizations is null) _customizationProfile._CleanDirty();
        SendEvent(Keys.Customization.UpdateCustomizationEventKey.Value, _customizations ??= Write());
    }

    protected override void OnSuccess(JSONNode response)
    {
        _customizationProfile.ClearUnsent();
        _callback.Alive?.Invoke(true);
    }

    /// <summary>What didn't arrive goes out another time. What was refused never will: then the services say how the cars look.</summary>
    protected override void OnFailure(JSONNode? response)
    {
        if (!IsRejected) _customizationProfile._SetDirty();
        else if (KivoPlayerProfile.Current is { } player)
        {
            _customizationProfile._CleanDirty();
            _customizationProfile.ClearUnsent();
            GSManager.TryGetInstance?.AddRequest(new GSUpdatePlayerProfileRequest(player, null));
        }
        _callback.Alive?.Invoke(false);
    }

    private JSONClass Write() => new()
    {
        [Keys.Customization.VehicleCustomizations.Value] = new JSONArray(_customizationProfile.VehicleCustomizations.Select(static car => new JSONClass
        {
            [Keys.UID.Value] = car.UniqueID,
            [Keys.Customization.MasterLiveryUID.Value] = car.MasterLiveryId,
            [Keys.Customization.MasterLiveryColorsUIDs.Value] = Write(car.MasterLiveryColorsIds),
            [Keys.Customization.StickersCollection.Value] = new JSONArray(car.StickerCustomizations.Select(static sticker => new JSONClass
            {
                [Keys.Customization.StickerUID.Value] = sticker.StickerId,
                [Keys.Customization.StickerLocationID.Value] = sticker.StickerLocationId,
                [Keys.Customization.StickerColorsUID.Value] = Write(sticker.StickerColorsIds),
            })),
        })),
        [Keys.Customization.SelectedVehicleCustomization.Value] = _customizationProfile.SelectedVehicleCustomization,
    };

    private static JSONArray Write(IEnumerable<int> ids) => new(ids.Select(static id => (JSONNode)id));
}
