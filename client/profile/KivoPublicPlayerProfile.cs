using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>What is known about another driver of the series.</summary>
public sealed class KivoPublicPlayerProfile : PublicPlayerProfile
{
    private static readonly string[] _needed =
        [Keys.Player.ShortName.Value, Keys.Player.Number.Value, Keys.Player.Helmet.Value, Keys.VIP.Value];

    public string ShortName { get; private set; } = "";

    // -1 means none.
    public int Number { get; private set; } = -1;
    public int HelmetUID { get; private set; } = -1;
    public bool IsVIP { get; private set; }

    public KivoPlayerCar Car { get; } = new();
    public KivoPlayerRanking Ranking { get; } = new();

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        if (!Array.TrueForAll(_needed, json!.HasKey) || !Car.SetFromJSON(json) || !Ranking.SetFromJSON(json))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), "Failed to parse Kivo public player profile.");
            return false;
        }
        ShortName = json[Keys.Player.ShortName.Value]!.AsText.Replace("\\u0130", "İ");
        Number = json[Keys.Player.Number.Value]!.AsInt;
        HelmetUID = json[Keys.Player.Helmet.Value]!.AsInt;
        IsVIP = json[Keys.VIP.Value]!.AsBool;
        CheckHelmetUIDIntegrity();
        return true;
    }

    /// <summary>A newer game may know more helmets than this one.</summary>
    public void CheckHelmetUIDIntegrity()
    {
        if (DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<KivoDataCatalog>() is not { } helmets || helmets.GetKivoHelmet(HelmetUID) is not null) return;
        Logger.LogWarning(nameof(KivoPublicPlayerProfile), $"Helmet UID {HelmetUID} not found in catalog : setting it to default.");
        HelmetUID = database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings.DefaultHelmetUID ?? HelmetUID;
    }
}
