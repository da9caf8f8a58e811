using System.Net.Http;
using System.Text;
using MessageBoard;
using Network;
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.TrackNetwork;
using Zorvik.UI;
using static GameManager;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Tests.Game;

public sealed class StartUpTests : ShippedGameTest
{
    private IErrorGameContext ErrorContext => Manager.GetGameContext<IErrorGameContext>()!;
    private static string? Dialog => ConfirmDialogManager.Instance.TopMessage?.DialogUID;

    /// <summary>
    /// The player's login is damaged. The services run in the same process, so they trust the game and give the account a new login.
    /// </summary>
    [Fact]
    public void PlayerWithADamagedLoginKeepsTheirAccount()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        string account = Manager.PlayerProfile!.ServerUID;
        string login = Manager.PlayerProfile.AuthLogin;
        GameLoop.Stop();
        foreach (string file in Directory.GetFiles(DataFolder, "keys.json*"))
            File.WriteAllText(file, "damaged");
        for (int start = 0; start < 2; start++)
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            Assert.Equal(account, Manager.PlayerProfile!.ServerUID);
            Assert.NotEqual(login, Manager.PlayerProfile.AuthLogin);
        }
    }

    [Fact]
    public void NewPlayerAcceptsTheTermsOnceAndKeepsTheAccount()
    {
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        IPlayerProfile player = Manager.PlayerProfile!;
        Assert.True(player.IsSigned());
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        AwaitMode(DunvikGameModes.Duel);
        LanguageManager.Instance.ChangeLanguage("fra", save: true);
        string id = player.ServerUID;
        Assert.NotEmpty(id);

        // A player who quit during the first duel returns to it at the next start.
        Launch();
        AwaitMode(DunvikGameModes.Duel);
        Assert.Equal(id, Manager.PlayerProfile!.ServerUID);
        Assert.Equal("fra", LanguageManager.Instance.SelectedLanguageCode);
        Assert.Equal(2, Manager.NumberOfLaunchSinceLastUpdate);
        Assert.True(new UpdateCondition { _numberOfLaunch = 2 }.Evaluate());
        Assert.False(new UpdateCondition { _numberOfLaunch = 1 }.Evaluate());
    }

    /// <summary>On fast computers, the terms appear before the splash screen's scene is unloaded. The click ends in the frame after that.</summary>
    [Fact]
    public void ClickOnTheTermsCountsWhenTheSplashScreenIsUnloadedMeanwhile()
    {
        PreStartLevel splash = LaunchWithASlowSplash();
        Selectable? accept = null;
        Await(
            () =>
                (accept = Selectable.All.FirstOrDefault(static control => OneDevice.Describe(control) == "Accept")) is not null
                && EventSystem.HitAt(OneDevice.FindMiddle(accept)).Target?.Transform.IsChildOf(accept.Transform) == true,
            "the button"
        );
        Assert.True(splash != null);
        InputDriver.PressMouse(OneDevice.FindMiddle(accept!));
        while (splash != null)
            GameLoop.Step();
        InputDriver.ReleaseMouse(OneDevice.FindMiddle(accept!));
        StepFrames(2);
        Assert.True(EULAPanel.IsAccepted);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    public void PressesDuringTheFirstLoadingScreenDontOperateTheTermsBehindIt(string device)
    {
        LaunchWithASlowSplash();
        OneDevice hand = new(device);
        hand.PlugIn();
        Await(static () => Scenes.FindComponent<EULAPanel>() is not null, "the terms");
        while (Transitions.TransitionManager.Instance.IsInTransition)
            hand.Press(pause: 4);
        StepFrames(30);
        Assert.True(
            OneDevice.Selected!.Transform.IsChildOf(Scenes.FindComponent<EULAPanel>()!.Transform),
            $"{OneDevice.Describe(OneDevice.Selected)} is selected"
        );
    }

    [Fact]
    public void GameContinuesWhenALostConnectionIsRestored()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        IGameMode before = Manager.CurrentGameMode!;
        INetworkManager.Instance._internetConnectionTestIntervalInMinutes = 0.02f;
        IsNetworkCut = true;
        ErrorContext.RaiseError(NetworkErrorType.Connection, replaceIfAny: false);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Press(0);
        StepFrames(60);
        Assert.Equal("NETWORKERROR_WAITINGINTERNET", Dialog);
        IsNetworkCut = false;
        Await(() => Manager.CurrentGameMode is { CurrentState: IGameMode.State.Active } now && !ReferenceEquals(now, before), "the game");
        Await(() => Dialog is null && ErrorContext.NetworkError.Type == NetworkErrorType.None, "all to be well");
        Assert.True(Manager.PlayerProfile!.IsSigned());
        ClearErrors();
    }

    /// <summary>If the services have lost their data, an earlier player gets a new account.</summary>
    [Fact]
    public void PlayerWithoutAnAccountOnTheServicesGetsANewOne()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        string account = Manager.PlayerProfile!.ServerUID;
        StopServices();
        Directory.Delete(Path.Combine(DataFolder, "servers"), recursive: true);
        StartServices();
        IsNetworkCut = false;
        ErrorContext.RaiseError(NetworkErrorType.LightServerError, replaceIfAny: false);
        Await(() => Dialog == "NETWORKERROR_AUTHENTICATION" && Scenes.FindComponent<UIMessageBoard>() is not null, "the dialog");
        DismissDialogs();
        Await(() => Dialog is null && ErrorContext.NetworkError.Type == NetworkErrorType.None, "all to be well");
        Assert.True(Manager.PlayerProfile!.IsSigned());
        Assert.NotEqual(account, Manager.PlayerProfile.ServerUID);
        ClearErrors();
    }

    /// <summary>The services are reachable, but signing in fails, for example because their disk is full.</summary>
    [Fact]
    public void FailedSignInIsRepeatedWhenThePlayerConfirms()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var services = new Refusal { InnerHandler = WebTransfer.DefaultHandler };
        WebTransfer.DefaultHandler = services;
        ErrorContext.RaiseError(NetworkErrorType.ReturnFromBackTask, replaceIfAny: false);
        for (int i = 0; i < 2; i++)
        {
            Await(() => Dialog == "NETWORKERROR_HEAVYSERVERERROR" && Scenes.FindComponent<UIMessageBoard>() is not null, "the question");
            UIMessageBoard question = Scenes.FindComponent<UIMessageBoard>()!;
            StepFrames(300);
            Assert.Same(question, Scenes.FindComponent<UIMessageBoard>());
            services.IsWorking = i == 1;
            Press(0);
            StepFrames(10);
        }
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => Dialog is null && ErrorContext.NetworkError.Type == NetworkErrorType.None, "all to be well");
        Assert.True(Manager.PlayerProfile!.IsSigned());
        ClearErrors();
    }

    [Fact]
    public void GameStartedOfflineSignsInAndOpensEventsOnceConnected()
    {
        IsNetworkCut = true;
        Launch(termsAreAccepted: true);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        ClearErrors();
        IsNetworkCut = false;
        Press(0);
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => Dialog is null && ErrorContext.NetworkError.Type == NetworkErrorType.None, "all to be well");
        Assert.True(Manager.PlayerProfile!.IsSigned());
        Assert.True(SeasonalManager.Instance.RetrieveOngoingSeasonalAgents(new List<SeasonalContentAgent>()), "no event is open");
    }

    [Fact]
    public void NewPlayerCanRaceAfterAFailedFirstSignIn()
    {
        IsNetworkCut = true;
        Launch();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board");
        ClearErrors();
        IsNetworkCut = false;
        // The board appears above the splash screen, and must already react to keys.
        StepFrames(30);
        OneDevice.Tap(Key.Return);
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        AwaitMode(DunvikGameModes.Duel);
        Assert.True(Manager.PlayerProfile!.IsSigned());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DebugSettingsAllowPlayingWithoutServers(bool isForced)
    {
        IsNetworkCut = true;
        Launch(termsAreAccepted: true);
        DunvikDebugSettings debug = DunvikDebugManager.Instance.DebugSettings;
        debug._forceOfflineMode = isForced;
        debug._allowOfflineMode = !isForced;
        AwaitMode(DunvikGameModes.MainMenu);
        if (isForced)
        {
            var player = (KivoPlayerProfile)Manager.PlayerProfile!;
            Assert.Equal("PLA", player.Nickname);
            Assert.Equal(22, player.Number);
            Assert.Equal(25640, player.Helmet);
            Assert.Equal(29029, player.Car.ModelDescriptionUID);
            Assert.False(player.IsSigned());
        }
        else
            ClearErrors();
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(Dialog);
        if (!isForced)
            ClearErrors();
    }

    [Fact]
    public void FailedTrackDeformationReturnsToTheMenu()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        TrackDeformer.StaticPreDeformEvent += Fail;
        OpenSingleRacePage().OnPlayButtonClicked();
        Await(() => Dialog is not null && Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        TrackDeformer.StaticPreDeformEvent -= Fail;
        Assert.Equal("NETWORKERROR_CODEEXCEPTIONERROR", Dialog);
        ExpectError("could not be built: InvalidDataException: damaged");
        Press(0);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(Dialog);
        ClearErrors();

        static void Fail(TrackNetwork.Track track, DeformContext context) => throw new InvalidDataException("damaged");
    }

    [Fact]
    public void DeviceCanMigrateToAnotherAccount()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        string before = Manager.PlayerProfile!.ServerUID;
        Manager.GetGameContext<IPlayerProfileGameContext>()!.MigratePlayerAccount("");
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Assert.Equal("NETWORKERROR_LOGINMIGRATIONERROR", Dialog);
        Press(0);
        Await(() => Dialog is null && Manager.PlayerProfile.IsSigned() && Manager.PlayerProfile.ServerUID != before, "the other account");
        AwaitMode(DunvikGameModes.MainMenu);
        string now = Manager.PlayerProfile.ServerUID;
        ClearErrors();

        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(now, Manager.PlayerProfile.ServerUID);
    }

    [Fact]
    public void GameStartCanBeRetriedAfterMissingContent()
    {
        // Link the shipped files instead of changing them, because other tests use them at the same time.
        string content = Path.Combine(DataFolder, "content");
        string scenes = Path.Combine(content, "scenes");
        string level = Path.Combine(scenes, "StartLevel.bundle");
        Directory.CreateDirectory(scenes);
        IEnumerable<string> entries = Directory
            .GetFileSystemEntries(ShippedFolder)
            .Where(static entry => Path.GetFileName(entry) != "scenes")
            .Concat(Directory.GetFileSystemEntries(Path.Combine(ShippedFolder, "scenes")));
        foreach (string entry in entries)
            File.CreateSymbolicLink(Path.Combine(content, Path.GetRelativePath(ShippedFolder, entry)), entry);
        File.Delete(level);
        Launch(termsAreAccepted: true, content);
        Await(() => Scenes.FindObject("Broken") is { ActiveInHierarchy: true }, "the popup");
        File.CreateSymbolicLink(level, Path.Combine(ShippedFolder, "scenes", "StartLevel.bundle"));
        ClearErrors();
        Scenes.FindComponent<PreStartLevel>()!.OnFailurePopupClosed();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    [Fact]
    public void FatalErrorDialogReplacesOtherErrorsAndCannotBeReplaced()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ErrorContext.RaiseError(NetworkErrorType.HeavyServerError, replaceIfAny: false);
        Assert.Equal("NETWORKERROR_HEAVYSERVERERROR", Dialog);
        ErrorContext.RaiseError(NetworkErrorType.PurchaseError, replaceIfAny: false);
        Assert.Equal("NETWORKERROR_HEAVYSERVERERROR", Dialog);
        ErrorContext.RaiseError(NetworkErrorType.ServerMaintenance, replaceIfAny: false);
        ErrorContext.RaiseError(NetworkErrorType.Connection, replaceIfAny: true);
        Assert.Equal("NETWORKERROR_SERVERMAINTENANCE", Dialog);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Press(0);
        Assert.True(GameLoop.IsQuitting);
        ClearErrors();
    }

    /// <summary>The disconnection itself shows no message. One appears with the next request.</summary>
    [Fact]
    public void PlayerDisconnectedWithPendingRequestsCanReconnect()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GSManager.Instance.Disconnect(clearRequestPool: false);
        global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        Await(static () => Dialog is not null, "a message");
        DismissDialogs();
        Assert.True(GSManager.Instance.IsConnected && !GSManager.Instance.IsWaitingFor<GSUpdatePlayerProfileRequest>());
        ClearErrors();
    }

    /// <summary>A delayed sign-in of the previous connection must not end the new connection.</summary>
    [Fact]
    public void DelayedSignInDoesNotEndTheNewConnection()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var door = new DelayingHandler { InnerHandler = WebTransfer.DefaultHandler };
        WebTransfer.DefaultHandler = door;
        ErrorContext.RaiseError(NetworkErrorType.LightServerError, replaceIfAny: false);
        for (int i = 0; i < 100 && !door.IsWaiting; i++)
            StepFrames(1);
        ErrorContext.RaiseError(NetworkErrorType.LoginMigration, replaceIfAny: true);
        for (int i = 0; i < 600 && Scenes.FindComponent<UIMessageBoard>() is null; i++)
            StepFrames(1);
        Press(0);
        Await(() => door.HasReleased, "the second sign-in");
        StepFrames(60);
        DismissDialogs();
        Assert.True(GSManager.Instance.IsConnected && Dialog is null);
        ClearErrors();
    }

    /// <summary>A connection that delivers the first sign-in after the second.</summary>
    private sealed class DelayingHandler : DelegatingHandler
    {
        private byte[]? _first;

        public bool IsWaiting => _first is not null;
        public bool HasReleased { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            byte[] body = request.Content is { } content ? await content.ReadAsByteArrayAsync(abort) : [];
            if (HasReleased || !Encoding.UTF8.GetString(body).Contains($"%22{BackendProtocol.Authentication}%22"))
                return await base.SendAsync(request, abort);
            if (_first is null)
            {
                _first = body;
                await Task.Delay(Timeout.Infinite, abort);
            }
            HttpResponseMessage answer = await base.SendAsync(request, abort);
            var late = new HttpRequestMessage(HttpMethod.Post, request.RequestUri) { Content = new ByteArrayContent(_first) };
            late.Content.Headers.ContentType = request.Content!.Headers.ContentType;
            (await base.SendAsync(late, CancellationToken.None)).Dispose();
            HasReleased = true;
            return answer;
        }
    }

    [Fact]
    public void AccountIsSignedInOnOneDeviceAtATime()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        string login = Manager.PlayerProfile!.AuthLogin;
        var elsewhere = new JSONClass
        {
            [BackendProtocol.Kind] = BackendProtocol.Authentication,
            [BackendProtocol.UserName] = login,
            [BackendProtocol.Password] = login,
        };
        new HttpMessageInvoker(WebTransfer.DefaultHandler, disposeHandler: false)
            .SendAsync(
                new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + BackendProtocol.Path)
                {
                    Content = new FormUrlEncodedContent([new(BackendProtocol.Field, elsewhere.ToString())]),
                },
                CancellationToken.None
            )
            .Wait();
        Await(() => Dialog == "NETWORKERROR_ALREADYLOGGED", "the dialog");
        ClearErrors();
    }

    /// <summary>A login is enough to play as its owner, so only the backend receives it.</summary>
    [Fact]
    public void LoginNeverAppearsInLogsOrLinks()
    {
        var output = new StringBuilder();
        Log.Written += Remember;
        Launch(termsAreAccepted: true);
        Await(() => GameManager.HasInstance, "the game");
        INetworkManager.Instance.NetworkDebugMode = true;
        AwaitMode(DunvikGameModes.MainMenu);
        Log.Written -= Remember;
        Device.LinkOpened = link => output.AppendLine(link);
        Resources.Load<ExternalLinksSettings>(ExternalLinksHelper.ExternalLinksSettingsPath)!._supportEmail = "help@example.org";
        ErrorContext.RaiseError(NetworkErrorType.AccountDeactivated, replaceIfAny: false);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Press(0);
        output.Append(IPlayerProfileGameContext.GetAnalyticsPlayerData());

        string all = output.ToString();
        Assert.Contains("Request JSON", all);
        Assert.Contains("mailto:", all);
        Assert.Contains(Manager.PlayerProfile!.ServerUID, all);
        Assert.DoesNotContain(Manager.PlayerProfile.AuthLogin, all);
        ClearErrors();

        void Remember(string message, string stackTrace, LogLevel level)
        {
            lock (output)
                output.AppendLine(message).AppendLine(stackTrace);
        }
    }

    [Fact]
    public void LogFilesAreKeptUntilTheyAreUploaded()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Directory.CreateDirectory(Path.Combine(DataFolder, "Logs"));
        File.WriteAllText(Path.Combine(DataFolder, "Logs", "Log_yesterday.txt"), "something strange");
        IPlayerProfile player = Manager.PlayerProfile!;
        player.DebugLogUrl = $"{ServiceAddress.Root}/{ServerDirectory.ROOT_SERVER_DATE_FILE_NAME}";
        var initializer = Manager.GetGameContext<IInitializerGameContext>()!;
        IsNetworkCut = true;
        initializer.SendLogFile(player);
        StepFrames(60);
        Assert.True(Logger.HasPendingLogFile());
        IsNetworkCut = false;
        initializer.SendLogFile(player);
        Await(() => !Logger.HasPendingLogFile(), "the upload");
        ClearErrors();
    }

    [Fact]
    public void FailedRequestShowsADialogOnlyToSignedInPlayers()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var handler = new Handler(ErrorContext);
        handler.OnStart();
        HttpErrorHandler errors = INetworkManager.Instance.HttpErrorHandler!;
        errors.HandleError("upload", (uint)HttpStatus.RequestTimeOut, "too slow");
        handler.OnUpdate();
        Assert.Null(Dialog);
        Manager.PlayerProfile!._MultiplayerState = IPlayerProfile.MultiplayerSigningState.Signed;
        handler.OnUpdate();
        Assert.Equal("NETWORKERROR_LIGHTSERVERERROR", Dialog);
        Assert.False(errors.HasPendingError);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Press(0);
        Assert.Null(Dialog);
        Assert.Equal(RetryConnectionState.Closed, ErrorContext.RetryConnectionStateProp);
        ClearErrors();
    }

    /// <summary>Services whose backend only responds with errors until <see cref="IsWorking"/> is set.</summary>
    private sealed class Refusal : DelegatingHandler
    {
        public bool IsWorking { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            IsWorking || request.RequestUri?.AbsolutePath.Contains(BackendProtocol.Path) != true
                ? base.SendAsync(request, cancellationToken)
                : Task.FromResult(new HttpResponseMessage(System.Net.HttpStatusCode.InternalServerError));
    }

    private sealed class Handler(IErrorGameContext context) : IQuorLightErrorHandler(context)
    {
        public override void OnLightErrorMessageClicked(MessageBoardButton button) => CloseErrorMessage();
    }

    /// <summary>Starts the game with a splash screen that stays behind the loading screen until the terms have appeared.</summary>
    private PreStartLevel LaunchWithASlowSplash()
    {
        Launch();
        PreStartLevel splash = Scenes.FindComponent<PreStartLevel>()!;
        splash._canvasGroupFadingDuration = 1f;
        return splash;
    }

    private static void Press(int button) => Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[button].Button.Clicked.Invoke();
}
