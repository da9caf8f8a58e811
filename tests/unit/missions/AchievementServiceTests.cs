/*
 * Runs one synchronisation between the achievements in a player's profile and those of a fake
 * Google Play service, and checks both sides. The test builds the game, the catalog and the social
 * managers as scene objects, puts GameService in place of the existing API, then signs the player
 * in and starts the agents. Five achievements cover progress on either side, on both sides and on
 * a platform that isn't told. What the manager sends ends up in GameService.Received, and what it
 * takes over shows in the profile.
 */
using Database;
using Social;
using SocialGameplay;
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Achievement = Zorvik.Achievements.Achievement;
using DevicePlatform = Engine.Platform;
using Known = Social.Achievement;

namespace Zorvik.Tests.Missions;

/// <summary>Achievements are synchronised between the game and a platform's game service.</summary>
public sealed class AchievementServiceTests : GameTest
{
    [Fact]
    public void AchievementProgressIsExchangedWithTheSocialNetwork()
    {
        var player = new KivoPlayerProfile();
        var game = new SceneObject("Game").AddComponent<GameManager>();
        // The component is needed here for its profile context and is disabled before the first
        // frame runs.
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        var catalog = DataAsset.Create<AchievementCatalog>();
        catalog.SetDatabaseData(
            new AchievementCatalogData
            {
                Description = new AchievementDescription(1)
                {
                    _achievements =
                    [
                        Make("far", 3),
                        Make("near", 3),
                        Make("done", 3, isHidden: true),
                        Make("earned", 3),
                        Make("apart", 3, isTold: false),
                    ],
                },
            }
        );
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        var social = new SceneObject("Social").AddComponent<SocialManager>();
        var service = new GameService(social);
        // The fake has the same type as the API it replaces, so a search for Google Play finds the
        // fake alone. The exchange happens before the managers are initialised and run.
        social._socialAPI.RemoveAll(static way => way.ApiType == SocialType.GooglePlay);
        social._socialAPI.Add(service);
        var networks = new SceneObject("Networks").AddComponent<SocialGameplayManager>();
        networks.InitializeManager();
        StepFrames(5);
        var manager = new SceneObject("Achievements").AddComponent<AchievementManager>();
        List<string> reached = [];
        // The handler is attached before the player is signed in, so that no completion is missed.
        manager.AchievementComplete += (achievement, _) => reached.Add(achievement.CommonId);
        player.Achievements.Add(new QuorAchievementProfile("near") { CurrentProgression = 2 });
        player.Achievements.Add(new QuorAchievementProfile("earned") { CurrentProgression = 3 });
        manager.OnConnectionEstablished(player, isSigned: true);
        manager.StartAchievementAgents(new SceneObject("Menu").AddComponent<Zorvik.Common.MainMenu.MainMenu>());
        // This progress arrives while both sides are still being compared.
        Assert.True(manager.IsSynchronizing);
        manager.GetAgent(manager.GetAchievements()[0])!.ThrowProgressChangedEvent(1);
        StepFrames(8);
        // Only "done" is newly completed: the service has it at 100 percent and the profile had
        // nothing. "earned" was complete in the profile from the start. "apart" isn't told to the
        // platform, so the 100 percent there aren't taken over either.
        Assert.Equal(["done"], reached);
        Assert.Equal(2, Record("far").CurrentProgression);
        Assert.Equal(2, Record("near").CurrentProgression);
        Assert.Equal(3, Record("done").CurrentProgression);
        Assert.Equal(0, Record("apart").CurrentProgression);
        // Two of three steps are 66.7 percent, sent as 67. "near" and "earned" are sent because
        // the profile is ahead of the service's 0 and 40. "far" comes last, since its progress
        // arrived during the comparison, and "done" isn't sent because the service already has it
        // in full.
        Assert.Equal(["near 67", "earned 100", "earned revealed", "far 67"], service.Received);
        Assert.False(Record("done").Hidden);

        QuorAchievementProfile Record(string id) => manager.GetAchievementProfile(id)!;
    }

    /// <summary>
    /// Observes nothing in the game, so progress comes only from the event that the test raises.
    /// </summary>
    private sealed class Deed : AchievementAgent
    {
        protected override void ConnectToObservable() { }

        protected override void DisconnectFromObservable() { }
    }

    /// <summary>
    /// The prefix "service." ties each achievement to its entry in _known. With isTold false, the
    /// achievement stays out of the exchange in both directions.
    /// </summary>
    private static Achievement Make(string id, int steps, bool isTold = true, bool isHidden = false) =>
        new()
        {
            AchievementAgent = new Deed { PermanentAgent = true },
            CommonId = id,
            TotalSteps = steps,
            Hidden = isHidden,
            PlateformConfiguration = { [DevicePlatform.Android] = new AchievementPlatformConfiguration($"service.{id}", isTold) },
        };

    private sealed class GameService(SocialManager manager) : SocialAPI(manager, SocialType.GooglePlay), IAchievementAPI
    {
        /// <summary>
        /// A percentage that isn't set is 0, as for "near". "earned" is the one entry that doesn't
        /// set Hidden to false, and the one that the manager reveals.
        /// </summary>
        private readonly Known[] _known =
        [
            new()
            {
                Id = "service.far",
                PercentCompleted = 50,
                Hidden = false,
            },
            new() { Id = "service.near", Hidden = false },
            new()
            {
                Id = "service.done",
                PercentCompleted = 100,
                Hidden = false,
            },
            new() { Id = "service.earned", PercentCompleted = 40 },
            new()
            {
                Id = "service.apart",
                PercentCompleted = 100,
                Hidden = false,
            },
        ];

        public List<string> Received { get; } = [];

        /// <summary>
        /// The callback runs inside the call, as in Connect and GetAchievements, so the service
        /// itself adds no delay to the frames that the test steps.
        /// </summary>
        public override void Initialize(Action<ResultState>? callback)
        {
            ConnectionState = State.Initialized;
            callback?.Invoke(ResultState.Success);
        }

        public override void Connect(Action<ResultState>? callback)
        {
            ConnectionState = State.Connected;
            UserId = "7";
            callback?.Invoke(ResultState.Success);
        }

        public override void GetImage(ImageCallback? callback, int width, int height) => callback?.Invoke(null, UserId, null);

        public override void FetchFriends(bool askForPermission, Action<ResultState>? callback) => callback?.Invoke(ResultState.Success);

        public override void Close() => ConnectionState = State.Initialized;

        public override bool CanExecuteAPI() => true;

        public override bool IsConnected() => true;

        public override bool CanAutoConnect() => false;

        public void GetAchievements(Action<ResultState, Known[]?>? callback) => callback?.Invoke(ResultState.Success, _known);

        /// <summary>
        /// The call is recorded but the callback isn't invoked, and the same goes for reported
        /// progress, so the manager gets no reply to either. The range [8..] cuts off the eight
        /// characters of "service.".
        /// </summary>
        public void RevealAchievement(Known achievement, Action<ResultState, Known?>? callback) =>
            Received.Add($"{achievement.Id[8..]} revealed");

        public void ReportAchievementProgress(Known achievement, double progress, Action<ResultState, Known?>? callback) =>
            Received.Add($"{achievement.Id[8..]} {progress:0}");

        public void ResetAllAchievements(Action<ResultState>? callback) { }

        public void ShowAchievementUI() { }
    }
}
