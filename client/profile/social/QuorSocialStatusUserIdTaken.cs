/*
 * Describes the other account that already owns a social ID, as a dictionary of values under
 * SocialStatusKeys with typed properties on top. It is filled in one of three ways: from a server
 * response by the SetFromJSON override, from chosen keys of an account's data by the second
 * SetFromJSON, or through the setters, as KivoSocialStatus does. Which values exist depends on the
 * way used, and reading one that wasn't set throws.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Social;

/// <summary>Data about another account. Each name ends with the type of its value.</summary>
public enum SocialStatusKeys
{
    /// <summary>
    /// The names are used at run time: the second SetFromJSON looks up the part before the
    /// underscore in JSONKeys and picks the conversion by the part after it. Renaming a member can
    /// therefore break the reading.
    /// </summary>
    Login_string = 0,
    Nickname_string = 1,
    Shortname_string = 2,
    Level_int = 3,
    ExperiencePoints_int = 4,
    Stars_int = 5,
    LeaguePoints_double = 6,
    LeagueLevel_leagueLevel = 7,
    LeagueNumber_int = 8,
    CupsPoints_int = 9,
    KivoCreditsCount_int = 10,
    KivoHelmetID_int = 11,
    KivoCountryCode_string = 12,
    KivoPlayerNumber_int = 13,
    KivoTeamID_int = 14,
    XPPoints_int = 15,
}

/// <summary>The response if the social account belongs to another player. Contains that player's progress.</summary>
public sealed class QuorSocialStatusUserIdTaken : QuorSocialStatus
{
    /// <summary>The paths of the values that can be read from an account's data. Colons separate the members of a path.</summary>
    private static readonly Dictionary<string, string> JSONKeys = new()
    {
        ["Nickname"] = "displayName",
        ["Shortname"] = "displayName",
        ["LeagueNumber"] = "externalIds:FB",
        ["KivoCreditsCount"] = "externalIds:FB",
    };

    /// <summary>
    /// Values are boxed and must be read as exactly the type that was stored. An int that is read
    /// with GetDouble throws an InvalidCastException, and a missing key throws a
    /// KeyNotFoundException.
    /// </summary>
    private readonly Dictionary<SocialStatusKeys, object> _otherInfos = [];

    /// <summary>The login of the player who owns the social account. It is also their password: it must not be logged.</summary>
    public string OtherQuorLogin
    {
        get => GetString(SocialStatusKeys.Login_string);
        set => SetString(SocialStatusKeys.Login_string, value);
    }

    public string OtherQuorNickname
    {
        get => GetString(SocialStatusKeys.Nickname_string);
        set => SetString(SocialStatusKeys.Nickname_string, value);
    }

    public int OtherLevel
    {
        get => GetInt(SocialStatusKeys.Level_int);
        set => SetInt(SocialStatusKeys.Level_int, value);
    }

    public int OtherExperiencePoints
    {
        get => GetInt(SocialStatusKeys.ExperiencePoints_int);
        set => SetInt(SocialStatusKeys.ExperiencePoints_int, value);
    }

    public double OtherLeaguePoints
    {
        get => GetDouble(SocialStatusKeys.LeaguePoints_double);
        set => SetDouble(SocialStatusKeys.LeaguePoints_double, value);
    }

    public LeagueLevel OtherLeagueLevel
    {
        // Stored as the enum itself, so neither GetInt nor GetString can read it.
        get => (LeagueLevel)_otherInfos[SocialStatusKeys.LeagueLevel_leagueLevel];
        set => _otherInfos[SocialStatusKeys.LeagueLevel_leagueLevel] = value;
    }

    public int OtherStars
    {
        get => GetInt(SocialStatusKeys.Stars_int);
        set => SetInt(SocialStatusKeys.Stars_int, value);
    }

    public void SetString(SocialStatusKeys id, string value) => _otherInfos[id] = value;

    public void SetInt(SocialStatusKeys id, int value) => _otherInfos[id] = value;

    public void SetDouble(SocialStatusKeys id, double value) => _otherInfos[id] = value;

    public string GetString(SocialStatusKeys id) => (string)_otherInfos[id];

    public int GetInt(SocialStatusKeys id) => (int)_otherInfos[id];

    public double GetDouble(SocialStatusKeys id) => (double)_otherInfos[id];

    public override bool SetFromJSON(JSONNode? data)
    {
        // The base call comes first and returns false for null, which makes the later uses of data
        // valid. If a later check fails, the type, network and user ID set by the base remain, but
        // none of the other account's values are stored.
        if (
            !base.SetFromJSON(data)
            || data![Keys.LogAuthLogin.Value] is not { } login
            || data[Keys.PlayerNickname.Value] is not { } nickname
            || data[Keys.Level.Value] is not { } level
            || data[Keys.PlayerExperiencePoints.Value] is not { } experience
            || data[Keys.Points.Value] is not { } points
            || data[Keys.PlayerStars.Value] is not { } stars
            || !Enum.TryParse(data[Keys.League.Value].AsText, ignoreCase: true, out LeagueLevel league)
        )
            return false;
        OtherQuorLogin = login.AsText;
        OtherQuorNickname = nickname.AsText;
        OtherLevel = level.AsInt;
        OtherExperiencePoints = experience.AsInt;
        OtherLeaguePoints = points.AsDouble;
        OtherLeagueLevel = league;
        OtherStars = stars.AsInt;
        return true;
    }

    /// <summary>Reads the values of these keys from an account's data. Stops at the first one that is missing.</summary>
    public bool SetFromJSON(JSONNode data, params IEnumerable<SocialStatusKeys> keys)
    {
        // With no keys, nothing is read and the result is true.
        foreach (SocialStatusKeys key in keys)
        {
            // KivoCreditsCount_int gives "KivoCreditsCount" for the path and "int" for the
            // conversion.
            string[] name = key.ToString().Split('_');
            // Follows the path one member at a time: "externalIds:FB" takes externalIds from the
            // data and then FB from that. A missing member makes the rest null instead of
            // throwing. The key itself must have an entry in JSONKeys, or the lookup throws.
            JSONNode? node = JSONKeys[name[0]].Split(':').Aggregate((JSONNode?)data, static (owner, member) => owner?[member]);
            // Values of the keys before this one stay stored.
            if (node is null)
                return false;
            // The arms have no common type, so each value is boxed as its own int, double or
            // string. If all arms were numbers, an int would be converted to double first, and
            // GetInt would then throw.
            _otherInfos[key] = name[1] switch
            {
                "int" => node.AsInt,
                "double" => node.AsDouble,
                _ => node.AsText,
            };
        }
        return true;
    }

    /// <summary>
    /// Uses GetValueOrDefault because the nickname or level may not have been set, and printing a
    /// status shouldn't throw. The login is masked.
    /// </summary>
    public override string ToString() =>
        $"{base.ToString()}\nOther : \n\tLogin : ***"
        + $"\n\tNickname : {_otherInfos.GetValueOrDefault(SocialStatusKeys.Nickname_string)}"
        + $"\n\tLevel : {_otherInfos.GetValueOrDefault(SocialStatusKeys.Level_int)}";
}
