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

    /// <summary>The error for items that the player doesn't own or that no longer exist.</summary>
    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.Customization.VehicleCustomizations.Value];

    /// <summary>
    /// Sends the same data in every attempt, because the services use only the first attempt that arrives. Changes made in the meantime need a new
    /// request.
    /// </summary>
    protected override void SendRequest()
    {
        if (_customizations is null)
            _customizationProfile._CleanDirty();
        _customizations ??= Write();
        SendEvent(Keys.Customization.UpdateCustomizationEventKey.Value, _customizations);
    }

    protected override void OnSuccess(JSONNode response)
    {
        _customizationProfile.ClearUnsent();
        _callback.Alive?.Invoke(true);
    }

    /// <summary>Replaces refused changes by the services' version. After other failures, the changes are sent again later.</summary>
    protected override void OnFailure(JSONNode? response)
    {
        if (!IsRejected)
            _customizationProfile._SetDirty();
        else if (KivoPlayerProfile.Current is { } player)
        {
            _customizationProfile._CleanDirty();
            _customizationProfile.ClearUnsent();
            GSManager.TryGetInstance?.AddRequest(new GSUpdatePlayerProfileRequest(player, null));
        }
        _callback.Alive?.Invoke(false);
    }

    private JSONClass Write() =>
        new()
        {
            [Keys.Customization.VehicleCustomizations.Value] = new JSONArray(
                _customizationProfile.VehicleCustomizations.Select(static car => new JSONClass
                {
                    [Keys.UID.Value] = car.UniqueID,
                    [Keys.Customization.MasterLiveryUID.Value] = car.MasterLiveryId,
                    [Keys.Customization.MasterLiveryColorsUIDs.Value] = Write(car.MasterLiveryColorsIds),
                    [Keys.Customization.StickersCollection.Value] = new JSONArray(
                        car.StickerCustomizations.Select(static sticker => new JSONClass
                        {
                            [Keys.Customization.StickerUID.Value] = sticker.StickerId,
                            [Keys.Customization.StickerLocationID.Value] = sticker.StickerLocationId,
                            [Keys.Customization.StickerColorsUID.Value] = Write(sticker.StickerColorsIds),
                        })
                    ),
                })
            ),
            [Keys.Customization.SelectedVehicleCustomization.Value] = _customizationProfile.SelectedVehicleCustomization,
        };

    private static JSONArray Write(IEnumerable<int> ids) => new(ids.Select(static id => (JSONNode)id));
}
