using Zorvik.Savegame;

namespace QuorProfile;

/// <summary>How one of the player's cars is set up.</summary>
public abstract class QuorVehicleProfile : IProfile, ISavable
{
    /// <summary>Stands for a car without a number.</summary>
    public const int NoUniqueID = int.MaxValue;

    public int UniqueID { get; set; } = NoUniqueID;

    /// <summary>How good the car still is, as the player reads it.</summary>
    public virtual float WearUI => 1f;

    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
