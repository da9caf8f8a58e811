using Social;
using Zorvik.Tests.Game;
using static Social.SocialAPI.ResultState;

namespace Zorvik.Tests.Social;

/// <summary>Tests sign-in, friends, achievements and pictures of gaming platforms. The platforms are simulated.</summary>
public sealed class PlatformTests : GameTest
{
    private readonly List<string> _received = [];
    private readonly Games _games = new();

    public PlatformTests() => new SceneObject("managers").AddComponent<SocialManager>();

    [Fact]
    public void PlatformRequestsReturnEmptyResultsWithoutAService()
    {
        foreach (PlatformGamesAPI way in new PlatformGamesAPI[] { Find<GameCenterAPI>(), Find<GooglePlayAPI>() })
        {
            way.Connect(RecordResult);
            way.Initialize(RecordResult);
            way.Initialize(RecordResult);
            Assert.True(way.CanAutoConnect());
            way.Connect(RecordResult);
            Step();
            way.FetchFriends(true, RecordResult);
            way.GetAchievements((result, achievements) => _received.Add($"{result} {achievements!.Length}"));
            way.ReportAchievementProgress(new Achievement(), 50.0, (result, achievement) =>
                _received.Add($"{result} {achievement!.PercentCompleted}")
            );
            way.GetImage((picture, user, _) => _received.Add($"{picture != null} {user}"), -1, -1);
            way.ResetAllAchievements(RecordResult);
            Step();
            Assert.Equal(
                "Failed, Success, Failed, Success, Success, Success 0, Success 0, False me, Success",
                string.Join(", ", _received)
            );
            Assert.False(way.CanExecuteAPI());
            Assert.True(way.IsConnected());
            Assert.Equal("", way.UserId);
            _received.Clear();
        }
    }

    [Fact]
    public void PlatformProvidesFriendsAndAchievements()
    {
        GooglePlayAPI way = Connect<GooglePlayAPI>();
        _games.SigningIn!(null);
        Step();
        Assert.False(way.CanAutoConnect());
        way.Connect(RecordResult);
        Step();
        _games.SigningIn(new PlatformPlayer("7", "Ada"));
        Step();
        Assert.Equal(["Failed", "Success"], _received);
        way.FetchFriends(true, RecordResult);
        way.GetAchievements(null);
        Step();
        Assert.Equal("7", SocialManager.FriendsManager.Friends[0].SourceUserId);
        Assert.Equal("8", SocialManager.FriendsManager.Friends[0].UserId);
        Achievement achievement = Assert.Single(way.Achievements);
        Assert.Equal((40.0, false), (achievement.PercentCompleted, achievement.Completed));
        way.ReportAchievementProgress(achievement, 100.0, null);
        way.RevealAchievement(new Achievement { Id = "b" }, null);
        Step();
        Assert.True(achievement.Completed);
        Assert.Equal("a 100, b 0", string.Join(", ", _games.Reports));
        way.ResetAllAchievements(null);
        Step();
        Assert.Equal((0.0, false), (achievement.PercentCompleted, achievement.Completed));
        way.Close();
        Assert.False(way.IsConnected());
        Assert.False(way.CanAutoConnect());
        Assert.Equal("7", way.UserId);
    }

    /// <summary>The picture is requested only once.</summary>
    [Fact]
    public void PlayerPictureIsDownloadedFromThePlatformOnce()
    {
        var server = new FriendsTests.PictureServer();
        WebTransfer.DefaultHandler = server;
        GooglePlayAPI way = Connect<GooglePlayAPI>();
        _games.SigningIn!(new PlatformPlayer("7", "Ada"));
        Step();
        foreach (string link in new[] { "", "/etc/passwd", "https://pictures.invalid/7", "https://pictures.invalid/8" })
        {
            _games.Picture = link;
            way.GetImage((picture, user, _) => _received.Add($"{user} {picture?.Width}"), -1, -1);
            Step();
        }
        ExpectError("Fail to get user image url.");
        ExpectError("Fail to get user image from url /etc/passwd");
        Assert.Equal(["Success", "me ", "me ", "me 16", "me 16"], _received);
        Assert.Equal(1, server.Requests);
        Assert.Equal("https://pictures.invalid/7", way.GooglePlayProfile.UserImageURL);
        Assert.Equal("Ada", way.UserName);
    }

    [Fact]
    public void PlatformSignInAfterTheTimeLimitStillSucceeds()
    {
        GameCenterAPI way = Connect<GameCenterAPI>();
        StepSeconds(GameCenterAPI.MaxGCOperationDuration + 1f);
        ExpectError("too long");
        Assert.Equal(["Failed"], _received);
        Assert.False(way.CanAutoConnect());
        _games.SigningIn!(new PlatformPlayer("7", "Ada"));
        Assert.Equal((true, "Failed, Success"), (way.IsConnected(), string.Join(", ", _received)));
        way.GetAchievements(null);
        Step();
        way.ResetAllAchievements(null);
        way.OnAchievementsReseted(false);
        Step();
        Achievement achievement = Assert.Single(way.Achievements);
        Assert.Equal(40.0, achievement.PercentCompleted);
        way.OnAchievementsReseted(true);
        Assert.Equal(0.0, achievement.PercentCompleted);
    }

    [Fact]
    public void InvitationsAndMessagesReportAMissingService()
    {
        var invitations = Find<GetSocialAPI>();
        invitations.Connect("me", RecordResult);
        invitations.Initialize(RecordResult);
        Step();
        invitations.Initialize(RecordResult);
        invitations.Connect("me", RecordResult);
        Step();
        invitations.GetInviteProviders((result, ids) => _received.Add($"{result} {ids!.Length}"));
        invitations.OnWindowOpened();
        invitations.SetNickname("Ada", RecordResult);
        Step();
        Assert.Equal("Failed, Success, Failed, Success, Success 0", string.Join(", ", _received));
        invitations.OnWindowClosed();
        Step();
        Assert.Equal((6, false), (_received.Count, invitations.CanExecuteAPI()));
        _received.Clear();

        var messages = Find<TwitterAPI>();
        messages.Initialize(RecordResult);
        Step();
        messages.Initialize(RecordResult);
        messages.EnterPin("", RecordResult);
        Step();
        messages.Publish(new Publication(Publication.Type.Message), RecordResult);
        messages.FetchFriends(true, RecordResult);
        ExpectError("No friends");
        Step();
        Assert.Equal("Success, Success, Failed, Success", string.Join(", ", _received));
        Assert.True(messages.CanAutoConnect());
        Assert.False(messages.IsConnected());
        Assert.False(messages.CanAutoConnect());

        List<string> ids = [.. Enumerable.Range(0, 150).Select(static id => $"{id}")];
        int answers = 0;
        new TwitterFriendsFetcher(SocialManager.Instance, messages, "me", [], _ => answers++).Execute();
        new TwitterFriendsFetcher(SocialManager.Instance, messages, "me", ids, _ => answers++).Execute();
        Step();
        Assert.Equal((100, 1), (ids.Count, answers));
        StepSeconds(SocialAPI.MaxOperationDuration + 1f);
        Assert.Equal(2, answers);
    }

    public override void Dispose()
    {
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
        base.Dispose();
    }

    private static T Find<T>()
        where T : SocialAPI => SocialManager.GetSocialAPI<T>()!;

    private static void Step() => StepFrames(60);

    private static void StepSeconds(float seconds) => StepFrames((int)(seconds * 60f));

    private T Connect<T>()
        where T : PlatformGamesAPI
    {
        T way = Find<T>();
        way.Games = _games;
        way.Initialize(null);
        way.Connect(RecordResult);
        Step();
        return way;
    }

    private void RecordResult(SocialAPI.ResultState result) => _received.Add($"{result}");

    private sealed class Games : IPlatformGames
    {
        public List<string> Reports { get; } = [];
        public string Picture { get; set; } = "";
        public Action<PlatformPlayer?>? SigningIn { get; private set; }

        public void SignIn(Action<PlatformPlayer?> callback) => SigningIn = callback;

        public void SignOut() => SigningIn = null;

        public void FindPicture(string playerId, Action<string> callback) => callback(Picture);

        public void LoadFriends(Action<PlatformPlayer[]?> callback) => callback([new PlatformPlayer("8", "Ben")]);

        public void LoadAchievements(Action<Achievement[]> callback) => callback([new Achievement { Id = "a" }]);

        public void LoadProgress(Action<PlatformProgress[]> callback) =>
            callback([new("a", false, true, default, 40.0), new("unknown", false, true, default, 100.0)]);

        public void ShowAchievements() => Reports.Add("shown");

        public void Report(string achievement, double percent, Action<bool>? callback)
        {
            Reports.Add($"{achievement} {percent}");
            callback?.Invoke(true);
        }
    }
}
