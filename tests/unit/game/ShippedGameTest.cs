using System.Net;
using System.Net.Http;
using System.Text.Json.Nodes;
using Database;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using MessageBoard;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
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
    /// <summary>Made content stays beside the tests, so that only stale pieces cost time.</summary>
    protected static readonly string ShippedFolder = Path.Combine(AppContext.BaseDirectory, "shipped");

    private readonly Day _day = new();
    private GameServices? _services;
    private ServiceHost? _host;

    /// <summary>Nothing reaches a server as long as this is set.</summary>
    protected bool IsNetworkCut { get; set; }

    /// <summary>Servers do what they are asked, but the game doesn't hear of it.</summary>
    protected bool AreResponsesLost { get; set; }

    /// <summary>Servers fail at whatever names this. While answers get lost, only those to it do.</summary>
    protected string? FailingRequest { get; set; }

    protected BuildReport Content { get; } = AssetsBuilder.Build(ShippedFolder);

    /// <summary>Whoever has none that don't ship is asked, and waits for them.</summary>
    protected virtual bool HasAllCircuits => true;

    /// <summary>What the services know.</summary>
    protected virtual GameRules Rules => GameRules.Read(ShippedFolder);

    /// <summary>Players may move their clock.</summary>
    protected virtual bool IsForDevelopers => false;

    /// <summary>By which the services live, and the game with them.</summary>
    protected TimeProvider Time { get; set; } = TimeProvider.System;

    protected GameManager Manager => GameManager.Instance;

    /// <summary>For what is only open on some days.</summary>
    protected void SetDate(int year, int month, int day) => SetDate(new DateTime(year, month, day, 12, 0, 0, DateTimeKind.Utc));

    /// <summary>Services that run already go over to that day. The game hears of it when it starts.</summary>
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

    /// <summary>Starts anew with the player's files of before.</summary>
    /// <param name="content">Where what ships lies, if not at the usual place.</param>
    protected void Launch(bool termsAreAccepted = false, string? content = null)
    {
        End();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = content ?? ShippedFolder });
        if (HasAllCircuits) Downloaded.All();
        StartServices();
        if (termsAreAccepted) Learner.KnowsAll();
        Scenes.Load("PreStart");
    }

    /// <summary>With all that they have stored.</summary>
    protected void StartServices()
    {
        _host = GameServices.CreateHost(Path.Combine(DataFolder, "servers"), Rules, IsForDevelopers, Time);
        _services = new GameServices(_host, WebTransfer.CreateNetwork());
        BackendRTComponent.DuelConnector = _services.Duels;
        WebTransfer.DefaultHandler = new Cable(this) { InnerHandler = _services.Handler };
    }

    /// <summary>What the services have stored of him, or of another one. The game hears of it when it asks.</summary>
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

    /// <summary>From now on nobody answers, and running duels get no more word.</summary>
    protected void StopServices()
    {
        IsNetworkCut = true;
        _services!.Dispose();
        _services = null;
    }

    /// <summary>They belong to somebody who closes his game now.</summary>
    protected void CloseHost()
    {
        _host!.RaiseClosing();
        StepFrames(10);
        StopServices();
    }

    protected void AwaitMode(DunvikGameModes mode) => Await(() => GameManager.HasInstance && Manager.CurrentGameModeType == mode
        && Manager.CurrentGameLoopState == GameLoopState.Running && !Transitions.TransitionManager.Instance.IsInTransition, $"{mode}");

    /// <summary>Whoever has won everything there finds no cloud on the map.</summary>
    protected void SeeWholeMap()
    {
        QuorPlayerProfile career = Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        Zorvik.Common.Player.QuorPlayerProgressionHelper.GiveAllStars();
        Zorvik.Common.Player.QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray()) career.SetZoneDiscovered(zone.UniqueID, true);
    }

    /// <summary>
    /// What the services tell by themselves, such as a match. Frames don't wait for that otherwise, and a duel waits some seconds of theirs
    /// for its players.
    /// </summary>
    protected static void AwaitNews(Func<bool> isTrue, string what)
    {
        WebTransfers.StepsWaitForAll = true;
        Await(isTrue, what);
        WebTransfers.StepsWaitForAll = false;
    }

    /// <summary>Of the search that has just begun.</summary>
    protected static void AwaitRival()
    {
        // A search without other players goes on for three seconds.
        StepFrames(170);
        AwaitNews(static () => MatchMaker.Instance.Status == MatchMakerStatus.Found, "a rival");
    }

    /// <summary>As soon as this question can be answered.</summary>
    protected static void AnswerDialog(string dialog, DialogButtonResult result = DialogButtonResult.Confirm)
    {
        Await(() => ConfirmDialogManager.Instance.TopMessage?.DialogUID == dialog && ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu is not null, dialog);
        UIMessageBoard board = ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu!;
        // Nobody pays for he doesn't know what.
        if (dialog is "PURCHASE_PREMIUMPAYMENT" or "PURCHASE_SOFTCONVERSION") Assert.NotEqual(LocalizationTools.GetText("PURCHASE_TITLE"), board.LocTextTitle!.GetComponent<Label>()!.Text);
        int answer = ConfirmDialogManager.Instance.TopMessage!._buttons.FindIndex(button => button.Result == result);
        board.DialogButtons[answer].Button.Clicked.Invoke();
        StepFrames(2);
    }

    /// <summary>Presses what the game asks for, until it goes on.</summary>
    protected void DismissDialogs()
    {
        for (int i = 0; i < 100; i++)
        {
            StepFrames(20);
            // Whoever waits may quit, too.
            int onwards = ConfirmDialogManager.Instance.TopMessage?._buttons.FindIndex(static button => button.Result == DialogButtonResult.Confirm) ?? -1;
            if (onwards >= 0 && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true } board) board.DialogButtons[onwards].Button.Clicked.Invoke();
            else if (GSManager.Instance.IsConnected && Manager.GetGameContext<IErrorGameContext>()!.RetryConnectionStateProp == RetryConnectionState.Closed && !ConfirmDialogManager.Instance.HaveCurrentMessage) break;
        }
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(20);
    }

    protected static void AwaitMusic(string name) =>
        Await(() => MusicManager.Instance.GetComponent<SoundSource>() is { IsPlaying: true } source && source.Clip!.Name == name, $"the music \"{name}\"");

    /// <summary>Over the team's livery they are pictures, named like what they show. A painted car carries them letter by letter, in three places at first.</summary>
    protected static string[] FindNumbers(Actor car)
    {
        List<StickerOperation> stickers = car.GetComponent<VehicleSticker>()!.Description.Operations.ConvertAll(static operation => (StickerOperation)operation);
        StickerFontAsset? font = car.GetComponent<KivoCustomizer>()?.FindStickerFont(StickerFont.Default);
        if (font is null || !stickers.Exists(sticker => sticker.Resource.StickerTexture == font.Atlas)) return [.. stickers.Skip(1).Select(static sticker => sticker.Resource.StickerTexture?.Name ?? "")];
        string letters = string.Concat(stickers.Select(sticker => font._glyphs.Find(glyph =>
            KivoCustomizer.TryGetFontStickerData(glyph.Character, font, font.Atlas.Width, font.Atlas.Height, out Rect part) && part == sticker.Resource.TextureRect).Character));
        return [.. letters.Chunk(Math.Max(1, letters.Length / DefaultCustomization.NumberPlaces.Length)).Select(static number => new string(number))];
    }

    protected static SinglePlayerMenuPanel OpenSingleRacePage()
    {
        if (Scenes.FindComponent<SinglePlayerMenuPanel>() == null) Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
        return Scenes.FindComponent<SinglePlayerMenuPanel>()!;
    }

    /// <summary>Into what comes next in the grand prix of the circuit that is on the page of single races.</summary>
    protected void DriveGrandPrix()
    {
        OpenSingleRacePage().RaceGrandPrix();
        GoIntoSession();
    }

    /// <summary>From the page of a grand prix.</summary>
    protected void GoIntoSession()
    {
        for (int i = 0; i < 200 && Manager.CurrentGameMode is Common.MainMenu.MainMenu; i++)
        {
            // What the last race has brought comes first.
            if (KivoXpLevelUpRewardsWidget.TryGetInstance is { IsDisplaying: true } || KivoRewardFeedbackManager.TryGetInstance is { IsShowing: true }) InputDriver.Tap(Key.Return);
            else if (!Transitions.TransitionManager.Instance.IsInTransition) NextSession.GoOn();
            StepFrames(20);
        }
    }

    /// <summary>Alone on a circuit, from the moment on in which the car may go.</summary>
    protected TimeAttackMode DriveAlone(string circuit)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, FindRace(circuit));
        AwaitMode(DunvikGameModes.TimeAttack);
        return (TimeAttackMode)AwaitStart();
    }

    /// <summary>The race on this circuit that the page of single races offers, from the moment on in which the cars may go.</summary>
    protected SingleRaceMode RaceOn(string circuit, GameDifficulty difficulty = GameDifficulty.Easy)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        BeginSingleRace(circuit, SegmentType.RaceStart, difficulty);
        return (SingleRaceMode)AwaitStart();
    }

    /// <summary>From the menu, up to the film of the grid.</summary>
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
            while (toggle.ActiveStateIndex != place) toggle.ActivateNextState(1);
        }
    }

    protected static KivoRace FindSingleRace(string circuit)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int track = catalog.FindTrack(circuit)!.UniqueID;
        return catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track);
    }

    /// <summary>Some levels are only raced from the world map.</summary>
    private static IRace FindRace(string circuit) => DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack(circuit) is null
        && MapElementCatalog.Current is { } map && map.FindTrack(circuit) is TrackElement track ? map.ContructRaceListUsingTrack(track.UniqueID)[0] : FindSingleRace(circuit);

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

    private sealed class Cable(ShippedGameTest test) : DelegatingHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (test.IsNetworkCut) throw new HttpRequestException("The cable is out");
            bool isMeant = test.FailingRequest is not { } word || request.Content is { } asked && (await asked.ReadAsStringAsync(cancellationToken)).Contains(word, StringComparison.Ordinal);
            if (test.FailingRequest is not null && isMeant && !test.AreResponsesLost) return new HttpResponseMessage(HttpStatusCode.InternalServerError);
            HttpResponseMessage answer = await base.SendAsync(request, cancellationToken);
            if (!test.AreResponsesLost || !isMeant) return answer;
            answer.Dispose();
            throw new HttpRequestException("The answer got lost");
        }
    }

    /// <summary>
    /// Ends the game and its services as if their process were killed now: what they would still write doesn't count.
    /// </summary>
    protected void Kill()
    {
        // Frames stepped by hand pass faster than real time: a disk would long have had what was saved some of them ago.
        Preferences.PendingWrite.Wait();
        string left = DataFolder + ".left";
        foreach (string file in Directory.EnumerateFiles(DataFolder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(left, Path.GetRelativePath(DataFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            try
            {
                File.Copy(file, copy);
            }
            catch (FileNotFoundException)
            {
                // A new version, which has just taken the place of the old one.
            }
        }
        End();
        Directory.Delete(DataFolder, recursive: true);
        Directory.Move(left, DataFolder);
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
