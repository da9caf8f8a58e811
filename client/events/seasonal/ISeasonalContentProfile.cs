using Zorvik.Common.Player;

namespace SeasonalContent;

/// <summary>How far the player has come in something that is there for a time only.</summary>
public abstract class ISeasonalContentProfile
{
    /// <summary>The largest number stands for none.</summary>
    public int DescriptionUID { get; protected set; } = int.MaxValue;

    public abstract bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile);
    public abstract JSONNode ToJSONString(bool ignoreDirty);
}
