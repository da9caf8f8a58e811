using System.Text.Json;
using Database;
using Map;
using MessageBoard;
using Network;
using QuorProfile;
using SDL;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.UI;
using Zorvik.Common.Player;
using Zorvik.DownloadableData;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI.DownloadableData;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Tests.Game;
using Zorvik.TrackCommon;
using Zorvik.UI;
using Zorvik.UI.DownloadableData;
using static GameManager;
using MapRace = Zorvik.Brenik.Catalogs.Race;
using SharedMenu = Zorvik.Brenik.UI.UIMainMenu;

namespace Zorvik.Tests.Content;

/// <summary>Tests the complete game with circuits that don't ship with it and haven't been downloaded yet.</summary>
public sealed class LaterCircuitTests : ShippedGameTest
{
    private const string PrefetchedCircuit = "HollowSound";
    private const string OnDemandCircuit = "Skarfjall";

    protected override bool HasAllCircuits => false;

    /// <summary>A race of the world map on the on-demand circuit.</summary>
    private const int FarRace = SeriesIds.MapPackRaces + 6;

    private bool _isAlwaysOnDemand;

    protected override GameRules Rules
    {
        get
        {
            GameRules rules = base.Rules;
            if (!_isAlwaysOnDemand)
                return rules;
            CareerRules career = rules.GetAreaRules<CareerRules>();
            return rules with
            {
                Areas = new(rules.Areas)
                {
                    [nameof(CareerRules)] = JsonSerializer.SerializeToElement(
                        career with
                        {
                            Daily = career.Daily with { Races = [FarRace] },
                        }
                    ),
                },
            };
        }
    }

    private static UIDownloadableDataMenu? Page => Scenes.FindComponent<UIDownloadableDataMenu>();

    private static bool IsHere(string level) =>
        KivoDownloadableDataProgressionManager
            .ComputeTracksUIDAvailableInLocal()
            .Contains(DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack(level)!.UniqueID);

    private static void Race(string circuit) =>
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(
            FindSingleRace(circuit).UniqueID,
            SegmentType.RaceStart,
            1,
            GameDifficulty.Easy
        );

    private static void AwaitQuestion() =>
        Await(static () => Page is { CurrentStatus: UIDownloadableDataMenu.Status.Question }, "the question");

    [Fact]
    public void OnDemandCircuitIsDownloadedOnlyAfterThePlayerAgrees()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        Assert.Equal((true, false), (IsHere("Larkmoor"), IsHere(OnDemandCircuit)));
        // The banner may appear after the download has ended. Its text must still contain the circuit's name.
        for (int frame = 0; frame < 120; frame++)
        {
            StepFrames(1);
            if (Scenes.FindComponent<KivoUIDownloadableDataBackgroundMenu>() is { } banner)
                Assert.DoesNotContain("%%", banner._localizedRaceNameText.Label!.Text);
        }

        // If the player presses twice, the question appears once.
        Race(OnDemandCircuit);
        Race(OnDemandCircuit);
        AwaitQuestion();
        Assert.Contains(OnDemandCircuit, Page!.QuestionLocalizedText!.Label!.Text);
        Page.OnButtonClosePressed();
        Await(static () => Page is null, "the menu");
        StepFrames(30);
        Assert.Equal(DunvikGameModes.MainMenu, Manager.CurrentGameModeType);
        Assert.False(IsHere(OnDemandCircuit));

        Race(OnDemandCircuit);
        AwaitQuestion();
        Page.OnButtonDownloadPressed();
        AwaitMode(DunvikGameModes.Single);
        Assert.Equal(OnDemandCircuit, CurrentTrack.SceneObject!.Scene.Name);
        Assert.True(IsHere(OnDemandCircuit));

        // Once downloaded, the circuit starts without a question.
        Manager.PushGameMode(SceneNames.MainMenu, DunvikGameModes.MainMenu, null);
        AwaitMode(DunvikGameModes.MainMenu);
        Race(OnDemandCircuit);
        Assert.Null(Page);
        AwaitMode(DunvikGameModes.Single);
    }

    [Fact]
    public void UpdatedCircuitIsDownloadedWithoutAQuestion()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        DownloadableDataProgressionManager.DownloadDataHelper([FindTag()]);
        Await(static () => DownloadableDataManager.Instance!.ListDownloaded().Contains(FindTag()), "the circuit");
        string folder = Path.Combine(DataFolder, "bundles", OnDemandCircuit.ToLowerInvariant());
        string outdated = Path.Combine(folder, new string('1', 32));
        File.Move(Directory.GetFiles(folder).Single(), outdated);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(OnDemandCircuit), "the new version");
        Assert.False(File.Exists(outdated));

        // The player starts a race before the new version has arrived.
        BundleCache.Clear(FindTag().ComputeDownloadUrl(), DownloadableDataManager.Instance!.GetHash128(FindTag()));
        Assert.False(IsHere(OnDemandCircuit));
        Race(OnDemandCircuit);
        AwaitMode(DunvikGameModes.Single);

        static DownloadableDataTag FindTag() =>
            DownloadableDataManager.Instance!.Tags.Find(static tag =>
                tag.Path.EndsWith(OnDemandCircuit, StringComparison.OrdinalIgnoreCase)
            )!;
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void DownloadQuestionIsAnsweredWithAnySingleDevice(string device)
    {
        Launch(termsAreAccepted: true);
        if (device == "pad")
            InputDriver.PlugIn(1);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        OpenSingleRacePage();
        if (device != "mouse")
            Press(device, isBack: true, static () => Scenes.FindComponent<SinglePlayerMenuPanel>()!);
        if (Scenes.FindComponent<QuitGamePopup>()!._root.ActiveSelf)
            Press(device, isBack: true, static () => Scenes.FindComponent<SinglePlayerMenuPanel>()!);
        StepFrames(60);
        Race(OnDemandCircuit);
        AwaitQuestion();
        StepFrames(30);
        Press(device, isBack: true, static () => Page!._buttonCrossCancel!);
        Await(static () => Page is null, "the menu");
        // The press that closes this question must not also open the question whether to quit the game.
        Assert.False(Scenes.FindComponent<QuitGamePopup>()!._root.ActiveSelf);
        StepFrames(30);
        Race(OnDemandCircuit);
        AwaitQuestion();
        StepFrames(30);
        Press(device, isBack: false, static () => Page!._question[0].GetComponentInChildren<Button>()!);
        AwaitMode(DunvikGameModes.Single);
    }

    private static void Press(string device, bool isBack, Func<Component> button)
    {
        if (device == "keys")
        {
            Key key = isBack ? Key.Escape : Key.Return;
            InputDriver.Press(key);
            StepFrames(4);
            InputDriver.Release(key);
        }
        else if (device == "pad")
        {
            SDL_GamepadButton control = isBack ? SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST : SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH;
            InputDriver.Press(1, control);
            StepFrames(4);
            InputDriver.Release(1, control);
        }
        else
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            ((UiRect)button().Transform).GetWorldCorners(corners);
            Vector2 place = (corners[0] + corners[2]) * 0.5f;
            InputDriver.MoveMouse(place);
            StepFrames(2);
            InputDriver.PressMouse(place);
            StepFrames(3);
            InputDriver.ReleaseMouse(place);
        }
        StepFrames(5);
    }

    /// <summary>Two players choose another race during their championship. The championship only ends if that race really starts.</summary>
    [Fact]
    public void ChampionshipContinuesIfTheDownloadOfAnotherRaceIsDeclined()
    {
        MainMenuData data = ChooseSharedRace(out MainMenuSelectRaceSettingsPanel settings);
        foreach (bool isWanted in new[] { false, true })
        {
            settings.OnStartRaceButtonPressed();
            AnswerDialog("MENUMULTIPLAYER_NEWSTART");
            AwaitQuestion();
            Assert.Equal(1, data.ChampionshipRacesDone);
            Assert.Equal("Ada", data.GetRankingAtPosition(1)?._nickname);
            if (isWanted)
                Page!.OnButtonDownloadPressed();
            else
                Page!.OnButtonClosePressed();
            Await(static () => Page is null, "the answer");
            StepFrames(30);
        }
        AwaitMode(DunvikGameModes.Derby);
        Assert.Equal(0, data.ChampionshipRacesDone);
    }

    /// <summary>One of two players loses their gamepad while the game asks whether to download the circuit.</summary>
    [Fact]
    public void SharedRaceDoesNotStartIfAGamepadIsLostDuringTheDownload()
    {
        ChooseSharedRace(out MainMenuSelectRaceSettingsPanel settings);
        settings.OnStartRaceButtonPressed();
        AnswerDialog("MENUMULTIPLAYER_NEWSTART");
        AwaitQuestion();
        InputDriver.Unplug(1);
        AnswerDialog("MENUMULTIPLAYER_MISSINGPLAYER");
        Page!.OnButtonDownloadPressed();
        Await(static () => Page is null, "the circuit");
        StepFrames(60);
        Assert.Equal(DunvikGameModes.MainMenu, Manager.CurrentGameModeType);
    }

    private MainMenuData ChooseSharedRace(out MainMenuSelectRaceSettingsPanel settings)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        InputDriver.PlugIn(1);
        StepFrames(90);
        SharedMenu menu = Scenes.FindComponent<SharedMenu>(includeInactive: true)!;
        menu.Open();
        InputManager.SetMinMaxActiveDevices(2, 2, false);
        MainMenuData data = Common.MainMenu.MainMenu.Current!.MainMenuData!;
        LocalMultiplayerConfiguration choice = MapElementCatalog.Current!.LocalMultiplayerConfiguration;
        QuorVehicleProfile car = new VehicleProfileGeneratorSettings().GenerateProfile()!;
        data.PlayerInformations =
        [
            .. InputManager.ActiveDevices.Select(device => new MainMenuData.PlayerInformationsContainer
            {
                _inputdevice = device,
                _vehicleProfile = car,
            }),
        ];
        data.RunningChampionship = choice.ChampionshipConfigurations[0];
        data.ChampionshipRacesDone = 1;
        data.ChampionshipRankings = [new(car, "Ada", true)];
        data.ConfigurationChosen = choice.ArcadeConfigurations.First(static race => race.RegularRaceUID == FarRace);
        settings = menu.GetComponentInChildren<MainMenuSelectRaceSettingsPanel>(includeInactive: true)!;
        menu.ShowMenuPanel(settings);
        return data;
    }

    [Fact]
    public void FailedCircuitDownloadShowsAnErrorAndCanBeRetried()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        IsNetworkCut = true;
        Race(OnDemandCircuit);
        AwaitQuestion();
        Page!.OnButtonDownloadPressed();
        Await(static () => Page is { CurrentStatus: UIDownloadableDataMenu.Status.Error }, "the failure");
        IsNetworkCut = false;
        Page.OnButtonRetryPressed();
        AwaitMode(DunvikGameModes.Single);
        ClearErrors();
    }

    /// <summary>A test drive downloads its circuit without asking. The loading screen waits for the download.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LoadingScreenWaitsHalfAMinuteForADownload(bool isInVain)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        // Only cut the downloads. Without any network, the game might show another message first.
        AreDownloadsCut = isInVain;
        double start = Clock.RealTimeExact;
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, FindSingleRace(OnDemandCircuit));
        if (!isInVain)
        {
            AwaitMode(DunvikGameModes.TimeAttack);
            return;
        }
        Await(static () => ConfirmDialogManager.Instance.TopMessage is not null, "the message");
        Assert.InRange(Clock.RealTimeExact - start, 30.0, 40.0);
        AreDownloadsCut = false;
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board");
        Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[0].Button.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
        ClearErrors();
    }

    /// <summary>The main menu's catalog lacks some tracks of the world map. Their circuits are found by the level's name.</summary>
    [Fact]
    public void CircuitMissingFromTheCatalogIsDownloadedByItsLevelName()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        bool? isCancelled = null;
        Ask();
        // The caller waits for the player's answer. Closing the question also counts as one.
        Page!.OnButtonClosePressed();
        Await(() => isCancelled == true, "the refusal");
        Await(static () => Page is null, "the menu");
        isCancelled = null;
        Ask();
        Assert.Contains(OnDemandCircuit, Page!.QuestionLocalizedText!.Label!.Text);
        Page.OnButtonDownloadPressed();
        Await(() => isCancelled is not null, "the circuit");
        Assert.Equal((false, true), (isCancelled, IsHere(OnDemandCircuit)));

        void Ask()
        {
            DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(
                new KivoRace(-5),
                OnDemandCircuit,
                null!,
                (cancelled, _, _, _) => isCancelled = cancelled
            );
            AwaitQuestion();
        }
    }

    /// <summary>Declining the download doesn't cost an attempt at the event or the challenge.</summary>
    [Fact]
    public void MapAsksBeforeDownloadingForDailyEventsAndChallenges()
    {
        _isAlwaysOnDemand = true;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        UnlockWholeMap();
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Map.Map map = Map.Map.Current!;
        Await(() => map.MapInfoList.Exists(static place => place.Type == MapInfo.MapInfoType.DailyEvent), "the events of the day");
        Await(() => map.CameraTravelManager is { } travel && !travel.IsTravelling() && map.CanClickOnMapInfo(), "the camera");
        var race = (MapRace)MapElementCatalog.Current!.FindMapElementRace(FarRace)!;
        Refuse(() => map.StartChallengeRace(new QuorChallengeProfile(), race, new QuorVehicleProfile()));

        map.ShortcutsMenu!._buttonDailyEvent.Clicked.Invoke();
        Await(() => map.MapInfoList.Exists(static place => place.DaridIcon is UIMapDaridIconFlashEvent { IsRevealed: true }), "what it is");
        map.ShortcutsMenu._buttonDailyEvent.Clicked.Invoke();
        Await(() => map.ChooseRaceMenu is { } menu && menu.IsEnabled() && menu.ButtonGo.SceneObject.ActiveInHierarchy, "the event");
        StepFrames(60);
        var today = (DailyEventSolo)map.ChooseRaceMenu!.CurrentEvent!;
        Refuse(map.ChooseRaceMenu.ButtonGo.Clicked.Invoke);
        Assert.True(today.EndCoolDown <= ZorvikTime.UtcNow);
        map.ChooseRaceMenu.ButtonGo.Clicked.Invoke();
        AwaitQuestion();
        Page!.OnButtonDownloadPressed();
        AwaitMode(DunvikGameModes.Derby);
        Assert.Equal(OnDemandCircuit, CurrentTrack.SceneObject!.Scene.Name);
        Assert.True(IsHere(OnDemandCircuit));

        void Refuse(Action start)
        {
            start();
            AwaitQuestion();
            Page!.OnButtonClosePressed();
            Await(static () => Page is null, "the map");
            StepFrames(30);
            Assert.Equal(DunvikGameModes.Map, Manager.CurrentGameModeType);
            Assert.False(IsHere(OnDemandCircuit));
        }
    }

    [Fact]
    public void FinishedDownloadIsAnnouncedOnceAtTheNextStart()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => IsHere(PrefetchedCircuit), "the circuit that comes by itself");
        for (int start = 1; start <= 2; start++)
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            StepFrames(120);
            Assert.Equal(start == 1, FullscreenMessageManager.Instance.CurrentMessage is not null);
            FullscreenMessageManager.Instance.CloseMessage();
            StepFrames(5);
        }
    }

    /// <summary>The services choose the circuit of a duel. Players download all possible circuits before they search.</summary>
    [Fact]
    public void DuelRequiresDownloadOfAllCircuitsItsLeagueCanDraw()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var manager = (KivoDownloadableDataProgressionManager)DownloadableDataProgressionManager.Instance!;
        DuelRules rules = DuelRecords.Build();
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        Assert.Equal(9, KivoPlayerProfile.Current!.Ranking.LeagueTier);
        for (int league = 1; league < rules.Leagues.Count; league++)
        {
            List<DownloadableDataTag> tags = [];
            manager.AddDownloadableDataTagMandatoryListFromLeagueTier(league - 1, 0, DunvikGameModes.Duel, tags);
            foreach (int race in rules.Races.Where(races => races.MinimumLeagueID >= league).SelectMany(static races => races.RacesUIDs))
            {
                string level = catalog.FindTrack(catalog.FindRace(race)!.TrackUID)!.LevelName;
                Assert.True(
                    IsHere(level) || tags.Exists(tag => tag.Path.EndsWith(level, StringComparison.OrdinalIgnoreCase)),
                    $"League {league} lacks {level}"
                );
            }
        }
    }
}
