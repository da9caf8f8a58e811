using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Tests.Net;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Leaderboards;

/// <summary>A list of players that is loaded, filled and reloaded.</summary>
public sealed class LeaderboardListTests : UiTest
{
    private sealed class Board : UILeaderboard
    {
        public List<RankField> Rows = [];

        public void Answer(bool isSuccess) => OnLeaderboardReceived(isSuccess);

        protected override void LoadLeaderboard() { }

        protected override void AddLeaderboardToContainer() { }

        protected override object? GetLeaderboardFromContainer() => null;

        protected override bool IsLeaderboardEmpty() => Rows.Count == 0;

        protected override void InitializeItems()
        {
            for (int i = 0; i < Rows.Count; i++)
                InitializeLeaderboardItem(Rows[i], i + 1, i, showRankDelta: false, isNew: false, rankDelta: 0, showPoints: true, tier: -1);
        }
    }

    private readonly Board _board;
    private readonly List<bool> _received = [];

    public LeaderboardListTests()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<Inputs.ZorvikInputManager>();
        new SceneObject("Names").AddComponent<NicknameManager>();
        GameManager game = new SceneObject("Game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile { ServerUID = "me", Nickname = "Ada" };
        UiRect place = Child(Canvas.Transform, 600f, 400f);
        _board = place.SceneObject.AddComponent<Board>();
        _board._scrollRect = UiKit.ItemList(place).Fill();
        _board._leaderboardItemTemplate = _board._scrollRect.AddRowTemplate<UILeaderboardItem>(50f);
        _board._leaderboardItemTemplate._rankText = Child(_board._leaderboardItemTemplate.Transform, 50f, 50f)
            .SceneObject.AddComponent<Label>();
        _board._leaderboardItemTemplate._textPlayerName = Child(_board._leaderboardItemTemplate.Transform, 50f, 50f, "Name")
            .SceneObject.AddComponent<Label>()
            .SceneObject.AddComponent<PlayerNameText>();
        _board._emptyLeaderboardGroup = new SceneObject("Nobody");
        _board._loadingWaiter = new SceneObject("Wait");
        _board._centerPlayerAtInit = true;
        _board.LoadingFinished += _received.Add;
        _board.LoadingFinished += _received.Add;
    }

    private void Load(int count, int own, bool isSuccess = true)
    {
        _board.Rows =
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => new RankField
                {
                    Login = i == own ? "me" : $"{i}",
                    Nickname = $"<b>{i}",
                    Value = 1f,
                }),
        ];
        _board.InitializeLeaderboard();
        Assert.True(_board.IsLoadingLeaderboard && _board._loadingWaiter!.ActiveSelf);
        _board.Answer(isSuccess);
        StepFrames(2);
        Assert.False(_board.IsLoadingLeaderboard || _board._loadingWaiter.ActiveSelf);
    }

    private UILeaderboardItem[] Lines => [.. _board.ScrollRect.ContentList.Select(static line => line.GetComponent<UILeaderboardItem>()!)];

    [Fact]
    public void LeaderboardOpensAtThePlayersRow()
    {
        Load(1000, own: 499);
        UILeaderboardItem own = Lines.Single(static line => line.CurrentRankField!.IsPlayer);
        Assert.Equal(499, _board.PlayerIndex);
        Assert.Equal("PlayerRank00500", own.Name);
        Assert.Equal("500", own.RankText!.Text);
        Assert.Equal("Ada", own.TextPlayerName!.Text);
        Assert.True(own.IsVisible && Lines.Length < 20);
        // Tags in names are shown as text.
        Assert.Contains(Lines, static line => line.TextPlayerName!.Text == "\u2039b\u203A498");

        // The player isn't on the next board.
        Load(1000, own: -1);
        Assert.Equal((-1, 0), (_board.PlayerIndex, Lines[0].ItemIndex));
        Assert.False(_board._emptyLeaderboardGroup!.ActiveSelf);
        _board.GoToMid(useTween: false);
        Assert.Contains(Lines, static line => line.ItemIndex == 500);
        Load(0, own: -1);
        Assert.True(_board._emptyLeaderboardGroup.ActiveSelf);
        Load(5, own: 2, isSuccess: false);
        Assert.True(_board._emptyLeaderboardGroup.ActiveSelf);
        Assert.Empty(Lines);
        Assert.Equal([true, true, true, false], _received);
    }
}
