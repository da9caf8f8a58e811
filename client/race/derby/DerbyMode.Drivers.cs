/*
 * Gives the racers of a derby their pilots, in two steps. While the rivals are created,
 * CreateAiOpponentOperation picks an unused driver of the season and records it in _drivers under
 * the new car. After the pre-start operations, AddDriverModels looks each car up there, builds a
 * player's pilot if it finds none, and sets up model and helmet. The dictionary has to stay filled
 * between the two steps; OnGameModeStop empties it.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Race;

// Assigns a driver to each car: a player or a driver of the season.
public sealed partial class DerbyMode
{
    private readonly Dictionary<Actor, KivoRacerPilot> _drivers = [];

    private static KivoDataCatalog? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();

    protected override IAsyncOperation CreateAiOpponentOperation(
        QuorVehicleProfile profile,
        out Actor actor,
        int index,
        string? opponentName,
        bool isLocalMultiplayer,
        string? countryCode,
        string? opponentShortName
    )
    {
        // The driver is chosen before the base call, because that call needs the names and the
        // country code. The car is known only after it, so the pair is stored afterwards.
        KivoRacerPilot? driver = FindDriver(profile.ModelDescUniqueID, opponentName, index);
        IAsyncOperation operation = base.CreateAiOpponentOperation(
            profile,
            out actor,
            index,
            driver?.Nickname ?? opponentName,
            isLocalMultiplayer,
            driver?.CountryCode ?? countryCode,
            driver?.ShortName ?? opponentShortName
        );
        if (driver is not null)
            _drivers[actor] = driver;
        return operation;
    }

    /// <summary>Returns a driver who has no car yet, or null. Prefers the driver with this name, then drivers of the car's team.</summary>
    private KivoRacerPilot? FindDriver(int model, string? name, int index)
    {
        int year = KivoPlayerInfoManager.GetSeasonYear();
        if (Series?.GetKivoSeasonData(year) is not { } season)
            return null;
        // A driver is taken once a recorded driver's nickname equals the pilot's name. This is why
        // each choice has to be recorded before the next rival is created.
        KivoPilot[] free = [.. season.Pilots.Values.Where(pilot => !_drivers.Values.Any(driver => driver.Nickname == pilot.Name))];
        int team = Series.GetTeamByModelDescUID(model, year)?.UniqueID ?? KivoDataCatalog.None;
        KivoPilot? found = string.IsNullOrEmpty(name) ? null : Array.Find(free, pilot => pilot.Name == name);
        // If both drivers of a team are taken, a third car of that team gets the first free driver
        // of any team. Once nobody is free, the result is null and the caller keeps the names it
        // was given.
        found ??= Array.Find(free, pilot => pilot.TeamUID == team) ?? free.FirstOrDefault();
        return found is null ? null : new KivoRacerPilot(year, found.UniqueID, index) { ModelDescriptionUID = model };
    }

    private void AddDriverModels()
    {
        foreach (Racer racer in Racers)
        {
            if (racer.Actor is not { } car)
                continue;
            racer.Pilot = _drivers.GetValueOrDefault(car) ?? MakePlayer(racer, car);
            racer.Pilot.Racer = racer;
            var seat = racer.Transform.SceneObject.AddComponent<RacerModelInitializer>();
            seat.Initialize(racer);
            // Tries the pilot's own helmet, then the default one. If the catalog has neither, no
            // helmet is set.
            if ((Series?.GetKivoHelmet(racer.Pilot.HelmetUID) ?? Series?.GetKivoHelmet(DefaultHelmet)) is { } helmet)
                seat.SetPilotHelmet(helmet);
            car.GetComponent<Kivo.Customization.KivoCustomizer>()?.ApplyCustomization();
        }
    }

    private static int DefaultHelmet =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings.DefaultHelmetUID ?? 0;

    /// <summary>Creates the player's driver. On a split screen, each player gets a different helmet.</summary>
    private KivoRacerPilot MakePlayer(Racer racer, Actor car)
    {
        int model = car.Profile?.ModelDescUniqueID ?? 0;
        if (!IsLocalMultiplayer && KivoPlayerProfile.Current is { } player)
            return new KivoRacerPilot(player, OpponentCount) { ModelDescriptionUID = model };
        int seat = racer.View?.SplitIndex ?? 0;
        // Seat 0 gets the helmet of the season's first pilot and seat 1 that of the third. Past
        // the end of the list, ElementAtOrDefault gives null and the helmet is 0.
        return new KivoRacerPilot(car.Nickname, car.ShortName, model, seat)
        {
            HelmetUID = Series
                ?.GetKivoSeasonData(KivoPlayerInfoManager.GetSeasonYear())
                ?.Pilots.Values.ElementAtOrDefault(seat * 2)
                ?.HelmetUID
                ?? 0,
        };
    }
}
