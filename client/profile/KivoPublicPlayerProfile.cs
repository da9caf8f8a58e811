using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>What is known about another driver: a player, or one of the series who drives by himself.</summary>
public sealed class KivoPublicPlayerProfile : PublicPlayerProfile
{
    private const int None = -1;
    private const string ComputerPilot = "ComputerPilotProfile";

    private static readonly string[] _needed =
    [
        Keys.Player.ShortName.Value, Keys.Player.Number.Value, Keys.Player.Helmet.Value, Keys.Player.GamertagBanner.Value,
        Keys.Player.GamertagBadge.Value, Keys.VIP.Value,
    ];

    private string _shortName = "";
    private Listeners<Action> _deckSelected;

    /// <summary>He takes another car into his race.</summary>
    public event Action DeckSelected { add => _deckSelected.Add(value); remove => _deckSelected.Remove(value); }

    public string ShortName { get => _shortName; set => _shortName = PlayerNames.Read(value); }

    // -1 means none.
    public int Number { get; private set; } = None;
    public int HelmetUID { get; private set; } = None;
    public int GamerTagBannerUID { get; private set; } = None;
    public int GamerTagBadgeUID { get; private set; } = None;
    public bool IsVIP { get; private set; }

    public KivoPlayerCar Car { get; private set; } = new();
    public KivoPlayerRanking Ranking { get; private set; } = new();

    /// <summary>A made-up rival has the player's own.</summary>
    public IRnDProfile? RndProfile { get; private set; }

    /// <summary>Null without research.</summary>
    public RuntimePerformanceStats? PerformanceStats { get; private set; }

    /// <summary>The driver of the series that this is; -1 for a player.</summary>
    public int KivoPilotUID { get; private set; } = None;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), "Failed to parse base public player profile.");
            return false;
        }
        if (!Array.TrueForAll(_needed, json!.HasKey) || !Car.SetFromJSON(json) || !Ranking.SetFromJSON(json))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), "Failed to parse Kivo public player profile.");
            return false;
        }
        ShortName = json[Keys.Player.ShortName.Value].AsText;
        if (Nickname.Length == 0) Nickname = KivoPlayerAssets.Defaults?.DefaultNickname ?? "";
        if (ShortName.Length == 0) ShortName = KivoPlayerAssets.Defaults?.DefaultShortName ?? "";
        Number = json[Keys.Player.Number.Value].AsInt;
        HelmetUID = json[Keys.Player.Helmet.Value].AsInt;
        GamerTagBannerUID = json[Keys.Player.GamertagBanner.Value].AsInt;
        GamerTagBadgeUID = json[Keys.Player.GamertagBadge.Value].AsInt;
        IsVIP = json[Keys.VIP.Value].AsBool;
        var research = new RnDProfile();
        if (json.HasKey(Keys.Player.RnDProfile.Value) && research.SetFromJSON(json)) RndProfile = research;
        GetPerformanceStats();
        CheckHelmetUIDIntegrity();
        CheckGamerTagBannerUIDIntegrity();
        CheckGamerTagBadgeUIDIntegrity();
        Car.IsKnown();
        return true;
    }

    /// <summary>He will drive with it.</summary>
    public void SelectDeck(int deckIndex)
    {
        if (RndProfile is not { } research) return;
        research.SelectDeck(deckIndex);
        GetPerformanceStats();
        _deckSelected.Alive?.Invoke();
    }

    /// <summary>Works it out anew.</summary>
    public RuntimePerformanceStats? GetPerformanceStats() => PerformanceStats =
        RndProfile is { } research && research.ComputeTotalPerformanceStats(-1) + research.ComputeLegendariesPerformanceStats(-1) is { VehiclePI: > 0 } stats
            ? stats : null;

    /// <summary>Becomes a driver of the current season who is about as good as the player.</summary>
    public void GenerateKivoPilotProfile(int pilotUID, KivoPlayerProfile playerProfile)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData() is not { } season
            || !season.Pilots.TryGetValue(pilotUID, out KivoPilot? pilot))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), $"No driver {pilotUID} in the current season");
            return;
        }
        SetIdentity(ComputerPilot, pilot.Name, pilot.CountryCode);
        (ShortName, Number, IsVIP, HelmetUID, KivoPilotUID) = (pilot.ShortName, pilot.PilotNumber, false, pilot.HelmetUID, pilotUID);
        Car = new KivoPlayerCar();
        if (season.Teams.TryGetValue(pilot.TeamUID, out KivoTeam? team))
            Car.ModelDescriptionUID = pilot.UseSecondTeamCar ? team.SecondCarModelDescriptionUID : team.FirstCarModelDescriptionUID;
        GenerateRankingAndPerformanceStats(playerProfile);
    }

    public void GenerateRankingAndPerformanceStats(KivoPlayerProfile playerProfile)
    {
        int offset = KivoPlayerAssets.Defaults?.AICupsPointsOffset ?? 0;
        int most = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration?.MaxCupsPointsAllowed ?? int.MaxValue;
        int difference = offset > 0 ? SharedRandom.Range(-offset, offset) : 0;
        Ranking = new KivoPlayerRanking
        {
            LeagueTier = playerProfile.Ranking.LeagueTier,
            CupsPoints = Math.Clamp(playerProfile.Ranking.CupsPoints + difference, 0, most),
        };
        Ranking.OverrideSafetyRatingValue(1f);
        RndProfile = playerProfile.RndProfile;
        GetPerformanceStats();
    }

    /// <summary>A rival who drives by himself isn't the player's twin: his car is good at other things.</summary>
    public void ScrambleRnD()
    {
        if (PerformanceStats is { } stats)
            PerformanceStats = RnDHelpers.ScramblePerformanceStats(stats, Ranking.LeagueTier, Ranking.EliteLeagueTier);
        else Logger.LogWarning(nameof(KivoPublicPlayerProfile), "Try to scramble AI performance stats but they are not initialized yet");
    }

    // What this game doesn't know is shown as the default.
    public void CheckHelmetUIDIntegrity() => HelmetUID = KivoPlayerAssets.CheckHelmet(nameof(KivoPublicPlayerProfile), HelmetUID);

    public void CheckGamerTagBannerUIDIntegrity() =>
        GamerTagBannerUID = KivoPlayerAssets.CheckBanner(nameof(KivoPublicPlayerProfile), GamerTagBannerUID);

    public void CheckGamerTagBadgeUIDIntegrity() =>
        GamerTagBadgeUID = KivoPlayerAssets.CheckBadge(nameof(KivoPublicPlayerProfile), GamerTagBadgeUID);
}
