using System.Collections;
using RaceData;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Driving;

// A race that was chosen in a menu has a circuit and rivals. Everyone waits until the player drives off.
public sealed partial class TestDrive
{
    /// <summary>In thousandths of its speed: what the slowest rival loses each second.</summary>
    private const float MostDamping = 25f;

    /// <summary>In m/s: faster, and the player has started.</summary>
    private const float StartVelocity = 0.5f;

    [Authored] internal int[] _rivalModels = [];

    private readonly List<DrivenCar> _rivals = [];
    private RivalDrivers? _rivalDrivers;
    private bool _areRivalsWaiting;
    private IRace? _race;

    /// <summary>How many cars start before the player.</summary>
    public int RivalCount => _rivals.Count;

    private static IRace? FindRace() => (GameManager.TryGetInstance?.StackedGameModes.FirstOrDefault()?.RuntimeData as RaceModeData)?.Race;

    private static string? FindCircuitOf(IRace? race) =>
        race is null ? null : DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID)?.LevelName;

    /// <summary>Each in the colours of a team.</summary>
    private IEnumerator PlaceRivals(int count)
    {
        count = Math.Min(count, _course.Grid.ChildCount - 1);
        for (int i = 0; i < count; i++)
            _rivals.Add(new DrivenCar(_rivalTemplate, _rivalModels[i % _rivalModels.Length], Transform, _surfaces, _racingLines, _course, i + 1));
        while (_rivals.Exists(static car => !car.IsReady)) yield return null;
        // Neighbours on the grid differ, so that there is something to pass.
        for (int i = 0; i < count; i++) _rivals[i].Dynamics.ExtraDampingCoefficient = MostDamping * (i * 3 % count) / count;
    }

    private void PrepareRivals()
    {
        if (_rivals.Count == 0) return;
        (_rivalDrivers ??= new RivalDrivers(_rivals)).OnPlaced();
        _areRivalsWaiting = true;
    }

    private void DriveRivals()
    {
        if (_rivalDrivers is null) return;
        if (_areRivalsWaiting && (_laps!.Lap > 0 || _car!.Dynamics.LongitudinalVelocity > StartVelocity))
        {
            _areRivalsWaiting = false;
            _rivalDrivers.OnStarted();
        }
        _rivalDrivers.LateUpdate();
    }

    private void RestartRivals()
    {
        foreach (DrivenCar car in _rivals) car.Restart();
        PrepareRivals();
    }
}
