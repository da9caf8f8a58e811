using Database;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Tests.Leagues;

/// <summary>Pages of the world map's events, without the map.</summary>
public sealed class EventScreenTests : GameTest
{
    [Fact]
    public void BackClosesTheRewardsPanelFirst()
    {
        var panel = new SceneObject("Competition", typeof(UiRect)).AddComponent<EventLeaguePanel>();
        string seen = "";
        panel._onShowRewardPanel.AddListener(() => seen += "shown ");
        panel._onHideRewardPanel.AddListener(() => seen += "hidden ");
        panel.ShowRewardsPanel();
        Assert.True(panel.IsRewardsPanelShown());
        Assert.True(panel.OnBack());
        Assert.False(panel.OnBack());
        Assert.Equal("shown hidden ", seen);
        // The ranking is empty, so the selection stays in the calendar.
        panel.SwitchToLeaderboardNavigation();
        Assert.True(panel.IsCalendarNavigation);
        Assert.Null(panel.GetFirstSelectable());
        Assert.True(panel.IsCalendarNavigation);
    }

    [Theory]
    [InlineData(true, 1, 4, 0)]
    [InlineData(false, 1, 0, 0)]
    [InlineData(true, 9, 1, 3)]
    public void EventEndMenuSelectsTheRewardTierOfThePlayersRank(bool isInverse, int rank, int index, int tier)
    {
        var map = DataAsset.Create<MapElementCatalog>();
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(map);
        map.AddEvent(
            new EventPvP
            {
                _uniqueID = 4,
                _finalRewards = new RewardPool
                {
                    RewardRules =
                    [
                        .. new[] { 1, 2, 3, 10, 20 }.Select(static last => new RewardRule(last, [new(Consumable.KivoTicket, 1)])),
                    ],
                },
            }
        );
        var menu = new SceneObject("End", typeof(UiRect)).AddComponent<ESportsEventEndMenu>();
        menu._inverseTiersOrder = isInverse;
        menu._itemsScrollRect = Zorvik.Assets.Ui.UiKit.ItemList(menu, isVertical: false, streams: false);
        menu._tierItemTemplate = new SceneObject("Tier", typeof(UiRect)).AddComponent<ESportsEventRewardTierItem>();
        string seen = "";
        menu._onShowEventSummary.AddListener(() => seen += "summary ");
        menu._onShowRewards.AddListener(() => seen += "rewards ");
        menu._onShowContactForm.AddListener(() => seen += "form ");
        menu.Init(new ESportsEventAgentResults(), [new RewardListEvent { Event = 4, Rank = rank }]);
        Assert.Equal(index, menu.CurrentItemIndex);
        Assert.Equal(
            tier,
            ((ESportsEventRewardTierItem)menu._itemsScrollRect.ContentList[index].GetComponent<ESportsEventRewardTierItem>()!).Tier
        );
        for (int i = 0; i < 2; i++)
            menu.Continue();
        // Only the best players get the contact form.
        Assert.Equal(tier <= 1 ? "summary rewards form " : "summary rewards ", seen);
    }

    [Fact]
    public void FocusedTierItemGlowsOnlyOnRequest()
    {
        var item = new SceneObject("Tier").AddComponent<ESportsEventRewardTierItem>();
        string seen = "";
        item._onFocus.AddListener(() => seen += "focus ");
        item._onGlow.AddListener(() => seen += "glow ");
        item.Focus(showGlow: false);
        item.Focus(showGlow: true);
        Assert.Equal("focus focus glow ", seen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RewardAndDescriptionPanelsReplaceTheMainPanel(bool isLoadedAtOnce)
    {
        var menu = new SceneObject("Event", typeof(UiRect)).AddComponent<ESportsEventMenu>();
        menu._mainPanel = new SceneObject("Main");
        menu._loadRewardListPanelAtInit = isLoadedAtOnce;
        menu._descriptionPanel = new SceneObject("Description").AddComponent<ESportsEventDescriptionPanel>();
        menu._rewardListPanel = new SceneObject("Rewards", typeof(UiRect)).AddComponent<UIESportsEventRewardListPanel>();
        menu._rewardListPanel._itemTemplate = new SceneObject("Row", typeof(UiRect)).AddComponent<UIESportsEventRewardListItem>();
        menu._rewardListPanel.Init(
            new EventPvP { _finalRewards = new RewardPool { RewardRules = [new RewardRule(1, [new(Consumable.KivoTicket, 1)])] } },
            0,
            loadPlayerRank: false,
            isLoadedAtOnce
        );
        int opened = 0;
        menu.RewardListPanelOpened += () => opened++;
        menu.ShowDescriptionPanel();
        Assert.False(menu._mainPanel.ActiveSelf);
        Assert.True(menu.IsDescriptionPanelActive());
        Assert.Equal(isLoadedAtOnce, menu._rewardListPanel.ItemsLoaded);
        menu.HideDescriptionPanel();
        menu.ShowRewardListPanel();
        Assert.False(menu._mainPanel.ActiveSelf);
        Assert.False(menu.IsDescriptionPanelActive());
        Assert.True(menu.IsRewardListPanelActive());
        Assert.True(menu._rewardListPanel.ItemsLoaded);
        Assert.Equal(1, opened);
        menu.HideRewardListPanel();
        Assert.True(menu._mainPanel.ActiveSelf);
        Assert.Equal(isLoadedAtOnce, menu._rewardListPanel.ItemsLoaded);
        // There is no player profile in this test.
        ExpectError("Player profile cast failed");
        ClearErrors();
    }
}
