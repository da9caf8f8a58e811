/*
 * Runs the weekly league: it turns best runs into points, keeps a board of scores per week and
 * league, and moves players between levels when a week is over. Nothing runs on a timer. Seasons
 * end when players ask for their own standing, where WriteLeague calls EndSeasons, which stores
 * contest results and then judges each past week that was driven. The state lives in the career
 * under StateKey, while scores live in the database and are recomputed from the stored runs.
 * CountRun and MoveTo keep the boards in step with runs and level changes, and List merges them
 * with the AI drivers for ranks and leaderboards.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>
/// The leagues of the map. A season lasts a week. At its end, players rise or fall by their points. Players without points stay in their league.
/// </summary>
internal sealed class CareerLeagues(CareerRules rules, CareerPilots pilots, ContestBoards boards)
{
    // A run in the best drivers' time gets MaxPoints. A run that takes MaxPaceFactor times as long gets none.
    private const double MaxPoints = 100.0;
    private const double MaxPaceFactor = 1.4;

    /// <summary>Positions on the podium.</summary>
    private const int Winners = 3;

    // Keys of the league's data in a career.
    private const string StateKey = "league";
    /// <summary>
    /// The week of the season in progress. It is set on activation and moves to the current week
    /// whenever the player's seasons are ended.
    /// </summary>
    private const string Week = "week";
    /// <summary>
    /// Index into the levels of the league rules, where 0 is the lowest league.
    /// </summary>
    private const string Level = "level";
    /// <summary>
    /// Sum of the points from seasons that were ended in the highest league.
    /// </summary>
    private const string Legend = "legend";
    /// <summary>
    /// Highest points of an ended season. The running season isn't included, so WriteLeague
    /// compares both.
    /// </summary>
    private const string Best = "best";
    /// <summary>
    /// Points of the season that ended last, which may be 0.
    /// </summary>
    private const string Previous = "previous";
    /// <summary>
    /// Number of runs counted in league contests, over all seasons.
    /// </summary>
    private const string Games = "games";
    private const string Ended = "ended";

    /// <summary>
    /// The key for the seasons that have ended without a promotion. Each entry contains the week, the levels lost and the legend points won.
    /// </summary>
    private const string UnpromotedSeasonsKey = "judged";

    /// <summary>Maximum number of stored seasons without a promotion. They are needed only if the clock is set back.</summary>
    private const int MaxUnpromotedSeasons = 10;

    private readonly CareerLeagueRules _league = rules.League;

    public void AddTo(CareerService career)
    {
        career.On(QuorServer.EndPoints.LeagueEndPoint, QuorServer.Actions.ActivateLeagueProfile, request =>
        {
            // Stars are checked on each activation, even if the player is already in the league.
            if (CareerProfiles.CountStars(request.Career) < _league.Stars)
                return request.Refuse(403);
            // A repeated activation keeps the existing state, as a new one would reset level and
            // legend points. Starting at the current week also keeps earlier weeks from being
            // judged as seasons.
            if (Find(request.Career) is null)
                request.Career[StateKey] = new JsonObject { [Week] = CareerCalendar.WeekOf(request.Time), [Level] = 0 };
            return [];
        });
        // All players in the league may enter its contests.
        career.On(QuorServer.EndPoints.SwitchLeagueRegistrationEndPoint, "", request =>
            Find(request.Career) is null || !_league.Contests.Exists(contest => contest.Id == request.Int(Keys.Event))
                ? request.Refuse(403)
                : new JsonObject
                {
                    [Keys.AvailableEvents.Value] = new JsonObject { [Keys.Leagues.Value] = WriteLeague(request, request.Player.Account) },
                }
        );
        career.On(QuorServer.EndPoints.RankingEndPoint, QuorServer.Actions.GetLeagueTopRanked, request =>
            WriteBoard(request, CareerCalendar.WeekOf(request.Time))
        );
        // The history is the board of the week before the current one. Reading it ends no seasons.
        career.On(QuorServer.EndPoints.RankingEndPoint, QuorServer.Actions.GetLeaderBoardSeasonHistory, request =>
            WriteBoard(request, CareerCalendar.WeekOf(request.Time) - 1)
        );
    }

    public bool IsRanked(int contest) => _league.Contests.Exists(each => each.Id == contest);

    /// <summary>Returns a player's standing in the league. If players request their own standing, their past seasons end first.</summary>
    public JsonObject WriteLeague(CareerEvent request, string account)
    {
        // CareerOf returns the same object for the whole request, so the changes made by
        // EndSeasons below are visible in this variable.
        JsonObject career = request.CareerOf(account);
        int week = CareerCalendar.WeekOf(request.Time);
        // The seasons of other players stay open until they ask themselves, so their standing may
        // still show an old league.
        if (account == request.Player.Account)
            EndSeasons(request, week);
        JsonObject? state = Find(career);
        // Points from contests that are still running are listed separately.
        double points = state is null
            ? 0.0
            : CountPoints(request.Database, account, week, _league.Contests.FindAll(contest => request.Time >= EndOf(contest, week)));
        // The rest of the week's total, from contests that haven't finished. With 80 points from
        // finished contests and 130 in total, Points is 80 and DeltaModifier is 50.
        double expected = state is null ? 0.0 : CountPoints(request.Database, account, week) - points;
        List<Row> rows = List(request, week, NameOf(state));
        // Rank starts at 1 and is -1 if the player has no row in the list. The count includes the
        // AI drivers.
        return new JsonObject
        {
            [Keys.League.Value] = NameOf(state),
            [Keys.Active.Value] = state is not null,
            [Keys.TotalGamePlayed.Value] = JsonValues.Int(state?[Games]),
            [Keys.Points.Value] = points,
            [Keys.DeltaModifier.Value] = expected,
            [Keys.MaximumPoints.Value] = Math.Max(points, Number(state?[Best])),
            [Keys.SkillVariance.Value] = 0,
            [Keys.SkillPoints.Value] = 0,
            [Keys.LegendPoints.Value] = Number(state?[Legend]),
            [Keys.PreviousSeasonPoints.Value] = Number(state?[Previous]),
            [Keys.Rank.Value] = rows.FindIndex(row => row.Account == account) is var place and >= 0 ? place + 1 : -1,
            [Keys.Count.Value] = rows.Count,
            [Keys.StartDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfWeek(week)),
            [Keys.EndDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfWeek(week + 1)),
            [Keys.Events.Value] = new JsonArray([
                .. _league.Contests.Select(contest =>
                    (JsonNode)CareerContests.WriteContest(contest, week, isRegistered: state is not null)
                ),
            ]),
        };
    }

    /// <summary>Counts a run in a contest of the league. Past seasons don't end here, because the game may still report more runs.</summary>
    public void CountRun(CareerEvent request, int week)
    {
        // Runs of players who haven't activated the league are ignored here. Their times can still
        // be stored as runs.
        if (Find(request.Career) is not { } state)
            return;
        state[Games] = JsonValues.Int(state[Games]) + 1;
        // Weeks before the open season were judged in a league that may differ from the present
        // one, so they aren't posted again. If the stored week lies in the future, the current
        // week is the limit instead.
        if (week >= Math.Min(JsonValues.Int(state[Week]), CareerCalendar.WeekOf(request.Time)))
            Post(request, NameOf(state), week);
    }

    /// <summary>
    /// Recomputes the week's total from the stored runs instead of adding to the old score, so
    /// posting twice does no harm. A new run counts only if it was stored before this call. The
    /// cast loses nothing because the total is already rounded.
    /// </summary>
    private void Post(CareerEvent request, string league, int week) =>
        Boards.Post(
            request.Database,
            request.Player.Account,
            [(BoardOf(week, league), (long)CountPoints(request.Database, request.Player.Account, week))]
        );

    /// <summary>Returns the points for a player's best runs of the week.</summary>
    private double CountPoints(BackendDatabase database, string account, int week) =>
        CountPoints(database, account, week, _league.Contests);

    /// <summary>
    /// Rounds the sum, not the single contests: 50.4 and 30.3 points give 81, not 80.
    /// </summary>
    private double CountPoints(BackendDatabase database, string account, int week, List<CareerContest> contests) =>
        Math.Round(contests.Sum(contest => CountPoints(database, account, week, contest)));

    /// <summary>
    /// Only the best race of a contest counts. Races worth 40 and 75 points bring 75, and a race
    /// without a run brings 0. The contest must have at least one race, or Max throws.
    /// </summary>
    private double CountPoints(BackendDatabase database, string account, int week, CareerContest contest) =>
        contest.Races.Max(race =>
            Runs.Find(database, contest.Id, week, race, account) is { } run ? PointsOf(run.Seconds, rules.Races[race]) : 0.0
        );

    /// <summary>
    /// Falls in a straight line from the best time to the pace limit. With a best time of 100
    /// seconds, 120 seconds give (1.4 - 1.2) / 0.4 = 0.5, so 50 points. Times under 100 seconds
    /// still give 100, and times from 140 seconds on give 0.
    /// </summary>
    private static double PointsOf(double seconds, CareerRace race) =>
        MaxPoints * Math.Clamp((MaxPaceFactor - seconds / race.BestSeconds) / (MaxPaceFactor - 1.0), 0.0, 1.0);

    /// <summary>Ends all seasons since the player's last visit, one after the other.</summary>
    private void EndSeasons(CareerEvent request, int week)
    {
        if (Find(request.Career) is not { } state)
            return;
        // Must come before any season ends, because a week still marked as ended would be turned
        // away by TryEnd.
        Reopen(request, state, week);
        // A season in the future was started while the clock was wrong.
        int season = Math.Min(JsonValues.Int(state[Week]), week);
        state[Week] = week;
        // Contest results come before the season's end: they name the league in which the player
        // drove, and EndSeason may change it and also removes the old list of ended contests.
        EndCompetitions(request, state, season);
        if (season == week)
            return;
        EndSeason(request, state, season);
        // Weeks without a run are skipped. With a stored week of 10, a current week of 13 and runs
        // in 12 and 13, seasons 10 and 12 end, in that order, since each starts in the league
        // where the last one left the player.
        foreach (int driven in ListWeeks(request, season + 1).TakeWhile(each => each <= week))
        {
            EndCompetitions(request, state, driven);
            // The current week is still running, so only its finished contests are settled.
            if (driven < week)
                EndSeason(request, state, driven);
        }
    }

    /// <summary>Reopens seasons that ended too early because the clock was ahead. Promotions stay, because their rewards were paid.</summary>
    private void Reopen(CareerEvent request, JsonObject state, int week)
    {
        // Picks the entries for the current week or later. If the clock went back from week 14 to
        // 12, entries for 12 and 13 are reopened and one for 11 stays. They are copied to an array
        // because the loop below removes them from the list.
        if (
            state[UnpromotedSeasonsKey] is not JsonArray judged
            || judged.OfType<JsonArray>().Where(each => JsonValues.Int(each[0]) >= week).ToArray() is not { Length: > 0 } open
        )
            return;
        foreach (JsonArray season in open)
        {
            judged.Remove(season);
            // Only the season is reopened. The contests of that week are marked under their own
            // ids and stay ended, so their rewards aren't given twice.
            EndedWeeks.Reopen(request.Career, StateKey, JsonValues.Int(season[0]));
        }
        // Takes back the legend points, which will be earned again when the season really ends.
        state[Legend] = Number(state[Legend]) - open.Sum(static season => Number(season[2]));
        // Gives back the lost levels. The limit is needed because a promotion after the loss is
        // kept, and both together could exceed the highest league.
        MoveTo(
            request,
            state,
            Math.Min(JsonValues.Int(state[Level]) + open.Sum(static season => JsonValues.Int(season[1])), _league.Levels.Count - 1),
            week
        );
    }

    /// <summary>Returns the weeks in which the player has driven, the earliest first.</summary>
    /// <param name="first">Earlier weeks are left out.</param>
    private int[] ListWeeks(CareerEvent request, int first) =>
        _league
            .Contests.SelectMany(contest => Runs.ListWeeks(request.Database, contest.Id, request.Player.Account))
            .Where(week => week >= first)
            .Distinct()
            .Order()
            .ToArray();

    /// <param name="first">The first week whose points count in the new league.</param>
    private void MoveTo(CareerEvent request, JsonObject state, int level, int first)
    {
        // Read before the level changes, because the old board can't be found from the state
        // afterwards.
        string former = NameOf(state);
        if (JsonValues.Int(state[Level]) == level)
            return;
        state[Level] = level;
        // Moves the scores of all driven weeks from the first one on. Without clearing the former
        // board, the player would appear in two leagues, and twice in the list of all leagues.
        foreach (int week in ListWeeks(request, first))
        {
            Boards.Post(request.Database, request.Player.Account, [(BoardOf(week, former), null)]);
            Post(request, NameOf(state), week);
        }
    }

    /// <summary>Ends a season for the player. A promotion brings the reward of the new league.</summary>
    private void EndSeason(CareerEvent request, JsonObject state, int season)
    {
        JsonObject career = request.Career;
        string account = request.Player.Account;
        double points = CountPoints(request.Database, account, season);
        double before = Number(state[Previous]);
        // The name and level are kept from before the move, because the rank and the reward refer
        // to the league in which the season was driven.
        string name = NameOf(state);
        int level = JsonValues.Int(state[Level]);
        int last = _league.Levels.Count - 1;
        CareerLeague league = _league.Levels[level];
        // These values are updated even for a season without points, which then leaves the league
        // unchanged.
        state[Previous] = points;
        state[Best] = Math.Max(points, Number(state[Best]));
        state.Remove(Ended);
        // The points are checked first, so a week without points isn't marked as ended. TryEnd
        // prevents a second judgement of the same week.
        if (points == 0.0 || !EndedWeeks.TryEnd(career, StateKey, season))
            return;
        int next = level;
        // Reaching UpPoints exactly is enough to rise, and having exactly DownPoints is enough to
        // stay. The limits keep the highest and lowest leagues from moving further.
        if (points >= league.UpPoints)
            next = Math.Min(level + 1, last);
        else if (points < league.DownPoints)
            next = Math.Max(level - 1, 0);
        // The ended season stays on its old board, which is still needed for the rank below. Later
        // weeks move to the new league.
        MoveTo(request, state, next, season + 1);
        // Legend points depend on the level before the move, so a player who drops out of the
        // highest league still earns them.
        double earned = level == last ? points : 0.0;
        state[Legend] = Number(state[Legend]) + earned;
        if (next <= level)
        {
            if (state[UnpromotedSeasonsKey] is not JsonArray judged)
            {
                judged = [];
                state[UnpromotedSeasonsKey] = judged;
            }
            // Stores what Reopen needs to undo the season. A fall from level 2 to 1 in week 12
            // becomes [12, 1, 0]. The oldest entry goes once the limit is exceeded.
            judged.Add((JsonNode)new JsonArray(season, level - next, earned));
            if (judged.Count > MaxUnpromotedSeasons)
                judged.RemoveAt(0);
        }
        // The rank is 0 if the player isn't in the list, since FindIndex then returns -1.
        int rank = List(request, season, name).FindIndex(row => row.Account == account) + 1;
        WaitingRewards.Add(
            career,
            next > level ? _league.Levels[next].Reward : new RewardPack(),
            WaitingRewards.League,
            new JsonObject
            {
                [Keys.Points.Value] = points,
                [Keys.League.Value] = _league.Levels[next].Name,
                [Keys.PreviousLeague.Value] = name,
                [Keys.Rank.Value] = rank,
                [Keys.StartDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfWeek(season)),
                [Keys.EndDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfWeek(season + 1)),
                [Keys.LegendPoints.Value] = Number(state[Legend]),
                [Keys.EarnedLegendPoints.Value] = earned,
                [Keys.PreviousSeasonPoints.Value] = before,
            }
        );
    }

    /// <summary>Stores the player's results in the finished contests of a week. Each result is stored only once.</summary>
    private void EndCompetitions(CareerEvent request, JsonObject state, int week)
    {
        string account = request.Player.Account;
        // TryEnd is the last condition because it marks the contest as ended for this week. Called
        // earlier, it would use up the result of a contest that is still running or wasn't driven.
        foreach (CareerContest contest in _league.Contests)
        {
            // Older careers contain a list of ended contests without their weeks.
            if (
                request.Time < EndOf(contest, week)
                || (state[Ended] as JsonArray)?.Any(id => JsonValues.Int(id) == contest.Id) == true
                || !Runs.ListWeeks(request.Database, contest.Id, account).Contains(week)
                || !EndedWeeks.TryEnd(request.Career, $"{contest.Id}", week)
            )
                continue;
            List<ContestRow> rows = boards.List(request, contest.Id, week, withDrivers: true);
            List<(string Account, double Points)> order = [.. ContestBoards.Count(rows)];
            int rank = order.FindIndex(each => each.Account == account) + 1;
            IEnumerable<JsonNode> winners = order.Take(Winners).Select((each, place) => WriteWinner(rows, each.Account, place + 1));
            // Takes the first reward whose LastRank covers the rank. With limits of 3 and 10, rank
            // 5 gets the second. The rewards must therefore be sorted by LastRank, and the last
            // must cover every possible rank, or Find returns null.
            WaitingRewards.Add(
                request.Career,
                contest.Rewards.Find(each => rank <= each.LastRank)!.Reward,
                WaitingRewards.Final,
                new JsonObject
                {
                    [Keys.Event.Value] = contest.Id,
                    [Keys.Rank.Value] = rank,
                    [Keys.League.Value] = NameOf(state),
                    [Keys.Points.Value] = Math.Round(CountPoints(request.Database, account, week, contest)),
                    [Keys.Winners.Value] = new JsonArray([.. winners]),
                }
            );
        }
    }

    /// <summary>
    /// The account must have a row in the list, or this fails.
    /// </summary>
    private JsonNode WriteWinner(List<ContestRow> rows, string account, int rank) =>
        rows.Find(row => row.Account == account)!.WriteWinner(rank, Math.Round(PointsOf(rows, account)));

    /// <summary>Returns the league points for the player's best run. Races that only a later version knows bring none.</summary>
    public double PointsOf(List<ContestRow> rows, string account) =>
        rows.Where(row => row.Account == account)
            .Max(row => rules.Races.TryGetValue(row.Race, out CareerRace? race) ? PointsOf(row.Seconds, race) : 0.0);

    /// <summary>
    /// The list is built once and shared by all groups of the request. A request without groups
    /// gets an empty array, and groups after the eighth are ignored.
    /// </summary>
    private JsonObject WriteBoard(CareerEvent request, int week)
    {
        string league = request.Text(Keys.League);
        List<Row> rows = List(request, week, league);
        return new JsonObject
        {
            [Keys.Groups.Value] = new JsonArray([
                .. (request.Array(Keys.Groups) ?? [])
                    .OfType<JsonObject>()
                    .Take(8)
                    .Select(group => (JsonNode)WriteGroup(request, rows, group)),
            ]),
        };
    }

    private static JsonObject WriteGroup(CareerEvent request, List<Row> rows, JsonObject group)
    {
        const int most = 100;
        // Positions in this method start at 0, and -1 means that the player isn't listed. It then
        // matches no shown place, and a window around the player starts at the top.
        int own = rows.FindIndex(row => row.Account == request.Player.Account);
        int count = Math.Clamp(JsonValues.Int(group[Keys.Count.Value]), 0, most);
        IEnumerable<int> places = Enumerable.Range(0, rows.Count);
        if (group[Keys.Friends.Value] is JsonArray friends)
        {
            // Players see themselves among their friends. The ranks remain those of the whole
            // list, so there may be gaps between Start and End.
            HashSet<string> accounts = [.. CareerProfiles.FindAccounts(request, friends), request.Player.Account];
            places = places.Where(place => accounts.Contains(rows[place].Account)).Take(most);
        }
        else
        {
            // Ranks in requests start at 1.
            int first = group.ContainsKey(Keys.Start.Value)
                ? Math.Max(0, JsonValues.Int(group[Keys.Start.Value]) - 1)
                : Math.Max(0, own - count / 2);
            // The position after the last one shown. The requested End is an inclusive rank
            // starting at 1, so it needs no change: Start 11 and End 20 give positions 10 to 19.
            // With neither, rank 31 and a count of 10 show ranks 26 to 35.
            int behind = group.ContainsKey(Keys.End.Value) ? Math.Min(JsonValues.Int(group[Keys.End.Value]), first + most) : first + count;
            places = places.Skip(first).Take(Math.Max(0, behind - first));
        }
        int[] shown = [.. places];
        return new JsonObject
        {
            [Keys.Start.Value] = shown.Length == 0 ? 0 : shown[0] + 1,
            [Keys.End.Value] = shown.Length == 0 ? 0 : shown[^1] + 1,
            [Keys.IsPlayerInLeaderBoard.Value] = shown.Contains(own),
            [Keys.LeaderBoard.Value] = new JsonArray([.. shown.Select(place => (JsonNode)rows[place].Show(place + 1))]),
        };
    }

    /// <summary>Lists the players and the AI drivers, the best first.</summary>
    /// <param name="league">Empty for all leagues.</param>
    private List<Row> List(CareerEvent request, int week, string league)
    {
        IEnumerable<string> leagues = league.Length > 0 ? [league] : _league.Levels.Select(static each => each.Name);
        List<Row> rows = [.. leagues.SelectMany(name => ListPlayers(request, week, name))];
        // The part of the week that has passed, such as 0.5 after three and a half days. It is 1
        // for past weeks and 0 for future ones.
        double passed = Math.Clamp((request.Time - CareerCalendar.BeginOfWeek(week)).TotalDays / 7.0, 0.0, 1.0);
        string level = league.Length > 0 ? league : _league.Levels.FirstOrDefault()?.Name ?? "";
        // The AI drivers are added once per list, whichever league is asked for. In a list of all
        // leagues they carry the name of the first one.
        foreach ((DuelPilot pilot, double points) in pilots.Compete(week, passed, MaxPoints * _league.Contests.Count))
            rows.Add(new Row(CareerPilots.NameOf(pilot), pilot.Nickname, pilot.FlagCountryCode, points, level));
        // The sort is stable, so players stay ahead of AI drivers with equal points.
        return [.. rows.OrderByDescending(static row => row.Points)];
    }

    private static IEnumerable<Row> ListPlayers(CareerEvent request, int week, string league)
    {
        const int most = 1000;
        List<object[]> scores = request.Database.Rows(
            "SELECT account, points FROM scores WHERE board = @board ORDER BY points DESC, account LIMIT @most",
            ("board", BoardOf(week, league)),
            ("most", most)
        );
        foreach (object[] score in scores)
        {
            string account = (string)score[0];
            // Scores of accounts that can't be found are left out after the limit was applied, so
            // fewer rows than the limit may come back.
            if (request.FindPlayer(account) is { } player)
                yield return new Row(account, CareerContests.NameOf(player), CareerContests.FlagOf(player), (long)score[1], league);
        }
    }

    /// <summary>
    /// A level outside the list, for example after the rules were shortened, gives the fallback
    /// name instead of an error.
    /// </summary>
    private string NameOf(JsonObject? state) => _league.Levels.ElementAtOrDefault(JsonValues.Int(state?[Level]))?.Name ?? "Starter";

    /// <summary>
    /// Day counts from the beginning of the week. A contest with Day 2 and Days 3 ends five days
    /// after the week began.
    /// </summary>
    private static DateTimeOffset EndOf(CareerContest contest, int week) =>
        CareerCalendar.BeginOfWeek(week).AddDays(contest.Day + contest.Days);

    /// <summary>
    /// The key under which scores are stored and read, such as "career 12 Starter". Changing the
    /// format or a league's name would cut off the scores already stored.
    /// </summary>
    internal static string BoardOf(int week, string league) => $"career {week} {league}";

    /// <summary>
    /// Null means that the player hasn't activated the league.
    /// </summary>
    private static JsonObject? Find(JsonObject career) => career[StateKey] as JsonObject;

    /// <summary>
    /// Parses the text of the node, so whole and fractional numbers both work. Missing or
    /// unreadable values count as 0.
    /// </summary>
    private static double Number(JsonNode? number) =>
        double.TryParse(number?.ToString(), System.Globalization.CultureInfo.InvariantCulture, out double value) ? value : 0.0;

    private sealed record Row(string Account, string Name, string Flag, double Points, string League)
    {
        public JsonObject Show(int rank) =>
            new()
            {
                [Keys.LogAuthLogin.Value] = Account,
                [Keys.PlayerNickname.Value] = Name,
                [Keys.FlagCountryCode.Value] = Flag,
                [Keys.Value.Value] = Points,
                [Keys.League.Value] = League,
                [Keys.MaximumPoints.Value] = Points,
                [Keys.Rank.Value] = rank,
            };
    }
}
