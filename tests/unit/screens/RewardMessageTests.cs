/*
 * Tests reward messages from the queue to the wallet, and the animations that add amounts to the
 * header counters. The constructor sets up texts, a player profile and a message window, then
 * records each opening and closing in _received. Give queues lists through the manager, while Make
 * builds lists for tests that pass them elsewhere. Tests compare wallet differences, not totals,
 * so the starting balance of the profile doesn't matter. AddHeader and AddCounter build the
 * counters that AssertCounters reads.
 */
using Database;
using Rewards;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Profile;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Tests.Screens;

/// <summary>Windows that show rewards, and amounts that fly into the header.</summary>
public sealed class RewardMessageTests : ProfileTest
{
    /// <summary>
    /// Holds one entry per opened window and one per closed window, in the order of the events.
    /// </summary>
    private readonly List<string> _received = [];
    private readonly KivoPlayerProfile _player;
    private readonly RewardMessageManager _messages;

    public RewardMessageTests()
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(
            texts,
            "eng",
            ("REWARD_RANK", "%%currentChampionshipRank%%"),
            ("REWARD_FINAL", "%%championshipName%% is over"),
            ("REWARD_CHAMPIONSHIP", "It")
        );
        DatabaseManager.Instance.Catalogs.Add(texts);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        // Leaves just the profile contexts, so that the next line finds one to receive the test
        // player.
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player = Read(Describe());
        MessageWindow.Add(UiKit.Screen());
        _messages = RewardMessageManager.Instance;
        _messages.RewardOpenedEvent += list => _received.Add($"{list.DeliveryType}");
        // RewardUIOpened is read at the moment of closing. It tells whether the manager still
        // counts its reward window as open, which is the case while another message follows.
        _messages.RewardClosedEvent += list => _received.Add($"end of {list.DeliveryType} {_messages.RewardUIOpened}");
        StepFrames(2);
    }

    /// <summary>
    /// Searches the scene at each use, so it finds the window that exists at that moment. Use it
    /// when a window has been opened, because the result isn't checked for null.
    /// </summary>
    private RewardMessageUI Window => Scenes.FindComponent<RewardMessageUI>()!;

    [Fact]
    public void DailyRewardsShareOneWindow()
    {
        // With an empty queue there is nothing to open, and the result is false.
        Assert.False(_messages.ShowRewards());
        Give(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 100), (Consumable.XP, 10));
        Give(RewardDeliveryType.League, (Consumable.KivoTicket, 4));
        Give(RewardDeliveryType.Daily, (Consumable.XP, 5));
        // Three lists give two messages, because the second daily list joins the first even though
        // a league list was queued between them.
        Assert.Equal(2, _messages.QueuedMessages.Count);
        Assert.True(_messages.ContainsRewardOfType(RewardDeliveryType.League));
        // The ids come from Make and count from 1. Id 3 belongs to the daily list that was merged,
        // so the search must look inside messages. Id 4 hasn't been given out yet.
        Assert.True(_messages.HasReward(3));
        Assert.False(_messages.HasReward(4));
        Assert.True(_messages.ShowRewards());
        // A second request while the window is open is refused, although the league message is
        // still waiting.
        Assert.False(_messages.ShowRewards());
        StepFrames(3);
        // This reward arrives while the window is open, and is credited with the others.
        Give(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 50));
        var content = Assert.IsType<DailyRewardContent>(Window.CurrentContent);
        Assert.Equal(2, content.UsedLines);
        // Equal currencies share a line: 100 points stay alone, and 10 and 5 XP become 15.
        Assert.Equal("100 15", string.Join(' ', content._lines.Take(2).Select(static line => line._counter.Value)));
        // Inactive rows are included in the search so that the count proves that just two of the
        // existing rows are visible.
        DailyRewardDetail[] rows = content.GetComponentsInChildren<DailyRewardDetail>(includeInactive: true);
        Assert.Equal(2, rows.Count(static row => row.SceneObject.ActiveSelf));

        float before = _player.WalletProfile.ResourcePoints;
        Window.Next();
        // The wallet gets 100 + 50, so the late list counts even though it came after the window
        // had opened.
        Assert.Equal(150f, _player.WalletProfile.ResourcePoints - before);
        StepFrames(3);
        // A league's window has no button of its own and uses the standard one.
        Assert.True(Window.ButtonNext.SceneObject.ActiveInHierarchy);
        Window.Next();
        StepFrames(3);
        // The daily window closes with True because the league message takes its place. The league
        // window closes with False because the queue is then empty.
        Assert.Equal("Daily, League, end of Daily True, end of League False", string.Join(", ", _received));
        Assert.Null(ModalWindowQueue.Instance.CurrentWindow);
    }

    [Fact]
    public void UnknownChampionshipRewardShowsADefaultNameAndTheRank()
    {
        // The list carries no championship name, so the placeholder in REWARD_FINAL is filled with
        // the text of REWARD_CHAMPIONSHIP, which gives "It is over".
        RewardListEvent list = Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 100));
        list.Rank = 3;
        list.HasRank = true;
        _messages.EnqueueReward(list);
        _messages.ShowRewards();
        StepFrames(3);
        Assert.Equal("It is over", Window._titles[(int)RewardDeliveryType.Final]!.Label!.Text);
        Assert.Equal(LocalizationTools.FormatOrdinal(3), Window.GetComponentInChildren<CompleteRewardFooter>()!._championshipName.Text);
    }

    /// <summary>If the services fail, the player can press again. The rewards are only credited once.</summary>
    [Fact]
    public void RewardMessageIsCreditedOnce()
    {
        // The unsupported CupPoint list stands between two valid ones. Its error must not stop the
        // list after it, so the sum is 100 + 20.
        var message = new Message(Make(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 100)));
        message.AddRewardList(Make(RewardDeliveryType.Daily, (Consumable.CupPoint, 1)));
        message.AddRewardList(Make(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 20)));
        float before = _player.WalletProfile.ResourcePoints;
        // The first call credits the lists and the other two must add nothing. Without that rule
        // the difference would be 360.
        for (int i = 0; i < 3; i++)
            message.Credit(_player);
        Assert.Equal(120f, _player.WalletProfile.ResourcePoints - before);
        ExpectError("unhandled type : CupPoint");
        Assert.True(message.IsClosed);

        // The Instant type and a null list are both turned away with an error, so the queue stays
        // empty.
        _messages.EnqueueReward(Make(RewardDeliveryType.Instant));
        ExpectError("Dont know how to manage reward type Instant");
        _messages.EnqueueReward(null);
        ExpectError("rewardList is null");
        Assert.Empty(_messages.QueuedMessages);
    }

    [Fact]
    public void RewardMenuAddsRewardsToTheHeaderCounters()
    {
        Canvas screen = UiKit.Screen();
        UIHeaderMenu header = AddHeader(screen);
        // The lists get the ids 1 to 3: one to be credited, one marked as consumed below, and one
        // without rewards.
        RewardListEvent[] lists =
        [
            Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 100), (Consumable.KivoTicket, 5)),
            Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 7)),
            Make(RewardDeliveryType.Final),
        ];
        lists[1].AlreadyConsumed = true;
        RewardStandaloneMenu menu = UiKit.Root<RewardStandaloneMenu>("Menu");
        menu.Transform.SetParent(screen.Transform);
        menu._simultaneousRewardAnims = true;
        menu._rewardGroups = [AddGroup(), AddGroup(), AddGroup()];
        List<string> events = [];
        menu.RewardsDisplayFinished += list => events.Add($"last {list.UniqueId}");
        menu.RewardConsumed += (success, list) => events.Add($"{list!.UniqueId} {success}");
        float before = _player.WalletProfile.ResourcePoints;
        menu.Init([.. lists]);
        // Each list uses the group at its own index. The third list is empty, so its group is
        // hidden, while the consumed second list is still shown.
        Assert.Equal([true, true, false], menu._rewardGroups.Select(static group => group._groupObject!.ActiveSelf));

        menu.StartAnimations(() => events.Add("flown"));
        StepFrames(30);
        Assert.True(menu.IsAnimating);
        // Skip comes while the animation is running. The counters must still reach the full
        // amounts, and the callback of StartAnimations must still run.
        menu.Skip();
        StepFrames(60);
        Assert.False(menu.IsAnimating);
        Assert.True(menu.AreRewardAnimsFinished);
        AssertCounters(header, points: 100f, tickets: 5f);
        // Five calls for three lists check that calls beyond the last list add neither money nor
        // events.
        for (int i = 0; i < 5; i++)
            menu.NextReward();
        // The second list had been credited before.
        Assert.Equal(100f, _player.WalletProfile.ResourcePoints - before);
        // List 2 raises no RewardConsumed event because it was credited earlier. The finishing
        // event comes last and carries the last list.
        Assert.Equal("flown, 1 False, 3 False, last 3", string.Join(", ", events));

        // The counter's own object serves as the group object, so hiding the group also hides its
        // counter and the flight below it.
        RewardStandaloneMenu.RewardUIGroup AddGroup()
        {
            TextCounter counter = AddCounter(screen, Consumable.XP);
            counter.Transform.SetParent(menu.Transform);
            var flight = UiKit.Box(counter, "Flight").SceneObject.AddComponent<TextCounterTransfertAnimation>();
            flight._startCounter = counter;
            return new RewardStandaloneMenu.RewardUIGroup
            {
                _groupObject = counter.SceneObject,
                _counter = counter,
                _animation = flight,
            };
        }
    }

    [Fact]
    public void SmallRewardAnimationAddsRewardsToTheHeaderCounters()
    {
        UIHeaderMenu header = AddHeader(UiKit.Screen());
        bool isClosed = false;
        var small = new SceneObject("Small").AddComponent<RewardAnimatedUI>();
        small.Init(new Message(Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 100), (Consumable.KivoTicket, 5))));
        small.RewardClosedEvent += _ => isClosed = true;
        // The single call to Enqueue is enough: the amounts reach the header and the closing event
        // follows without any input.
        small.Enqueue();
        StepFrames(60);
        AssertCounters(header, points: 100f, tickets: 5f);
        Assert.True(isClosed);
    }

    [Fact]
    public void CollectedRewardsAreCreditedIfTheirScreenClosesDuringTheAnimation()
    {
        Canvas screen = UiKit.Screen();
        UIHeaderMenu header = AddHeader(screen);
        TextCounter found = AddCounter(screen, Consumable.XP);
        var template = UiKit.Box(found, "Flight").SceneObject.AddComponent<TextCounterTransfertAnimation>();
        template._startCounter = template.SceneObject.AddComponent<TextCounter>();
        template._startCounter._textLabel = UiKit.Text(template, UiStyle.Plain, "");
        var collecting = new SceneObject("Collecting").AddComponent<CollectibleRewardAnimationUI>();
        collecting._rewardCounterAnimationTemplate = template;
        collecting._animationsParentCanvas = screen;
        collecting.SceneObject.SetActive(false);
        // The manager takes its collecting animation from this template, so it must be set before
        // CollectAndAnimateRewards is called.
        _messages._collectibleRewardUITemplate = collecting;

        RewardListEvent reward = Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 100), (Consumable.KivoTicket, 5));
        RewardListEvent earlier = Make(RewardDeliveryType.Final, (Consumable.ResourcePoint, 7));
        earlier.AlreadyConsumed = true;
        bool? isCollected = null;
        float before = _player.WalletProfile.ResourcePoints;
        _messages.CollectAndAnimateRewards([reward, earlier], found.Transform, (success, _) => isCollected = success);
        StepFrames(5);
        // After five frames the wallet is unchanged, which proves that the credit is still pending
        // when the starting object is destroyed.
        Assert.Equal(before, _player.WalletProfile.ResourcePoints);
        // Destroys the place where the amounts start, as happens when a screen closes early. The
        // credit and the callback must not depend on it.
        EngineObject.DestroyNow(found.SceneObject);
        StepFrames(400);
        // The earlier list is marked as consumed, so its 7 points are missing from both the wallet
        // and the header.
        Assert.Equal(100f, _player.WalletProfile.ResourcePoints - before);
        Assert.Equal(100f, header.PlayerDollars!.TargetValue);
        Assert.True(isCollected);
    }

    /// <summary>
    /// Both counters are placed on the screen, beside the header and not below it. The header
    /// reaches them through the two fields set here.
    /// </summary>
    private static UIHeaderMenu AddHeader(Canvas screen)
    {
        UIHeaderMenu header = UiKit.Box(screen, "Header").SceneObject.AddComponent<UIHeaderMenu>();
        header.SceneObject.AddComponent<UIHeaderFinder>();
        header._playerDollars = AddCounter(screen, Consumable.ResourcePoint);
        header._playerGold = AddCounter(screen, Consumable.KivoTicket);
        return header;
    }

    /// <summary>
    /// Label and counter sit on the same object, and the currency decides which amounts the counter
    /// stands for.
    /// </summary>
    private static TextCounter AddCounter(Canvas screen, Consumable currency)
    {
        Label label = UiKit.Text(screen, UiStyle.Plain, "");
        var counter = label.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = label;
        counter._unit = currency;
        return counter;
    }

    /// <summary>
    /// Compares the values that the counters are heading for, so the result doesn't depend on how
    /// far their number animation has come.
    /// </summary>
    private static void AssertCounters(UIHeaderMenu header, float points, float tickets)
    {
        Assert.Equal(points, header.PlayerDollars!.TargetValue);
        Assert.Equal(tickets, header.PlayerGold!.TargetValue);
    }

    [Fact]
    public void RewardMessageFillerQueuesSampleRewards()
    {
        new SceneObject("Filler").AddComponent<RewardMessageFiller>().Fill();
        // ShowRewards isn't called here. The first window opens by itself within these frames, and
        // two messages remain in the queue.
        StepFrames(3);
        // No window is shown for the purchase reward.
        Assert.Equal((2, "Challenge"), (_messages.QueuedMessages.Count, string.Join(", ", _received)));
        Assert.IsType<ChallengeRewardContent>(Window.CurrentContent);
        Window.InstantiateContentUIs();
        Assert.True(Window._contentAnchor.ChildCount > 5);
        // The children are counted one frame after this call, not directly after it.
        Window.DestroyAllContents();
        StepFrames(1);
        Assert.Equal(0, Window._contentAnchor.ChildCount);
    }

    [Fact]
    public void RewardListsOfDifferentTypesAreNotCombined()
    {
        RewardListEvent last = Make(RewardDeliveryType.Final);
        RewardListEvent day = Make(RewardDeliveryType.Daily);
        // The same list passed twice counts as two. Mixed types are rejected as a whole: the
        // message falls back to Instant and holds no lists.
        Assert.Equal((RewardDeliveryType.Final, 2), Describe(new Message([last, last])));
        Assert.Equal((RewardDeliveryType.Instant, 0), Describe(new Message([last, day])));

        static (RewardDeliveryType, int) Describe(Message message) => (message.DeliveryType, message.RewardLists.Length);
    }

    /// <summary>
    /// The last pair of digits is hundredths, cut off and not rounded: 83.456 s is 1 min, 23 s and
    /// 45 hundredths. 3725.5 s is 62 min and 5.5 s, and the full hour is dropped, which leaves
    /// 02:05:50.
    /// </summary>
    [Theory]
    [InlineData(83.456f, "01:23:45")]
    [InlineData(3725.5f, "02:05:50")]
    public void ChallengeTimeGapIsFormattedWithoutHours(float seconds, string expected) =>
        Assert.Equal(expected, ChallengeRewardContent.FormatTimeGap(seconds));

    /// <summary>
    /// The last id given out. Make raises it before use, so the first list of a test has id 1.
    /// </summary>
    private int _lists;

    private void Give(RewardDeliveryType type, params (Consumable Currency, int Amount)[] amounts) =>
        _messages.EnqueueReward(Make(type, amounts));

    /// <summary>
    /// Without amounts the list has an empty set of rewards, not null. Tests use this for lists
    /// that have nothing to show.
    /// </summary>
    private RewardListEvent Make(RewardDeliveryType type, params (Consumable Currency, int Amount)[] amounts) =>
        new()
        {
            UniqueId = ++_lists,
            DeliveryType = type,
            Rewards = [.. amounts.Select(static each => new Reward(each.Currency, each.Amount))],
        };
}
