using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace SeasonalContent;

/// <summary>How far the player has come in something seasonal. The services know; the game only reads it.</summary>
public abstract class ISeasonalContentProfile
{
    public const int NoDescription = int.MaxValue;

    public int DescriptionUID { get; private set; } = NoDescription;

    /// <summary>What isn't said stays as it was. False when it isn't said whose progress it is.</summary>
    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.SeasonalContentDescriptionUID.Value] is not { } uid) return false;
        DescriptionUID = uid.AsInt;
        return true;
    }
}
