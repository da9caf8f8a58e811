/// <summary>Knows which kind of reward list belongs to which occasion.</summary>
public static class RewardListFactory
{
    /// <summary>An empty list, to be read from the same JSON; none, with an error, when the occasion has no kind.</summary>
    public static RewardList? InstantiateFromJson(JSONNode json)
    {
        RewardList? list = RewardList.GetDeliveryType(json) switch
        {
            RewardDeliveryType.Purchase => new RewardListPurchase(),
            RewardDeliveryType.LevelUp => new RewardListLevelUp(),
            RewardDeliveryType.Achievement => new RewardListAchievement(),
            RewardDeliveryType.Tutorial => new RewardListTutorial(),
            RewardDeliveryType.PreRegistration => new RewardListPreRegistration(),
            RewardDeliveryType.GPEvent => new RewardListGrandPrix(),
            _ => null,
        };
        if (list is not null) return list;
        Logger.LogError(nameof(RewardList), $"Cannot find an adequate reward list to parse the rewards : {json}");
        return null;
    }
}
