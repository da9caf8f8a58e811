using Zorvik.Savegame;

/// <summary>Rewards that are handed over together.</summary>
public abstract class RewardList : ISavable
{
    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
