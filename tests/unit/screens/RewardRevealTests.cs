/*
 * Tests the screens that reveal new rewards: special rewards, packs of parts, single items and the
 * rewards of new levels. The constructor loads the catalogs and builds the popups, then keeps the
 * reveal manager and the level widget for the tests. A test queues rewards, and CloseNext works
 * through them one at a time, noting in _received which panel was shown and with which button
 * text. Callbacks write to the same list, so one string proves the order of panels and
 * notifications.
 */
using Database;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Profile;

namespace Zorvik.Tests.Screens;

/// <summary>The shipped screens that present new rewards.</summary>
public sealed class RewardRevealTests : ProfileTest
{
    private readonly List<string> _received = [];
    private readonly PurchaseCatalog _goods = Make<PurchaseCatalog>(PurchaseRecords.Build());
    private readonly KivoPlayerProfile _player;
    private readonly KivoRewardFeedbackManager _reveal;
    private readonly KivoXpLevelUpRewardsWidget _levels;

    public RewardRevealTests()
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(texts, "eng", (KivoRewardFeedbackManager.LABEL_NEXT, "Next"), (KivoRewardFeedbackManager.LABEL_BACK_TO_SHOP, "OK"));
        texts.IsCatalogLoaded = true;
        DatabaseManager.Instance.Catalogs.AddRange([
            _goods,
            Make<KivoRnDCatalog>(ResearchRecords.Build()),
            Make<KivoExperienceCatalog>(LeagueRecords.BuildLevels()),
            texts,
        ]);
        new SceneObject("pictures").AddComponent<RnDIconCache>();
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player = Read(Describe());
        UiRect popups = UiKit.Box(UiKit.Screen(), "Popups");
        // The popups stay inactive until their content and the PopupManager are in place, and are
        // then switched on together. The two instances are read after that.
        popups.SceneObject.SetActive(false);
        RewardPopups.Add(popups);
        popups.SceneObject.AddComponent<PopupManager>();
        popups.SceneObject.SetActive(true);
        _reveal = KivoRewardFeedbackManager.Instance;
        _levels = KivoXpLevelUpRewardsWidget.Instance;
        StepFrames(2);
    }

    private PackRewardFeedback Pack => _reveal.PackRewardFeedback;

    /// <summary>Rewards are shown in the order of the requests. Each caller is notified once, right after its own rewards.</summary>
    [Fact]
    public void RewardsAppearInTheOrderOfTheirRequests()
    {
        // With nothing queued the callback runs within the call, before any frame.
        _reveal.DisplayAllRewards(() => _received.Add("nothing"), displayEquipButton: true);
        Assert.Equal("nothing", DescribeReceived());
        _received.Clear();
        _reveal.AddSpecialRewardFeedback(SpecialRewardType.RnDPoints, 2);
        GiveHelmets(2);
        // The parts are set after the helmets, yet the pack is shown before them. Within one
        // request the order is special reward, pack, items.
        _reveal.SetPartsFeedback(Parts(0, 0));
        _reveal.DisplayAllRewards(() => _received.Add("first"), displayEquipButton: true);
        _reveal.DisplayPartsFeedback(Parts(1), () => _received.Add("second"), haveNext: false);
        _reveal.ShowSpecialReward(SpecialRewardType.Custom, null, "Gift", 1, null, () => _received.Add("third"));
        // An empty pack shows no panel, but its caller is still notified, and not before the third
        // request is done.
        _reveal.DisplayPartsFeedback([], () => _received.Add("fourth"), haveNext: false);
        // Six closings are needed: four for the first request (points, pack, two helmets), one for
        // the second pack and one for the gift. The button says COMMON_NEXT while its own request
        // has more to show and COMMON_OK at its end.
        for (int i = 0; i < 6; i++)
            CloseNext();
        Assert.Equal(
            "SpecialRewardFeedback COMMON_NEXT, PackRewardFeedback COMMON_NEXT, ItemRewardFeedback COMMON_NEXT, ItemRewardFeedback COMMON_OK, first, "
                + "PackRewardFeedback COMMON_OK, second, SpecialRewardFeedback COMMON_OK, third, fourth",
            DescribeReceived()
        );
        Assert.False(_reveal.IsShowing);
    }

    /// <summary>Each card shows how many copies of its part the player owns, including this one.</summary>
    [Theory]
    [InlineData("00", "1 2")]
    [InlineData("1001", "1 2 1 2")]
    [InlineData("3210", "1 1 1 1")]
    public void PackCardsAreTurnedFromTheLowestRarity(string rarities, string shown)
    {
        // Each digit of the text is one rarity. Parts returns the same part for the same digit, so
        // "1001" holds two copies each of two parts, and the counts run 1 2 1 2.
        _reveal.DisplayPartsFeedback(Parts([.. rarities.Select(static rarity => rarity - '0')]), null, haveNext: false);
        List<string> faces = [];
        // The first click opens the pack. Each click in the loop then turns one card.
        Pack.OnClick();
        StepFrames(40);
        for (int i = 0; i < rarities.Length; i++)
        {
            Pack.OnClick();
            StepFrames(40);
            // The text has the form of owned copies, a slash and more. The part before the slash
            // is compared.
            faces.Add(Pack._revealAnimator.Front!._partCountText!.Text.Split('/')[0]);
        }
        Assert.Equal(shown, string.Join(' ', faces));
        StepFrames(80);
        // One sum line is visible for each rarity in the pack: two for "1001", four for "3210".
        Assert.Equal(
            rarities.Distinct().Count(),
            new[] { Pack._regularSumDisplay, Pack._rareSumDisplay, Pack._epicSumDisplay, Pack._legendarySumDisplay }.Count(static line =>
                line.ActiveSelf
            )
        );
    }

    [Fact]
    public void LargePackTurnsItsCardsAutomatically()
    {
        _reveal.DisplayPartsFeedback(Parts([.. Enumerable.Repeat(0, 60), .. Enumerable.Repeat(1, 60)]), null, haveNext: false);
        // Adds a part while the pack of 120 is already on show. It must not join the open pack.
        Pack.SetPartsFeedback(Parts(2));
        Pack.OnClick();
        StepFrames(40);
        int clicks = 0;
        // Stops as soon as the reward can be closed. The limit of 10 keeps a pack that doesn't
        // finish from looping without end.
        for (; clicks < 10 && !_reveal._closeClicker.SceneObject.ActiveSelf; clicks++)
        {
            Pack.OnClick();
            StepFrames(400);
        }
        // After the opening click, two clicks are enough for 120 cards, so most of them must turn
        // without one.
        Assert.Equal(2, clicks);
        // The upper bound comes from the stack height and not from the number of parts, so a large
        // pack must not create an object for each card.
        Assert.InRange(Pack.CardObjects, 5, 2 * PackRewardFeedback.NB_CARDS_DISPLAYED_IN_STACK_HIGH + 6);
        CloseNext();
        // Parts that were added while this pack was open are kept for the next one.
        Assert.True(Pack.HasReward && !_reveal.IsShowing);
    }

    /// <summary>The services may send rewards that this version doesn't support.</summary>
    [Fact]
    public void UnsupportedRewardsAreLoggedAndTheOthersGiven()
    {
        List<string> said = [];
        float before = _player.WalletProfile.ResourcePoints;
        Log.Written += Hear;
        // The text holds a Social list, an Achievement list without a rewards field, and a valid
        // one with 100 points. The valid one names an existing part and an unknown id, so a bad
        // entry also stands beside a good one.
        RewardsHelper.DisplayRewardsFromRewardFeedbackManager(
            Gifts.Read(
                $$"""
                [{ "deliveryType": "Social", "rewards": [] }, { "deliveryType": "Achievement" }, { "deliveryType": "Achievement", "rewards": [{ "type": "ResourcePoint", "value": 100 }],
                "items": [{ "UID": "{{Parts(1)[0].UniqueID}}" }, { "UID": "nobody knows" }] }]
                """
            )
        );
        Log.Written -= Hear;
        ExpectError("Cannot find an adequate reward list");
        Assert.Equal(3, said.Count);
        Assert.Equal(100f, _player.WalletProfile.ResourcePoints - before);
        // The known part still opens a pack, although the id next to it can't be found.
        Assert.True(Pack.IsActive);
        CloseNext();

        // Ordinary log entries are left out, so the count of three covers the other levels.
        void Hear(string message, string stackTrace, LogLevel level)
        {
            if (level != LogLevel.Log)
                said.Add(message);
        }
    }

    /// <summary>
    /// A request that is never sent: it exists so that Read can run a text through the ReadRewards
    /// method that real requests inherit.
    /// </summary>
    private sealed class Gifts : IGSRequest
    {
        public override HttpTimeOut Timeout => HttpTimeOut.Normal;

        public static List<RewardList> Read(string lists) =>
            new Gifts().ReadRewards(JSONNode.Parse($$"""{ "rewards": {{lists}} }"""), out _)!;

        protected override void SendRequest() { }
    }

    [Fact]
    public void BackKeyTurnsTheCardsOfAPackAndThenClosesIt()
    {
        _reveal.DisplayPartsFeedback(Parts(0, 1), null, haveNext: false);
        int presses = 0;
        // The limit of 10 ends the test with a wrong count if a press has no effect, instead of
        // hanging.
        for (; presses < 10 && _reveal.IsShowing; presses++)
        {
            Pack.OnBack();
            StepFrames(120);
        }
        // The presses open the pack, turn both cards and close the pack.
        Assert.Equal(4, presses);
    }

    /// <summary>The player reaches two levels at once. The money of each level is credited when its rewards are collected.</summary>
    [Fact]
    public void RewardsOfSeveralNewLevelsAreShownOneLevelAtATime()
    {
        float before = _player.WalletProfile.ResourcePoints;
        // Notes the total gain since the start, at the moment of the event. The second entry is
        // therefore +150, which is 100 + 50, and not +50.
        _levels.LevelUpRewardCollectedEvent += () => _received.Add($"+{_player.WalletProfile.ResourcePoints - before}");
        Reach(2, 100, PurchaseType.OfficialHelmet, count: 2);
        Reach(3, 50, PurchaseType.PerformancePart, count: 1);
        StepFrames(3);
        // Both levels are already queued, but the counters describe the first one: two helmets, no
        // pack and 100 points.
        Assert.Equal(2, _levels._itemsReward.Amount);
        Assert.Equal(0, _levels._packReward.Amount);
        Assert.Equal("x100", _levels._consumableRewards[0]!.AmountText!.Text);
        _levels.OnCollectButtonClick();
        // Collecting a level first reveals its items. The two helmets need one closing each before
        // the next level is shown.
        CloseNext();
        CloseNext();
        StepFrames(3);
        Assert.Equal(0, _levels._itemsReward.Amount);
        Assert.Equal(1, _levels._packReward.Amount);
        Assert.True(_levels._popup.IsOpen);
        // The back key collects the rewards like the button does, so the last level can't be
        // dismissed without its pack and money.
        _levels._popup.OnBack();
        CloseNext();
        Assert.Equal(
            "ItemRewardFeedback COMMON_NEXT, ItemRewardFeedback COMMON_OK, +100, PackRewardFeedback COMMON_OK, +150",
            DescribeReceived()
        );
        Assert.Null(ModalWindowQueue.Instance.CurrentWindow);
        Assert.True(WalletProfile.IsConsumableSetFromServerEnabled(Consumable.ResourcePoint));
    }

    private static T Make<T>(IDatabaseData data)
        where T : ICatalog, new()
    {
        T catalog = DataAsset.Create<T>();
        catalog.SetDatabaseData(data);
        return catalog;
    }

    /// <summary>
    /// Takes the first part of the wanted rarity from the catalog, so equal numbers give copies of
    /// one part. A rarity without any part makes First throw.
    /// </summary>
    private static PerformancePartDescription[] Parts(params int[] rarities) =>
        [
            .. rarities.Select(static rarity =>
                RnDHelpers.Catalog!.Description!.PerformancePartDescs.Values.First(part => (int)part.Rarity == rarity)
            ),
        ];

    /// <summary>
    /// Returns fewer items than asked, without an error, if the catalog has too few of the type.
    /// </summary>
    private IEnumerable<ItemDescription> Find(PurchaseType type, int count) => _goods.Items.Where(item => item.Type == type).Take(count);

    private void GiveHelmets(int count)
    {
        foreach (ItemDescription helmet in Find(PurchaseType.OfficialHelmet, count))
            _reveal.AddItemRewardFeedback(helmet);
    }

    /// <summary>
    /// The money is passed twice, in the list and in the dictionary of amounts. The level test
    /// expects it to be credited once.
    /// </summary>
    private void Reach(int level, int money, PurchaseType type, int count)
    {
        var list = new RewardListLevelUp
        {
            NewLevel = level,
            Rewards = [new Reward(Consumable.ResourcePoint, money)],
            Items = [.. Find(type, count).Select(static item => item.UniqueID)],
        };
        _levels.InitializeReward(level, default, new ConsumablesDictionary { [Consumable.ResourcePoint] = money }, [list]);
    }

    /// <summary>Turns the cards if the current reward is a pack. Then records the type of the reward and closes it.</summary>
    private void CloseNext()
    {
        // Waits until the reward can be closed, for at most 600 frames. A pack is clicked before
        // each frame, which opens it and turns its cards.
        for (int i = 0; i < 600 && !_reveal._closeClicker.SceneObject.ActiveInHierarchy; i++)
        {
            if (Pack.IsActive)
                Pack.OnClick();
            StepFrames(1);
        }
        // Fails unless exactly one of the three panels is active, so two overlapping rewards or an
        // empty screen are noticed here.
        IRewardFeedback shown = Assert.Single(
            new IRewardFeedback[] { _reveal._specialRewardFeedback, Pack, _reveal._itemRewardFeedback },
            static panel => panel.IsActive
        );
        // This entry must be made before OnCloseClick, because closing can run a caller's
        // callback, which writes to the same list.
        _received.Add($"{shown.GetType().Name} {_reveal._closeLabel.Identifier}");
        _reveal.OnCloseClick();
        StepFrames(60);
    }

    private string DescribeReceived() => string.Join(", ", _received);
}
