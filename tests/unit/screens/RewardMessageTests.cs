using Database;
using Rewards;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Profile;

namespace Zorvik.Tests.Screens;

/// <summary>Windows that tell what days, leagues and challenges have brought.</summary>
public sealed class RewardMessageTests : ProfileTest
{
    private readonly List<string> _told = [];
    private readonly KivoPlayerProfile _player;
    private readonly RewardMessageManager _messages;

    public RewardMessageTests()
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(texts, "eng", ("REWARD_RANK", "%%currentChampionshipRank%%"));
        DatabaseManager.Instance.Catalogs.Add(texts);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player = Read(Describe());
        MessageWindow.Add(UiKit.Screen());
        _messages = RewardMessageManager.Instance;
        _messages.RewardOpenedEvent += list => _told.Add($"{list.DeliveryType}");
        _messages.RewardClosedEvent += list => _told.Add($"end of {list.DeliveryType} {_messages.RewardUIOpened}");
        StepFrames(2);
    }

    private RewardMessageUI Window => Scenes.FindComponent<RewardMessageUI>()!;

    [Fact]
    public void ADayHasOneWindow()
    {
        Assert.False(_messages.ShowRewards());
        Give(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 100), (Consumable.XP, 10));
        Give(RewardDeliveryType.League, (Consumable.KivoTicket, 4));
        Give(RewardDeliveryType.Daily, (Consumable.XP, 5));
        Assert.Equal((2, true, true, false), (_messages.QueuedMessages.Count, _messages.ContainsRewardOfType(RewardDeliveryType.League), _messages.HasReward(3), _messages.HasReward(4)));
        Assert.True(_messages.ShowRewards());
        Assert.False(_messages.ShowRewards());
        StepFrames(3);
        // It comes while the window is open, and is paid with the others.
        Give(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 50));
        var content = Assert.IsType<DailyRewardContent>(Window.CurrentContent);
        Assert.Equal((2, "100 15"), (content.UsedLines, string.Join(' ', content._lines.Take(2).Select(static line => line._counter.Value))));
        Assert.Equal(2, content.GetComponentsInChildren<DailyRewardDetail>(includeInactive: true).Count(static row => row.SceneObject.ActiveSelf));

        float before = _player.WalletProfile.ResourcePoints;
        Window.Next();
        Assert.Equal(150f, _player.WalletProfile.ResourcePoints - before);
        StepFrames(3);
        // Without a button of its own, a league's window has the usual one.
        Assert.True(Window.ButtonNext.SceneObject.ActiveInHierarchy);
        Window.Next();
        StepFrames(3);
        Assert.Equal("Daily, League, end of Daily True, end of League False", string.Join(", ", _told));
        Assert.Null(ModalWindowQueue.Instance.CurrentWindow);
    }

    /// <summary>The services answer with a failure here, so each press asks them anew.</summary>
    [Fact]
    public void WhatIsPaidIsntPaidAgain()
    {
        var message = new Message(Make(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 100)));
        message.AddRewardList(Make(RewardDeliveryType.Daily, (Consumable.CupPoint, 1)));
        message.AddRewardList(Make(RewardDeliveryType.Daily, (Consumable.ResourcePoint, 20)));
        float before = _player.WalletProfile.ResourcePoints;
        for (int i = 0; i < 3; i++) message.Credit(_player);
        Assert.Equal(120f, _player.WalletProfile.ResourcePoints - before);
        ExpectError("unhandled type : CupPoint");
        Assert.True(message.IsClosed);

        _messages.EnqueueReward(Make(RewardDeliveryType.Instant));
        ExpectError("Dont know how to manage reward type Instant");
        _messages.EnqueueReward(null);
        ExpectError("rewardList is null");
        Assert.Empty(_messages.QueuedMessages);
    }

    [Theory]
    [InlineData(83.456f, "01:23:45")]
    [InlineData(3725.5f, "02:05:50")]
    public void GapsAreShort(float seconds, string expected) => Assert.Equal(expected, ChallengeRewardContent.FormatTimeGap(seconds));

    private int _lists;

    private void Give(RewardDeliveryType type, params (Consumable Currency, int Amount)[] amounts) => _messages.EnqueueReward(Make(type, amounts));

    private RewardListEvent Make(RewardDeliveryType type, params (Consumable Currency, int Amount)[] amounts) => new()
    {
        UniqueId = ++_lists, DeliveryType = type, Rewards = [.. amounts.Select(static each => new Reward(each.Currency, each.Amount))],
    };
}
