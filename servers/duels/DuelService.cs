using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Finds rivals for players, and holds their duels.</summary>
public sealed partial class DuelService
{
    /// <summary>In a row, and not from 1: a rival without a player has the player's number with a minus, and -1 means nobody.</summary>
    private const int FirstPeerId = 2;

    /// <summary>Begins the names of groups in which a player learns to duel.</summary>
    private const string OnBoardingGroup = "onBoarding_";

    /// <summary>Kept for a player whose game these services belong to: the duel that is under way. Whoever comes back to it has killed the game.</summary>
    private const string OpenDuelKey = "openDuel";

    /// <summary>When the film was watched that was paid last.</summary>
    private const string PaidAdDateKey = "paidWatchDate";

    /// <summary>Whoever lets so many rivals in a row wait gets made-up ones. Once is no reason: a search may be given up just when it finds somebody.</summary>
    private const int MaxMissed = 2;

    /// <summary>After that he may try again.</summary>
    private static readonly TimeSpan _missedExpiry = TimeSpan.FromMinutes(10);

    /// <summary>Whoever hears of a match later has given up waiting.</summary>
    private static readonly TimeSpan _matchLifetime = TimeSpan.FromSeconds(30);

    private readonly BackendService _backend;
    private readonly DuelRules _rules;
    private readonly TimeProvider _time;
    private readonly Random _random;
    private readonly Lock _queueLock = new();
    private readonly MatchQueue _queue;
    private readonly ConcurrentDictionary<string, DuelRoom> _rooms = new();

    /// <summary>Rivals in a row whom a player has let wait without an excuse, and when he was given the last of them.</summary>
    private readonly ConcurrentDictionary<string, (int Count, DateTimeOffset Last)> _missedRivals = new();
    private readonly ConcurrentDictionary<string, (DuelRoom Room, int PeerId)> _tokens = new();

    /// <summary>Where players have raced last.</summary>
    private readonly ConcurrentDictionary<string, int> _lastTracks = new();

    public DuelService(BackendService backend, DuelRules rules, TimeProvider time, Random chance)
    {
        (_backend, _rules, _time, _random, _queue) = (backend, rules, time, chance, new MatchQueue([rules.Thresholds[0]]));
        backend.On(Keys.Matchmaking.StartMatchmakingEventKey, StartSearch, tellsPlayer: false);
        backend.On(Keys.Matchmaking.StopMatchmakingEventKey, StopSearch, tellsPlayer: false);
        backend.OwnPlayerSignedIn = ApplyAbandonedDuel;
    }

    /// <summary>A duel threw and was ended, or a match could not be told.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Where players are sent; the service's own address when empty.</summary>
    public string Host { get; init; } = "";

    /// <summary>Nobody searches or duels.</summary>
    public bool IsIdle
    {
        get
        {
            lock (_queueLock) return _queue.IsEmpty && _rooms.IsEmpty;
        }
    }

    /// <summary>Players of other machines may come from now on, so it is worth while to wait longer.</summary>
    public void Open() => _queue.Thresholds = _rules.Thresholds;

    /// <summary>Makes matches and lets all duels go on. Call it often.</summary>
    public void Tick()
    {
        DateTimeOffset time = _time.GetUtcNow();
        while (FindMatch(time, out MatchSearch player, out MatchSearch? rival))
        {
            try
            {
                BeginDuel(player, rival, time);
            }
            catch (Exception error)
            {
                Failed?.Invoke(error);
            }
        }
        // Most games have no duel most of the time.
        if (_rooms.IsEmpty) return;
        foreach ((string match, DuelRoom room) in _rooms)
            if (!TryTick(room, time)) Close(match, room);
    }

    /// <summary>The services end, and with them what still runs.</summary>
    public void End()
    {
        foreach ((string match, DuelRoom room) in _rooms) Close(match, room);
    }

    private bool TryTick(DuelRoom room, DateTimeOffset time)
    {
        try
        {
            return room.Tick(time);
        }
        catch (Exception error)
        {
            Failed?.Invoke(error);
            return false;
        }
    }

    private void Close(string match, DuelRoom room)
    {
        _rooms.TryRemove(match, out _);
        foreach ((string token, (DuelRoom Room, int PeerId) door) in _tokens)
            if (door.Room == room) _tokens.TryRemove(token, out _);
        ClearOpenDuel(room.Close(), match);
    }

    private JsonObject StartSearch(PlayerEvent asked)
    {
        string group = JsonValues.Text(asked, Keys.Matchmaking.MatchGroup);
        JsonObject profile = PublicProfile.Create(asked.Account, asked.Data, asked.Time);
        int league = PublicProfile.LeagueOf(profile);
        bool isAlone = group.StartsWith(OnBoardingGroup, StringComparison.Ordinal) || CountMissed(asked.Account, _time.GetUtcNow()) >= MaxMissed
            || asked.RandomSource.NextSingle() < _rules.Leagues[Math.Clamp(league, 0, _rules.Leagues.Count - 1)].AiProbabilityForDuel;
        var search = new MatchSearch(
            asked.Account, group, isAlone, PublicProfile.CupsOf(profile), league, profile, _time.GetUtcNow());
        lock (_queueLock) _queue.Start(search);
        var thresholds = new JsonArray([.. _queue.Thresholds.Select(static threshold =>
            new JsonObject { [MatchProtocol.Period] = threshold.Period })]);
        return new JsonObject { [Keys.Matchmaking.MatchConfiguration.Value] = new JsonObject { [MatchProtocol.Thresholds] = thresholds } };
    }

    /// <summary>Whatever the player searches: the game may have forgotten in which group.</summary>
    private JsonObject StopSearch(PlayerEvent asked)
    {
        lock (_queueLock) _queue.Stop(asked.Account);
        return [];
    }

    /// <summary>The machine's clock may have been put right since.</summary>
    private int CountMissed(string account, DateTimeOffset time) =>
        _missedRivals.TryGetValue(account, out (int Count, DateTimeOffset Last) missed) && (time - missed.Last).Duration() < _missedExpiry ? missed.Count : 0;

    private bool FindMatch(DateTimeOffset time, out MatchSearch player, out MatchSearch? rival)
    {
        lock (_queueLock) return _queue.TryMatch(time, out player, out rival);
    }

    private void BeginDuel(MatchSearch player, MatchSearch? rival, DateTimeOffset time)
    {
        MatchSearch[] players = rival is null ? [player] : [player, rival];
        _random.Shuffle(players);
        DuelBox? box = GetTutorialStep(player) is >= 0 and int lesson ? _rules.OnBoardingBoxes.ElementAtOrDefault(lesson) : null;
        DuelSeat[] seats = [.. players.Select((search, index) => new DuelSeat(FirstPeerId + index, search.Account, search.Profile)
        {
            Box = box, ClearMissed = rival is null ? null : () => _missedRivals.TryRemove(search.Account, out _),
        })];
        if (rival is not null)
            foreach (MatchSearch each in players) _missedRivals[each.Account] = (CountMissed(each.Account, time) + 1, time);
        (int race, int seed) = (ChooseRace(players), _random.Next());
        foreach (MatchSearch each in players) _lastTracks[each.Account] = _rules.Tracks.GetValueOrDefault(race);
        int offset = _random.Next(-_rules.AICupsPointsOffset, _rules.AICupsPointsOffset + 1);
        int cups = Math.Clamp(player.Cups + offset, 0, _rules.MaxCupsPointsAllowed);
        JsonObject substitute = PublicProfile.CreateAIRival(_rules.Pilots[_random.Next(_rules.Pilots.Count)], player.Profile, cups);
        string match = Guid.NewGuid().ToString("N");
        var room = new DuelRoom(outlet => new Duel(_rules.DuelConfiguration, seats, race, seed, substitute, outlet, time, _rules.MinTimes.GetValueOrDefault(race)),
            players => MarkOpenDuel(players, match), players => ClearOpenDuel(players, match), players => SaveResults(players, match), Boost);
        _rooms[match] = room;
        foreach (DuelSeat seat in seats)
        {
            string token = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
            _tokens[token] = (room, seat.PeerId);
            var message = new JsonObject
            {
                [MatchProtocol.Host] = Host, [MatchProtocol.Port] = 0, [MatchProtocol.AccessToken] = token, [MatchProtocol.MatchId] = match,
                [MatchProtocol.MatchGroup] = player.Group,
                [MatchProtocol.Participants] = new JsonArray([.. seats.Select(static each =>
                    new JsonObject { [MatchProtocol.Id] = each.Account, [MatchProtocol.PeerId] = each.PeerId })]),
            };
            _backend.Change([seat.Account], told => told[0].AddMessage(MatchProtocol.MatchFound, message, _matchLifetime));
        }
    }

    /// <summary>The tutorial's groups name the step; all others race where both have been, and where neither of them has just come from.</summary>
    private int ChooseRace(MatchSearch[] players)
    {
        if (GetTutorialStep(players[0]) is >= 0 and int lesson) return _rules.OnBoardingRaces[lesson];
        int league = players.Max(static search => search.League);
        int[] races = [.. _rules.Races.Where(races => races.MinimumLeagueID >= league)
            .SelectMany(static races => races.RacesUIDs).Distinct()];
        int[] others = [.. races.Where(race => !players.Any(player => _lastTracks.TryGetValue(player.Account, out int last) && last == _rules.Tracks.GetValueOrDefault(race)))];
        return _random.GetItems(others.Length > 0 ? others : races, 1)[0];
    }

    /// <summary>The tutorial's step; -1 for whoever has learnt to race, or races otherwise.</summary>
    private int GetTutorialStep(MatchSearch player) => player.Group.StartsWith(OnBoardingGroup, StringComparison.Ordinal)
        && int.TryParse(player.Group[OnBoardingGroup.Length..].Split('_')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int step)
        && step < _rules.OnBoardingRaces.Count ? step : -1;

    /// <summary>Results and rewards of all players, or of none.</summary>
    internal void SaveResults(IReadOnlyList<DuelSeat> players, string match) => _backend.Change([.. players.Select(static player => player.Account)], changes =>
    {
        for (int i = 0; i < players.Count; i++)
        {
            RemoveOpenDuel(changes[i], match);
            ApplyResult(players[i], changes[i]);
        }
    });

    private void ApplyResult(DuelSeat player, PlayerChange change)
    {
        int league = PublicProfile.LeagueOf(change.Data);
        DuelRewards rewards = DuelRewards.Compute(_rules, player, PublicProfile.CupsOf(change.Data), league, _random);
        // Who is still learning has won whenever he arrives.
        DuelBox? box = league >= _rules.Leagues.Count - 1 ? player.Box : null;
        if (rewards.Outcome > 0 || (box is not null && player.Finish == DuelFinish.RaceComplete))
            rewards = rewards with { Rarity = _backend.GiveBlueprint(change, box) };
        player.Rewards = rewards;
        rewards.Apply(_rules, change);
        // His game has ended, or heard nothing more. It tells him when it comes back.
        if (player.Finish == DuelFinish.Drop && rewards.Cups < 0)
            change.AddMessage(BackendProtocol.DuelLeft, new JsonObject { [Keys.Ranking.CupsPoints.Value] = -rewards.Cups });
        _backend.Follow(change, rewards.Experience);
    }

    /// <summary>Lessons can be broken off.</summary>
    private void MarkOpenDuel(IReadOnlyList<DuelSeat> players, string match)
    {
        string[] accounts = [.. players.Where(static player => player.Box is null).Select(static player => player.Account)];
        TryChange(accounts, player => player.Data[OpenDuelKey] = match);
    }

    /// <summary>Whatever ends their duel, these players haven't lost it.</summary>
    private void ClearOpenDuel(IReadOnlyList<DuelSeat> players, string match) =>
        TryChange([.. players.Select(static player => player.Account)], player => RemoveOpenDuel(player, match));

    /// <summary>The player may be in another duel by now.</summary>
    private static void RemoveOpenDuel(PlayerChange player, string match)
    {
        if (JsonValues.Text(player.Data[OpenDuelKey]) == match) player.Data.Remove(OpenDuelKey);
    }

    /// <summary>No duel fails for what isn't its result.</summary>
    private void TryChange(string[] accounts, Action<PlayerChange> change)
    {
        if (accounts.Length == 0) return;
        try
        {
            _backend.Change(accounts, players =>
            {
                foreach (PlayerChange player in players) change(player);
            });
        }
        catch (Exception error)
        {
            Failed?.Invoke(error);
        }
    }

    /// <summary>The game and its services have been killed in a duel, all at once. That is a way to leave it.</summary>
    private void ApplyAbandonedDuel(PlayerChange player)
    {
        // A game that signs in again goes on with its duel.
        if (JsonValues.Text(player.Data[OpenDuelKey]) is not { Length: > 0 } match || _rooms.ContainsKey(match)) return;
        player.Data.Remove(OpenDuelKey);
        ApplyResult(new DuelSeat(FirstPeerId, player.Account, player.Data) { Finish = DuelFinish.Drop }, player);
    }

    /// <summary>The game only shows what is added; the money comes with a message of its own.</summary>
    private DuelRewards Boost(DuelSeat player)
    {
        DuelRewards added = player.Rewards!.Boost(0f);
        _backend.Change([player.Account], changes =>
        {
            JsonObject ad = DuelRewards.Part(DuelRewards.Part(changes[0].Data, Keys.Player.AdsProfile), Keys.Ads.BoostDuelRewardsAd);
            // A film pays once. Whether it was too early for one has been asked when it was watched.
            long watched = JsonValues.Long(ad[Keys.Ads.WatchDate.Value]);
            if (watched == 0 || watched == JsonValues.Long(ad[PaidAdDateKey])) return;
            ad[PaidAdDateKey] = watched;
            added = player.Rewards.Boost(_rules.BoostPercentage);
            JsonObject wallet = DuelRewards.Part(changes[0].Data, Keys.Player.Wallet);
            DuelRewards.Add(wallet, Keys.Wallet.ResourcePoints, added.ResearchPoints);
            changes[0].AddMessage(Keys.Wallet.CurrencyBalanceChangedExtensionCode.Value, new JsonObject
            {
                [Keys.Wallet.ResourcePoints.Value] = added.ResearchPoints,
                [Keys.Wallet.Balance.Value] = DuelRewards.Number(wallet, Keys.Wallet.ResourcePoints),
            });
        });
        return added;
    }
}
