/// <summary>Knows which kind of reward list belongs to which occasion.</summary>
public static class RewardListFactory
{
    /// <summary>An empty list; none, with an error, when the occasion has no kind.</summary>
    public static RewardList? InstantiateFromType(RewardDeliveryType deliveryType) => Make(deliveryType) ?? LogUnknownType(deliveryType);

    /// <summary>An empty list, to be read from the same JSON; none, with an error, when the occasion has no kind.</summary>
    public static RewardList? InstantiateFromJson(JSONNode json) => Make(RewardList.GetDeliveryType(json)) ?? LogUnknownType(json);

    /// <summary>Answers whether all lists of an array could be read.</summary>
    /// <param name="list">The last of them.</param>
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

    private static RewardList? Make(RewardDeliveryType deliveryType) => deliveryType switch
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
