using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>What is owed to a player who signed up before the game was there.</summary>
public sealed class RewardListPreRegistration : RewardList
{
    /// <summary>The better car.</summary>
    public bool Upgraded { get; private set; }

    public override bool SetFromJSON(JSONNode json)
    {
        Upgraded = json[Keys.Upgraded.Value].AsBool;
        return base.SetFromJSON(json);
    }
}
