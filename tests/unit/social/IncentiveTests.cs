using Database;
using GameSettings;
using SocialGameplay;
using Zorvik.Assets.Ui;

namespace Zorvik.Tests.Social;

/// <summary>Buttons that ask the player to follow the game or to share it.</summary>
public sealed class IncentiveTests : GameTest
{
    private readonly IncentivizationManager _manager;
    private readonly Button _button = UiKit.Button(UiKit.Screen(), "");
    private readonly List<(bool IsSuccess, IncentiveType Type)> _received = [];

    public IncentiveTests()
    {
        GameSettingsCatalog settings = DataAsset.Create<GameSettingsCatalog>();
        settings.SetDatabaseData(
            new GameSettingsCatalogData
            {
                Description = new GameSettingsDescription
                {
                    _incentivizationSettings = new IncentivizationSettings
                    {
                        _incentives =
                        [
                            .. Enum.GetValues<IncentiveType>()
                                .Select(static type => new ISocialNetworkIncentive(type)
                                {
                                    _agent = new SocialNetworkFollowAgent
                                    {
                                        _socialNetworkURL =
                                            type == IncentiveType.TwitterFollow ? "nowhere" : $"https://{type}.kivo.invalid",
                                    },
                                }),
                        ],
                        _contexts =
                        [
                            new() { _context = IncentiveContext.LevelUp },
                            new() { _context = IncentiveContext.PerfectRace, _startingPoint = IncentiveType.YoutubeSubscription },
                        ],
                    },
                },
            }
        );
        new SceneObject("data").AddComponent<DatabaseManager>().Catalogs.Add(settings);
        _manager = new SceneObject("incentives").AddComponent<IncentivizationManager>();
        _manager.IncentiveConsumedEvent += (isSuccess, container) => _received.Add((isSuccess, container.Incentive.Type));
        _button.SceneObject.SetActive(false);
        StepFrames(2);
    }

    /// <summary>
    /// While the player ignores the suggestions, the button moves on to the next one every third time it is shown. The last suggestion stays.
    /// </summary>
    [Theory]
    [InlineData(IncentiveContext.LevelUp, "0 0 1 1 1 2 2 2 3 3 3 4 4 4 4")]
    [InlineData(IncentiveContext.PerfectRace, "3 3 4 4 4 4")]
    public void IgnoredIncentiveIsReplacedByTheNext(IncentiveContext context, string expected)
    {
        Assert.False(Offer(context));
        _manager.OnConnection(null, isSigned: true);
        foreach (string type in expected.Split(' '))
        {
            IncentiveType shown = default;
            // Without a browser nothing is opened, and the callback reports what was shown.
            Assert.True(_manager.SetupIncentiveButton(_button, context, null, (_, container) => shown = container.Incentive.Type));
            _button.Clicked.Invoke();
            Assert.Equal(type, $"{(int)shown}");
        }
        Assert.False(Offer(IncentiveContext.PerfectChampionship));
    }

    [Fact]
    public void AcceptedIncentiveIsReplacedByTheNext()
    {
        Device.LinkOpened = static _ => { };
        _manager.OnConnection(null, isSigned: true);
        Assert.True(Offer(IncentiveContext.LevelUp));
        Assert.True(_button.SceneObject.ActiveSelf);
        _button.Clicked.Invoke();
        Assert.False(_button.SceneObject.ActiveSelf);
        Assert.Equal(1, IncentivizationManager.RetrieveContextProgress(IncentiveContext.LevelUp));
        Assert.Equal(0, IncentivizationManager.RetrieveContextDisplayCount(IncentiveContext.LevelUp));
        _button.Clicked.Invoke();
        // A page that couldn't be opened is offered again.
        Assert.True(Offer(IncentiveContext.LevelUp));
        _button.Clicked.Invoke();
        Assert.True(_button.SceneObject.ActiveSelf);
        Assert.Equal(1, IncentivizationManager.RetrieveContextProgress(IncentiveContext.LevelUp));
        Assert.Equal([(true, IncentiveType.FacebookLike), (false, IncentiveType.TwitterFollow)], _received);
        _manager.ReleaseIncentiveButton(_button);
        _button.Clicked.Invoke();
        Assert.Equal(2, _received.Count);
    }

    private bool Offer(IncentiveContext context) => _manager.SetupIncentiveButton(_button, context, null, null);
}
