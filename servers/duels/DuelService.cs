using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Finds rivals for players, and runs their duels.</summary>
public sealed partial class DuelService
{
    /// <summary>
    /// The ID of a duel's first player. An AI rival has its opponent's ID with a minus sign. Because -1 means no player, IDs start at 2.
    /// </summary>
    private const int FirstPeerId = 2;

    /// <summary>Prefix of the groups for tutorial duels.</summary>
    private const string OnBoardingGroup = "onBoarding_";

    /// <summary>
    /// The key in a player's data for the current duel. If it is still there at the next start, the game was killed during the duel.
    /// </summary>
    private const string OpenDuelKey = "openDuel";

    /// <summary>The key in an advert's data for the last watch date that was rewarded.</summary>
    private const string PaidAdDateKey = "paidWatchDate";

    /// <summary>
    /// After this many missed duels in a row, a player gets only AI rivals. A single missed duel is ignored, because players can miss one by
    /// cancelling their search too late.
    /// </summary>
    private const int MaxMissed = 2;

    /// <summary>Time after which missed duels no longer count.</summary>
    private static readonly TimeSpan _missedExpiry = TimeSpan.FromMinutes(10);

    /// <summary>Time after which the message about a match is dropped, because the player has stopped waiting for it.</summary>
    private static readonly TimeSpan _matchLifetime = TimeSpan.FromSeconds(30);

    private readonly BackendService _backend;
    private readonly DuelRules _rules;
    private readonly TimeProvider _time;
    private readonly Random _random;
    private readonly Lock _queueLock = new();
    private readonly MatchQueue _queue;
    private readonly ConcurrentDictionary<string, DuelRoom> _rooms = new();

    /// <summary>Number of duels in a row that each player missed, and the last match's time. Reset by <see cref="DuelSeat.ClearMissed"/>.</summary>
    private readonly ConcurrentDictionary<string, (int Count, DateTimeOffset Last)> _missedDuels = new();
    private readonly ConcurrentDictionary<string, (DuelRoom Room, int PeerId)> _tokens = new();

    /// <summary>The last track on which each player has raced.</summary>
    private readonly ConcurrentDictionary<string, int> _lastTracks = new();

    public DuelService(BackendService backend, DuelRules rules, TimeProvider time, Random chance)
    {
        _backend = backend;
        _rules = rules;
        _time = time;
        _random = chance;
        _queue = new MatchQueue([rules.Thresholds[0]]);
        backend.On(Keys.Matchmaking.StartMatchmakingEventKey, StartSearch, tellsPlayer: false);
        backend.On(Keys.Matchmaking.StopMatchmakingEventKey, StopSearch, tellsPlayer: false);
        backend.OwnPlayerSignedIn = ApplyAbandonedDuel;
    }

    /// <summary>Raised when making a match or running a duel fails.</summary>
    public event Action<Exception>? Failed;

    /// <summary>The address of the server to which matched players connect for the duel. Empty for this server.</summary>
    public string Host { get; init; } = "";

    /// <summary>Whether no player is searching or duelling.</summary>
    public bool IsIdle
    {
        get
        {
            lock (_queueLock)
                return _queue.IsEmpty && _rooms.IsEmpty;
        }
    }

    /// <summary>Lets players wait longer for a rival, because players on other machines can now connect.</summary>
    public void Open() => _queue.Thresholds = _rules.Thresholds;

    /// <summary>Makes matches and updates all duels. Must be called often.</summary>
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
        // Don't allocate an enumerator for nothing: usually there is no duel.
        if (_rooms.IsEmpty)
            return;
        foreach ((string match, DuelRoom room) in _rooms)
            if (!TryTick(room, time))
                Close(match, room);
    }

    /// <summary>Ends all running duels, because the services end.</summary>
    public void End()
    {
        foreach ((string match, DuelRoom room) in _rooms)
            Close(match, room);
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
            if (door.Room == room)
                _tokens.TryRemove(token, out _);
        ClearOpenDuel(room.Close(), match);
    }

    private JsonObject StartSearch(PlayerEvent request)
    {
        string group = JsonValues.Text(request, Keys.Matchmaking.MatchGroup);
        JsonObject profile = PublicProfile.Create(request.Account, request.Data, request.Time);
        int league = PublicProfile.LeagueOf(profile);
        bool isAlone =
            group.StartsWith(OnBoardingGroup, StringComparison.Ordinal)
            || CountMissed(request.Account, _time.GetUtcNow()) >= MaxMissed
            || request.RandomSource.NextSingle() < _rules.Leagues[Math.Clamp(league, 0, _rules.Leagues.Count - 1)].AiProbabilityForDuel;
        var search = new MatchSearch(request.Account, group, isAlone, PublicProfile.CupsOf(profile), league, profile, _time.GetUtcNow());
        lock (_queueLock)
            _queue.Start(search);
        var thresholds = new JsonArray([
            .. _queue.Thresholds.Select(static threshold => new JsonObject { [MatchProtocol.Period] = threshold.Period }),
        ]);
        return new JsonObject { [Keys.Matchmaking.MatchConfiguration.Value] = new JsonObject { [MatchProtocol.Thresholds] = thresholds } };
    }

    /// <summary>Stops the player's search in every group, because the game may no longer know the group.</summary>
    private JsonObject StopSearch(PlayerEvent request)
    {
        lock (_queueLock)
            _queue.Stop(request.Account);
        return [];
    }

    /// <summary>
    /// Returns how many duels in a row the player has missed recently. The last match may lie in the future if the clock was corrected.
    /// </summary>
    private int CountMissed(string account, DateTimeOffset time) =>
        _missedDuels.TryGetValue(account, out (int Count, DateTimeOffset Last) missed) && (time - missed.Last).Duration() < _missedExpiry
            ? missed.Count
            : 0;

    private bool FindMatch(DateTimeOffset time, out MatchSearch player, out MatchSearch? rival)
    {
        lock (_queueLock)
            return _queue.TryMatch(time, out player, out rival);
    }

    private void BeginDuel(MatchSearch player, MatchSearch? rival, DateTimeOffset time)
    {
        MatchSearch[] players = rival is null ? [player] : [player, rival];
        _random.Shuffle(players);
        DuelBox? box = GetTutorialStep(player) is >= 0 and int lesson ? _rules.OnBoardingBoxes.ElementAtOrDefault(lesson) : null;
        DuelSeat[] seats = players
            .Select(
                (search, index) =>
                    new DuelSeat(FirstPeerId + index, search.Account, search.Profile)
                    {
                        Box = box,
                        ClearMissed = rival is null ? null : () => _missedDuels.TryRemove(search.Account, out _),
                    }
            )
            .ToArray();
        if (rival is not null)
            foreach (MatchSearch each in players)
                _missedDuels[each.Account] = (CountMissed(each.Account, time) + 1, time);
        int race = ChooseRace(players);
        int seed = _random.Next();
        foreach (MatchSearch each in players)
            _lastTracks[each.Account] = _rules.Tracks.GetValueOrDefault(race);
        int offset = _random.Next(-_rules.AICupsPointsOffset, _rules.AICupsPointsOffset + 1);
        int cups = Math.Clamp(player.Cups + offset, 0, _rules.MaxCupsPointsAllowed);
        JsonObject substitute = PublicProfile.CreateAIRival(_rules.Pilots[_random.Next(_rules.Pilots.Count)], player.Profile, cups);
        string match = Guid.NewGuid().ToString("N");
        var room = new DuelRoom(
            outlet => new Duel(
                _rules.DuelConfiguration,
                seats,
                race,
                seed,
                substitute,
                outlet,
                time,
                _rules.MinTimes.GetValueOrDefault(race)
            ),
            players => MarkOpenDuel(players, match),
            players => ClearOpenDuel(players, match),
            players => SaveResults(players, match),
            Boost
        );
        _rooms[match] = room;
        foreach (DuelSeat seat in seats)
        {
            string token = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
            _tokens[token] = (room, seat.PeerId);
            var message = new JsonObject
            {
                [MatchProtocol.Host] = Host,
                [MatchProtocol.Port] = 0,
                [MatchProtocol.AccessToken] = token,
                [MatchProtocol.MatchId] = match,
                [MatchProtocol.MatchGroup] = player.Group,
                [MatchProtocol.Participants] = new JsonArray([
                    .. seats.Select(static each => new JsonObject
                    {
                        [MatchProtocol.Id] = each.Account,
                        [MatchProtocol.PeerId] = each.PeerId,
                    }),
                ]),
            };
            _backend.Change([seat.Account], players => players[0].AddMessage(MatchProtocol.MatchFound, message, _matchLifetime));
        }
    }

    /// <summary>
    /// Returns the race of the tutorial step. Outside the tutorial, returns a random unlocked race, if possible on a different track than last time.
    /// </summary>
    internal int ChooseRace(MatchSearch[] players)
    {
        int lesson = GetTutorialStep(players[0]);
        if (lesson >= 0)
            return _rules.OnBoardingRaces[lesson];
        int league = players.Max(static search => search.League);
        bool haveAllTracks = Array.TrueForAll(players, player => _backend.FindGameVersion(player.Account) == _rules.Version);
        int[] races = _rules
            .Races.Where(races => races.MinimumLeagueID >= league)
            .SelectMany(static races => races.RacesUIDs)
            .Distinct()
            .Where(race => haveAllTracks || _rules.TracksOfAllVersions.Contains(_rules.Tracks.GetValueOrDefault(race)))
            .ToArray();
        int[] others = races
            .Where(race =>
                !players.Any(player =>
                    _lastTracks.TryGetValue(player.Account, out int last) && last == _rules.Tracks.GetValueOrDefault(race)
                )
            )
            .ToArray();
        return _random.GetItems(others.Length > 0 ? others : races, 1)[0];
    }

    /// <summary>Returns the tutorial's step, or -1 outside the tutorial.</summary>
    private int GetTutorialStep(MatchSearch player) =>
        player.Group.StartsWith(OnBoardingGroup, StringComparison.Ordinal)
        && int.TryParse(player.Group[OnBoardingGroup.Length..].Split('_')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int step)
        && step < _rules.OnBoardingRaces.Count
            ? step
            : -1;

    /// <summary>Stores the results and rewards of all players, or of none.</summary>
    internal void SaveResults(IReadOnlyList<DuelSeat> players, string match) =>
        _backend.Change([.. players.Select(static player => player.Account)], changes =>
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
        // Players in the tutorial also get a blueprint if they finish without winning.
        DuelBox? box = league >= _rules.Leagues.Count - 1 ? player.Box : null;
        if (rewards.Outcome > 0 || (box is not null && player.Finish == DuelFinish.RaceComplete))
            rewards = rewards with { Rarity = _backend.GiveBlueprint(change, box) };
        player.Rewards = rewards;
        rewards.Apply(_rules, change);
        // The player's game shows this message when it connects again.
        if (player.Finish == DuelFinish.Drop && rewards.Cups < 0)
            change.AddMessage(BackendProtocol.DuelLeft, new JsonObject { [Keys.Ranking.CupsPoints.Value] = -rewards.Cups });
        _backend.UpdateProgress(change, rewards.Experience);
    }

    /// <summary>Marks the accounts as being in a duel. Tutorial duels aren't marked, because players may leave them.</summary>
    private void MarkOpenDuel(IReadOnlyList<DuelSeat> players, string match)
    {
        string[] accounts = [.. players.Where(static player => player.Box is null).Select(static player => player.Account)];
        TryChange(accounts, player => player.Data[OpenDuelKey] = match);
    }

    /// <summary>Marks the accounts as no longer in this duel, so that the players don't lose it later.</summary>
    private void ClearOpenDuel(IReadOnlyList<DuelSeat> players, string match) =>
        TryChange([.. players.Select(static player => player.Account)], player => RemoveOpenDuel(player, match));

    /// <summary>Removes this duel's mark from the player's data. The mark of a newer duel stays.</summary>
    private static void RemoveOpenDuel(PlayerChange player, string match)
    {
        if (JsonValues.Text(player.Data[OpenDuelKey]) == match)
            player.Data.Remove(OpenDuelKey);
    }

    /// <summary>Changes players' data. Failures are only reported, so that they don't end the duel.</summary>
    private void TryChange(string[] accounts, Action<PlayerChange> change)
    {
        if (accounts.Length == 0)
            return;
        try
        {
            _backend.Change(accounts, players =>
            {
                foreach (PlayerChange player in players)
                    change(player);
            });
        }
        catch (Exception error)
        {
            Failed?.Invoke(error);
        }
    }

    /// <summary>Applies a defeat if the game was killed during a duel. Players could otherwise avoid defeats in this way.</summary>
    private void ApplyAbandonedDuel(PlayerChange player)
    {
        // A game that signs in again continues its duel.
        if (JsonValues.Text(player.Data[OpenDuelKey]) is not { Length: > 0 } match || _rooms.ContainsKey(match))
            return;
        player.Data.Remove(OpenDuelKey);
        ApplyResult(new DuelSeat(FirstPeerId, player.Account, player.Data) { Finish = DuelFinish.Drop }, player);
    }

    /// <summary>Adds the research points for a watched advert to the player's wallet. Returns the points, which the game only displays.</summary>
    private DuelRewards Boost(DuelSeat player)
    {
        DuelRewards added = player.Rewards!.Boost(0f);
        _backend.Change([player.Account], changes =>
        {
            JsonObject ad = DuelRewards.GetOrAddObject(
                DuelRewards.GetOrAddObject(changes[0].Data, Keys.Player.AdsProfile),
                Keys.Ads.BoostDuelRewardsAd
            );
            // An advert pays once. The waiting time between adverts is enforced when they are watched.
            long watched = JsonValues.Long(ad[Keys.Ads.WatchDate.Value]);
            if (watched == 0 || watched == JsonValues.Long(ad[PaidAdDateKey]))
                return;
            ad[PaidAdDateKey] = watched;
            added = player.Rewards.Boost(_rules.BoostPercentage);
            JsonObject wallet = DuelRewards.GetOrAddObject(changes[0].Data, Keys.Player.Wallet);
            DuelRewards.Add(wallet, Keys.Wallet.ResourcePoints, added.ResearchPoints);
            changes[0]
                .AddMessage(
                    Keys.Wallet.CurrencyBalanceChangedExtensionCode.Value,
                    new JsonObject
                    {
                        [Keys.Wallet.ResourcePoints.Value] = added.ResearchPoints,
                        [Keys.Wallet.Balance.Value] = DuelRewards.Number(wallet, Keys.Wallet.ResourcePoints),
                    }
                );
        });
        return added;
    }
}
