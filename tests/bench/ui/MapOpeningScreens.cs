/*
 * Opens the world map in a running game, times its two menus, then fills the map up to a hundred
 * icons and measures a frame with them. Measure is an iterator, so its setup between two figures
 * runs only when the caller asks for the next one, and each figure depends on the state that the
 * earlier steps left. WorldMapFrames unlocks and opens the map, and all later steps work on that
 * one map. The game is disposed when the enumeration ends.
 */
using Map;
using Zorvik.Assets.Series;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace Zorvik.Benchmarks;

/// <summary>Measures how long the menus of the world map take to open, and a frame with a hundred icons.</summary>
public sealed class MapOpeningScreens : IMeasurement
{
    private const int Icons = 100;
    private const int FramesPerCall = 60;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        WorldMapFrames.RevealAll();
        WorldMapFrames.Open();
        Step();
        Map.Map map = Map.Map.Current!;
        MapInfo championship = map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: false })!;
        MapInfo race = championship.Childrens![0];
        yield return new Figure(
            "open the championship menu",
            Measuring.Milliseconds(
                () => OpenMenu(map.ChampionshipMenu!, menu => menu.Init(championship, haveRightVehicleClasses: true)),
                20
            ),
            "ms"
        );
        // Sixty frames pass first, so that work left over from the opening stays out of the figure
        // for a single frame.
        Step();
        yield return new Figure(
            "allocated per frame with it, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );
        map.ChampionshipMenu!.Hide();
        yield return new Figure(
            "open the race menu",
            Measuring.Milliseconds(() => OpenMenu(map.ChooseRaceMenu!, menu => menu.Init(race, haveRightVehicleClasses: true)), 20),
            "ms"
        );
        Step();
        yield return new Figure(
            "allocated per frame with it, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );
        map.ChooseRaceMenu!.Hide();

        // Adds only the icons that are missing: a map that already has 30 places gets 70 more.
        for (int i = map.MapInfoList.Count; i < Icons; i++)
        {
            MapInfo place = MapBuilder.CreateChampionshipSolo(
                SeriesIds.MapChampionships,
                map.MapInfoTransform,
                showAll: true,
                addRaces: false,
                totalStars: 999,
                map
            )!;
            // Sets the places in rows of ten, 16 units apart. The integer division picks the row:
            // i = 37 is column 7 of row 3, at x = 32 and z = -32.
            place.Transform.Position = new Vector3(i % 10 * 16f - 80f, 0f, i / 10 * 16f - 80f);
            map.MapInfoList.Add(place);
            map.DaridIconMenu.CreateDaridIcon(place, map);
        }
        map.IconVisibility!.ShowFirstIcons(true);
        map.IconVisibility.ApplyVisibility(force: true);
        Step();
        yield return new Figure(
            $"a frame of the map with {Icons} icons",
            Measuring.ProcessorMilliseconds(Step, times: 20) / FramesPerCall,
            "ms"
        );
        yield return new Figure(
            "allocated per frame, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );
    }

    private static void OpenMenu<T>(T menu, Action<T> prepare)
        where T : IMenu
    {
        // The menu is still open from the previous timed call, so it's hidden first to make every
        // call a real opening.
        menu.Hide();
        prepare(menu);
        menu.Show();
        UiUpdate.Run();
    }

    private static void Step()
    {
        for (int i = 0; i < FramesPerCall; i++)
            GameLoop.Step();
    }
}
