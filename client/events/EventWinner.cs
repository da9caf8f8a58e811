using QuorProfile;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>One of the winners of an event.</summary>
public sealed class EventWinner
{
    private static readonly string[] _requiredKeys =
    [
        Keys.Rank.Value,
        Keys.PlayerNickname.Value,
        Keys.LogAuthLogin.Value,
        Keys.Image.Value,
        Keys.FlagCountryCode.Value,
        Keys.Points.Value,
    ];

    /// <summary>The winner's rank; -1 until it has been read.</summary>
    public int Rank { get; private set; } = -1;
    public string Nickname { get; private set; } = "";

    /// <summary>The winner's public ID, never the login.</summary>
    public string Login { get; private set; } = "";
    public bool HasPortrait { get; private set; }
    public string FlagCountryCode { get; private set; } = "";
    public double DeltaLeaguePoints { get; private set; }

    /// <summary>The winner's car; null if it isn't known.</summary>
    public QuorVehicleProfile? VehicleProfile { get; private set; }

    /// <summary>Reads the winner. Returns false and changes nothing if a value is missing.</summary>
    public bool SetFromJSON(JSONNode? profileJSON)
    {
        if (profileJSON is not { } json || !Array.TrueForAll(_requiredKeys, json.HasKey))
            return false;
        Rank = json[Keys.Rank.Value].AsInt;
        Nickname = json[Keys.PlayerNickname.Value].AsText;
        Login = json[Keys.LogAuthLogin.Value].AsText;
        HasPortrait = json[Keys.Image.Value].AsBool;
        FlagCountryCode = json[Keys.FlagCountryCode.Value].AsText;
        DeltaLeaguePoints = json[Keys.Points.Value].AsDouble;
        if (json.HasKey(Keys.Vehicle.Value))
        {
            VehicleProfile = new QuorVehicleProfile();
            VehicleProfile.SetFromJSON(json[Keys.Vehicle.Value]);
        }
        return true;
    }

    public override string ToString() => $"[{Rank}] {Login} : {Nickname}";
}
