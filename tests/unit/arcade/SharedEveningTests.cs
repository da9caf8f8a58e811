using MessageBoard;
using SDL;
using Vehicle;
using Zorvik.Brenik.UI;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.Tests.Game;
using static GameManager;
using static Zorvik.Tests.Arcade.SharedMenu;

namespace Zorvik.Tests.Arcade;

/// <summary>
/// Plays whole championships on one screen. At random, gamepads turn off, and players change devices or take a break. KIVO_LUCK sets the seed.
/// </summary>
public sealed class SharedEveningTests : ShippedGameTest
{
    private const int Keys = -1;
    private const int Nothing = 0;
    private const int MaxPads = 7;

    private sealed class Person
    {
        /// <summary>A gamepad's number, <see cref="Keys"/> or <see cref="Nothing"/>.</summary>
        public int HeldDevice;
        public int Car;
        public int Points;
        public bool HasFinished;

        /// <summary>Whether the player chose the keyboard. Otherwise it only replaces their gamepad.</summary>
        public bool ChoseKeys;

        /// <summary>Whether the player holds a new gamepad that the game hasn't assigned to them yet.</summary>
        public bool IsNew;
    }

    /// <summary>All players, by seat, including those who sit out for a while.</summary>
    private readonly List<Person> _people = [];

    /// <summary>The current players, also by seat.</summary>
    private readonly List<Person> _players = [];
    private readonly HashSet<int> _plugged = [];
    private readonly Random _random;

    public SharedEveningTests() => _random = new Random(SharedRandom.Range(0, int.MaxValue));

    [Fact]
    public void PlayersKeepSeatsAndPointsInChampionships()
    {
        int players = _random.Next(UIMainMenu.NbMinPlayers, UIMainMenu.NbMaxPlayers + 1);
        WriteLine($"{players} play");
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        for (int i = 0; i < players; i++)
        {
            _people.Add(new Person());
            Take(_people[i], i + 1);
        }
        _players.AddRange(_people);
        Menu.Open();
        StepFrames(5);
        Join(_players);
        Disturb("the cars");
        foreach ((Person person, UIMultiDeviceVehicleSelectorItem row) in _players.Zip(GetPanel<MainMenuSelectCarPanel>().VehicleSelectors))
            person.Car = row.VehicleSelector.SelectedProfile!.ModelDescUniqueID;
        ChooseCars();
        Disturb("the championships");
        GetPanel<MainMenuSelectRacePanel>()._championshipPanel.CurrentItem!.OnItemPressed();
        Disturb("the settings");
        GetPanel<MainMenuSelectRaceSettingsPanel>()._aiDifficulty.CurrentIndex = 1;
        GetPanel<MainMenuSelectRaceSettingsPanel>().OnStartRaceButtonPressed();
        int races = 0;
        int left = 0;
        while (true)
        {
            bool isLeft = races > 0 && left < 2 && !_people.Exists(static person => person.IsNew) && RollOneIn(4);
            Race(isLeft);
            if (isLeft)
                left++;
            else
                races++;
            MainMenuData data = Common.MainMenu.MainMenu.Current!.MainMenuData!;
            Assert.Equal(races, data.ChampionshipRacesDone);
            Assert.Equal(_people.Select(static person => person.Points), _people.Select((_, seat) => data.GetRanking(seat)!._points));
            Assert.Equal(
                _players.Select(static (_, i) => $"Player {i + 1}"),
                _players.Select(person => data.GetRanking(SeatOf(person))!._nickname)
            );
            if (data.IsChampionshipOver)
                break;
            if (isLeft || RollOneIn(2))
                DoSomethingElse();
            else
                Disturb("the menu");
            ChampionshipSelectRacePanel championships = GetPanel<MainMenuSelectRacePanel>()._championshipPanel;
            Assert.True(championships._nextRace.SceneObject.ActiveSelf, "the championship can't go on");
            championships.OnNextRacePressed();
        }
        GetPanel<ChampionshipPodiumPanel>();
    }

    private void Race(bool isLeft)
    {
        foreach (Person person in _players)
            person.HasFinished = false;
        StepFrames(_random.Next(200));
        DerbyMode race = AwaitDisturbedStart();
        Racer[] cars = [.. race.RetrieveRacers(ActorType.RacePlayer)];
        Assert.Equal(
            _players.Select((person, i) => (SeatOf(person), person.Car, $"Player {i + 1}")),
            cars.Select(static car => (car.Actor!.Profile!.UniqueID, car.Actor.Profile.ModelDescUniqueID, car.Actor.Nickname))
        );
        for (int i = 0; i < 4; i++)
        {
            AssertEachDrivesHisOwn(cars);
            if (i == 2)
            {
                int first = _random.Next(cars.Length);
                WriteLine($"{first + 1} has finished");
                _players[first].HasFinished = true;
                cars[first].TouchController!.ShutEngineDown(true, 1f);
            }
            Disturb("the race");
        }
        if (isLeft)
        {
            WriteLine("they leave the race");
            race.OnGoToMainMenu();
        }
        else
            Finish(race);
        ReturnToMenu();
    }

    /// <summary>Waits for the start, while players lose their gamepads and pick up others.</summary>
    private DerbyMode AwaitDisturbedStart()
    {
        DropGamepads("the way to the race");
        Await(() => Manager.CurrentGameMode is DerbyMode { CurrentState: IGameMode.State.Active }, "the race");
        var race = (DerbyMode)Manager.CurrentGameMode!;
        Await(
            () =>
            {
                if (RollOneIn(200))
                    DropGamepads("the start");
                if (ConfirmDialogManager.Instance.HaveCurrentMessage)
                    PickUpDevices();
                else if (Manager.IsPaused())
                    ResumeGame();
                return race.IsRaceStarted;
            },
            "the start"
        );
        PickUpDevices();
        return race;
    }

    /// <summary>Ends the race, and adds each player's points. The game doesn't ask for missing devices during the results.</summary>
    private void Finish(DerbyMode race)
    {
        race.IsFinished = true;
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        StepFrames(30);
        foreach (Person person in _players)
        {
            int rank = race.SharedScreenData!.GetRanking(SeatOf(person))!._previousRaceRanking;
            person.Points += MainMenuData.ChampionshipRanking.ComputePointsFromPosition(rank);
        }
        DropGamepads("the results");
        StepFrames(10);
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        if (RollOneIn(2))
            PickUpDevices();
        race.OnLocalMultiplayerContinue();
    }

    private void ReturnToMenu()
    {
        Await(
            () => Manager.CurrentGameModeType == DunvikGameModes.MainMenu && !Transitions.TransitionManager.Instance.IsInTransition,
            "the menu"
        );
        StepFrames(10);
        // On the podium and in the first panel, the game doesn't ask for missing devices.
        if (Menu.CurrentPanel is MainMenuSelectRacePanel)
            PickUpDevices();
        foreach (Person person in _players.FindAll(static person => person.HeldDevice == Nothing))
        {
            Take(person, FindPad());
            person.IsNew = true;
        }
        AwaitMode(DunvikGameModes.MainMenu);
    }

    private void DoSomethingElse()
    {
        Menu.PopMenuPanelToInitialPanel();
        StepFrames(5);
        if (RollOneIn(2))
        {
            WriteLine("somebody races alone");
            Menu.OnMainBackPressed();
            StepFrames(10);
            BeginSingleRace("Larkmoor", SegmentType.RaceStart).OnGoToMainMenu();
            AwaitMode(DunvikGameModes.MainMenu);
            Menu.Open();
            StepFrames(5);
        }
        else if (_people.Count < UIMainMenu.NbMaxPlayers && ArePlayersDistinct())
        {
            WriteLine("a guest comes and goes");
            var guest = new Person();
            Take(guest, FindPad());
            Join([.. _people, guest]);
            foreach (UIMultiDeviceVehicleSelectorItem row in GetPanel<MainMenuSelectCarPanel>().VehicleSelectors.ToArray())
                row.OnValidatePressed();
            Assert.False(GetPanel<MainMenuSelectRacePanel>()._championshipPanel._nextRace.SceneObject.ActiveSelf);
            Menu.PopMenuPanelToInitialPanel();
            StepFrames(5);
        }
        for (int turns = _random.Next(4); turns >= 0; turns--)
        {
            ChooseWhoPlays();
            Join(_players);
            Disturb("the cars");
            ChooseCars();
            StepFrames(5);
            if (turns == 0)
                break;
            Menu.PopMenuPanelToInitialPanel();
            StepFrames(5);
        }
    }

    private void ChooseWhoPlays()
    {
        if (ArePlayersDistinct())
        {
            Person changer = _people[_random.Next(_people.Count)];
            Take(changer, FindPad());
            changer.IsNew = true;
        }
        _players.Clear();
        _players.AddRange(_people);
        while (_players.Count > UIMainMenu.NbMinPlayers && !RollOneIn(3))
        {
            Person idler = _players[_random.Next(_players.Count)];
            // This player has lost their gamepad and uses the keyboard instead. If they sat out, the game could take another player's new gamepad for
            // theirs.
            if (idler is { HeldDevice: Keys, ChoseKeys: false })
                break;
            WriteLine($"{SeatOf(idler) + 1} sits out");
            _players.Remove(idler);
        }
    }

    private int SeatOf(Person person) => _people.IndexOf(person);

    /// <summary>
    /// Returns whether each player holds the gamepad that the game has assigned to them. If not, the game could mix up the players when they join
    /// again.
    /// </summary>
    private bool ArePlayersDistinct() => _people.TrueForAll(static person => person is { HeldDevice: not Keys, IsNew: false });

    private void Join(List<Person> people)
    {
        GetPanel<MainMenuMainPanel>().OnLocalMultiplayerButtonPressed();
        StepFrames(5);
        // The player who opened the panel has joined already. Undo this, so that each player joins with one press.
        foreach (PlayersDeviceItem item in GetPanel<MainMenuPlayersPanel>().GetComponentsInChildren<PlayersDeviceItem>())
            item.Join(false);
        foreach (Person person in people)
        {
            Press(person.HeldDevice);
            person.ChoseKeys = person.HeldDevice == Keys;
            person.IsNew = false;
        }
        Press(people[0].HeldDevice);
        WriteLine($"joined: {string.Join(", ", people.Select(static person => person.HeldDevice))}");
        Assert.Equal(people.Count, Menu.PlayerCount);
        GetPanel<MainMenuLocalMultiplayerPanel>().OnChampionshipButtonPressed();
        StepFrames(5);
    }

    private void ChooseCars()
    {
        UIMultiDeviceVehicleSelectorItem[] rows = [.. GetPanel<MainMenuSelectCarPanel>().VehicleSelectors];
        Assert.Equal(
            _players.Select(static person => person.Car),
            rows.Select(static row => row.VehicleSelector.SelectedProfile!.ModelDescUniqueID)
        );
        foreach (UIMultiDeviceVehicleSelectorItem row in rows)
            row.OnValidatePressed();
    }

    private void AssertEachDrivesHisOwn(Racer[] cars)
    {
        ResumeGame();
        foreach (Person driver in _players.Where(static person => !person.HasFinished && person.HeldDevice != Nothing))
        {
            foreach (float pedal in new[] { 1f, 0f })
            {
                if (driver.HeldDevice != Keys)
                    InputDriver.Push(driver.HeldDevice, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, pedal);
                else if (pedal > 0f)
                    InputDriver.Press(Key.W);
                else
                    InputDriver.Release(Key.W);
                StepFrames(3);
                Assert.Equal(
                    _players.Select(person => person == driver ? pedal : 0f),
                    cars.Select(static car => car.TouchController!.EnginePedalPosition)
                );
            }
        }
    }

    /// <summary>Resumes the game if it is still paused after the dialog about a missing device.</summary>
    private void ResumeGame()
    {
        if (!Manager.IsPaused())
            return;
        StepFrames(30);
        if (Manager.IsPaused())
            Press(_players.Find(static person => person.HeldDevice != Nothing)!.HeldDevice);
        Await(() => !Manager.IsPaused(), "the end of the pause");
    }

    private void Disturb(string where)
    {
        StepFrames(_random.Next(40));
        DropGamepads(where);
        if (InputManager.LostPlayer >= 0 && RollOneIn(2))
            PressWhileWaiting();
        StepFrames(_random.Next(60));
        PickUpDevices();
    }

    private void DropGamepads(string where)
    {
        foreach (Person person in _players)
        {
            if (person.HeldDevice <= 0 || !RollOneIn(3))
                continue;
            WriteLine($"{SeatOf(person) + 1} loses {person.HeldDevice} in {where}");
            Drop(person);
        }
        StepFrames(2);
    }

    /// <summary>Lets a player press buttons while a dialog asks for another player's device. This must not answer the dialog.</summary>
    private void PressWhileWaiting()
    {
        IGameMode? mode = Manager.CurrentGameMode;
        int lost = InputManager.LostPlayer;
        for (int i = 0; i < 10 && _players.Find(static person => person.HeldDevice != Nothing) is { HeldDevice: var hand }; i++)
        {
            if (hand == Keys)
                PressKey(i % 2 == 0 ? Key.RightArrow : Key.Space);
            else
                PressPad(hand, i % 2 == 0 ? SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT : SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        }
        Assert.Equal((mode, lost), (Manager.CurrentGameMode, InputManager.LostPlayer));
    }

    /// <summary>
    /// Gives a device to each player for whom the game is waiting. A player who replaced a lost gamepad with the keyboard may also get a gamepad.
    /// </summary>
    private void PickUpDevices()
    {
        while (InputManager.LostPlayer is var lost and >= 0)
        {
            Person person = _players[lost];
            Assert.True(
                person.HeldDevice == Nothing && (!person.HasFinished || Manager.CurrentGameMode is not IRaceMode { IsFinished: false }),
                $"{lost + 1} is asked"
            );
            if (RollOneIn(4) && !_people.Exists(static other => other.HeldDevice == Keys))
            {
                person.HeldDevice = Keys;
                person.ChoseKeys = false;
            }
            else
                Take(person, FindPad());
            Press(person.HeldDevice);
            WriteLine($"{lost + 1} takes {person.HeldDevice}");
            Assert.NotEqual(lost, InputManager.LostPlayer);
        }
        if (_players.Find(static person => person is { HeldDevice: Keys, ChoseKeys: false }) is { } typist && RollOneIn(2))
        {
            // While this player drives, a gamepad can't replace the keyboard, so pause first.
            if (Manager.CurrentGameMode is IRaceMode { Sequencer.CurrentSequence: IIntroSequence or IRunSequence } && !Manager.IsPaused())
                Manager.PauseGame();
            Take(typist, FindPad());
            Press(typist.HeldDevice);
            WriteLine($"{SeatOf(typist) + 1} goes over to {typist.HeldDevice}");
        }
        Await(static () => !ConfirmDialogManager.Instance.HaveCurrentMessage, "the end of the question");
    }

    private void Take(Person person, int pad)
    {
        Drop(person);
        person.HeldDevice = pad;
        if (_plugged.Add(pad))
            InputDriver.PlugIn(pad);
        StepFrames(2);
    }

    private void Drop(Person person)
    {
        if (_plugged.Remove(person.HeldDevice))
            InputDriver.Unplug(person.HeldDevice);
        person.HeldDevice = Nothing;
    }

    private int FindPad()
    {
        int[] free = [.. Enumerable.Range(1, MaxPads).Where(pad => !_people.Exists(person => person.HeldDevice == pad))];
        return free[_random.Next(free.Length)];
    }

    private bool RollOneIn(int oneIn) => _random.Next(oneIn) == 0;

    private static void Press(int hand)
    {
        if (hand == Keys)
            PressKey(Key.Return);
        else
            PressPad(hand);
    }

    private static void WriteLine(string what) => TestContext.Current.TestOutputHelper?.WriteLine(what);
}
