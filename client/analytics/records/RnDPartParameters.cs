namespace Analytics;

/// <summary>A part that a player has fitted. One that he gives away is known by its kind.</summary>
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
