using System.Globalization;
using Vehicle;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Customization;

// Finds the driver of the car. In a race, cars are created before their drivers are known.
public sealed partial class KivoCustomizer
{
    private static KivoPublicPlayerProfile? Rival => MatchMaker.TryGetInstance?.OpponentProfile as KivoPublicPlayerProfile;

    /// <summary>
    /// Whether the car's appearance comes from the player's profile. True for the player's car in the garage, in modes without assigned drivers (such
    /// as time attack), and in a derby until its drivers are assigned.
    /// </summary>
    private bool IsPlayerCar =>
        _actor?.ActorType is ActorType.PlayerGarage
        || (_actor?.ActorType is ActorType.RacePlayer && FindRaceMode() is null && FindDriver() is null);

    /// <summary>Returns the custom appearance of the car, or null if it has none.</summary>
    public KivoPlayerVehicleCustomization? GetVehicleCustomization() =>
        IsPlayerCar ? KivoPlayerProfile.Current?.CustomizationProfile.GetSelectedVehicleCustomization()
        : _actor?.ActorType is ActorType.RivalGarage ? Rival?.Car.CurrentCustomization
        : GetRacerPilot()?.Customization;

    /// <summary>Finds the driver's short name. Returns false if the driver or the name isn't known.</summary>
    public bool GetPilotShortName(out string shortName)
    {
        string? found =
            IsPlayerCar ? KivoPlayerProfile.Current?.ShownShortName
            : _actor?.ActorType is ActorType.RivalGarage ? Rival?.ShortName
            : GetRacerPilot()?.ShortName;
        shortName = found ?? "";
        return shortName.Length > 0;
    }

    /// <summary>Finds the driver's number. Returns false if the car has no driver or the driver has no number.</summary>
    public bool GetPilotNumber(out string number)
    {
        int? found =
            IsPlayerCar ? KivoPlayerProfile.Current?.Number
            : _actor?.ActorType is ActorType.RivalGarage ? Rival?.Number
            : GetRacerPilot()?.PilotNumber;
        int pilotNumber = found ?? None;
        number = pilotNumber < 0 ? "" : pilotNumber.ToString(CultureInfo.InvariantCulture);
        return pilotNumber >= 0;
    }

    private static IKivoRaceMode? FindRaceMode() => GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode;

    /// <summary>
    /// Returns the car's driver in <see cref="Zorvik.Race.DerbyMode"/>. Returns null in other modes, and before the drivers are assigned.
    /// </summary>
    private KivoRacerPilot? FindDriver() =>
        GameManager.TryGetInstance?.CurrentGameMode is Zorvik.Race.DerbyMode race
            ? race.Racers.Find(racer => racer.Actor is { } car && car == _actor)?.Pilot
            : null;

    private bool IsWaitingForDriver() =>
        !IsPlayerCar
        && _actor?.ActorType is not ActorType.RivalGarage
        && FindRaceMode() is { WereRacersSorted: false }
        && GetRacerPilot() is null;

    private KivoRacerPilot? GetRacerPilot()
    {
        if (FindRaceMode() is not { } race)
            return FindDriver();
        KivoRacerPilot? found = Array.FindLast(race.RacerPilots, pilot => pilot?.Racer?.Actor is { } actor && actor == _actor);
        if (found is null && !race.WereRacersSorted)
            race.OnRacersSorted += ApplyCustomization;
        else
            race.OnRacersSorted -= ApplyCustomization;
        return found;
    }
}
