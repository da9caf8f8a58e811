using Zorvik.Kivo.Event;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>Makes the player's records of seasonal content.</summary>
public static class SeasonalContentFactory
{
    /// <summary>Each kind of content adds its own, under the name by which the backend knows it.</summary>
    public static readonly Dictionary<string, Func<ISeasonalContentProfile>> ProfileTypesByName = new()
    {
        ["GpEventProfile"] = static () => new GPEventProfile(),
        ["GpSeasonProfile"] = static () => new GPEventSeasonProfile(),
    };

    /// <summary>Still empty. Answers false for a kind that this game doesn't know.</summary>
    public static bool InstantiateProfile(JSONNode json, out ISeasonalContentProfile? newProfile)
    {
        string name = json[Keys.Type.Value].AsText;
        newProfile = ProfileTypesByName.TryGetValue(name, out Func<ISeasonalContentProfile>? create) ? create() : null;
        if (newProfile is null)
            Logger.LogWarning(nameof(SeasonalContentFactory), $"We were not able to instantiate a good profile for desc {name}.");
        return newProfile is not null;
    }
}
