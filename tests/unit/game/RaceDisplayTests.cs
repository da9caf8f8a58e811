using Database;
using RaceData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Race;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The display of a race with few rivals and odd names, through pauses and restarts.</summary>
public sealed class RaceDisplayTests : ShippedGameTest
{
    private const string NameOfTags = "<size=400><b>";
    private const string UnknownCountry = "Q9";

    private readonly List<string> _warnings = [];
    private SingleRaceMode _race = null!;
    private UIKivoHUD _display = null!;

    [Fact]
    public void RaceDisplayStaysCorrectAfterPausesAndRestarts()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!;
        foreach (KivoPilot pilot in catalog.GetKivoSeasonData(KivoPlayerInfoManager.GetSeasonYear())!.Pilots.Values)
        {
            pilot._name = NameOfTags;
            pilot._shortName = "";
            pilot._countryCode = UnknownCountry;
        }
        Log.Written += RecordWarning;
        Begin(opponents: 3);
        LetTheClutchGo();
        PauseEachMessage();
        OpenTheWing();
        RestartTenTimes();
        HoldTheClutchForEver();
        Assert.Equal(2, _display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>().Length);
        Assert.Equal(
            ["\u2039si", "PLA"],
            _display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>().Select(static row => row._tagText!.Text).Order()
        );
        _race.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Begin(opponents: 0);
        Await(() => _race.IsRaceStarted, "the start");
        StepFrames(60);
        UIPositionPanelItem own = Assert.Single(_display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>());
        Assert.StartsWith("00:0", own._chronoText!.Text);
        // The car is still behind the line, where the first sector begins.
        UIKivoSectorPanelItem sector = _display.SectorPanel._sectors[0];
        Assert.Equal("-", sector._playerChronoText.Text);
        ShiftByHand();
        Assert.True(sector.PlayerChrono > 0f && sector.PlayerChrono < _race.MainRacer!.Progression!.EffectiveTotalTimeInSeconds - 1f);
        Log.Written -= RecordWarning;
        Assert.True(_warnings.Count(static line => line.Contains(UnknownCountry)) <= 1);
        // There is at most one warning for each of the three rivals.
        Assert.InRange(_warnings.Count(static line => line.Contains("short name")), 1, 3);
    }

    /// <summary>Releases the clutch before the start. Two seconds early is too early, half a second is allowed.</summary>
    private void LetTheClutchGo()
    {
        UIKivoSpecialCommand command = _display.SpecialCommand!;
        var countdown = (IIntroSequence)_race.Sequencer!.CurrentSequence!;
        InputDriver.Press(Key.F);
        StepFrames(3);
        Assert.False(command.IsClutchEngaged || command._clutchWarningText!.ActiveSelf);
        Await(() => countdown.CurrentCountDownValue < 2f, "two seconds before the start");
        InputDriver.Release(Key.F);
        StepFrames(3);
        Assert.True(command.IsClutchEngaged && command._clutchWarningText!.ActiveSelf && command._clutchSceneObject!.ActiveSelf);

        float left = countdown.CurrentCountDownValue;
        string lit = ReadLights();
        Assert.Equal(lit, $"{CountLamps()}");
        Pause(() => { });
        Assert.InRange(countdown.CurrentCountDownValue, left - 0.1f, left);
        Assert.Equal(lit, ReadLights());

        InputDriver.Press(Key.F);
        InputDriver.Press(Key.W);
        Await(() => countdown.CurrentCountDownValue < 0.5f, "half a second before the start");
        InputDriver.Release(Key.F);
        Assert.Equal(5, CountLamps());
        Await(() => _race.IsRaceStarted, "the start");
        StepFrames(60);
        Assert.Equal(0, CountLamps());
        Assert.False(command._clutchSceneObject.ActiveSelf);
        Assert.True(_race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 5f);
        InputDriver.Release(Key.W);
    }

    /// <summary>Opens the wing, and checks that braking closes it, but not immediately.</summary>
    private void OpenTheWing()
    {
        UIKivoSpecialCommand command = _display.SpecialCommand!;
        int closed = 0;
        command.DisengageDRSEvent += () => closed++;
        command.ShowAvailableDRS();
        InputDriver.Press(Key.F);
        StepFrames(3);
        InputDriver.Release(Key.F);
        InputDriver.Press(Key.S);
        StepFrames(75);
        Assert.True(command.IsDRSEngaged);
        StepFrames(30);
        Assert.False(command.IsDRSEngaged);
        Assert.Equal(1, closed);
        Assert.False(command.TryDisengageDRS());
        InputDriver.Release(Key.S);
    }

    private void HoldTheClutchForEver()
    {
        InputDriver.Press(Key.F);
        InputDriver.Press(Key.W);
        Await(() => _race.IsRaceStarted, "the start");
        StepFrames(180);
        Assert.True(_race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 5f);
        InputDriver.Release(Key.F);
        InputDriver.Release(Key.W);
    }

    /// <summary>Pauses soon after the start, with the lights and every kind of message on the screen.</summary>
    private void PauseEachMessage()
    {
        var messages = Find<HUDMessagesManager>();
        var praise = Find<UIRaceStartMessages>();
        UIWrongWay warning = Find<UIWrongWay>();
        messages.DisplayCollisionPenaltyMessage();
        praise.ShowPerfect();
        warning.OnWrongWay(true);
        Find<UIEnginePenalty>().StartEnginePenalty();
        StepFrames(40);
        string before = Describe();
        Assert.Equal("6 1 True True True", before);
        Pause(() => Assert.False(_display.IsEnabled()));
        Assert.Equal(before, Describe());
        StepFrames(60 * 4);
        Assert.Equal("- 0 False True True", Describe());
        warning.OnWrongWay(false);
        Find<UIEnginePenalty>().StopEnginePenalty();
        StepFrames(2);
        Assert.Equal("- 0 False False False", Describe());

        string Describe() =>
            $"{ReadLights()} {messages.GetComponentsInChildren<HUDMessageItem>().Length} {praise._perfect.SceneObject.ActiveInHierarchy} "
            + $"{warning._wrongWayVisuals[0].ActiveInHierarchy} {Find<UIEnginePenalty>()._enginePenaltyVisuals[0].ActiveInHierarchy}";
    }

    /// <summary>Restarts the race ten times, and checks that nothing accumulates.</summary>
    private void RestartTenTimes()
    {
        const int WarmUp = 3;
        (int Names, int Followers, int Objects) first = default;
        long memory = 0;
        for (int i = 0; i < 10; i++)
        {
            _race.OnRetry();
            Await(() => !_race.IsRaceStarted && _race.Sequencer!.CurrentSequence is IIntroSequence, "the grid");
            StepFrames(5);
            (int, int, int) now = (Count<NicknameAR>(), Count<KivoFollowerAR>(), Count<Transform>());
            if (i == WarmUp)
            {
                first = now;
                memory = GC.GetTotalMemory(forceFullCollection: true);
            }
            if (i > WarmUp)
                Assert.Equal(first, now);
        }
        // Each of the three rivals has a name label. A single component marks all cars behind the player.
        Assert.Equal(3, Scenes.FindComponents<NicknameAR>().Count);
        Assert.Single(Scenes.FindComponents<KivoFollowerAR>());
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 300_000);

        static int Count<T>()
            where T : class => Scenes.FindComponents<T>(includeInactive: true).Count;
    }

    /// <summary>Checks that a car with manual gears starts in first gear and only needs the throttle to drive off.</summary>
    private void ShiftByHand()
    {
        Dynamics car = _race.MainRacer!.Actor!.Dynamics;
        Retry();
        Assert.Equal((GearBoxType.Automatic, GearBoxRatio.Neutral), (car.GearBox.Type, car.GearBox.RatioId));
        InputDriver.Tap(Key.G);
        StepFrames(3);
        Assert.Equal(GearBoxType.SemiAutomatic, car.GearBox.Type);
        Assert.Equal(GearBoxRatio.First, car.GearBox.RatioId);
        Retry();
        Assert.Equal(GearBoxType.SemiAutomatic, car.GearBox.Type);
        Assert.Equal(GearBoxRatio.First, car.GearBox.RatioId);
        Await(() => _race.IsRaceStarted, "the start");
        DriveOff();
        for (int i = 0; i < 2; i++)
        {
            InputDriver.Tap(Key.E);
            StepFrames(2);
        }
        StepFrames(30);
        Assert.Equal(GearBoxRatio.Third, car.GearBox.RatioId);
        InputDriver.Tap(Key.R);
        Await(() => car.LongitudinalVelocity < 0.1f, "the rescue");
        DriveOff();
        InputDriver.Tap(Key.G);
        StepFrames(3);

        void Retry()
        {
            _race.OnRetry();
            Await(() => !_race.IsRaceStarted && _race.Sequencer!.CurrentSequence is IIntroSequence, "the grid");
            StepFrames(5);
        }

        void DriveOff()
        {
            InputDriver.Press(Key.W);
            StepFrames(150);
            InputDriver.Release(Key.W);
            Assert.True(
                car.GearBox.RatioId == GearBoxRatio.First && car.LongitudinalVelocity > 8f,
                $"{car.GearBox.RatioId} at {car.LongitudinalVelocity} m/s"
            );
        }
    }

    private void Begin(int opponents)
    {
        KivoRace race = FindSingleRace("Larkmoor");
        race._SetOpponentCount(opponents);
        Manager.PushGameMode(
            DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack("Larkmoor")!.LevelName,
            DunvikGameModes.Single,
            new RaceModeData(null, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile()))
        );
        AwaitMode(DunvikGameModes.Single);
        _race = (SingleRaceMode)Manager.CurrentGameMode!;
        Assert.Equal(opponents + 1, _race.RacersCount);
        // There is no cinematic for a single car.
        if (opponents > 0)
        {
            Await(
                () => ((ICinematicIntroSequence)_race.GetSequence(RaceModeSequence.CinematicIntro)!).SkipButton is not null,
                "the button that skips the film"
            );
            StepFrames(60);
            InputDriver.Tap(Key.Escape);
        }
        Await(() => _race.Sequencer!.CurrentSequence is IIntroSequence, "the countdown");
        StepFrames(3);
        _display = (UIKivoHUD)_race.MainRacer!.View!.RaceHud!.SpecializedHud!;
    }

    private void Pause(Action look)
    {
        Manager.PauseGame();
        StepFrames(60 * 4);
        look();
        Manager.ResumeGame();
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(2);
    }

    private T Find<T>()
        where T : Component => _display.GetComponentInChildren<T>(includeInactive: true)!;

    private string ReadLights()
    {
        CanvasGroup[] lights = Find<UIRaceLights>()._imageSequence;
        int lit = Array.FindIndex(lights, static image => image.SceneObject.ActiveInHierarchy);
        return lit < 0 ? "-" : $"{lit}";
    }

    /// <summary>Counts the lit lamps above the start line.</summary>
    private static int CountLamps() =>
        Scenes
            .FindComponents<MeshRenderer>()
            .Count(static renderer => renderer.IsActiveAndEnabled && renderer.SharedMaterial?.Name == "Start lights");

    private void RecordWarning(string message, string stackTrace, LogLevel level)
    {
        lock (_warnings)
            _warnings.Add(message);
    }
}
