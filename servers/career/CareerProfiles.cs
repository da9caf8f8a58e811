/*
 * Keeps what a player's game reports about its career in the JSON object `request.Career`, and
 * writes it back when the player signs in. `AddTo` registers a handler for each action with
 * `CareerService`, which later also calls `WriteCareer` during the sign-in. Profiles, cars and
 * seasonal content replace the stored value through `StoreValue`, which limits their length, while
 * zones and stars go through `Merge` and can only grow. Requests about other players first turn a
 * network and an ID into an account with `FindAccount`. Stored nodes are cloned on their way in
 * and out, because a JSON node can have only one parent.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores the players' careers, and shows their public parts to other players.</summary>
internal sealed class CareerProfiles(CareerRules rules, CareerLeagues leagues)
{
    // Maximum numbers of characters.
    private const int MaxPlayerLength = 16 * 1024;
    private const int MaxCarsLength = 64 * 1024;
    private const int MaxSeasonsLength = 32 * 1024;

    /// <summary>Maximum number of stars for a race.</summary>
    public const int MaxStars = 3;

    /// <summary>
    /// Each entry costs a lookup of an account, so entries after the first 500 objects in a request
    /// are dropped without an error.
    /// </summary>
    private const int MaxFriends = 500;

    // Names of the networks in which players have IDs. `ClubName` in requests and `ClubLinks` in stored links both mean the club, the social network
    // of this host. `OwnName` means the accounts of this host.
    private const string ClubName = "Facebook";
    private const string ClubLinks = "FB";
    private const string OwnName = "Dunvik";

    /// <summary>
    /// Serves both as the default values in `WriteProfile` and as the list of accepted keys in
    /// `SetPlayer`. All requests share it, so it must be cloned before anything is changed. If the
    /// rules yield no object, it is empty, and `SetPlayer` then accepts no key.
    /// </summary>
    private readonly JsonObject _newPlayer = Players.Parse(rules.NewPlayer) ?? [];

    /// <summary>
    /// `CareerService.On` adds to a dictionary that throws on a duplicate key, so this may run only
    /// once per service, and no other class may register the same end point and action.
    /// </summary>
    public void AddTo(CareerService career)
    {
        const string users = QuorServer.EndPoints.PlayerProfileEndPoint;
        career.On(users, QuorServer.Actions.SetPlayerProfileAction, SetPlayer);
        career.On(users, QuorServer.Actions.SetPlayerProgressionAction, request =>
        {
            if (request.Array(Keys.PlayerProgression) is not { } progress)
                return request.Refuse();
            // Merging rather than storing means that an outdated or partial report can't lower
            // what is already in the career.
            Merge(request.Career, progress);
            return [];
        });
        career.On(users, QuorServer.Actions.GetPlayerProfileAction, WriteOtherProfile);
        career.On(users, QuorServer.Actions.GetConnectedFriendsAction, FindFriends);
        career.On(users, QuorServer.Actions.GetNicknamesAction, NameFriends);
        career.On(users, QuorServer.Actions.GetPlayerImageAction, request => new JsonObject
        {
            [Keys.Image.Value] = FindAccount(request, OwnName, request.Text(Keys.LogAuthLogin)) is { } account
                ? FindPicture(request, account)
                : "",
        });
        career.On(QuorServer.EndPoints.EventEndPoint, QuorServer.Actions.DiscoverZoneAction, request =>
        {
            // A discovery is merged as a report of a single zone without cups, so the zone's stars
            // stay as they are. A zone ID that the rules don't contain changes nothing.
            Merge(
                request.Career,
                [new JsonObject { [Keys.UID.Value] = request.Int(Keys.UID), [Keys.Discovered.Value] = request.Text(Keys.Discovered) }]
            );
            return [];
        });
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.GetPlayerVehiclesAction, static request => new JsonObject
        {
            [Keys.Vehicles.Value] = request.Career[Keys.Vehicles.Value]?.DeepClone() ?? new JsonArray(),
        });
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.SetPlayerVehiclesAction, static request =>
            SetCars(request, isWhole: true)
        );
        // Sends only the changed cars, so the other stored cars have to be carried over, unlike in
        // the action above.
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.UpdatePlayerVehiclesAction, static request =>
            SetCars(request, isWhole: false)
        );
        career.On(QuorServer.EndPoints.SeasonalEventEndPoint, QuorServer.Actions.SetSeasonalEventAction, static request =>
            StoreValue(request, Keys.SeasonalContentProfiles, request.Array(Keys.SeasonalContentProfiles), MaxSeasonsLength)
        );
    }

    /// <summary>Returns everything that the player's own game reads when it signs in.</summary>
    public JsonObject WriteCareer(CareerEvent request, Account account)
    {
        JsonObject career = request.Career;
        // Lists that the career doesn't have yet are sent as empty arrays, so a new player gets
        // the same keys as an old one. The wallet has no such default: the player's data must
        // already contain it.
        return new JsonObject
        {
            [Keys.LogQuorPlayer.Value] = WriteProfile(request.Player, career, account),
            [Keys.Vehicles.Value] = career[Keys.Vehicles.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.JobProfile.Value] = new JsonArray(),
            [Keys.Wallets.Value] = new JsonObject
            {
                [Series.Player.Wallet.Value] = request.Player.Data[Series.Player.Wallet.Value]!.DeepClone(),
            },
            [Keys.Rewards.Value] = career[Keys.Rewards.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.PlayerProgression.Value] = career[Keys.PlayerProgression.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.PurchasedContexts.Value] = new JsonObject { [Keys.Contexts.Value] = new JsonArray() },
            [Keys.Achievements.Value] = new JsonArray(),
            [Keys.Inventory.Value] = new JsonObject(),
            [Keys.SeasonalContentProfiles.Value] = career[Keys.SeasonalContentProfiles.Value]?.DeepClone() ?? new JsonArray(),
        };
    }

    /// <summary>Returns the number of stars that the player has won on the map.</summary>
    public static int CountStars(JsonObject career) =>
        (career[Keys.PlayerProgression.Value] as JsonArray ?? [])
            .SelectMany(static zone => zone?[Keys.Events.Value] as JsonArray ?? [])
            .SelectMany(static cup => cup?[Keys.Races.Value] as JsonArray ?? [])
            .Sum(static race => JsonValues.Int(race?[Keys.PlayerStars.Value]));

    /// <summary>Finds an account by its public ID, or by the player's ID in the club. Returns null if there is none.</summary>
    public static string? FindAccount(CareerEvent request, string network, string id) =>
        network switch
        {
            OwnName => id.Length > 0 && request.FindPlayer(id) is not null ? id : null,
            ClubName => request.Player.Links.FindAccount(ClubLinks, id),
            _ => null,
        };

    /// <summary>Returns a player's ID in the club, or an empty text.</summary>
    public static string FindMember(CareerEvent request, string account) => request.Player.Links.FindMember(ClubLinks, account);

    /// <summary>
    /// Replaces a whole value of the career, or refuses the request and leaves the old value
    /// untouched. The limit counts the characters of the serialized JSON, including keys and
    /// punctuation; a text of exactly `longest` characters is still stored. A null value is refused
    /// too, so handlers can pass on a list without checking it.
    /// </summary>
    private static JsonObject StoreValue(CareerEvent request, Server.Parameter key, JsonNode? value, int longest)
    {
        if (value is null || value.ToJsonString().Length > longest)
            return request.Refuse();
        request.Career[key.Value] = value.DeepClone();
        return [];
    }

    /// <summary>
    /// Builds a profile in three layers, each overwriting the one before: the new player's
    /// defaults, the values in `career`, and finally the values that this host decides. With an
    /// empty career, as in `WriteOtherProfile`, the second layer is skipped.
    /// </summary>
    private JsonObject WriteProfile(PlayerChange player, JsonObject career, Account account)
    {
        var profile = (JsonObject)_newPlayer.DeepClone();
        foreach ((string key, JsonNode? value) in career[Keys.LogQuorPlayer.Value] as JsonObject ?? [])
            profile[key] = value?.DeepClone();
        // These assignments must stay after the loop. Otherwise a value that the game once stored
        // under the same key, such as a nickname, would replace the host's own.
        profile[Series.Login.IsARealLiveServer.Value] = false;
        profile[Series.Login.NextMaintenanceDate.Value] = 0;
        profile[Series.Player.DebugLog.Value] = false;
        profile[Series.Player.VipSubscriptionEndDate.Value] = 0;
        profile[Series.Login.AuthLogin.Value] = account.Id;
        profile[Series.Player.Nickname.Value] = PlayerNameFilter.Clean(JsonValues.Text(player.Data[Series.Player.Nickname.Value]));
        profile[Keys.FlagCountryCode.Value] = JsonValues.Text(player.Data[Series.Player.FlagCountryCode.Value]);
        // Both times are Unix milliseconds. `WriteOtherProfile` passes 0 for them, so other
        // players see the start of the Unix epoch instead of the real dates.
        profile[Keys.PlayerCreationDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(account.Created));
        profile[Keys.PlayerLastLoginDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(account.LastLogin));
        return profile;
    }

    /// <summary>Stores the player's profile. Ignores values that a new player's profile doesn't contain.</summary>
    private JsonObject SetPlayer(CareerEvent request)
    {
        if (request.Object(Keys.LogQuorPlayer) is not { } changes)
            return request.Refuse();
        // Works on a copy, so that the stored profile stays unchanged if `StoreValue` refuses the
        // result. Without a stored profile, it starts empty, and the defaults are only added in
        // `WriteProfile`.
        JsonObject profile = request.Career[Keys.LogQuorPlayer.Value] as JsonObject is { } stored ? (JsonObject)stored.DeepClone() : [];
        foreach ((string key, JsonNode? value) in changes)
            if (_newPlayer.ContainsKey(key))
                profile[key] = value?.DeepClone();
        // The limit applies to the merged profile, not just to the reported changes, so even a
        // small change is refused if it makes the whole too long.
        return StoreValue(request, Keys.LogQuorPlayer, profile, MaxPlayerLength);
    }

    /// <summary>Stores the player's cars. A car replaces the stored car with the same ID.</summary>
    /// <param name="isWhole">Whether the request contains all cars. Otherwise, the other stored cars are kept.</param>
    private static JsonObject SetCars(CareerEvent request, bool isWhole)
    {
        if (request.Array(Keys.Vehicles) is not { } reportedCars)
            return request.Refuse();
        // Cars that are lent for an event aren't stored.
        if (request.Parameters.ContainsKey(Keys.SeasonalContentDescriptionUID.Value))
            return [];
        // The new list is built apart from the stored one, which is replaced only if the result
        // isn't too long. Example: cars 1 and 2 are stored, and 2 and 3 are reported. A partial
        // update gives 1, 2, 3 with the reported 2, and a whole one gives 2, 3.
        var cars = new JsonArray();
        // Keeps only stored cars whose ID isn't reported. A replaced car therefore moves behind
        // the kept ones, in the order of the report.
        foreach (JsonNode? car in isWhole ? [] : request.Career[Keys.Vehicles.Value] as JsonArray ?? [])
            if (!reportedCars.Any(changed => NumberOf(changed) == NumberOf(car)))
                cars.Add(car?.DeepClone());
        // Entries that aren't objects, including nulls, are left out.
        foreach (JsonNode? car in reportedCars.OfType<JsonObject>())
            cars.Add(car.DeepClone());
        return StoreValue(request, Keys.Vehicles, cars, MaxCarsLength);

        static string NumberOf(JsonNode? car) => JsonValues.Text((car as JsonObject)?[Keys.UID.Value]);
    }

    /// <summary>
    /// Merges the reported progress into the career. No stars or discoveries are lost, not even those in zones and races of a later version.
    /// </summary>
    private void Merge(JsonObject career, JsonArray reportedProgress)
    {
        JsonArray progress = GetOrAddList(career, Keys.PlayerProgression);
        // Goes through the zones of the rules, not those of the report. Reported zones, cups and
        // races that the rules don't know are thus ignored, and stored ones that they don't know
        // are neither visited nor removed.
        foreach (CareerZone zone in rules.Zones)
        {
            if (JsonValues.FindEntry(reportedProgress, Keys.UID, zone.Id) is not { } reported)
                continue;
            JsonObject stored = GetOrAdd(progress, zone.Id);
            // Once true, this stays true, whatever later reports say.
            stored[Keys.Discovered.Value] = IsDiscovered(stored) || IsDiscovered(reported);
            JsonArray cups = GetOrAddList(stored, Keys.Events);
            // Cups missing from the report are skipped, so their stored results don't change.
            foreach ((int id, List<int> races) in zone.Championships)
                if (JsonValues.FindEntry(reported[Keys.Events.Value], Keys.UID, id) is { } reportedCup)
                    MergeRaces(GetOrAddList(GetOrAdd(cups, id), Keys.Races), reportedCup[Keys.Races.Value], races);
        }

        static void MergeRaces(JsonArray results, JsonNode? reportedResults, List<int> races)
        {
            foreach (int race in races)
            {
                // Every race of a reported cup gets an entry, even if the report doesn't mention
                // that race.
                JsonObject result = GetOrAdd(results, race);
                int reportedStars = StarsOf(JsonValues.FindEntry(reportedResults, Keys.UID, race));
                // Keeps the better result. With 2 stars stored, a report of 1 leaves 2, and a
                // report of 7 is first limited to 3 and then stored as 3.
                result[Keys.PlayerStars.Value] = Math.Max(StarsOf(result), reportedStars);
            }
        }

        static JsonArray GetOrAddList(JsonObject owner, Server.Parameter key)
        {
            // Also replaces a value of another type with an empty list. The new list is attached
            // to its owner at once, so what the caller adds to it becomes part of the career.
            if (owner[key.Value] is not JsonArray list)
            {
                list = [];
                owner[key.Value] = list;
            }
            return list;
        }

        static JsonObject GetOrAdd(JsonArray list, int id)
        {
            if (JsonValues.FindEntry(list, Keys.UID, id) is not { } entry)
            {
                entry = new JsonObject { [Keys.UID.Value] = id };
                // The cast selects the overload for nodes; without it, the compiler would choose
                // the generic `Add<T>`.
                list.Add((JsonNode)entry);
            }
            return entry;
        }

        // `Merge` stores a Boolean, but the request for discovering a zone passes on a text.
        // Comparing texts without regard to case covers both.
        static bool IsDiscovered(JsonObject zone) =>
            JsonValues.Text(zone[Keys.Discovered.Value]).Equals("true", StringComparison.OrdinalIgnoreCase);
        // Limits stored as well as reported values: 5 counts as 3, and -1 as 0.
        static int StarsOf(JsonObject? race) => Math.Clamp(JsonValues.Int(race?[Keys.PlayerStars.Value]), 0, MaxStars);
    }

    /// <summary>Returns the public profile, stars, league and experience of another player, but not their money.</summary>
    private JsonObject WriteOtherProfile(CareerEvent request)
    {
        // Both lookups must succeed: a club link yields only an account ID, while the profile and
        // the wallet need the player's data.
        if (
            FindAccount(request, request.Text(Keys.SocialApi), request.Text(Keys.LogAuthLogin)) is not { } account
            || request.FindPlayer(account) is not { } player
        )
            return request.Refuse(404);
        JsonObject career = request.CareerOf(account);
        return new JsonObject
        {
            // Pass an empty career, because the profile that the other player's game has stored isn't public.
            [Keys.LogQuorPlayer.Value] = WriteProfile(player, [], new Account(account, 0, 0)),
            [Keys.PlayerProgression.Value] = career[Keys.PlayerProgression.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.AvailableEvents.Value] = new JsonObject { [Keys.Leagues.Value] = leagues.WriteLeague(request, account) },
            [Keys.Wallets.Value] = new JsonObject
            {
                [Series.Player.Wallet.Value] = new JsonObject
                {
                    [Series.Wallet.ResourcePoints.Value] = 0,
                    [Series.Wallet.KivoTickets.Value] = 0,
                    [Series.Wallet.XP.Value] = JsonValues.Int(player.Data[Series.Player.Wallet.Value]?[Series.Wallet.XP.Value]),
                },
            },
        };
    }

    /// <summary>
    /// Entries that aren't objects are removed before the limit applies, so they don't use up any
    /// of it. The result is lazy and reads the entries when it is enumerated.
    /// </summary>
    private static IEnumerable<(string Network, string Id)> ReadFriends(JsonArray? entries) =>
        (entries ?? [])
            .OfType<JsonObject>()
            .Take(MaxFriends)
            .Select(static entry => (JsonValues.Text(entry[Keys.SocialApi.Value]), JsonValues.Text(entry[Keys.UserId.Value])));

    /// <summary>Returns the accounts of the friends who have one on this host.</summary>
    public static IEnumerable<string> FindAccounts(CareerEvent request, JsonArray? friends) => FindMembers(request, friends).Keys;

    /// <summary>Returns friends by account, with the ID by which the requesting player knows them.</summary>
    public static Dictionary<string, (string Network, string Id)> FindMembers(CareerEvent request, JsonArray? friends)
    {
        // If two entries lead to the same account, for example one by its club ID and one by its
        // public ID, the later one wins.
        var members = new Dictionary<string, (string Network, string Id)>();
        foreach ((string Network, string Id) friend in ReadFriends(friends))
            if (FindAccount(request, friend.Network, friend.Id) is { } account)
                members[account] = friend;
        return members;
    }

    /// <summary>
    /// Answers every entry that it reads, in the same order, and marks those without an account as
    /// not connected. `NameFriends` leaves such entries out instead.
    /// </summary>
    private static JsonObject FindFriends(CareerEvent request) =>
        new()
        {
            [Keys.Friends.Value] = new JsonArray([
                .. ReadFriends(request.Array(Keys.Friends))
                    .Select(friend => new JsonObject
                    {
                        [Keys.UserId.Value] = friend.Id,
                        [Keys.SocialApi.Value] = friend.Network,
                        [Keys.Connected.Value] = FindAccount(request, friend.Network, friend.Id) is not null,
                    }),
            ]),
        };

    /// <summary>
    /// Looks up each player once and carries the result along, so that the filter below can drop
    /// unknown friends before their names are read. That filter is what makes the `!` on the player
    /// valid.
    /// </summary>
    private static JsonObject NameFriends(CareerEvent request) =>
        new()
        {
            [Keys.PlayerProfiles.Value] = new JsonArray([
                .. ReadFriends(request.Array(Keys.PlayerProfiles))
                    .Select(friend =>
                        (
                            friend.Network,
                            friend.Id,
                            Player: FindAccount(request, friend.Network, friend.Id) is { } account ? request.FindPlayer(account) : null
                        )
                    )
                    .Where(static friend => friend.Player is not null)
                    .Select(static friend => new JsonObject
                    {
                        [Keys.SocialApi.Value] = friend.Network,
                        [Keys.UserId.Value] = friend.Id,
                        [Keys.SubstituteNickname.Value] = "",
                        [Keys.PlayerNickname.Value] = PlayerNameFilter.Clean(
                            JsonValues.Text(friend.Player!.Data[Series.Player.Nickname.Value])
                        ),
                    }),
            ]),
        };

    /// <summary>
    /// Gives an address only if the account is linked to a club member and that member has a
    /// picture. In the other cases the text is empty, so the game isn't sent to a picture that
    /// doesn't exist.
    /// </summary>
    private string FindPicture(CareerEvent request, string account) =>
        FindMember(request, account) is { Length: > 0 } member
        && request.Database.Row("SELECT id FROM members WHERE id = @id AND picture <> ''", ("id", member)) is not null
            ? $"{ServiceAddress.Root}{ClubProtocol.PicturesPath}/{member}"
            : "";
}
