/*
 * Tests how rewards are laid out in a row, in a scrolling list and in a table of ranks. The row
 * tests fill a RewardUIList from Make and turn its visible items into one string with Read. The
 * list and table tests look at the active children of a grid and at its number of entries. Amounts
 * are checked as displayed text, since scaling must change what is shown and not the reward
 * itself.
 */
using Database;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Tests rows, scrolling lists and tables of rewards.</summary>
public sealed class RewardRowTests : GameTest
{
    // Numbers of guaranteed legendary, epic, rare and regular parts.
    [Theory]
    [InlineData("0 0 0 4", "RandomParts x4")]
    [InlineData("0 0 2 4", "CommonParts x4, GuaranteedRareParts x2")]
    [InlineData("1 1 2 4", "CommonParts x4, GuaranteedEpicParts x1, GuaranteedLegendaryParts x1")]
    [InlineData("", "")]
    public void RewardRowListsThePartsOfAPackByRarity(string parts, string expected)
    {
        RewardUIList row = Make();
        int[] counts = [.. parts.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        // The text lists legendary parts first, while the pack takes regular parts first, so the
        // order is reversed here. An empty text gives no numbers, the pattern doesn't match, and a
        // null pack must leave the row empty.
        UICardPackReward? pack = counts is [var legendary, var epic, var rare, var regular]
            ? new("", 4, 8, regular, rare, epic, legendary, 0f, 0f, 0f, 0f)
            : null;
        row.InitializeReward(new UIReward(0, 0, pack, null, null, null, null, null), false, 1f);
        // Without guaranteed parts the four regular ones are called random. For "1 1 2 4" the two
        // rare parts are left out, because epic and legendary ones are guaranteed and Make turns
        // off the constant display of rares.
        Assert.Equal(expected, Read(row));
    }

    [Fact]
    public void FullRewardRowShowsOnlyTheMostImportantRewards()
    {
        DatabaseManager data = new SceneObject("data").AddComponent<DatabaseManager>();
        PurchaseCatalog goods = DataAsset.Create<PurchaseCatalog>();
        goods.SetDatabaseData(PurchaseRecords.Build());
        data.Catalogs.Add(goods);
        RewardUIList row = Make();
        row._maxElements = 2;
        // Offers more than fits: two currencies, a pack with a guaranteed epic part, a helmet and
        // an id that isn't in the catalog.
        var reward = new UIReward(
            100,
            3,
            new UICardPackReward("", 3, 5, 0, 0, 1, 0, 0f, 0f, 0f, 0f),
            null,
            null,
            [goods.Items.First(static item => item.Type == PurchaseType.OfficialHelmet).UniqueID],
            ["unknown"],
            null
        );
        row.InitializeReward(reward, isEventPassPresentAndOwned: true, 1.5f);
        // The factor 1.5 turns 100 into 150 and 3 into 4.5, shown as 5. The helmet count isn't
        // scaled. The pack and the unknown id don't appear.
        Assert.Equal("ResourcePoint x150, KivoCredits x5, Helmet x1", Read(row));
        Assert.True(row.RewardUIItems[0]._eventPassStamp!.ActiveSelf);
    }

    [Fact]
    public void RewardListScalesOnlyTheDisplayedRewardAmounts()
    {
        UIRewardList list = UiKit.Screen().SceneObject.AddComponent<UIRewardList>();
        GridLayoutGroupDynamic grid = UiKit.LongRow(list, out UiRect cell, 200f);
        list._content = grid;
        list._rewardScroll = new SceneObject("pages").AddComponent<ScrollRectSnap>();
        UIRewardItem item = cell.SceneObject.AddComponent<UIRewardItem>();
        item._rewardGroups.Add(new UIRewardItem.RewardTextGroup { _text = UiKit.Text(cell, UiStyle.Plain, "") });
        Reward[] rewards = [new(Consumable.XP, 5), new(Consumable.ResourcePoint, 40)];
        StepFrames(2);
        list.InitRewards(rewards);
        // Scales XP by 1.5, so 5 is shown as a text starting with 7, from 7.5. The reward object
        // must keep its 5, or a second scaling would start from the wrong amount.
        list.ApplyRatioToConsumableType(1.5f, Consumable.XP);
        Assert.Equal((2, 5), (grid.NbVirtualChildren, rewards[0].Value));
        Assert.StartsWith(
            "7",
            Assert.IsType<UIRewardItem>(grid.GetActiveChildById(0)!.GetComponent<UIRewardItem>())._rewardGroups[0]._text!.Text
        );
        list.ClearRewards();
        Assert.Equal(0, grid.NbVirtualChildren);
    }

    /// <summary>The reward rules end at ranks 1, 3 and 10 of 20.</summary>
    [Theory]
    [InlineData(3, false, 1, 4, 1400f)]
    [InlineData(15, false, 3, 4, 1400f)]
    [InlineData(-1, true, -1, 4, 900f)]
    public void RankedRewardTableShowsTheRewardsOfEachRank(int rank, bool isForOneDay, int selected, int rows, float width)
    {
        TestTexts.Load(("REWARD_AT_THE_END", "At the end"), ("REWARD_EACH_DAY", "Each day"));
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile();
        // The rules end at rank 10 of 20, so the table needs a fourth row for the remaining ranks.
        // That row is the one selected for rank 15.
        var shown = new EventPvP { BubblePlayerCount = 20 };
        foreach (int last in new[] { 1, 3, 10 })
        {
            shown.FinalRewards.RewardRules.Add(new RewardRule(last, [new Reward(Consumable.ResourcePoint, 100)]));
            Reward[] daily = [new Reward(Consumable.XP, 5), new Reward(Consumable.ResourcePoint, 5), new Reward(Consumable.KivoTicket, 5)];
            // Without daily rules the table keeps the 900 it was built with. With them it widens
            // to 1400.
            if (!isForOneDay)
                shown.DailyRewards.RewardRules.Add(new RewardRule(last, [.. daily]));
        }
        UIPanelRewardList table = RankedRewards.Add(UiKit.Screen(), 900f);
        StepFrames(2);
        // FirstInit comes once before the first Init. Init can then be repeated with other data,
        // as happens further down.
        table.FirstInit();
        table.Init(shown, rank);
        StepFrames(2);
        UIChampionshipRewardItem[] cells =
        [
            .. Enumerable.Range(0, rows).Select(i => table._content.GetActiveChildById(i)!.GetComponent<UIChampionshipRewardItem>()!),
        ];
        Assert.Equal(rows, table._content.NbVirtualChildren);
        Assert.Equal(width, table._mainRectTransform.SizeDelta.X);
        // FindIndex gives -1 if no row is selected, which is what rank -1 expects.
        Assert.Equal(selected, Array.FindIndex(cells, static cell => cell._backgroundSelected.ActiveSelf));
        // The second rule covers the ranks after 1 up to 3, so its text starts with 2 and contains
        // 3. The "<" after each number proves that the number ends there and isn't, for example,
        // 20.
        Assert.StartsWith("2<", cells[1]._textRank.Text);
        Assert.Contains(" - 3<", cells[1]._textRank.Text);

        // The next event has no daily rewards.
        shown.DailyRewards.RewardRules.Clear();
        table.Init(shown, rank);
        UIChampionshipRewardItem row = table._content.GetActiveChildById(1)!.GetComponent<UIChampionshipRewardItem>()!;
        // The three daily rewards are gone and one final reward is left, so the reused row must
        // shrink to the height for one reward.
        Assert.Equal(row.GetPanelHeight(1), row._panelMain.SizeDelta.Y);
    }

    private static RewardUIList Make()
    {
        RewardUIList row = UiKit.Screen().RewardList();
        row._alwaysDisplayGuarantedRares = false;
        return row;
    }

    /// <summary>
    /// Skips hidden items and takes the text after the last "&lt;/sub&gt;" as the amount. A title
    /// without that mark is used whole.
    /// </summary>
    private static string Read(RewardUIList row) =>
        string.Join(
            ", ",
            row.RewardUIItems.Where(static item => item.SceneObject.ActiveSelf)
                .Select(static item => $"{item.RewardUIType} x{item._rewardTitle!.Text.Split("</sub>")[^1]}")
        );
}
