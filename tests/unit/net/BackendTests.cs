using System.Net.Http;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

public sealed class BackendTests : IDisposable
{
    private const int Block = 4096;

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-backend-").FullName;
    private ServiceHost _host;
    private HttpMessageInvoker _client;

    public BackendTests() => (_host, _client) = Open();

    [Fact]
    public void RegisteredAccountSurvivesARestart()
    {
        Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(SignIn("otto")));
        JsonObject registered = SendRequest(BackendProtocol.Registration, "otto", "secret");
        Assert.True((bool)registered[BackendProtocol.NewPlayer]!);
        Assert.Equal(registered.ToJsonString(), SendRequest(BackendProtocol.Registration, "otto", "secret").ToJsonString());
        JsonObject again = SendRequest(BackendProtocol.Registration, "otto", "other");
        Assert.Equal(BackendProtocol.Taken, (string?)again[BackendProtocol.Errors]![BackendProtocol.UserNameError]);

        _host.Dispose();
        (_host, _client) = Open();
        JsonObject signedIn = SignIn("otto");
        Assert.Equal((string?)registered[BackendProtocol.UserId], (string?)signedIn[BackendProtocol.UserId]);
        Assert.NotNull(signedIn[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Wallet.Value]);
        // The files contain neither the login nor the password.
        string stored = string.Concat(Directory.EnumerateFiles(_folder).Select(ReadShared));
        Assert.DoesNotContain("secret", stored);
        Assert.DoesNotContain("otto", stored);
    }

    /// <summary>Messages still arrive after the clock was set back. The game must not mistake new messages for old ones.</summary>
    [Fact]
    public void MessagesArriveAfterTheClockWasSetBack()
    {
        using var database = new BackendDatabase(Path.Combine(_folder, "messages", "backend.db"));
        DateTimeOffset now = DateTimeOffset.UnixEpoch.AddYears(50);
        long last = 0;
        Tell("before", now.AddYears(3));
        last = 0;
        JsonNode before = Assert.Single(Hear(received: 0))!;
        Tell("after", now);
        JsonNode after = Assert.Single(Hear((long)before[BackendProtocol.Number]!))!;
        Assert.Equal("after", (string?)after[BackendProtocol.ExtensionCode]);

        // Setting `last` to 0 simulates a restart of the services. The player has already received all messages.
        long received = (long)after[BackendProtocol.Number]!;
        Assert.Empty(Hear(received));
        last = 0;
        Assert.Empty(Hear(received));
        Tell("now", now);
        Assert.Equal("now", (string?)Assert.Single(Hear(received))![BackendProtocol.ExtensionCode]);

        void Tell(string code, DateTimeOffset time) =>
            database.Transact(opened =>
            {
                PlayerMessages.Add(opened, "ada", [new PlayerMessage(code, [], PlayerMessage.NeverExpires)], time, ref last);
                return true;
            });

        JsonArray Hear(long received) => database.Transact(opened => PlayerMessages.Read(opened, "ada", received, now, ref last));
    }

    [Fact]
    public void TrackRecordsKeepTheBestLapTimeAndTopSpeed()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        string session = (string)SignIn("ada")[BackendProtocol.Session]!;
        Drive(lap: 0, speed: 290, metres: 900);
        Drive(lap: 81_500, speed: 280, metres: 5000);
        JsonNode stats = Drive(lap: 82_000, speed: 301, metres: 5000);
        JsonNode track = Assert.Single(stats[Keys.Stats.TracksRecords.Value]!.AsArray())!;
        Assert.Equal(81_500, (int)track[Keys.Stats.LapTimeMS.Value]!);
        Assert.Equal(301, (int)track[Keys.Stats.TopSpeedKMH.Value]!);
        Assert.Equal(10_900, (int)stats[Keys.Stats.TotalDistanceDrivenMeters.Value]!);

        // A drive that is sent several times counts once, even if the services restart in between.
        Assert.Equal(10_900 + 70, Metres(Drive(0, 0, 70, "again")));
        Assert.Equal(10_900 + 70, Metres(Drive(0, 0, 70, "again")));
        _host.Dispose();
        (_host, _client) = Open();
        session = (string)SignIn("ada")[BackendProtocol.Session]!;
        stats = Drive(0, 0, 70, "again");
        Assert.Equal(10_900 + 70, Metres(stats));
        JsonNode stored = SignIn("ada")[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Stats.Value]!;
        Assert.Equal(stats.ToJsonString(), stored.ToJsonString());

        // Only the response to a sign-in contains the login.
        Assert.Equal("ada", (string?)SignIn("ada")[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Login.AuthLogin.Value]);
        session = (string)SignIn("ada")[BackendProtocol.Session]!;
        Assert.DoesNotContain("\"ada\"", SendEvent(session, Keys.Stats.UpdateTrackRecordsEventKey.Value, []).ToJsonString());

        static int Metres(JsonNode stats) => (int)stats[Keys.Stats.TotalDistanceDrivenMeters.Value]!;

        JsonNode Drive(int lap, int speed, int metres, string? id = null) =>
            SendEvent(
                session,
                Keys.Stats.UpdateTrackRecordsEventKey.Value,
                new JsonObject
                {
                    [Keys.Stats.TrackUID.Value] = 7,
                    [Keys.Stats.LapTimeMS.Value] = lap,
                    [Keys.Stats.TopSpeedKMH.Value] = speed,
                    [Keys.Stats.DistanceDrivenMeters.Value] = metres,
                },
                id
            )[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Stats.Value]!;
    }

    [Fact]
    public void OnlyServicesForDevelopersAcceptDeveloperRequests()
    {
        var credit = new JsonObject { [Keys.Type.Value] = Keys.Wallet.KivoTickets.Value, [Keys.Value.Value] = 250 };
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        Assert.NotNull(SendEvent(NewSession(), "DBG_CreditCurrency", credit)[BackendProtocol.Errors]);
        Assert.NotNull(SendEvent(NewSession(), "UTIL_ResetPlayer", [])[BackendProtocol.Errors]);

        _host.Dispose();
        (_host, _client) = Open(forDevelopers: true);
        JsonNode answer = SendEvent(NewSession(), "DBG_CreditCurrency", credit.DeepClone().AsObject())[BackendProtocol.ScriptData]!;
        Assert.Equal(250, (int)answer[Keys.Wallet.Balance.Value]!);
        Assert.Equal(250, Tickets(answer));
        Assert.Equal(0, Tickets(SendEvent(NewSession(), "UTIL_ResetPlayer", [])[BackendProtocol.ScriptData]!));
        SendEvent(NewSession(), "DBG_SetPlayerDateOffsetMS", new JsonObject { [Keys.Offset.Value] = 86_400_000L });
        Assert.Equal(86_400_000L, (long?)SignIn("ada")[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Offset.Value]);

        // Services that aren't for developers have one clock for all players.
        _host.Dispose();
        (_host, _client) = Open();
        Assert.Null(SignIn("ada")[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Offset.Value]);

        string NewSession() => (string)SignIn("ada")[BackendProtocol.Session]!;

        static int Tickets(JsonNode answer) => (int)answer[Keys.JsonKey.Value]![Keys.Player.Wallet.Value]![Keys.Wallet.KivoTickets.Value]!;
    }

    [Fact]
    public void WrongPasswordsLockTheAccount()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        for (int i = 0; i < 10; i++)
            Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(SendRequest(BackendProtocol.Authentication, "ada", $"guess {i}")));
        Assert.Equal(BackendProtocol.Locked, ErrorOf(SignIn("ada")));
    }

    [Fact]
    public void NewSignInEndsThePreviousSession()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        string first = (string)SignIn("ada")[BackendProtocol.Session]!;
        Assert.NotNull(RequestTime(first)[BackendProtocol.ScriptData]);
        string second = (string)SignIn("ada")[BackendProtocol.Session]!;
        Assert.NotNull(RequestTime(first)[BackendProtocol.Errors]);
        Assert.NotNull(RequestTime("nonsense")[BackendProtocol.Errors]);
        Assert.NotNull(RequestTime(second)[BackendProtocol.ScriptData]);
    }

    /// <summary>Invalid requests can't stop the services or change the data of other players.</summary>
    [Fact]
    public void InvalidRequestsDoNotChangeOtherPlayersData()
    {
        foreach (string login in new[] { "ada", "eve" })
            SendRequest(BackendProtocol.Registration, login, "secret");
        string session = (string)SignIn("eve")[BackendProtocol.Session]!;
        SendEvent((string)SignIn("ada")[BackendProtocol.Session]!, Keys.Stats.UpdateTrackRecordsEventKey.Value, Drive());
        string before = ReadPlayer("ada");
        int reports = 0;
        _host.Failed += (_, _) => Interlocked.Increment(ref reports);
        string sound = Event(session, Keys.Stats.UpdateTrackRecordsEventKey.Value, Drive(), "id").ToJsonString();
        var chance = new Random(7);
        for (int i = 0; i < 3000; i++)
        {
            char[] damaged = sound.ToCharArray();
            for (int changes = chance.Next(1, 5); changes > 0; changes--)
                damaged[chance.Next(damaged.Length)] = (char)chance.Next(' ', 127);
            Post(
                i % 10 == 0 ? BackendProtocol.MessagesPath : BackendProtocol.Path,
                new string(damaged, 0, chance.Next(damaged.Length / 2, damaged.Length))
            );
            Post(BackendProtocol.Path, new string(damaged));
        }
        Assert.Equal(before, ReadPlayer("ada"));
        Assert.InRange(reports, 1, 30);

        static JsonObject Drive() => new() { [Keys.Stats.TrackUID.Value] = 7, [Keys.Stats.DistanceDrivenMeters.Value] = 5000 };

        string ReadPlayer(string login)
        {
            JsonObject player = SignIn(login)[BackendProtocol.ScriptData]![Keys.JsonKey.Value]!.AsObject();
            player.Remove(Keys.Player.LastLoginDate.Value);
            return player.ToJsonString();
        }
    }

    /// <summary>The player keeps their account, no matter which part of the file is damaged.</summary>
    [Fact]
    public void AccountSurvivesDamageAnywhereInTheDatabase()
    {
        string id = (string)SendRequest(BackendProtocol.Registration, "ada", "secret")[BackendProtocol.UserId]!;
        SignIn("ada");
        _host.Dispose();
        string file = Path.Combine(_folder, "backend.db");
        byte[] whole = File.ReadAllBytes(file);
        Assert.InRange(whole.Length, 5 * Block, 50 * Block);
        for (int start = 0; start < whole.Length; start += Block / 2)
        {
            byte[] damaged = [.. whole];
            damaged.AsSpan(start, Math.Min(Block, whole.Length - start)).Fill((byte)(start % Block == 0 ? 0 : 'x'));
            File.WriteAllBytes(file, damaged);
            (_host, _client) = Open();
            JsonObject player = SignIn("ada");
            Assert.Equal(id, (string?)player[BackendProtocol.UserId]);
            Assert.NotNull(player[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Wallet.Value]);
            _host.Dispose();
        }
        Assert.NotEmpty(Directory.GetFiles(_folder, "*.damaged"));
        // Also damage single bytes of the file's header. With some wrong values, the services can read the file but not write it.
        for (int place = 16; place < 60; place++)
        {
            byte[] damaged = [.. whole];
            damaged[place] = 0x55;
            File.WriteAllBytes(file, damaged);
            (_host, _client) = Open();
            Assert.Equal(id, (string?)SignIn("ada")[BackendProtocol.UserId]);
            _host.Dispose();
        }
    }

    /// <summary>Data that is nested too deeply is rejected. The services could store it, but not read it again.</summary>
    [Fact]
    public void DeeplyNestedRequestIsRejected()
    {
        SendRequest(BackendProtocol.Registration, "eve", "secret");
        string session = (string)SignIn("eve")[BackendProtocol.Session]!;
        Assert.Equal("", Post(BackendProtocol.Path, Nest(60)));
        Assert.NotEqual("", Post(BackendProtocol.Path, Nest(20)));

        JsonObject Nest(int levels)
        {
            JsonNode nested = new JsonArray();
            for (int i = 0; i < levels; i++)
                nested = new JsonArray(nested);
            return Event(session, Keys.Time.GetServerTimeEventKey.Value, new JsonObject { ["nested"] = nested }, id: null);
        }
    }

    /// <summary>The account of a signed-in player is missing from the database. The player has to sign in again.</summary>
    [Fact]
    public void SessionOfAMissingAccountIsNotAuthorized()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        string session = (string)SignIn("ada")[BackendProtocol.Session]!;
        Change("account = account; DELETE FROM players; DELETE FROM accounts");
        for (int i = 0; i < 3; i++)
        {
            Assert.Equal(
                BackendProtocol.NotAuthorized,
                (string?)RequestTime(session)[BackendProtocol.Errors]![BackendProtocol.Authentication]
            );
        }
        Assert.Empty(Directory.GetFiles(_folder, "*.damaged"));
    }

    /// <summary>
    /// A game that has lost its login registers with a new one. On the services' own machine, it gets the account of the player who last signed in
    /// there.
    /// </summary>
    [Fact]
    public void MachineOwnerKeepsTheAccountAfterLosingTheLogin()
    {
        string eve = IdOf(SendRequest(BackendProtocol.Registration, "eve", "eve"));
        string ada = IdOf(SendRequest(BackendProtocol.Registration, "ada", "ada"));
        foreach (string login in new[] { "eve", "ada" })
            Enter(login);
        for (int i = 0; i < 2; i++)
            Assert.Equal(ada, IdOf(Register("ada again", hasLostLogin: true)));
        Assert.Equal((ada, eve), (IdOf(Enter("ada again")), IdOf(Enter("eve"))));
        Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(Enter("ada")));
        Assert.DoesNotContain(IdOf(Register("zoe", hasLostLogin: false)), (string[])[ada, eve]);

        // A request from another machine can't be trusted.
        using var services = new GameServices(_host, new HttpClientHandler(), overWebServer: true);
        _client = new HttpMessageInvoker(services.Handler);
        Assert.DoesNotContain(IdOf(Register("mallory", hasLostLogin: true)), (string[])[ada, eve]);

        static string IdOf(JsonObject answer) => (string)answer[BackendProtocol.UserId]!;

        JsonObject Enter(string login) => SendRequest(BackendProtocol.Authentication, login, login);

        JsonObject Register(string login, bool hasLostLogin) =>
            SendRequest(
                new JsonObject
                {
                    [BackendProtocol.Kind] = BackendProtocol.Registration,
                    [BackendProtocol.UserName] = login,
                    [BackendProtocol.Password] = login,
                    [BackendProtocol.HasLostLogin] = hasLostLogin,
                }
            );
    }

    /// <summary>
    /// If the stored password is damaged, repeated sign-ins from other machines lock the account. On the services' own machine, the player can still
    /// sign in.
    /// </summary>
    [Fact]
    public void OwnerCanSignInWithADamagedStoredPassword()
    {
        string ada = (string)SendRequest(BackendProtocol.Registration, "ada", "secret")[BackendProtocol.UserId]!;
        SignIn("ada");
        Change(
            "account = account; UPDATE accounts SET password = (CASE WHEN password LIKE '7%' THEN '8' ELSE '7' END) || substr(password, 2)"
        );
        HttpMessageInvoker own = _client;
        using var services = new GameServices(_host, new HttpClientHandler(), overWebServer: true);
        _client = new HttpMessageInvoker(services.Handler);
        for (int i = 0; i < 10; i++)
            Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(SignIn("ada")));
        Assert.Equal(BackendProtocol.Locked, ErrorOf(SignIn("ada")));
        _client = own;
        Assert.Equal(ada, (string?)SignIn("ada")[BackendProtocol.UserId]);
    }

    /// <summary>The owner's login can be repaired if only its name or only its password is damaged.</summary>
    [Theory]
    [InlineData("accounts", "user_name")]
    [InlineData("accounts", "password")]
    [InlineData("logins", "user_name")]
    [InlineData("logins", "password")]
    public void LoginIsRepairedIfOnlyItsNameOrPasswordIsDamaged(string table, string damaged)
    {
        using var database = new BackendDatabase(Path.Combine(_folder, "logins", "backend.db"));
        var accounts = new Accounts(database, TimeProvider.System);
        Assert.True(accounts.Register("ada", "ada", "{}", out string id));
        string added = database.Transact(opened => Accounts.AddLogin(opened, id));
        string login = table == "logins" ? added : "ada";
        accounts.StoreOwner(id);
        database.Transact(opened =>
            opened.Run($"UPDATE {table} SET {damaged} = (CASE WHEN {damaged} LIKE '7%' THEN '8' ELSE '7' END) || substr({damaged}, 2)")
        );
        Assert.Equal(BackendProtocol.Unrecognised, accounts.SignIn(login, login, out _));
        Assert.False(accounts.RepairLogin("eve", "eve"));
        Assert.True(accounts.RepairLogin(login, login));
        foreach (string good in new[] { "ada", added })
        {
            Assert.Null(accounts.SignIn(good, good, out Account? account));
            Assert.Equal(id, account!.Id);
        }
    }

    /// <summary>Without a copy, the services keep everything that can still be read.</summary>
    [Fact]
    public void ReadableAccountsSurviveDatabaseDamageWithoutACopy()
    {
        for (int i = 0; i < 20; i++)
            SendRequest(BackendProtocol.Registration, $"player {i}", "secret");
        _host.Dispose();
        File.Delete(Path.Combine(_folder, "backend.db.copy"));
        using (FileStream file = File.OpenWrite(Path.Combine(_folder, "backend.db")))
        {
            file.Position = file.Length / 2 / Block * Block;
            file.Write(new byte[Block]);
        }
        (_host, _client) = Open();
        int found = Enumerable.Range(0, 20).Count(i => SignIn($"player {i}")[BackendProtocol.UserId] is not null);
        Assert.InRange(found, 10, 20);
    }

    /// <summary>Players of earlier versions keep their data. Missing data is added as for a new player.</summary>
    [Fact]
    public void MissingPlayerDataIsAddedAtSignIn()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        Change("""data = '{ "nickname": "Ada", "wallet": null, "vehicle": { "modelDescUID": 29029 }, "ranking": { "leagueTier": 4 } }'""");
        JsonObject signedIn = SignIn("ada");
        JsonObject player = signedIn[BackendProtocol.ScriptData]![Keys.JsonKey.Value]!.AsObject();
        Assert.Null(
            SendEvent(
                (string)signedIn[BackendProtocol.Session]!,
                Keys.Stats.UpdateTrackRecordsEventKey.Value,
                new JsonObject { [Keys.Stats.TrackUID.Value] = 7, [Keys.Stats.DistanceDrivenMeters.Value] = 5 }
            )[BackendProtocol.Errors]
        );
        Assert.Empty(Players.CreateNew().Select(static part => part.Key).Except(player.Select(static part => part.Key)));
        Assert.Equal("Ada", (string?)player["nickname"]);
        Assert.Equal(29029, (int)player["vehicle"]!["modelDescUID"]!);
        Assert.Equal(4, (int)player["ranking"]!["leagueTier"]!);
        Assert.Equal(9, (int)player["ranking"]!["highestLeagueReached"]!);
        Assert.Equal(0, (int)player["wallet"]!["xp"]!);
    }

    [Theory]
    [InlineData("DATA_UpdateTrackRecords", """{ "trackUID": 7, "distanceDrivenMeters": -5 }""", "distanceDrivenMeters")]
    [InlineData("DATA_UpdateTrackRecords", """{ "trackUID": 7, "distanceDrivenMeters": 9223372036854775807 }""", "distanceDrivenMeters")]
    [InlineData("DATA_UpdateTrackRecords", """{ "trackUID": 7, "lapTimeMS": "fast" }""", "distanceDrivenMeters")]
    [InlineData("DATA_UpdateTrackRecords", """{ "trackUID": 8, "distanceDrivenMeters": 5 }""", "trackUID")]
    [InlineData("VEH_UpdateVehicle", """{ "modelDescUID": 29027 }""", "modelDescUID")]
    [InlineData("VEH_UpdateVehicle", """{ "modelDescUID": 29031 }""", null)]
    [InlineData("VEH_UpdateVehicle", """{ "modelDescUID": 23522 }""", null)]
    [InlineData("DATA_ChangePlayerDetails", """{ "nickname": "ADA" }""", null)]
    [InlineData("DATA_ChangePlayerDetails", """{ "nickname": "<B>ADA" }""", "nickname")]
    [InlineData("DATA_ChangePlayerDetails", """{ "nickname": "N00B" }""", "nickname")]
    [InlineData(
        "DATA_ChangePlayerDetails",
        """{ "nickname": "ADA", "shortName": "ADA", "number": 7, "helmet": 9, "flagCountryCode": "GB", "gamertagBanner": -1, "gamertagBadge": -1 }""",
        "helmet"
    )]
    [InlineData(
        "DATA_ChangePlayerDetails",
        """{ "nickname": "ADA", "shortName": "ADA", "number": 7, "helmet": 8, "flagCountryCode": "XX", "gamertagBanner": -1, "gamertagBadge": -1 }""",
        "flagCountryCode"
    )]
    [InlineData(
        "DATA_ChangePlayerDetails",
        """{ "nickname": "ADA", "shortName": "ADA", "number": 7, "helmet": 8, "flagCountryCode": "GB", "gamertagBanner": 1, "gamertagBadge": -1 }""",
        null
    )]
    [InlineData(
        "DATA_ChangePlayerDetails",
        """{ "nickname": "ADA", "shortName": "ADA", "number": 7, "helmet": 8, "flagCountryCode": "GB", "gamertagBanner": 1, "gamertagBadge": 1 }""",
        "gamertagBadge"
    )]
    public void InvalidPlayerDataIsRefused(string key, string attributes, string? refusal)
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        Change("""data = '{ "inventory": { "Vehicle": [ { "26720": 1 } ] } }'""");
        string session = (string)SignIn("ada")[BackendProtocol.Session]!;
        JsonNode? errors = SendEvent(session, key, JsonNode.Parse(attributes)!.AsObject())[BackendProtocol.Errors];
        Assert.Equal(refusal, errors?.AsObject().Single().Key);
    }

    [Fact]
    public void DatabaseRepairDuringPlayIsReportedToThePlayer()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        // The machine's clock was set back, so the last login is in the future.
        Change("data = substr(data, 9); UPDATE accounts SET last_login = 4102444800000");
        JsonObject player = SignIn("ada");
        Assert.NotNull(player[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Wallet.Value]);
        string news = Post(
            BackendProtocol.MessagesPath,
            new JsonObject { [BackendProtocol.Session] = (string?)player[BackendProtocol.Session] }
        );
        Assert.Equal(BackendProtocol.Restored, (string?)Assert.Single(JsonNode.Parse(news)!.AsArray())![BackendProtocol.ExtensionCode]);
    }

    [Fact]
    public void MaintenanceIsAnnouncedToSignedInPlayers()
    {
        SendRequest(BackendProtocol.Registration, "ada", "secret");
        CloseAt(DateTime.UtcNow.AddHours(2));
        JsonObject signedIn = SignIn("ada");
        Assert.True((long)signedIn[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Login.NextMaintenanceDate.Value]! > 0);
        Assert.Equal(0, ReadState());

        CloseAt(DateTime.UtcNow.AddMinutes(-1));
        string news = Post(
            BackendProtocol.MessagesPath,
            new JsonObject { [BackendProtocol.Session] = (string?)signedIn[BackendProtocol.Session] }
        );
        Assert.Equal(
            Keys.Login.MaintenanceTriggerExtensionCode.Value,
            (string?)Assert.Single(JsonNode.Parse(news)!.AsArray())![BackendProtocol.ExtensionCode]
        );
        Assert.Equal(1, ReadState());

        void CloseAt(DateTime time) =>
            File.WriteAllText(
                Path.Combine(_folder, "directory.json"),
                $$"""[{ "c": "live", "s": 0, "acv": ["1.0.0"], "close": "{{time:yyyy-MM-ddTHH:mm}}" }]"""
            );

        int ReadState() => (int)JsonNode.Parse(Post("/" + ServerDirectory.ROOT_SERVER_JSON_FILE_NAME, ""))![0]![ServerDirectory.STATE_KEY]!;
    }

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private (ServiceHost, HttpMessageInvoker) Open(bool forDevelopers = false)
    {
        ServiceHost host = GameServices.CreateHost(
            _folder,
            new GameRules
            {
                Tracks = [7],
                CarModels = { [26720] = 29031 },
                Identity = new IdentityRules
                {
                    MaxNicknameLength = 16,
                    MaxShortNameLength = 3,
                    Numbers = [7],
                    Helmets = [8],
                    Banners = [1],
                    Flags = ["GB"],
                    Spellings = { ["0"] = "O" },
                    ForbiddenParts = ["NOOB"],
                },
            },
            forDevelopers
        );
        return (host, new HttpMessageInvoker(new GameServices(host, new HttpClientHandler()).Handler));
    }

    /// <summary>Changes the database directly, without the services.</summary>
    /// <param name="players">The SQL after "UPDATE players SET". Further statements may follow.</param>
    private void Change(string players)
    {
        using var other = new SqliteConnection($"Data Source={Path.Combine(_folder, "backend.db")};Pooling=false");
        other.Open();
        new SqliteCommand($"UPDATE players SET {players}", other).ExecuteNonQuery();
    }

    private static string ReadShared(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[stream.Length];
        stream.ReadExactly(content);
        return Encoding.Latin1.GetString(content);
    }

    private static string? ErrorOf(JsonObject answer) => (string?)answer[BackendProtocol.Errors]?[BackendProtocol.Details];

    private JsonObject SignIn(string login) => SendRequest(BackendProtocol.Authentication, login, "secret");

    private JsonObject SendRequest(string kind, string login, string password) =>
        SendRequest(
            new JsonObject
            {
                [BackendProtocol.Kind] = kind,
                [BackendProtocol.UserName] = login,
                [BackendProtocol.Password] = password,
            }
        );

    private JsonObject RequestTime(string session) => SendEvent(session, Keys.Time.GetServerTimeEventKey.Value, []);

    private JsonObject SendEvent(string session, string key, JsonObject attributes, string? id = null) =>
        SendRequest(Event(session, key, attributes, id));

    private static JsonObject Event(string session, string key, JsonObject attributes, string? id) =>
        new()
        {
            [BackendProtocol.Kind] = BackendProtocol.Event,
            [BackendProtocol.Session] = session,
            [BackendProtocol.RequestId] = id ?? Guid.NewGuid().ToString("N"),
            [BackendProtocol.EventKey] = key,
            [BackendProtocol.Attributes] = attributes,
        };

    private JsonObject SendRequest(JsonObject request) => JsonNode.Parse(Post(BackendProtocol.Path, request))!.AsObject();

    private string Post(string path, JsonObject request) => Post(path, request.ToJsonString());

    private string Post(string path, string request)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + path)
        {
            Content = new FormUrlEncodedContent([new(BackendProtocol.Field, request)]),
        };
        using HttpResponseMessage answer = _client.SendAsync(message, CancellationToken.None).Result;
        return answer.Content.ReadAsStringAsync().Result;
    }
}
