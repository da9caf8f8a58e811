using Social;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player on a leaderboard.</summary>
public class RankField
{
    public RankField() { }

    public RankField(string login, string nickname, float value, string countryCode, string socialID, SocialType socialType)
    {
        Login = login;
        Nickname = nickname;
        Value = value;
        FlagCountryCode = countryCode;
        SocialID = socialID;
        SocialType = socialType;
    }

    /// <summary>The player's public ID, never the one for signing in.</summary>
    public string Login { get; set; } = "";

    /// <summary>A time in seconds, or a number of points or cups. Leaderboards treat 0 or less as no result.</summary>
    public float Value { get; set; }
    public string Nickname { get; set; } = "";
    public string FlagCountryCode { get; set; } = "";

    // The player's ID on the network that SocialType specifies.
    public string SocialID { get; set; } = "";
    public SocialType SocialType { get; set; }
    public bool HasRank { get; set; } = true;

    /// <summary>Whether this is the player on this device.</summary>
    public virtual bool IsPlayer => Login.Length > 0 && GameManager.TryGetInstance?.PlayerProfile?.ServerUID == Login;

    public override string ToString() => $"{Login} - {Nickname} - {Value} - {FlagCountryCode} - {SocialID} - {SocialType}";

    public virtual RankField Clone()
    {
        var copy = new RankField();
        copy.CloneFrom(this);
        return copy;
    }

    public virtual void CloneFrom(RankField source)
    {
        Login = source.Login;
        Value = source.Value;
        Nickname = source.Nickname;
        FlagCountryCode = source.FlagCountryCode;
        SocialID = source.SocialID;
        SocialType = source.SocialType;
        HasRank = source.HasRank;
    }

    /// <summary>Copies only the result, not the player.</summary>
    public virtual void CloneLiteFrom(RankField source) => Value = source.Value;

    public bool IsSamePlayer(RankField other) => Login == other.Login;

    /// <summary>Reads the player and the result. Returns false if the result or the name is missing.</summary>
    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Value.Value] is not { } value || json[Keys.PlayerNickname.Value] is not { } nickname)
            return false;
        if (json[Keys.LogAuthLogin.Value] is { } login)
            Login = login.AsText;
        Value = value.AsFloat;
        Nickname = nickname.AsText;
        if (json[Keys.FlagCountryCode.Value] is { } flag)
            FlagCountryCode = flag.AsText;
        if (json[Keys.SocialId.Value] is { } id)
            SocialID = id.AsText;
        if (json[Keys.SocialApi.Value] is { } network)
        {
            SocialType =
                Enum.TryParse(network.AsText, ignoreCase: true, out SocialType type) && Enum.IsDefined(type) ? type : SocialType.Dunvik;
        }
        return true;
    }

    public virtual void Serialize(SerializationWriter writer)
    {
        writer.Write(Login);
        writer.Write(Value);
        writer.Write(Nickname);
        writer.Write(FlagCountryCode);
        writer.Write(SocialID);
        writer.Write((byte)SocialType);
        writer.Write(HasRank);
    }

    public virtual void Deserialize(SerializationReader reader)
    {
        Login = reader.ReadString();
        Value = reader.ReadSingle();
        Nickname = reader.ReadString();
        FlagCountryCode = reader.ReadString();
        SocialID = reader.ReadString();
        SocialType = (SocialType)reader.ReadByte();
        HasRank = reader.ReadBoolean();
    }

    /// <summary>Returns whether the source has the type T. Logs an error if it doesn't.</summary>
    private protected bool CanCopy<T>(RankField source, out T row)
        where T : RankField
    {
        row = (source as T)!;
        if (row is null)
            Logger.LogError(GetType().Name, $"Cannot clone from type {source.GetType().Name}");
        return row is not null;
    }
}
