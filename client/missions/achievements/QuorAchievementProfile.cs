using Zorvik.Savegame;

namespace Zorvik.Achievements;

/// <summary>How far the player is with an achievement.</summary>
public abstract class QuorAchievementProfile : ISavable
{
    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);
}
