/*
 * Takes four local players through the menus into a race and measures memory and processor time on
 * the way. Measure walks the pages in the order a player would, and each cast of the current panel
 * relies on the press before it having opened that page. Step runs a block of frames for timing
 * and for settling, and CountUsualBytes measures allocation per frame at three points.
 */
using Vehicle;
using Zorvik.Brenik.UI;
using Zorvik.Inputs;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>Measures a race of four players on one screen, and the menus before the race.</summary>
public sealed class SharedScreen : ILongMeasurement
{
    private const int Players = 4;
    private const int FramesPerCall = 60;

    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>(includeInactive: true)!;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        // Plugs in pads 1 to 3. Together with the device already attached they make the four
        // awaited below.
        for (int pad = 1; pad < Players; pad++)
            InputDriver.PlugIn(pad);
        ShippedGame.Await(static () => InputManager.AttachedDevices.Count == Players);
        Menu.Open();
        ((MainMenuMainPanel)Menu.CurrentPanel!).OnLocalMultiplayerButtonPressed();
        foreach (PlayersDeviceItem device in Menu.GetComponentsInChildren<PlayersDeviceItem>())
            device.Join(true);
        yield return new Figure("Four on one screen: allocated per frame while players join", CountUsualBytes(), "bytes");
        ((MainMenuPlayersPanel)Menu.CurrentPanel!).Continue();
        ((MainMenuLocalMultiplayerPanel)Menu.CurrentPanel!).OnArcadeButtonPressed();
        IReadOnlyList<UIMultiDeviceVehicleSelectorItem> players = ((MainMenuSelectCarPanel)Menu.CurrentPanel!).VehicleSelectors;
        // The selectors get their vehicle profiles only some time after the page opens, and cars
        // can't be confirmed before that.
        ShippedGame.Await(() => players.All(static player => player.PlayerInformations?._vehicleProfile is not null));
        yield return new Figure("Four on one screen: allocated per frame while they choose cars", CountUsualBytes(), "bytes");
        // Walks a copy, so the loop survives a change of the list by a press.
        foreach (UIMultiDeviceVehicleSelectorItem player in players.ToArray())
            player.OnValidatePressed();
        ((MainMenuSelectRacePanel)Menu.CurrentPanel!)._arcadePanel.CurrentItem!.OnItemPressed();
        ((MainMenuSelectRaceSettingsPanel)Menu.CurrentPanel!).OnLapCountChanged(98);
        ((MainMenuSelectRaceSettingsPanel)Menu.CurrentPanel!).OnStartRaceButtonPressed();
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is IRaceMode { IsRaceStarted: true });
        // The autopilot drives the four cars, so the race needs no input while it is measured.
        foreach (Racer player in ((IRaceMode)GameManager.Instance.CurrentGameMode!).RetrieveRacers(ActorType.RacePlayer))
            player.Actor!.IsAutomatic = true;
        // 60 calls of 60 frames run 3600 frames, which takes the race past its start before it is
        // measured.
        for (int i = 0; i < 60; i++)
            Step();
        // One call covers 60 frames, hence the division.
        yield return new Figure("Four on one screen: a frame", Measuring.ProcessorMilliseconds(Step, times: 20) / FramesPerCall, "ms");
        yield return new Figure("Four on one screen: allocated per frame, 90th percentile", CountUsualBytes(), "bytes");
    }

    private static void Step()
    {
        for (int i = 0; i < FramesPerCall; i++)
            GameLoop.Step();
    }

    private static double CountUsualBytes()
    {
        // Runs 300 frames first, so the allocations of opening a page don't count as usual ones.
        for (int i = 0; i < 5; i++)
            Step();
        return Measuring.TypicalAllocatedBytes(static () => GameLoop.Step());
    }
}
