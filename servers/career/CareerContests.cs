using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Lists the open events of the map and the boards of their races, and rewards runs.</summary>
internal sealed class CareerContests(
    CareerRules rules,
    DailyEvents daily,
    CareerLeagues leagues,
    ContestBoards contestBoards,
    RunRewards runRewards
)
{
    private const uint IsOver = 10023;

    // Limits for the rows of a board, the characters of a reported run, and the events in a request.
    private const int MaxRows = 50;
    private const int MaxRunLength = 16 * 1024;
    private const int MaxEvents = 64;

    // The key in a career's data under which earlier versions stored the first week whose contests hadn't been paid.
    private const string FirstUnpaidWeek = "contests";

    /// <summary>Runs that are reported later than this don't count for contests.</summary>
    private static readonly TimeSpan _maxReportDelay = TimeSpan.FromDays(28);

    public void AddTo(CareerService career)
    {
        const string events = QuorServer.EndPoints.EventEndPoint;
        const string ranking = QuorServer.EndPoints.RankingEndPoint;
        career.On(events, QuorServer.Actions.GetAvailableEventsAction, request => new JsonObject
        {
            [Keys.AvailableEvents.Value] = new JsonObject
            {
                [Keys.PvE.Value] = WriteZones(request),
                [Keys.PvP.Value] = WriteDistricts(request),
                [Keys.Leagues.Value] = leagues.WriteLeague(request, request.Player.Account),
            },
            [Keys.DailyEvents.Value] = daily.Show(request),
            [Keys.Coefficient.Value] = runRewards.WriteStarShares(),
        });
        career.On(events, QuorServer.Actions.GetAvailablePVEEventsAction, request => Open(Keys.PvE, WriteZones(request)));
        career.On(events, QuorServer.Actions.GetAvailablePVPEventsAction, request => Open(Keys.PvP, WriteDistricts(request)));
        career.On(events, QuorServer.Actions.GetAvailableLeagueEventsAction, request =>
            Open(Keys.Leagues, leagues.WriteLeague(request, request.Player.Account))
        );
        career.On(events, QuorServer.Actions.GetEventPlayerVehicle, FindCar);
        career.On(ranking, QuorServer.Actions.GetLeaderBoardAction, request => WriteBoard(request, friends: null));
        career.On(ranking, QuorServer.Actions.GetFriendsEventBoardAction, request =>
            WriteBoard(request, CareerProfiles.FindMembers(request, request.Array(Keys.Friends)))
        );
        career.On(ranking, QuorServer.Actions.GetRankingBoardAction, WriteRanks);
        career.On(ranking, QuorServer.Actions.GetInstantRewards, RewardRun);

        static JsonObject Open(Server.Parameter key, JsonNode openEvents) =>
            new() { [Keys.AvailableEvents.Value] = new JsonObject { [key.Value] = openEvents } };
    }

    public static string NameOf(PlayerChange player) => PlayerNameFilter.Clean(JsonValues.Text(player.Data[Series.Player.Nickname.Value]));

    public static string FlagOf(PlayerChange player) => JsonValues.Text(player.Data[Series.Player.FlagCountryCode.Value]);

    public static JsonObject WriteContest(CareerContest contest, int week, bool isRegistered)
    {
        DateTimeOffset begin = CareerCalendar.BeginOfWeek(week).AddDays(contest.Day);
        return new JsonObject
        {
            [Keys.Event.Value] = contest.Id,
            [Keys.StartDate.Value] = CareerEvent.Write(begin),
            [Keys.EndDate.Value] = CareerEvent.Write(begin.AddDays(contest.Days)),
            [Keys.Registered.Value] = isRegistered,
            [Keys.Instance.Value] = $"{week}",
        };
    }

    /// <summary>Adds a run to the boards. Returns the player's best run, or null if the run was refused or the event has no board.</summary>
    public Run? AddRun(CareerEvent request, JsonObject report, out uint refusal)
    {
        int id = JsonValues.Int(report[Keys.Event.Value]);
        int race = JsonValues.Int(report[Keys.Race.Value]);
        bool isTime = double.TryParse(
            JsonValues.Text(report[Keys.Time.Value]),
            System.Globalization.CultureInfo.InvariantCulture,
            out double seconds
        );
        refusal = IsOver;
        if (rules.FindRace(id, race) is not { } driven)
            return null;
        refusal = 400;
        bool isPossible = seconds >= driven.MinSeconds && seconds < 86_400.0;
        if (!isTime || !isPossible || report.ToJsonString().Length > MaxRunLength)
            return null;
        refusal = 0;
        // A run that began before the event's end counts, even if it finished afterwards.
        DateTimeOffset when = FindDriven(request, report).AddSeconds(-seconds);
        if (FindBoardWeek(when, id) is not { } week)
            return null;
        refusal = IsOver;
        bool isTooLate = week > 0 && request.Time - when > _maxReportDelay;
        if (!IsOpen(when, id, week) || isTooLate)
            return null;
        refusal = 0;
        string account = request.Player.Account;
        Run? best = Runs.Find(request.Database, id, week, race, account);
        var run = new Run(
            id,
            week,
            race,
            account,
            seconds,
            new JsonObject
            {
                [Keys.VehicleID.Value] = JsonValues.Int(report[Keys.Vehicle.Value]),
                [Keys.VehicleIP.Value] = JsonValues.Text(report[Keys.VehicleIP.Value]),
                [Keys.VehicleProfile.Value] = (report[Keys.VehicleProfile.Value] as JsonObject)?.DeepClone(),
            },
            best?.Ghost ?? "",
            best?.GhostVersion ?? 0
        );
        if (best is not null && best.Seconds <= seconds)
            return best;
        if (best is { Ghost.Length: > 0 })
            run = run with { RecordedSeconds = best.RecordedSeconds };
        Runs.Store(request.Database, run);
        if (leagues.IsRanked(id))
            leagues.CountRun(request, week);
        return run;
    }

    /// <summary>
    /// Returns the week of an event's current board. Returns 0 for the permanent board of a championship, and null if the event has no board.
    /// </summary>
    public int? FindBoardWeek(CareerEvent request, int id) => FindBoardWeek(request.Time, id);

    private int? FindBoardWeek(DateTimeOffset time, int id) =>
        rules.Contests.Exists(contest => contest.Id == id) || leagues.IsRanked(id) ? CareerCalendar.WeekOf(time)
        : rules.Zones.Exists(zone => zone.Championships.ContainsKey(id)) ? 0
        : null;

    /// <summary>Returns when the run was driven. Runs that are reported immediately have no date.</summary>
    private static DateTimeOffset FindDriven(CareerEvent request, JsonObject run) =>
        JsonValues.Long(run[Keys.Date.Value]) is > 0 and var date && date < request.Time.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(date)
            : request.Time;

    /// <summary>
    /// Returns whether an event is open at this time. Players can change districts during a week, so they may drive the contests of all districts.
    /// </summary>
    private bool IsOpen(DateTimeOffset time, int id, int week)
    {
        if (rules.Contests.Exists(each => each.Id == id))
            return rules.Districts.Exists(district => district.Contests.Count > 0 && FindContest(district, week) == id);
        if (rules.League.Contests.Find(each => each.Id == id) is not { } contest)
            return true;
        DateTimeOffset begin = CareerCalendar.BeginOfWeek(week).AddDays(contest.Day);
        return time >= begin && time < begin.AddDays(contest.Days);
    }

    private static int FindContest(CareerDistrict district, int week) => district.Contests[week % district.Contests.Count];

    private JsonArray WriteZones(CareerEvent request)
    {
        int stars = CareerProfiles.CountStars(request.Career);
        return
        [
            .. rules
                .Zones.Where(zone => zone.Stars <= stars)
                .Select(static zone => (JsonNode)new JsonObject { [Keys.UID.Value] = zone.Id, [Keys.ZoneId.Value] = zone.ZoneId }),
        ];
    }

    /// <summary>
    /// Lists the districts for the player's number of stars, each with this week's contest. Also stores the player's rewards for earlier contests.
    /// </summary>
    private JsonArray WriteDistricts(CareerEvent request)
    {
        int stars = CareerProfiles.CountStars(request.Career);
        int week = CareerCalendar.WeekOf(request.Time);
        EndContests(request, week);
        IEnumerable<CareerDistrict> districts = rules.Districts.Where(district =>
            stars >= district.MinStars && stars <= district.MaxStars && district.Contests.Count > 0
        );
        return [.. districts.Select(district => WriteDistrict(district, week))];
    }

    private JsonNode WriteDistrict(CareerDistrict district, int week)
    {
        int id = FindContest(district, week);
        CareerContest contest = rules.Contests.Find(each => each.Id == id)!;
        return new JsonObject
        {
            [Keys.UID.Value] = district.Id,
            [Keys.Events.Value] = new JsonArray(WriteContest(contest, week, isRegistered: true)),
        };
    }

    /// <summary>Stores the player's rewards for the contests of past weeks.</summary>
    private void EndContests(CareerEvent request, int week)
    {
        // Earlier versions stored the first unpaid week instead of a list of ended weeks. In newer careers, this is 0.
        int first = JsonValues.Int(request.Career[FirstUnpaidWeek]);
        foreach (CareerContest contest in rules.Contests)
        {
            foreach (int driven in Runs.ListWeeks(request.Database, contest.Id, request.Player.Account))
            {
                if (driven < first || driven >= week || !EndedWeeks.TryEnd(request.Career, $"{contest.Id}", driven))
                    continue;
                int rank = contestBoards.Rank(request, contest.Id, driven).IndexOf(request.Player.Account) + 1;
                WaitingRewards.Add(
                    request.Career,
                    contest.Rewards.Find(each => rank <= each.LastRank)!.Reward,
                    WaitingRewards.Final,
                    new JsonObject { [Keys.Event.Value] = contest.Id, [Keys.Rank.Value] = rank }
                );
            }
        }
    }

    /// <param name="friends">Limits the board to them and the player; null for all players.</param>
    private JsonObject WriteBoard(CareerEvent request, Dictionary<string, (string Network, string Id)>? friends)
    {
        int id = request.Int(Keys.Event);
        if (FindBoardWeek(request, id) is not { } week)
            return request.Refuse(404);
        var boards = new JsonArray();
        List<ContestRow> allRows = contestBoards.List(request, id, week, withDrivers: friends is null);
        foreach (IGrouping<int, ContestRow> race in allRows.GroupBy(static row => row.Race))
        {
            List<ContestRow> rows = race.Where(IsListed).ToList();
            // Show the best players, and the player's own row in any case.
            int own = rows.FindIndex(row => row.Account == request.Player.Account);
            IEnumerable<ContestRow> shown = own < MaxRows ? rows.Take(MaxRows) : [.. rows.Take(MaxRows - 1), rows[own]];
            boards.Add(
                (JsonNode)new JsonObject { [Keys.Race.Value] = race.Key, [Keys.LeaderBoard.Value] = new JsonArray([.. shown.Select(Show)]) }
            );
        }
        var board = new JsonObject
        {
            [Keys.LeaderBoards.Value] = boards,
            [Keys.HasLimitDate.Value] = true,
            [Keys.ExpirationDate.Value] = CareerEvent.Write(week == 0 ? request.Time.AddDays(1) : CareerCalendar.BeginOfWeek(week + 1)),
        };
        if (leagues.IsRanked(id))
            board[Keys.EventBoard.Value] = new JsonObject { [Keys.LeaderBoard.Value] = WritePoints(request, id, week) };
        return board;

        bool IsListed(ContestRow row) => friends is null || row.Account == request.Player.Account || friends.ContainsKey(row.Account);

        JsonNode Show(ContestRow row)
        {
            JsonObject shown = row.Write();
            if (friends?.TryGetValue(row.Account, out (string Network, string Id) friend) == true)
            {
                shown[Keys.SocialApi.Value] = friend.Network;
                shown[Keys.SocialId.Value] = friend.Id;
            }
            return shown;
        }
    }

    private JsonArray WritePoints(CareerEvent request, int id, int week)
    {
        List<ContestRow> rows = contestBoards.List(request, id, week, withDrivers: true);
        return
        [
            .. ContestBoards
                .Count(rows)
                .Take(MaxRows)
                .Select(each =>
                {
                    JsonObject row = rows.Find(row => row.Account == each.Account)!.Write();
                    row[Keys.Value.Value] = each.Points;
                    row[Keys.Points.Value] = Math.Round(leagues.PointsOf(rows, each.Account));
                    return (JsonNode)row;
                }),
        ];
    }

    /// <summary>Returns the car of a player's best run.</summary>
    private JsonObject FindCar(CareerEvent request)
    {
        int id = request.Int(Keys.Event);
        if (FindBoardWeek(request, id) is not { } week)
            return [];
        Run? run = Runs.Find(request.Database, id, week, request.Int(Keys.Race), request.Text(Keys.LogAuthLogin));
        return run?.Info[Keys.VehicleProfile.Value]?.DeepClone() as JsonObject ?? [];
    }

    private JsonObject WriteRanks(CareerEvent request)
    {
        var ranks = new JsonArray();
        foreach (JsonObject entry in (request.Array(Keys.Events) ?? []).OfType<JsonObject>().Take(MaxEvents))
        {
            int id = JsonValues.Int(entry[Keys.Event.Value]);
            if (FindBoardWeek(request, id) is { } week)
                ranks.Add((JsonNode)WriteRank(request, id, week));
        }
        return new JsonObject { [Keys.RankingBoard.Value] = ranks };
    }

    private JsonObject WriteRank(CareerEvent request, int id, int week)
    {
        int place = contestBoards.Rank(request, id, week).IndexOf(request.Player.Account);
        DateTimeOffset end = week == 0 ? request.Time.AddDays(1) : CareerCalendar.BeginOfWeek(week + 1);
        return new JsonObject
        {
            [Keys.Event.Value] = id,
            [Keys.CacheID.Value] = "",
            [Keys.Rank.Value] = place >= 0 ? place + 1 : -1,
            [Keys.ExpirationDate.Value] = CareerEvent.Write(end),
        };
    }

    /// <summary>Gives the reward for a run. Each run is rewarded only once.</summary>
    private JsonObject RewardRun(CareerEvent request)
    {
        if (
            request.Object(Keys.GhostInfo) is not { } run
            || rules.FindRace(JsonValues.Int(run[Keys.Event.Value]), JsonValues.Int(run[Keys.Race.Value])) is not { } race
        )
            return request.Refuse();
        return new JsonObject
        {
            [Keys.Rewards.Value] = PaidRuns.TryAdd(request, JsonValues.Long(run[Keys.Date.Value]), race.MinSeconds)
                ? runRewards.Pay(request, run, race)
                : [],
        };
    }
}
