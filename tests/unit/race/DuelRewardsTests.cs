using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Tests.Race;

/// <summary>The winner and the rewards of a duel.</summary>
public sealed class DuelRewardsTests : EngineTest
{
    private readonly KivoPlayerProfile _player = new();
    private readonly DuelRewardsHolder _rewards = new();
    private int _updates;

    public DuelRewardsTests()
    {
        var leagues = DataAsset.Create<KivoLeagueCatalog>();
        leagues.SetConfiguration(new KivoLeagueConfiguration(1));
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(leagues);
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        _rewards.ElementUpdated += () => _updates++;
    }

    [Fact]
    public void RepeatedDuelRewardMessageIsCreditedOnce()
    {
        _player.Ranking.CupsPoints = 100;
        _rewards.SideQuestRewardsReceived(10, 0, 20);
        Assert.True(_rewards is { AreAllRewardsReceived: true, AreMainRewardsReceived: false, ShouldDisplayEndRacePanel: false });
        _rewards.MainQuestRewardsReceived(-15, 3, PartRarity.Rare, FinishState.RaceComplete, 40, 5);
        _rewards.MainQuestRewardsReceived(-15, 3, PartRarity.Rare, FinishState.RaceComplete, 40, 5);
        Assert.Equal(2, _updates);
        // Another message may correct what is shown.
        _rewards.MainQuestRewardsReceived(-15, 9, PartRarity.Rare, FinishState.RaceComplete, 40, 5);
        _rewards.BoostRewardsReceived(5, 10, 0, 20);
        Assert.Equal(4, _updates);
        Assert.Equal(9, _rewards.KivoTickets);
        Assert.Equal(10, _rewards.BonusResourcePoints);
        WalletProfile wallet = _player.WalletProfile;
        Assert.Equal(85, _player.Ranking.CupsPoints);
        Assert.Equal(35f, wallet.ResourcePoints);
        Assert.Equal(3f, wallet.KivoTickets);
        Assert.Equal(40f, wallet.XP);
    }

    /// <summary>The page with the result of the duel already offers the advert that this duel has made available again.</summary>
    [Fact]
    public void DuelAdvancesTheAdvertCooldownsOnce()
    {
        JSONNode ad = new JSONClass { ["watchDate"] = 0, ["duelsCount"] = 2 };
        var ads = new JSONClass
        {
            ["mainMenuAd"] = ad,
            ["boostDuelRewardsAd"] = ad,
            ["dailyGiftAd"] = ad,
            ["skipChallengeAd"] = ad,
        };
        Assert.True(_player.AdsProfile.SetFromJSON(new JSONClass { ["adsProfile"] = ads }));
        for (int i = 0; i < 2; i++)
            _rewards.MainQuestRewardsReceived(-15, 3, PartRarity.Rare, FinishState.RaceComplete, 40, 5);
        Assert.Equal(1, _player.AdsProfile.MainMenuAd!.GetCooldownValue());
        Assert.Equal(1, _player.AdsProfile.BoostDuelRewardsAd!.GetCooldownValue());
    }

    // Times in seconds. 0 means that the time isn't known yet, and -1 that there will be no time.
    [Theory]
    [InlineData(80, 81, false, true, false)]
    [InlineData(80, 80, false, false, false)]
    [InlineData(80, 81, true, false, true)]
    [InlineData(80, 0, false, true, false)]
    [InlineData(0, 81, false, false, true)]
    [InlineData(-1, 81, false, false, true)]
    [InlineData(0, 0, true, false, false)]
    public void FasterDriverWinsUnlessThePlayerCrashed(
        int player,
        int opponent,
        bool hasCrashed,
        bool isPlayerWinner,
        bool isOpponentWinner
    )
    {
        _rewards.HasPlayerCrashed = hasCrashed;
        _rewards.ChronoTicksReceived(true, player * TimeSpan.TicksPerSecond);
        _rewards.ChronoTicksReceived(false, opponent * TimeSpan.TicksPerSecond);
        Assert.Equal(isPlayerWinner, _rewards.IsPlayerWinner);
        Assert.Equal(isOpponentWinner, _rewards.IsOpponentWinner);
    }

    [Fact]
    public void SectorsAreWonByTheFasterTime()
    {
        (long Player, long Opponent)[] sectors = [(200, 210), (200, -1), (200, 0)];
        for (int i = 0; i < sectors.Length; i++)
        {
            _rewards.SectorTicksReceived(true, i, sectors[i].Player * TimeSpan.TicksPerSecond);
            _rewards.SectorTicksReceived(false, i, sectors[i].Opponent * TimeSpan.TicksPerSecond);
        }
        Assert.Equal(2, _rewards.SectorsWonCount());
        Assert.True(_rewards.GetSectorGap(0, out float gap) && gap == -10f);
        Assert.False(_rewards.GetSectorGap(1, out _));
        Assert.Equal((false, -1f), (_rewards.GetOpponentSectorChrono(1, out float never), never));
        Assert.Equal((false, 0f), (_rewards.GetOpponentSectorChrono(2, out float pending), pending));
    }
}
