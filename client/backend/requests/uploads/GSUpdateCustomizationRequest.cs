using Zorvik.Kivo.Customization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores how the player's cars look.</summary>
public sealed class GSUpdateCustomizationRequest(KivoPlayerCustomizationProfile customizationProfile, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    /// <summary>As they look at each try.</summary>
    protected override void SendRequest() => SendEvent(Keys.Customization.UpdateCustomizationEventKey.Value, new JSONClass
    {
        [Keys.Customization.VehicleCustomizations.Value] = new JSONArray(customizationProfile.VehicleCustomizations.Select(static car => new JSONClass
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
        [Keys.Customization.SelectedVehicleCustomization.Value] = customizationProfile.SelectedVehicleCustomization,
    });

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);

    private static JSONArray Write(IEnumerable<int> ids) => new(ids.Select(static id => (JSONNode)id));
}
