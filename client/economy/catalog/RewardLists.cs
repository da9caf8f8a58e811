namespace Purchase;

/// <summary>Lists of rewards that contain each currency at most once.</summary>
internal static class RewardLists
{
    public static Reward? Find(this List<Reward> rewards, Consumable type) => rewards.Find(reward => reward.Type == type);

    /// <summary>Sets the amount of a currency, and replaces an existing one.</summary>
    public static void Set(this List<Reward> rewards, Consumable type, int value)
    {
        if (rewards.Find(type) is { } existing)
            existing.Value = value;
        else
            rewards.Add(new Reward(type, value));
    }

    /// <summary>Adds a reward, unless the list already contains its currency.</summary>
    public static void AddNew(this List<Reward> rewards, Reward reward, string owner)
    {
        if (rewards.Find(reward.Type) is null)
            rewards.Add(reward);
        else
            Logger.LogError(owner, $"Cannot add an existing type of reward : {reward.Type}");
    }

    public static void Remove(this List<Reward> rewards, Consumable type)
    {
        int place = rewards.FindIndex(reward => reward.Type == type);
        if (place >= 0)
            rewards.RemoveAt(place);
    }
}
