/*
 * Builds the JSON for the three stages of a purchase. The start request carries the most, with the
 * count, the instant flag and optional custom data, while the other two only identify the context,
 * item and platform. The methods are virtual, so a derived context can change what it sends.
 */
using QuorProfile;
using SeasonalContent;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

// The data that the services receive when a purchase starts, completes or is cancelled.
public partial class QuorPurchaseContext
{
    public virtual JSONClass ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.Context.Value] = GenerateContext(),
            [Keys.Item.Value] = ItemId,
            [Keys.Count.Value] = JSONNode.Text(Count),
            [Keys.InstantPurchase.Value] = JSONNode.Text(InstantPurchase),
            [Keys.Platform.Value] = Device.Platform.ToString(),
        };
        var customData = new JSONClass();
        // A season profile takes precedence over a season description, and among several the last
        // one counts. Both branches write the same key, so only one id is sent.
        if (_customData?.OfType<QuorSeasonalContentProfile>().LastOrDefault() is { } season)
        {
            customData[Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(season.DescriptionUID);
            if (season is QuorCarEventProfile progress)
                customData[Keys.CurrentRaceIndex.Value] = JSONNode.Text(progress.CurrentRaceIndex);
        }
        // The pass for a season is the same offer in all seasons, so the request must also contain the season.
        else if (_customData?.OfType<ISeasonalContentDescription>().LastOrDefault() is { } content)
            customData[Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(content.UniqueID);
        // The key is sent only as true; without the authorisation it is left out.
        if (GetCustomData<ContextDataAuthorizeConversion>() is not null)
            customData[Keys.AuthorizeConversion.Value] = JSONNode.Text(true);
        // Leaves the key out altogether if nothing above added custom data.
        if (customData.Count > 0)
            json[Keys.CustomData.Value] = customData;
        return json;
    }

    public virtual JSONClass ToCancelJSONString() =>
        new()
        {
            [Keys.Context.Value] = GenerateContext(),
            [Keys.Item.Value] = ItemId,
            [Keys.Platform.Value] = Device.Platform.ToString(),
        };

    /// <summary>
    /// Works without a purchasable, in which case the item is left out.
    /// </summary>
    public virtual JSONClass ToTerminateJSONString()
    {
        var json = new JSONClass { [Keys.Context.Value] = GenerateContext() };
        if (Purchasable is not null)
            json[Keys.Item.Value] = ItemId;
        json[Keys.Platform.Value] = Device.Platform.ToString();
        return json;
    }
}
