/*
 * Checks that sharing agents post to the social network after signing in, that they report success
 * or failure, and that the follow button opens only web pages. The constructor puts the managers
 * on one object and gives them a single publication, "post", whose text has three placeholders.
 * TestNetwork answers for the real network: tests settle the sign-in with Decide, set replies in
 * Responses and read Requests. The agents' results gather in _results in the order they arrive.
 */
using GameSettings;
using Social;
using SocialGameplay;
using Zorvik.Localization;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Social;

public sealed class ShareTests : GameTest
{
    private readonly TestNetwork _network;
    private readonly List<bool> _results = [];

    public ShareTests()
    {
        TestTexts.Load(("POST", "%%playerNickname%% %%playerLevel%% %%championshipName%%"));
        var holder = new SceneObject("managers");
        holder.AddComponent<SocialManager>();
        _network = TestNetwork.Use();
        holder.AddComponent<NicknameManager>();
        holder.AddComponent<SharingAccountManager>();
        var game = holder.AddComponent<GameManager>();
        // An enabled GameManager would start the whole game.
        game.Enabled = false;
        game.PlayerProfile!.Nickname = "Ash";
        holder.AddComponent<SocialGameplayManager>()._publicationDatabase = DataAsset.Create<PublicationDatabase>();
        SocialGameplayManager.Instance._publicationDatabase!._publicationParameters =
        [
            new()
            {
                _uniqueID = "post",
                _shouldUseMessage = true,
                _messageText = new LocalizedString("POST"),
            },
        ];
    }

    /// <summary>
    /// Takes an agent through its whole life: the context and callback first, then the extra data,
    /// then Activate, which uses them. Exceptions thrown by the agent reach the caller.
    /// </summary>
    private FacebookShareAgent Share(PublicationContext about, string post = "post")
    {
        var agent = new FacebookShareAgent();
        agent.Initialize(new IncentiveContextSettings { _publicationContext = about, _publicationUID = post }, _results.Add);
        agent.SetExtraData("Cup");
        agent.Activate();
        return agent;
    }

    [Fact]
    public void SocialPostIsSentAfterSigningInToTheNetwork()
    {
        // If the sign-in fails or is cancelled, the callback isn't called.
        Share(PublicationContext.LevelUp);
        Assert.Empty(_results);

        SocialGameplayManager.Instance.InitializeManager();
        StepFrames(10);
        // The refusal comes first because it must leave _results empty; the accepted sign-in then
        // adds the first true. In the other order the count couldn't show the difference.
        foreach (bool isWanted in new[] { false, true })
        {
            Share(PublicationContext.MediumImportant);
            // Gives the agent time to reach the sign-in question before Decide answers it.
            StepFrames(90);
            _network.Decide(isWanted);
            StepFrames(30);
            Assert.Equal(isWanted, _results.Count > 0);
        }
        // The message is posted directly to the feed.
        Assert.Contains("POST me/feed", _network.Requests);

        // An error in the reply is logged with its message and reported to the callback as false.
        _network.Responses["POST me/feed"] = """{"error":{"code":1,"message":"no"}}""";
        Share(PublicationContext.LevelUp);
        StepFrames(20);
        ExpectError("no");
        // No frames are stepped after this call, so an unknown publication has to report false
        // immediately.
        Share(PublicationContext.LevelUp, "unknown");
        Assert.Equal([true, false, false], _results);
        Assert.Throws<NotImplementedException>(() => Share(PublicationContext.Race));
        // Three placeholders are given but only two values, so the last placeholder stays in the
        // message as it is.
        PublicationContainer made = SocialGameplayManager.Instance.GeneratePublication(
            PublicationContext.LevelUp,
            global::Analytics.SocialCarouselContext.LevelUp,
            "post",
            ["%%playerNickname%%", "%%playerLevel%%", "%%championshipName%%"],
            ["Ash", "1"]
        )!;
        Assert.Equal("Ash 1 %%championshipName%%", made.Publication.Message);
    }

    [Fact]
    public void FollowButtonOpensOnlyWebPages()
    {
        var opened = new List<string>();
        Device.LinkOpened = opened.Add;
        foreach (string link in new[] { "https://www.kivo.invalid/page", "mailto:a@a.invalid", "file:///etc/passwd", "", "page" })
        {
            // The agent is used through a copy, so the link has to survive Clone. Activate reports
            // its result at once, without any frames in between.
            ISocialNetworkIncentiveAgent agent = new SocialNetworkFollowAgent { _socialNetworkURL = link }.Clone();
            agent.Initialize(null, _results.Add);
            agent.Activate();
        }
        Assert.Equal(["https://www.kivo.invalid/page"], opened);
        Assert.Equal([true, false, false, false, false], _results);
    }
}
