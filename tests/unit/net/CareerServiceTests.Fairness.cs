using Network;
using QuorProfile;
using Social;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using static QuorChallengeProfile;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Tests.Net;

// Tests the rewards for races and the rules for challenges, also with a wrong clock.
public sealed partial class CareerServiceTests
{
    /// <summary>After a lost connection, the game reports a race for each of the last 30 hours. Only 20 late races are rewarded per day.</summary>
    [Fact]
    public void OnlyTwentyRacesReportedLateAreRewardedPerDay()
    {
        Assert.True(SignIn());
        float seconds = ((CareerRules)CareerServiceRules.BuildRules()).Races[FirstRace].MinSeconds;
        Assert.Equal(20, Enumerable.Range(1, 30).Count(hour => Pays(TimeSpan.FromHours(hour))));
        Assert.Equal((true, false), (Pays(TimeSpan.Zero), Pays(TimeSpan.Zero)));
        // A day later, late races are rewarded again, unless they overlap.
        Time.Now += TimeSpan.FromDays(1);
        Assert.True(Pays(TimeSpan.FromHours(2)));
        Assert.False(Pays(TimeSpan.FromHours(2) + TimeSpan.FromSeconds(0.9f * seconds)));
        Assert.True(Pays(TimeSpan.FromHours(2) + TimeSpan.FromSeconds(1.1f * seconds)));

        bool Pays(TimeSpan ago) =>
            GetResponse<bool>(heard =>
                Find<QuorGhostManagerService>()
                    .PerformUploadGhost(
                        _career,
                        new OldRun(Player.ServerUID, FirstCup, FirstRace, 1.2f * seconds, Time.Now - ago),
                        (_, rewards) => heard(rewards is { Count: > 0 }),
                        null
                    )
            );
    }

    /// <summary>The connection was lost for an evening, and the device's clock was ahead.</summary>
    [Fact]
    public void RacesWithAFutureDateAreRewardedUnlessTheyOverlap()
    {
        Assert.True(SignIn());
        float seconds = ((CareerRules)CareerServiceRules.BuildRules()).Races[FirstRace].MinSeconds;
        DateTimeOffset finish = Time.Now.AddDays(2);
        Assert.Equal(
            [true, true, true, false, false],
            new[] { 0f, 1.2f, 2.4f, 2.4f, 1.2f }.Select(races => Pays(finish.AddSeconds(races * seconds)))
        );
        // The next race is driven with a correct clock. Then the first race is sent again, because the response was lost.
        Time.Now += TimeSpan.FromSeconds(1.2f * seconds);
        Assert.Equal([true, false], new[] { Time.Now, finish }.Select(Pays));
        Time.Now = finish.AddHours(1);
        Assert.Equal([false, true], new[] { finish, finish.AddSeconds(1.2f * seconds + 1f) }.Select(Pays));

        bool Pays(DateTimeOffset driven) =>
            GetResponse<bool>(heard =>
                Find<QuorGhostManagerService>()
                    .PerformUploadGhost(
                        _career,
                        new OldRun(Player.ServerUID, FirstCup, FirstRace, 1.2f * seconds, driven),
                        (_, rewards) => heard(rewards is { Count: > 0 }),
                        null
                    )
            );
    }

    /// <summary>The host's clock is 400 days ahead while the player drives 200 races. Then the clock is corrected.</summary>
    [Fact]
    public void RacesAreRewardedAfterTheClockIsCorrected()
    {
        Assert.True(SignIn());
        DateTimeOffset today = Time.Now;
        Time.Now += TimeSpan.FromDays(400);
        for (int i = 0; i < 200; i++)
        {
            Time.Now += _oneRace;
            Assert.True(Pays());
        }
        Time.Now = today;
        Assert.Equal([true, false], new[] { Pays(), Pays() });

        // Before the fourth race, the clock is set back. The next races then seem to overlap earlier ones.
        for (int i = 0; i < 6; i++)
        {
            Time.Now += i == 3 ? _oneRace * -1.5 : _oneRace;
            Assert.True(Pays(), $"race {i}");
        }

        bool Pays() =>
            GetResponse<bool>(heard =>
                Find<QuorGhostManagerService>()
                    .PerformUploadGhost(
                        _career,
                        new OldRun(Player.ServerUID, FirstCup, FirstRace, 200f, Time.Now),
                        (_, rewards) => heard(rewards is { Count: > 0 }),
                        null
                    )
            );
    }

    /// <summary>Only stars that the services have already paid reduce the reward. Stars that the game reports don't.</summary>
    [Fact]
    public void ChampionshipRaceRewardsOnlyNewStars()
    {
        GameManager.Instance.ServerSettings = DataAsset.Create<ServerSettings>();
        Assert.True(SignIn());
        Assert.True(FetchEvents());
        var race = (RewardStar)MapElementCatalog.Current!.FindMapElementRace(FirstRace)!.GetInstantReward()!;
        QuorPlayerProgressionHelper.SetRaceStars(FirstCup, FirstRace, 3);
        _career._ResetDirtyFlags();
        CareerConnection.SendProgress();
        StepUntil(() => !_career.HasUnsentProgress);
        Assert.Equal(Promise(owned: 0, reached: 1), Drive(rank: 3));
        // A second finish so soon is impossible and isn't paid. The player can still earn the stars later.
        Assert.Equal(0, Drive(rank: 1));
        Time.Now += _oneRace;
        Assert.Equal(Promise(owned: 1, reached: 3), Drive(rank: 1));
        Time.Now += _oneRace;
        int again = Drive(rank: 1);
        Assert.Equal(race.GetRewardsForFullStars(3)[0].Value, again);
        Assert.InRange(Promise(owned: 0, reached: 3), 2 * again, 3 * again);
        Time.Now += _oneRace;
        Assert.InRange(Drive(rank: 4), 1, Promise(owned: 3, reached: 1));

        int Promise(int owned, int reached) =>
            Enumerable.Range(1, reached).Sum(star => race.GetConsumableTotalForStar(Consumable.ResourcePoint, star, owned));

        int Drive(int rank) =>
            GetResponse<int>(heard =>
                Find<QuorGhostManagerService>()
                    .PerformUploadGhost(
                        _career,
                        new OldRun(Player.ServerUID, FirstCup, FirstRace, 200f, Time.Now, rank),
                        (_, lists) =>
                            heard(
                                lists!
                                    .SelectMany(static list => list.GetRewardsByType(Consumable.ResourcePoint))
                                    .Sum(static reward => reward.Value)
                            ),
                        null
                    )
            );
    }

    /// <summary>The sender replaces a challenge while the guest accepts it. The guest must not pay the new stake.</summary>
    [Fact]
    public void ReplacedChallengeCannotBeAccepted()
    {
        Assert.True(SignIn());
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        SetPoints(90_000, Player.ServerUID, guest.ServerUID);
        Return(_career, "driver");
        Send(10);
        Return(career, "guest");
        Assert.True(FetchChallenges(career));
        QuorChallengeProfile seen = career.Challenges[0];
        Return(_career, "driver");
        Assert.True(UpdateChallenge(_career, _career.Challenges[0], ChallengeState.Cancelled));
        Send(90_000);
        Return(career, "guest");
        Assert.False(UpdateChallenge(career, seen, ChallengeState.ReceiverTurn));
        Assert.Equal(90_000, PointsOf(guest.ServerUID));
        Assert.True(FetchChallenges(career));
        Assert.True(UpdateChallenge(career, career.Challenges[0], ChallengeState.ReceiverTurn));
        Assert.Equal(0, PointsOf(guest.ServerUID));

        void Send(int stake) => Assert.Equal(CreationStatus.Success, Create(MakeChallenge(guest, stake)));
    }

    /// <summary>The guest returns the turn without driving. The sender's best time only counts if there was enough time to drive.</summary>
    /// <param name="named">The best time that the sender claims, in seconds.</param>
    /// <param name="minutes">Minutes since the sender's turn began. Negative if the clock was set back.</param>
    [Theory]
    [InlineData(1e9f, 0, 100)]
    [InlineData(200f, 0, 100)]
    [InlineData(200f, 4, 150)]
    [InlineData(200f, -60, 150)]
    public void ImpossibleChallengeTimeWinsNoStake(float named, int minutes, int left)
    {
        Assert.True(SignIn());
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        SetPoints(100, Player.ServerUID, guest.ServerUID);
        Return(_career, "driver");
        Assert.Equal(CreationStatus.Success, Create(MakeChallenge(guest, stake: 50)));
        Return(career, "guest");
        Assert.True(FetchChallenges(career));
        ChallengeState[] states = [ChallengeState.ReceiverTurn, ChallengeState.SenderTurn];
        foreach (ChallengeState state in states)
            Assert.True(UpdateChallenge(career, career.Challenges[0], state));
        Return(_career, "driver");
        Assert.True(FetchChallenges(_career));
        // An invalid time doesn't block the challenge.
        Assert.Equal(QuorGhostUploadResult.Failed, Upload(_career, ChallengeTurn(Player.ServerUID, float.NaN)));
        Time.Now += TimeSpan.FromMinutes(minutes);
        Assert.True(FinishChallenge(_career.Challenges[0], named).Success);
        Return(career, "guest");
        foreach (RewardList waiting in career.Rewards.ToArray())
            ConsumeRewards(career, waiting);
        Assert.Equal(left, PointsOf(Player.ServerUID));
        Assert.Equal(200 - left, PointsOf(guest.ServerUID));
    }

    /// <summary>Only the challenges that a player sends count towards their limit.</summary>
    [Fact]
    public void ReceivedChallengesDoNotCountTowardsTheLimitOfSentOnes()
    {
        Assert.True(SignIn());
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        int[] races = [.. ((CareerRules)CareerServiceRules.BuildRules()).Races.Keys.Take(21)];
        Assert.Equal(20, races.Count(race => Send(career, guest.ServerUID, Player.ServerUID, race)));
        Return(_career, "driver");
        Assert.True(Send(_career, Player.ServerUID, guest.ServerUID, races[20]));

        static bool Send(QuorPlayerProfile sender, string from, string to, int race) =>
            GetResponse<bool>(heard =>
                Find<QuorChallengeService>()
                    .PerformCreateChallenge(
                        sender,
                        new QuorChallengeProfile(from, "", to, "", SocialType.Dunvik, [race], 1, 0) { Currency = Consumable.ResourcePoint },
                        (status, _) => heard(status == CreationStatus.Success)
                    )
            );
    }

    /// <summary>A run that is reported with the given date.</summary>
    private sealed class OldRun(string account, int eventId, int race, float seconds, DateTimeOffset driven, int rank = 1)
        : QuorGhostInfo(
            account,
            "",
            race,
            eventId,
            "",
            GameManager.DunvikGameModes.Derby,
            7,
            1.5f,
            new QuorVehicleProfile
            {
                UniqueID = 1,
                DescUniqueID = 2,
                ModelDescUniqueID = 3,
            },
            seconds,
            rank,
            7,
            Platform.PC,
            false,
            false,
            null,
            null
        )
    {
        public override JSONClass ToJSONString() => Date(base.ToJSONString());

        public override JSONClass ToLightJSONString() => Date(base.ToLightJSONString());

        private JSONClass Date(JSONClass json)
        {
            json[Keys.Date.Value] = JSONNode.Text(driven.ToUnixTimeMilliseconds());
            return json;
        }
    }
}
