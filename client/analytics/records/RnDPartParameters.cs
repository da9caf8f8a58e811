namespace Analytics;

/// <summary>A part that was fitted, recycled or upgraded. Recycled parts have the ID of their type.</summary>
public class RnDPartParameters
{
    public int partID;
    public string partRarity = "";
}

public sealed class RnDPartRecycledParameters : RnDPartParameters
{
    public int kivoCreditsSpent, partsCountSpent, resourcePointsEarned;
}

public sealed class RnDPartUpgradedParameters : RnDPartParameters
{
    public int resourcePointsSpent, levelAfterUpgrade;
}
