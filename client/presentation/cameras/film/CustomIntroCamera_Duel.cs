/*
 * Sets up a two-car introduction when the scene starts and hands it to the
 * CameraAnimationController on the same object. OnFirstFrame checks the race mode, finds both
 * cars, shows their names and launches the shots for the current segment. When a requirement is
 * missing, it reports the animation as finished immediately, so whoever waits for it is not held
 * up.
 */
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Cameras;

/// <summary>Shows the player's and the rival's car before the race.</summary>
public sealed class CustomIntroCamera_Duel : IntroCamera
{
    [Authored]
    internal GameManager.DunvikGameModes[] _compatibleRaceModes = [];

    private CameraAnimationController? _cameraAnimController;

    /// <summary>
    /// Null when there is no manager or it is of another type; the name labels are then skipped.
    /// </summary>
    private static KivoRaceARManager? Labels => RaceARManager.TryGetInstance as KivoRaceARManager;

    public bool IsRunningCompatibleRaceMode() =>
        GameManager.TryGetInstance is { } game && _compatibleRaceModes.Contains(game.CurrentGameModeType);

    protected override void OnFirstFrame()
    {
        _cameraAnimController = GetComponent<CameraAnimationController>();
        if (!IsRunningCompatibleRaceMode() || GameManager.Instance.CurrentGameMode is not IRaceMode race)
        {
            Logger.LogError("[CustomIntroCamera]", "A Custom Camera has been used for illegal RaceMode");
            NotifyAnimationFinished();
            return;
        }
        global::Vehicle.Actor[] cars = FindCars(race);
        if (_cameraAnimController is null || cars.Length < 2)
        {
            NotifyAnimationFinished();
            return;
        }
        Labels?.DisplayPreRaceNickNames(cars[0], cars[1]);
        SegmentType segment = race.RaceModeData?.SegmentType ?? SegmentType.RaceStart;
        // Done before launching, because the first shot is positioned from the cars as soon as it
        // plays.
        if (segment == SegmentType.Qualifying)
            PlaceSideBySide(cars[0].Dynamics, cars[1].Dynamics);
        // Subscribed before the launch, since LaunchCameraAnimation raises AllShown synchronously
        // when no shot fits.
        _cameraAnimController.AllShown += NotifyAnimationFinished;
        _cameraAnimController.SetSequence(segment);
        _cameraAnimController.SetDynamicEntities([cars[0].Transform, cars[1].Transform]);
        _cameraAnimController.LaunchCameraAnimation();
    }

    protected override void OnDestroy()
    {
        Labels?.EndPreRaceNickNames();
        base.OnDestroy();
    }

    private static global::Vehicle.Actor[] FindCars(IRaceMode race)
    {
        Racer?[] racers = race is IKivoRaceMode { RivalEnabled: true, RivalRacer: { } rival }
            ? [race.MainRacer, rival]
            : [.. race.Racers.Take(2)];
        // Racers without an actor are dropped, so the result can hold fewer than two cars, which
        // the caller checks.
        return [.. racers.Select(static racer => racer?.Actor).OfType<global::Vehicle.Actor>()];
    }

    /// <summary>Places the rival two car widths beside the player's car, on the side with more room.</summary>
    private static void PlaceSideBySide(Dynamics player, Dynamics rival)
    {
        // Without a nearby racing line item the wall distances are unknown, and the rival stays
        // where it is.
        if (player.RacingLineAnalyzer is not { NearestItem: { } item } place)
            return;
        place.GetWallDistances(item, out float left, out float right, clampNegativeToZero: true);
        // With 3 m free on the left and 5 m on the right, the factor is 2: a car 2 m wide at scale
        // 1 puts the rival 4 m to the right. Equal distances choose the left.
        float aside = (left < right ? 2f : -2f) * player.Collider.LocalBounds.Size.X * player.Transform.LossyScale.X;
        rival.Transform.Position = player.Transform.Position + player.Transform.Right * aside;
    }
}
