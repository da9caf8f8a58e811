using Zorvik.Kivo.Event;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>Creates empty player profiles for seasonal contents. Some contents have none.</summary>
public static class SeasonalContentFactory
{
    public static readonly Dictionary<Type, Func<ISeasonalContentProfile>> ProfileTypesByDescription = new()
    {
        [typeof(GPEventDescription)] = static () => new GPEventProfile(),
        [typeof(GPEventSeasonDescription)] = static () => new GPEventSeasonProfile(),
        [typeof(GPEventSpecialDescription)] = static () => new GPEventSpecialEventProfile(),
    };

    /// <summary>Functions that create a profile, by the type names that the services use.</summary>
    public static readonly Dictionary<string, Func<ISeasonalContentProfile>> ProfileTypesByName = new()
    {
        ["GpEventProfile"] = static () => new GPEventProfile(),
        ["GpSeasonProfile"] = static () => new GPEventSeasonProfile(),
        ["GpSpecialEventProfile"] = static () => new GPEventSpecialEventProfile(),
    };

    public static ISeasonalContentProfile? InstantiateProfile(ISeasonalContentDescription contentDesc)
    {
        for (Type? type = contentDesc.GetType(); type is not null; type = type.BaseType)
            if (ProfileTypesByDescription.TryGetValue(type, out Func<ISeasonalContentProfile>? create))
                return create();
        return Fail(contentDesc.Name);
    }

    public static ISeasonalContentProfile? InstantiateProfile(string typeName) =>
        ProfileTypesByName.TryGetValue(typeName, out Func<ISeasonalContentProfile>? create) ? create() : Fail(typeName);

    /// <summary>Creates the player's profile for a content. The JSON contains the name of the profile's type, or the ID of the content.</summary>
    /// <param name="newProfile">Null if the method returns false, or if there is no profile for the type or the content.</param>
    public static bool InstantiateProfile(JSONNode seasonalContentJson, out ISeasonalContentProfile? newProfile)
    {
        newProfile = null;
        if (seasonalContentJson[Keys.Type.Value] is { } type)
        {
            newProfile = InstantiateProfile(type.AsText);
            return true;
        }
        if (DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>() is not { } catalog)
            return Warn("Cannot instantiate profile without SeasonalContentCatalog.");
        if (seasonalContentJson[Keys.SeasonalContentDescriptionUID.Value] is not { } uid)
        {
            return Warn(
                "Cannot instantiate profile without SeasonalContentDescriptionUID in the JSON. That profile will not be considered."
            );
        }
        if (catalog.FindSeasonalContent(uid.AsInt) is not { } description)
            return Warn($"Cannot instantiate profile : there is no description for that UID ({uid.AsInt}) in the catalog.");
        newProfile = InstantiateProfile(description);
        return true;
    }

    private static ISeasonalContentProfile? Fail(string name)
    {
        Warn($"We were not able to instantiate a good profile for desc {name}. That shouldn't happen no matter what, check the code.");
        return null;
    }

    private static bool Warn(string message)
    {
        Logger.LogWarning(nameof(SeasonalContentFactory), message);
        return false;
    }
}
