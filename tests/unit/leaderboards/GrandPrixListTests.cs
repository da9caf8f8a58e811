using Database;
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Tests.Net;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Leaderboards;

/// <summary>Players of a season, in the colours of the rewards for their ranks.</summary>
public sealed class GrandPrixListTests : UiTest
{
    private readonly GPEventSeasonDescription _season;
    private readonly KivoUIGPSeasonLeaderboard _list;

    public GrandPrixListTests()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<Inputs.ZorvikInputManager>();
        GameManager game = new SceneObject("Game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile { ServerUID = "me" };
        SeasonalContentCatalog catalog = DataAsset.Create<SeasonalContentCatalog>();
        catalog.SetDatabaseData(GrandPrixRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        GPEventManager events = new SceneObject("Events").AddComponent<GPEventManager>();
        _season = events.SeasonalContentCatalog.GetContentDescriptions<GPEventSeasonDescription>()[0];
        events.SetCurSeason(_season);
        events.SetSeasonTiersDescFromJSON(
            JSONNode.Parse(
                """
                {"tiers":[{"tier":2,"bottomRank":6,"bottomScore":100,"topScore":199},{"tier":1,"bottomRank":0,"bottomScore":200,"topScore":299},
                    {"tier":0,"bottomRank":2,"bottomScore":300,"topScore":2147483647}]}
                """
            )
        );
        _list = GrandPrixBoards.Season(UiKit.Column(Canvas).Sized(1200f, 900f));
        _list._scrollRect.At(UiAnchor.TopLeft, 0f, 0f, 1200f, 800f);
        StepFrames(2);
    }

    private KivoLeaderBoardGPSeason Read(int tier, int count, int own)
    {
        var board = new KivoLeaderBoardGPSeason(_season.UniqueID, tier);
        IEnumerable<string> rows = Enumerable
            .Range(1, count)
            .Select(rank =>
                $$"""{"UID":"{{(rank == own ? "me" : "")}}","value":{{9000 - rank}},"nickname":"P{{rank}}","ranking":{{rank}},"xp":0}"""
            );
        Assert.True(board.SetFromJSON(JSONNode.Parse($$"""{"leaderboard":[{{string.Join(',', rows)}}]}""")));
        return board;
    }

    private string Qualities =>
        string.Join(
            ' ',
            _list
                .ScrollRect.ContentList.Select(static line => line.GetComponent<KivoUIGPSeasonLeaderboardItem>()!)
                .Select(static row =>
                    row._colorsByTier.Find(each => each._rankBackgroundColor == row._rankBackground!.Color)!._rewardQuality
                )
        );

    [Fact]
    public void LeaderboardRowsHaveTheColourOfTheirRanksReward()
    {
        KivoLeaderBoardGPSeason around = Read(tier: -1, count: 7, own: 3);
        Assert.True(_list.LoadLeaderboardFinished(_season, around));
        Assert.Equal("GOLD GOLD BRONZE BRONZE BRONZE BRONZE NONE", Qualities);
        Assert.Equal((2, 8997), (_list.PlayerIndex, around.GetPlayerPoints()));
        // The board of a tier has one colour, whatever the ranks.
        Assert.True(_list.LoadLeaderboardFinished(_season, Read(tier: 1, count: 3, own: 0)));
        Assert.Equal(("SILVER SILVER SILVER", -1), (Qualities, _list.PlayerIndex));
        // No player here has a flag or a helmet, so the rows must not show any.
        Assert.DoesNotContain(
            _list.ScrollRect.ContentList.Select(static line => line.GetComponent<KivoUIGPSeasonLeaderboardItem>()!),
            static row => row._flag!.Enabled || row._helmet!.Enabled
        );
        // The list has shown two boards. Destroying it must not clear the first one.
        EngineObject.DestroyNow(_list.SceneObject);
        Assert.Equal(7, around.RankFields.Count);
    }

    /// <summary>A text replaces a board that can't be read or has no rows. A row with invalid values is still shown.</summary>
    [Theory]
    [InlineData("{}", false)]
    [InlineData("""{"leaderboard":"all"}""", false)]
    [InlineData("""{"leaderboard":{"1":{}}}""", false)]
    [InlineData("""{"leaderboard":[]}""", true)]
    [InlineData(
        """{"leaderboard":[{"value":"many","nickname":"Bo","ranking":"first","xp":null,"helmet":[],"carUID":"blue","flagCountryCode":"Atlantis"}]}""",
        true,
        1
    )]
    [InlineData(
        """{"leaderboard":[{"value":7,"nickname":"","ranking":1},{"value":6,"nickname":"<b>Bo</b>","ranking":99999999999}]}""",
        true,
        2
    )]
    public void InvalidBoardDataShowsTheReadableRows(string json, bool isRead, int rows = 0)
    {
        var board = new KivoLeaderBoardGPSeason(_season.UniqueID, tier: 0);
        Assert.Equal(isRead, board.SetFromJSON(JSONNode.Parse(json)));
        Assert.Equal(rows > 0, _list.LoadLeaderboardFinished(_season, isRead ? board : null));
        Assert.Equal(rows, _list.ScrollRect.ContentList.Count);
        Assert.Equal(rows == 0, _list._emptyMessageText!.SceneObject.ActiveSelf);
        ClearErrors();
    }

    /// <summary>The player's own tier shows their points. The next tier and the one below show the points at which they begin.</summary>
    [Theory]
    [InlineData(1, "- | GOLD 8,999 | SILVER 200")]
    [InlineData(3, "SILVER 200 | BRONZE 8,997 | -")]
    [InlineData(7, "BRONZE 100 | - | -")]
    public void TiersAroundThePlayerShowTheirPoints(int rank, string tiers)
    {
        GPEventTierInfos[] boxes = [.. Enumerable.Range(0, 3).Select(_ => TierPieces.AddInfos(Canvas, "GP_TIER_OWN"))];
        foreach (GPEventTierInfos box in boxes)
            box._nbPoints.OnTextChanged("", "%%points%%");
        GPEventTierInfos.ShowAround(_season, Read(tier: -1, count: 7, own: rank), boxes[0], boxes[1], boxes[2]);
        Assert.Equal(tiers, string.Join(" | ", boxes.Select(Describe)));

        static string Describe(GPEventTierInfos box)
        {
            if (!box.SceneObject.ActiveSelf)
                return "-";
            var quality = box._backgroundColorByRewardQualities.Find(each => each._color == box._background.Color)!;
            return $"{quality._rewardQuality} {box._nbPoints.Label!.Text}";
        }
    }

    [Theory]
    [InlineData(-1, 5, 0, true)]
    [InlineData(-1, 5, 2, false)]
    [InlineData(0, 5, 0, false)]
    [InlineData(0, 0, 0, true)]
    public void EmptyLeaderboardShowsATextInsteadOfRows(int tier, int count, int own, bool isText)
    {
        List<bool> results = [];
        _list.LoadingFinished += results.Add;
        _list.InitializeLeaderboard();
        Assert.Equal(!isText, _list.LoadLeaderboardFinished(_season, Read(tier, count, own)));
        Assert.Equal([!isText], results);
        Assert.Equal(isText, _list._emptyMessageText!.SceneObject.ActiveSelf);
        // The text disappears when the next board has players.
        Assert.True(_list.LoadLeaderboardFinished(_season, Read(0, 2, 0)));
        Assert.True(_list.ScrollRect.SceneObject.ActiveSelf && !_list._emptyMessageText.SceneObject.ActiveSelf);
    }
}
