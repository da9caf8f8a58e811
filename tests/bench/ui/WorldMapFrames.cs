/*
 * Unlocks the whole world map, then measures its first opening, its frames, the objects that
 * outlive it and the memory that repeated openings add. Measure needs this order: the first
 * opening must come before any other, and the snapshots of held objects must enclose it. Open and
 * Close each wait until the game has really changed its mode, so they can be called in turn.
 * RevealAll and Open also serve other measurements, which must have a running game first.
 */
using System.Diagnostics;
using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.MainMenu;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>Measures a completely unlocked world map: the opening time, a frame at rest, and the growth of memory.</summary>
public sealed class WorldMapFrames : ILongMeasurement
{
    private const int Openings = 20;
    private const int FramesPerCall = 60;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        RevealAll();

        var heldObjects = new HeldObjects();
        heldObjects.TakeSnapshotBeforeRace();
        // Timed by hand and once, because a repeated call would no longer be a first opening.
        long start = Stopwatch.GetTimestamp();
        Open();
        yield return new Figure("World map: first opening", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
        for (int i = 0; i < 10; i++)
            Step();
        // Counts each place and its children: a place with four races counts as 5, one without
        // children as 1.
        yield return new Figure(
            "World map: locations",
            Map.Map.Current!.MapInfoList.Sum(static place => 1 + (place.Childrens?.Count ?? 0)),
            ""
        );
        yield return new Figure("World map: a frame", Measuring.ProcessorMilliseconds(Step, times: 20) / FramesPerCall, "ms");
        yield return new Figure(
            "World map: allocated per frame, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );

        // Taken while the map is open, so that the objects which are still there after Close can
        // be found.
        heldObjects.TakeSnapshotDuringRace();
        Close();
        yield return new Figure("World map: objects left in memory", heldObjects.PrintHolders(), "");
        // CloseAndOpen starts by closing, so the map has to be open before the loops.
        Open();

        // Open the map twice first, to fill the caches.
        for (int i = 0; i < 2; i++)
            CloseAndOpen();
        double before = CountMegabytes();
        for (int i = 0; i < Openings; i++)
            CloseAndOpen();
        yield return new Figure($"World map: memory growth after {Openings} openings", CountMegabytes() - before, "MB");
    }

    internal static void RevealAll()
    {
        QuorPlayerProfile career = GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        // The stars come first, because the zones are unlocked by the number of stars.
        QuorPlayerProgressionHelper.GiveAllStars();
        QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray())
            career.SetZoneDiscovered(zone.UniqueID, true);
    }

    internal static void Open()
    {
        GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        // The mode alone isn't enough: the game loop must also run and the map must accept clicks,
        // or the measured opening would end too early.
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Map.Map, CurrentGameLoopState: GameLoopState.Running }
            && Map.Map.Current!.CanClickOnMapInfo()
        );
    }

    private static void Close()
    {
        MapUIMenuContext.LeaveMap();
        ShippedGame.Await(static () => GameManager.Instance is { CurrentGameMode: MainMenu, CurrentGameLoopState: GameLoopState.Running });
        // Gives the main menu sixty frames to finish work that leaving the map has started.
        Step();
    }

    private static void CloseAndOpen()
    {
        Close();
        Open();
    }

    /// <summary>Returns the memory in use, in megabytes. A single garbage collection wouldn't free all released objects.</summary>
    private static double CountMegabytes()
    {
        // An object with a finalizer is freed only by a collection after that finalizer has run,
        // and this may release further objects. The frames let the game drop its own references
        // between the rounds.
        for (int i = 0; i < 4; i++)
        {
            Step();
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true) / (1024.0 * 1024.0);
    }

    private static void Step()
    {
        for (int i = 0; i < FramesPerCall; i++)
            GameLoop.Step();
    }
}
