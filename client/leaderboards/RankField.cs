using Social;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One player on a leaderboard.</summary>
public class RankField
{
    /// <summary>Only the framework's earlier servers name it.</summary>
    public string Login { get; set; } = "";

    /// <summary>A time in seconds, points or cups. Above 0 for who has a rank.</summary>
    public float Value { get; set; }
    public string Nickname { get; set; } = "";
    public string FlagCountryCode { get; set; } = "";

    // On another network.
    public string SocialID { get; set; } = "";
    public SocialType SocialType { get; set; }
    public bool HasRank { get; set; } = true;

    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Value.Value] is not { } value || json[Keys.PlayerNickname.Value] is not { } nickname) return false;
        if (json[Keys.LogAuthLogin.Value] is { } login) Login = login.AsText;
        (Value, Nickname) = (value.AsFloat, nickname.AsText);
        if (json[Keys.FlagCountryCode.Value] is { } flag) FlagCountryCode = flag.AsText;
        if (json[Keys.SocialId.Value] is { } id) SocialID = id.AsText;
        if (Enum.TryParse(json[Keys.SocialApi.Value].AsText, ignoreCase: true, out SocialType network)) SocialType = network;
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
        (Login, Value, Nickname, FlagCountryCode) = (reader.ReadString(), reader.ReadSingle(), reader.ReadString(), reader.ReadString());
        (SocialID, SocialType, HasRank) = (reader.ReadString(), (SocialType)reader.ReadByte(), reader.ReadBoolean());
    }
}

/// <summary>With the car that it was driven in.</summary>
public sealed class RankFieldRace : RankField
{
    public int VehicleID { get; set; }

    /// <summary>The car's performance index.</summary>
    public float VehicleIP { get; set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        (VehicleID, VehicleIP) = (json![Keys.VehicleID.Value].AsInt, json[Keys.VehicleIP.Value].AsFloat);
        return true;
    }

    public override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(VehicleID);
        writer.Write(VehicleIP);
    }

    public override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        (VehicleID, VehicleIP) = (reader.ReadInt32(), reader.ReadSingle());
    }
}
