/*
 * Describes one driver, filled by a constructor for each source: the player's profile, a
 * split-screen seat, a rival's public profile or the season's data. The profile and seat
 * constructors set the car model first and then let ApplyTeamOfCar derive team name and colour
 * from it, while the season constructor reads the team through the pilot. Missing catalog data is
 * logged rather than thrown, so a driver can exist with default values. Name tag images are looked
 * up through their UIDs.
 */
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Race;

/// <summary>The driver of a car in a race, with name, team and colours.</summary>
public sealed class KivoRacerPilot
{
    private const int None = -1;
    private const int TagLength = 3;

    /// <summary>
    /// Made on the first read of Tag and then kept. Set ShortName and Nickname before that, because
    /// later changes don't reach it.
    /// </summary>
    private string? _tag;

    private readonly GamertagPicture _banner = new(KivoCustomizationHelpers.GetPlayerBanner);
    private readonly GamertagPicture _badge = new(KivoCustomizationHelpers.GetPlayerBadge);

    public KivoRacerPilot() { }

    /// <summary>Creates the player's own driver.</summary>
    public KivoRacerPilot(KivoPlayerProfile profile, int initialRanking)
    {
        InitialRanking = initialRanking;
        IsHuman = true;
        IsHero = true;
        ModelDescriptionUID = profile.Car.ModelDescriptionUID;
        Nickname = profile.ShownNickname;
        ShortName = profile.ShownShortName;
        HelmetUID = profile.Helmet;
        CountryCode = profile.ShownFlagCountryCode;
        PilotNumber = profile.Number;
        GamertagBannerUID = profile.GamerTagBannerUID;
        GamertagBadgeUID = profile.GamerTagBadgeUID;
        SafetyRating = profile.Ranking.SafetyRating;
        Customization = profile.CustomizationProfile.GetSelectedVehicleCustomization();
        // Must follow the assignment of ModelDescriptionUID, which is the key for finding the
        // team.
        ApplyTeamOfCar();
    }

    /// <summary>Creates the driver for one player on a split screen, with the car livery of the current profile.</summary>
    public KivoRacerPilot(string nickname, string shortName, int modelDescriptionUID, int seat)
    {
        // Seats count from 0: seat 0 starts first, is the hero and drives number 1, while seat 1
        // is also human but not the hero and drives number 2.
        InitialRanking = seat;
        IsHuman = true;
        IsHero = seat == 0;
        ModelDescriptionUID = modelDescriptionUID;
        Nickname = nickname;
        ShortName = shortName;
        PilotNumber = seat + 1;
        // Null without a current profile, which means the team's livery.
        Customization = KivoPlayerProfile.Current?.CustomizationProfile.GetSelectedVehicleCustomization();
        ApplyTeamOfCar();
    }

    /// <summary>Creates the player's rival.</summary>
    public KivoRacerPilot(KivoPublicPlayerProfile profile, int initialRanking, bool isHuman)
    {
        InitialRanking = initialRanking;
        // The caller decides this, since a profile supplies name, car and looks even for a driver
        // that isn't human.
        IsHuman = isHuman;
        IsRival = true;
        ModelDescriptionUID = profile.Car.ModelDescriptionUID;
        Nickname = profile.Nickname;
        ShortName = profile.ShortName;
        HelmetUID = profile.HelmetUID;
        CountryCode = profile.FlagCountryCode;
        PilotNumber = profile.Number;
        GamertagBannerUID = profile.GamerTagBannerUID;
        GamertagBadgeUID = profile.GamerTagBadgeUID;
        SafetyRating = profile.Ranking.SafetyRating;
        Customization = profile.Car.CurrentCustomization;
        ApplyTeamOfCar();
    }

    /// <summary>Creates a driver of the season.</summary>
    public KivoRacerPilot(int raceYear, int pilotUID, int initialRanking)
    {
        // Series has already logged the missing catalog. The driver keeps its default values.
        if (Series is not { } series)
            return;
        // Each lookup needs the result of the one before: season, then pilot, then the pilot's
        // team. Properties are written only when all three succeed, so the driver is either filled
        // or left at its defaults. InitialRanking is then 0, which is also a valid grid position,
        // so use IsInSeason to tell the cases apart.
        if (series.GetKivoSeasonData(raceYear) is not { } season)
            Fail($"No season data found for year {raceYear}");
        else if (!season.Pilots.TryGetValue(pilotUID, out KivoPilot? pilot))
            Fail($"No pilot found in season {season.Year} with UID = {pilotUID}");
        else if (!season.Teams.TryGetValue(pilot.TeamUID, out KivoTeam? team))
            Fail($"No team found in season {season.Year} with UID = {pilot.TeamUID}");
        else
        {
            InitialRanking = initialRanking;
            IsInSeason = true;
            ModelDescriptionUID = pilot.UseSecondTeamCar ? team.SecondCarModelDescriptionUID : team.FirstCarModelDescriptionUID;
            Nickname = pilot.Name;
            ShortName = pilot.ShortName;
            PilotNumber = pilot.PilotNumber;
            HelmetUID = pilot.HelmetUID;
            CountryCode = pilot.CountryCode;
            TeamName = team.Name;
            TeamShortName = team.ShortName;
            TeamColor = team.MainColor;
            // Other teams leave the customization null, which stands for the team's livery.
            if (team.IsGenericTeam)
                Customization = KivoPlayerVehicleCustomization.GenerateRandomCustomization();
        }
    }

    /// <summary>The driver's racer on the track; null until the car has been created.</summary>
    public Racer? Racer { get; set; }

    /// <summary>The position on the grid, from 0.</summary>
    public int InitialRanking { get; set; }

    /// <summary>Whether this is the player's own driver.</summary>
    public bool IsHero { get; set; }
    public bool IsRival { get; set; }
    public bool IsHuman { get; set; }

    /// <summary>Whether the driver was created from the season's data.</summary>
    public bool IsInSeason { get; }
    public int ModelDescriptionUID { get; set; }

    /// <summary>The driver's safety rating; -1 if it is unknown.</summary>
    public float SafetyRating { get; set; } = None;
    public string Nickname { get; set; } = "";
    public string ShortName { get; set; } = "";

    /// <summary>The short name that the race's displays show. Contains no markup.</summary>
    public string Tag => _tag ??= MakeTag();
    public string CountryCode { get; set; } = "";
    public int HelmetUID { get; set; }
    public int GamertagBannerUID
    {
        get => _banner.UID;
        set => _banner.UID = value;
    }

    public int GamertagBadgeUID
    {
        get => _badge.UID;
        set => _badge.UID = value;
    }

    // The images of the driver's name tag; null until they are loaded.
    public Sprite? GamertagBannerSprite => _banner.Sprite;
    public Sprite? GamertagBadgeSprite => _badge.Sprite;
    public string TeamName { get; set; } = "";
    public string TeamShortName { get; set; } = "";
    /// <summary>
    /// Magenta until a team is found. ApplyTeamOfCar leaves it unchanged for a car without a team.
    /// </summary>
    public Color TeamColor { get; set; } = new(1f, 0f, 1f);
    public int PilotNumber { get; set; }

    /// <summary>The car's livery; null for the team's livery.</summary>
    public KivoPlayerVehicleCustomization? Customization { get; private set; }

    /// <summary>
    /// Searches the catalog on each read and logs each failure, so callers read it once into a
    /// local variable.
    /// </summary>
    private static KivoDataCatalog? Series
    {
        get
        {
            KivoDataCatalog? found = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();
            if (found is null)
                Fail("No KivoDataCatalog found in database manager.");
            return found;
        }
    }

    /// <summary>
    /// Releases the racer and the livery but keeps names, numbers and team. A null livery
    /// afterwards reads like the team's livery.
    /// </summary>
    public void Delete()
    {
        Racer = null;
        Customization = null;
    }

    private string MakeTag()
    {
        if (ShortName.Length > 0)
            return Label.WithoutTags(ShortName);
        Logger.LogWarning("UIKivoPositionPanel", $"\"{Nickname}\" has no short name, so the nickname is used. Please report this");
        // Cuts only names longer than three characters, because slicing a shorter one would throw.
        // "Marek" becomes "Mar", and "Al" stays whole.
        return Label.WithoutTags(Nickname.Length > TagLength ? Nickname[..TagLength] : Nickname);
    }

    private static void Fail(string error) => Logger.LogError(nameof(KivoRacerPilot), error);

    /// <summary>Sets the team from the car. Cars without a team use their own name.</summary>
    private void ApplyTeamOfCar()
    {
        // Both catalogs are required before anything is set, so if either is missing, team name
        // and colour keep their previous values.
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is not { } cars)
        {
            Fail("No Catalog found in database manager.");
            return;
        }
        if (Series is not { } series)
            return;
        int year = KivoPlayerInfoManager.GetSeasonYear();
        KivoTeam? team = series.GetTeamByModelDescUID(ModelDescriptionUID, year);
        if (team is not null)
            TeamColor = team.MainColor;
        // The car's name is used if no team owns the model, or if the team is generic and the
        // model isn't that year's generic car. A generic team with its generic car, and any other
        // team, use the team's names.
        bool isNamedByCar = team is null || (team.IsGenericTeam && ModelDescriptionUID != series.GetGenericCarModelDescriptionUID(year));
        // An unknown model gives empty names rather than null.
        if (isNamedByCar)
            TeamName = TeamShortName = cars.FindModelDescription(ModelDescriptionUID)?.GetLocalizedName() ?? "";
        else
        {
            // The team can't be null here, because a null team makes isNamedByCar true.
            TeamName = team!.Name;
            TeamShortName = team.ShortName;
        }
    }
}
