using System.Net.Http;
using Database;
using Network;
using Social;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using static QuorChallengeProfile;

namespace Zorvik.Tests.Net;

// The connection fails during a request, either before or after the services process it.
public sealed partial class CareerServiceTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachCareerRequestFailsDuringAnOutageAndThenSucceeds(bool haveHeard)
    {
        new SceneObject("Files").AddComponent<FileManager>();
        Line line = Tap(haveHeard);
        QuorPlayerProgressionHelper.GiveAllStars();
        line.IsCut = true;
        Assert.False(SignIn());
        line.IsCut = false;
        Assert.True(SignIn());
        StepUntil(() => !_career.HasUnsentProgress);

        string[] failures =
        [
            .. ListRequests()
                .Where(request => SendDuringOutage(line, request.Send) || !GetResponse(request.Send))
                .Select(static request => request.Name),
        ];
        Assert.Empty(failures);
    }

    /// <summary>Returns requests of the career on the map. Those that change daily events and challenges have tests of their own.</summary>
    private (string Name, Action<Action<bool>> Send)[] ListRequests()
    {
        QuorEventService events = Find<QuorEventService>();
        QuorPlayerProfileService players = Find<QuorPlayerProfileService>();
        var board = new EventBoard(FirstCup, "", "Derby", 300f, 0, 0f);
        var ghosts = new QuorGhostRequestParamsTopRanked(
            new GhostRace(FirstCup, FirstRace, "", GameManager.DunvikGameModes.Derby, 0, 5, Platform.PC, null)
        );
        Friend[] friends = [new(SocialType.Facebook, "", "1", "Ada")];
        return
        [
            ("all events", heard => events.PerformGetAvailableEvents(_career, heard)),
            ("zones", heard => events.PerformGetAvailablePVEEvents(_career, heard)),
            ("contests", heard => events.PerformGetAvailablePVPEvents(_career, heard)),
            ("league", heard => events.PerformGetAvailableLeagueEvents(_career, heard)),
            ("today", heard => events.PerformGetAvailableDailyEvents(_career, heard)),
            ("zone", heard => events.PerformDiscoverZone(_career.MapProfile.Zones[0].UID, true, _career, heard)),
            ("joining", heard => events.PerformActivateLeague(_career, heard)),
            ("entry", heard => events.PerformRegisterOnLeague(_career, SeriesIds.MapRankedContests + 1, heard)),
            ("car", heard =>
                events.PerformGetEventPlayerVehicle($"{FirstCup}", $"{FirstRace}", Player.ServerUID, _career, (success, _, _) =>
                    heard(success)
                )
            ),
            ("board", heard =>
                events.PerformGetEventBoard(board, new IBoardAsyncCallback((success, _, _, _) => heard(success), null, null))
            ),
            ("friends' board", heard =>
                events.PerformGetFriendsEventboard(
                    friends,
                    board,
                    new IBoardAsyncCallback((success, _, _, _) => heard(success), null, null)
                )
            ),
            ("ranks", heard =>
                events.PerformGetRankingBoard(
                    new() { [FirstCup] = "" },
                    new RankingBoardAsyncCallback((success, _, _, _) => heard(success))
                )
            ),
            ("run", heard =>
                Find<QuorGhostManagerService>()
                    .PerformUploadGhost(_career, Run(Player.ServerUID, FirstCup, FirstRace, 200f), null, result =>
                        heard(result == QuorGhostUploadResult.Success)
                    )
            ),
            ("ghosts", heard => Find<QuorGhostManagerService>().PerformGetGhosts(ghosts, (success, _, _) => heard(success), null)),
            ("rewards", heard => Find<QuorRewardService>().PerformGetRewards(_career, (success, _) => heard(success))),
            ("challenges", heard => Find<QuorChallengeService>().PerformGetChallenges(_career, heard)),
            ("player", heard => players.PerformUploadPlayerProfile(_career, ignoreDirty: true, heard)),
            ("seasons", heard => players.PerformUploadPlayerSeasonalContent(_career, heard)),
            ("cars", heard => players.PerformUploadPlayerVehicles(_career, ignoreDirty: true, heard)),
            ("own cars", heard => players.PerformDownloadPlayerVehicles(_career, heard)),
            ("other", heard =>
                players.PerformDownloadPlayerProfile(
                    Player.ServerUID,
                    QuorPlayerProfile.ProfileFlag.All,
                    SocialType.Dunvik,
                    _career,
                    (success, _) => heard(success)
                )
            ),
            ("friends", heard => players.PerformGetConnectedFriends(_career, friends, (success, _, _) => heard(success))),
            ("names", heard =>
                players.PerformGetNicknames(_career, [new PlayerNickname(SocialType.Facebook, "1")], (success, _) => heard(success))
            ),
            ("picture", heard => players.PerformDownloadPlayerImage(Player.ServerUID, _career, (success, _) => heard(success))),
        ];
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DailyEventIsPaidOnceDespiteFailedRequests(bool haveHeard)
    {
        Line line = Tap(haveHeard);
        QuorEventService events = Find<QuorEventService>();
        DailyEventSolo[] today = ShowDailyEvents();
        Again(heard => events.PerformStartDailyEvent(today[0], _career, heard), isDoneOnce: false);
        Assert.True(today[0].EndCoolDown > Time.Now.UtcDateTime);
        int before = PointsOf(Player.ServerUID);
        Time.Now += TimeSpan.FromMinutes(12);
        Again(
            heard => events.PerformCompleteDailyEvent(today[0], succeeded: true, _career, (success, _) => heard(success)),
            isDoneOnce: true
        );
        int reward = PointsOf(Player.ServerUID) - before;
        Assert.True(reward > 0 && today[0].Complete);
        Assert.False(CompleteEvent(today[0]).Success);
        Assert.Equal(before + reward, PointsOf(Player.ServerUID));

        // A bought retry isn't lost when a request fails.
        Assert.True(StartEvent(today[1]));
        AddBought(PurchaseRecords.EventRetry, 30);
        Again(heard => events.PerformRetryDailyEvent(today[1], _career, heard), isDoneOnce: false);
        Assert.True(today[1].EndCoolDown <= Time.Now.UtcDateTime);

        void Again(Action<Action<bool>> ask, bool isDoneOnce)
        {
            Assert.False(SendDuringOutage(line, ask));
            Assert.Equal(!isDoneOnce || !haveHeard, GetResponse(ask));
        }
    }

    /// <summary>
    /// The first attempt to send a run fails, and the game repeats it in the next week. The run must be paid once and count for its own week.
    /// </summary>
    [Theory]
    [InlineData(false, 6)]
    [InlineData(true, 6)]
    [InlineData(false, 10)]
    [InlineData(true, 10)]
    public void ResentRunIsPaidOnceAndCountsForItsWeek(bool haveHeard, int days)
    {
        Line line = Tap(haveHeard);
        SignInWithAllStars();
        var clock = new SceneObject("Time").AddComponent<ZorvikTime>();
        clock._InitializeReference(Time.Now.UtcDateTime);
        int contest = SeriesIds.MapContests + 2;
        Dictionary<int, CareerRace> races = ((CareerRules)CareerServiceRules.BuildRules()).Races;
        int before = Experience();
        line.IsCut = true;
        Assert.False(Drive(contest));
        line.IsCut = false;
        int lost = Experience();
        Assert.Equal(haveHeard, lost > before);
        Assert.True(PendingRuns.HasAny);

        Time.Now += TimeSpan.FromDays(days);
        clock._InitializeReference(Time.Now.UtcDateTime);
        Assert.True(Drive(contest + 1));
        for (int i = 0; i < 2; i++)
        {
            PendingRuns.SendAll(_career);
            StepUntil(static () => !PendingRuns.HasAny);
        }
        Assert.Equal(before + PayOf(contest) + PayOf(contest + 1), Experience());
        Assert.True(FetchEvents());
        Assert.Equal(contest, Assert.IsType<RewardListEvent>(Assert.Single(FetchRewards())).Event);

        // Compare experience instead of points, because new levels also bring points.
        int Experience()
        {
            int experience = 0;
            Service.Change([Player.ServerUID], players => experience = (int)players[0].Data["wallet"]!["xp"]!);
            return experience;
        }

        static int RaceOf(int contest) => MapElementCatalog.Current!.FindMapElementEvent(contest)!.RacesUIDs[0];

        int PayOf(int contest) => CareerServiceRules.GetWinnerReward(races[RaceOf(contest)].BestSeconds).Experience;

        bool Drive(int contest) =>
            UploadOrKeep(Run(Player.ServerUID, contest, RaceOf(contest), races[RaceOf(contest)].BestSeconds))
            == QuorGhostUploadResult.Success;
    }

    /// <summary>The services receive the runs of two league weeks only in the third week. Each run must count for its own week.</summary>
    [Fact]
    public void LeagueRunsSentLateCountForTheirOwnSeason()
    {
        Line line = Tap(haveHeard: false);
        SignInWithAllStars();
        Assert.True(ActivateLeague());
        var clock = new SceneObject("Time").AddComponent<ZorvikTime>();
        line.IsCut = true;
        foreach ((int contest, int days) in new[] { (1, 2), (2, 5), (1, 7) })
        {
            clock._InitializeReference(Time.Now.UtcDateTime);
            int race = MapElementCatalog.Current!.FindMapElementEvent(SeriesIds.MapRankedContests + contest)!.RacesUIDs[0];
            float seconds = BestSecondsOf(race);
            Assert.Equal(
                QuorGhostUploadResult.Failed,
                UploadOrKeep(Run(Player.ServerUID, SeriesIds.MapRankedContests + contest, race, seconds))
            );
            Time.Now += TimeSpan.FromDays(days);
        }
        line.IsCut = false;
        clock._InitializeReference(Time.Now.UtcDateTime);
        PendingRuns.SendAll(_career);
        StepUntil(static () => !PendingRuns.HasAny);
        Assert.True(FetchEvents());
        List<RewardList> rewards = FetchRewards();
        Assert.Equal([200.0, 100.0], rewards.OfType<RewardListLeague>().Select(static season => season.Points));
        Assert.Equal(3, rewards.OfType<RewardListEvent>().Count());
        Assert.Equal(LeagueLevel.Amateur, _career.MapProfile.LeagueProfile.LeagueLevel);
    }

    /// <summary>After a restart, the services have no sessions. The player's first request must still succeed.</summary>
    [Fact]
    public void CareerRequestSucceedsAfterTheServicesRestart()
    {
        Line line = Tap(haveHeard: false);
        Assert.True(SignIn());
        Client.AuthToken = "forgotten";
        line.IsCut = true;
        StepUntil(() => !Backend.IsConnected);
        line.IsCut = false;
        Backend.Reboot(clearRequestPool: false);
        StepUntil(() => Backend.IsConnected && Player.IsSigned());
        Assert.True(SignIn());
        Assert.True(FetchChallenges(_career));
    }

    /// <summary>Each request is repeated until its response arrives.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ChallengeStakesArePaidOnceDespiteLostResponses(bool haveHeard)
    {
        Line line = Tap(haveHeard);
        Assert.True(SignIn());
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        SetPoints(100, Player.ServerUID, guest.ServerUID);
        QuorChallengeService service = Find<QuorChallengeService>();
        Return(_career, "driver");
        var challenge = new QuorChallengeProfile(Player.ServerUID, "Ada", guest.ServerUID, "Ben", SocialType.Dunvik, [FirstRace], 1, 50);
        CreationStatus status = default;
        Action<Action<bool>> create = heard =>
            service.PerformCreateChallenge(_career, challenge, (result, _) => heard((status = result) == CreationStatus.Success));
        Assert.False(SendDuringOutage(line, create));
        Assert.Equal(!haveHeard, GetResponse(create));
        Assert.Equal(haveHeard ? CreationStatus.AlreadyExists : CreationStatus.Success, status);
        Assert.Equal((50, 100), Points());

        Return(career, "guest");
        Assert.True(FetchChallenges(career));
        Until(heard =>
            service.PerformUpdateChallenge(career, career.Challenges[0], ChallengeState.ReceiverTurn, (success, _) => heard(success))
        );
        Assert.Equal((50, 50), Points());
        Time.Now += _oneRace;
        // As in the game, the run is uploaded without an event.
        Until(heard =>
            Find<QuorGhostManagerService>()
                .PerformUploadGhost(career, ChallengeTurn(guest.ServerUID, 210f), null, result =>
                    heard(result == QuorGhostUploadResult.Success)
                )
        );
        Until(heard =>
            service.PerformUpdateChallenge(career, career.Challenges[0], ChallengeState.SenderTurn, (success, _) => heard(success))
        );

        Return(_career, "driver");
        Assert.True(FetchChallenges(_career));
        QuorChallengeProfile own = _career.Challenges[0];
        Time.Now += _oneRace;
        Action<Action<bool>> finish = heard => service.PerformFinishChallenge(_career, own, 220f, (success, _) => heard(success));
        Assert.False(SendDuringOutage(line, finish));
        Assert.Equal(!haveHeard, GetResponse(finish));
        Assert.False(GetResponse(finish));

        Return(career, "guest");
        RewardList won = Assert.Single(career.Rewards);
        Until(heard => Find<QuorRewardService>().PerformConsumeRewards(won, career, (success, _) => heard(success)));
        Assert.Equal((50, 150), Points());

        (int, int) Points() => (PointsOf(Player.ServerUID), PointsOf(guest.ServerUID));

        void Until(Action<Action<bool>> ask)
        {
            Assert.False(SendDuringOutage(line, ask));
            Assert.True(GetResponse(ask));
        }
    }

    /// <summary>If the upload fails, the game keeps the run and sends it again later.</summary>
    private QuorGhostUploadResult UploadOrKeep(QuorGhostInfo run) =>
        GetResponse<QuorGhostUploadResult>(heard => RequestHelper.Instance.PerformUploadGhost(_career, run, null, heard));

    private static bool SendDuringOutage(Line line, Action<Action<bool>> ask)
    {
        line.IsCut = true;
        bool isSuccess = GetResponse(ask);
        line.IsCut = false;
        Assert.All(INetworkManager.Instance.NetworkServices, static service => Assert.Empty(service.PendingRequests));
        return isSuccess;
    }

    private static Line Tap(bool haveHeard)
    {
        var line = new Line(WebTransfer.DefaultHandler, haveHeard);
        WebTransfer.DefaultHandler = line;
        return line;
    }

    private sealed class Line(HttpMessageHandler network, bool haveHeard) : DelegatingHandler(network)
    {
        public bool IsCut { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (!IsCut)
                return await base.SendAsync(request, cancellationToken);
            if (haveHeard)
                (await base.SendAsync(request, cancellationToken)).Dispose();
            throw new HttpRequestException("The services are unavailable");
        }
    }
}
