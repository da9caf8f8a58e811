using Social;
using Vehicle;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's race result, with the car.</summary>
public class RankFieldRace : RankField
{
    public RankFieldRace() { }

    public RankFieldRace(
        string login,
        string nickname,
        float value,
        int vehicleID,
        float vehicleIP,
        string countryCode,
        string socialID,
        SocialType socialType,
        int vehicleProfileId
    )
        : base(login, nickname, value, countryCode, socialID, socialType) =>
        (VehicleID, VehicleIP, VehicleProfileId) = (vehicleID, vehicleIP, vehicleProfileId);

    public int VehicleID { get; set; }

    /// <summary>The car's performance index.</summary>
    public float VehicleIP { get; set; }

    /// <summary>The car's ID in the player's garage. Not sent by the services.</summary>
    public int VehicleProfileId { get; set; }

    public override string ToString() =>
        $"{Login} - {Nickname} - {Value} - {VehicleID} - {VehicleIP} - {FlagCountryCode} - {SocialID} - {SocialType}";

    public override RankField Clone()
    {
        var copy = new RankFieldRace();
        copy.CloneFrom(this);
        return copy;
    }

    public override void CloneFrom(RankField source)
    {
        if (!CanCopy(source, out RankFieldRace row))
            return;
        base.CloneFrom(row);
        CopyCar(row);
    }

    public override void CloneLiteFrom(RankField source)
    {
        if (!CanCopy(source, out RankFieldRace row))
            return;
        base.CloneLiteFrom(row);
        CopyCar(row);
    }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        VehicleID = json![Keys.VehicleID.Value].AsInt;
        VehicleIP = json[Keys.VehicleIP.Value].AsFloat;
        if (CatalogUIDHelper.ModelsByVehicle.TryGetValue((CatalogVehiclesUID)VehicleID, out int[]? models) && models is [int current, ..])
            VehicleID = current;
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
        VehicleID = reader.ReadInt32();
        VehicleIP = reader.ReadSingle();
    }

    private void CopyCar(RankFieldRace row)
    {
        VehicleID = row.VehicleID;
        VehicleIP = row.VehicleIP;
        VehicleProfileId = row.VehicleProfileId;
    }
}
