using Zorvik.Savegame;

namespace QuorProfile;

/// <summary>How one of the player's cars is set up.</summary>
public abstract class QuorVehicleProfile : IProfile, ISavable
{
    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
