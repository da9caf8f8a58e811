using SeasonalContent;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season or in one of its grands prix.</summary>
public abstract class IKivoEventProfile : ISeasonalContentProfile
{
    /// <summary>The player's part in it is over.</summary>
    public bool Closed { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        base.SetFromJSON(json);
        if (json is null)
        {
            LogMissing(GetType());
            return false;
        }
        if (json[Keys.Closed.Value] is { } closed) Closed = closed.AsBool;
        return true;
    }

    internal static void LogMissing(Type reader) =>
        Logger.LogError(reader.Name, "An error happened while trying to retrieve player events profile JSON.");
}
