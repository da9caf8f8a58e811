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

/// <summary>Measures a race of twenty cars without drawing: whole frames, some parts of a frame, and the simulation alone.</summary>
public sealed class WholeRace : ILongMeasurement
{
    private const int Cars = 20;
    private const int StepsPerCall = 60;

    /// <summary>About the time of a lap on Larkmoor.</summary>
    private const int LapSeconds = 90;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        // Use the same cars and drivers in each run.
        SharedRandom.Seed(1);
        SingleRaceMode race = Begin(Cars);
        Actor player = race.MainRacer!.Actor!;
        player.IsAutomatic = true;
        // Drive for two minutes first, until the runtime has optimised the code.
        for (int i = 0; i < 120; i++)
            Drive();
        yield return new Figure("Whole race: a frame", MeasureFrame(), "ms");
        yield return new Figure("Whole race: allocated by a frame", CountBytes(), "bytes");
        yield return new Figure("Whole race: allocated per frame, 90th percentile", CountUsualBytes(), "bytes");
        yield return new Figure("Whole race: visible names and marks", CountLabels(), "of 7");
        yield return new Figure("Whole race: allocated by names and marks", CountBytesOf(SwitchLabels()), "bytes");
        yield return new Figure(
            "Whole race: share of the race display",
            MeasureShare(Scenes.FindComponent<IUIRaceHud>()!.SceneObject.SetActive),
            "ms"
        );
        yield return new Figure("Whole race: share of the track", MeasureShare(SwitchTrack()), "ms");
        yield return new Figure("Whole race: share of views, effects and sorting by distance", MeasureShare(SwitchViews()), "ms");
        StopShowing();
        yield return new Figure("Whole race: simulation only", Cars / 60.0 / MeasureFrame() * 1000.0, "car-seconds/s");
        yield return new Figure("Whole race: allocated per frame by the simulation, 90th percentile", CountUsualBytes(), "bytes");
    }

    /// <summary>Starts a long race in the shipped game.</summary>
    internal static SingleRaceMode Begin(int cars, string circuit = "Larkmoor", KivoWeather weather = KivoWeather.None)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack(circuit)!;
        KivoRace race = catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track.UniqueID);
        race._SetOpponentCount(cars - 1);
        race.LapCount = 99;
        race._weather = weather;
        GameManager.Instance.PushGameMode(
            track.LevelName,
            DunvikGameModes.Single,
            new RaceModeData(null, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile()))
        );
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is SingleRaceMode { IsRaceStarted: true });
        WebTransfers.StepsWait = false;
        return (SingleRaceMode)GameManager.Instance.CurrentGameMode!;
    }

    private static void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++)
            GameLoop.Step();
    }

    /// <summary>
    /// Returns the mean processor time of a frame in milliseconds, in the fastest of several laps. Other programs may disturb a lap.
    /// </summary>
    private static double MeasureFrame()
    {
        const int laps = 8;
        double fastest = double.MaxValue;
        for (int lap = 0; lap < laps; lap++)
        {
            TimeSpan start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < LapSeconds; i++)
                Drive();
            fastest = Math.Min(fastest, (Environment.CpuUsage.TotalTime - start).TotalMilliseconds);
        }
        return fastest / (LapSeconds * StepsPerCall);
    }

    /// <summary>Disables most of what the simulation doesn't need.</summary>
    private static void StopShowing()
    {
        SwitchTrack()(false);
        foreach (Canvas canvas in Scenes.FindComponents<Canvas>())
            canvas.SceneObject.SetActive(false);
        foreach (Engine.Component part in Scenes.FindComponents<Engine.Component>())
        {
            string area = part.GetType().Namespace ?? "";
            bool isForDrawing = area.Contains("Rendering") || area.Contains("Graphics") || area.Contains("Particles");
            bool isView = part is Camera or CameraRacing or RaceCamController or RaceARManager;
            bool isModel = part is Renderer or Animator or ParticleSystem or RacerModelInitializer or VehicleFx or RacingLineRenderer;
            if (isForDrawing || isView || isModel)
                part.Enabled = false;
        }
    }

    /// <summary>Returns an action that turns the track's own updates on and off. The ground stays active.</summary>
    private static Action<bool> SwitchTrack()
    {
        Engine.Component[] parts =
        [
            .. Scenes.FindComponents<TrackComponent>(),
            .. Scenes.FindComponents<TimeSlicedUpdater>(),
            .. Scenes.FindComponents<ShadowProbesReceiver>(),
        ];
        return isActive =>
        {
            foreach (Engine.Component part in parts)
                part.Enabled = isActive;
        };
    }

    private static Action<bool> SwitchViews()
    {
        Engine.Component[] parts =
        [
            .. Scenes
                .FindComponents<Engine.Component>()
                .Where(static part =>
                    part is RacerModelInitializer or CameraRacing or RaceCamController or VehicleFx or RaceFxManager && part.Enabled
                ),
        ];
        return isActive =>
        {
            foreach (Engine.Component part in parts)
                part.Enabled = isActive;
        };
    }

    /// <summary>Returns how many milliseconds a part of the race adds to a frame.</summary>
    /// <param name="setActive">Turns that part on or off.</param>
    private static double MeasureShare(Action<bool> setActive)
    {
        const int rounds = 40;
        const int frames = 30;
        var taken = new double[2][];
        for (int i = 0; i < 2; i++)
            taken[i] = new double[rounds * frames];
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
        foreach (double[] times in taken)
            Array.Sort(times);
        return taken[0][rounds * frames / 2] - taken[1][rounds * frames / 2];
    }

    /// <summary>
    /// Returns the 90th percentile of the bytes that a frame allocates. Some frames allocate more, for example when positions change.
    /// </summary>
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

    /// <summary>Counts the names above the cars ahead and the marks for the cars behind.</summary>
    private static int CountLabels() =>
        Scenes.FindComponents<NicknameAR>().Count(static name => name.FadeState == IOpponentAR.State.Enabled)
        + Scenes.FindComponents<KivoFollowerARItem>().Count(static mark => mark.Follower is not null);

    private static Action<bool> SwitchLabels()
    {
        var names = (KivoRaceARManager)RaceARManager.Instance;
        KivoFollowerAR marks = Scenes.FindComponent<KivoFollowerAR>()!;
        return isActive =>
        {
            names.ToggleNicknamesActivation(isActive);
            marks.Enabled = isActive;
        };
    }

    /// <summary>Returns how many bytes a part of the race allocates per frame.</summary>
    /// <param name="setActive">Turns that part on or off.</param>
    private static double CountBytesOf(Action<bool> setActive)
    {
        const int rounds = 60;
        const int frames = 20;
        var taken = new double[2][] { new double[rounds], new double[rounds] };
        for (int i = 0; i < rounds * 2; i++)
        {
            setActive(i % 2 == 0);
            // Wait until the names have faded in.
            for (int frame = 0; frame < frames * 2; frame++)
                GameLoop.Step();
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int frame = 0; frame < frames; frame++)
                GameLoop.Step();
            taken[i % 2][i / 2] = (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames;
        }
        foreach (double[] bytes in taken)
            Array.Sort(bytes);
        return taken[0][rounds / 2] - taken[1][rounds / 2];
    }

    private static double CountBytes() => Measuring.AllocatedBytes(Drive, times: 10) / StepsPerCall;
}
