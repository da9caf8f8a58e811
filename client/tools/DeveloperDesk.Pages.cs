using Social;
using Zorvik.Common.Particles;
using Zorvik.Common.Player;
using Zorvik.Common.Tools;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.Debug;
using Zorvik.Kivo.Event.Debug;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.Race;
using Zorvik.Tools.Benchmarking;

// The pages of the desk.
public sealed partial class DeveloperDesk
{
    private const int EnlargementFactor = 2;

    private delegate ref bool Setting(DunvikDebugSettings settings);

    /// <summary>
    /// Settings that developers can change while the game runs. Some take effect only in the next race, or when the map is opened again.
    /// </summary>
    private static readonly (string Name, Setting Find)[] _settings =
    [
        ("IncludeUnavailableItems", static settings => ref settings._includeUnavailableItems),
        ("AllowOfflineMode", static settings => ref settings._allowOfflineMode),
        ("ForceOfflineMode", static settings => ref settings._forceOfflineMode),
        ("EnableFacebookInEditor", static settings => ref settings._enableFacebookInEditor),
        ("SaveLocalGhosts", static settings => ref settings._saveLocalGhosts),
        ("LoadLocalGhosts", static settings => ref settings._loadLocalGhosts),
        ("ForceRaceReplay", static settings => ref settings._forceRaceReplay),
        ("RivalsInOwnCars", static settings => ref settings._replaceDerbyOpponentsWithSelfVehicles),
        ("NoBackOnTrack", static settings => ref settings._noBackOnTrack),
        ("NoFakeSimulation", static settings => ref settings._noFakeSimulation),
        ("NoWrongWay", static settings => ref settings._noWrongWay),
        ("DebugAREnabled", static settings => ref settings._enableDebugAR),
        ("LoadOfficialData", static settings => ref settings._loadOfficialData),
        ("StayOnMainRacingLine", static settings => ref settings._stayOnMainRacingLine),
        ("OnlySynchronizeRival", static settings => ref settings._onlySynchronizeRivalInDuelMode),
        ("IgnoreRefreshEventInMap", static settings => ref settings._ignoreRefreshEventInMap),
        ("NoSoloLock", static settings => ref settings._disableChampionshipSoloLock),
        ("ShowAllZones", static settings => ref settings._showAllZones),
        ("ShowAllPvPEvents", static settings => ref settings._showAllPvPEvents),
        ("ShowAllVehicleDealers", static settings => ref settings._showAllVehicleDealers),
        ("ShowTutoRaceOnMap", static settings => ref settings._showRaceTutoOnMap),
        ("AlwaysShowLevelIntro", static settings => ref settings._alwayShowLevelIntroCinematics),
    ];

    // The tint of buttons whose action can't be undone, and the colour of headings.
    private static readonly Color _irreversibleTint = new(3f, 0.5f, 0.5f);
    private static readonly Color _title = new(0.95f, 0.75f, 0.2f);

    private GPEventDebugPanel? _events;
    private PlayerProfilePacker? _packer;
    private bool _isHalloween;

    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    private void FillGame(DeveloperWindow page)
    {
        page.Text(static () =>
            GameManager.TryGetInstance is { } game ? $"{game.CurrentGameModeType}, {game.CurrentGameLoopState}" : "The game begins."
        );
        page.Buttons(
            ("Versions", static () => GameManager.TryGetInstance?._gameContexts.ForEach(static context => context.OnDebugGUI())),
            ("All stars", QuorPlayerProgressionHelper.GiveAllStars),
            ("No stars", QuorPlayerProgressionHelper.RemoveAllStars),
            ("Notes on the map's league", static () =>
                LeagueManager.TryGetInstance?.LeagueMenu?.SwitchToPanel(Zorvik.UI.UILeagueMenu.PanelType.Debug)
            )
        );
        page.Toggles(
            Switch<ResolutionModifier>("Resolution"),
            Switch<Rewards.RewardMessageFiller>("Map's rewards"),
            Switch<DeduzazovudIrad.CameraPlacer>("Car pictures", static tool =>
                tool._camera = CameraManager.MainFrameCurrentCamera?.GetComponent<DeduzazovudIrad.CameraCloseUp>()
            )
        );
        page.Toggles(
            Switch<DailyEventDebugger>("Daily events again", static tool => tool._debugModeEnabled = true),
            ("Halloween", _isHalloween, SetHalloween)
        );
        DunvikDebugSettings settings = DunvikDebugManager.Instance.DebugSettings;
        for (int i = 0; i + 1 < _settings.Length; i += 2)
            page.Toggles(Describe(_settings[i]), Describe(_settings[i + 1]));
        page.Buttons(("Forget what was noted on this device", settings.DeleteStoredPrefs));

        (string, bool, Action<bool>) Describe((string Name, Setting Find) each) =>
            (each.Name, each.Find(settings), isOn => each.Find(settings) = isOn);

        void SetHalloween(bool isOn)
        {
            _isHalloween = isOn;
            HalloweenToggleDebug? tool = GetComponentInChildren<HalloweenToggleDebug>(includeInactive: true);
            tool ??= Add<HalloweenToggleDebug>("Halloween");
            tool.ToggleHalloweenMode(isOn);
        }
    }

    private void FillPlayer(DeveloperWindow page)
    {
        page.Text(static () =>
            KivoPlayerProfile.Current is { } player
                ? $"{player.Nickname}, league {player.Ranking.LeagueTier}, {player.Ranking.CupsPoints} cups"
                : "Nobody plays."
        );
        TextField amount = page.Fields(("Amount", "1000"))[0];
        page.Buttons(
            ("Tickets", () => Credit(Consumable.KivoTicket)),
            ("Research points", () => Credit(Consumable.ResourcePoint)),
            ("Experience", () => Credit(Consumable.XP))
        );
        page.Buttons(
            ("Cups", () => SendRequest(player => new GSSetCupsPointsRequest_dbg(player, DeveloperWindow.ReadNumber(amount), null))),
            ("Adverts again", () => SendRequest(static player => new GSResetAdsProfileRequest_dgb(player, null)))
        );
        InspectorColors.PushBackgroundColor(_irreversibleTint);
        page.Buttons(
            ("Everything", () => SendRequest(static player => new GSUnlockEverythingRequest_dbg(player, null))),
            ("A newcomer again", () => SendRequest(static _ => new GSResetKivoPlayerRequest_dbg(null)))
        );
        InspectorColors.PopBackgroundColor();
        InspectorColors.PushTextColor(_title);
        page.Text("The career on the world map:");
        InspectorColors.PopTextColor();
        PlayerProfilePacker packer = _packer ??= DataAsset.Create<PlayerProfilePacker>();
        page.Buttons(("Remember its cars", packer.PackCurrentProfile), ("Give them back", packer.UploadPackedProfile));
        page.Toggles(Switch<SavegameTester>("Its save"), Switch<SavegameWriterTester>("Any save"));
#if DEBUG
        var identity = page.Content.SceneObject.AddComponent<Zorvik.UI.UISaveControllerStealIdentityPanel>();
        identity._authLoginField = page.Fields(("Login of somebody else", ""))[0];
        identity._authLoginField.Kind = TextFieldKind.Password;
        page.Buttons(("Go on as that player", identity.OnStealButtonPressed));
#endif

        void Credit(Consumable currency) =>
            SendRequest(player => new GSCreditCurrencyRequest_dbg(player, currency, DeveloperWindow.ReadNumber(amount), null));
    }

    private void FillEvents(DeveloperWindow page)
    {
        _events = new GPEventDebugPanel();
        _events.Show(page);
    }

    private void CloseEvents()
    {
        GPEventDebugPanel? left = _events;
        _events = null;
        left?.Hide();
    }

    private void FillRace(DeveloperWindow page)
    {
        page.Text(static () => Race is { } race ? $"{race.GetType().Name} with {race.RacersCount} cars" : "No race");
        page.Text("U: films and pictures of a race, with keys of their own");
        page.Buttons(
            ("Drives by itself", static () => (Race as IKivoRaceMode)?.ToggleAutoPilot()),
            ("Throw the others up", static () => (Race as IKivoRaceMode)?.Pow())
        );
        page.Buttons(
            ("Picture", static () => Capture(transparent: false)),
            ("Picture without a ground", static () => Capture(transparent: true))
        );
        page.Toggles(Switch<FpsAnalyzer>("Frame rate", RecordRaces), ("Particles of the car", FindParticles() is not null, CountParticles));
        page.Buttons(("What results look like", () => GetComponentInChildren<RacePerformancesStatistics>()?.TestUI()));
        page.Toggles(Switch<PerformanceGraphsPanel>("Both cars of a duel", MakeGraphs), Switch<OpponentVisualizer>("Rivals", MakeRivals));
        page.Toggles(
            Switch<MultiplayerSynchronizationDebugger>("Common clock", MakeClock),
            Switch<FrustumFunctionsDebugger>("Is the car in sight?", AddFrustumView)
        );
        page.Toggles(
            Switch<FixedOffsetCam>("A camera that stays beside the car", MakeCamera),
            Switch<Zorvik.UI.UICarDynamics>("How the car drives", MakeDynamics)
        );
        page.Toggles(("Rivals: not by distance", Race?.DynamicsLODSwitcher?.enableDebug == true, IgnoreDistance));
        page.Buttons(
            ("All of them slide, or all are simulated", static () =>
                Race?.DynamicsLODSwitcher?.ToggleLOD(Race.Ranking?.PlayerActiveIndex ?? -1)
            )
        );
        if (GetComponent<ShootTools>() is not { } film || Race is not { } running)
            return;
        var cars = new DebugComboBox("Film this car", [.. running.Racers.Select(static racer => racer.Actor?.Name ?? "")])
        {
            SelectedItemIndex = -1,
        };
        cars.Selection += chosen => film.ChangeRacer(chosen.SelectedItemIndex);
        page.Choice(cars);
        page.Toggles(("Film from the air", film.IsFreeFlyCamEnabled, film.SetActiveFreeFlyCam));

        static void RecordRaces(FpsAnalyzer tool)
        {
            tool._autoStartRecording = true;
            tool._recordOnlyDuringRace = true;
            tool.SceneObject.AddComponent<RacePerformancesStatistics>();
        }

        static ParticlesCounter? FindParticles() => Race?.MainRacer?.Actor?.GetComponent<ParticlesCounter>();

        static void CountParticles(bool isOn)
        {
            if (isOn)
                Race?.MainRacer?.Actor?.SceneObject.AddComponent<ParticlesCounter>();
            else
                Destroy(FindParticles());
        }

        static void IgnoreDistance(bool isOn)
        {
            if (Race?.DynamicsLODSwitcher is { } rivals)
                rivals.enableDebug = isOn;
        }
    }

    private void FillDevices(DeveloperWindow page)
    {
        page.Toggles(
            Switch<IngameConsole>("Log", static console => console._toggleKey = Key.None),
            Switch<TouchDebugger>("Fingers", MakeMark),
            Switch<InputBindingsTest>("Gamepad", MakeBindings)
        );
        Label buttons = page.Text("", lines: 8);
        Label axes = page.Text("", lines: 8);
        var tester = buttons.SceneObject.AddComponent<InputTester>();
        tester._buttonsTxt = buttons;
        tester._axesTxt = axes;
        page.Toggles(Switch<RoutineTest>("Routines"), Switch<DebugExternalOperations>("Hold up the next beginning"));
        page.Buttons(("An error that nobody expects", page.Content.SceneObject.AddComponent<ThrowMeAnException>().CrashForMe));
    }

    private void FillNetwork(DeveloperWindow page)
    {
        page.Toggles(Switch<HttpStatsUI>("Requests"), Switch<DebugNetwork>("Services of the map"));
        page.Toggles(Switch<DebugSocial>("Social network"), Switch<DebugGetSocial>("Invitations and chats"));
        page.Toggles(Switch<DebugGooglePlay>("One platform's games"), Switch<DebugGameCenter>("The other's"));
        page.Toggles(
            Switch<DebugPlayerImage>("Players' pictures", static tool => tool._image = Screen.Capture()),
            Switch<DebugNotification>("Notifications")
        );
        page.Toggles(Switch<Ads.DebugAds>("Films and adverts"));
        page.Toggles(Switch<NotificationDebugger>("Reminders", MakeReminders), Switch<NotificationTester>("Try a reminder", MakeReminder));
        page.Buttons(("No reminders", NotificationManager.CancelAllScheduledLocalNotification));
        page.Text("Short messages:");
        var messages = page.Content.SceneObject.AddComponent<DebugTwitter>();
        page.Fields(("PIN", ""))[0].Changed.AddListener(messages.SetPin);
        page.Buttons(
            4,
            ("Initialize", messages.Initialize),
            ("Connect", messages.Connect),
            ("Enter Pin", messages.EnterPin),
            ("Image", messages.GetImage),
            ("Get User Info", messages.GetUserInfo),
            ("Message", messages.PublishMessage),
            ("Publish Image", messages.PublishImage),
            ("Get Friends", messages.GetFriends)
        );
    }

    private static void Capture(bool transparent)
    {
        if (Camera.Main is { } camera)
        {
            HighResScreenshotTool.Capture(
                camera,
                Screen.Width * EnlargementFactor,
                Screen.Height * EnlargementFactor,
                transparent,
                null,
                null
            );
        }
    }

    private static void SendRequest(Func<KivoPlayerProfile, IGSRequest> request)
    {
        if (KivoPlayerProfile.Current is { } player && GSManager.TryGetInstance is { } services)
            services.AddRequest(request(player));
        else
            Logger.LogWarning(nameof(DeveloperDesk), "The player isn't signed in.");
    }
}
