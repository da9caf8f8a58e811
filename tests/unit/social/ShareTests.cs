using GameSettings;
using Social;
using SocialGameplay;
using Zorvik.Localization;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Social;

public sealed class ShareTests : GameTest
{
    private sealed class Network() : SocialAPI(SocialType.Facebook)
    {
        public readonly List<Publication> Posts = [];
        public bool IsOpen;
        public Result Answer;
        public Action<Result>? Waiting;

        public override bool IsConnected() => IsOpen;
        public override void Connect(Action<Result> callback) => Waiting = callback;

        public override void Publish(Publication publication, Action<Result> callback)
        {
            Posts.Add(publication);
            callback(Answer);
        }
    }

    private readonly SocialGameplayManager _networks;
    private readonly Network _network = new();
    private readonly List<bool> _answers = [];

    public ShareTests()
    {
        TestTexts.Load(("POST", "%%playerNickname%% %%playerLevel%% %%championshipName%%"));
        var holder = new SceneObject("managers");
        holder.AddComponent<NicknameManager>();
        holder.AddComponent<GameManager>().PlayerProfile!.Nickname = "Ash";
        _networks = holder.AddComponent<SocialGameplayManager>();
        _networks._publicationParameters =
            [new() { _uniqueID = "post", _messageText = new LocalizedString("POST"), _link = "https://a.invalid" }];
    }

    private FacebookShareAgent Share(PublicationContext about, string post = "post")
    {
        var agent = new FacebookShareAgent();
        agent.Initialize(new IncentiveContextSettings { _publicationContext = about, _publicationUID = post }, _answers.Add);
        agent.SetExtraData("Cup");
        agent.Activate();
        return agent;
    }

    [Fact]
    public void PostsGoOutOnceTheNetworkIsConnected()
    {
        // This device reaches no network, which is told to the player and to nobody else.
        Share(PublicationContext.LevelUp);
        Assert.Empty(_answers);

        _networks._networks.Add(_network);
        Share(PublicationContext.MediumImportant);
        _network.Waiting!(Result.Cancelled);
        Assert.Empty(_answers);
        Share(PublicationContext.MediumImportant);
        _network.Waiting!(Result.Success);
        Assert.Equal(new Publication("Ash %%playerLevel%% Cup", "https://a.invalid", ""), Assert.Single(_network.Posts));

        (_network.IsOpen, _network.Answer) = (true, Result.Failed);
        Share(PublicationContext.LevelUp);
        Share(PublicationContext.LevelUp, "unknown");
        Assert.Equal([true, false, false], _answers);
        Assert.Equal("Ash 1 %%championshipName%%", _network.Posts[1].Message);
        Assert.Throws<NotImplementedException>(() => Share(PublicationContext.Race));
    }

    [Fact]
    public void OnlyPagesAreFollowed()
    {
        var opened = new List<string>();
        Device.LinkOpened = opened.Add;
        foreach (string link in new[] { "https://a.invalid/page", "mailto:a@a.invalid", "file:///etc/passwd", "", "page" })
        {
            ISocialNetworkIncentiveAgent agent = new SocialNetworkFollowAgent { _socialNetworkURL = link }.Clone();
            agent.Initialize(null, _answers.Add);
            agent.Activate();
        }
        Assert.Equal(["https://a.invalid/page"], opened);
        Assert.Equal([true, false, false, false, false], _answers);
    }
}
