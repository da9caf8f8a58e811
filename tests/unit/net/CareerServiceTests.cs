/*
 * Plays the career of the world map against the real services, and checks what the game and the
 * host's database hold afterwards. The constructor creates the network services, a map catalog and
 * a game, and opens _career; xUnit repeats this for each test case. A test usually signs in, sends
 * requests through GetResponse, which steps frames until the callback has answered, and reads or
 * changes the host's data through Service. Waits, contests and seasons follow Time.Now, which
 * tests move forwards and back. Enter adds a second player, and Return signs a career in again
 * when a test switches between players.
 */
using System.Net.Http;
using System.Text.Json;
using System.Text.Json.Nodes;
using Database;
using Network;
using SeasonalContent;
using Social;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Servers;
using static QuorChallengeProfile;

namespace Zorvik.Tests.Net;

/// <summary>Tests the career on the world map with the real services.</summary>
public sealed partial class CareerServiceTests : SignedInTest
{
    /// <summary>
    /// The first id of a range serves as the id of its first item, so FirstRace + 1 is the next
    /// race that the tests drive in this championship.
    /// </summary>
    private const int FirstCup = SeriesIds.MapChampionships;
    private const int FirstRace = SeriesIds.MapCareerRaces;

    /// <summary>Long enough for a turn of a challenge.</summary>
    private static readonly TimeSpan _oneRace = TimeSpan.FromMinutes(4);

    /// <summary>
    /// This is the career that the game itself has open. Static helpers such as
    /// QuorPlayerProgressionHelper change the same object, so tests can call them and then check
    /// this field.
    /// </summary>
    private readonly QuorPlayerProfile _career;

    public CareerServiceTests()
        : base(WithoutPayForAllStars(ServiceRules.BuildRules()))
    {
        Client.BaseEndPoint = ServiceAddress.Root;
        // Find only returns services that exist, so the ones that the tests ask for are created
        // here, including the file service for recordings.
        foreach (NetworkServiceType type in NetworkServiceTypes.List(NetworkServiceTypes.Career | NetworkServiceType.FileManagerService))
            NetworkServiceTypes.Create(Manager, type);
        MapElementCatalog map = MapRecords.Build();
        // The catalog is built in memory and not loaded by the game, so the test itself reports it
        // as loaded.
        map.RaiseLoadedEvent();
        map.IsCatalogLoaded = true;
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(map);
        var game = new SceneObject("Game").AddComponent<GameManager>();
        IPlayerProfileGameContext players = game.GetGameContext<IPlayerProfileGameContext>()!;
        // The context must know the player before OpenCareer is called, because the career belongs
        // to that player.
        players.PlayerProfile = Player;
        _career = players.OpenCareer();
    }

    /// <summary>Removes the reward for all stars of a championship. This reward would add to the rewards that the tests check.</summary>
    private static GameRules WithoutPayForAllStars(GameRules rules) =>
        rules with
        {
            Areas = new(rules.Areas)
            {
                [nameof(CareerRules)] = JsonSerializer.SerializeToElement(rules.GetAreaRules<CareerRules>() with { AllStars = [] }),
            },
        };

    /// <summary>
    /// The result is assumed to exist. A service type that the constructor doesn't create would
    /// give null here and fail at the caller's first use.
    /// </summary>
    private static T Find<T>()
        where T : HttpRequestManager => INetworkManager.GetNetworkService<T>()!;

    /// <summary>Sends a request and returns its response. Fails if there is more than one response.</summary>
    private static T GetResponse<T>(Action<Action<T>> ask)
    {
        var heard = new List<T>();
        ask(heard.Add);
        // The callback adds to a list instead of setting a variable, so that repeated answers can
        // be counted.
        StepUntil(() => heard.Count > 0);
        // Two more frames give a second answer the chance to arrive before Assert.Single counts
        // them. An answer that comes even later isn't noticed.
        StepFrames(2);
        return Assert.Single(heard);
    }

    /// <summary>
    /// WithCareer passes null when there is no signed career, which becomes false here.
    /// </summary>
    private static bool SignIn() => GetResponse<bool>(static heard => CareerConnection.WithCareer(career => heard(career is not null)));

    /// <summary>Signs in another player of these services on this machine.</summary>
    private (KivoPlayerProfile Player, QuorPlayerProfile Career) Enter(string login)
    {
        // The account comes first: its ServerUID becomes the login of the career, so the test must
        // wait until the player is signed. Afterwards requests run in the new player's session,
        // and a test that wants to go on as the first player calls Return.
        var player = new KivoPlayerProfile { AuthLogin = login };
        Backend.AddRequest(new GSAuthenticateRequest(player, "", ""));
        StepUntil(player.IsSigned);
        var career = new QuorPlayerProfile { AuthLogin = player.ServerUID };
        Return(career, login);
        return (player, career);
    }

    /// <summary>
    /// Signs a career in, also one that was signed in before. The password of a career is the login
    /// of its account, and it must be set before PerformLogin. Tests also use this with a new
    /// QuorPlayerProfile to see what the host has stored, because such an object starts without the
    /// data of the session.
    /// </summary>
    private static void Return(QuorPlayerProfile career, string login)
    {
        career._AuthPassword = login;
        Assert.True(GetResponse<bool>(heard => Find<QuorPlayerProfileService>().PerformLogin(career, null, callback: heard)));
    }

    /// <summary>Opens the services to other machines. The game then connects to them as a guest.</summary>
    private OpenServer ConnectAsGuest()
    {
        // Port 0 asks for a free port, so tests don't collide with other programs. The invitation
        // is then used with localhost as its host, and the new default handler sends later
        // requests through the opened server. The caller owns the returned server and must dispose
        // it.
        var server = OpenServer.Start(Host, Path.Combine(DataFolder, "server"), port: 0);
        WebTransfer.DefaultHandler = new JoinedServer(server.Invitation with { Host = "localhost" }, new HttpClientHandler());
        return server;
    }

    /// <summary>
    /// Reads the balance that the host has stored, not the copy in the game's WalletProfile. The
    /// two can differ, for example after the game changes its own copy. The account must already
    /// have a wallet, or the lookup throws.
    /// </summary>
    private int PointsOf(string account)
    {
        int points = 0;
        Service.Change([account], players => points = (int)players[0].Data["wallet"]!["resourcePoints"]!);
        return points;
    }

    /// <summary>
    /// Takes the event before the race, while the constructor of QuorGhostInfo takes the race
    /// first. The car is the same in all runs, and tests recognise it later by its model number 3.
    /// Without a recording, the run still counts for the leaderboard but can't be a ghost.
    /// </summary>
    private static QuorGhostInfo Run(string account, int eventId, int race, float seconds, IFile? recording = null) =>
        new(
            account,
            "",
            race,
            eventId,
            "",
            GameManager.DunvikGameModes.Derby,
            7,
            1.5f,
            new QuorProfile.QuorVehicleProfile
            {
                UniqueID = 1,
                DescUniqueID = 2,
                ModelDescUniqueID = 3,
            },
            seconds,
            1,
            7,
            Platform.PC,
            false,
            false,
            recording,
            null
        );

    /// <summary>
    /// Returns the result without checking it, because some tests expect a refusal. The callback
    /// for rewards is null here; the test that needs the reward lists calls the service itself.
    /// </summary>
    private static QuorGhostUploadResult Upload(QuorPlayerProfile career, QuorGhostInfo run) =>
        GetResponse<QuorGhostUploadResult>(heard => Find<QuorGhostManagerService>().PerformUploadGhost(career, run, null, heard));

    /// <summary>Developers can save the cars of a career as JSON and later upload them to the services again.</summary>
    [Fact]
    public void CarsSavedByThePlayerProfilePackerCanBeUploadedAgain()
    {
        Assert.True(SignIn());
        _career.AddVehicleProfile(new QuorProfile.QuorVehicleProfile { DescUniqueID = 4, ModelDescUniqueID = 5 });
        PlayerProfilePacker packer = DataAsset.Create<PlayerProfilePacker>();
        packer.PackCurrentProfile();
        // The list is emptied after packing, so that the upload has to take the car from the pack
        // and not from the open career.
        _career.Vehicles.Clear();
        packer.UploadPackedProfile();
        // The upload ends the signed session, and the test waits for this before it signs in
        // again. The second Clear ensures that the car found at the end comes from the download.
        StepUntil(static () => CareerConnection.Signed is null);
        _career.Vehicles.Clear();
        Assert.True(SignIn());
        Assert.True(GetResponse<bool>(heard => Find<QuorPlayerProfileService>().PerformDownloadPlayerVehicles(_career, heard)));
        Assert.Equal(4, Assert.Single(_career.Vehicles.ToArray()).DescUniqueID);
    }

    /// <summary>Developers can change a career in ways that no screen offers.</summary>
    [Fact]
    public void DevelopersCanSetAPictureAndResetTheirCareerProgress()
    {
        // These two stars give the reset at the end something to remove. They must have reached
        // the host before the other player signs in, hence the wait.
        QuorPlayerProgressionHelper.SetRaceStars(FirstCup, FirstRace, 2);
        Assert.True(SignIn());
        StepUntil(() => !_career.HasUnsentProgress);
        (KivoPlayerProfile other, _) = Enter("other");
        // Enter has left the session with the other player, so the first player signs in again
        // before using the services.
        Return(_career, "driver");
        QuorPlayerProfileService players = Find<QuorPlayerProfileService>();
        // Only members of the club, the social network of the host's players, can have a picture.
        var picture = new Texture(8, 4);
        // The same upload is tried before and after Join, so the membership is the only thing that
        // can change its result.
        Assert.False(GetResponse<bool>(heard => players.PerformUploadPlayerImage(_career, picture, heard)));
        Join("ada", Player.ServerUID);
        Join("ben", other.ServerUID);
        Assert.True(GetResponse<bool>(heard => players.PerformUploadPlayerImage(_career, picture, heard)));
        // Counts in the host's database that the picture was stored for ada. The second value that
        // a transaction's callback returns is false here because it only reads; callbacks that
        // write return true.
        Assert.Equal(
            1L,
            Service.RunTransaction(
                (database, _) => ((long)database.Row("SELECT count(*) FROM members WHERE picture <> '' AND id = 'ada'")![0], false)
            )
        );

        // Three cases are told apart: ada is linked to the asking player, ben is linked to another
        // account, and eve isn't the member to whom the player is already linked.
        Assert.Equal(QuorSocialStatusType.Free, FindStatus("ada"));
        Assert.Equal(QuorSocialStatusType.UserIdTaken, FindStatus("ben"));
        Assert.Equal(QuorSocialStatusType.PreviousUserIdDifferent, FindStatus("eve"));

        // The progress can be reset, but not the money.
        Assert.False(Reset(QuorPlayerProfile.ProfileFlag.Wallet));
        Assert.True(Reset(QuorPlayerProfile.ProfileFlag.Progression));
        // A new career object has no stars of its own, so the zero below shows what the host has
        // stored and not what the game remembers.
        var again = new QuorPlayerProfile { AuthLogin = Player.ServerUID };
        Return(again, "driver");
        Assert.Equal(0, again.Stars);

        QuorSocialStatusType FindStatus(string member) =>
            GetResponse<QuorSocialStatus?>(heard =>
                players.PerformCheckSocialStatus(_career, SocialType.Facebook, member, (_, status) => heard(status))
            )!.Type;

        bool Reset(QuorPlayerProfile.ProfileFlag part) =>
            GetResponse<bool>(heard => players.PerformResetPlayerProfile(_career, part, logoutOnSuccess: false, heard));

        // Adds a member whose id, code and name are the same text, and links the member to the
        // account in the same transaction. The link decides the statuses above and whether a
        // picture is accepted.
        void Join(string member, string account) =>
            Service.RunTransaction(
                (database, _) =>
                {
                    database.Run("INSERT INTO members (id, code, name) VALUES (@id, @id, @id)", ("id", member));
                    new Links(database).Set("FB", member, account);
                    return (true, true);
                }
            );
    }

    [Fact]
    public void CareerStarsAreMergedBetweenMachines()
    {
        Assert.Null(CareerConnection.Signed);
        QuorPlayerProgressionHelper.SetRaceStars(FirstCup, FirstRace, 2);
        // The flags for unsent changes are cleared on purpose. The two stars must still reach the
        // host, because the sign-in compares the progress and doesn't rely on these flags.
        _career._ResetDirtyFlags();
        Assert.True(SignIn());
        Assert.Equal(Player.ServerUID, _career.AuthLogin);
        Assert.Equal("", _career._AuthPassword);
        Assert.Equal(Player.ServerUID, Client.AuthLogin);
        StepUntil(() => !_career.HasUnsentProgress);

        // On another machine, the player has more stars in one race and fewer in another.
        var other = new QuorPlayerProfile { AuthLogin = Player.ServerUID };
        // A second career object with the same login stands for the other machine. It starts
        // empty, so its two stars have come from the host.
        Return(other, "driver");
        Assert.Equal(2, other.Stars);
        // One star is fewer than the host knows, and nine are more than a race can give. This
        // checks both directions of the merge in one upload.
        other.GetRaceProgression(FirstRace)!.Stars = 1;
        other.GetRaceProgression(FirstRace + 1)!.Stars = 9;
        other._ResetDirtyFlags();
        Assert.True(GetResponse<bool>(heard => Find<QuorPlayerProfileService>().PerformUploadPlayerProgression(other, heard)));

        // The first session is over. The caller gets an error, and the next request signs in again.
        _career._MultiplayerState = IPlayerProfile.MultiplayerSigningState.Signed;
        // The host doesn't know this token, so it refuses the next request although the career
        // still counts as signed in.
        Client.AuthToken = "old";
        Assert.False(FetchEvents());
        Assert.True(FetchEvents());
        // Each race keeps its higher number, and no race counts for more than three: the first
        // keeps 2 instead of 1, the second gets 3 instead of 9, which makes 5.
        Assert.Equal(5, _career.Stars);
    }

    [Fact]
    public void StarsInAZoneOfALaterVersionAreKept()
    {
        // The text has the compact form that ToJsonString writes, without spaces, so that it can
        // be compared character by character below.
        const string zone = """{"UID":1,"discovered":true,"events":[{"UID":2,"races":[{"UID":3,"stars":2}]}]}""";
        Assert.True(SignIn());
        Service.RunTransaction(
            (database, _) =>
            {
                // Writes the career directly into the database, because this version of the game
                // couldn't upload a zone that its own map doesn't have.
                Careers.Write(database, Player.ServerUID, new JsonObject { ["progression"] = new JsonArray(JsonNode.Parse(zone)) });
                return (true, true);
            }
        );
        QuorPlayerProgressionHelper.SetRaceStars(FirstCup, FirstRace, 3);
        _career._ResetDirtyFlags();
        Assert.True(GetResponse<bool>(heard => Find<QuorPlayerProfileService>().PerformUploadPlayerProgression(_career, heard)));
        JsonObject career = Service.RunTransaction((database, _) => (Careers.Read(database, Player.ServerUID), false));
        // The upload must leave the unknown zone where it was and as it was. Its 2 stars still
        // count, so with the 3 stars of the known race the total is 5.
        Assert.Equal(zone, career["progression"]![0]!.ToJsonString());
        Assert.Equal(5, CareerProfiles.CountStars(career));
    }

    [Fact]
    public void FirstThreeRanksGiveStars()
    {
        (int Race, int Rank)[] results = [(FirstRace, 2), (FirstRace, 3), (FirstRace + 1, 4), (SeriesIds.MapPackRaces, 1)];
        // Rank 2 gives two stars. Rank 3 would give one and doesn't lower them, rank 4 gives none,
        // and the race of a pack gives none although it was won. The total stays at 2, and the
        // animation still belongs to the first race.
        foreach ((int race, int rank) in results)
            CareerRuns.Count(FirstCup, race, rank);
        Assert.Equal(2, _career.Stars);
        Assert.Equal(FirstRace, _career.AnimStarRaceID);
        Assert.Equal(2, _career.AnimStarRaceStars);
        CareerRuns.Count(FirstCup, FirstRace, 1);
        // The win raises the race from two stars to three. The total is therefore 3, but the
        // animation shows just the 1 new star.
        Assert.Equal((3, 1), (_career.Stars, _career.AnimStarRaceStars));
    }

    /// <summary>Races of a car event have other numbers of laps than on the world map. They must still pay their full reward.</summary>
    [Fact]
    public void CarEventRacesPayTheirFullReward()
    {
        Assert.True(SignIn());
        foreach (CarEventRaceDescription race in CarEventRecords.Build().First().RacingTiers.SelectMany(static tier => tier.TierRaces))
        {
            // The race ids of the packs are consecutive, so the distance from the first one is the
            // index of the circuit. A lap record multiplied by the laps of this event is a fast
            // but possible time.
            float seconds = SeriesCircuits.All[race.RaceUID - SeriesIds.MapPackRaces].LapRecord * race.Overrider.LapCount;
            // The clock moves on by the length of the run, as it does when somebody really drives.
            // A run that is reported immediately after another one may not be paid.
            Time.Now += TimeSpan.FromSeconds(seconds);
            List<RewardListRace>? lists = null;
            QuorGhostInfo run = Run(Player.ServerUID, SeriesIds.MapLentCarContests, race.RaceUID, seconds);
            QuorGhostUploadResult result = GetResponse<QuorGhostUploadResult>(heard =>
                Find<QuorGhostManagerService>().PerformUploadGhost(_career, run, (_, rewards) => lists = rewards, heard)
            );
            Assert.Equal(QuorGhostUploadResult.Success, result);
            // The rewards have their own callback, which may come after the result of the upload,
            // so the test waits for it separately.
            StepUntil(() => lists is not null);
            Assert.Equal(
                race.Overrider.Rewards!.RewardRules[0].Rewards[0].Value,
                Assert.Single(lists!).GetRewardsByType(Consumable.ResourcePoint)[0].Value
            );
        }
    }

    [Fact]
    public void DailyEventsAreTheSameOnAllMachines()
    {
        // Players without stars have no daily events.
        Assert.True(SignIn());
        Assert.True(FetchEvents());
        Assert.Empty(MapElementCatalog.Current!.GetDailyEvents());

        DailyEventSolo[] events = ShowDailyEvents();
        Assert.Equal(3, events.Length);
        // The three events must also be on three different races.
        Assert.Equal(3, events.DistinctBy(static each => each.Race).Count());
        // The events are requested a second time and compared in order. If the services drew them
        // anew for each request, the ids or races would differ.
        Assert.Equal(
            events.Select(static each => (each.UniqueID, each.Race)),
            ShowDailyEvents().Select(static each => (each.UniqueID, each.Race))
        );
        Assert.True(_career.MapProfile.ContainsEvent(events[0].UniqueID));
        Assert.All(events, static each => Assert.Single(each.VehicleDescriptions));

        // So are the selected car and the revealed events.
        _career.LastSelectedVehicleId = 7;
        _career.FlashEventsProfile.MarkAsRevealed(events[0].UniqueID);
        Assert.True(
            GetResponse<bool>(static heard => QuorPlayerHelper.UploadProfilesPooled(ProfileUploadFlags.Player, ignoreDirty: false, heard))
        );
        // This career has only its login in common with the first one. The car and the revealed
        // event can therefore only come from the upload above.
        var other = new QuorPlayerProfile { AuthLogin = Player.ServerUID };
        Return(other, "driver");
        Assert.Equal(7, other.LastSelectedVehicleId);
        Assert.True(other.FlashEventsProfile.IsRevealed(events[0].UniqueID));
    }

    [Fact]
    public void DailyEventIsRewardedOnce()
    {
        DailyEventSolo today = ShowDailyEvents()[0];
        int before = PointsOf(Player.ServerUID);
        Assert.True(StartEvent(today));
        Assert.True(today.EndCoolDown > Time.Now.UtcDateTime);
        // An event can't be won immediately after its start.
        Assert.False(CompleteEvent(today).Success);
        // After twelve minutes the same win is accepted that was refused immediately after the
        // start. The wait for another start is still running, so StartEvent fails.
        Time.Now += TimeSpan.FromMinutes(12);
        Assert.False(StartEvent(today));

        (bool success, RewardListEvent? rewards) = CompleteEvent(today);
        int points = rewards!.GetRewardsByType(Consumable.ResourcePoint)[0].Value;
        Assert.True(success && today.Complete && points > 0);
        Assert.False(CompleteEvent(today).Success);
        Assert.Equal(before + points, PointsOf(Player.ServerUID));
        // The points were already credited when the event was completed. Consuming the list
        // succeeds but must not add them again, which the second comparison checks.
        Assert.True(
            GetResponse<bool>(heard => RequestHelper.Instance.PerformConsumeRewards(rewards, Player, (isDone, _) => heard(isDone)))
        );
        Assert.Equal(before + points, PointsOf(Player.ServerUID));
        // The list is requested anew, so this is the state that the services have stored and not
        // the one that was set on the local object.
        Assert.True(ShowDailyEvents()[0].Complete);

        // A purchase replaces the events with new ones, which can be started without a wait.
        AddBought(PurchaseRecords.EventReroll, 1);
        DailyEventSolo[] others = ShowDailyEvents();
        Assert.Equal(3, others.Length);
        Assert.DoesNotContain(others, each => each.Complete || each.Race == today.Race);
        // Asking again must not replace the events once more: one purchase pays for one
        // replacement.
        Assert.Equal(others[0].UniqueID, ShowDailyEvents()[0].UniqueID);
        Assert.True(StartEvent(others[0]));
    }

    [Fact]
    public void DailyEventCanBeRetriedWhenAllMinutesOfItsWaitArePaid()
    {
        DailyEventSolo today = ShowDailyEvents()[0];
        Assert.True(StartEvent(today));
        // The retry succeeds in all three cases, but only paid minutes shorten the wait. With none
        // and with 5 minutes it is still running, and after another 25 it is over.
        Assert.True(RetryEvent(today));
        Assert.True(today.EndCoolDown > Time.Now.UtcDateTime);
        AddBought(PurchaseRecords.EventRetry, 5);
        Assert.True(RetryEvent(today));
        Assert.True(today.EndCoolDown > Time.Now.UtcDateTime);
        AddBought(PurchaseRecords.EventRetry, 25);
        Assert.True(RetryEvent(today));
        Assert.True(today.EndCoolDown <= Time.Now.UtcDateTime);

        // The player has won the event. The services only receive the result after the event was replaced.
        DailyEventSolo neverStarted = ShowDailyEvents()[1];
        Time.Now += TimeSpan.FromMinutes(12);
        AddBought(PurchaseRecords.EventReroll, 1);
        Assert.DoesNotContain(ShowDailyEvents(), each => each.UniqueID == today.UniqueID);
        // The event is no longer offered, but it was started, so its win still counts once. The
        // event that was never started can't be won, although it was offered at the same time.
        Assert.True(CompleteEvent(today).Success);
        Assert.False(CompleteEvent(today).Success);
        Assert.False(CompleteEvent(neverStarted).Success);
        // On the next day there are new events. Neither the replaced event nor a completed one may
        // return.
        Time.Now += TimeSpan.FromDays(1);
        Assert.DoesNotContain(ShowDailyEvents(), each => each.UniqueID == neverStarted.UniqueID || each.Complete);
    }

    [Fact]
    public void DailyEventStartedBeforeMidnightCanBeWonAfterIt()
    {
        DailyEventSolo today = ShowDailyEvents()[0];
        // 23.9 hours are 23:54, so the event starts six minutes before midnight. Twelve minutes
        // later it is 00:06 on the next day, when other events are on offer.
        Time.Now = new DateTimeOffset(Time.Now.Date, TimeSpan.Zero).AddHours(23.9);
        Assert.True(StartEvent(today));
        Time.Now += TimeSpan.FromMinutes(12);
        Assert.True(CompleteEvent(today).Success);
        Assert.False(CompleteEvent(today).Success);
    }

    [Fact]
    public async Task LeaderboardsIncludeAllPlayersOfTheHost()
    {
        Assert.True(SignIn());
        // The best time is neither the first nor the last, so a board that kept one of those would
        // be noticed. The slower runs must not get rows of their own.
        foreach (float seconds in new[] { 220f, 200.5f, 300f })
            Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, seconds));
        await using OpenServer server = ConnectAsGuest();
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        Upload(career, Run(guest.ServerUID, FirstCup, FirstRace, 210f));

        var all = new EventBoard(FirstCup, "", "Derby", 300f, 0, 0f);
        Assert.True(FetchBoard(all));
        // Each player has one row with the best time, and the fastest comes first: 200.5 before
        // 210.
        Assert.Equal(
            [(Player.ServerUID, 200.5f), (guest.ServerUID, 210f)],
            all.GetRaceLeaderBoard(FirstRace)!.RankFields.ConvertAll(static row => (row.Login, row.Value))
        );
        // The guest is signed in and passes an empty list of friends, so the board contains just
        // the guest's own row.
        var friends = new EventBoard(FirstCup, "", "Derby", 300f, 0, 0f);
        Assert.True(FetchFriendsBoard(friends));
        Assert.Equal(guest.ServerUID, Assert.Single(friends.GetRaceLeaderBoard(FirstRace)!.RankFields).Login);

        // Guests can see the player's car and profile, but not their money.
        QuorProfile.QuorVehicleProfile? car = GetResponse<QuorProfile.QuorVehicleProfile?>(heard =>
            Find<QuorEventService>()
                .PerformGetEventPlayerVehicle($"{FirstCup}", $"{FirstRace}", Player.ServerUID, career, (_, _, found) => heard(found))
        );
        Assert.Equal(3, car!.ModelDescUniqueID);
        QuorPlayerProfile? profile = DownloadProfile(Player.ServerUID, career);
        Assert.Equal(Player.ServerUID, profile!.AuthLogin);
        Assert.Equal(0f, profile.WalletProfile.ResourcePoints);

        static bool FetchFriendsBoard(EventBoard board) =>
            GetResponse<bool>(heard =>
                Find<QuorEventService>()
                    .PerformGetFriendsEventboard([], board, new IBoardAsyncCallback((success, _, _, _) => heard(success), null, null))
            );

        // Returns null if the request fails, so a refused download doesn't look like an empty
        // profile.
        static QuorPlayerProfile? DownloadProfile(string account, QuorPlayerProfile career) =>
            GetResponse<QuorPlayerProfile?>(heard =>
                Find<QuorPlayerProfileService>()
                    .PerformDownloadPlayerProfile(account, QuorPlayerProfile.ProfileFlag.All, SocialType.Dunvik, career, (success, found) =>
                        heard(success ? found : null)
                    )
            );
    }

    /// <summary>The fastest run has no recording, so the ghost is the fastest of the recorded runs.</summary>
    [Fact]
    public async Task GuestGetsTheFastestRecordedGhost()
    {
        // The constructor adds no FileManager, so the tests that upload recordings add one before
        // the first upload.
        new SceneObject("Files").AddComponent<FileManager>();
        Assert.True(SignIn());
        // The value 250 isn't an ASCII character. A transfer that treated the recording as text
        // would change it, and the comparison of the bytes below would fail.
        IFile recording = MakeRecording(1, 2, 3, 250);
        IFile slower = MakeRecording(4);
        (float Seconds, IFile? Recording)[] runs =
        [
            (230f, slower),
            (220f, null),
            (210f, recording),
            (200.5f, null),
            (225f, slower),
            (300f, null),
        ];
        // The recorded runs took 230, 210 and 225 seconds, so the ghost must be the one with 210.
        // Faster runs without a recording come before and after it, and the slower recorded run of
        // 225 must not replace it.
        foreach ((float seconds, IFile? file) in runs)
            Assert.Equal(QuorGhostUploadResult.Success, Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, seconds, file)));
        // A time of 20 seconds is impossible for this race.
        Assert.Equal(QuorGhostUploadResult.Failed, Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, 20f)));

        await using OpenServer server = ConnectAsGuest();
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        Upload(career, Run(guest.ServerUID, FirstCup, FirstRace, 210f));
        var parameters = new QuorGhostRequestParamsTopRanked(
            new GhostRace(FirstCup, FirstRace, "", GameManager.DunvikGameModes.Derby, 0, 5, Platform.PC, null)
        );
        (bool isFound, QuorGhostFile[]? ghosts, float own) = GetResponse<(bool, QuorGhostFile[]?, float)>(heard =>
            Find<QuorGhostManagerService>().PerformGetGhosts(parameters, (success, found, time) => heard((success, found, time)), null)
        );
        Assert.True(isFound);
        // This is the guest's own best time. It equals the time of the ghost, so the login is
        // checked as well to show that the ghost belongs to the other player.
        Assert.Equal(210f, own);
        QuorGhostFile ghost = Assert.Single(ghosts!);
        Assert.Equal(Player.ServerUID, ghost.Info!.Login);
        Assert.Equal(recording.BytesContent, ghost.File!.BytesContent);
    }

    /// <summary>The host limits the total size of all recordings. It first deletes recordings that better runs have replaced.</summary>
    [Fact]
    public void ReplacedGhostsAreDeletedWhenStorageIsFull()
    {
        new SceneObject("Files").AddComponent<FileManager>();
        Assert.True(SignIn());
        Record(FirstRace, 210f, 1);
        string folder = Path.Combine(DataFolder, "server", "ghosts");
        // SetLength gives the file its size without writing its content. Together with the first
        // recording of 100 bytes, it leaves 250 bytes free.
        using (FileStream others = File.Create(Path.Combine(folder, "others")))
            others.SetLength(CareerGhosts.MaxStoredBytes - 350);
        // A run of another account names the large file as its recording. It therefore counts as a
        // recording in use and not as a replaced one that could be deleted.
        Service.RunTransaction(
            (database, _) =>
            {
                Runs.Store(database, new Run(FirstCup, 0, FirstRace, "other", 300.0, [], "others", 1));
                return (true, true);
            }
        );
        for (byte better = 0; better < 3; better++)
            Record(FirstRace + 1, 210f - better, (byte)(2 + better));
        // Recordings 2 and 3 fit and leave 50 bytes. Recording 4 needs 100, so the oldest replaced
        // one, 2, is deleted. Recording 3 is replaced now too, but it may stay because there is
        // enough space again.
        Assert.Equal([1, 3, 4], Recorded());
        Record(FirstRace + 2, 210f, 5);
        // Recording 5 needs space again, and 3 is the only replaced one left. The recordings 1 and
        // 4 belong to the best runs of their races and are kept.
        Assert.Equal([1, 4, 5], Recorded());
        Record(FirstRace + 2, 200f, 6);
        // When recording 6 arrives, 1, 4 and 5 are all in use and there isn't enough space. The
        // test requires that the new recording is stored and that three remain, but not which of
        // the older ones has to go.
        Assert.Equal((3, 6), (Recorded().Length, Recorded()[^1]));
        // A run without a recording needs no space, so it is accepted even when the storage is
        // full.
        Assert.Equal(QuorGhostUploadResult.Success, Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, 220f)));

        // Fills 100 bytes with the same value. The size makes the storage easy to calculate, and
        // the first byte is enough to recognise the recording.
        void Record(int race, float seconds, byte content) =>
            Assert.Equal(
                QuorGhostUploadResult.Success,
                Upload(_career, Run(Player.ServerUID, FirstCup, race, seconds, MakeRecording([.. Enumerable.Repeat(content, 100)])))
            );

        // Returns the first byte of each recording in ascending order. The large file is left out
        // before anything is read, because it would otherwise be loaded completely.
        int[] Recorded() =>
            [
                .. Directory
                    .GetFiles(folder)
                    .Where(static file => Path.GetFileName(file) != "others")
                    .Select(static file => (int)File.ReadAllBytes(file)[0])
                    .Order(),
            ];
    }

    /// <summary>
    /// Replaced recordings are deleted after a while. Recordings of a past contest are kept: if the clock is wrong, the contest may still be running.
    /// </summary>
    [Fact]
    public void ReplacedGhostsAreDeletedAfterADay()
    {
        new SceneObject("Files").AddComponent<FileManager>();
        Assert.True(SignIn());
        int contest = SeriesIds.MapContests + 2;
        // The race of a contest is taken from the catalog, because a run only counts with a race
        // that belongs to its event.
        int timed = MapElementCatalog.Current!.FindMapElementEvent(contest)!.RacesUIDs[0];
        string folder = Path.Combine(DataFolder, "server", "ghosts");
        // Recording 1 is the best of the contest. Recording 2 is replaced by 3, which is ten
        // seconds faster in the same race. All three exist at first, because a replaced recording
        // isn't deleted immediately.
        Record(contest, timed, 150f, 1);
        Record(FirstCup, FirstRace, 220f, 2);
        Record(FirstCup, FirstRace, 210f, 3);
        Assert.Equal([1, 2, 3], Recorded());
        // The age of a file is measured with the system's clock, so moving Time.Now wouldn't make
        // it older. The write times are moved back by a day instead.
        foreach (string file in Directory.GetFiles(folder))
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(-1));
        // Now the contest is over as well. The next upload cleans up and may delete only recording
        // 2: it is a day old and replaced, while 1 and 3 are equally old but still the best of
        // their races.
        Time.Now += TimeSpan.FromDays(7);
        Record(FirstCup, FirstRace + 1, 210f, 4);
        Assert.Equal([1, 3, 4], Recorded());

        void Record(int id, int race, float seconds, byte content) =>
            Assert.Equal(QuorGhostUploadResult.Success, Upload(_career, Run(Player.ServerUID, id, race, seconds, MakeRecording(content))));

        int[] Recorded() => [.. Directory.GetFiles(folder).Select(static file => (int)File.ReadAllBytes(file)[0]).Order()];
    }

    /// <summary>A login is enough to play as its owner, so only the sign-in contains it.</summary>
    [Fact]
    public async Task LoginIsOnlySentInTheSignIn()
    {
        const string login = "Apple1207Secret4711";
        // Messages can be logged by several threads at once, so the lines are collected in a
        // concurrent queue.
        var lines = new System.Collections.Concurrent.ConcurrentQueue<string>();
        Log.LineHandler listener = (message, stack, _) => lines.Enqueue(message + stack);
        Log.Written += listener;
        await using OpenServer server = ConnectAsGuest();
        // Wraps the handler that ConnectAsGuest has just set, so it must come after that call. It
        // must also come before Enter, or the sign-in wouldn't be recorded.
        var wire = new Wire(WebTransfer.DefaultHandler);
        WebTransfer.DefaultHandler = wire;
        Client.NetworkDebugMode = true;
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter(login);
        career.LastSelectedVehicleId = 7;
        Upload(career, Run(guest.ServerUID, FirstCup, FirstRace, 210f));
        var service = Find<QuorPlayerProfileService>();
        Assert.True(GetResponse<bool>(heard => service.PerformUploadPlayerProfile(career, ignoreDirty: true, heard)));
        Assert.True(GetResponse<bool>(heard => Find<QuorEventService>().PerformGetAvailableEvents(career, heard)));
        // Also writes the savegame, so that the search through the files below covers it.
        Savegame.Savegame.SavePlayerProfile(career, createPlayerProfile: true, ignoreDirty: true, ignoreAccessLapse: true);
        StepFrames(60);
        // The event is static and would keep calling this listener in later tests.
        Log.Written -= listener;

        // Besides this path, requests that contain the authentication or the registration of the
        // backend may know the login, since they sign the player in too.
        string signIn = $"{QuorServer.EndPoints.AuthLoginEndPoint}/{QuorServer.Actions.AuthLoginAction}";
        (string Path, string Text)[] knowing = [.. wire.Sent.Where(static sent => sent.Text.Contains(login))];
        Assert.Contains(knowing, sent => sent.Path == signIn);
        Assert.All(knowing, sent =>
            Assert.True(
                sent.Path == signIn
                    || sent.Text.Contains(BackendProtocol.Authentication)
                    || sent.Text.Contains(BackendProtocol.Registration),
                sent.Text
            )
        );
        // Without this check the test would also pass if nothing had been recorded. The player's
        // public id must appear in the log, which proves that the search can find something. The
        // check of the files does the same.
        Assert.True(wire.Sent.Count > 5 && lines.Any(line => line.Contains(guest.ServerUID)));
        Assert.DoesNotContain(lines, line => line.Contains(login));
        string[] files = Directory.GetFiles(DataFolder, "*", SearchOption.AllDirectories);
        Assert.Contains(files, file => Read(file).Contains(guest.ServerUID));
        Assert.DoesNotContain(files, file => Read(file).Contains(login));

        static string Read(string file)
        {
            // The host still has files open, such as its database, so reading must allow others to
            // write. Latin1 turns each byte into one character, so text can also be found in
            // binary files.
            using var open = new StreamReader(
                new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite),
                System.Text.Encoding.Latin1
            );
            return open.ReadToEnd();
        }
    }

    /// <summary>
    /// Records each request and then passes it on unchanged. It can be wrapped around any handler,
    /// here the one that connects to the opened server.
    /// </summary>
    private sealed class Wire(HttpMessageHandler network) : DelegatingHandler(network)
    {
        public System.Collections.Concurrent.ConcurrentQueue<(string Path, string Text)> Sent { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Reading the content buffers it, so it can still be sent afterwards. A request
            // without content is recorded with an empty text.
            string body = request.Content is { } content ? await content.ReadAsStringAsync(cancellationToken) : "";
            // The request is recorded before it is sent, so it is included even if sending fails.
            // The body is unescaped, because a login with escaped characters wouldn't be found
            // otherwise. The headers and the full address are searched too.
            Sent.Enqueue((request.RequestUri!.AbsolutePath, $"{request.RequestUri} {request.Headers} {Uri.UnescapeDataString(body)}"));
            return await base.SendAsync(request, cancellationToken);
        }
    }

    [Fact]
    public void ForgedRequestsAreRefusedAndTheNextOneSucceeds()
    {
        new SceneObject("Files").AddComponent<FileManager>();
        var notes = new System.Collections.Concurrent.ConcurrentQueue<string>();
        Host.LineLogged += notes.Enqueue;
        Assert.True(SignIn());
        // The host only logs the first wrong secret.
        for (int i = 0; i < 3; i++)
        {
            // The first request is refused, and the game then signs in again with the right
            // secret, so the second one succeeds. After three rounds the host must have written a
            // single line.
            Client.AuthSecret = "forged";
            Assert.False(Ask());
            Assert.True(Ask());
        }
        Assert.Contains("wrong secret", Assert.Single(notes));

        // The game can't upload the player's money, because only the services may change it.
        int points = PointsOf(Player.ServerUID);
        // Changes only the game's own copy of the wallet. The upload below tries to make the host
        // accept it.
        _career.WalletProfile.ApplyCurrency(Consumable.ResourcePoint, 99999f, silent: true, raiseEvent: false);
        var request = Find<QuorPlayerProfileService>().CreateRequest<QuorUploadPlayerWalletRestRequest>();
        request.AttachPlayerProfile(_career);
        Assert.False(
            GetResponse<bool>(heard =>
            {
                // The callback is set before Perform, so that the response can't be missed.
                request.ResponseEvent = heard;
                request.Perform();
            })
        );
        // The refused upload adds a second line to the host's log, and the host's balance is the
        // same as before.
        Assert.Equal((2, points), (notes.Count, PointsOf(Player.ServerUID)));

        // A recording of a million bytes is too large, so the whole run fails. The same time is
        // accepted below without a recording.
        var endless = MakeRecording(new byte[1_000_000]);
        Assert.Equal(QuorGhostUploadResult.Failed, Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, 200f, endless)));
        // The name is written directly into the host's data. The leaderboard must still return it
        // without the markup.
        Service.Change([Player.ServerUID], static players => players[0].Data["nickname"] = "<b>Ada</b>");
        Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, 200f));
        var board = new EventBoard(FirstCup, "", "Derby", 300f, 0, 0f);
        Assert.True(FetchBoard(board));
        Assert.DoesNotContain('<', Assert.Single(board.GetRaceLeaderBoard(FirstRace)!.RankFields).Nickname);

        bool Ask() => FetchEvents();
    }

    [Fact]
    public void ChallengeIsCreatedOnceAndOnlyWithAnAffordableStake()
    {
        Assert.True(SignIn());
        (KivoPlayerProfile guest, _) = Enter("guest");
        SetPoints(100, Player.ServerUID);
        Return(_career, "driver");
        // The stake is taken when the challenge is created, which leaves 50 of the 100 points.
        Assert.Equal(CreationStatus.Success, Create(MakeChallenge(guest, stake: 50)));
        Assert.Equal(CreationStatus.AlreadyExists, Create(MakeChallenge(guest, stake: 50)));
        // The other race prevents the answer AlreadyExists, so the stake decides: 51 is one point
        // more than the player has. A negative stake is refused too, as it would add points
        // instead of taking them.
        Assert.Equal(CreationStatus.Failure, Create(MakeChallenge(guest, stake: 51, FirstRace + 1)));
        Assert.Equal(CreationStatus.Failure, Create(MakeChallenge(guest, stake: -1, FirstRace + 1)));
        Assert.Equal(50, PointsOf(Player.ServerUID));
    }

    /// <summary>
    /// The guest always drives 210 seconds. With 200 the sender wins by ten seconds, and with 220
    /// the sender loses by ten. Both stakes are 50, so one player gains 50 and the other loses 50.
    /// </summary>
    [Theory]
    [InlineData(200f, 50, -50)]
    [InlineData(220f, -50, 50)]
    public async Task BetterChallengeTimeWinsBothStakes(float senderTime, int senderGain, int guestGain)
    {
        Assert.True(SignIn());
        await using OpenServer server = ConnectAsGuest();
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        SetPoints(100, Player.ServerUID, guest.ServerUID);
        Return(_career, "driver");
        Assert.Equal(CreationStatus.Success, Create(MakeChallenge(guest, stake: 50)));

        Return(career, "guest");
        Assert.True(FetchChallenges(career));
        AcceptTwice(career.Challenges[0]);
        Assert.Equal(50, PointsOf(guest.ServerUID));
        // Four minutes are longer than a run of 210 seconds. The run is therefore paid, unlike the
        // one that is reported again without a wait.
        Time.Now += _oneRace;
        Upload(career, Run(guest.ServerUID, FirstCup, FirstRace, 210f));
        // The guest has 50 points left after the stake, so the rest is the pay for the race
        // itself. The final sums use the same amount for the sender, who drives the same race.
        int race = PointsOf(guest.ServerUID) - 50;
        Assert.True(race > 0);
        // The same run is reported again immediately. It isn't paid again.
        Upload(career, Run(guest.ServerUID, FirstCup, FirstRace, 210f));
        Assert.True(UpdateChallenge(career, career.Challenges[0], ChallengeState.SenderTurn));

        Return(_career, "driver");
        Assert.True(FetchChallenges(_career));
        Time.Now += _oneRace;
        Upload(_career, Run(Player.ServerUID, FirstCup, FirstRace, senderTime));
        CheckOwnResult();

        // The guest was offline and gets the result later. The reward is only paid once.
        Return(career, "guest");
        // The guest's rank is the opposite of the sender's, while the gap of ten seconds is the
        // same for both.
        Assert.Equal((senderGain > 0 ? 2 : 1, 10f), Ending(Assert.Single(career.Rewards)));
        foreach (RewardList waiting in career.Rewards.ToArray())
        {
            // Each list is consumed twice. The result of the second call doesn't matter; the
            // balance below shows whether it was paid again.
            for (int i = 0; i < 2; i++)
                ConsumeRewards(career, waiting);
        }
        // If the sender wins, the balance is 100 - 50 + 100 = 150 plus the pay for the race, which
        // is a gain of 50. The loser ends with 50 plus the same pay.
        Assert.Equal(100 + race + senderGain, PointsOf(Player.ServerUID));
        Assert.Equal(100 + race + guestGain, PointsOf(guest.ServerUID));

        // The stake must be paid only once.
        void AcceptTwice(QuorChallengeProfile open)
        {
            // The first request is sent without waiting for its answer, so the second one follows
            // while the first may still be running. Both accept the same challenge, and the
            // balance of 50 afterwards shows that one stake was taken.
            Find<QuorChallengeService>().PerformUpdateChallenge(career, open, ChallengeState.ReceiverTurn, static (_, _) => { });
            Assert.True(UpdateChallenge(career, open, ChallengeState.ReceiverTurn));
        }

        void CheckOwnResult()
        {
            (bool success, RewardList? rewards) = FinishChallenge(_career.Challenges[0], senderTime);
            Assert.True(success);
            // The sender's winnings are credited when the challenge is finished, so the list
            // arrives as already consumed. The guest's list waits until the next sign-in instead.
            Assert.True(rewards!.AlreadyConsumed);
            Assert.Equal(senderGain > 0, rewards.HasSubstantialRewards());
            Assert.Equal((senderGain > 0 ? 1 : 2, 10f), Ending(rewards));
            Assert.Empty(_career.Challenges);
        }

        // A list of another type gives rank 0 and no gap, which doesn't match any expected result.
        static (int Rank, float Gap) Ending(RewardList list) =>
            list is RewardListChallenge ended ? (ended.Rank, ended.TimesDifferenceInSeconds) : default;
    }

    /// <summary>The guest can't accept an expired challenge, and the sender gets the stake back.</summary>
    [Fact]
    public async Task ExpiredChallengeReturnsTheStake()
    {
        Assert.True(SignIn());
        await using OpenServer server = ConnectAsGuest();
        (KivoPlayerProfile guest, QuorPlayerProfile career) = Enter("guest");
        SetPoints(100, Player.ServerUID);
        Return(_career, "driver");
        Assert.Equal(CreationStatus.Success, Create(MakeChallenge(guest, stake: 50)));
        Return(career, "guest");
        Assert.True(FetchChallenges(career));
        Assert.Equal(50, PointsOf(Player.ServerUID));
        // The guest fetched the challenge while it was open and still has that copy. The services
        // must therefore decide by their own clock that it has expired.
        Time.Now += TimeSpan.FromDays(2);
        Assert.False(UpdateChallenge(career, career.Challenges[0], ChallengeState.ReceiverTurn));
        Assert.Equal(100, PointsOf(Player.ServerUID));
    }

    /// <summary>The league reports a competition's result after the competition, and a season's result after the season.</summary>
    [Fact]
    public void LeagueResultsArriveAfterTheCompetitionAndSeason()
    {
        SignInWithAllStars();
        QuorEventService events = Find<QuorEventService>();
        Assert.True(GetResponse<bool>(heard => events.PerformGetAvailableLeagueEvents(_career, heard)));
        // It is Wednesday, so the midweek competition is open. Registering for it also activates the player's league.
        var midweek = (EventRanked)MapElementCatalog.Current!.FindMapElementEvent(SeriesIds.MapRankedContests + 1)!;
        Assert.False(EventHelpers.IsRegisteredToEvent(midweek));
        new SceneObject("League").AddComponent<LeagueManager>().RegisterEvent(midweek);
        // The registration runs over several frames, so the test waits for it before it reads the
        // league's profile.
        StepUntil(() => EventHelpers.IsRegisteredToEvent(midweek));
        Assert.True(_career.MapProfile.LeagueProfile.Active);
        int race = midweek.RacesUIDs[0];
        // The best time of the rules brings 100 points, which the league first reports as expected
        // points only.
        Upload(_career, Run(Player.ServerUID, midweek.UniqueID, race, BestSecondsOf(race)));
        Assert.Empty(AskRewards());
        // The competition would bring these points if it ended now. They aren't credited yet.
        var board = new EventBoardLeague(midweek.UniqueID, "", "TimeAttack", 600f, 0, 0f);
        Assert.True(
            GetResponse<bool>(heard =>
                RequestHelper.Instance.PerformGetEventBoard(board, new IBoardAsyncCallback((isRead, _, _, _) => heard(isRead), null, null))
            )
        );
        Assert.Equal(100.0, board.GetEventRankFieldLeagueCompetition(Player.ServerUID)!.DeltaPoints);
        Assert.Equal(0.0, _career.MapProfile.LeagueProfile.Points);
        Assert.Equal(100.0, _career.MapProfile.LeagueProfile.ExpectedPoints);

        // Two days later it is Friday, and the midweek competition is over. The expected points
        // become real ones, and the expectation returns to zero.
        Time.Now += TimeSpan.FromDays(2);
        AskRewards();
        Assert.Equal(100.0, _career.MapProfile.LeagueProfile.Points);
        Assert.Equal(0.0, _career.MapProfile.LeagueProfile.ExpectedPoints);
        // The rewards are requested again before anything is consumed. There must still be exactly
        // one list, not a second one for the same competition.
        var competition = Assert.IsType<RewardListEvent>(Assert.Single(AskRewards()));
        Assert.Equal(midweek.UniqueID, competition.Event);
        Assert.Equal(1, competition.Rank);
        Assert.Equal(100.0, competition.DeltaLeaguePoints);
        Assert.Equal(LeagueLevel.Starter, competition.LeagueLevel);
        // The player is the only one who has raced here, but the list names three winners. Each of
        // them needs a car, so that the game has one to show.
        Assert.Equal(3, competition.Winners.Count);
        Assert.Equal(Player.ServerUID, competition.Winners[0].Login);
        Assert.Equal(3, competition.Winners[0].VehicleProfile!.ModelDescUniqueID);
        Assert.All(competition.Winners, static winner => Assert.True(winner.VehicleProfile is { ModelDescUniqueID: > 0 }));

        // Four days after Friday it is Tuesday of the next week, so the season is over too. The
        // list of the competition wasn't consumed, so the season's list is taken from the end.
        Time.Now += TimeSpan.FromDays(4);
        AskRewards();
        var season = Assert.IsType<RewardListLeague>(AskRewards()[^1]);
        Assert.Equal(LeagueLevel.Starter, season.PreviousLeagueLevel);
        Assert.Equal(LeagueLevel.Rookie, season.LeagueLevel);
        Assert.Equal(100.0, season.Points);
        Assert.Equal(0.0, season.EarnedLegendPoints);
        Assert.True(season.RankInLeague > 0 && season.HasSubstantialRewards());
        int before = PointsOf(Player.ServerUID);
        Assert.True(GetResponse<bool>(heard => RequestHelper.Instance.PerformConsumeRewards(season, Player, (isDone, _) => heard(isDone))));
        // Only the season's list is consumed, so the balance grows by exactly its points.
        Assert.Equal(season.GetRewardsByType(Consumable.ResourcePoint)[0].Value, PointsOf(Player.ServerUID) - before);

        // A week without a race doesn't change the player's league.
        Time.Now += TimeSpan.FromDays(7);
        // The list of the first competition is the only one left. The week without a race brings
        // neither a new competition result nor a new season result.
        Assert.IsType<RewardListEvent>(Assert.Single(AskRewards()));
        Assert.Equal(LeagueLevel.Rookie, _career.MapProfile.LeagueProfile.LeagueLevel);

        List<RewardList> AskRewards()
        {
            Assert.True(GetResponse<bool>(heard => events.PerformGetAvailableLeagueEvents(_career, heard)));
            return FetchRewards();
        }
    }

    /// <summary>The player has raced with a later version, whose league has more races, and returned to this one.</summary>
    [Fact]
    public void LeagueContinuesWithTimesOfUnknownRaces()
    {
        SignInWithAllStars();
        Assert.True(ActivateLeague());
        const int midweek = SeriesIds.MapRankedContests + 1;
        // The map has no race 999, so the run is stored directly instead of being uploaded. It
        // belongs to the current week, which must be read before the clock moves on.
        var run = new Run(midweek, CareerCalendar.WeekOf(Time.Now), 999, Player.ServerUID, 100.0, [], "", 0);
        Service.RunTransaction(
            (database, _) =>
            {
                Runs.Store(database, run);
                return (true, true);
            }
        );
        // A week later the competition has to be evaluated, including the time of the unknown
        // race. The request must still succeed.
        Time.Now += TimeSpan.FromDays(7);
        Assert.True(FetchEvents());
    }

    /// <summary>Each event pays only once, even if the clock jumps forwards and back. The next week's events pay as usual.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(700)]
    public void EventsPayOnceIfTheClockGoesBackAndForth(int days)
    {
        SignInWithAllStars();
        Ask();
        int contest = SeriesIds.MapContests + 2;
        var midweek = (EventRanked)MapElementCatalog.Current!.FindMapElementEvent(SeriesIds.MapRankedContests + 1)!;
        Assert.True(ActivateLeague());
        DailyEventSolo today = MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>().First();
        Assert.True(StartEvent(today));
        DriveBoth();
        Time.Now += TimeSpan.FromMinutes(12);
        Assert.True(Win());

        DateTimeOffset before = Time.Now;
        Time.Now += TimeSpan.FromDays(days);
        List<RewardList> lists = Ask();
        // The three lists are for the contest, the ranked competition and the season. The daily
        // event was paid immediately when it was won.
        Assert.Equal(3, lists.Count);
        for (int i = 0; i < 2; i++)
        {
            // Each round returns to the moment after the win and then goes forward by a week. The
            // daily event can't be won again, and the ids of the lists stay the same, so nothing
            // was evaluated twice.
            Time.Now = before;
            Ask();
            Assert.False(Win());
            Time.Now += TimeSpan.FromDays(7);
            Assert.Equal(lists.Select(static list => list.UniqueId), Ask().Select(static list => list.UniqueId));
        }

        // The next week's events pay as usual.
        contest++;
        DriveBoth();
        Time.Now += TimeSpan.FromDays(7);
        // Nothing has been consumed, so the three lists of the first week are still there. The
        // second week adds three more.
        Assert.Equal(6, Ask().Count);

        // Reads the contest when it is called, so the second call enters the contest of the next
        // week. The ranked competition has the same id every week.
        void DriveBoth()
        {
            Event[] enteredEvents = [MapElementCatalog.Current!.FindMapElementEvent(contest)!, midweek];
            foreach (Event entered in enteredEvents)
            {
                int race = entered.RacesUIDs[0];
                Assert.Equal(
                    QuorGhostUploadResult.Success,
                    Upload(_career, Run(Player.ServerUID, entered.UniqueID, race, BestSecondsOf(race)))
                );
            }
        }

        bool Win() => CompleteEvent(today).Success;

        List<RewardList> Ask()
        {
            Assert.True(FetchEvents());
            return FetchRewards();
        }
    }

    /// <summary>A run counts for the contest that was open when the run began.</summary>
    /// <param name="hours">When the run ends, in hours since the beginning of Monday.</param>
    [Theory]
    [InlineData(SeriesIds.MapContests + 2, 0.01, true)]
    [InlineData(SeriesIds.MapContests + 2, 0.2, false)]
    [InlineData(SeriesIds.MapContests + 3, 0.01, false)]
    [InlineData(SeriesIds.MapContests + 3, 0.2, true)]
    [InlineData(SeriesIds.MapRankedContests + 2, 0.01, true)]
    [InlineData(SeriesIds.MapRankedContests, 0.01, false)]
    [InlineData(SeriesIds.MapRankedContests, 0.2, true)]
    [InlineData(SeriesIds.MapRankedContests, 48.01, true)]
    [InlineData(SeriesIds.MapRankedContests, 48.2, false)]
    public void RunCountsForTheContestOpenAtItsStart(int contest, double hours, bool counts)
    {
        SignInWithAllStars();
        // The runs take 150 seconds. 0.01 hours are 36 seconds, so such a run began before
        // midnight and belongs to the previous contest. 0.2 hours are 12 minutes, so that run
        // began on the new day. The same applies around Wednesday, 48 hours after the beginning of
        // Monday.
        Time.Now = new DateTimeOffset(2026, 7, 6, 0, 0, 0, TimeSpan.Zero).AddHours(hours);
        int race = MapElementCatalog.Current!.FindMapElementEvent(contest)!.RacesUIDs[0];
        Assert.Equal(
            counts ? QuorGhostUploadResult.Success : QuorGhostUploadResult.EventTerminated,
            Upload(_career, Run(Player.ServerUID, contest, race, 150f))
        );
    }

    /// <summary>The player opens the league while the clock is a week ahead. The season must go on after the clock is corrected.</summary>
    /// <param name="legend">Legend points after the season. Only the highest league brings them.</param>
    [Theory]
    [InlineData(LeagueLevel.Amateur, LeagueLevel.Main, 0.0)]
    [InlineData(LeagueLevel.Legend, LeagueLevel.Legend, 200.0)]
    public void LeagueSeasonContinuesAfterTheClockIsCorrected(LeagueLevel level, LeagueLevel next, double legend)
    {
        SignInWithAllStars();
        QuorEventService events = Find<QuorEventService>();
        Assert.True(ActivateLeague());
        Service.RunTransaction(
            (database, _) =>
            {
                // The level is set directly in the database, since reaching it by racing would
                // take many seasons.
                JsonObject career = Careers.Read(database, Player.ServerUID);
                career["league"]!["level"] = (int)level;
                return (true, Careers.Write(database, Player.ServerUID, career));
            }
        );
        // A run that is 32 percent slower than the best time is too slow to keep the level.
        Drive(contest: 1, pace: 1.32f);
        DateTimeOffset midweek = Time.Now;
        Time.Now += TimeSpan.FromDays(7);
        // With the clock a week ahead, the season seems to be over. The slow run costs one level,
        // and in the highest league it also brings 20 legend points.
        Assert.Equal((level - 1, level == LeagueLevel.Legend ? 20.0 : 0.0), Look());
        Time.Now = midweek;
        // After the correction the season is still running, so the lost level and the legend
        // points must be taken back.
        Assert.Equal((level, 0.0), Look());
        // The better run replaces the slow one in the same competition. Two days later the run in
        // the next competition follows, also at the best time.
        Drive(contest: 1, pace: 1f);
        Time.Now += TimeSpan.FromDays(2);
        Drive(contest: 2, pace: 1f);
        Time.Now += TimeSpan.FromDays(5);
        // The second look must give the same result, so the season is evaluated once. Amateur
        // rises to Main. The highest league can't rise further, but its two competitions bring 200
        // legend points.
        for (int i = 0; i < 2; i++)
            Assert.Equal((next, legend), Look());

        (LeagueLevel, double) Look()
        {
            Assert.True(GetResponse<bool>(heard => events.PerformGetAvailableLeagueEvents(_career, heard)));
            return (_career.MapProfile.LeagueProfile.LeagueLevel, _career.MapProfile.LeagueProfile.LegendPoints);
        }

        void Drive(int contest, float pace)
        {
            int id = SeriesIds.MapRankedContests + contest;
            int race = MapElementCatalog.Current!.FindMapElementEvent(id)!.RacesUIDs[0];
            Assert.Equal(QuorGhostUploadResult.Success, Upload(_career, Run(Player.ServerUID, id, race, pace * BestSecondsOf(race))));
        }
    }

    /// <summary>No request from the developers' tool stops the game.</summary>
    [Fact]
    public void RequestsOfTheDebugNetworkToolDoNotStopTheGame()
    {
        List<string> lines = [];
        Log.LineHandler listener = (message, _, _) => lines.Add(message);
        Log.Written += listener;
        new SceneObject("Boards").AddComponent<LeaderBoardManager>();
        Assert.True(SignIn());
        var tool = new SceneObject("Tool").AddComponent<DebugNetwork>();
        tool.CancelRequest();
        StepUntil(() => lines.Contains("State : False"));
        tool.PoolRequest();
        tool.CustomRequest();
        // The requests so far must be finished first, so that their answers don't mix with those
        // of the next ones.
        StepUntil(static () => Find<QuorServerService>().PendingRequests.Count == 0);
        tool.ForceFinishLeagues();
        tool.GetEventBoard(FirstCup);
        tool.GetRankingBoard();
        StepUntil(() => lines.Exists(static line => line.StartsWith($"[DebugNetwork] {FirstCup}")));
        // The requests are counted immediately before and after the call, with no frame in
        // between. None of them can finish in that time, so the difference is the number that
        // TimeStampTest has added.
        int requests = Find<QuorServerService>().PendingRequests.Count;
        tool.TimeStampTest();
        Assert.Equal(105, Find<QuorServerService>().PendingRequests.Count - requests);
        StepUntil(static () => Find<QuorServerService>().PendingRequests.Count == 0);
        Assert.NotNull(CareerConnection.Signed);

        // The answers to a purchase are passed to the tool directly, so no real purchase is
        // needed. The last line of the log must show the wallet and an empty list of rewards.
        tool.OnPurchaseResponse(
            true,
            new Purchase.ConsumablesDictionary(new Dictionary<Consumable, float> { [Consumable.KivoTicket] = 5f }),
            []
        );
        Assert.Contains("Purchase Success : \nWallets : \nKivoTicket : 5\nRewards : \n", lines[^1]);
        // A failed cancellation comes without data. The tool must log an error for the null and
        // not throw.
        tool.OnCancelPurchaseResponse(false, null);
        ExpectError("Cancel Purchase Fail");
        Log.Written -= listener;
    }
}
