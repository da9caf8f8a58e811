/*
 * Shows the game's reward screens with invented rewards, one scene for each case. RewardScene.Show
 * prepares the popups and then calls Give, in which a subclass hands its reward to the card reveal
 * or to another widget. RewardMessageScene seals Give and instead asks its subclasses for Lists,
 * which it queues and shows in the message window. RewardRows and RewardsByRank derive from
 * GameScreen directly, because they fill tables and need no popups. Items come from the real
 * catalogs, so several scenes fail if a catalog lacks the type they look for.
 */
using Database;
using Purchase;
using Rewards;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>Base class of the scenes that show a reward.</summary>
public abstract class RewardScene : GameScreen
{
    private protected static KivoRewardFeedbackManager Reveal => KivoRewardFeedbackManager.Instance;

    protected sealed override void Show()
    {
        new SceneObject("Research", typeof(Kivo.ResearchAndDevelopment.UI.RnDIconCache));
        // Place stays inactive while the popups and their manager are added, so that they start
        // together once the set is complete. Give comes after the activation because it uses
        // managers that must be running by then.
        Place.SceneObject.SetActive(false);
        RewardPopups.Add(Place);
        Place.SceneObject.AddComponent<PopupManager>();
        Place.SceneObject.SetActive(true);
        Give();
    }

    protected abstract void Give();

    /// <summary>Clicks on the pack repeatedly, which reveals its cards.</summary>
    private protected sealed class AutoClicker : Component
    {
        /// <summary>
        /// The first click comes after 1.4 seconds, which leaves the closed pack visible for a
        /// while. Later clicks follow at intervals of 0.12 seconds, so a screenshot at 9 seconds
        /// comes after about (9 - 1.4) / 0.12 = 63 clicks.
        /// </summary>
        private float _wait = 1.4f;

        protected override void OnFrame()
        {
            if ((_wait -= Clock.FrameTime) > 0f)
                return;
            _wait = 0.12f;
            Reveal.PackRewardFeedback.OnClick();
        }
    }

    /// <summary>
    /// Reveals one catalog item of the given type. The place counts from zero among the items of
    /// that type in catalog order, and ElementAt throws if there are too few.
    /// </summary>
    private protected static void GiveItem(PurchaseType type, int place = 0)
    {
        Reveal.AddItemRewardFeedback(
            DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Items.Where(item => item.Type == type).ElementAt(place)
        );
        // Adding a reward only registers it, so this call has to follow to display it.
        Reveal.DisplayAllRewards(null, displayEquipButton: true);
    }
}

internal sealed class RewardLevel : RewardScene
{
    public override string Shows => "a new level with all possible rewards";

    protected override void Give()
    {
        var goods = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!;
        // The level is stated here and again in the call of InitializeReward, so change both
        // together.
        var list = new RewardListLevelUp { NewLevel = 6 };
        (PurchaseType Type, int Count)[] rewards =
        [
            (PurchaseType.PerformancePart, 4),
            (PurchaseType.KivoSticker, 1),
            (PurchaseType.OfficialHelmet, 1),
        ];
        // Take accepts a catalog with fewer items than asked for, so the list gets at most 4 + 1 +
        // 1 = 6 ids, in the order of the types above.
        foreach ((PurchaseType type, int count) in rewards)
            list.Items.AddRange(goods.Items.Where(item => item.Type == type).Take(count).Select(static item => item.UniqueID));
        Scenes
            .FindComponent<KivoXpLevelUpRewardsWidget>()!
            .InitializeReward(
                6,
                new(2, 1),
                new ConsumablesDictionary { [Consumable.ResourcePoint] = 250, [Consumable.KivoTicket] = 8 },
                [list]
            );
    }
}

internal sealed class RewardSticker : RewardScene
{
    public override string Shows => "a sticker as a reward";

    protected override void Give() => GiveItem(PurchaseType.KivoSticker);
}

internal sealed class RewardLivery : RewardScene
{
    public override string Shows => "a livery as a reward";

    protected override void Give() => GiveItem(PurchaseType.Livery);
}

internal sealed class RewardHelmet : RewardScene
{
    public override string Shows => "a helmet as a reward";

    protected override void Give() => GiveItem(PurchaseType.OfficialHelmet);
}

internal sealed class RewardCar : RewardScene
{
    public override string Shows => "a car as a reward";

    protected override void Give() => GiveItem(PurchaseType.Vehicle);
}

internal sealed class RewardPoints : RewardScene
{
    public override string Shows => "more points for parts";

    protected override void Give()
    {
        // The reward is added first, then its text, and both must be there before the display
        // starts.
        Reveal.AddSpecialRewardFeedback(SpecialRewardType.RnDPoints, 2);
        Reveal.AddSpecialRewardInfos(SpecialRewardType.RnDPoints, ["17"]);
        Reveal.DisplayAllRewards(null, displayEquipButton: false);
    }
}

internal sealed class RewardChoice : RewardScene
{
    public override string Shows => "the choice between two parts for VIP players";

    protected override void Give()
    {
        // Takes the first two epic parts in the catalog's order. With fewer than two, the access
        // to parts[1] below throws.
        int[] parts =
        [
            .. RnDHelpers
                .Catalog!.Description!.PerformancePartDescs.Values.Where(static part => part.Rarity == PartRarity.Epic)
                .Take(2)
                .Select(static part => part.UniqueID),
        ];
        // The parts are set before the pack is shown. The callback is empty, so choosing a part
        // changes nothing here.
        Reveal.PackRewardFeedback._partChoiceUI.Init(parts[0], parts[1], static _ => { });
        Reveal.PackRewardFeedback.Show();
    }
}

/// <summary>A pack whose cards are turned automatically.</summary>
internal class RewardPack : RewardScene
{
    public override string Shows => "a pack of 120 parts, card by card";
    public override float ScreenshotTime => 9f;
    /// <summary>
    /// Number of cards. Subclasses change it to reuse the same mix of parts in a smaller pack.
    /// </summary>
    protected virtual int Size => 120;

    protected override void Give()
    {
        // Ordered by the numeric value of the rarity, so the first eight entries, which the pack
        // repeats, have the lowest values.
        PerformancePartDescription[] parts =
        [
            .. RnDHelpers.Catalog!.Description!.PerformancePartDescs.Values.OrderBy(static part => part.Rarity),
        ];
        // Two of three cards repeat the first eight parts, and every third card strides through
        // the whole catalog in steps of 21. Cards 1, 2, 3 and 4 get the parts 1, 2, 21 and 4, with
        // 21 wrapped at the catalog's length. Card 10 gets part 2 again, so the pack contains
        // duplicates. The catalog needs at least eight parts, since card 7 reads index 7.
        Reveal.DisplayPartsFeedback(
            [.. Enumerable.Range(0, Size).Select(i => parts[i % 3 == 0 ? i * 7 % parts.Length : i % 8])],
            null,
            haveNext: false
        );
        new SceneObject("Player").AddComponent<AutoClicker>();
    }
}

internal sealed class RewardSmallPack : RewardPack
{
    public override string Shows => "a pack of ten parts after all cards have been turned";
    /// <summary>
    /// Leaves time for about (6 - 1.4) / 0.12 = 38 clicks, enough to go through ten cards.
    /// </summary>
    public override float ScreenshotTime => 6f;
    protected override int Size => 10;
}

internal sealed class RewardBestPart : RewardScene
{
    public override string Shows => "a pack that ends with a legendary part";
    public override float ScreenshotTime => 4f;

    protected override void Give()
    {
        PerformancePartDescription[] parts = [.. RnDHelpers.Catalog!.Description!.PerformancePartDescs.Values];
        // The cards go from rarity value 3 down to 0, so the part with value 0 is turned last.
        // First throws if the catalog has no part of one of these rarities.
        Reveal.DisplayPartsFeedback(
            [.. new[] { 3, 2, 1, 0 }.Select(rarity => parts.First(part => (int)part.Rarity == rarity))],
            null,
            haveNext: false
        );
        new SceneObject("Player").AddComponent<AutoClicker>();
    }
}

internal sealed class RewardSealedPack : RewardPack
{
    public override string Shows => "a closed pack";
    /// <summary>
    /// Must stay below the 1.4 seconds that AutoClicker waits before its first click, because this
    /// scene inherits the clicker and the pack would otherwise be open.
    /// </summary>
    public override float ScreenshotTime => 1.3f;
}

internal sealed class RewardRows : GameScreen
{
    /// <summary>Id of a physical reward, which is shipped to the player.</summary>
    private const string Trophy = "Trophy";

    public override string Shows => "rows of rewards: all kinds, a tier with the season pass, and a pack";

    protected override void Show()
    {
        PurchaseDescription goods = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Description!;
        VerticalLayout rows = UiKit.Column(Place, UiStyle.Gap).Fill(60f, 60f, 60f, 60f);
        rows.RewardHeader<RewardUIHeader>()
            .SetHeaderInfo("Podium", "For the first three", DateTime.UtcNow.AddHours(5), useEventPass: true, ownEventPass: false, 2f);
        // One pack object is shared by the first two rows, since All captures it.
        var pack = new UICardPackReward("", 8, 12, 4, 3, 2, 1, 0f, 0f, 0f, 0f);
        // The catalog belongs to the database and not to this scene, so the check prevents a
        // second entry with the same id when the scene is shown again. The entry must exist before
        // the second row below refers to it.
        if (!goods.ContainsCustom(Trophy))
        {
            goods._customDescriptions.Add(
                new PhysicalRewardDescription
                {
                    _uniqueID = Trophy,
                    _name = Trophy,
                    _imagesPath = [$"Sprites/UI/Constructors/{CarMakers.Names[0]}"],
                }
            );
        }
        // The first row has room for twelve entries and contains no shipped reward. The second has
        // the same contents plus the trophy, but room for only three.
        rows.RewardList(most: 12).InitializeReward(All(null), isEventPassPresentAndOwned: false, 1f);
        rows.RewardList(most: 3).InitializeReward(All([Trophy]), isEventPassPresentAndOwned: true, 2f);
        rows.RewardList()
            .InitializeReward(
                new UIReward(250, 0, new UICardPackReward("", 3, 5, 5, 0, 0, 0, 0f, 0f, 0f, 0f), null, null, null, null, null),
                false,
                1f
            );

        // Builds a reward with one item of each kind. The ids in sentHome name physical rewards,
        // and null means there are none. The catalog must contain at least one bundle.
        UIReward All(List<string>? sentHome) =>
            new(
                1200,
                15,
                pack,
                Find(PurchaseType.Livery),
                Find(PurchaseType.KivoSticker),
                Find(PurchaseType.OfficialHelmet),
                [goods.Bundles[0].UniqueID],
                sentHome
            );

        // Returns a list with a single id, or throws if the catalog has no item of this type.
        List<string> Find(PurchaseType type) => [goods.Items.First(item => item.Type == type).UniqueID];
    }
}

/// <summary>Base class of the scenes that open the reward message, a window for all types of rewards.</summary>
public abstract class RewardMessageScene : RewardScene
{
    protected sealed override void Give()
    {
        RewardMessageManager messages = RewardMessageManager.Instance;
        // Queues all lists before the window opens, so that it can go through them in this order.
        // Lists is evaluated here, so its objects are created during the loop.
        foreach (RewardList list in Lists)
            messages.EnqueueReward(list);
        messages.ShowRewards();
    }

    private protected abstract IEnumerable<RewardList> Lists { get; }

    /// <summary>
    /// Sets the delivery type and appends the amounts to the rewards already in the list. It
    /// returns the same object with its own type, which lets the scenes create and fill a list in
    /// one expression.
    /// </summary>
    private protected static T Fill<T>(T list, RewardDeliveryType type, params (Consumable Currency, int Amount)[] amounts)
        where T : RewardList
    {
        list.DeliveryType = type;
        list.Rewards.AddRange(amounts.Select(static each => new Reward(each.Currency, each.Amount)));
        return list;
    }
}

internal sealed class RewardCollected : RewardScene
{
    public override string Shows => "collected rewards that fly into the header";
    public override float ScreenshotTime => 0.9f;

    protected override void Give()
    {
        // The header has to exist before the rewards are collected, because they fly into it. The
        // disc supplies the transform that is passed along as their origin.
        SceneHeader.Add(Place);
        Image found = UiKit.Shape(Place, UiShapes.Disc, UiStyle.Gold, "Found").At(UiAnchor.BottomLeft, 420f, 200f, 120f, 120f);
        var list = new RewardListEvent { DeliveryType = RewardDeliveryType.Final };
        list.Rewards.AddRange([new Reward(Consumable.ResourcePoint, 150), new Reward(Consumable.KivoTicket, 12)]);
        RewardMessageManager.Instance.CollectAndAnimateRewards([list], found.Transform, null);
    }
}

internal class RewardDay : RewardMessageScene
{
    public override string Shows => "the rewards of a day";
    /// <summary>
    /// Makes three lists, for the ranks 1 to 3. The points fall with the rank, 400, 200 and 133 by
    /// integer division, while the XP rise from 10 to 30.
    /// </summary>
    private protected override IEnumerable<RewardList> Lists =>
        Enumerable
            .Range(1, 3)
            .Select(static i =>
                Fill(
                    new RewardListEvent { Rank = i },
                    RewardDeliveryType.Daily,
                    (Consumable.ResourcePoint, 400 / i),
                    (Consumable.XP, 10 * i)
                )
            );
}

internal sealed class RewardChallenge : RewardMessageScene
{
    public override string Shows => "a won challenge";

    private protected override IEnumerable<RewardList> Lists
    {
        get
        {
            // This list is filled from JSON and not by Fill, so its delivery type, opponent and
            // rewards all depend on the keys that SetFromJSON reads.
            var list = new RewardListChallenge();
            list.SetFromJSON(
                JSONNode.Parse(
                    """
                    { "deliveryType": "Challenge", "event": 0, "rank": 1, "opponentNickname": "Kestrel", "difference": 3.456, "races": [], "rewards": [ { "type": "ResourcePoint", "value": 250 } ] }
                    """
                )!
            );
            yield return list;
        }
    }
}

internal sealed class RewardOfAnEvent : RewardMessageScene
{
    public override string Shows => "the rewards of a finished event";
    private protected override IEnumerable<RewardList> Lists =>
        [
            Fill(
                new RewardListEvent
                {
                    Event = SeriesIds.MapContests,
                    Rank = 2,
                    HasRank = true,
                },
                RewardDeliveryType.Final,
                (Consumable.ResourcePoint, 900),
                (Consumable.KivoTicket, 8)
            ),
        ];
}

internal sealed class RewardOfAFriend : RewardMessageScene
{
    public override string Shows => "the reward for recommending the game";

    /// <summary>
    /// The purchase refers to the catalog's entry for social actions, which ties the message to a
    /// recommendation. Without such an entry, reading its id fails.
    /// </summary>
    private protected override IEnumerable<RewardList> Lists =>
        [
            Fill(
                new RewardListPurchase
                {
                    ItemId = DatabaseManager
                        .Instance.GetCatalog<PurchaseCatalog>()!
                        .Description!.GetCustom<SocialActionDescription>()!
                        .UniqueID,
                },
                RewardDeliveryType.Purchase,
                (Consumable.KivoTicket, 5)
            ),
        ];
}

internal sealed class RewardOfALeague : RewardMessageScene
{
    public override string Shows => "the rewards of a league";
    private protected override IEnumerable<RewardList> Lists =>
        [Fill(new RewardListEvent(), RewardDeliveryType.League, (Consumable.ResourcePoint, 1200), (Consumable.KivoTicket, 15))];
}

internal sealed class RewardsByRank : GameScreen
{
    public override string Shows => "the rewards for each rank of an event, with the player in the second row";

    protected override void Show()
    {
        // Gives the game context a fresh profile before the table is filled. The profile stays in
        // place after the scene.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile();
        var shown = new EventPvP { BubblePlayerCount = 20 };
        // A rule reaches from the rank after the previous rule to its own last rank, so these
        // cover 1, 2 to 3 and 4 to 10. The final rewards are 900 points with 9 tickets, 500 with
        // 5, and 200 without tickets. The daily ones are a tenth of the points: 90, 50 and 20.
        foreach ((int lastRank, int money) in new[] { (1, 900), (3, 500), (10, 200) })
        {
            List<Reward> rewards = [new(Consumable.ResourcePoint, money)];
            if (lastRank < 10)
                rewards.Add(new Reward(Consumable.KivoTicket, money / 100));
            shown.FinalRewards.RewardRules.Add(new RewardRule(lastRank, rewards));
            shown.DailyRewards.RewardRules.Add(new RewardRule(lastRank, [new Reward(Consumable.ResourcePoint, money / 10)]));
        }
        // Kept apart from the list of rules, for ranks that none of them covers, such as 11.
        shown.FinalRewards.DefaultRewards = new RewardRule(99, [new Reward(Consumable.ResourcePoint, 50)]);
        UIPanelRewardList table = RankedRewards.Add(Place, 760f);
        // The table's one-time setup has to precede Init, which fills in the event. Rank 3 falls
        // under the rule for 2 to 3 and therefore marks the second row.
        table.FirstInit();
        table.Init(shown, playerRank: 3);
    }
}
