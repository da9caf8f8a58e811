/*
 * Leads the running game from the world map to the car selector of a championship, then measures
 * displaying ten cars and the memory that selecting them leaves behind. Each menu appears only
 * some frames after a button is pressed, so the code waits for a condition or a number of frames
 * before it goes on. The game belongs to the iterator and is disposed when the caller finishes or
 * abandons the sequence.
 */
using QuorProfile;
using Zorvik.Assets.Series;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>Measures the menu in which the player chooses one of ten cars for a race on the world map.</summary>
public sealed class CarChoice : ILongMeasurement
{
    private const int Cars = 10;
    private const int Looks = 50;
    private const double BytesPerMegabyte = 1024.0 * 1024.0;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        // The mode is checked first, so the map is asked for clicks only once it is the current
        // mode and running. While there is no manager yet, the pattern is simply false.
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Map.Map, CurrentGameLoopState: GameLoopState.Running }
            && Map.Map.Current!.CanClickOnMapInfo()
        );
        Wait(60);
        Map.Map map = Map.Map.Current!;
        // The way to the selector relies on an unlocked championship on the map, whose first child
        // is pressed next.
        Map.MapInfo championship = map.MapInfoList.Find(static place =>
            place is { Type: Map.MapInfo.MapInfoType.Championship, IsLocked: false }
        )!;
        championship.DaridIcon!.ButtonPressed();
        Wait(180);
        championship.Childrens![0].DaridIcon!.ButtonPressed();
        // The selector is read below, so it must exist before the code goes on.
        ShippedGame.Await(() => map.ChooseRaceMenu is { VehicleSelectorMenu: not null });
        Wait(180);
        UIVehicleSelector row = map.ChooseRaceMenu!.VehicleSelectorMenu!;
        List<QuorVehicleProfile> cars =
        [
            .. Enumerable
                .Range(0, Cars)
                .Select(static i =>
                {
                    // Takes ten consecutive ids, which must all be in the catalog. Without random
                    // paint, the cars look the same on each run.
                    QuorVehicleProfile car = global::Database
                        .DatabaseManager.Instance.GetCatalog<global::Vehicle.Catalog>()!
                        .FindModelDescription(SeriesIds.Cars + i)!
                        .CreateDefaultProfile(randomPaint: false);
                    // Numbers the profiles from 1 to 10, so that no two share an id.
                    car.UniqueID = i + 1;
                    return car;
                }),
        ];
        yield return new Figure(
            "Car choice: open ten cars",
            Measuring.Milliseconds(
                () =>
                {
                    // Passes a new list on each run, so the row can't change the one from which
                    // Look picks cars. The frame after it is part of the measured time.
                    row.Display(
                        null,
                        [.. cars],
                        RoadType.Circuit,
                        null,
                        useDefaultSelectedModelInstead: false,
                        null,
                        forceStatisticsRefreshing: false,
                        showWearBar: false
                    );
                    GameLoop.Step();
                },
                15
            ),
            "ms"
        );
        // Shows each car five times before the memory is counted, so that caches filled by a first
        // look don't appear as growth.
        for (int i = 0; i < Looks; i++)
            Look(i);
        yield return new Figure(
            "Car choice: allocated per frame, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );
        double before = CountMegabytes();
        for (int i = 0; i < Looks; i++)
            Look(i);
        yield return new Figure($"Car choice: memory growth after showing {Looks} cars", CountMegabytes() - before, "MB");

        void Look(int car)
        {
            // Fifty looks go round the ten cars: look 23 selects car 3. The frames after it give
            // the selection time to appear before the next one.
            row.ForceSelection(cars[car % Cars]);
            Wait(20);
        }
    }

    /// <summary>Returns the memory in use, in megabytes. A single garbage collection wouldn't free all released objects.</summary>
    private static double CountMegabytes()
    {
        // An object with a finalizer is freed only by a collection after its finalizer has run,
        // and it may have kept others alive. The frames before each collection let the game drop
        // its references.
        for (int i = 0; i < 4; i++)
        {
            Wait(60);
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true) / BytesPerMegabyte;
    }

    private static void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            GameLoop.Step();
    }
}
