/// <summary>Knows which kind of reward list belongs to which occasion.</summary>
public static class RewardListFactory
{
    /// <summary>An empty list, to be read from the same JSON; none, with an error, when the occasion has no kind.</summary>
    public static RewardList? InstantiateFromJson(JSONNode json)
    {
        if (RewardList.GetDeliveryType(json) == RewardDeliveryType.LevelUp) return new RewardListLevelUp();
        Logger.LogError(nameof(RewardList), $"Cannot find an adequate reward list to parse the rewards : {json}");
        return null;
    }
}
