using Analytics;
using MessageBoard;
using Network;
using SocialGameplay;
using Support;
using Transitions;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Tutorial;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.Savegame;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Assets.Startup;

/// <summary>
/// The managers and canvases that exist as long as the game runs. Their order matters: the game manager needs the objects that are added before it.
/// </summary>
internal sealed class StartLevel : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var level = new SceneObject(SceneNames.StartLevel, typeof(SceneManager));
        SceneObject data = Child(level, "Data");
        StartData.AddManagers(data);
        QualityProfiles.AddManager(data);
        // Searching for unused resources all the time would cost races a tenth of their performance.
        data.AddComponent<GarbageManager>()._onlyWhenResourcesRemoved = true;
        data.AddComponent<AnalyticsManager>();
        data.AddComponent<FontManager>()._default = UiStyle.Body;
        data.AddComponent<ScreenshotMaker>();

        SceneObject servers = Child(level, "Servers");
        servers.AddComponent<ZorvikTime>();
        servers.AddComponent<QuorHttpClient>();
        var network = servers.AddComponent<KivoNetworkManager>();
        network._useRootServer = true;
        network._internetConnectionTestTarget = $"{ServiceAddress.Root}/{ServerDirectory.ROOT_SERVER_DATE_FILE_NAME}";
        network._errorListFile = ServerErrors.Table;
        // Repeating requests is safe, because the services recognize them.
        network._requestRetryCount = 2;
        network._timeBetweenRequestRetriesInSeconds = 1f;
        // The game doesn't use the result of the regular connection test.
        network._testInternetConnection = false;
        // Only sets the time between two attempts to reconnect, because the regular test is off.
        network._internetConnectionTestIntervalInMinutes = 0.25f;
        var live = new BackendServerSettings
        {
            _code = "live",
            _name = "Live",
            _isPlayersLiveServer = true,
            _allowedClientVersions = [Release.Version],
        };
        network._rootServerSettings = content.Data<GSRootServerSettings>("Servers", settings => settings._serversSettings = [live]);
        servers.AddComponent<GSManager>();
        servers.AddComponent<GSRTManager>();
        servers.AddComponent<NicknameManager>();
        servers.AddComponent<KivoPlayerInfoManager>();
        servers.AddComponent<PushManager>()._settings = content.Data<PushSettings>("Notifications", static settings =>
        {
            settings._pushContents =
            [
                .. new[]
                {
                    "CONNECTIONREMINDER",
                    "BLUEPRINT_RESEARCH_FINISHED",
                    "BLUEPRINT_RESEARCH_WAITING",
                    FlashEventPushHandler.NewFlashEventPushContent,
                }.Select(static reminder => new PushContent
                {
                    _pushUID = reminder,
                    _localizedMessage = new LocalizedString($"PUSH_{reminder}"),
                }),
                .. Tutorials.Reminders,
                .. GrandPrixTexts.Reminders,
                .. Shop.ShopTexts.Reminders,
                .. WorldMap.LeagueResultMenus.Reminders,
            ];
            WorldMap.ContestReminders.AddTo(settings);
            // A day, three days and a week.
            settings._shortConnectionReminderTime = 24;
            settings._mediumConnectionReminderTime = 72;
            settings._longConnectionReminderTime = 168;
        });
        servers.AddComponent<GenericPushHandler>();
        servers.AddComponent<FlashEventPushHandler>();
        servers.AddComponent<PlayerImageManager>();
        servers.AddComponent<SupportManager>();
        servers.AddComponent<SupportGameplayManager>();
        // Links to web pages, such as the forum. The game's operator can enter the addresses here. Links without an address are hidden.
        content.Resource(ExternalLinksHelper.ExternalLinksSettingsPath, new ExternalLinksSettings());

        AddCameras(Child(level, "Cameras"));
        AddScreens(level, content);
        Type[] areas = [.. FindAreas()];
        AddAreas(
            areas.Where(static area => GathersAttribute.OrderOf(area) < 0),
            new StartParts(level, Child(level, "Before the game"), content)
        );
        AddGame(Child(level, "Game"), content);
        AddAreas(areas.Where(static area => GathersAttribute.OrderOf(area) >= 0), new StartParts(level, Child(level, "Areas"), content));
        AddSounds(Child(level, "Sounds"));
        content.Scene(SceneNames.StartLevel, level);
    }

    [Gathers(typeof(IStartManagers))]
    private static IEnumerable<Type> FindAreas() => new GathersAttribute(typeof(IStartManagers)).Types;

    private static void AddAreas(IEnumerable<Type> areas, StartParts start)
    {
        foreach (Type area in areas)
            GathersAttribute.Call(area, nameof(IStartManagers.AddTo), start);
    }

    private static void AddScreens(SceneObject level, ContentOutput content)
    {
        // Clears the screen while there is no other camera. Otherwise, the last frame would remain visible.
        var ground = Child(level, "Ground").AddComponent<Camera>();
        ground.Depth = -100f;
        ground.Clear = CameraClear.Color;
        ground.BackgroundColor = UiStyle.Ink;
        ground.CullingMask = 0;
        // The help bar is shown on this canvas.
        SceneObject events = Child(
            Screen(level, "Help", ScreenOrders.Help).SceneObject,
            "Events",
            typeof(ZorvikInputManager),
            typeof(EventSystem),
            typeof(MultiplatformInputsUIManager),
            typeof(TouchDeviceInputManager)
        );
        events.GetComponent<MultiplatformInputsUIManager>()!._spriteSheetPaths = ButtonPictures.Paths;
        events.AddComponent<EventSystemCleaner>();
        events.AddComponent<DpiDependentDragThreshold>();
        events.AddComponent<AndroidEventsManager>();
        var module = events.AddComponent<GameInputModule>();
        module._defaultBindings = ControlSheets.ForMenus(content);
        module._bindingsRules =
        [
            new BindingRuleInputStyleMenuContext
            {
                _contextTypeName = nameof(Zorvik.Brenik.UI.MenuContextMainMenuPanelCarSelection),
                _deviceInputStyle = [.. Enum.GetValues<InputStyle>()],
                _binding = ControlSheets.ForPlayersCars(content),
            },
        ];

        UiRect messages = UiKit.Box(Screen(level, "Messages", ScreenOrders.Messages), "Messages").Fill();
        messages.SceneObject.AddComponent<FullscreenMessageManager>();
        messages.SceneObject.AddComponent<UserMessagesManager>();
        messages.SceneObject.AddComponent<GamePriorityManager>();
        GamepadPanel.AddTo(messages);

        level.GetComponentInChildren<GSManager>(includeInactive: true)!._reconnectionIndicator = Banners.Add(
            Child(level, "Banners"),
            Screen(level, "Connection", ScreenOrders.Connection)
        );

        Canvas loading = Screen(level, "Loading", ScreenOrders.Loading);
        var transitions = UiKit.Box(loading, "Transitions").SceneObject.AddComponent<TransitionManager>();
        transitions._launchParameters = LoadingScreen.MakeTransition("Launch", DunvikGameModes.None, LoadingScreen.Title);
        transitions._defaultParameters = LoadingScreen.MakeTransition("Default", DunvikGameModes.None);
        transitions._commonRaceParameters = (CommonRaceTransitionParameters)
            LoadingScreen.MakeTransition("Races", DunvikGameModes.None, isRace: true);
        transitions._parameters =
        [
            LoadingScreen.MakeTransition("Time attack", DunvikGameModes.TimeAttack, RaceLoading.Single),
            LoadingScreen.MakeTransition("Single race", DunvikGameModes.Single, RaceLoading.Single),
            LoadingScreen.MakeTransition("Duel", DunvikGameModes.Duel, RaceLoading.Duel),
            LoadingScreen.MakeTransition("Grand prix", DunvikGameModes.GrandPrix, RaceLoading.GrandPrix),
            LoadingScreen.MakeTransition("Terms", DunvikGameModes.EULA),
        ];
        transitions._crossfadeDuration = 0.2f;

        // Players can choose a deck while a duel loads.
        DeckChoice.Add(Screen(level, "Decks", ScreenOrders.Decks));

        Canvas fades = Screen(level, "Fades", ScreenOrders.Fades);
        var fader = UiKit.Box(fades, "Fades").Fill().SceneObject.AddComponent<FadeManager>();
        fader._fullScreenQuad = Cover(fader);
        fader._fullScreenQuad.SceneObject.SetActive(false);

        Canvas restart = Screen(level, "Restart", ScreenOrders.Restart);
        var customFader = Child(level, "Restart fader").AddComponent<KivoCustomFader>();
        customFader._canvas = restart;
        customFader._image = Cover(restart);

        WaitingScreen.Add(Child(level, "Waits"), Screen(level, "Waiting", ScreenOrders.Waiting));

        Canvas dialogs = Screen(level, "Dialogs", ScreenOrders.Dialogs);
        UiKit.Box(dialogs, "Dialogs").SceneObject.AddComponent<ConfirmDialogManager>()._dialogDatabase = Dialogs.MakeDatabase();
        UiKit.FocusFrame(ScreenOrders.Focus).Transform.SetParent(level.Transform, keepWorldPlace: false);
        UiRect corner = UiKit.Box(dialogs, "Saving").At(UiAnchor.TopRight, -36f, -36f, 40f, 40f);
        Child(level, "Saving").AddComponent<SavegameIcon>()._icon = UiKit.Spinner(corner).Fill();
    }

    private static void AddCameras(SceneObject holder)
    {
        SceneObject blend = Child(holder, "Blend");
        blend.AddComponent<Camera>()._far = 3600f;
        blend.AddComponent<ZorvikCamera>();
        blend.AddComponent<SoundListener>();
        var manager = holder.AddComponent<CameraManager>();
        manager._useDefaultListenerWhenNoStackedCameras = true;
        manager._interpolatorTemplate = blend.AddComponent<CameraManagerInterpolator>();
        blend.SetActive(false);
    }

    private static void AddGame(SceneObject holder, ContentOutput content)
    {
        var start = holder.AddComponent<GameStartContextSelector>();
        SetStart(start._defaultStartContext, SceneNames.MainMenu, DunvikGameModes.MainMenu);
        var game = holder.AddComponent<GameManager>();
        game._gameStartContextSelector = start;
        game._animMixer = SoundMixers.Game;
        game._carDealerMixer = SoundMixers.Music;
        game._wooshMixer = SoundMixers.Passing;
        game._controllerSettings = SteeringSetups.Make(content);
        game._vehicleStatisticsSettings = CarRatings.Make(content);
        holder.AddComponent<MatchMaker>();
        holder.AddComponent<TrackLoadingAnalytics>();
        holder.AddComponent<GPEventManager>();
        holder.AddComponent<SeasonalContent.SeasonalManager>();
        game._rulesByMode =
        [
            new GameModeRule { _mode = DunvikGameModes.Single, _attachedScenes = [SceneNames.SingleRace] },
            new GameModeRule { _mode = DunvikGameModes.Duel, _attachedScenes = [SceneNames.Duel] },
            new GameModeRule { _mode = DunvikGameModes.GrandPrix, _attachedScenes = [SceneNames.GrandPrix] },
            new GameModeRule { _mode = DunvikGameModes.TimeAttack, _attachedScenes = [SceneNames.TimeAttack] },
            new GameModeRule { _mode = DunvikGameModes.Derby, _attachedScenes = [SceneNames.Derby] },
            new GameModeRule { _mode = DunvikGameModes.Sandbox, _attachedScenes = [SceneNames.Sandbox] },
        ];
        game._serverSettings = content.Data<ServerSettings>("Version", static settings =>
            settings._serverVersion = settings._clientVersion = settings._marketingVersion = Release.Version
        );
    }

    private static void AddSounds(SceneObject holder)
    {
        var mixers = holder.AddComponent<AudioMixerManager>();
        mixers._musicAudioMixer = SoundMixers.Music.Mixer!;
        mixers._soundAudioMixer = SoundMixers.Game.Mixer!;
        mixers._uiAudioMixer = SoundMixers.Menus.Mixer!;
        MenuSounds.AddSource(mixers, SoundMixers.Menus);
        var music = Child(holder, "Music").AddComponent<MusicManager>();
        music._defaultMixerGroup = SoundMixers.Music;
        MenuSounds.AddSource(music, SoundMixers.Music);
        var menus = holder.AddComponent<UISoundManager>();
        menus._mixerGroup = SoundMixers.Menus;
        menus._uiSoundActions = MenuSounds
            .All.Select(static sound => new UISoundActionParameter { _soundAction = sound.Action, _clip = sound.Clip })
            .ToList();
    }

    private static void SetStart(GameStartContext context, string scene, DunvikGameModes mode)
    {
        context._startScene = scene;
        context._startMode = mode;
    }

    private static Canvas Screen(SceneObject level, string name, int order)
    {
        Canvas screen = UiKit.Screen(name, order);
        screen.Transform.SetParent(level.Transform, keepWorldPlace: false);
        return screen;
    }

    private static Image Cover(Component parent)
    {
        Image cover = UiKit.Shape(parent, null, Color.Black.WithAlpha(0f), "Cover").Fill();
        cover.BlocksPointers = true;
        return cover;
    }

    private static SceneObject Child(SceneObject parent, string name, params Type[] components)
    {
        var child = new SceneObject(name, components);
        child.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return child;
    }
}
