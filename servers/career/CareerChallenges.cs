using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Lets players challenge each other for a stake. Both players pay the stake in advance, and the winner gets both stakes.</summary>
internal sealed class CareerChallenges(CareerRules rules, Wallets wallets, WaitingRewards rewards)
{
    private const uint AlreadyExists = 10021;
    private const uint CannotPay = 402;
    private const int MaxRaces = 8;
    private const int MaxRounds = 9;
    private const int MaxStake = 100_000;
    private const int MaxOpen = 20;
    private const string Pending = "Pending";
    private const string SenderTurn = "SenderTurn";
    private const string ReceiverTurn = "ReceiverTurn";
    private const string Cancelled = "Cancelled";
    private const string Finished = "Finished";

    /// <summary>The key in a challenge's data for the times by account and race.</summary>
    private const string Times = "times";

    /// <summary>The key in a challenge's data for the time at which the current turn began.</summary>
    private const string BegunKey = "begun";

    private static readonly TimeSpan _lifetime = TimeSpan.FromDays(1);

    public void AddTo(CareerService career)
    {
        const string path = QuorServer.EndPoints.ChallengeEndPoint;
        career.On(path, QuorServer.Actions.GetChallengesAction, WriteChallenges);
        career.On(path, QuorServer.Actions.CreateChallengeAction, Create);
        career.On(path, QuorServer.Actions.UpdateChallengeAction, Update);
    }

    /// <summary>Returns whether a row of the database's table of challenges is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [long, string { Length: > 0 }, string { Length: > 0 }, var data, long] && Players.Parse(data) is not null;

    /// <summary>Adds the time of a run to the player's challenges on this race, if it is their turn.</summary>
    public void AddRun(CareerEvent request, int eventId, int race, string time)
    {
        // The event may use a shorter or longer version of the race. Its times can't be compared.
        if (
            !rules.Races.TryGetValue(race, out CareerRace? driven)
            || rules.FindRace(eventId, race) != driven
            || !double.TryParse(time, CultureInfo.InvariantCulture, out double seconds)
            || seconds < driven.MinSeconds
        )
            return;
        string account = request.Player.Account;
        foreach (Challenge open in List(request, account))
        {
            if (
                JsonValues.Text(open.Data[Keys.State.Value]) != (open.Sender == account ? SenderTurn : ReceiverTurn)
                || !RacesOf(open.Data).Contains(race)
                || !HasEnoughTimePassed(request, open, seconds)
            )
                continue;
            if (open.Data[Times] is not JsonObject times)
            {
                times = [];
                open.Data[Times] = times;
            }
            if (times[account] is not JsonObject own)
            {
                own = [];
                times[account] = own;
            }
            if (own[$"{race}"] is not { } best || Number(best) > seconds)
                own[$"{race}"] = seconds;
            SaveChallenge(request, open);
        }
    }

    private JsonObject WriteChallenges(CareerEvent request) =>
        new()
        {
            [Keys.Challenges.Value] = new JsonArray([
                .. List(request, request.Player.Account).Select(open => (JsonNode)WriteChallenge(request, open)),
            ]),
        };

    private JsonObject Create(CareerEvent request)
    {
        string sender = request.Player.Account;
        if (
            request.Object(Keys.Challenge) is not { } challenge
            || Stake.Read(challenge) is not { } stake
            || stake.Amount is < 0 or > MaxStake
        )
            return request.Refuse();
        int[] races = RacesOf(challenge);
        int rounds = JsonValues.Int(challenge[Keys.RoundCount.Value]);
        string network = JsonValues.Text(challenge[Keys.ReceiverSocialApi.Value]);
        if (races.Length is 0 or > MaxRaces || !races.All(rules.Races.ContainsKey) || rounds is < 1 or > MaxRounds)
            return request.Refuse();
        if (
            CareerProfiles.FindAccount(request, network, JsonValues.Text(challenge[Keys.Receiver.Value])) is not { } receiver
            || receiver == sender
        )
            return request.Refuse(404);
        List<Challenge> open = List(request, sender);
        if (
            open.Count(each => each.Sender == sender) >= MaxOpen
            || open.Exists(each =>
                (each.Sender == receiver || each.Receiver == receiver) && RacesOf(each.Data).Order().SequenceEqual(races.Order())
            )
        )
            return request.Refuse(AlreadyExists);
        if (!Wallets.TryPay(request.Player, stake.Currency, stake.Amount))
            return request.Refuse(CannotPay);
        request.Database.Run(
            "INSERT INTO challenges (sender, receiver, data, ends) VALUES (@sender, @receiver, @data, @ends)",
            ("sender", sender),
            ("receiver", receiver),
            ("ends", request.Time.Add(_lifetime).ToUnixTimeMilliseconds()),
            (
                "data",
                new JsonObject
                {
                    [Keys.State.Value] = Pending,
                    [Keys.Races.Value] = new JsonArray([.. races.Select(static race => (JsonNode)race)]),
                    [Keys.RoundCount.Value] = rounds,
                    [Keys.RoundLeft.Value] = rounds,
                    [Keys.Currency.Value] = stake.Name,
                    [Keys.Amount.Value] = stake.Amount,
                }.ToJsonString()
            )
        );
        return WriteChallenges(request);
    }

    private JsonObject Update(CareerEvent request)
    {
        if (request.Object(Keys.Challenge) is not { } update)
            return request.Refuse();
        string account = request.Player.Account;
        string newState = JsonValues.Text(update[Keys.State.Value]);
        if (List(request, account).Find(open => open.Id == JsonValues.Int(update[Keys.UID.Value])) is not { } challenge)
            return request.Refuse(404);
        bool isSender = challenge.Sender == account;
        string state = JsonValues.Text(challenge.Data[Keys.State.Value]);
        // The game has repeated a request whose response was lost.
        if (state == newState)
            return WriteChallenges(request);
        Stake stake = Stake.Read(challenge.Data)!;
        // The request may refer to an earlier challenge, because IDs are reused.
        if (Stake.Read(update) != stake || !RacesOf(update).SequenceEqual(RacesOf(challenge.Data)))
            return request.Refuse(409);
        switch (state, newState, isSender)
        {
            case (Pending, Cancelled, _):
                // A sender who cancels gets no message about the refund. Their own game shows it.
                if (isSender)
                    Wallets.Add(request.Player, stake.Currency, stake.Amount);
                else
                    RefundStake(request, challenge.Sender, stake);
                End(request, challenge);
                return WriteChallenges(request);
            case (SenderTurn or ReceiverTurn, Cancelled, _):
                // A player who gives up has lost.
                WaitingRewards.Add(
                    request.CareerOf(isSender ? challenge.Receiver : challenge.Sender),
                    stake.Total,
                    WaitingRewards.Challenge,
                    WriteResult(request, challenge, account, hasWon: true, gap: 0.0)
                );
                End(request, challenge);
                return WriteChallenges(request);
            case (Pending, SenderTurn or ReceiverTurn, false):
                if (!Wallets.TryPay(request.Player, stake.Currency, stake.Amount))
                    return request.Refuse(CannotPay);
                break;
            case (SenderTurn, ReceiverTurn, true):
                challenge.Data[Keys.RoundLeft.Value] = Math.Max(1, JsonValues.Int(challenge.Data[Keys.RoundLeft.Value]) - 1);
                break;
            case (ReceiverTurn, SenderTurn, false):
                break;
            case (SenderTurn, Finished, true):
                return Finish(request, challenge, stake);
            default:
                return request.Refuse(409);
        }
        challenge.Data[Keys.State.Value] = newState;
        challenge.Data[BegunKey] = request.Time.ToUnixTimeMilliseconds();
        SaveChallenge(request, challenge);
        return WriteChallenges(request);
    }

    /// <summary>Ends a challenge. The better time wins. If neither player has a time, both get their stakes back.</summary>
    private JsonObject Finish(CareerEvent request, Challenge challenge, Stake stake)
    {
        double own = TimeOf(challenge, challenge.Sender);
        double other = TimeOf(challenge, challenge.Receiver);
        // The sender's last run may not have been reported yet, so the time in this request also counts.
        if (
            double.TryParse(request.Text(Keys.BestSenderTime), CultureInfo.InvariantCulture, out double reportedTime)
            && RacesOf(challenge.Data) is [var race]
            && reportedTime >= rules.Races[race].MinSeconds
            && HasEnoughTimePassed(request, challenge, reportedTime)
        )
            own = Math.Min(own, reportedTime);
        bool isWon = own <= other && double.IsFinite(own);
        bool isLost = other < own;
        double gap = double.IsFinite(own) && double.IsFinite(other) ? Math.Abs(other - own) : 0.0;
        JsonObject list = rewards.Pay(
            request,
            GetReward(isWon, isLost),
            WaitingRewards.Challenge,
            WriteResult(request, challenge, challenge.Receiver, isWon, gap)
        );
        // The other player gets the result when they next open the map.
        WaitingRewards.Add(
            request.CareerOf(challenge.Receiver),
            GetReward(isLost, isWon),
            WaitingRewards.Challenge,
            WriteResult(request, challenge, challenge.Sender, isLost, gap)
        );
        End(request, challenge);
        JsonObject answer = WriteChallenges(request);
        answer[Keys.Rewards.Value] = list;
        return answer;

        RewardPack GetReward(bool hasWon, bool hasLost)
        {
            if (hasWon)
                return stake.Total;
            return hasLost ? new RewardPack() : stake.One;
        }
    }

    /// <summary>Returns whether the current turn has lasted this long. Trusts the player if the turn begins in the future, because the clock was set back.</summary>
    private static bool HasEnoughTimePassed(CareerEvent request, Challenge challenge, double seconds)
    {
        double passed = (request.Time.ToUnixTimeMilliseconds() - JsonValues.Long(challenge.Data[BegunKey])) / 1000.0;
        return passed < 0.0 || passed >= seconds;
    }

    /// <param name="gap">Difference between the two times in seconds.</param>
    private static JsonObject WriteResult(CareerEvent request, Challenge challenge, string opponent, bool hasWon, double gap) =>
        new()
        {
            [Keys.Event.Value] = challenge.Id,
            [Keys.Rank.Value] = hasWon ? 1 : 2,
            [Keys.OpponentNickname.Value] = NameOf(request, opponent),
            [Keys.TimesDifference.Value] = Math.Round(gap, 3),
            [Keys.Races.Value] = challenge.Data[Keys.Races.Value]!.DeepClone(),
        };

    private void RefundStake(CareerEvent request, string account, Stake stake)
    {
        if (request.FindPlayer(account) is { } player)
            wallets.Reward(player, stake.Currency, stake.Amount);
    }

    /// <summary>Returns the player's challenges. Expired challenges are ended first, and their stakes are refunded.</summary>
    private List<Challenge> List(CareerEvent request, string account)
    {
        List<Challenge> all = request
            .Database.Rows(
                "SELECT id, sender, receiver, data, ends FROM challenges WHERE sender = @id OR receiver = @id ORDER BY id",
                ("id", account)
            )
            .ConvertAll(static row =>
                IsValidRow(row)
                    ? new Challenge((int)(long)row[0], (string)row[1], (string)row[2], Players.Parse(row[3])!, (long)row[4])
                    : throw new InvalidDataException("Invalid challenge")
            );
        foreach (Challenge old in all.FindAll(open => open.EndTime < request.Time.ToUnixTimeMilliseconds()))
        {
            all.Remove(old);
            Stake stake = Stake.Read(old.Data)!;
            RefundStake(request, old.Sender, stake);
            if (JsonValues.Text(old.Data[Keys.State.Value]) != Pending)
                RefundStake(request, old.Receiver, stake);
            End(request, old);
            request.HasRefundedStakes = true;
        }
        return all;
    }

    private static void SaveChallenge(CareerEvent request, Challenge challenge) =>
        request.Database.Run(
            "UPDATE challenges SET data = @data WHERE id = @id",
            ("data", challenge.Data.ToJsonString()),
            ("id", challenge.Id)
        );

    private static void End(CareerEvent request, Challenge challenge) =>
        request.Database.Run("DELETE FROM challenges WHERE id = @id", ("id", challenge.Id));

    private static JsonObject WriteChallenge(CareerEvent request, Challenge open)
    {
        var data = (JsonObject)open.Data.DeepClone();
        data.Remove(Times);
        data.Remove(BegunKey);
        data[Keys.UID.Value] = open.Id;
        data[Keys.Instance.Value] = "";
        data[Keys.Sender.Value] = open.Sender;
        data[Keys.SenderNickname.Value] = NameOf(request, open.Sender);
        data[Keys.Receiver.Value] = open.Receiver;
        data[Keys.ReceiverNickname.Value] = NameOf(request, open.Receiver);
        data[Keys.EndDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(open.EndTime));
        return data;
    }

    private static double TimeOf(Challenge challenge, string account) =>
        RacesOf(challenge.Data)
            .Sum(race => challenge.Data[Times]?[account]?[$"{race}"] is { } time ? Number(time) : double.PositiveInfinity);

    private static int[] RacesOf(JsonObject challenge) => [.. (challenge[Keys.Races.Value] as JsonArray ?? []).Select(JsonValues.Int)];

    private static string NameOf(CareerEvent request, string account) =>
        request.FindPlayer(account) is { } player ? CareerContests.NameOf(player) : "";

    private static double Number(JsonNode number) =>
        double.TryParse(number.ToString(), CultureInfo.InvariantCulture, out double value) ? value : double.PositiveInfinity;

    private sealed record Challenge(int Id, string Sender, string Receiver, JsonObject Data, long EndTime);

    /// <param name="Name">The name of the currency in the game.</param>
    private sealed record Stake(string Name, Server.Parameter Currency, int Amount)
    {
        public RewardPack One => CreatePack(Amount);
        public RewardPack Total => CreatePack(2 * Amount);

        public static Stake? Read(JsonObject challenge) =>
            JsonValues.Text(challenge[Keys.Currency.Value]) switch
            {
                "KivoTicket" => new Stake("KivoTicket", Series.Wallet.KivoTickets, JsonValues.Int(challenge[Keys.Amount.Value])),
                "ResourcePoint" => new Stake("ResourcePoint", Series.Wallet.ResourcePoints, JsonValues.Int(challenge[Keys.Amount.Value])),
                _ => null,
            };

        private RewardPack CreatePack(int amount) =>
            Currency == Series.Wallet.KivoTickets ? new RewardPack { KivoTickets = amount } : new RewardPack { ResourcePoints = amount };
    }
}
