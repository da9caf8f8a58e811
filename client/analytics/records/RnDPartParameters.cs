namespace Analytics;

/// <summary>
/// A part that was fitted, upgraded or recycled. `partID` is the part's own ID, but for recycled parts the ID of their description.
/// </summary>
public class RnDPartParameters
{
    public int partID;
    public string partRarity = "";
}

public sealed class RnDPartRecycledParameters : RnDPartParameters
{
    public int kivoCreditsSpent;
    public int partsCountSpent;
    public int resourcePointsEarned;
}

public sealed class RnDPartUpgradedParameters : RnDPartParameters
{
    public int resourcePointsSpent;
    public int levelAfterUpgrade;
}
