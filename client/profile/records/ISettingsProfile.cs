using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>How the player likes to play.</summary>
public abstract class ISettingsProfile : IProfile, ISavable
{
    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);
}
