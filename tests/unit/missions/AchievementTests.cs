using System.Text.Json;
using Database;
using Network;
using Zorvik.Achievements;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Achievements;
using Zorvik.Network;
using Zorvik.Serialization;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Tests.Missions;

/// <summary>Series of achievements. The player claims each achievement once, and the next one follows.</summary>
public sealed class AchievementTests : SignedInTest
{
    private readonly AchievementManager _manager;

    public AchievementTests()
        : base(
            new GameRules
            {
                Experience = LeagueRecords.BuildExperienceRules(),
                Research = ResearchRecords.BuildRules(),
                Duels = DuelRecords.Build(),
                Areas =
                {
                    [nameof(AchievementRules)] = JsonSerializer.SerializeToElement((AchievementRules)AchievementRecords.BuildRules()),
                },
            }
        )
    {
        RequestHelper.Implementation = new KivoRequestHelper_backend();
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        var catalog = DataAsset.Create<AchievementCatalog>();
        catalog.SetDatabaseData(
            DtdTools.Deserialize<AchievementCatalogData>(DtdTools.Serialize((AchievementCatalogData)AchievementRecords.BuildData()))!
        );
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        _manager = new SceneObject("Achievements").AddComponent<AchievementManager>();
    }

    public override void Dispose()
    {
        base.Dispose();
        RequestHelper.Implementation = null;
    }

    private Achievement Find(string id) => _manager.GetAchievements().Find(achievement => achievement.CommonId == id)!;

    [Fact]
    public void AchievementIsRewardedOnceAndReplacedByTheNext()
    {
        List<string> reached = [];
        _manager.AchievementComplete += (achievement, _) => reached.Add(achievement.CommonId);
        _manager.OnConnectionEstablished(Player, isSigned: false);
        Assert.Empty(_manager.GetAchievements());
        _manager.OnConnectionEstablished(Player, isSigned: true);
        Assert.Equal(["RACES_5", "DUELS_3"], _manager.GetDisplayableAchievements().Take(2).Select(static each => each.CommonId));

        // What the player has done long ago counts as well.
        Change(static player => player["ranking"]!["duelsWon"] = 4);
        _manager.RefreshAchievements();
        AchievementAgent agent = _manager.GetAgent(Find("DUELS_3"))!;
        StartAgents();
        Assert.Equal("DUELS_3", string.Join(" ", reached));
        Assert.False(agent.AgentActive);
        Assert.Equal(AchievementState.Complete, _manager.GetAchievementState(Find("DUELS_3")));

        int reward = 0;
        _manager.AchievementConsumed += (_, _, _, rewards) => reward += rewards!.Rewards.Sum(static reward => reward.Value);
        Achievement first = Find("DUELS_3");
        _manager.ConsumeAchievement(first);
        _manager.ConsumeAchievement(first);
        StepUntil(() => reward > 0);
        // The reward is paid although the achievement menu isn't open.
        Assert.Equal((2, 2f), (reward, Player.WalletProfile.KivoTickets));
        Assert.Contains(Find("DUELS_30"), _manager.GetDisplayableAchievements());
        Assert.DoesNotContain(first, _manager.GetDisplayableAchievements());

        // Simulate another device, where nothing is stored.
        Player.Achievements.Clear();
        Preferences.DeleteAll();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        _manager.RefreshAchievements();
        Assert.Equal(2f, Player.WalletProfile.KivoTickets);
        Assert.Equal(AchievementState.Consumed, _manager.GetAchievementState(Find("DUELS_3")));
        Assert.False(SendRequest(new GSUnlockAchievementRequest(new Achievement { CommonId = "NONE" }, Player, null)));
    }

    [Fact]
    public void DebugAchievementMenuListsTheCurrentAchievements()
    {
        _manager.OnConnectionEstablished(Player, isSigned: true);
        var root = new SceneObject("List", typeof(UiRect));
        root.SetActive(false);
        var menu = root.AddComponent<DebugAchievementMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        menu._contextLess = true;
        menu._gridLayout = UiKit.Box(root.Transform, "Rows");
        menu._itemTemplate = UiKit.Box(root.Transform, "Row").SceneObject.AddComponent<DebugAchievementItem>();
        menu._itemTemplate._nameText = UiKit.Text(menu._itemTemplate, UiStyle.Small, "");
        root.SetActive(true);
        Assert.StartsWith("RACES DUELS LEAGUES", Rows());
        Achievement races = Find("RACES_5");
        menu._gridLayout.GetComponentInChildren<DebugAchievementItem>()!.OnCompleteButtonPressed();
        Assert.Equal(0, _manager.GetAchievementProfile(races)!.CurrentProgression);
        _manager.GetAchievementProfile(races)!.Completed = true;
        _manager.GetAchievementProfile("RACES_50")!.Hidden = true;
        _manager.ConsumeAchievement(races);
        StepFrames(1);
        Assert.Equal(_manager.GetDisplayableAchievements().Count, menu._gridLayout.ChildCount);

        string Rows() =>
            string.Join(' ', menu._gridLayout.GetComponentsInChildren<DebugAchievementItem>().Select(static row => row._nameText.Text));
    }

    [Fact]
    public void AchievementProgressIsStoredPerPlayerAndNotPerDevice()
    {
        _manager.OnConnectionEstablished(Player, isSigned: true);
        QuorAchievementProfile record = _manager.GetAchievementProfile("RACES_5")!;
        record.CurrentProgression = 12;
        Assert.True(SendRequest(new GSUpdateAchievementsRequest(Player, null)));
        // Another player on this device has no progress.
        string own = Player.ServerUID;
        Player.Achievements.Clear();
        Player.ServerUID = "somebody else";
        _manager.RefreshAchievements();
        Assert.Equal(0, _manager.GetAchievementProfile("RACES_5")!.CurrentProgression);
        // On another device, the player gets the progress from the services.
        Player.ServerUID = own;
        Player.Achievements.Clear();
        Preferences.DeleteAll();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        _manager.RefreshAchievements();
        Assert.Equal(12, _manager.GetAchievementProfile("RACES_5")!.CurrentProgression);
        Assert.Equal(AchievementState.Complete, _manager.GetAchievementState(Find("RACES_5")));
    }

    private void StartAgents()
    {
        var mode = new SceneObject("Menu").AddComponent<Zorvik.Common.MainMenu.MainMenu>();
        _manager.StartAchievementAgents(mode);
    }
}
