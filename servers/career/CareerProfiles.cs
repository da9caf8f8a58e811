using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores the players' careers, and shows their public parts to other players.</summary>
internal sealed class CareerProfiles(CareerRules rules, CareerLeagues leagues)
{
    // Maximum numbers of characters.
    private const int MaxPlayerLength = 16 * 1024, MaxCarsLength = 64 * 1024, MaxSeasonsLength = 32 * 1024;
    /// <summary>Maximum number of stars for a race.</summary>
    public const int MaxStars = 3;

    private const int MaxFriends = 500;

    /// <summary>
    /// Names of the networks in which players have IDs. `ClubName` in requests and `ClubLinks` in stored links both mean the club, the social network
    /// of this host. `OwnName` means the accounts of this host.
    /// </summary>
    private const string ClubName = "Facebook", ClubLinks = "FB", OwnName = "Dunvik";

    private readonly JsonObject _newPlayer = Players.Parse(rules.NewPlayer) ?? [];

    public void AddTo(CareerService career)
    {
        const string users = QuorServer.EndPoints.PlayerProfileEndPoint;
        career.On(users, QuorServer.Actions.SetPlayerProfileAction, SetPlayer);
        career.On(users, QuorServer.Actions.SetPlayerProgressionAction, asked =>
        {
            if (asked.Array(Keys.PlayerProgression) is not { } told) return asked.Refuse();
            Merge(asked.Career, told);
            return [];
        });
        career.On(users, QuorServer.Actions.GetPlayerProfileAction, WriteOtherProfile);
        career.On(users, QuorServer.Actions.GetConnectedFriendsAction, FindFriends);
        career.On(users, QuorServer.Actions.GetNicknamesAction, NameFriends);
        career.On(users, QuorServer.Actions.GetPlayerImageAction, asked =>
            new JsonObject { [Keys.Image.Value] = FindAccount(asked, OwnName, asked.Text(Keys.LogAuthLogin)) is { } account ? FindPicture(asked, account) : "" });
        career.On(QuorServer.EndPoints.EventEndPoint, QuorServer.Actions.DiscoverZoneAction, asked =>
        {
            Merge(asked.Career, [new JsonObject { [Keys.UID.Value] = asked.Int(Keys.UID), [Keys.Discovered.Value] = asked.Text(Keys.Discovered) }]);
            return [];
        });
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.GetPlayerVehiclesAction, static asked =>
            new JsonObject { [Keys.Vehicles.Value] = asked.Career[Keys.Vehicles.Value]?.DeepClone() ?? new JsonArray() });
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.SetPlayerVehiclesAction, static asked => SetCars(asked, isWhole: true));
        career.On(QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.UpdatePlayerVehiclesAction, static asked => SetCars(asked, isWhole: false));
        career.On(QuorServer.EndPoints.SeasonalEventEndPoint, QuorServer.Actions.SetSeasonalEventAction, static asked =>
            StoreValue(asked, Keys.SeasonalContentProfiles, asked.Array(Keys.SeasonalContentProfiles), MaxSeasonsLength));
    }

    /// <summary>Returns everything that the player's own game reads when it signs in.</summary>
    public JsonObject WriteCareer(CareerEvent asked, Account account)
    {
        JsonObject career = asked.Career;
        return new JsonObject
        {
            [Keys.LogQuorPlayer.Value] = WriteProfile(asked.Player, career, account),
            [Keys.Vehicles.Value] = career[Keys.Vehicles.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.JobProfile.Value] = new JsonArray(),
            [Keys.Wallets.Value] = new JsonObject { [Series.Player.Wallet.Value] = asked.Player.Data[Series.Player.Wallet.Value]!.DeepClone() },
            [Keys.Rewards.Value] = career[Keys.Rewards.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.PlayerProgression.Value] = career[Keys.PlayerProgression.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.PurchasedContexts.Value] = new JsonObject { [Keys.Contexts.Value] = new JsonArray() },
            [Keys.Achievements.Value] = new JsonArray(),
            [Keys.Inventory.Value] = new JsonObject(),
            [Keys.SeasonalContentProfiles.Value] = career[Keys.SeasonalContentProfiles.Value]?.DeepClone() ?? new JsonArray(),
        };
    }

    /// <summary>Returns the number of stars that the player has won on the map.</summary>
    public static int CountStars(JsonObject career) => (career[Keys.PlayerProgression.Value] as JsonArray ?? [])
        .SelectMany(static zone => zone?[Keys.Events.Value] as JsonArray ?? []).SelectMany(static cup => cup?[Keys.Races.Value] as JsonArray ?? [])
        .Sum(static race => JsonValues.Int(race?[Keys.PlayerStars.Value]));

    /// <summary>Finds an account by its public ID, or by the player's ID in the club. Returns null if there is none.</summary>
    public static string? FindAccount(CareerEvent asked, string network, string id) => network switch
    {
        OwnName => id.Length > 0 && asked.FindPlayer(id) is not null ? id : null,
        ClubName => asked.Player.Links.FindAccount(ClubLinks, id),
        _ => null,
    };

    /// <summary>Returns a player's ID in the club, or an empty text.</summary>
    public static string FindMember(CareerEvent asked, string account) => asked.Player.Links.FindMember(ClubLinks, account);

    private static JsonObject StoreValue(CareerEvent asked, Server.Parameter key, JsonNode? told, int longest)
    {
        if (told is null || told.ToJsonString().Length > longest) return asked.Refuse();
        asked.Career[key.Value] = told.DeepClone();
        return [];
    }

    private JsonObject WriteProfile(PlayerChange player, JsonObject career, Account account)
    {
        var told = (JsonObject)_newPlayer.DeepClone();
        foreach ((string key, JsonNode? value) in career[Keys.LogQuorPlayer.Value] as JsonObject ?? []) told[key] = value?.DeepClone();
        told[Series.Login.IsARealLiveServer.Value] = false;
        told[Series.Login.NextMaintenanceDate.Value] = 0;
        told[Series.Player.DebugLog.Value] = false;
        told[Series.Player.VipSubscriptionEndDate.Value] = 0;
        told[Series.Login.AuthLogin.Value] = account.Id;
        told[Series.Player.Nickname.Value] = PlayerNameFilter.Clean(JsonValues.Text(player.Data[Series.Player.Nickname.Value]));
        told[Keys.FlagCountryCode.Value] = JsonValues.Text(player.Data[Series.Player.FlagCountryCode.Value]);
        told[Keys.PlayerCreationDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(account.Created));
        told[Keys.PlayerLastLoginDate.Value] = CareerEvent.Write(DateTimeOffset.FromUnixTimeMilliseconds(account.LastLogin));
        return told;
    }

    /// <summary>Stores the player's profile. Ignores values that a new player's profile doesn't contain.</summary>
    private JsonObject SetPlayer(CareerEvent asked)
    {
        if (asked.Object(Keys.LogQuorPlayer) is not { } told) return asked.Refuse();
        JsonObject kept = asked.Career[Keys.LogQuorPlayer.Value] as JsonObject is { } known ? (JsonObject)known.DeepClone() : [];
        foreach ((string key, JsonNode? value) in told)
            if (_newPlayer.ContainsKey(key)) kept[key] = value?.DeepClone();
        return StoreValue(asked, Keys.LogQuorPlayer, kept, MaxPlayerLength);
    }

    /// <summary>Stores the player's cars. A car replaces the stored car with the same ID.</summary>
    /// <param name="isWhole">Whether the request contains all cars. Otherwise, the other stored cars are kept.</param>
    private static JsonObject SetCars(CareerEvent asked, bool isWhole)
    {
        if (asked.Array(Keys.Vehicles) is not { } told) return asked.Refuse();
        // Cars that are lent for an event aren't stored.
        if (asked.Parameters.ContainsKey(Keys.SeasonalContentDescriptionUID.Value)) return [];
        var cars = new JsonArray();
        foreach (JsonNode? car in isWhole ? [] : asked.Career[Keys.Vehicles.Value] as JsonArray ?? [])
            if (!told.Any(changed => NumberOf(changed) == NumberOf(car))) cars.Add(car?.DeepClone());
        foreach (JsonNode? car in told.OfType<JsonObject>()) cars.Add(car.DeepClone());
        return StoreValue(asked, Keys.Vehicles, cars, MaxCarsLength);

        static string NumberOf(JsonNode? car) => JsonValues.Text((car as JsonObject)?[Keys.UID.Value]);
    }

    /// <summary>Merges the reported progress into the career. No stars or discoveries are lost.</summary>
    private void Merge(JsonObject career, JsonArray told)
    {
        JsonArray known = career[Keys.PlayerProgression.Value] as JsonArray ?? [];
        career[Keys.PlayerProgression.Value] = new JsonArray([.. rules.Zones.Select(zone =>
        {
            JsonObject? had = Find(known, zone.Id), has = Find(told, zone.Id);
            return had is null && has is null ? null : new JsonObject
            {
                [Keys.UID.Value] = zone.Id, [Keys.Discovered.Value] = IsDiscovered(had) || IsDiscovered(has),
                [Keys.Events.Value] = new JsonArray([.. zone.Championships.Select(cup =>
                {
                    JsonObject? hadCup = FindIn(had, Keys.Events, cup.Key), hasCup = FindIn(has, Keys.Events, cup.Key);
                    return hadCup is null && hasCup is null ? null : new JsonObject
                    {
                        [Keys.UID.Value] = cup.Key, [Keys.Races.Value] = new JsonArray([.. cup.Value.Select(race => new JsonObject
                        {
                            [Keys.UID.Value] = race,
                            [Keys.PlayerStars.Value] = Math.Max(StarsOf(FindIn(hadCup, Keys.Races, race)), StarsOf(FindIn(hasCup, Keys.Races, race))),
                        })]),
                    };
                }).OfType<JsonObject>()]),
            };
        }).OfType<JsonObject>()]);

        static JsonObject? Find(JsonArray? entries, int id) => entries?.OfType<JsonObject>().FirstOrDefault(entry => JsonValues.Int(entry[Keys.UID.Value]) == id);
        static JsonObject? FindIn(JsonObject? entry, Server.Parameter list, int id) => Find(entry?[list.Value] as JsonArray, id);
        static bool IsDiscovered(JsonObject? zone) => JsonValues.Text(zone?[Keys.Discovered.Value]).Equals("true", StringComparison.OrdinalIgnoreCase);
        static int StarsOf(JsonObject? race) => Math.Clamp(JsonValues.Int(race?[Keys.PlayerStars.Value]), 0, MaxStars);
    }

    /// <summary>Returns the public profile, stars, league and experience of another player, but not their money.</summary>
    private JsonObject WriteOtherProfile(CareerEvent asked)
    {
        if (FindAccount(asked, asked.Text(Keys.SocialApi), asked.Text(Keys.LogAuthLogin)) is not { } account || asked.FindPlayer(account) is not { } player)
            return asked.Refuse(404);
        JsonObject career = asked.CareerOf(account);
        return new JsonObject
        {
            // Pass an empty career, because the profile that the other player's game has stored isn't public.
            [Keys.LogQuorPlayer.Value] = WriteProfile(player, [], new Account(account, 0, 0)),
            [Keys.PlayerProgression.Value] = career[Keys.PlayerProgression.Value]?.DeepClone() ?? new JsonArray(),
            [Keys.AvailableEvents.Value] = new JsonObject { [Keys.Leagues.Value] = leagues.WriteLeague(asked, account) },
            [Keys.Wallets.Value] = new JsonObject
            {
                [Series.Player.Wallet.Value] = new JsonObject
                {
                    [Series.Wallet.ResourcePoints.Value] = 0, [Series.Wallet.KivoTickets.Value] = 0,
                    [Series.Wallet.XP.Value] = JsonValues.Int(player.Data[Series.Player.Wallet.Value]?[Series.Wallet.XP.Value]),
                },
            },
        };
    }

    private static IEnumerable<(string Network, string Id)> ReadFriends(JsonArray? told) => (told ?? []).OfType<JsonObject>().Take(MaxFriends)
        .Select(static entry => (JsonValues.Text(entry[Keys.SocialApi.Value]), JsonValues.Text(entry[Keys.UserId.Value])));

    /// <summary>Returns the accounts of the friends who have one on this host.</summary>
    public static IEnumerable<string> FindAccounts(CareerEvent asked, JsonArray? friends) => FindMembers(asked, friends).Keys;

    /// <summary>Returns friends by account, with the ID by which the requesting player knows them.</summary>
    public static Dictionary<string, (string Network, string Id)> FindMembers(CareerEvent asked, JsonArray? friends)
    {
        var members = new Dictionary<string, (string Network, string Id)>();
        foreach ((string Network, string Id) friend in ReadFriends(friends))
            if (FindAccount(asked, friend.Network, friend.Id) is { } account) members[account] = friend;
        return members;
    }

    private static JsonObject FindFriends(CareerEvent asked) => new()
    {
        [Keys.Friends.Value] = new JsonArray([.. ReadFriends(asked.Array(Keys.Friends)).Select(friend => new JsonObject
        {
            [Keys.UserId.Value] = friend.Id, [Keys.SocialApi.Value] = friend.Network, [Keys.Connected.Value] = FindAccount(asked, friend.Network, friend.Id) is not null,
        })]),
    };

    private static JsonObject NameFriends(CareerEvent asked) => new()
    {
        [Keys.PlayerProfiles.Value] = new JsonArray([.. ReadFriends(asked.Array(Keys.PlayerProfiles))
            .Select(friend => (friend.Network, friend.Id, Player: FindAccount(asked, friend.Network, friend.Id) is { } account ? asked.FindPlayer(account) : null))
            .Where(static friend => friend.Player is not null).Select(static friend => new JsonObject
            {
                [Keys.SocialApi.Value] = friend.Network, [Keys.UserId.Value] = friend.Id, [Keys.SubstituteNickname.Value] = "",
                [Keys.PlayerNickname.Value] = PlayerNameFilter.Clean(JsonValues.Text(friend.Player!.Data[Series.Player.Nickname.Value])),
            })]),
    };

    private string FindPicture(CareerEvent asked, string account) => FindMember(asked, account) is { Length: > 0 } member
        && asked.Database.Row("SELECT id FROM members WHERE id = @id AND picture <> ''", ("id", member)) is not null
            ? $"{ServiceAddress.Root}{ClubProtocol.PicturesPath}/{member}" : "";
}
