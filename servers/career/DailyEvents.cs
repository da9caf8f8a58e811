using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Events that last a day and differ for each player. Players can buy new ones during the day. Each event is rewarded only once.</summary>
internal sealed class DailyEvents(CareerRules rules, WaitingRewards rewards)
{
    private const uint IsOver = 10023;

    // The lowest ID of a daily event, and the number of IDs for each day. Nothing else on the map uses IDs in this range.
    private const int FirstNumber = 90_000_000;
    private const int NumbersPerDay = 100;

    private const int RetentionDays = 14;

    /// <summary>An event of an earlier day can still be completed if the player started it less than this long ago.</summary>
    private static readonly TimeSpan _maxReportDelay = TimeSpan.FromDays(7);

    // The key in a career's data for the daily events, and the keys in the state of each event.
    private const string StateKey = "daily";
    private const string Started = "started";
    private const string CoolDown = "coolDown";
    private const string Paid = "paid";

    /// <summary>
    /// The key for how often the player has paid for new events that day. Only the state of the day's first event contains this key.
    /// </summary>
    private const string Draws = "draws";

    public void AddTo(CareerService career)
    {
        const string path = QuorServer.EndPoints.EventEndPoint;
        career.On(path, QuorServer.Actions.GetAvailableDailyEventsAction, request => new JsonObject
        {
            [Keys.DailyEvents.Value] = Show(request),
        });
        career.On(path, QuorServer.Actions.StartDailyEvent, Start);
        career.On(path, QuorServer.Actions.CompleteDailyEvent, Complete);
        career.On(path, QuorServer.Actions.RetryDailyEvent, Retry);
    }

    /// <summary>
    /// Returns the day's events, or none until the player has enough stars. If the player has bought new events, they replace the previous ones.
    /// </summary>
    public JsonArray Show(CareerEvent request)
    {
        if (CareerProfiles.CountStars(request.Career) < rules.Daily.Stars || rules.Daily.Races.Count == 0)
            return [];
        if (TryUse(request, rules.Daily.Reroll))
            StateOf(request, FirstOf(request))[Draws] = CountDraws(request) + 1;
        return
        [
            .. Enumerable
                .Range(CountDraws(request) * rules.Daily.Count, rules.Daily.Count)
                .Select(place => (JsonNode)Show(request, Draw(request.Player.Account, CareerCalendar.DayOf(request.Time), place))),
        ];
    }

    private JsonObject Start(CareerEvent request)
    {
        if (Find(request, JsonValues.Int(request.Object(Keys.DailyEvent)?[Keys.UID.Value])) is not { } today)
            return request.Refuse(IsOver);
        JsonObject state = StateOf(request, today.Id);
        // The player can't have finished the race yet, so the game is only repeating its request: the first response was lost.
        if (!state.ContainsKey(Keys.Complete.Value) && state.ContainsKey(Started) && !HasTimeToWin(request, today, state))
            return new JsonObject { [Keys.DailyEvent.Value] = Show(request, today) };
        // The wait may be paid for already, if the game was closed after the payment.
        bool mustWait = JsonValues.Long(state[CoolDown]) > Now(request);
        if (state.ContainsKey(Keys.Complete.Value) || (mustWait && !TryUse(request, rules.Daily.Retry, CountMinutesLeft(request, state))))
            return request.Refuse(IsOver);
        state.Remove(Paid);
        state[Started] = Now(request);
        state[CoolDown] = GetCoolDownEnd(request);
        return new JsonObject { [Keys.DailyEvent.Value] = Show(request, today) };
    }

    /// <summary>Ends an attempt at an event. A victory counts only if enough time has passed to drive the race.</summary>
    private JsonObject Complete(CareerEvent request)
    {
        int id = JsonValues.Int(request.Object(Keys.DailyEvent)?[Keys.UID.Value]);
        int day = CareerCalendar.DayOf(request.Time);
        if (
            DayOf(id) < day
            && Now(request) - JsonValues.Long(request.Career[StateKey]?[$"{id}"]?[Started]) < _maxReportDelay.TotalMilliseconds
        )
            day = DayOf(id);
        // Include events that the player has replaced by new ones since.
        if (Find(request, id, day, firstDraw: 0) is not { } today)
            return request.Refuse(IsOver);
        JsonObject state = StateOf(request, today.Id);
        // The response may have been lost: confirm the victory without another reward.
        if (state.ContainsKey(Keys.Complete.Value))
            return new JsonObject { [Keys.DailyEvent.Value] = Show(request, today) };
        if (!request.Text(Keys.Success).Equals("true", StringComparison.OrdinalIgnoreCase))
        {
            // The player has paid for this attempt only, so a new waiting time begins.
            if (state.Remove(Paid))
                state[CoolDown] = GetCoolDownEnd(request);
            state.Remove(Started);
            return new JsonObject { [Keys.DailyEvent.Value] = Show(request, today) };
        }
        if (!state.ContainsKey(Started) || !HasTimeToWin(request, today, state))
            return request.Refuse(IsOver);
        state[Keys.Complete.Value] = true;
        return new JsonObject
        {
            [Keys.DailyEvent.Value] = Show(request, today),
            [Keys.Rewards.Value] = rewards.Pay(
                request,
                today.Rarity.Reward,
                WaitingRewards.Complete,
                new JsonObject { [Keys.Event.Value] = today.Id }
            ),
        };
    }

    /// <summary>Starts another attempt without waiting, if the player has paid for all whole minutes of the waiting time that remain.</summary>
    private JsonObject Retry(CareerEvent request)
    {
        int id = request.Int(Keys.UID);
        int age = CareerCalendar.DayOf(request.Time) - DayOf(id);
        // After a payment, include an event that has ended or was replaced in the meantime.
        bool isPaid = (age is 0 or 1) && HasUnused(request, rules.Daily.Retry);
        if ((isPaid ? Find(request, id, DayOf(id), firstDraw: 0) : Find(request, id)) is not { } today)
            return request.Refuse(IsOver);
        JsonObject state = StateOf(request, today.Id);
        if (TryUse(request, rules.Daily.Retry, CountMinutesLeft(request, state)))
        {
            state[Started] = Now(request);
            state[CoolDown] = Now(request);
            state[Paid] = true;
        }
        return new JsonObject { [Keys.EndDailyEventCoolDown.Value] = Write(state[CoolDown]) };
    }

    private bool HasTimeToWin(CareerEvent request, DailyEvent today, JsonObject state) =>
        Now(request) - JsonValues.Long(state[Started]) >= rules.Races[today.Race].MinSeconds * 1000f;

    private DailyEvent? Find(CareerEvent request, int id) => Find(request, id, CareerCalendar.DayOf(request.Time), CountDraws(request));

    private DailyEvent? Find(CareerEvent request, int id, int day, int firstDraw)
    {
        int place = id - FirstOf(day);
        int draw = place / Math.Max(1, rules.Daily.Count);
        if (place < 0 || draw < firstDraw || draw > CountDraws(request, day))
            return null;
        bool areOpen = rules.Daily.Races.Count > 0 && CareerProfiles.CountStars(request.Career) >= rules.Daily.Stars;
        return areOpen ? Draw(request.Player.Account, day, place) : null;
    }

    /// <summary>Uses up the player's purchases of an item. Returns false if there are too few.</summary>
    private static bool TryUse(CareerEvent request, string item, int least = 1)
    {
        if (!HasUnused(request, item, least))
            return false;
        Shop.UseBought(request.Player.Data, item);
        return true;
    }

    private static bool HasUnused(CareerEvent request, string item, int least = 1) =>
        Shop.CountUnused(request.Player.Data, item) >= Math.Max(1, least);

    /// <summary>Returns the number of whole minutes until the next free attempt at an event.</summary>
    private static int CountMinutesLeft(CareerEvent request, JsonObject? state) =>
        (int)((JsonValues.Long(state?[CoolDown]) - Now(request)) / 60_000L);

    private static int FirstOf(int day) => FirstNumber + day * NumbersPerDay;

    private static int FirstOf(CareerEvent request) => FirstOf(CareerCalendar.DayOf(request.Time));

    private static int DayOf(int id) => (id - FirstNumber) / NumbersPerDay;

    private static int CountDraws(CareerEvent request) => CountDraws(request, CareerCalendar.DayOf(request.Time));

    private static int CountDraws(CareerEvent request, int day) => JsonValues.Int(request.Career[StateKey]?[$"{FirstOf(day)}"]?[Draws]);

    /// <summary>Draws an event. The same player, day and index always give the same event.</summary>
    private DailyEvent Draw(string account, int day, int place)
    {
        var chance = new Random(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes($"{day} {account}"))));
        int[] races = [.. rules.Daily.Races];
        chance.Shuffle(races);
        DailyRarity rarity = rules.Daily.Rarities[0];
        int seed = 0;
        for (int i = 0; i <= place; i++)
        {
            double drawn = chance.NextDouble() * rules.Daily.Rarities.Sum(static each => each.Share);
            rarity = rules.Daily.Rarities.Find(each => (drawn -= each.Share) < 0.0) ?? rules.Daily.Rarities[^1];
            seed = chance.Next(1, int.MaxValue);
        }
        return new DailyEvent(FirstNumber + day * NumbersPerDay + place, races[place % races.Length], seed, rarity);
    }

    private JsonObject Show(CareerEvent request, DailyEvent today)
    {
        int day = DayOf(today.Id);
        JsonObject? state = request.Career[StateKey]?[$"{today.Id}"] as JsonObject;
        var data = new JsonObject
        {
            [Keys.PvP.Value] = false,
            [Keys.UID.Value] = today.Id,
            [Keys.Race.Value] = today.Race,
            [Keys.Seed.Value] = today.Seed,
            [Keys.StartDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfDay(day)),
            [Keys.EndDate.Value] = CareerEvent.Write(CareerCalendar.BeginOfDay(day + 1)),
            [Keys.EndDailyEventCoolDown.Value] = Write(
                HasUnused(request, rules.Daily.Retry, CountMinutesLeft(request, state)) ? null : state?[CoolDown]
            ),
            [Keys.GameMode.Value] = rules.Races[today.Race].Mode,
            [Keys.Rarity.Value] = today.Rarity.Name,
            [Keys.Complete.Value] = state?.ContainsKey(Keys.Complete.Value) == true,
            [Keys.Rewards.Value] = Rewards.Describe(today.Rarity.Reward, "", "")[Keys.Rewards.Value]!.DeepClone(),
        };
        if (rules.Daily.Cars.Count > 0)
            data[Keys.VehicleID.Value] = rules.Daily.Cars[today.Seed % rules.Daily.Cars.Count];
        return data;
    }

    /// <summary>
    /// Returns the state of an event, and deletes old states. Recent states are kept for events that are completed late, and in case the clock is set
    /// back.
    /// </summary>
    private static JsonObject StateOf(CareerEvent request, int id)
    {
        int first = FirstOf(DayOf(id) - RetentionDays);
        if (request.Career[StateKey] is not JsonObject all)
        {
            all = [];
            request.Career[StateKey] = all;
        }
        IEnumerable<string> keys = all.Select(static each => each.Key);
        string[] oldKeys = [.. keys.Where(key => !int.TryParse(key, out int storedId) || storedId < first)];
        foreach (string old in oldKeys)
            all.Remove(old);
        if (all[$"{id}"] is not JsonObject state)
            all[$"{id}"] = state = [];
        return state;
    }

    private long GetCoolDownEnd(CareerEvent request) => Now(request) + (long)(rules.Daily.CoolDownMinutes * 60_000.0);

    private static long Now(CareerEvent request) => request.Time.ToUnixTimeMilliseconds();

    private static string Write(JsonNode? milliseconds) =>
        CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(JsonValues.Long(milliseconds)));

    private sealed record DailyEvent(int Id, int Race, int Seed, DailyRarity Rarity);
}
