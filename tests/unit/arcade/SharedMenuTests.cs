using RaceData;
using SDL;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.UI;
using Zorvik.Driving;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Arcade;

/// <summary>The whole way of two players from the main menu to their races, with a pad and the keys.</summary>
public sealed class SharedMenuTests : ShippedGameTest
{
    private const int Pad = 1;

    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>(includeInactive: true)!;

    [Fact]
    public void PlayersChooseTheirCarsAndGoThroughAChampionship()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(Pad);
        StepFrames(60);
        Menu.Open();
        StepFrames(5);
        GetPanel<MainMenuMainPanel>().OnLocalMultiplayerButtonPressed();
        StepFrames(5);

        // Both join, and whoever presses again leads on.
        PressKey(Key.Return);
        PressPad(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        if (Menu.CurrentPanel is MainMenuPlayersPanel) PressPad(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        StepFrames(30);

        // Each device moves one row of cars.
        UIMultiDeviceVehicleSelectorItem first = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0], second = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[1];
        Await(() => first.PlayerInformations?._vehicleProfile is not null && second.PlayerInformations?._vehicleProfile is not null, "the cars");
        (int before, int others) = (first.VehicleSelector.SelectorCurrentElementId, second.VehicleSelector.SelectorCurrentElementId);
        PressPad(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        StepFrames(60);
        Assert.Equal((before + 1, others), (first.VehicleSelector.SelectorCurrentElementId, second.VehicleSelector.SelectorCurrentElementId));
        // Tab leads to the garage's cars, and back.
        PressKey(Key.Tab);
        Assert.Equal(0, second.GetCurrentVehicleSet().Count(car => car.FindModelDescription()!.AvailableInLocalMulti && first.GetCurrentVehicleSet().Contains(car)));
        PressKey(Key.Tab);
        PressKey(Key.LeftShift);
        Assert.Equal((UIMultiDeviceVehicleSelectorItem.MenuState.DuringVehicleSelection, UIMultiDeviceVehicleSelectorItem.MenuState.DuringControlChanges),
            (first.CurrentMenuState, second.CurrentMenuState));
        PressKey(Key.DownArrow);
        Assert.True(second.PlayerInformations!._playerControls!.Config.HasFlag(TouchController.Config.ManualTransmission));
        StepFrames(60);
        PressKey(Key.Return);
        Assert.Same(first, GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0]);
        PressPad(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);

        // One press was one step: the first championship is chosen, and nothing is started yet.
        ChampionshipSelectRacePanel cups = GetPanel<MainMenuSelectRacePanel>()._championshipPanel;
        Assert.False(cups._nextRace.SceneObject.ActiveSelf);
        cups.CurrentItem!.OnItemPressed();
        StepFrames(5);
        MainMenuSelectRaceSettingsPanel settings = GetPanel<MainMenuSelectRaceSettingsPanel>();
        settings._aiDifficulty.CurrentIndex = 1;
        settings.OnStartRaceButtonPressed();
        settings.OnStartRaceButtonPressed();

        List<int> races = MapElementCatalog.Current!.LocalMultiplayerConfiguration.ChampionshipConfigurations[0].Races;
        for (int i = 0; i < races.Count; i++)
        {
            DerbyMode race = AwaitRace();
            Assert.Equal(races[i], ((Brenik.Catalogs.Race)race.GetRace()!).UniqueID);
            Assert.Equal(2, race.RetrieveRacers(ActorType.RacePlayer).Count);
            Assert.Equal([false, true], race.RetrieveRacers(ActorType.RacePlayer).Select(static player => player.Config.HasFlag(TouchController.Config.ManualTransmission)));
            IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
            ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
            race.Sequencer!.PushSequence(finish);
            StepFrames(30);
            race.OnLocalMultiplayerContinue();
            AwaitMode(DunvikGameModes.MainMenu);
            StepFrames(10);
            MainMenuData data = Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!;
            Assert.Equal((i + 1) * (7 + 5 + 3 + 1), data.ChampionshipRankings!.Sum(static line => line!._points));
            if (i + 1 < races.Count) GetPanel<MainMenuSelectRacePanel>()._championshipPanel.OnNextRacePressed();
        }
        GetPanel<ChampionshipPodiumPanel>().OnValidation();
        Menu.Close();
        Assert.True(InputManager.HasOnePlayer);

        // Whoever races alone afterwards has all devices, and a race as it is in its list.
        BeginSingleRace("Larkmoor", SegmentType.RaceStart);
        Assert.True(InputManager.HasOnePlayer);
        Assert.True(DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled);
    }

    private static T GetPanel<T>() where T : MainMenuPanel => Assert.IsType<T>(Menu.CurrentPanel);

    private static void PressKey(Key key)
    {
        InputDriver.Press(key);
        StepFrames(3);
        InputDriver.Release(key);
        StepFrames(3);
    }

    private static void PressPad(SDL_GamepadButton button)
    {
        InputDriver.Press(Pad, button);
        StepFrames(3);
        InputDriver.Release(Pad, button);
        StepFrames(3);
    }

    private DerbyMode AwaitRace()
    {
        AwaitMode(DunvikGameModes.Derby);
        var race = (DerbyMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        return race;
    }
}
