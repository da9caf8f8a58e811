using Database;
using Microsoft.Data.Sqlite;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Single.UI;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>What players have achieved stays theirs, whatever happens to the device and the services.</summary>
public sealed class PlayerProgressTests : ShippedGameTest
{
    [Fact]
    public void DistanceAndRecordsAreStoredOnceAfterALostConnection()
    {
        int track = Start();
        // The game sends a new player's flag to the services, so that other players see it too.
        Await(() => Read("$.flagCountryCode") == ((KivoPlayerProfile)Manager.PlayerProfile!).ShownFlagCountryCode, "the flag");
        KivoPlayerStats.UpdateTrackRecords(track, 81_500, 280, 5000);
        // A player who only reverses on the grid and then leaves has driven a negative distance.
        KivoPlayerStats.UpdateTrackRecords(track, 0, 9, -5);
        Await(() => KivoPlayerStats.JoinedGPEventsCount == 0 && !StoredPrefsHelper.TryGetString("UnconfirmedDrives", out _), "the answer");
        Assert.Empty(Errors);
        // Simulate another device.
        StoredPrefsHelper.ResetAll();

        Start();
        Assert.Equal(new KivoTrackRecords(track, 81_500, 280), KivoPlayerStats.GetTrackRecords(track));
        IsNetworkCut = true;
        KivoPlayerStats.UpdateTrackRecords(track, 90_000, 301, 700);
        StepFrames(120);
        Assert.Equal(5700, KivoPlayerStats.TotalDistanceDrivenMeters);

        IsNetworkCut = false;
        Start();
        ClearErrors();
        Await(() => !StoredPrefsHelper.TryGetString("UnconfirmedDrives", out _), "the answer");
        StoredPrefsHelper.ResetAll();
        Start();
        Assert.Equal(new KivoTrackRecords(track, 81_500, 301), KivoPlayerStats.GetTrackRecords(track));
        Assert.Equal(5700, KivoPlayerStats.TotalDistanceDrivenMeters);
    }

    /// <summary>
    /// The map refunds 100 points, which the player spends before returning to the main menu. The menu doesn't show the balance from before.
    /// </summary>
    [Fact]
    public void MenuShowsTheCurrentBalanceAfterARefundOnTheMap()
    {
        Start();
        float balance = ((KivoPlayerProfile)Manager.PlayerProfile!).WalletProfile.ResourcePoints;
        List<(int Change, int Balance)> changes = [];
        KivoPlayerInfoManager.Instance.CurrencyBalanceChangedEvent += (_, change, shown, _) => changes.Add((change, shown));
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        GSMessageHelper.Instance.OnMessageReceived(
            "currencyBalanceChangedExtensionCode",
            JSONNode.Parse($$"""{ "resourcePoints": 100, "balance": {{balance + 100f}} }""")!
        );
        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => changes.Count > 0, "the refund");
        Assert.Equal((100, (int)balance), Assert.Single(changes));
    }

    /// <summary>A friend declines a challenge while the player is in the main menu.</summary>
    [Fact]
    public void RefundInTheMainMenuCanBeSpentAtOnce()
    {
        Start();
        WalletProfile wallet = ((KivoPlayerProfile)Manager.PlayerProfile!).WalletProfile;
        float balance = wallet.ResourcePoints + 100f;
        Change($"'$.wallet.resourcePoints', {balance}");
        GSMessageHelper.Instance.OnMessageReceived(
            "currencyBalanceChangedExtensionCode",
            JSONNode.Parse($$"""{ "resourcePoints": 100, "balance": {{balance}} }""")!
        );
        Await(() => wallet.ResourcePoints == balance, "the refund");
    }

    /// <summary>A promotion to a higher league during a race is reported immediately, and again when the main menu is shown.</summary>
    [Fact]
    public void PromotionDuringARaceIsAnnouncedInTheMenu()
    {
        Start();
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        List<string> changes = [];
        KivoPlayerInfoManager.Instance.LeagueChangedEvent += (previous, next, isHighest) => changes.Add($"{previous} {next} {isHighest}");
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        changes.Clear();
        Change("'$.ranking.leagueTier', 8, '$.ranking.highestLeagueReached', 8");
        GSMessageHelper.Instance.OnMessageReceived(
            "leagueChangedExtensionCode",
            JSONNode.Parse("""{ "previousLeagueTier": 9, "nextLeagueTier": 8, "newHighestLeague": true, "shopProfile": {} }""")!
        );
        Assert.Equal((8, 8), (player.Ranking.LeagueTier, player.Ranking.HighestLeagueReached));
        Assert.Equal("9 8 True", Assert.Single(changes));

        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => changes.Count == 2, "the news");
        Assert.Equal("9 8 True", changes[1]);
        Start();
        Assert.Equal(8, KivoPlayerStats.HighestLeagueReached);
    }

    /// <summary>The services also give cups without a duel, for example at the end of the tutorial.</summary>
    [Fact]
    public void HeaderShowsCupsThatTheServicesAddWithoutADuel()
    {
        Start();
        Change("'$.ranking.leagueTier', 8, '$.ranking.highestLeagueReached', 8, '$.ranking.cupsPoints', 210");
        Start();
        Label cups = Scenes.FindComponent<LeagueProgressionDisplay>()!._currentCupsPointsText._text;
        Assert.Equal("210", cups.Text);
        Change("'$.ranking.cupsPoints', 230");
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest((KivoPlayerProfile)Manager.PlayerProfile!, null));
        Await(() => cups.Text == "230", "the cups");
    }

    /// <summary>Newer versions of the game may have stored unknown values, and files may be damaged.</summary>
    [Fact]
    public void PlayerWithUnknownStoredValuesCanRace()
    {
        Start();
        Change("""'$.helmet', 9999, '$.vehicle.modelDescUID', 5, '$.inventory', json('{ "Livery": [ { "mine": 1 }, 7 ] }')""");
        StoredPrefsHelper.SetInt("AssistanceMode", 99);
        Start();
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        Await(() => player.Car.ModelDescriptionUID == 23522, "another car");
        Assert.Equal((27527, true), (player.Helmet, InventoryHelper.IsAlreadyPossessed("mine")));
        ExpectError("are invalid");
        ExpectError("Unable to find helmet");
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        Await(() => ((SingleRaceMode)Manager.CurrentGameMode!).IsRaceStarted, "the start");
        ClearErrors();
    }

    /// <summary>Earlier services stored little about players, and best laps stayed on the device.</summary>
    [Fact]
    public void PlayersOfEarlierVersionsKeepTheirProgress()
    {
        int track = Start();
        Change(
            """
            '$', json('{ "isRealLiveServer": false, "nextMaintenanceDate": 0, "nickname": "Ada", "shortName": "ADA", "number": 22, "helmet": 25640,
                "gamertagBanner": -1, "gamertagBadge": -1, "flagCountryCode": "", "debugLog": false, "serverMigrationHappened": false,
                "vipSubscriptionEndDate": 0, "AnalyticsProperties": {}, "inventory": {}, "vehicle": { "modelDescUID": 29029 },
                "ranking": { "cupsPoints": 0, "leagueTier": 9, "eliteLeagueTier": 0, "highestLeagueReached": 9, "highestEliteLeagueReached": 0,
                    "safetyRating": 1 }, "wallet": { "resourcePoints": 5, "kivoTickets": 0, "xp": 0 } }')
            """
        );
        StoredPrefsHelper.SetString($"TrackRecords.{track}", "81500 301");
        StoredPrefsHelper.SetInt("SpeedUnit", (int)SpeedUnit.KMH);
        Start();
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        Assert.Equal("Ada", player.Nickname);
        Assert.Equal(29029, player.Car.ModelDescriptionUID);
        Assert.Equal(5f, player.WalletProfile.ResourcePoints);
        Assert.Equal(SpeedUnit.KMH, player.PreferencesProfile.SpeedUnitValue);
        Await(() => !StoredPrefsHelper.TryGetString("UnconfirmedDrives", out _), "the answer");
        StoredPrefsHelper.ResetAll();
        Start();
        Assert.Equal(new KivoTrackRecords(track, 81_500, 301), KivoPlayerStats.GetTrackRecords(track));
        Assert.Equal(0, KivoPlayerStats.TotalDistanceDrivenMeters);
    }

    /// <summary>Changes the player's data in the services' database.</summary>
    private void Change(string values)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        new SqliteCommand($"UPDATE players SET data = json_set(data, {values})", services).ExecuteNonQuery();
    }

    private string? Read(string key)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        return new SqliteCommand($"SELECT json_extract(data, '{key}') FROM players", services).ExecuteScalar() as string;
    }

    private int Start()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        return DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack("Larkmoor")!.UniqueID;
    }
}
