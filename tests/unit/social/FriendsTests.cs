using Social;
using Zorvik.Kivo.Leaderboards;
using static Social.SocialAPI;

namespace Zorvik.Tests.Social;

/// <summary>The player's friends, their pictures, and the queue of requests to a social network.</summary>
public sealed class FriendsTests : GameTest
{
    private SocialManager _manager;

    public FriendsTests() => _manager = Start();

    private static FacebookAPI Way => SocialManager.GetSocialAPI<FacebookAPI>()!;
    private static string Pictures =>
        FileManager.GetPersistentDataFilePath($"{FileManager.ConfigFilesFolder}/{FriendsImageManager.FriendsPath}", "");

    [Fact]
    public void FriendListCleansNamesAndDropsFriendsOfOtherAccounts()
    {
        var friend = new Friend(SocialType.Facebook, "me", "1", "{Ada \"<b>Fast\"} 😀");
        Assert.Equal("Ada 'bFast' ", friend.Name);
        Assert.Equal(["userId", "name", "socialApi"], friend.ToJSONString(includeApi: true).Select(static member => member.Key));
        FriendsManager friends = SocialManager.FriendsManager;
        friends.Integrate([friend, Friend("2", "B"), new Friend(SocialType.GooglePlay, "x", "1", "Other")]);
        friends.Integrate([new Friend(SocialType.Facebook, "new", "1", "Ada")]);
        friends.TrimBySourceUserId(SocialType.Facebook, "new");
        Assert.Equal(["Ada", "Other"], friends.Friends.Select(static each => each.Name));
        Assert.Null(friends.GetFriendByTypeAndID(SocialType.GameCenter, "1"));
        var row = new RankField
        {
            Nickname = "Nick",
            SocialID = "1",
            SocialType = SocialType.Facebook,
        };
        Assert.Equal("Ada", SocialHelper.GetCorrectSocialNickname(row));
        row.SocialID = "9";
        Assert.Equal("Nick", SocialHelper.GetCorrectSocialNickname(row));

        // The next launch loads the friends, or none if their file is damaged.
        friends.WriteOnDisk();
        Restart();
        Assert.Equal(["Ada", "Other"], SocialManager.FriendsManager.Friends.Select(static each => each.Name));
        File.WriteAllText(FileManager.GetPersistentDataFilePath(FileManager.ConfigFilesFolder, "Friends"), "{ half a te");
        Restart();
        Assert.Empty(SocialManager.FriendsManager.Friends);
        ExpectError("Read Friends crashed");
    }

    [Fact]
    public void FriendPicturesAreCachedInTheirFolder()
    {
        var server = new PictureServer();
        WebTransfer.DefaultHandler = server;
        Friend friend = Friend("../../Friends", "A", "https://services.kivo.invalid/a");
        Assert.Equal(16, Load(friend)?.Width);
        Assert.Equal(2, Directory.GetFiles(Pictures).Length);
        Assert.Empty(Directory.GetFiles(DataFolder, "Friends*", SearchOption.AllDirectories));

        // The picture now comes from memory, and after a restart from the disk.
        Assert.NotNull(Load(Friend("../../Friends", "A")));
        friend.ReleaseImage();
        Assert.False(SocialManager.FriendsManager.HasImage(SocialType.Facebook, friend.UserId));
        Restart();
        Assert.NotNull(Load(friend));
        Assert.Equal(1, server.Requests);
        friend.ReleaseImage();
        File.WriteAllText(Directory.GetFiles(Pictures, "Facebook*")[0], "no picture");
        Assert.NotNull(Load(friend));
        Assert.Equal(2, server.Requests);

        // Invalid and oversized images are refused. So are images that don't come from the game's services.
        byte[][] refused =
        [
            [1, 2, 3],
            new byte[2 * 1024 * 1024],
            new Texture(4000, 1).EncodePng(),
        ];
        foreach (byte[] content in refused)
        {
            server.Content = content;
            Assert.Null(Load(Friend("2", "B", "https://services.kivo.invalid/b")));
        }
        server.Content = new Texture(16, 16).EncodePng();
        foreach (string elsewhere in new[] { "https://elsewhere.invalid/b", Directory.GetFiles(Pictures, "Facebook*")[0], "" })
            Assert.Null(Load(Friend("2", "B", elsewhere)));
    }

    [Fact]
    public void ConnectingToTheSocialNetworkFetchesTheFriends()
    {
        TestNetwork network = TestNetwork.Use();
        var results = new List<ResultState>();
        Way.Connect(results.Add);
        Assert.Equal([ResultState.Failed], results);
        var own = new SceneObject(network.ObjectName = "Podium's own");
        Way.Initialize(null);
        StepFrames(5);
        network.Responses["GET me/friends"] = """{"data":[{"id":"8","name":"Ben"},{"id":"9","name":"Cleo"},{"id":"10"}]}""";
        network.Responses["GET 8/picture"] = """{"data":{"is_silhouette":false,"url":"https://services.kivo.invalid/8"}}""";
        network.Responses["GET 9/picture"] = """{"data":{"is_silhouette":true,"url":"https://services.kivo.invalid/9"}}""";
        Way.Connect(results.Add);
        StepFrames(80);
        Assert.Equal(State.Busy, Way.GetState());
        Assert.Same(_manager.Transform, own.Transform.Parent);
        Way.FetchFriends(false, results.Add);
        Assert.Equal(2, results.Count);
        network.Decide(true);
        StepFrames(10);
        Assert.Equal(ResultState.Success, results[^1]);
        Assert.Equal("7", Way.UserId);
        Assert.Equal(State.Connected, Way.GetState());
        Assert.Equal("Ada Stone", Way.UserName);
        Assert.Equal(
            [("8", "7", "https://services.kivo.invalid/8"), ("9", "7", ""), ("10", "7", "")],
            SocialManager.FriendsManager.Friends.Select(static friend => (friend.UserId, friend.SourceUserId, friend.ImageUrl))
        );

        // An expired token signs the player out.
        network.Responses["GET me/permissions"] = """{"error":{"code":190,"message":"expired"}}""";
        Way.FetchFriends(false, results.Add);
        StepFrames(10);
        Assert.Equal((ResultState.Failed, State.Initialized), (results[^1], Way.GetState()));
        ExpectError("expired");
        ExpectError("Log out player");
    }

    /// <summary>Whatever the network responds, the request ends.</summary>
    [Theory]
    [InlineData("""{"data":[5,null,"x",{"id":"8","name":"Ben"},[]]}""", ResultState.Success, "8")]
    [InlineData("""{"data":{"id":"8"}}""", ResultState.Success, "")]
    [InlineData("""[1,2]""", ResultState.Success, "")]
    [InlineData("""{"data":[{"id":"8","na""", ResultState.Success, "")]
    [InlineData("7", ResultState.Success, "")]
    public void InvalidFriendListAddsNoFriends(string answer, ResultState result, string friends)
    {
        TestNetwork network = Connect();
        network.Responses["GET me/friends"] = answer;
        ResultState? actual = null;
        Way.FetchFriends(false, heard => actual = heard);
        StepFrames(10);
        Assert.Equal((result, friends), (actual, string.Join(' ', Way.GetFriendsId())));
    }

    [Fact]
    public void FriendListIsLimitedInLength()
    {
        TestNetwork network = Connect();
        IEnumerable<string> friends = Enumerable.Range(0, 100_000).Select(static id => $$"""{"id":"{{id}}","name":"F"}""");
        network.Responses["GET me/friends"] = $$"""{"data":[{{string.Join(',', friends)}}]}""";
        ResultState? actual = null;
        Way.FetchFriends(false, heard => actual = heard);
        StepFrames(10);
        Assert.Equal(ResultState.Success, actual);
        Assert.Equal(5000, Way.Friends.Length);
        Assert.Equal(5000, SocialManager.FriendsManager.Friends.Count);
    }

    [Fact]
    public void LateResponseDoesNotEndAnotherRequest()
    {
        TestNetwork network = Connect();
        var results = new List<string>();
        network.PendingResponses = new Queue<Action>();
        network.Responses["GET me/friends"] = """{"data":[{"id":"8","name":"Ben"}]}""";
        Way.FetchFriends(false, result => results.Add($"friends {result}"));
        StepFrames(5);
        network.PendingResponses.Dequeue()();
        StepFrames(2);
        Action late = network.PendingResponses.Dequeue();
        StepFrames(1205);
        Assert.Equal(["friends Failed"], results);
        Way.Publish(new Publication(Publication.Type.Link), false, result => results.Add($"post {result}"));
        StepFrames(5);
        network.PendingResponses.Dequeue()();
        StepFrames(2);
        late();
        StepFrames(5);
        Assert.Single(results);
        Assert.Equal("Ben", Assert.Single(Way.Friends).Name);
        // Posts may take long, because the player writes them.
        StepFrames(1300);
        network.PendingResponses.Last()();
        StepFrames(5);
        Assert.Equal("post Success", results[^1]);
    }

    [Fact]
    public void PendingSocialRequestsAreReadPageByPageAndDeleted()
    {
        TestNetwork network = Connect();
        network.Responses["GET me/apprequests"] = """
            {"data":[{"id":"5_7","action_type":"send","from":{"id":"8","name":"Ben"},"to":{"id":"7"},"created_time":"2026-05-01T10:00:00Z","object":{"type":"brenik:cup"}},
            {"id":"6","created_time":"yesterday"}],"paging":{"next":"https://a.invalid/me/other?after=2"}}
            """;
        Request[]? read = null;
        Way.ReadPendingRequests((_, requests) => read = requests);
        StepFrames(10);
        Request request = Assert.Single(read!);
        Assert.Equal("5", request.Id);
        Assert.Equal(Request.ActionType.Send, request.Action);
        Assert.Equal("cup", request.Object.Type);
        Assert.Equal("Ben", request.SenderName);
        Assert.Equal("7", Assert.Single(request.ReceiverId));
        // Requests that are still being read are deleted, too.
        Way.ReadPendingRequests(null);
        Way.DeleteAllPendingRequests();
        StepFrames(30);
        Assert.Contains("DELETE 5_7", network.Requests);
        Assert.Empty(Way.Requests);
        Way.SendRequest(new RequestParameters("Title", "Come", "", ["8", "9"]), (_, requests) => read = requests);
        StepFrames(5);
        Assert.Equal(["8", "9"], read![0].ReceiverId);
        // This page names itself as the next page. Reading must stop at a limit.
        network.Responses["GET me/apprequests"] = network.Responses["GET me/apprequests"].Replace("other?after", "apprequests?after");
        Way.ReadPendingRequests((_, requests) => read = requests);
        StepFrames(10);
        Assert.Equal(5000, read.Length);
        Assert.Equal("8,9", new RequestParameters("", "", "", ["8", "9"]).GetRequestParameters()["to"]);
    }

    [Fact]
    public void StoryIsPublishedAfterItsPictureAndObjectAreUploaded()
    {
        TestNetwork network = Connect();
        network.AppId = FacebookAPI.TestAppId;
        network.Responses["POST me/staging_resources"] = """{"uri":"a%3Ab"}""";
        network.Responses["POST /me/objects/brenik-test:cup"] = """{"id":"44"}""";
        Publication withPicture = new Publication(Publication.Type.Story).BuildStory("win", "cup", null, "Cup", "", new Texture(4, 4));
        Assert.Equal(ResultState.Success, Publish(withPicture));
        Assert.Equal(
            ["GET me/permissions", "POST me/staging_resources", "POST /me/objects/brenik-test:cup", "POST /me/brenik-test:win"],
            network.Requests
        );
        Assert.Same(withPicture, Way.PendingPublication);
        Assert.Equal(
            ResultState.Success,
            Publish(new Publication(Publication.Type.Story).BuildStoryWithObjectId("win", "cup", "44", null, null, ""))
        );
        Assert.Equal(["GET me/permissions", "POST /me/brenik-test:win"], network.Requests);

        // Publishing a story fails if the picture can't be uploaded or the permission is missing.
        network.Responses["POST me/staging_resources"] = "{}";
        Assert.Equal(ResultState.Failed, Publish(withPicture));
        ExpectError("Can't find image uri");
        Assert.Equal(ResultState.Failed, Publish(new Publication(Publication.Type.Story)));
        ExpectError("not recognized");
        Assert.Equal(ResultState.Failed, Publish(new Publication(Publication.Type.Image)));
        network.Responses["GET me/permissions"] = """{"data":[]}""";
        Assert.Equal(ResultState.Failed, Publish(withPicture));
        Assert.Equal(["GET me/permissions"], network.Requests);
        Assert.Equal(ResultState.Success, Publish(new Publication(Publication.Type.Link)));
        Assert.Single(network.Posts);
        network.IsAvailable = false;
        Assert.Equal(ResultState.Failed, Publish(new Publication(Publication.Type.Message)));

        ResultState? Publish(Publication publication)
        {
            ResultState? actual = null;
            network.Requests.Clear();
            Way.Publish(publication, askForPermission: false, result => actual = result);
            StepFrames(12);
            return actual;
        }
    }

    public override void Dispose()
    {
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
        base.Dispose();
    }

    private static SocialManager Start() => new SceneObject("networks").AddComponent<SocialManager>();

    private static Friend Friend(string id, string name, string picture = "") => new(SocialType.Facebook, "me", id, name, picture);

    private void Restart()
    {
        EngineObject.DestroyNow(_manager.SceneObject);
        _manager = Start();
    }

    private static TestNetwork Connect()
    {
        TestNetwork network = TestNetwork.Use();
        network.IsSignedIn = true;
        Way.Initialize(null);
        StepFrames(5);
        Way.Connect(null);
        StepFrames(80);
        Assert.Equal(State.Connected, Way.GetState());
        return network;
    }

    private static Texture? Load(Friend friend)
    {
        Texture? picture = null;
        bool isDone = false;
        friend.Image = null;
        friend.LoadImage(loaded =>
        {
            picture = loaded;
            isDone = true;
        });
        for (int i = 0; i < 600 && !isDone; i++)
            GameLoop.Step();
        Assert.True(isDone);
        return picture;
    }

    internal sealed class PictureServer : System.Net.Http.HttpMessageHandler
    {
        public byte[] Content { get; set; } = new Texture(16, 16).EncodePng();
        public int Requests { get; private set; }

        protected override Task<System.Net.Http.HttpResponseMessage> SendAsync(
            System.Net.Http.HttpRequestMessage request,
            CancellationToken abort
        )
        {
            Requests++;
            return Task.FromResult(new System.Net.Http.HttpResponseMessage { Content = new System.Net.Http.ByteArrayContent(Content) });
        }
    }
}
