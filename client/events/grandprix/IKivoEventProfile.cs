using SeasonalContent;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season or in one of its grands prix.</summary>
public abstract class IKivoEventProfile : ISeasonalContentProfile
{
    /// <summary>The player's part in it is over.</summary>
    public bool Closed { get; private set; }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (json?[Keys.SeasonalContentDescriptionUID.Value] is { } uid) DescriptionUID = uid.AsInt;
        if (json is null)
        {
            LogMissing(GetType());
            return false;
        }
        if (json[Keys.Closed.Value] is { } closed) Closed = closed.AsBool;
        return true;
    }

    /// <summary>The services know better: nothing is sent back.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass { [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(DescriptionUID) };

    internal static void LogMissing(Type reader) =>
        Logger.LogError(reader.Name, "An error happened while trying to retrieve player events profile JSON.");
}
