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

        QuorEventService events = Find<QuorEventService>();
        QuorPlayerProfileService players = Find<QuorPlayerProfileService>();
        var board = new EventBoard(FirstCup, "", "Derby", 300f, 0, 0f);
        var ghosts = new QuorGhostRequestParamsTopRanked(
            new GhostRace(FirstCup, FirstRace, "", GameManager.DunvikGameModes.Derby, 0, 5, Platform.PC, null)
        );
        Friend[] friends = [new(SocialType.Facebook, "", "1", "Ada")];
        (string Name, Action<Action<bool>> Ask)[] questions =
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
        Assert.Equal(
            "",
            string.Join(
                ", ",
                questions
                    .Where(question => SendDuringOutage(line, question.Ask) || !GetResponse(question.Ask))
                    .Select(static question => question.Name)
            )
        );

        // After a failed request, the player can still start a daily event, and a win is paid only once.
        DailyEventSolo[] today =
        [
            .. MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>().OrderBy(static each => each.UniqueID),
        ];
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
        Assert.False(
            GetResponse<bool>(heard => events.PerformCompleteDailyEvent(today[0], succeeded: true, _career, (success, _) => heard(success)))
        );
        Assert.Equal(before + reward, PointsOf(Player.ServerUID));
        // A bought retry isn't lost when a request fails.
        Assert.True(GetResponse<bool>(heard => events.PerformStartDailyEvent(today[1], _career, heard)));
        Service.Change([Player.ServerUID], static players => Shop.AddBought(players[0].Data, PurchaseRecords.EventRetry, 30));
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
        QuorPlayerProgressionHelper.GiveAllStars();
        Assert.True(SignIn());
        StepUntil(() => !_career.HasUnsentProgress);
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
        Assert.True(GetResponse<bool>(heard => RequestHelper.Instance.PerformGetAvailableEvents(_career, heard)));
        Assert.Equal(
            contest,
            Assert
                .IsType<RewardListEvent>(
                    Assert.Single(
                        GetResponse<List<RewardList>>(heard =>
                            RequestHelper.Instance.PerformGetRewards(_career, (_, lists) => heard(lists!))
                        )
                    )
                )
                .Event
        );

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
            GetResponse<QuorGhostUploadResult>(heard =>
                RequestHelper.Instance.PerformUploadGhost(
                    _career,
                    Run(Player.ServerUID, contest, RaceOf(contest), races[RaceOf(contest)].BestSeconds),
                    null,
                    heard
                )
            ) == QuorGhostUploadResult.Success;
    }

    /// <summary>The services receive the runs of two league weeks only in the third week. Each run must count for its own week.</summary>
    [Fact]
    public void LeagueRunsSentLateCountForTheirOwnSeason()
    {
        Line line = Tap(haveHeard: false);
        QuorPlayerProgressionHelper.GiveAllStars();
        Assert.True(SignIn());
        StepUntil(() => !_career.HasUnsentProgress);
        Assert.True(GetResponse<bool>(heard => Find<QuorEventService>().PerformActivateLeague(_career, heard)));
        var clock = new SceneObject("Time").AddComponent<ZorvikTime>();
        line.IsCut = true;
        foreach ((int contest, int days) in ((int, int)[])[(1, 2), (2, 5), (1, 7)])
        {
            clock._InitializeReference(Time.Now.UtcDateTime);
            int race = MapElementCatalog.Current!.FindMapElementEvent(SeriesIds.MapRankedContests + contest)!.RacesUIDs[0];
            float seconds = ((CareerRules)CareerServiceRules.BuildRules()).Races[race].BestSeconds;
            Assert.Equal(
                QuorGhostUploadResult.Failed,
                GetResponse<QuorGhostUploadResult>(heard =>
                    RequestHelper.Instance.PerformUploadGhost(
                        _career,
                        Run(Player.ServerUID, SeriesIds.MapRankedContests + contest, race, seconds),
                        null,
                        heard
                    )
                )
            );
            Time.Now += TimeSpan.FromDays(days);
        }
        line.IsCut = false;
        clock._InitializeReference(Time.Now.UtcDateTime);
        PendingRuns.SendAll(_career);
        StepUntil(static () => !PendingRuns.HasAny);
        Assert.True(GetResponse<bool>(heard => RequestHelper.Instance.PerformGetAvailableEvents(_career, heard)));
        List<RewardList> rewards = GetResponse<List<RewardList>>(heard =>
            RequestHelper.Instance.PerformGetRewards(_career, (_, lists) => heard(lists!))
        );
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
        Assert.True(GetResponse<bool>(heard => Find<QuorChallengeService>().PerformGetChallenges(_career, heard)));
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
        foreach (string account in (string[])[Player.ServerUID, guest.ServerUID])
            Service.Change([account], static players => players[0].Data["wallet"]!["resourcePoints"] = 100);
        QuorChallengeService service = Find<QuorChallengeService>();
        Return(_career, "driver");
        var challenge = new QuorChallengeProfile(Player.ServerUID, "Ada", guest.ServerUID, "Ben", SocialType.Dunvik, [FirstRace], 1, 50);
        CreationStatus status = default;
        Action<Action<bool>> create = heard =>
            service.PerformCreateChallenge(_career, challenge, (result, _) => heard((status = result) == CreationStatus.Success));
        Assert.False(SendDuringOutage(line, create));
        Assert.Equal((!haveHeard, haveHeard ? CreationStatus.AlreadyExists : CreationStatus.Success), (GetResponse(create), status));
        Assert.Equal((50, 100), Points());

        Return(career, "guest");
        Assert.True(GetResponse<bool>(heard => service.PerformGetChallenges(career, heard)));
        Until(heard =>
            service.PerformUpdateChallenge(career, career.Challenges[0], ChallengeState.ReceiverTurn, (success, _) => heard(success))
        );
        Assert.Equal((50, 50), Points());
        Time.Now += _oneRace;
        // As in the game, the run is uploaded without an event.
        Until(heard =>
            Find<QuorGhostManagerService>()
                .PerformUploadGhost(career, Turn(guest.ServerUID, 210f), null, result => heard(result == QuorGhostUploadResult.Success))
        );
        Until(heard =>
            service.PerformUpdateChallenge(career, career.Challenges[0], ChallengeState.SenderTurn, (success, _) => heard(success))
        );

        Return(_career, "driver");
        Assert.True(GetResponse<bool>(heard => service.PerformGetChallenges(_career, heard)));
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

        static QuorGhostInfo Turn(string account, float seconds) =>
            new(
                account,
                "",
                FirstRace,
                0,
                "",
                GameManager.DunvikGameModes.Derby,
                7,
                1.5f,
                null,
                seconds,
                1,
                7,
                Platform.PC,
                false,
                noInstantRewards: true,
                null,
                null
            );
    }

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
