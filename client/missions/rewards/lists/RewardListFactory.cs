/// <summary>Creates reward lists of the type that fits the occasion.</summary>
public static class RewardListFactory
{
    /// <summary>Creates an empty list. Logs an error and returns null for unknown occasions.</summary>
    public static RewardList? InstantiateFromType(RewardDeliveryType deliveryType) => Make(deliveryType) ?? LogUnknownType(deliveryType);

    /// <summary>Creates an empty list that can read this JSON. Logs an error and returns null for unknown occasions.</summary>
    public static RewardList? InstantiateFromJson(JSONNode json) => Make(RewardList.GetDeliveryType(json)) ?? LogUnknownType(json);

    /// <summary>Reads an array of lists. Returns whether all of them were valid.</summary>
    /// <param name="list">The last list.</param>
    public static bool TryReadReward(JSONNode? json, out RewardList? list)
    {
        list = null;
        bool areRead = json is JSONArray;
        foreach (JSONNode? entry in json.AsArray)
        {
            list = entry is null ? null : InstantiateFromJson(entry);
            areRead &= list?.SetFromJSON(entry!) == true;
        }
        return areRead;
    }

    private static RewardList? Make(RewardDeliveryType deliveryType) =>
        deliveryType switch
        {
            RewardDeliveryType.Instant => new RewardListRace(),
            RewardDeliveryType.Daily or RewardDeliveryType.Final or RewardDeliveryType.Complete => new RewardListEvent(),
            RewardDeliveryType.Challenge => new RewardListChallenge(),
            RewardDeliveryType.Purchase => new RewardListPurchase(),
            RewardDeliveryType.LevelUp => new RewardListLevelUp(),
            RewardDeliveryType.Achievement => new RewardListAchievement(),
            RewardDeliveryType.Tutorial => new RewardListTutorial(),
            RewardDeliveryType.League => new RewardListLeague(),
            RewardDeliveryType.LeagueLegend => new RewardListLeagueLegend(),
            RewardDeliveryType.PreRegistration => new RewardListPreRegistration(),
            RewardDeliveryType.GPEvent => new RewardListGrandPrix(),
            _ => null,
        };

    private static RewardList? LogUnknownType(object what)
    {
        Logger.LogError(nameof(RewardList), $"Cannot find an adequate reward list to parse the rewards : {what}");
        return null;
    }
}
