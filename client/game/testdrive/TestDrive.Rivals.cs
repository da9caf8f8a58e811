using System.Collections;
using RaceData;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Driving;

// A race that was chosen in a menu has a circuit and rivals. Everyone waits until the player drives off.
public sealed partial class TestDrive
{
    /// <summary>The share of the possible speed that the first and the last on the grid dare.</summary>
    private const float MostCourage = 0.97f, LeastCourage = 0.9f;

    /// <summary>In m/s: faster, and the player has started.</summary>
    private const float StartVelocity = 0.5f;

    private readonly List<(DrivenCar Car, LineDriver Driver)> _rivals = [];
    private IRace? _race;

    /// <summary>How many cars start before the player.</summary>
    public int RivalCount => _rivals.Count;

    private static IRace? FindRace() => (GameManager.TryGetInstance?.StackedGameModes.FirstOrDefault()?.RuntimeData as RaceModeData)?.Race;

    private static string? FindCircuitOf(IRace? race) =>
        race is null ? null : DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID)?.LevelName;

    /// <summary>One a frame, so that the loading screen goes on moving.</summary>
    private IEnumerator PlaceRivals(int count)
    {
        count = Math.Min(count, _course.Grid.ChildCount - 1);
        for (int i = 0; i < count; i++)
        {
            DrivenCar car = Build(i % _cars.Length, ranking: i + 1, isHero: false);
            TeamColors.PutOn(car.SceneObject, team: i);
            var driver = new LineDriver(car.Dynamics)
            {
                IsWaiting = true, Courage = count > 1 ? Maths.Lerp(MostCourage, LeastCourage, i / (count - 1f)) : MostCourage,
            };
            car.Dynamics.Inputs = driver;
            car.SceneObject.AddComponent<CarSounds>();
            car.SceneObject.AddComponent<RescueLook>();
            _rivals.Add((car, driver));
            yield return null;
        }
    }

    private void DriveRivals()
    {
        if (_rivals.Count == 0) return;
        bool isStarted = _laps!.Lap > 0 || _car!.Dynamics.LongitudinalVelocity > StartVelocity;
        foreach ((_, LineDriver driver) in _rivals)
        {
            driver.IsWaiting &= !isStarted;
            driver.Think();
        }
    }

    private void RestartRivals()
    {
        foreach ((DrivenCar car, LineDriver driver) in _rivals)
        {
            car.Restart();
            driver.IsWaiting = true;
        }
    }
}
