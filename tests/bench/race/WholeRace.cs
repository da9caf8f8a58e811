using System.Diagnostics;
using Database;
using RaceData;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.TrackNetwork;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>The game as it ships in a race of twenty cars, with everything but the drawing.</summary>
public sealed class WholeRace : IMeasurement
{
    private const int Cars = 20, StepsPerCall = 60;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        SingleRaceMode race = Begin();
        Actor player = race.MainRacer!.Actor!;
        player.IsAutomatic = true;
        for (int i = 0; i < 20; i++) Drive();
        double whole = Measuring.ProcessorMilliseconds(Drive, times: 20) / StepsPerCall;
        yield return new Figure("Whole race: simulated", Cars / 60.0 / whole * 1000.0, "car-seconds/s");
        yield return new Figure("Whole race: a frame", whole, "ms");
        yield return new Figure("Whole race: allocated by a frame", CountBytes(), "bytes");
        yield return new Figure("Whole race: allocated by nine frames of ten", CountUsualBytes(), "bytes");
        yield return new Figure("Whole race: names and marks shown meanwhile", CountLabels(), "of 7");
        yield return new Figure("Whole race: of it the race display", MeasureShare(Scenes.FindComponent<IUIRaceHud>()!.SceneObject.SetActive), "ms");
        yield return new Figure("Whole race: of it the parts of the track", MeasureShare(SwitchTrack()), "ms");
    }

    private static SingleRaceMode Begin()
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack("Larkmoor")!;
        KivoRace race = catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track.UniqueID);
        race._SetOpponentCount(Cars - 1);
        race.LapCount = 99;
        GameManager.Instance.PushGameMode(track.LevelName, DunvikGameModes.Single,
            new RaceModeData(null, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile())));
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is SingleRaceMode { IsRaceStarted: true });
        WebTransfers.StepsWait = false;
        return (SingleRaceMode)GameManager.Instance.CurrentGameMode!;
    }

    private static void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++) GameLoop.Step();
    }

    /// <summary>All that the track does in a frame by itself: what is seen of it, moves, sounds and darkens cars. Its ground stays.</summary>
    private static Action<bool> SwitchTrack()
    {
        Engine.Component[] parts =
        [
            .. Scenes.FindComponents<TrackComponent>(), .. Scenes.FindComponents<TimeSlicedUpdater>(), .. Scenes.FindComponents<ShadowProbesReceiver>(),
        ];
        return isActive =>
        {
            foreach (Engine.Component part in parts) part.Enabled = isActive;
        };
    }

    /// <summary>What a frame takes longer with this part of the race than without it.</summary>
    private static double MeasureShare(Action<bool> setActive)
    {
        const int rounds = 40, frames = 30;
        var taken = new double[2][];
        for (int i = 0; i < 2; i++) taken[i] = new double[rounds * frames];
        for (int i = 0; i < rounds * 2; i++)
        {
            int isOff = i % 2;
            setActive(isOff == 0);
            GameLoop.Step();
            for (int frame = 0; frame < frames; frame++)
            {
                long start = Stopwatch.GetTimestamp();
                GameLoop.Step();
                taken[isOff][i / 2 * frames + frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }
        foreach (double[] times in taken) Array.Sort(times);
        return taken[0][rounds * frames / 2] - taken[1][rounds * frames / 2];
    }

    /// <summary>At most: a place that changes and a letter in a new size have their price now and then.</summary>
    private static double CountUsualBytes()
    {
        var allocated = new long[StepsPerCall * 10];
        for (int i = 0; i < allocated.Length; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.Step();
            allocated[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(allocated);
        return allocated[allocated.Length * 9 / 10];
    }

    /// <summary>Over the cars ahead, and for those behind.</summary>
    private static int CountLabels() => Scenes.FindComponents<NicknameAR>().Count(static name => name.FadeState == IOpponentAR.State.Enabled)
        + Scenes.FindComponents<KivoFollowerARItem>().Count(static mark => mark.Follower is not null);

    private static double CountBytes() => Measuring.AllocatedBytes(Drive, times: 10) / StepsPerCall;
}
