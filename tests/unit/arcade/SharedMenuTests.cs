using MessageBoard;
using QuorProfile;
using RaceData;
using SDL;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.UI;
using Zorvik.Common.Player;
using Zorvik.Driving;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.UI;
using Zorvik.Race;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;
using static Zorvik.Tests.Arcade.SharedMenu;

namespace Zorvik.Tests.Arcade;

/// <summary>The menus and races of players who share a screen, with gamepads and the keyboard.</summary>
public sealed class SharedMenuTests : ShippedGameTest
{
    private const int Pad = 1;
    private const int OtherPad = 2;
    private const int ThirdPad = 3;
    private const string LostInMenu = "MENUMULTIPLAYER_MISSINGPLAYER";
    private const string LostInRace = "MENUMULTIPLAYER_MISSINGDEVICE";

    /// <summary>The first key opens a page. The second one closes it again, instead of only taking the keys away from it.</summary>
    [Fact]
    public void PageKeepsKeyboardFocusIfReturnAndEscapeArePressedTogether()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        Menu.Open();
        StepFrames(60);
        EventSystem.Current!.Select(GetPanel<MainMenuMainPanel>().Multiplayer.SceneObject);
        Key[] keys = [Key.Return, Key.Escape];
        Array.ForEach(keys, InputDriver.Press);
        StepFrames(4);
        Array.ForEach(keys, InputDriver.Release);
        StepFrames(20);
        Assert.Same(Menu.CurrentPanel, MenuContext.MenuContextManager.GetLastContext()!.Handler);
        Assert.True(OneDevice.Selected!.IsActiveAndEnabled);
    }

    [Fact]
    public void TwoPlayersCanPlayAWholeChampionship()
    {
        JoinWithPads(Pad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        StepFrames(30);
        ChooseTheSameCar();
        ChooseManualGearsForTheSecondPlayer();
        StartTheFirstChampionship();

        Dictionary<string, int> points = [];
        List<int> races = MapElementCatalog.Current!.LocalMultiplayerConfiguration.ChampionshipConfigurations[0].Races;
        for (int i = 0; i < races.Count; i++)
        {
            DerbyMode race = FinishRace(races[i], points);
            if (i == 0)
                LoseAPadDuringTheResults(race);
            else
                race.OnLocalMultiplayerContinue();
            AwaitMode(DunvikGameModes.MainMenu);
            StepFrames(10);
            Assert.Equal((i + 1) * (7 + 5 + 3 + 1), points.Values.Sum());
            AssertStandings(points);
            if (i == 0)
                ReturnWithAnotherPad();
            // The next race is already selected.
            Await(static () => !Transitions.TransitionManager.Instance.IsInTransition, "the menu's light");
            StepFrames(80);
            if (i + 1 < races.Count)
                PressKey(Key.Return);
        }
        AssertNoQuestion(OtherPad);
        GetPanel<ChampionshipPodiumPanel>().OnValidation();
        Menu.Close();
        RaceAloneAfterTheChampionship();

        // The world map can be opened from this menu.
        Menu.Open();
        StepFrames(5);
        GetPanel<MainMenuMainPanel>()._campaign.Clicked.Invoke();
        AwaitMode(DunvikGameModes.Map);
    }

    /// <summary>Lets the second player choose the first player's car. Each device moves its own row of cars.</summary>
    private static void ChooseTheSameCar()
    {
        UIMultiDeviceVehicleSelectorItem first = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0];
        UIMultiDeviceVehicleSelectorItem second = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[1];
        Await(
            () => first.PlayerInformations?._vehicleProfile is not null && second.PlayerInformations?._vehicleProfile is not null,
            "the cars"
        );
        int before = first.VehicleSelector.SelectorCurrentElementId;
        int others = second.VehicleSelector.SelectorCurrentElementId;
        PressPad(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        StepFrames(60);
        Assert.Equal(before + 1, first.VehicleSelector.SelectorCurrentElementId);
        Assert.Equal(others, second.VehicleSelector.SelectorCurrentElementId);
        for (int i = 0; i < 20 && second.VehicleSelector.SelectedProfile != first.VehicleSelector.SelectedProfile; i++)
        {
            PressKey(Key.RightArrow);
            StepFrames(30);
        }
        Assert.Same(first.VehicleSelector.SelectedProfile, second.VehicleSelector.SelectedProfile);
        // Tab switches to the garage's cars and back.
        PressKey(Key.Tab);
        IEnumerable<QuorVehicleProfile> offered = second
            .GetCurrentVehicleSet()
            .Where(static car => car.FindModelDescription()!.AvailableInLocalMulti);
        Assert.DoesNotContain(offered, car => first.GetCurrentVehicleSet().Contains(car));
        PressKey(Key.Tab);
    }

    /// <summary>Changes the second player's controls, and confirms both cars.</summary>
    private static void ChooseManualGearsForTheSecondPlayer()
    {
        UIMultiDeviceVehicleSelectorItem first = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0];
        UIMultiDeviceVehicleSelectorItem second = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[1];
        PressKey(Key.LeftShift);
        Assert.Equal(UIMultiDeviceVehicleSelectorItem.MenuState.DuringVehicleSelection, first.CurrentMenuState);
        Assert.Equal(UIMultiDeviceVehicleSelectorItem.MenuState.DuringControlChanges, second.CurrentMenuState);
        PressKey(Key.DownArrow);
        Assert.True(second.PlayerInformations!._playerControls!.Config.HasFlag(TouchController.Config.ManualTransmission));
        StepFrames(60);
        PressKey(Key.Return);
        Assert.Same(first, GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0]);
        PressPad(Pad);
    }

    private void StartTheFirstChampionship()
    {
        // The last press only confirmed the car. No championship has started yet.
        ChampionshipSelectRacePanel cups = GetPanel<MainMenuSelectRacePanel>()._championshipPanel;
        Assert.False(cups._nextRace.SceneObject.ActiveSelf);
        cups.CurrentItem!.OnItemPressed();
        StepFrames(5);
        MainMenuSelectRaceSettingsPanel settings = GetPanel<MainMenuSelectRaceSettingsPanel>();
        KivoUIGameParametersMenu units = settings.GetComponentInChildren<KivoUIGameParametersMenu>()!;
        Manager.PlayerProfile!.PreferencesProfile!.SpeedUnitValue = SpeedUnit.KMH;
        foreach ((SpeedUnit unit, string text) in new[] { (SpeedUnit.MPH, "mph"), (SpeedUnit.KMH, "km/h") })
        {
            units._buttonSpeedDisplay!.Clicked.Invoke();
            Assert.Equal(unit, Manager.PlayerProfile.PreferencesProfile.SpeedUnitValue);
            Assert.Equal(text, units._speedUnitLabel!.Label!.Text);
        }
        settings._aiDifficulty.CurrentIndex = 1;
        settings.OnStartRaceButtonPressed();
        settings.OnStartRaceButtonPressed();
    }

    /// <summary>Ends a race of the championship as soon as it has started, and adds each driver's points.</summary>
    private DerbyMode FinishRace(int expectedRace, Dictionary<string, int> points)
    {
        DerbyMode race = AwaitRace();
        Assert.Equal(expectedRace, ((Brenik.Catalogs.Race)race.GetRace()!).UniqueID);
        IEnumerable<bool> haveManualGears = race.RetrieveRacers(ActorType.RacePlayer)
            .Select(static player => player.Config.HasFlag(TouchController.Config.ManualTransmission));
        Assert.Equal([false, true], haveManualGears);
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        StepFrames(30);
        foreach (Racer racer in race.Racers)
        {
            string driver = racer.Actor!.Nickname;
            points[driver] = points.GetValueOrDefault(driver) + PointsFor(racer.Actor.RaceRanking);
        }
        return race;

        static int PointsFor(int rank) =>
            rank switch
            {
                1 => 7,
                2 => 5,
                3 => 3,
                4 => 1,
                _ => 0,
            };
    }

    /// <summary>Unplugs a gamepad during the results. The game only asks for it after them.</summary>
    private static void LoseAPadDuringTheResults(DerbyMode race)
    {
        AssertNoQuestion(Pad);
        race.OnLocalMultiplayerContinue();
        Await(
            static () => ConfirmDialogManager.Instance.TopMessage is not null && !Transitions.TransitionManager.Instance.IsInTransition,
            "the question"
        );
        AnswerDialog(LostInMenu);
    }

    private static void AssertStandings(Dictionary<string, int> points)
    {
        MainMenuData data = Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!;
        Dictionary<string, int> standings = data.ChampionshipRankings!.ToDictionary(
            static line => line!._nickname,
            static line => line!._points
        );
        Assert.Equal(points, standings);
    }

    /// <summary>Lets the player for whom the others didn't wait join again, with another gamepad.</summary>
    private static void ReturnWithAnotherPad()
    {
        Await(static () => Menu.CurrentPanel is MainMenuMainPanel, "the main panel");
        InputDriver.PlugIn(OtherPad);
        InputDriver.PlugIn(Pad);
        Join(OtherPad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        ChooseCars();
    }

    /// <summary>Starts a race for one player, who can use all devices. The menu for several players stays closed and keeps the standings.</summary>
    private void RaceAloneAfterTheChampionship()
    {
        MainMenuData left = Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!;
        Assert.True(InputManager.HasOnePlayer);
        Assert.True(Zorvik.Common.MainMenu.MainMenu.Current.UIMainMenu!.CarCamera!.SceneObject.ActiveInHierarchy, "the garage stays dark");
        BeginSingleRace("Larkmoor", SegmentType.RaceStart);
        Assert.True(InputManager.HasOnePlayer);
        Assert.True(DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled);
        Assert.NotNull(left.ChampionshipRankings);
        ((IRaceMode)Manager.CurrentGameMode!).OnGoToMainMenu();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(5);
        Assert.False(Menu.SceneObject.ActiveSelf);
        Assert.Same(left, Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData);
        Assert.NotNull(left.ChampionshipRankings);
    }

    [Fact]
    public void MenuContinuesWithoutThePlayerOfALostGamepad()
    {
        JoinWithPads(Pad, Pad + 1);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        StepFrames(30);
        ConfirmTwoCarsAtOnce();
        LoseTheThirdPlayersPadTwice();
        ConfirmTheEarlierCarsAgain();
        DerbyMode race = StartAReversedRace();
        PauseAndResumeWithDifferentDevices();
        ReplugAPadDuringTheRace(race.RetrieveRacers(ActorType.RacePlayer)[0]);
        RestartAfterAConfirmation(race);
    }

    private static void ConfirmTwoCarsAtOnce()
    {
        MainMenuSelectCarPanel cars = GetPanel<MainMenuSelectCarPanel>();
        Await(() => cars.VehicleSelectors.All(static selector => selector.PlayerInformations?._vehicleProfile is not null), "the cars");
        InputDriver.Press(Key.Return);
        PressPad(Pad);
        InputDriver.Release(Key.Return);
        StepFrames(3);
        int confirmed = cars.VehicleSelectors.Count(static selector =>
            selector.CurrentMenuState == UIMultiDeviceVehicleSelectorItem.MenuState.Validated
        );
        Assert.Equal(2, confirmed);
    }

    /// <summary>
    /// Unplugs the gamepad of the player for whom the others wait. The first time, the player returns. The second time, the others continue.
    /// </summary>
    private static void LoseTheThirdPlayersPadTwice()
    {
        MainMenuSelectCarPanel cars = GetPanel<MainMenuSelectCarPanel>();
        InputDriver.Unplug(Pad + 1);
        AwaitQuestion(LostInMenu);
        InputDriver.PlugIn(Pad + 1);
        PressPad(Pad + 1);
        Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "the end of the question");
        int before = cars.VehicleSelectors[1].VehicleSelector.SelectorCurrentElementId;
        PressPad(Pad + 1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        StepFrames(60);
        Assert.Equal(before + 1, cars.VehicleSelectors[1].VehicleSelector.SelectorCurrentElementId);
        InputDriver.Unplug(Pad + 1);
        AnswerDialog(LostInMenu);
        Await(static () => Menu.CurrentPanel is MainMenuSelectRacePanel && Menu.PlayerCount == 2, "the races");
        Assert.Equal(2, Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!.PlayerInformations!.Length);
    }

    /// <summary>Returns to the car panel with one press. All players only have to confirm their earlier choice.</summary>
    private static void ConfirmTheEarlierCarsAgain()
    {
        QuorVehicleProfile?[] chosen = ReadCars();
        PressPad(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        GetPanel<MainMenuSelectCarPanel>();
        StepFrames(60);
        PressKey(Key.Return);
        PressKey(Key.Escape);
        Assert.Equal(
            UIMultiDeviceVehicleSelectorItem.MenuState.DuringVehicleSelection,
            GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[1].CurrentMenuState
        );
        PressKey(Key.Escape);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        StepFrames(60);
        PressKey(Key.Return);
        PressPad(Pad);
        GetPanel<MainMenuSelectRacePanel>();
        Assert.Equal(chosen, ReadCars());

        static QuorVehicleProfile?[] ReadCars()
        {
            MainMenuData data = Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!;
            return [.. data.PlayerInformations!.Select(static player => player!._vehicleProfile)];
        }
    }

    /// <summary>Starts a race of one lap on the first circuit that can also be driven in reverse.</summary>
    private DerbyMode StartAReversedRace()
    {
        ArcadeRaceItem[] races = GetPanel<MainMenuSelectRacePanel>()._arcadePanel.GetComponentsInChildren<ArcadeRaceItem>();
        races.First(static item => item.ArcadeConfiguration!.ReverseRaceUID != Element.NoId).OnItemPressed();
        StepFrames(5);
        MainMenuSelectRaceSettingsPanel settings = GetPanel<MainMenuSelectRaceSettingsPanel>();
        settings._reverseToggle!.IsOn = true;
        settings._lapCount.CurrentIndex = 0;
        settings.OnStartRaceButtonPressed();
        DerbyMode race = AwaitRace();
        Assert.Contains("Reverse", race.RuntimeData!.GameModeRawSceneName);
        Assert.Equal(1, race.GetRace()!.LapCount);
        return race;
    }

    /// <summary>Pauses as one player and resumes as another.</summary>
    private void PauseAndResumeWithDifferentDevices()
    {
        PressKey(Key.Escape);
        Await(() => Manager.IsPaused(), "the pause");
        StepFrames(30);
        PressPad(Pad);
        Await(() => !Manager.IsPaused(), "the end of the pause");
    }

    /// <summary>Checks that all players wait until the lost gamepad is plugged in again, and its player has pressed a button.</summary>
    private void ReplugAPadDuringTheRace(Racer player)
    {
        float time = player.Actor!.Dynamics.Time;
        ReplugGamepad(static () =>
        {
            // The other players may press anything: only an explicit answer ends the race for all.
            foreach (Key key in new[] { Key.Return, Key.Escape, Key.Return })
            {
                PressKey(key);
                StepFrames(10);
                AwaitQuestion(LostInRace);
            }
        });
        StepFrames(60);
        Assert.True(Manager.IsPaused());
        Assert.Equal(time, player.Actor.Dynamics.Time, 0.3f);
        PressPad(Pad);
        Await(() => !Manager.IsPaused(), "the end of the pause");
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(120);
        Assert.True(player.Actor.Dynamics.LongitudinalVelocity > 10f);
    }

    /// <summary>Restarts the race from the pause menu. This affects all players, so it needs a confirmation. So does quitting the game.</summary>
    private void RestartAfterAConfirmation(DerbyMode race)
    {
        PressKey(Key.Escape);
        Await(() => Manager.IsPaused(), "the pause");
        OneDevice keys = new("keys");
        StepFrames(30);
        keys.Choose("Quit game");
        Assert.Equal("QUIT_SHARED", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        keys.Choose("Cancel");
        foreach (string answer in new[] { "Cancel", "Restart" })
        {
            StepFrames(30);
            Assert.True(race.IsRaceStarted);
            keys.Choose("Restart");
            Assert.Equal("RETRY_SHARED", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
            keys.Choose(answer);
        }
        Await(() => !race.IsRaceStarted && !Manager.IsPaused(), "the grid");
    }

    [Fact]
    public void RaceSettingsStayOpenWithTwoRemainingPlayers()
    {
        JoinWithPads(Pad, OtherPad, ThirdPad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        ChooseCars();
        GetPanel<MainMenuSelectRacePanel>()._arcadePanel.CurrentItem!.OnItemPressed();
        StepFrames(5);
        HorizontalNavigationSelectable rivals = GetPanel<MainMenuSelectRaceSettingsPanel>()._aiDifficulty;
        Assert.False(rivals.Interactable);
        // The game asks about one missing player at a time. After the answer, the others continue without that player.
        InputDriver.Unplug(Pad);
        InputDriver.Unplug(OtherPad);
        foreach (string name in new[] { "Player 1", "Player 2" })
        {
            AwaitQuestion(LostInMenu);
            StepFrames(5);
            Assert.Contains(name, Scenes.FindComponent<UIMessageBoard>()!.LocTextBody!.GetComponent<Label>()!.Text);
            if (name == "Player 1")
                AnswerDialog(LostInMenu);
        }
        InputDriver.PlugIn(OtherPad);
        StepFrames(2);
        PressPad(OtherPad);
        Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "the end of the question");
        Assert.Equal((3, 3), (Menu.PlayerCount, InputManager.ActiveDevices.Count));
        Assert.True(rivals.Interactable);
        InputDriver.Unplug(ThirdPad);
        AnswerDialog(LostInMenu);
        GetPanel<MainMenuSelectRaceSettingsPanel>();
        Assert.Equal(2, Menu.PlayerCount);
        Assert.Equal(["Gamepad 1", "Keyboard"], InputManager.ActiveDevices.Select(PlayerMenuActions.GetDeviceName));
        InputDriver.Unplug(OtherPad);
        AnswerDialog(LostInMenu);
        Await(static () => Menu.CurrentPanel is MainMenuMainPanel, "the main panel");
    }

    /// <summary>A press that closes a dialog must not also choose a car.</summary>
    [Fact]
    public void PressThatClosesADialogDoesNotSelectACar()
    {
        JoinWithPads(Pad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        IReadOnlyList<UIMultiDeviceVehicleSelectorItem> cars = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors;
        Await(() => cars.All(static selector => selector.PlayerInformations?._vehicleProfile is not null), "the cars");
        KivoXpLevelUpRewardsWidget level = KivoXpLevelUpRewardsWidget.Instance;
        level.InitializeReward(3, default, [], []);
        Await(() => level.IsDisplaying, "the new level");
        StepFrames(40);
        PressPad(Pad);
        Await(() => !level.IsDisplaying, "the choice of cars");
        Assert.All(cars, static car =>
            Assert.Equal(UIMultiDeviceVehicleSelectorItem.MenuState.DuringVehicleSelection, car.CurrentMenuState)
        );
        PressPad(Pad);
        Assert.Contains(cars, static car => car.CurrentMenuState == UIMultiDeviceVehicleSelectorItem.MenuState.Validated);
    }

    /// <summary>Four players are ready at the same moment. They race without AI rivals, even if rivals were chosen for an earlier race.</summary>
    [Fact]
    public void FourPlayersRaceWithoutAiRivals()
    {
        JoinWithPads(Pad, OtherPad, ThirdPad);
        Common.MainMenu.MainMenu.Current!.MainMenuData!.SettingsChosen = new MainMenuData.RaceSettings { _aiSettings = 1 };
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        foreach (UIMultiDeviceVehicleSelectorItem car in GetPanel<MainMenuSelectCarPanel>().VehicleSelectors.ToArray())
            car.OnValidatePressed();
        GetPanel<MainMenuSelectRacePanel>()._arcadePanel.CurrentItem!.OnItemPressed();
        StepFrames(5);
        GetPanel<MainMenuSelectRaceSettingsPanel>().OnStartRaceButtonPressed();
        AwaitMode(DunvikGameModes.Derby);
        var race = (DerbyMode)Manager.CurrentGameMode!;
        Assert.Equal((4, 4), (race.RetrieveRacers(ActorType.RacePlayer).Count, race.RacersCount));
    }

    /// <summary>Gamepads disconnect and come back in any order. The race doesn't wait for people who don't take part.</summary>
    [Fact]
    public void ReconnectedGamepadControlsItsPlayersCar()
    {
        JoinWithPads(Pad, OtherPad, ThirdPad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        ChooseCars();
        StepFrames(5);
        SceneObject? chosen = EventSystem.Current!.Selected;
        SDL_GamepadButton[] buttons = [SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN];
        foreach (SDL_GamepadButton button in buttons)
        {
            // The press that reclaims the car does nothing else.
            InputDriver.Unplug(ThirdPad);
            AwaitQuestion(LostInMenu);
            InputDriver.PlugIn(ThirdPad);
            StepFrames(2);
            PressPad(ThirdPad, button);
            Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "the end of the question");
            StepFrames(30);
            GetPanel<MainMenuSelectRacePanel>();
            Assert.Same(chosen, EventSystem.Current.Selected);
        }
        InputDriver.Unplug(ThirdPad);
        AnswerDialog(LostInMenu);
        InputDriver.PlugIn(ThirdPad);
        GetPanel<MainMenuSelectRacePanel>()._arcadePanel.CurrentItem!.OnItemPressed();
        StepFrames(5);
        GetPanel<MainMenuSelectRaceSettingsPanel>().OnStartRaceButtonPressed();
        DerbyMode race = AwaitRace();
        Racer[] players = [.. race.RetrieveRacers(ActorType.RacePlayer)];
        Assert.Equal(3, players.Length);

        // The gamepads come back in reverse order. Each player continues with their own gamepad.
        InputDriver.Unplug(Pad);
        InputDriver.Unplug(OtherPad);
        AwaitQuestion(LostInRace);
        InputDriver.PlugIn(OtherPad);
        InputDriver.PlugIn(Pad);
        foreach ((string name, int pad) in new[] { ("Player 1", Pad), ("Player 2", OtherPad) })
        {
            StepFrames(5);
            Assert.Contains(name, Scenes.FindComponent<UIMessageBoard>()!.LocTextBody!.GetComponent<Label>()!.Text);
            PressPad(pad);
        }
        AssertDrives(players[0], Pad);
        AssertDrives(players[1], OtherPad);

        // The second player's battery is empty, so they continue with the third gamepad.
        InputDriver.Unplug(OtherPad);
        AwaitQuestion(LostInRace);
        PressPad(ThirdPad);
        AssertDrives(players[1], ThirdPad);
        AssertDrives(players[0], Pad);
    }

    /// <summary>If the second player leaves, the third player becomes "Player 2", also on the podium.</summary>
    [Fact]
    public void PodiumNamesPlayersAsInTheLastRace()
    {
        JoinWithPads(Pad, OtherPad);
        BeginChampionship().OnLocalMultiplayerContinue();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(10);
        InputDriver.Unplug(OtherPad);
        AnswerDialog(LostInMenu);
        GetPanel<MainMenuSelectRacePanel>()._championshipPanel.OnNextRacePressed();
        DerbyMode race = AwaitRace();
        Assert.Equal(
            [(0, "Player 1"), (2, "Player 2")],
            race.RetrieveRacers(ActorType.RacePlayer).Select(static player => (player.Actor!.Profile!.UniqueID, player.Actor.Nickname))
        );
        Assert.Equal(
            ["Player 1", "Player 3", "Player 2"],
            Enumerable.Range(0, 3).Select(seat => race.SharedScreenData!.GetRanking(seat)!._nickname)
        );
    }

    /// <summary>A championship continues if a player returns with another gamepad, but not with additional players.</summary>
    [Fact]
    public void NewPlayersCannotJoinAStartedChampionship()
    {
        JoinWithPads(Pad, OtherPad);
        InputDriver.Unplug(Pad);
        AnswerDialog(LostInMenu);
        StepFrames(5);
        DerbyMode race = BeginChampionship();
        race.FinishRace(FinishState.RaceComplete);
        race.OnLocalMultiplayerContinue();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(10);

        // New players can't join a championship that has begun.
        Menu.PopMenuPanelToInitialPanel();
        Assert.StartsWith("Race 2 of ", GetPanel<MainMenuMainPanel>()._multiplayerText.Label!.Text);
        InputDriver.PlugIn(ThirdPad);
        StepFrames(5);
        Join(ThirdPad, OtherPad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        ChooseCars();
        ChampionshipSelectRacePanel cups = GetPanel<MainMenuSelectRacePanel>()._championshipPanel;
        Assert.False(cups._nextRace.SceneObject.ActiveSelf);
        Assert.Equal("Championship in progress: new players can't join.", cups._nextRaceText.Label!.Text);
        InputDriver.Unplug(ThirdPad);
        AnswerDialog(LostInMenu);
        StepFrames(5);
        Assert.True(cups._nextRace.SceneObject.ActiveSelf);
        Assert.StartsWith("Race 2 of ", cups._nextRaceText.Label.Text);

        InputDriver.Unplug(OtherPad);
        AnswerDialog(LostInMenu);
        Await(static () => Menu.CurrentPanel is MainMenuMainPanel, "the main panel");
        InputDriver.PlugIn(ThirdPad);
        StepFrames(5);
        Join(ThirdPad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        ChooseCars();
        Assert.True(cups._nextRace.SceneObject.ActiveSelf);

        // Starting the same championship again would discard its progress, so the game asks first.
        cups.CurrentItem!.OnItemPressed();
        StepFrames(5);
        GetPanel<MainMenuSelectRaceSettingsPanel>().OnStartRaceButtonPressed();
        AnswerDialog("MENUMULTIPLAYER_NEWSTART", DialogButtonResult.Cancel);
        StepFrames(30);
        MainMenuData data = Common.MainMenu.MainMenu.Current!.MainMenuData!;
        Assert.Equal(1, data.ChampionshipRacesDone);
        Assert.Equal(7 + 5, data.ChampionshipRankings!.Sum(static line => line!._points));
    }

    /// <summary>
    /// A player continues with the keyboard because their gamepad's battery is empty. A friend who joins later must not get this player's seat.
    /// </summary>
    [Fact]
    public void NewPlayerDoesNotTakeTheSeatOfAKeyboardPlayer()
    {
        DerbyMode race = BeginWithTwoPads();
        InputDriver.Unplug(OtherPad);
        AwaitQuestion(LostInRace);
        PressKey(Key.Return);
        Assert.True(InputManager.LostPlayer < 0);
        race.OnGoToMainMenu();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(10);
        InputDriver.PlugIn(OtherPad);
        StepFrames(5);
        SitDown(static _ => true);
        Assert.Equal(
            [Pad, EngineInputDeviceManager.KeyboardId, OtherPad],
            Common.MainMenu.MainMenu.Current!.MainMenuData!.PlayerInformations!.Select(static player => player!._inputdevice!.Slot)
        );
    }

    /// <summary>Players take turns, and each player must get their own seat back. A gamepad that is turned on again counts as a new device.</summary>
    [Fact]
    public void ReturningPlayersGetTheirSeatsBack()
    {
        InputDevice[] pads = [.. Enumerable.Range(1, 4).Select(Plug)];
        var data = new MainMenuData();
        data.AssignPlayers(pads);
        MainMenuData.PlayerInformationsContainer?[] players = data.PlayerInformations!;
        Play(0, 2, 3);
        Play(0, 1);
        Play(2, 3);
        Play(1, 2, 3);
        // One player returns with a new battery while another one leaves a gamepad behind.
        pads[1].IsAttached = false;
        Play(0, 3);
        pads[1] = Plug(2);
        Play(1, 3);
        // One player has picked up the gamepad that a friend left behind.
        pads[3].IsAttached = false;
        pads[0].JoystickId = pads[3].JoystickId;
        pads[3] = pads[0];
        pads[0] = Plug(1);
        Play(1, 3);
        Play(1, 2);
        Play(2, 3);
        Play(0, 1, 2, 3);

        void Play(params int[] who)
        {
            data.AssignPlayers([.. who.Select(player => pads[player]).OrderBy(static pad => pad.JoystickId)]);
            Assert.Equal(who.Select(player => players[player]), data.PlayerInformations);
        }

        static InputDevice Plug(int number) => new() { JoystickId = number, IsAttached = true };
    }

    /// <summary>
    /// A player takes the keyboard because their gamepad's battery is empty. The keyboard's owner, who sits out at that time, must get it back later.
    /// </summary>
    [Fact]
    public void BorrowedKeyboardReturnsToItsOwner()
    {
        KeyboardInputDevice keys = new() { IsAttached = true };
        keys.Initialize(null, EngineInputDeviceManager.KeyboardId);
        InputDevice pad = new() { JoystickId = 1, IsAttached = true };
        InputDevice empty = new() { JoystickId = 2, IsAttached = true };
        InputDevice charged = new() { JoystickId = 2, IsAttached = true };
        var data = new MainMenuData();
        data.AssignPlayers([pad, empty, keys]);
        MainMenuData.PlayerInformationsContainer?[] players = data.PlayerInformations!;
        data.AssignPlayers([pad, empty]);
        empty.IsAttached = false;
        keys.JoystickId = empty.JoystickId;
        data.UpdateDevices([pad, keys]);
        // Joining gives the keyboard its own number again.
        keys.JoystickId = keys.Slot;
        data.AssignPlayers([pad, keys]);
        Assert.Equal([players[0], players[1]], data.PlayerInformations);
        data.AssignPlayers([pad, charged, keys]);
        Assert.Equal(players, data.PlayerInformations);
        Assert.Equal([1, 2, keys.Slot], players.Select(static player => player!._inputdevice!.JoystickId));
    }

    /// <summary>
    /// The first player continues with the keyboard. Later, the second player's gamepad gets the number of the first player's gamepad. Both players
    /// must keep their seats.
    /// </summary>
    [Fact]
    public void PlayerKeepsTheSeatAfterSwitchingToTheKeyboard()
    {
        DerbyMode race = BeginWithTwoPads();
        InputDriver.Unplug(Pad);
        AwaitQuestion(LostInRace);
        PressKey(Key.Return);
        race.FinishRace(FinishState.RaceComplete);
        InputDriver.Unplug(OtherPad);
        StepFrames(5);
        race.OnLocalMultiplayerContinue();
        AnswerDialog(LostInMenu);
        Await(static () => Menu.CurrentPanel is MainMenuMainPanel, "the main panel");
        InputDriver.PlugIn(OtherPad);
        StepFrames(5);
        SitDown(static _ => true);
        Assert.Equal(
            [EngineInputDeviceManager.KeyboardId, Pad],
            Common.MainMenu.MainMenu.Current!.MainMenuData!.PlayerInformations!.Select(static player => player!._inputdevice!.Slot)
        );
    }

    [Fact]
    public void CarSelectorShowsOnlyCarsAllowedInTheEvent()
    {
        JoinWithPads(Pad);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
        UIVehicleSelector row = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors[0].VehicleSelector;
        List<QuorVehicleProfile> cars = [.. row.DisplayedVehicles];
        QuorVehicleProfile wish = cars[3];
        Assert.Equal(cars.Count, Show(new ChampionshipSolo()));
        Assert.Same(wish, row.SelectedProfile);
        Assert.Equal(1, Show(new ChampionshipSolo { _vehicleDescriptions = [wish.ModelDescUniqueID] }));
        Assert.Equal(
            cars.Count(car => car.DescUniqueID == wish.DescUniqueID),
            Show(new ChampionshipSolo { _vehicleDescriptions = [wish.DescUniqueID] })
        );
        Assert.Equal(0, Show(MakeClass(Class.D)));
        Assert.Null(row.SelectedProfile);
        Assert.Equal(cars.Count, Show(MakeClass(Class.A)));

        int Show(Event race)
        {
            row.Display(
                null,
                [.. cars],
                RoadType.Normal,
                wish,
                useDefaultSelectedModelInstead: false,
                UIVehicleSelectorFilter.FromMapEvent(race),
                false,
                false
            );
            StepFrames(2);
            return row.DisplayedVehicles.Count;
        }

        static Event MakeClass(Class of)
        {
            var race = new ChampionshipSolo();
            race._vehicleClasses.AddByte(of);
            return race;
        }
    }

    /// <summary>Unplugs the gamepad, lets all players wait, and plugs it in again.</summary>
    private static void ReplugGamepad(Action? meanwhile = null)
    {
        InputDriver.Unplug(Pad);
        AwaitQuestion(LostInRace);
        StepFrames(60);
        Assert.Equal(1f, Scenes.FindComponent<UIMessageBoard>()!.Alpha);
        meanwhile?.Invoke();
        InputDriver.PlugIn(Pad);
        PressPad(Pad);
        Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "the end of the question");
    }

    /// <summary>Lets all players join, including the one with the keyboard, and continues.</summary>
    private void JoinWithPads(params int[] pads)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        foreach (int pad in pads)
            InputDriver.PlugIn(pad);
        Menu.Open();
        StepFrames(5);
        Join(pads);
    }

    private static void Join(params int[] pads)
    {
        GetPanel<MainMenuMainPanel>().OnLocalMultiplayerButtonPressed();
        StepFrames(5);
        MainMenuPlayersPanel panel = GetPanel<MainMenuPlayersPanel>();
        // The player who opened the panel has joined already.
        if (!panel.GetComponentsInChildren<PlayersDeviceItem>().Single(static item => item.Device is KeyboardInputDevice).HasJoined)
            PressKey(Key.Return);
        foreach (int pad in pads)
            if (panel.GetComponentsInChildren<PlayersDeviceItem>().Count(static item => item.HasJoined) <= pads.Length)
                PressPad(pad);
        PressPad(pads[0]);
    }

    private static void SitDown(Func<InputDevice, bool> plays)
    {
        GetPanel<MainMenuMainPanel>().OnLocalMultiplayerButtonPressed();
        StepFrames(5);
        foreach (PlayersDeviceItem item in Menu.GetComponentsInChildren<PlayersDeviceItem>())
            item.Join(plays(item.Device!));
        GetPanel<MainMenuPlayersPanel>().Continue();
    }

    private static void ChooseCars()
    {
        IReadOnlyList<UIMultiDeviceVehicleSelectorItem> cars = GetPanel<MainMenuSelectCarPanel>().VehicleSelectors;
        Await(() => cars.All(static selector => selector.PlayerInformations?._vehicleProfile is not null), "the cars");
        foreach (UIMultiDeviceVehicleSelectorItem car in cars.ToArray())
            car.OnValidatePressed();
    }

    private static void AwaitQuestion(string name) => Await(() => ConfirmDialogManager.Instance.TopMessage?.DialogUID == name, name);

    private static void AssertNoQuestion(int pad)
    {
        InputDriver.Unplug(pad);
        StepFrames(30);
        Assert.True(InputManager.LostPlayer >= 0);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
    }

    /// <summary>Waits until the race continues, and checks that the gamepad controls the player's car.</summary>
    private void AssertDrives(Racer player, int pad)
    {
        Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "the end of the question");
        StepFrames(30);
        if (Manager.IsPaused())
            PressPad(pad);
        Await(() => !Manager.IsPaused(), "the end of the pause");
        foreach (float pedal in new[] { 1f, 0f })
        {
            InputDriver.Push(pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, pedal);
            StepFrames(3);
            Assert.Equal(pedal, player.TouchController!.EnginePedalPosition);
        }
    }

    private DerbyMode BeginWithTwoPads()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(Pad);
        InputDriver.PlugIn(OtherPad);
        Menu.Open();
        StepFrames(5);
        SitDown(static device => device.Slot is Pad or OtherPad);
        return BeginChampionship();
    }

    /// <summary>Starts the first championship on offer with the players who have joined.</summary>
    private DerbyMode BeginChampionship()
    {
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        ChooseCars();
        GetPanel<MainMenuSelectRacePanel>()._championshipPanel.CurrentItem!.OnItemPressed();
        StepFrames(5);
        GetPanel<MainMenuSelectRaceSettingsPanel>().OnStartRaceButtonPressed();
        return AwaitRace();
    }

    private DerbyMode AwaitRace()
    {
        AwaitMode(DunvikGameModes.Derby);
        var race = (DerbyMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        return race;
    }
}
