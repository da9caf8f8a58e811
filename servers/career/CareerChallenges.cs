using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Lets players challenge each other for a stake. Both players pay the stake in advance, and the winner gets both stakes.</summary>
internal sealed class CareerChallenges(CareerRules rules, Wallets wallets, WaitingRewards rewards)
{
    private const uint AlreadyExists = 10021, CannotPay = 402;
    private const int MaxRaces = 8, MaxRounds = 9, MaxStake = 100_000, MaxOpen = 20;
    private const string Pending = "Pending", SenderTurn = "SenderTurn", ReceiverTurn = "ReceiverTurn", Cancelled = "Cancelled", Finished = "Finished";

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
    public void AddRun(CareerEvent asked, int eventId, int race, string time)
    {
        // The event may use a shorter or longer version of the race. Its times can't be compared.
        if (!rules.Races.TryGetValue(race, out CareerRace? driven) || rules.FindRace(eventId, race) != driven || !double.TryParse(time, CultureInfo.InvariantCulture, out double seconds) || seconds < driven.MinSeconds) return;
        string account = asked.Player.Account;
        foreach (Challenge open in List(asked, account))
        {
            if (JsonValues.Text(open.Data[Keys.State.Value]) != (open.Sender == account ? SenderTurn : ReceiverTurn) || !RacesOf(open.Data).Contains(race)
                || !HasEnoughTimePassed(asked, open, seconds)) continue;
            if (open.Data[Times] is not JsonObject times) open.Data[Times] = times = [];
            if (times[account] is not JsonObject own) times[account] = own = [];
            if (own[$"{race}"] is not { } best || Number(best) > seconds) own[$"{race}"] = seconds;
            SaveChallenge(asked, open);
        }
    }

    private JsonObject WriteChallenges(CareerEvent asked) => new()
    {
        [Keys.Challenges.Value] = new JsonArray([.. List(asked, asked.Player.Account).Select(open => (JsonNode)WriteChallenge(asked, open))]),
    };

    private JsonObject Create(CareerEvent asked)
    {
        string sender = asked.Player.Account;
        if (asked.Object(Keys.Challenge) is not { } told || Stake.Read(told) is not { } stake || stake.Amount is < 0 or > MaxStake) return asked.Refuse();
        int[] races = RacesOf(told);
        int rounds = JsonValues.Int(told[Keys.RoundCount.Value]);
        string network = JsonValues.Text(told[Keys.ReceiverSocialApi.Value]);
        if (races.Length is 0 or > MaxRaces || !races.All(rules.Races.ContainsKey) || rounds is < 1 or > MaxRounds) return asked.Refuse();
        if (CareerProfiles.FindAccount(asked, network, JsonValues.Text(told[Keys.Receiver.Value])) is not { } receiver || receiver == sender) return asked.Refuse(404);
        List<Challenge> open = List(asked, sender);
        if (open.Count(each => each.Sender == sender) >= MaxOpen || open.Exists(each => (each.Sender == receiver || each.Receiver == receiver) && RacesOf(each.Data).Order().SequenceEqual(races.Order())))
            return asked.Refuse(AlreadyExists);
        if (!Wallets.TryPay(asked.Player, stake.Currency, stake.Amount)) return asked.Refuse(CannotPay);
        asked.Database.Run("INSERT INTO challenges (sender, receiver, data, ends) VALUES (@sender, @receiver, @data, @ends)",
            ("sender", sender), ("receiver", receiver), ("ends", asked.Time.Add(_lifetime).ToUnixTimeMilliseconds()), ("data", new JsonObject
            {
                [Keys.State.Value] = Pending, [Keys.Races.Value] = new JsonArray([.. races.Select(static race => (JsonNode)race)]), [Keys.RoundCount.Value] = rounds,
                [Keys.RoundLeft.Value] = rounds, [Keys.Currency.Value] = stake.Name, [Keys.Amount.Value] = stake.Amount,
            }.ToJsonString()));
        return WriteChallenges(asked);
    }

    private JsonObject Update(CareerEvent asked)
    {
        if (asked.Object(Keys.Challenge) is not { } told) return asked.Refuse();
        string account = asked.Player.Account, wanted = JsonValues.Text(told[Keys.State.Value]);
        if (List(asked, account).Find(open => open.Id == JsonValues.Int(told[Keys.UID.Value])) is not { } challenge) return asked.Refuse(404);
        bool isSender = challenge.Sender == account;
        string state = JsonValues.Text(challenge.Data[Keys.State.Value]);
        // The game has repeated a request whose response was lost.
        if (state == wanted) return WriteChallenges(asked);
        Stake stake = Stake.Read(challenge.Data)!;
        // The request may refer to an earlier challenge, because IDs are reused.
        if (Stake.Read(told) != stake || !RacesOf(told).SequenceEqual(RacesOf(challenge.Data))) return asked.Refuse(409);
        switch (state, wanted, isSender)
        {
            case (Pending, Cancelled, _):
                // A sender who cancels gets no message about the refund. Their own game shows it.
                if (isSender) Wallets.Add(asked.Player, stake.Currency, stake.Amount);
                else RefundStake(asked, challenge.Sender, stake);
                End(asked, challenge);
                return WriteChallenges(asked);
            case (SenderTurn or ReceiverTurn, Cancelled, _):
                // A player who gives up has lost.
                WaitingRewards.Add(asked.CareerOf(isSender ? challenge.Receiver : challenge.Sender), stake.Total, WaitingRewards.Challenge,
                    WriteResult(asked, challenge, account, hasWon: true, gap: 0.0));
                End(asked, challenge);
                return WriteChallenges(asked);
            case (Pending, SenderTurn or ReceiverTurn, false):
                if (!Wallets.TryPay(asked.Player, stake.Currency, stake.Amount)) return asked.Refuse(CannotPay);
                break;
            case (SenderTurn, ReceiverTurn, true):
                challenge.Data[Keys.RoundLeft.Value] = Math.Max(1, JsonValues.Int(challenge.Data[Keys.RoundLeft.Value]) - 1);
                break;
            case (ReceiverTurn, SenderTurn, false):
                break;
            case (SenderTurn, Finished, true):
                return Finish(asked, challenge, stake);
            default:
                return asked.Refuse(409);
        }
        (challenge.Data[Keys.State.Value], challenge.Data[BegunKey]) = (wanted, asked.Time.ToUnixTimeMilliseconds());
        SaveChallenge(asked, challenge);
        return WriteChallenges(asked);
    }

    /// <summary>Ends a challenge. The better time wins. If neither player has a time, both get their stakes back.</summary>
    private JsonObject Finish(CareerEvent asked, Challenge challenge, Stake stake)
    {
        double own = TimeOf(challenge, challenge.Sender), other = TimeOf(challenge, challenge.Receiver);
        // The sender's last run may not have been reported yet, so the time in this request also counts.
        if (double.TryParse(asked.Text(Keys.BestSenderTime), CultureInfo.InvariantCulture, out double told) && RacesOf(challenge.Data) is [var race]
            && told >= rules.Races[race].MinSeconds && HasEnoughTimePassed(asked, challenge, told)) own = Math.Min(own, told);
        bool isWon = own <= other && double.IsFinite(own), isLost = other < own;
        double gap = double.IsFinite(own) && double.IsFinite(other) ? Math.Abs(other - own) : 0.0;
        JsonObject list = rewards.Pay(asked, isWon ? stake.Total : isLost ? new RewardPack() : stake.One, WaitingRewards.Challenge, WriteResult(asked, challenge, challenge.Receiver, isWon, gap));
        // The other player gets the result when they next open the map.
        WaitingRewards.Add(asked.CareerOf(challenge.Receiver), isLost ? stake.Total : isWon ? new RewardPack() : stake.One, WaitingRewards.Challenge, WriteResult(asked, challenge, challenge.Sender, isLost, gap));
        End(asked, challenge);
        JsonObject answer = WriteChallenges(asked);
        answer[Keys.Rewards.Value] = list;
        return answer;
    }

    private static bool HasEnoughTimePassed(CareerEvent asked, Challenge challenge, double seconds) =>
        asked.Time.ToUnixTimeMilliseconds() - JsonValues.Long(challenge.Data[BegunKey]) >= seconds * 1000.0;

    /// <param name="gap">Difference between the two times in seconds.</param>
    private static JsonObject WriteResult(CareerEvent asked, Challenge challenge, string opponent, bool hasWon, double gap) => new()
    {
        [Keys.Event.Value] = challenge.Id, [Keys.Rank.Value] = hasWon ? 1 : 2, [Keys.OpponentNickname.Value] = NameOf(asked, opponent),
        [Keys.TimesDifference.Value] = Math.Round(gap, 3), [Keys.Races.Value] = challenge.Data[Keys.Races.Value]!.DeepClone(),
    };

    private void RefundStake(CareerEvent asked, string account, Stake stake)
    {
        if (asked.FindPlayer(account) is { } player) wallets.Reward(player, stake.Currency, stake.Amount);
    }

    /// <summary>Returns the player's challenges. Expired challenges are ended first, and their stakes are refunded.</summary>
    private List<Challenge> List(CareerEvent asked, string account)
    {
        List<Challenge> all = asked.Database.Rows("SELECT id, sender, receiver, data, ends FROM challenges WHERE sender = @id OR receiver = @id ORDER BY id", ("id", account))
            .ConvertAll(static row => IsValidRow(row) ? new Challenge((int)(long)row[0], (string)row[1], (string)row[2], Players.Parse(row[3])!, (long)row[4])
                : throw new InvalidDataException("Invalid challenge"));
        foreach (Challenge old in all.FindAll(open => open.EndTime < asked.Time.ToUnixTimeMilliseconds()))
        {
            all.Remove(old);
            Stake stake = Stake.Read(old.Data)!;
            RefundStake(asked, old.Sender, stake);
            if (JsonValues.Text(old.Data[Keys.State.Value]) != Pending) RefundStake(asked, old.Receiver, stake);
            End(asked, old);
            asked.HasRefundedStakes = true;
        }
        return all;
    }

    private static void SaveChallenge(CareerEvent asked, Challenge challenge) =>
        asked.Database.Run("UPDATE challenges SET data = @data WHERE id = @id", ("data", challenge.Data.ToJsonString()), ("id", challenge.Id));

    private static void End(CareerEvent asked, Challenge challenge) => asked.Database.Run("DELETE FROM challenges WHERE id = @id", ("id", challenge.Id));

    private static JsonObject WriteChallenge(CareerEvent asked, Challenge open)
    {
        var told = (JsonObject)open.Data.DeepClone();
        told.Remove(Times);
        told.Remove(BegunKey);
        (told[Keys.UID.Value], told[Keys.Instance.Value]) = (open.Id, "");
        (told[Keys.Sender.Value], told[Keys.SenderNickname.Value]) = (open.Sender, NameOf(asked, open.Sender));
        (told[Keys.Receiver.Value], told[Keys.ReceiverNickname.Value]) = (open.Receiver, NameOf(asked, open.Receiver));
        told[Keys.EndDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(open.EndTime));
        return told;
    }

    private static double TimeOf(Challenge challenge, string account) => RacesOf(challenge.Data)
        .Sum(race => challenge.Data[Times]?[account]?[$"{race}"] is { } time ? Number(time) : double.PositiveInfinity);

    private static int[] RacesOf(JsonObject challenge) => [.. (challenge[Keys.Races.Value] as JsonArray ?? []).Select(JsonValues.Int)];
    private static string NameOf(CareerEvent asked, string account) => asked.FindPlayer(account) is { } player ? CareerContests.NameOf(player) : "";
    private static double Number(JsonNode number) => double.TryParse(number.ToString(), CultureInfo.InvariantCulture, out double value) ? value : double.PositiveInfinity;

    private sealed record Challenge(int Id, string Sender, string Receiver, JsonObject Data, long EndTime);

    /// <param name="Name">The name of the currency in the game.</param>
    private sealed record Stake(string Name, Server.Parameter Currency, int Amount)
    {
        public RewardPack One => CreatePack(Amount);
        public RewardPack Total => CreatePack(2 * Amount);

        public static Stake? Read(JsonObject told) => JsonValues.Text(told[Keys.Currency.Value]) switch
        {
            "KivoTicket" => new Stake("KivoTicket", Series.Wallet.KivoTickets, JsonValues.Int(told[Keys.Amount.Value])),
            "ResourcePoint" => new Stake("ResourcePoint", Series.Wallet.ResourcePoints, JsonValues.Int(told[Keys.Amount.Value])),
            _ => null,
        };

        private RewardPack CreatePack(int amount) => Currency == Series.Wallet.KivoTickets ? new RewardPack { KivoTickets = amount } : new RewardPack { ResourcePoints = amount };
    }
}
