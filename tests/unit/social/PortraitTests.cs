/*
 * Checks which picture is shown for a player while portraits download, fail, are cancelled or come
 * from a cache. The constructor restarts the game loop on a folder with two flag sprites, then
 * builds a flag database, a game holding _player, and the managers that load pictures.
 * PictureServer takes the place of the network and keeps the callback of each download, so a test
 * decides when and in which order pictures arrive. Callbacks made by As write what they receive to
 * _shown, and most tests compare that list with the expected order.
 */
using Database;
using Network;
using Social;
using Support;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Common.UI;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class PortraitTests : GameTest
{
    private readonly PictureServer _server = new();
    private readonly QuorPlayerProfile _player = new()
    {
        AuthLogin = "me",
        ServerUID = "me",
        FlagCountryCode = "FR",
    };
    private readonly List<string> _shown = [];
    /// <summary>
    /// Assigned in the constructor so that the component has an owner for the lifetime of the test
    /// object.
    /// </summary>
    private readonly ResourceManager _resources;

    /// <summary>
    /// The steps depend on each other: the bundle has to be on disk before the loop starts with
    /// that content folder, and the scene objects are created in the new loop.
    /// </summary>
    public PortraitTests()
    {
        var writer = new BundleWriter("resources/flags");
        // Sprite and texture carry the path as their name. Tests recognise a flag by that name,
        // while a downloaded texture has none and is recognised by its width.
        foreach (string path in new[] { PortraitManager.DefaultFlagPath, "Flags/FR" })
            writer.Add(path, new Sprite(new Texture(2, 2) { Name = path }, new Rect(0f, 0f, 2f, 2f), default) { Name = path });
        SafeFile.Write(Path.Combine(DataFolder, "content", "resources", "flags.bundle"), writer.Write());
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = Path.Combine(DataFolder, "content") });
        StaticConstructorAttribute.Initialize();
        var flags = DataAsset.Create<FlagDatabase>();
        // Only FR has an entry, so a code such as XX has to end at the default flag.
        flags._flags = [new ResourceFlag { _countryCode = "FR", _path = "Flags/FR" }];
        new SceneObject("Database").AddComponent<DatabaseManager>().DataAssets.Add(flags);
        GameManager game = new SceneObject("Game").AddComponent<GameManager>();
        // Remove the contexts that would start the game.
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        // Tests change _player later and expect the game to see the change, for example a new
        // nickname or social picture.
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        _resources = new SceneObject("Resources").AddComponent<ResourceManager>();
        new SceneObject("Images").AddComponent<PlayerImageManager>();
        // Downloads now wait in _server until a test answers them.
        RequestHelper.Implementation = _server;
    }

    /// <summary>
    /// Writes one line per call: the sprite's name if it has one, otherwise the width of its
    /// texture. With viewer "first", a flag gives "first: Flags/Default" and an 8 x 8 download
    /// gives "first: 8 wide". A null sprite would throw here and so fail the test.
    /// </summary>
    private Action<Sprite?> As(string viewer) =>
        sprite => _shown.Add($"{viewer}: {(sprite!.Name.Length > 0 ? sprite.Name : $"{sprite.Texture.Width} wide")}");

    [Fact]
    public void FlagIsShownUntilThePortraitHasLoaded()
    {
        var rank = new RankField { Login = "ben", FlagCountryCode = "XX" };
        // The flag is handed to the callback during the call itself, before the server has
        // answered anything.
        Assert.NotNull(PortraitManager.LoadPortrait(rank, As("first")));
        PortraitManager.LoadPortrait(rank, As("second"));
        Assert.Equal(["first: Flags/Default", "second: Flags/Default"], _shown);
        _shown.Clear();
        // Both calls asked for the same player, so the answer to request 0 has to serve both
        // waiting callbacks.
        _server.Answer(0, new Texture(8, 8));
        Assert.Equal(["first: 8 wide", "second: 8 wide"], _shown);
        // The second download changes nothing.
        _server.Answer(1, new Texture(9, 9));
        Assert.Equal(2, _shown.Count);
        // Without a login there is nobody to ask for, so no request is made and null is returned.
        Assert.Null(PortraitManager.LoadPortrait(new RankField(), As("nobody")));
    }

    /// <summary>Requests must contain the player's public ID. The login of a Kivo profile is secret.</summary>
    [Fact]
    public void PortraitRequestsUseThePublicId()
    {
        PortraitManager.LoadPortrait(new Zorvik.Kivo.Player.KivoPlayerProfile { AuthLogin = "secret", ServerUID = "ada" }, As("ada"));
        Assert.Equal("ada", _server.LastRequest);
        // This profile sets no ServerUID, and the request uses its AuthLogin instead.
        PortraitManager.LoadPortrait(new QuorPlayerProfile { AuthLogin = "ben" }, As("ben"));
        Assert.Equal("ben", _server.LastRequest);
    }

    /// <summary>The callback of a cancelled request is no longer called.</summary>
    [Fact]
    public void CancelledPortraitRequestDoesNotCallBack()
    {
        var rank = new RankField { Login = "ben", FlagCountryCode = "FR" };
        LoadPortraitRequestEmitter left = PortraitManager.LoadPortrait(rank, As("left"))!;
        PortraitManager.LoadPortrait(rank, As("waits"));
        // Both calls have already shown the flag. Clearing the list leaves only what happens after
        // the cancellation.
        _shown.Clear();
        PortraitManager.CancelPortraitLoad(left);
        Assert.False(left.CanPerformRequest(null!));
        // A null picture reports a failed download. The remaining viewer gets nothing from it and
        // still waits for request 1.
        _server.Answer(0, null);
        Assert.Empty(_shown);
        _server.Answer(1, new Texture(8, 8));
        Assert.Equal(["waits: 8 wide"], _shown);
    }

    [Fact]
    public void SocialPictureIsShownOnlyIfThePlayerAllowsIt()
    {
        // The player has a social ID but no image yet, so the first call below shows the flag and
        // sends the one request counted at the end.
        _player.SocialProfile.SetUserId("7", SocialType.GooglePlay);
        Assert.NotNull(PortraitManager.LoadPortrait(_player, As("no picture")));
        _player.SocialProfile.GooglePlayImage = new Texture(16, 16);
        List<bool> preferences = [];
        PortraitManager.DisplaySocialPicturePreferenceChanged += preferences.Add;
        // A rank that carries only the login "me" is recognised as the player, so the image is
        // used without a request and null is returned.
        Assert.Null(PortraitManager.LoadPortrait(new RankField { Login = "me" }, As("yes")));
        PortraitManager.ChangeDisplaySocialPicturePreference(false);
        // Setting the same value again must not raise the event, which is why preferences holds a
        // single false.
        PortraitManager.ChangeDisplaySocialPicturePreference(false);
        // With the preference off, the flag is shown and again no request is sent.
        Assert.Null(PortraitManager.LoadPortrait(_player, As("no")));
        Assert.Equal([false], preferences);
        Assert.Equal(["no picture: Flags/FR", "yes: 16 wide", "no: Flags/FR"], _shown);
        Assert.Equal(1, _server.Count);
    }

    [Fact]
    public void PlayerInfoShowsNameLeagueAndPortrait()
    {
        new SceneObject("Names").AddComponent<NicknameManager>();
        var ben = new QuorPlayerProfile
        {
            AuthLogin = "ben",
            Nickname = "<b>Ben",
            FlagCountryCode = "FR",
        };
        QuorLeagueProfile league = ben.MapProfile.LeagueProfile;
        league._Active = true;
        league.LeagueLevel = LeagueLevel.Expert;
        league.Points = 1234.5;
        PlayerInfo info = PlayerRow.Fill(new SceneObject("Row", typeof(UiRect)).GetComponent<UiRect>()!);
        info.Init(ben);
        // The style name comes from the league level. The angle brackets of the nickname become
        // similar-looking quotation marks, so "<b>" is shown as text and isn't read as a tag.
        Assert.Equal("<style=\"Expert\">\u2039b\u203ABen</style>", info._textPlayerName!.Text);
        // The fraction is cut off, so 1234.5 points are shown as 1234.
        Assert.Equal(1234f, info._playerLeaguePoints.Value);
        Assert.Equal("Flags/FR", info._playerPortrait.Sprite!.Name);
        Assert.Same(LeagueEmblems.Database.LeaguesData[(int)LeagueLevel.Expert]!.LeagueSpriteBig, info._playerLeagueImage._image!.Sprite);
        // Reuses the row for a second player while request 0, for Ben, is still open. That late
        // answer must not replace the new player's flag; request 1 belongs to the new player.
        info.Init(_player);
        Assert.Same(LeagueEmblems.Database.InactiveData.LeagueSpriteBig, info._playerLeagueImage._image.Sprite);
        // The row shows another player by now.
        _server.Answer(0, new Texture(8, 8));
        Assert.Equal("Flags/FR", info._playerPortrait.Sprite.Name);
        _server.Answer(1, new Texture(16, 16));
        Assert.Equal(16, info._playerPortrait.Sprite.Texture.Width);

        var header = new SceneObject("Header", typeof(UiRect), typeof(CanvasGroup)).AddComponent<UIHeaderMenu>();
        header._imageProfile = new SceneObject("Face").AddComponent<Image>();
        // The header takes over the league image of the row, so the checks on info below also see
        // what the header does.
        header._playerLeagueImage = info._playerLeagueImage;
        header.Display(ben, UIHeaderMenu.DisplayFlags.Everything);
        // Display isn't called again after this change; the emblem has to follow the league
        // profile by itself.
        league._Active = false;
        league.Points = 0.0;
        // The player's picture was cached.
        Assert.Equal((8, true), (header.ImageProfile!.Sprite!.Texture.Width, header.ImageProfile.Enabled));
        Assert.Same(LeagueEmblems.Database.InactiveData.LeagueSpriteBig, info._playerLeagueImage._image.Sprite);
        // No flag exists for XX, so the default flag replaces the cached portrait.
        header.RefreshPortraitImage("XX");
        Assert.Equal(PortraitManager.DefaultFlagPath, header.ImageProfile.Sprite.Name);
    }

    /// <summary>The text begins with a separator if the nickname is its first part.</summary>
    [Fact]
    public void SupportTextShowsTheNicknameAndLinkOpensTheHelpPage()
    {
        _player.Nickname = "Ada";
        PlayerProfileInfoDisplay shown = Make();
        StepFrames(1);
        Assert.Equal(" - Ada", shown._displayText.Text);
        // Switching the object off and on makes the display read the nickname again, this time
        // with its brackets replaced.
        shown.SceneObject.SetActive(false);
        _player.Nickname = "<i>";
        shown.SceneObject.SetActive(true);
        Assert.Equal(" - \u2039i\u203A", shown._displayText.Text);

        List<string> opened = [];
        Device.LinkOpened = opened.Add;
        new SceneObject("Help").AddComponent<SupportManager>()._helpDesk = "https://example.org";
        Button button = new SceneObject("Button", typeof(UiRect)).AddComponent<Button>();
        button.SceneObject.AddComponent<OpenSupportSectionButton>()._section = HelpDeskSection.EliteResult;
        StepFrames(1);
        // The second press is ignored while the page opens.
        for (int i = 0; i < 2; i++)
            button.Clicked.Invoke();
        Assert.StartsWith("https://example.org/a/kivo-racing/?s=elite&f=", Assert.Single(opened));

        // Without a profile the display logs an error and switches off its own object instead of
        // showing an empty line.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = null!;
        PlayerProfileInfoDisplay lost = Make();
        StepFrames(1);
        ExpectError("No game manager or player profile game context found : disabling.");
        Assert.False(lost.SceneObject.ActiveSelf);

        // The label and settings are assigned before the caller steps a frame, so the component
        // finds them when it first runs.
        static PlayerProfileInfoDisplay Make()
        {
            var display = new SceneObject("Line", typeof(UiRect), typeof(Label)).AddComponent<PlayerProfileInfoDisplay>();
            display._displayText = display.GetComponent<Label>()!;
            display._defaultDisplaySettings._displayNickname = true;
            return display;
        }
    }

    /// <summary>
    /// Names IRequestHelper again so that interface calls reach the two methods below and not those
    /// of the base class, which is given null to forward to.
    /// </summary>
    private sealed class PictureServer() : ForwardingRequestHelper(null!), IRequestHelper
    {
        /// <summary>
        /// Entries are never removed, so the index given to Answer is the order of the requests,
        /// starting at 0, and Count includes the answered ones.
        /// </summary>
        private readonly List<Action<bool, Texture?>> _waiting = [];

        public int Count => _waiting.Count;
        public string LastRequest { get; private set; } = "";

        /// <summary>
        /// A null picture is passed on as a failure, any other as a success. The same request can
        /// be answered more than once.
        /// </summary>
        public void Answer(int request, Texture? picture) => _waiting[request](picture is not null, picture);

        void IRequestHelper.PerformDownloadPlayerImage(
            string targetPlayerId,
            IPlayerProfile profile,
            Action<bool, Texture?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        )
        {
            LastRequest = targetPlayerId;
            // The callback isn't called here, so the download stays open until Answer is called.
            _waiting.Add(callback!);
        }

        void IRequestHelper.PerformLogout(IPlayerProfile profile, TimeSpan? delay) { }
    }
}
