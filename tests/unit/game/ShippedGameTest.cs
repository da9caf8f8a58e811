using System.Net;
using System.Net.Http;
using System.Text.Json.Nodes;
using Database;
using MessageBoard;
using SDL;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Servers;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Tests.Game;

/// <summary>The game as it ships, with its services in the same process, and no window.</summary>
public abstract class ShippedGameTest : EngineTest
{
    /// <summary>Folder of the built content. It is kept between test runs to save build time.</summary>
    protected static readonly string ShippedFolder = Path.Combine(AppContext.BaseDirectory, "shipped");

    private readonly Day _day = new();
    private GameServices? _services;
    private ServiceHost? _host;

    /// <summary>Whether the network is cut, so that no request reaches a server.</summary>
    protected bool IsNetworkCut { get; set; }

    /// <summary>Whether all downloads of content fail, while the services respond.</summary>
    protected bool AreDownloadsCut { get; set; }

    /// <summary>Whether the responses of servers are lost after the requests have been processed.</summary>
    protected bool AreResponsesLost { get; set; }

    /// <summary>
    /// Requests that contain this text fail. With <see cref="AreResponsesLost"/>, the servers process these requests, but their responses are lost.
    /// </summary>
    protected string? FailingRequest { get; set; }

    protected BuildReport Content { get; } = AssetsBuilder.Build(ShippedFolder);

    /// <summary>Whether all circuits are installed. If false, the player has to download some of them.</summary>
    protected virtual bool HasAllCircuits => true;

    /// <summary>The rules that the services use.</summary>
    protected virtual GameRules Rules => GameRules.Read(ShippedFolder);

    /// <summary>Whether the services accept developer requests, for example to add money or change the clock.</summary>
    protected virtual bool IsForDevelopers => false;

    /// <summary>The clock of the services, which also sets the game's.</summary>
    protected TimeProvider Time { get; set; } = TimeProvider.System;

    protected GameManager Manager => GameManager.Instance;

    /// <summary>Sets the date. The time is noon (UTC).</summary>
    protected void SetDate(int year, int month, int day) => SetDate(new DateTime(year, month, day, 12, 0, 0, DateTimeKind.Utc));

    /// <summary>
    /// Changes the date. The game uses it from its next start on. The services use it immediately, unless they started before the first call.
    /// </summary>
    protected void SetDate(DateTime time)
    {
        _day.Offset = time - DateTime.UtcNow;
        Time = _day;
    }

    private sealed class Day : TimeProvider
    {
        public TimeSpan Offset { get; set; }

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + Offset;
    }

    /// <summary>Starts the game, or restarts it with the player's stored files.</summary>
    /// <param name="content">Folder of the shipped content, if not the usual one.</param>
    protected void Launch(bool termsAreAccepted = false, string? content = null)
    {
        End();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = content ?? ShippedFolder });
        if (HasAllCircuits)
            Downloaded.CacheAll();
        StartServices();
        if (termsAreAccepted)
            Learner.SkipTermsAndTutorials();
        Scenes.Load("PreStart");
    }

    /// <summary>Starts the services with everything that they have stored.</summary>
    protected void StartServices()
    {
        _host = GameServices.CreateHost(Path.Combine(DataFolder, "servers"), Rules, IsForDevelopers, Time);
        _services = new GameServices(_host, WebTransfer.CreateNetwork());
        BackendRTComponent.DuelConnector = _services.Duels;
        WebTransfer.DefaultHandler = new FaultyConnection(this) { InnerHandler = _services.Handler };
    }

    /// <summary>Changes the stored data of the player or of another account. The game receives the change with a later response.</summary>
    protected void ChangePlayer(Action<JsonObject> change, string? account = null)
    {
        using var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db"));
        account ??= KivoPlayerProfile.Current!.ServerUID;
        database.Transact(opened =>
        {
            JsonObject player = Players.Read(opened, account);
            change(player);
            return Players.Write(opened, account, player);
        });
    }

    /// <summary>Stops the services. Requests get no response any more, and duels in progress receive no messages.</summary>
    protected void StopServices()
    {
        IsNetworkCut = true;
        _services!.Dispose();
        _services = null;
    }

    /// <summary>Closes the services like a host who ends the game.</summary>
    protected void CloseHost()
    {
        _host!.RaiseClosing();
        StepFrames(10);
        StopServices();
    }

    /// <summary>Clicks the X of the window.</summary>
    protected static void CloseWindow() =>
        NativeEvents.Raise(new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED });

    protected void AwaitMode(DunvikGameModes mode) =>
        Await(
            () =>
                GameManager.HasInstance
                && Manager.CurrentGameModeType == mode
                && Manager.CurrentGameLoopState == GameLoopState.Running
                && !Transitions.TransitionManager.Instance.IsInTransition,
            $"{mode}"
        );

    /// <summary>Gives the player all stars, so that no clouds are left on the map.</summary>
    protected void UnlockWholeMap()
    {
        QuorPlayerProfile career = Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        Zorvik.Common.Player.QuorPlayerProgressionHelper.GiveAllStars();
        Zorvik.Common.Player.QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray())
            career.SetZoneDiscovered(zone.UniqueID, true);
    }

    /// <summary>
    /// Waits for a message that the services send without a request, such as a match. Frames run in real time, because the services count real
    /// seconds.
    /// </summary>
    protected static void AwaitServiceMessage(Func<bool> isTrue, string what)
    {
        WebTransfers.StepsWaitForAll = true;
        Await(isTrue, what);
        WebTransfers.StepsWaitForAll = false;
    }

    /// <summary>Waits for the rival of the search that has just begun.</summary>
    protected static void AwaitRival()
    {
        // A search without other players takes three seconds.
        StepFrames(170);
        AwaitServiceMessage(static () => MatchMaker.Instance.Status == MatchMakerStatus.Found, "a rival");
    }

    /// <summary>Answers this dialog as soon as that is possible.</summary>
    protected static void AnswerDialog(string dialog, DialogButtonResult result = DialogButtonResult.Confirm)
    {
        Await(
            () =>
                ConfirmDialogManager.Instance.TopMessage?.DialogUID == dialog
                && ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu is not null,
            dialog
        );
        UIMessageBoard board = ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu!;
        // The dialog must say what the player pays for.
        if (dialog is "PURCHASE_PREMIUMPAYMENT" or "PURCHASE_SOFTCONVERSION")
            Assert.NotEqual(LocalizationTools.GetText("PURCHASE_TITLE"), board.LocTextTitle!.GetComponent<Label>()!.Text);
        int answer = ConfirmDialogManager.Instance.TopMessage!._buttons.FindIndex(button => button.Result == result);
        board.DialogButtons[answer].Button.Clicked.Invoke();
        StepFrames(2);
    }

    /// <summary>Confirms the game's dialogs until the main menu is back.</summary>
    protected void DismissDialogs()
    {
        for (int i = 0; i < 100; i++)
        {
            StepFrames(20);
            // Only press buttons that confirm, because other buttons may quit the game.
            int onwards = ConfirmDialogManager.Instance.TopMessage?._buttons.FindIndex(static button =>
                button.Result == DialogButtonResult.Confirm
            ) ?? -1;
            if (onwards >= 0 && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true } board)
                board.DialogButtons[onwards].Button.Clicked.Invoke();
            else if (IsConnected() && !ConfirmDialogManager.Instance.HaveCurrentMessage)
                break;
        }
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(20);

        bool IsConnected() =>
            GSManager.Instance.IsConnected
            && Manager.GetGameContext<IErrorGameContext>()!.RetryConnectionStateProp == RetryConnectionState.Closed;
    }

    protected static void AwaitMusic(string name) =>
        Await(
            () => MusicManager.Instance.GetComponent<SoundSource>() is { IsPlaying: true } source && source.Clip!.Name == name,
            $"the music \"{name}\""
        );

    /// <summary>
    /// Returns the numbers on a car. A team's livery has one picture for a whole number. A painted car has one sticker for each character.
    /// </summary>
    protected static string[] FindNumbers(Actor car)
    {
        List<StickerOperation> stickers = car.GetComponent<VehicleSticker>()!
            .Description.Operations.ConvertAll(static operation => (StickerOperation)operation);
        StickerFontAsset? font = car.GetComponent<KivoCustomizer>()?.FindStickerFont(StickerFont.Default);
        if (font is null || !stickers.Exists(sticker => sticker.Resource.StickerTexture == font.Atlas))
            return [.. stickers.Skip(1).Select(static sticker => sticker.Resource.StickerTexture?.Name ?? "")];
        string letters = string.Concat(stickers.Select(FindCharacter));
        return
        [
            .. letters
                .Chunk(Math.Max(1, letters.Length / DefaultCustomization.NumberPlaces.Length))
                .Select(static number => new string(number)),
        ];

        char FindCharacter(StickerOperation sticker) => font._glyphs.Find(glyph => IsShownBy(glyph.Character, sticker)).Character;

        bool IsShownBy(char character, StickerOperation sticker) =>
            KivoCustomizer.TryGetFontStickerData(character, font, font.Atlas.Width, font.Atlas.Height, out Rect part)
            && part == sticker.Resource.TextureRect;
    }

    protected static SinglePlayerMenuPanel OpenSingleRacePage()
    {
        if (Scenes.FindComponent<SinglePlayerMenuPanel>() == null)
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
        return Scenes.FindComponent<SinglePlayerMenuPanel>()!;
    }

    /// <summary>Starts the next session of the grand prix on the selected circuit.</summary>
    protected void StartGrandPrix()
    {
        OpenSingleRacePage().RaceGrandPrix();
        StartSession();
    }

    /// <summary>Starts the next session from the page of a grand prix.</summary>
    protected void StartSession()
    {
        for (int i = 0; i < 200 && Manager.CurrentGameMode is Common.MainMenu.MainMenu; i++)
        {
            // Rewards of the last race are shown first.
            if (
                KivoXpLevelUpRewardsWidget.TryGetInstance is { IsDisplaying: true }
                || KivoRewardFeedbackManager.TryGetInstance is { IsShowing: true }
            )
                InputDriver.Tap(Key.Return);
            else if (!Transitions.TransitionManager.Instance.IsInTransition)
                NextSession.PressNext();
            StepFrames(20);
        }
    }

    /// <summary>Starts a solo drive on a circuit, and returns when the car may go.</summary>
    protected TimeAttackMode StartSoloDrive(string circuit)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, FindRace(circuit));
        AwaitMode(DunvikGameModes.TimeAttack);
        return (TimeAttackMode)AwaitStart();
    }

    /// <summary>Starts the single race on this circuit, and returns when the cars may go.</summary>
    protected SingleRaceMode StartRaceOn(string circuit, GameDifficulty difficulty = GameDifficulty.Easy)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        BeginSingleRace(circuit, SegmentType.RaceStart, difficulty);
        return (SingleRaceMode)AwaitStart();
    }

    /// <summary>Starts a single race from the menu, up to the cinematic of the grid.</summary>
    protected SingleRaceMode BeginSingleRace(string circuit, SegmentType segment, GameDifficulty difficulty = GameDifficulty.Easy)
    {
        SinglePlayerMenuPanel page = OpenSingleRacePage();
        Choose(page._tracksToggle, FindSingleRace(circuit).UniqueID);
        Choose(page._raceTypeToggle, segment);
        Choose(page._difficultyToggle, difficulty);
        page.OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        return (SingleRaceMode)Manager.CurrentGameMode!;

        static void Choose(MultiStateToggleButton toggle, object value)
        {
            int place = toggle.FindStateWithCustomData(value);
            while (toggle.ActiveStateIndex != place)
                toggle.ActivateNextState(1);
        }
    }

    protected static KivoRace FindSingleRace(string circuit)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int track = catalog.FindTrack(circuit)!.UniqueID;
        return catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track);
    }

    /// <summary>Returns a race on a circuit. Some circuits only have races on the world map.</summary>
    private static IRace FindRace(string circuit) =>
        DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack(circuit) is null
        && MapElementCatalog.Current is { } map
        && map.FindTrack(circuit) is TrackElement track
            ? map.ContructRaceListUsingTrack(track.UniqueID)[0]
            : FindSingleRace(circuit);

    private IRaceMode AwaitStart()
    {
        var race = (IRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        return race;
    }

    public override void Dispose()
    {
        End();
        base.Dispose();
    }

    private sealed class FaultyConnection(ShippedGameTest test) : DelegatingHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            bool isDownload = request.RequestUri!.AbsolutePath.Contains("DownloadableData", StringComparison.Ordinal);
            if (test.IsNetworkCut || (test.AreDownloadsCut && isDownload))
                throw new HttpRequestException("The network is cut");
            bool isMeant = test.FailingRequest is not { } word || await ContainsAsync(request, word, cancellationToken);
            if (test.FailingRequest is not null && isMeant && !test.AreResponsesLost)
                return new HttpResponseMessage(HttpStatusCode.InternalServerError);
            HttpResponseMessage answer = await base.SendAsync(request, cancellationToken);
            if (!test.AreResponsesLost || !isMeant)
                return answer;
            answer.Dispose();
            throw new HttpRequestException("The response was lost");
        }

        private static async Task<bool> ContainsAsync(HttpRequestMessage request, string word, CancellationToken cancellationToken) =>
            request.Content is { } content && (await content.ReadAsStringAsync(cancellationToken)).Contains(word, StringComparison.Ordinal);
    }

    /// <summary>Ends the game and its services like a killed process. Data that they haven't written yet is lost.</summary>
    protected void Kill()
    {
        // Test frames pass faster than real time. In a real game, the disk would have finished this write long ago.
        Preferences.PendingWrite.Wait();
        string left = DataFolder + ".left";
        CopyFiles(DataFolder, left);
        End();
        Directory.Delete(DataFolder, recursive: true);
        Directory.Move(left, DataFolder);
    }

    protected static void CopyFiles(string from, string to)
    {
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            try
            {
                File.Copy(file, copy);
            }
            catch (FileNotFoundException)
            {
                // This was a temporary file, which has been renamed or deleted in the meantime.
            }
        }
    }

    private void End()
    {
        GameLoop.Stop();
        _services?.Dispose();
        _services = null;
        BackendRTComponent.DuelConnector = null;
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
    }
}
