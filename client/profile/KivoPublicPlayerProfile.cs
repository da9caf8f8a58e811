/*
 * Holds what is known about another driver, either read from JSON or generated as an AI rival.
 * SetFromJSON fills in a player's data; GenerateKivoPilotProfile takes an AI driver from the
 * current season and bases ranking and research on the given player profile. Both paths call
 * GetPerformanceStats, which computes the car's performance from the research and caches it.
 * ScrambleRnD alters only that cached result, so it must run after the computation, and a later
 * recomputation, such as the one in SelectDeck, replaces the scrambled values.
 */
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The public data of another driver: a player or an AI driver.</summary>
public sealed class KivoPublicPlayerProfile : PublicPlayerProfile
{
    private const int None = -1;
    /// <summary>
    /// Passed to SetIdentity for AI drivers, so it is the same for each of them; KivoPilotUID tells
    /// them apart.
    /// </summary>
    private const string ComputerPilot = "ComputerPilotProfile";

    private static readonly string[] _requiredKeys =
    [
        Keys.Player.ShortName.Value,
        Keys.Player.Number.Value,
        Keys.Player.Helmet.Value,
        Keys.Player.GamertagBanner.Value,
        Keys.Player.GamertagBadge.Value,
        Keys.VIP.Value,
    ];

    private int _number = None;
    private int _helmetUID = None;
    private int _gamerTagBannerUID = None;
    private int _gamerTagBadgeUID = None;
    private int _kivoPilotUID = None;
    private bool _isVIP;
    private KivoPlayerRanking _ranking = new();
    private IRnDProfile? _rndProfile;
    private RuntimePerformanceStats? _performanceStats;
    private string _shortName = "";
    private Listeners<Action> _deckSelected;

    /// <summary>Raised when the driver's deck for the race has been selected.</summary>
    public event Action DeckSelected
    {
        add => _deckSelected.Add(value);
        remove => _deckSelected.Remove(value);
    }

    public string ShortName
    {
        get => _shortName;
        // Names from JSON, from the defaults and from the season data are all assigned through
        // this setter, so they get the same treatment.
        set => _shortName = PlayerNames.Read(value);
    }

    // Numbers and IDs are -1 if not set.
    public int Number => _number;
    public int HelmetUID => _helmetUID;
    public int GamerTagBannerUID => _gamerTagBannerUID;
    public int GamerTagBadgeUID => _gamerTagBadgeUID;
    public bool IsVIP => _isVIP;

    public KivoPlayerCar Car { get; private set; } = new();
    public KivoPlayerRanking Ranking => _ranking;

    /// <summary>The driver's research. An AI rival uses that of the player.</summary>
    public IRnDProfile? RndProfile => _rndProfile;

    /// <summary>The performance of the driver's car; null without research.</summary>
    public RuntimePerformanceStats? PerformanceStats => _performanceStats;

    /// <summary>The ID of the AI driver that this profile represents; -1 for a player.</summary>
    public int KivoPilotUID => _kivoPilotUID;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), "Failed to parse base public player profile.");
            return false;
        }
        // The key check comes first: once it has passed, the reads of these keys below need no
        // checks of their own. A failure in the car or the ranking also rejects the profile,
        // before the short name, number and IDs are assigned.
        if (!Array.TrueForAll(_requiredKeys, json!.HasKey) || !Car.SetFromJSON(json) || !_ranking.SetFromJSON(json))
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), "Failed to parse Kivo public player profile.");
            return false;
        }
        ShortName = json[Keys.Player.ShortName.Value].AsText;
        if (Nickname.Length == 0)
            Nickname = KivoPlayerAssets.Defaults?.DefaultNickname ?? "";
        // Tests the name as the setter has stored it, not the raw JSON text. Without loaded
        // defaults it stays empty.
        if (ShortName.Length == 0)
            ShortName = KivoPlayerAssets.Defaults?.DefaultShortName ?? "";
        _number = json[Keys.Player.Number.Value].AsInt;
        _helmetUID = json[Keys.Player.Helmet.Value].AsInt;
        _gamerTagBannerUID = json[Keys.Player.GamertagBanner.Value].AsInt;
        _gamerTagBadgeUID = json[Keys.Player.GamertagBadge.Value].AsInt;
        _isVIP = json[Keys.VIP.Value].AsBool;
        var research = new RnDProfile();
        // Research is optional, and its absence doesn't reject the profile. It is read into a
        // separate object, so a failed read never leaves half-filled research in the field.
        if (json.HasKey(Keys.Player.RnDProfile.Value) && research.SetFromJSON(json))
            _rndProfile = research;
        GetPerformanceStats();
        // The three checks work on the fields and overwrite them, so they must follow the reading
        // of the IDs.
        CheckHelmetUIDIntegrity();
        CheckGamerTagBannerUIDIntegrity();
        CheckGamerTagBadgeUIDIntegrity();
        Car.IsKnown();
        return true;
    }

    /// <summary>Selects the deck for the race.</summary>
    public void SelectDeck(int deckIndex)
    {
        if (_rndProfile is not { } research)
            return;
        research.SelectDeck(deckIndex);
        // Recomputes before raising the event, so that handlers reading PerformanceStats see the
        // values for the new deck.
        GetPerformanceStats();
        _deckSelected.Alive?.Invoke();
    }

    /// <summary>Recomputes the performance of the driver's car, and returns it.</summary>
    public RuntimePerformanceStats? GetPerformanceStats()
    {
        RuntimePerformanceStats? stats = _rndProfile is { } research
            ? research.ComputeTotalPerformanceStats(-1) + research.ComputeLegendariesPerformanceStats(-1)
            : null;
        // A VehiclePI of 0 or less counts as no performance, so users of the result only have to
        // test for null.
        _performanceStats = stats is { VehiclePI: > 0 } ? stats : null;
        return _performanceStats;
    }

    /// <summary>Turns this profile into a driver of the current season who is about as good as the player.</summary>
    public void GenerateKivoPilotProfile(int pilotUID, KivoPlayerProfile playerProfile)
    {
        // Looks up the driver before changing anything: without a catalog, season or matching
        // driver, the profile keeps its earlier state.
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData() is not { } season
            || !season.Pilots.TryGetValue(pilotUID, out KivoPilot? pilot)
        )
        {
            Logger.LogError(nameof(KivoPublicPlayerProfile), $"No driver {pilotUID} in the current season");
            return;
        }
        SetIdentity(ComputerPilot, pilot.Name, pilot.CountryCode);
        ShortName = pilot.ShortName;
        _number = pilot.PilotNumber;
        _isVIP = false;
        _helmetUID = pilot.HelmetUID;
        _kivoPilotUID = pilotUID;
        // Starts from a new car so that nothing of the previous one remains. If the season lacks
        // the driver's team, the model ID stays that of a new KivoPlayerCar.
        Car = new KivoPlayerCar();
        if (season.Teams.TryGetValue(pilot.TeamUID, out KivoTeam? team))
            Car.ModelDescriptionUID = pilot.UseSecondTeamCar ? team.SecondCarModelDescriptionUID : team.FirstCarModelDescriptionUID;
        GenerateRankingAndPerformanceStats(playerProfile);
    }

    /// <summary>
    /// Places the rival near the player: the same league tier, and cups points moved by a random
    /// difference, then clamped. For a player with 30 points, a difference of -50 gives -20, which
    /// becomes 0.
    /// </summary>
    public void GenerateRankingAndPerformanceStats(KivoPlayerProfile playerProfile)
    {
        int offset = KivoPlayerAssets.Defaults?.AICupsPointsOffset ?? 0;
        // Without a league configuration, only the lower limit of 0 has an effect.
        int most = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration?.MaxCupsPointsAllowed ?? int.MaxValue;
        // An offset of 0 or less turns the variation off, and the rival gets the player's points,
        // within the limits.
        int difference = offset > 0 ? SharedRandom.Range(-offset, offset) : 0;
        _ranking = new KivoPlayerRanking
        {
            LeagueTier = playerProfile.Ranking.LeagueTier,
            CupsPoints = Math.Clamp(playerProfile.Ranking.CupsPoints + difference, 0, most),
        };
        _ranking.OverrideSafetyRatingValue(1f);
        _rndProfile = playerProfile.RndProfile;
        GetPerformanceStats();
    }

    /// <summary>Gives an AI rival's car other strengths than the player's.</summary>
    public void ScrambleRnD()
    {
        if (_performanceStats is { } stats)
        {
            // Replaces only the cached stats; the research, which came from the player's profile,
            // isn't touched.
            _performanceStats = RnDHelpers.ScramblePerformanceStats(
                stats,
                _ranking.LeagueTier,
                _ranking.EliteLeagueTier,
                _ranking.CupsPoints
            );
        }
        else
        {
            Logger.LogWarning(nameof(KivoPublicPlayerProfile), "Try to scramble AI performance stats but they are not initialized yet");
        }
    }

    // Items that this game lacks are replaced with default ones.
    public void CheckHelmetUIDIntegrity() => _helmetUID = KivoPlayerAssets.CheckHelmet(nameof(KivoPublicPlayerProfile), _helmetUID);

    public void CheckGamerTagBannerUIDIntegrity() =>
        _gamerTagBannerUID = KivoPlayerAssets.CheckBanner(nameof(KivoPublicPlayerProfile), _gamerTagBannerUID);

    public void CheckGamerTagBadgeUIDIntegrity() =>
        _gamerTagBadgeUID = KivoPlayerAssets.CheckBadge(nameof(KivoPublicPlayerProfile), _gamerTagBadgeUID);
}
