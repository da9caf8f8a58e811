namespace Purchase;

/// <summary>Lists of rewards that contain each currency at most once.</summary>
internal static class RewardLists
{
    public static Reward? Find(this List<Reward> rewards, Consumable type) => rewards.Find(reward => reward.Type == type);

    /// <summary>Replaces an existing amount of the currency.</summary>
    public static void Set(this List<Reward> rewards, Consumable type, int value)
    {
        if (rewards.Find(type) is { } known) known.Value = value;
        else rewards.Add(new Reward(type, value));
    }

    /// <summary>Doesn't change a currency that the list already contains.</summary>
    public static void AddNew(this List<Reward> rewards, Reward reward, string owner)
    {
        if (rewards.Find(reward.Type) is null) rewards.Add(reward);
        else Logger.LogError(owner, $"Cannot add an existing type of reward : {reward.Type}");
    }

    public static void Remove(this List<Reward> rewards, Consumable type)
    {
        int place = rewards.FindIndex(reward => reward.Type == type);
        if (place >= 0) rewards.RemoveAt(place);
    }
}
