using System.Net.Http;
using MessageBoard;
using Network;
using Rewards;
using Social;
using SocialGameplay;
using Zorvik.Assets.Series;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Social;

/// <summary>Players on one host become friends, and can restore their save on other machines.</summary>
public sealed class ClubTests : ShippedGameTest
{
    private readonly List<Result> _results = [];

    private static ClubWindow Window => Scenes.FindComponent<ClubWindow>(includeInactive: true)!;
    private static FacebookAPI Way => SocialManager.GetSocialAPI<FacebookAPI>()!;

    public ClubTests() => Club.Invitation = new ServerInvitation("10.0.0.1", 27750, new string('a', 32));

    [Fact]
    public void ClubCodeConnectsFriendsAndRestoresTheSave()
    {
        StartOnNewMachine("ADA");
        JoinClub();
        string code = Club.Code;
        string ada = Manager.PlayerProfile!.ServerUID;
        string member = Way.UserId;
        Assert.Equal(14, code.Length);
        Assert.Empty(SocialManager.FriendsManager.Friends);

        // The next launch connects automatically.
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => SocialGameplayManager.Instance.IsConnected(SocialType.Facebook) && Way.UserId == member, "the connection");
        Assert.False(Window.IsOpen);
        Assert.False(SocialGameplayManager.Instance.IsFirstConnection(SocialType.Facebook));

        JoinAsAFriendOfAda();
        RefuseToLinkAda(code);
        RestoreTheSaveOfAda(code, ada);
        LinkAdaToAnotherSave(code, member);
    }

    /// <summary>BEN joins, gets ADA as a friend, and loads ADA's helmet.</summary>
    private void JoinAsAFriendOfAda()
    {
        StartOnNewMachine("BEN");
        JoinClub();
        Friend friend = Assert.Single(SocialManager.FriendsManager.Friends);
        Assert.Equal("ADA", friend.Name);
        Texture? helmet = null;
        friend.LoadImage(picture => helmet = picture);
        Await(() => helmet != null, "the helmet");
    }

    /// <summary>CAT enters ADA's code. It belongs to another save, so the player must choose between the two saves.</summary>
    private void RefuseToLinkAda(string code)
    {
        StartOnNewMachine("CAT");
        Connect();
        Enter("AAAA-AAAA-AAAA");
        Await(() => Window._errorLabel.Text.Length > 0, "the refusal");
        Enter(code.ToLowerInvariant());
        SharingAccountMenu menu = AwaitChoice();
        Assert.Equal("CAT", NameOn(menu._localSaveSummarize));
        Assert.Equal("ADA", NameOn(menu._distantSaveSummarize));
        menu.OnDontConnectButtonPressed();
        Press(DialogButtonResult.Confirm);
        AwaitResult(Result.Cancelled);
        Assert.False(SocialGameplayManager.Instance.IsConnected(SocialType.Facebook));
    }

    /// <summary>CAT enters the code again, and continues with ADA's save.</summary>
    private void RestoreTheSaveOfAda(string code, string ada)
    {
        string cat = Manager.PlayerProfile!.ServerUID;
        Connect();
        Assert.Equal(code, Window._code.Text);
        Enter(code);
        AwaitChoice().OnCloudSaveButtonPressed();
        Press(DialogButtonResult.Cancel);
        Assert.Equal(cat, Manager.PlayerProfile.ServerUID);
        AwaitChoice().OnCloudSaveButtonPressed();
        Press(DialogButtonResult.Confirm);
        AwaitResult(Result.Success);
        Assert.True(SharingAccountManager.Instance.DuringMigration);
        Press(DialogButtonResult.Confirm);
        Await(() => Manager.PlayerProfile.IsSigned() && Manager.PlayerProfile.ServerUID == ada, "the other save");
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal("ADA", Manager.PlayerProfile.Nickname);
        Assert.False(SharingAccountManager.Instance.DuringMigration);

        // The machine can still sign in to the restored save at the next launch.
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(ada, Manager.PlayerProfile.ServerUID);
        ClearErrors();
    }

    /// <summary>DAN enters the code, but keeps the save. The code's membership moves from the other save to this one.</summary>
    private void LinkAdaToAnotherSave(string code, string member)
    {
        StartOnNewMachine("DAN");
        string dan = Manager.PlayerProfile!.ServerUID;
        Connect();
        Enter(code);
        AwaitChoice().OnLocalSaveButtonPressed();
        Press(DialogButtonResult.Confirm);
        AwaitResult(Result.Success);
        Assert.Equal(dan, Manager.PlayerProfile.ServerUID);
        Assert.Equal(member, Way.UserId);
    }

    [Fact]
    public void ClubMembersGetOneRewardAndCanSeeAndInviteFriends()
    {
        StartOnNewMachine("ADA");
        float before = Manager.PlayerProfile!.WalletProfile.ResourcePoints;
        JoinClub();
        ReadThanksForJoining();
        Assert.Equal(before + 250f, Manager.PlayerProfile.WalletProfile.ResourcePoints);
        Assert.False(SocialRewardsManager.Instance.IsFirstConnectionToFacebook());
        Assert.Equal(
            "Join the club",
            SocialRewardsManager.Instance.GetSocialButtonString(SocialType.Facebook, SocialActionType.Connection)
        );
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => SocialGameplayManager.Instance.IsConnected(SocialType.Facebook), "the connection");
        StepFrames(60);
        Assert.Equal(before + 250f, Manager.PlayerProfile!.WalletProfile.ResourcePoints);
        Assert.False(RewardMessageManager.Instance.RewardUIOpened);

        StartOnNewMachine("BEN");
        // From now on, the login may only be sent for signing in to the career on the map.
        Letters letters = new(Manager.PlayerProfile!.AuthLogin) { InnerHandler = WebTransfer.DefaultHandler };
        WebTransfer.DefaultHandler = letters;
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        var friends = new BundledMenuContainer<UISocialMenu>(
            InvitationManager.Instance.Transform.Parent,
            UIHeaderMenu.SocialMenuPath,
            static menu => MenuContext.MenuContextManager.PushContext(new MenuContextSocial(menu, UISocialMenu.SocialCategory.Invite, null))
        );
        friends.LoadMenu();
        Await(() => friends.ContainedMenu is not null, "the friends");
        UISocialMenu menu = friends.ContainedMenu!;
        FriendListPanel list = Assert.IsType<FriendListPanel>(menu.CurrentPanel);
        Assert.Null(list.FriendNavigator);
        list.FacebookConnectionButton!.Clicked.Invoke();
        Await(() => Window.IsOpen, "the club's question");
        Window.OnNew();
        Await(() => list.FriendNavigator?.GridLayout.GetActiveChildById(0) is not null, "the list");
        FriendGameplayCard card = list.FriendNavigator!.GridLayout.GetActiveChildById(0)!.GetComponent<FriendGameplayCard>()!;
        Await(() => card._friendPortrait.Texture != null, "the helmet");
        Assert.Equal("ADA", card._friendName.Text);
        Assert.False(list.FacebookConnectionButton.SceneObject.ActiveSelf);
        OpenAndCloseThePanelOf(card);
        Assert.True(menu.IsEnabled());
        list.FriendNavigator.OnSearchEndEdit("b");
        Assert.Equal(0, list.FriendNavigator.GridLayout.NbVirtualChildren);
        list.FriendNavigator.OnSearchEndEdit("da");
        Assert.Equal(1, list.FriendNavigator.GridLayout.NbVirtualChildren);

        CopyTheInvitation(menu);
        Assert.True(letters.Read > 10);
        // The career on the map has its own sign-in.
        Assert.All(letters.WithSecret, static letter => Assert.Contains("/Users/Login ", letter));
        ClearErrors();
    }

    private static void ReadThanksForJoining()
    {
        Await(() => RewardMessageManager.Instance.RewardUIOpened, "the thanks");
        RewardMessageUI thanks = Scenes.FindComponent<RewardMessageUI>()!;
        Assert.Equal("For joining the club", thanks.GetComponentInChildren<SocialRewardFooter>()!._socialAction.Label!.Text);
        Await(
            () =>
            {
                if (thanks != null)
                    thanks.Next();
                return !SocialRewardsManager.Instance.WaitingForSocialReward;
            },
            "the end of the thanks"
        );
    }

    /// <summary>The career on the map shows more about a friend.</summary>
    private static void OpenAndCloseThePanelOf(FriendGameplayCard card)
    {
        Await(static () => CareerConnection.Signed is not null, "the career");
        card.OnFriendClick();
        Await(static () => Scenes.FindComponent<UIMapPlayerInfoPanel>() is { Player.Nickname: "ADA" }, "the friend's panel");
        card.OnFriendClick();
        StepFrames(5);
        Assert.Null(Scenes.FindComponent<UIMapPlayerInfoPanel>());
        // Going back closes the panel, too, and leaves the list of friends open.
        card.OnFriendClick();
        Await(static () => Scenes.FindComponent<UIMapPlayerInfoPanel>() is { Player.Nickname: "ADA" }, "the friend's panel");
        InputDriver.Tap(Key.Escape);
        StepFrames(5);
        Assert.Null(Scenes.FindComponent<UIMapPlayerInfoPanel>());
    }

    private static void CopyTheInvitation(UISocialMenu menu)
    {
        // Opened twice, the menu still lists each provider once.
        menu.InviteFriendsButtonPressed();
        Await(static () => Scenes.FindComponent<UIInvitationMenu>() is { ProviderItems.Count: 1 }, "the invitation menu");
        menu.InviteFriendsButtonPressed();
        StepFrames(5);
        Clipboard.Text = "";
        Assert.Single(Scenes.FindComponent<UIInvitationMenu>()!.ProviderItems).OnItemClicked();
        Await(static () => Clipboard.Text == Club.InvitationLine, "the line");
    }

    /// <summary>The player joins and leaves the club with keys only.</summary>
    [Fact]
    public void ClubCanBeJoinedAndLeftWithTheKeyboard()
    {
        OneDevice hand = new("keys");
        StartOnNewMachine("ADA");
        (KivoSocialButton button, ClubCard card) = OpenSettings();
        Assert.False(card._rows.ActiveSelf);
        // The first press opens the club's window. The second press must not confirm this window.
        hand.GoTo(control => ReferenceEquals(control, button._button), "the club");
        hand.Press(pause: 12);
        hand.Press();
        Assert.True(Window.IsOpen);
        Assert.True(Window._newButton.Interactable);
        Assert.Equal("", Club.Code);
        hand.Choose(Window._newButton);
        Await(() => RewardMessageManager.Instance.RewardUIOpened, "the thanks");
        for (int presses = 0; RewardMessageManager.Instance.RewardUIOpened; presses++)
        {
            Assert.True(presses < 10, "the thanks don't end");
            StepFrames(60);
            hand.Press();
        }
        string code = Club.Code;
        Assert.True(card._rows.ActiveSelf);
        Assert.Equal(code, card._code.Text);
        Assert.Equal("On", button._status.Text);
        hand.Choose(button._button);
        AwaitMessage();
        hand.Press();
        Assert.Equal((false, "Not connected"), (card._rows.ActiveSelf, button._status.Text));
        // The machine has stored the code, so confirming restores the same membership.
        hand.Choose(button._button);
        Await(() => Window.IsOpen, "the club's question");
        StepFrames(5);
        hand.Press();
        Await(
            () => card._rows.ActiveSelf && SocialGameplayManager.Instance.GetSocialAPI(SocialType.Facebook)!.IsConnected(),
            "the reconnection"
        );
        Assert.Equal(code, Club.Code);
        StepFrames(120);

        // A player who already has a save reads what linking means, and decides against it.
        StartOnNewMachine("BEN");
        (button, card) = OpenSettings();
        hand.Choose(button._button);
        Await(() => Window.IsOpen, "the club's question");
        Window._code.Text = code;
        StepFrames(5);
        hand.Choose(Window._enterButton);
        AwaitChoice();
        StepFrames(40);
        hand.Choose("What does this mean?");
        Assert.Equal("Okay", OneDevice.Describe(OneDevice.Selected));
        hand.GoBack();
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage, "one press closes one thing");
        hand.Choose("Don't link");
        AwaitMessage();
        hand.Choose("Okay");
        StepFrames(60);
        Assert.Equal((false, "Not connected"), (card._rows.ActiveSelf, button._status.Text));
        ClearErrors();

        static void AwaitMessage()
        {
            Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the message");
            StepFrames(40);
        }

        static (KivoSocialButton, ClubCard) OpenSettings()
        {
            Scenes.FindComponent<MainMenuOptions>()!.ShowSettingsPanel();
            SettingsMenuPanel panel = Scenes.FindComponent<SettingsMenuPanel>()!;
            panel.ShowPreferencesPanel();
            StepFrames(30);
            return (
                panel.GetComponentInChildren<KivoSocialPanel>()!._facebookConnection,
                panel.GetComponentInChildren<ClubCard>(includeInactive: true)!
            );
        }
    }

    /// <summary>Players with all stars of a race see their friends' times on the map, and can race against their friends' ghosts.</summary>
    [Fact]
    public void FriendsTimesAndGhostsAreAvailableOnTheMap()
    {
        Join("ADA", 200.5f);
        string ada = Way.UserId;
        Join("BEN", 210f);
        Await(
            static () =>
            {
                Scenes.FindComponent<RewardMessageUI>()?.Next();
                return !SocialRewardsManager.Instance.WaitingForSocialReward;
            },
            "the end of the thanks"
        );
        QuorPlayerProgressionHelper.GiveAllStars();
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => global::Map.Map.Current is { ChooseRaceMenu: not null } map && map.CanClickOnMapInfo(), "the map");
        UIChooseRaceMenu choice = UIMapHelper.ShowChooseRaceMenu(SeriesIds.MapChampionships, SeriesIds.MapCareerRaces, ownerContext: null)!;
        UIFriendLeaderboard friends = choice.FriendLeaderboard!;
        Await(() => friends._grid.GetActiveChildById(1) is not null, "the times");
        StepFrames(5);
        FriendLeaderboardCard[] cards =
        [
            .. Enumerable.Range(0, 2).Select(i => friends._grid.GetActiveChildById(i)!.GetComponent<FriendLeaderboardCard>()!),
        ];
        Assert.Equal(
            [("1st", "ADA", "03:20:50"), ("2nd", "<#F29B00>BEN", "03:30:00")],
            cards.Select(static card =>
                (card._rankText.Text, card._nameText.Text, card._timeText.Text.Split('>') is [.., var end, ""] ? end.Split('<')[0] : "")
            )
        );
        Assert.Equal(ada, cards[0].Container!.Friend!.UserId);
        Assert.True(cards[0].Container!.IsConnected);
        Assert.True(cards[1]._playerHighlight!.SceneObject.ActiveSelf);

        // Players who have left the club are asked to rejoin first.
        var services = new GhostRequestRecorder(global::Network.RequestHelper.Instance);
        global::Network.RequestHelper.Implementation = services;
        Way.Close();
        Await(
            () => !Way.IsConnected() && choice._buttonVsFriends!.IsInteractable() && choice._buttonVsFriends.SceneObject.ActiveInHierarchy,
            "the button for friends"
        );
        choice._buttonVsFriends!.Clicked.Invoke();
        Press(DialogButtonResult.Confirm);
        Await(() => Window.IsOpen, "the club's question");
        Enter(Club.Code);
        AwaitMode(DunvikGameModes.TimeAttack);
        Assert.Equal("ADA", services.Friends);
        ClearErrors();

        void Join(string name, float seconds)
        {
            StartOnNewMachine(name);
            JoinClub();
            AwaitThanks();
            Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
            UploadRun(seconds);
        }
    }

    private void UploadRun(float seconds)
    {
        bool isKept = false;
        var run = new QuorGhostInfo(
            Manager.PlayerProfile!.ServerUID,
            "",
            SeriesIds.MapCareerRaces,
            SeriesIds.MapChampionships,
            "",
            DunvikGameModes.Derby,
            7,
            1.5f,
            new QuorProfile.QuorVehicleProfile
            {
                UniqueID = 1,
                DescUniqueID = 2,
                ModelDescUniqueID = 3,
            },
            seconds,
            1,
            7,
            Platform.PC,
            false,
            false,
            null,
            null
        );
        CareerConnection.WithCareer(career =>
            CareerConnection
                .Find<QuorGhostManagerService>()!
                .PerformUploadGhost(career!, run, null, result => isKept = result == QuorGhostUploadResult.Success)
        );
        Await(() => isKept, "the time");
    }

    [Fact]
    public void ClubCanBeJoinedAfterAFailedAttempt()
    {
        StartOnNewMachine("ADA");
        Connect();
        IsNetworkCut = true;
        Window.OnNew();
        Await(() => Window._errorLabel.Text.Length > 0, "the problem");
        IsNetworkCut = false;
        Window.OnNew();
        AwaitResult(Result.Success);
        Assert.False(Window.IsOpen);
        AwaitThanks();
        ClearErrors();
    }

    /// <summary>Membership ends only if the code is refused or the player leaves.</summary>
    [Fact]
    public void ClubMembershipSurvivesAnUnavailableHost()
    {
        StartOnNewMachine("ADA");
        JoinClub();
        AwaitThanks();
        FailingRequest = ClubProtocol.Code;
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(300);
        Assert.False(SocialGameplayManager.Instance.IsConnected(SocialType.Facebook));
        FailingRequest = null;
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => SocialGameplayManager.Instance.IsConnected(SocialType.Facebook) && Way.UserId.Length > 0, "the connection");
        Assert.False(Window.IsOpen);
        ClearErrors();
    }

    /// <summary>The host stops responding while the player connects. The next attempt must work, and no waiting indicator may remain.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClubConnectionResumesAfterAnInterruption(bool isChoosing)
    {
        string code = "";
        if (isChoosing)
        {
            StartOnNewMachine("EVE");
            JoinClub();
            code = Club.Code;
        }
        StartOnNewMachine("ADA");
        Scenes.FindComponent<MainMenuOptions>()!.ShowSettingsPanel();
        SettingsMenuPanel panel = Scenes.FindComponent<SettingsMenuPanel>()!;
        panel.ShowPreferencesPanel();
        KivoSocialButton button = panel.GetComponentInChildren<KivoSocialPanel>()!._facebookConnection;
        PressAccount();
        if (isChoosing)
        {
            Enter(code);
            AwaitChoice();
        }
        else
        {
            Window.OnNew();
            Await(() => Way.GetState() == SocialAPI.State.Connected, "the club");
        }
        IsNetworkCut = true;
        if (isChoosing)
        {
            Scenes.FindComponent<SharingAccountMenu>()!.OnLocalSaveButtonPressed();
            Press(DialogButtonResult.Confirm);
        }
        // The game only notices the lost connection when it sends a request.
        else
            global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        StepFrames(1200);
        Assert.True(button.Enabled);
        // Either a banner or a dialog says that the game is reconnecting.
        Assert.InRange(ConfirmDialogManager.Instance._queuedDialogs.Count, isChoosing ? 1 : 0, 1);
        Assert.False(AsyncOperationWaitingManager.Instance.Canvas.SceneObject.ActiveSelf);
        Assert.False(SocialGameplayManager.Instance.IsConnected(SocialType.Facebook));

        IsNetworkCut = false;
        if (
            ConfirmDialogManager.Instance.TopMessage is { } message
            && message._buttons.Exists(static button => button.Result == DialogButtonResult.Confirm)
        )
            Press(DialogButtonResult.Confirm);
        Await(() => !ConfirmDialogManager.Instance.HaveCurrentMessage && Manager.PlayerProfile!.IsSigned(), "the reconnection");
        AwaitMode(DunvikGameModes.MainMenu);
        // Nothing is lost, and the player continues where they were.
        if (isChoosing)
        {
            AwaitChoice().OnLocalSaveButtonPressed();
            Press(DialogButtonResult.Confirm);
        }
        Await(static () => SocialGameplayManager.Instance.IsConnected(SocialType.Facebook) && Way.UserId.Length > 0, "the connection");
        AwaitThanks();
        ClearErrors();

        void PressAccount()
        {
            button._button.Clicked.Invoke();
            Await(() => Window.IsOpen, "the club's question");
        }
    }

    /// <summary>The menu that opened the club's window is destroyed before the player answers.</summary>
    [Fact]
    public void RestartOfTheGameClosesTheClubWindow()
    {
        StartOnNewMachine("ADA");
        Scenes.FindComponent<MainMenuOptions>()!.ShowSettingsPanel();
        SettingsMenuPanel panel = Scenes.FindComponent<SettingsMenuPanel>()!;
        panel.ShowPreferencesPanel();
        panel.GetComponentInChildren<KivoSocialPanel>()!._facebookConnection._button.Clicked.Invoke();
        Await(() => Window.IsOpen, "the club's question");
        StepFrames(5);
        Assert.True(AsyncOperationWaitingManager.Instance.Canvas.SceneObject.ActiveSelf);
        Manager.RestartGame();
        Await(() => panel == null, "the end of the old menu");
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        InputDriver.Tap(Key.Escape);
        StepFrames(60);
        Assert.False(Window.IsOpen);
        Assert.False(AsyncOperationWaitingManager.Instance.Canvas.SceneObject.ActiveSelf);
    }

    /// <summary>The game closes before the reward for joining the club has arrived.</summary>
    [Fact]
    public void ClosingTheGameBeforeTheClubRewardArrivesLogsNoError()
    {
        StartOnNewMachine("ADA");
        JoinClub();
        Assert.True(SocialRewardsManager.Instance.IsFirstConnectionToFacebook());
        GameLoop.Stop();
        Assert.Empty(Errors);
    }

    [Fact]
    public void ClubConnectionFailsWithoutAnInvitation()
    {
        Club.Invitation = null;
        StartOnNewMachine("ADA");
        bool isOver = false;
        SocialGameplayManager.Instance.AddAutoConnectListener(() => isOver = true);
        Assert.True(isOver);
        SocialGameplayManager.Instance.Connect(SocialType.Facebook, (_, result) => _results.Add(result));
        Assert.Equal([Result.Failed], _results);
    }

    public override void Dispose()
    {
        Club.Invitation = null;
        base.Dispose();
    }

    /// <summary>Counts the game's requests, and records every request that contains the player's login. The login is also the password.</summary>
    private sealed class Letters(string secret) : DelegatingHandler
    {
        public int Read { get; private set; }
        public List<string> WithSecret { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            string letter =
                $"{request.Method} {request.RequestUri} {request.Headers} {(request.Content is { } content ? await content.ReadAsStringAsync(cancellationToken) : "")}";
            Read++;
            if (
                letter.Contains(secret)
                || letter.Contains(Uri.EscapeDataString(Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(secret))))
            )
                WithSecret.Add(letter);
            return await base.SendAsync(request, cancellationToken);
        }
    }

    /// <summary>Records whose ghosts the player wants to race against.</summary>
    private sealed class GhostRequestRecorder(IRequestHelper services) : ForwardingRequestHelper(services), IRequestHelper
    {
        private readonly IRequestHelper _services = services;

        public string Friends { get; private set; } = "";

        void IRequestHelper.PerformGetGhosts(
            QuorGhostRequestParams ghosts,
            Action<bool, QuorGhostFile[]?, float>? callback,
            Action<QuorGhostFile?>? ghostCallback
        )
        {
            if (ghosts is QuorGhostRequestParamsFriends request)
                Friends = string.Join(',', request.Friends.Select(static friend => friend.Name));
            _services.PerformGetGhosts(ghosts, callback, ghostCallback);
        }
    }

    /// <summary>
    /// Simulates a new machine: deletes the game's files, but keeps the data of the services. Then starts the game as a new player.
    /// </summary>
    private void StartOnNewMachine(string name)
    {
        GameLoop.Stop();
        foreach (string entry in Directory.GetFileSystemEntries(DataFolder).Where(static entry => Path.GetFileName(entry) != "servers"))
        {
            if (Directory.Exists(entry))
                Directory.Delete(entry, recursive: true);
            else
                File.Delete(entry);
        }
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        bool isNamed = false;
        global::Network.RequestHelper.Instance.PerformChangePlayerNickname(Manager.PlayerProfile!, name, (_, _) => isNamed = true);
        Await(() => isNamed, "the name");
        Assert.Equal(name, Manager.PlayerProfile!.Nickname);
    }

    private void Connect()
    {
        _results.Clear();
        SocialGameplayManager.Instance.Connect(SocialType.Facebook, (_, result) => _results.Add(result));
        Await(() => Window.IsOpen, "the club's question");
    }

    /// <summary>Joins the club as a new member.</summary>
    private void JoinClub()
    {
        Connect();
        Window.OnNew();
        AwaitResult(Result.Success);
    }

    private static void Enter(string code)
    {
        Window._code.Text = code;
        Window._code.HandleKeyStroke(new KeyStroke(Key.Return, ""));
    }

    private void AwaitResult(Result result)
    {
        Await(() => _results.Exists(static received => received != Result.DuringSaveTransfer), "the end of the connection");
        Assert.Equal(result, _results[^1]);
    }

    private static void AwaitThanks() => Await(static () => !SocialRewardsManager.Instance.IsFirstConnectionToFacebook(), "the thanks");

    private static SharingAccountMenu AwaitChoice()
    {
        Await(
            static () =>
                Scenes.FindComponent<SharingAccountMenu>() is { } menu
                && menu.IsEnabled()
                && !ConfirmDialogManager.Instance.HaveCurrentMessage,
            "the two saves"
        );
        return Scenes.FindComponent<SharingAccountMenu>()!;
    }

    private static string NameOn(ISavePanelThumbnail save) => ((KivoSavePanelThumbnail)save)._savePlayerName!.Text;

    private static void Press(DialogButtonResult answer)
    {
        Await(
            static () =>
                ConfirmDialogManager.Instance.HaveCurrentMessage && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true },
            "the question"
        );
        UIMessageBoard board = Scenes.FindComponent<UIMessageBoard>()!;
        int button = ConfirmDialogManager.Instance.TopMessage!._buttons.FindIndex(button => button.Result == answer);
        board.DialogButtons[button].Button.Clicked.Invoke();
        StepFrames(5);
    }
}
