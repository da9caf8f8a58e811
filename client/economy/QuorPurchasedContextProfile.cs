using Zorvik.Savegame;

namespace Purchase;

/// <summary>The record of one thing that the player bought.</summary>
public abstract class QuorPurchasedContextProfile : ISavable
{
    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
