/*
 * Carries the level reached alongside the common reward data; it is read only after the base class
 * accepts the list, so a failed read keeps the previous level.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a new level.</summary>
public sealed class RewardListLevelUp : RewardList
{
    public int NewLevel { get; set; }

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Level.Value] = JSONNode.Text(NewLevel);
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json) || !json.HasKey(Keys.Event.Value)) return false;
        NewLevel = json[Keys.Level.Value].AsInt;
        return true;
    }
}
