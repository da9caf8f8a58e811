/*
 * Checks how the auto level manager turns finished races into a ratio for the player, how it
 * counts retries of daily events, and how the data logger writes values. The constructor registers
 * a settings catalog in the database, and the tests change those same settings through _settings.
 * The order matters: the weights are loaded after the settings are changed, and the profile is set
 * before OnGameModeStarted hands it to the manager.
 */
using AutoLevel;
using Database;
using RaceSettings;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Ai;

/// <summary>How well the player has driven lately, and the log of values for tuning.</summary>
public sealed class AutoLevelTests : GameTest
{
    private readonly AutoLevelSettings _settings;
    private readonly GameManager _game = new SceneObject("game").AddComponent<GameManager>();
    private readonly AIAutoLevelManager _manager = new SceneObject("levels").AddComponent<AIAutoLevelManager>();
    private readonly IGameMode _map = new SceneObject("map").AddComponent<Map.Map>();

    public AutoLevelTests()
    {
        var catalog = DataAsset.Create<RaceSettingsCatalog>();
        catalog.Description = new RaceSettingsDescription();
        _settings = catalog.Description.AiSettingsDescription.AutoLevelSettings;
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
    }

    /// <summary>
    /// Puts the profile into the game context, where the manager finds it when a game mode starts.
    /// </summary>
    private Common.Player.IPlayerProfile Profile
    {
        set => _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = value;
    }

    [Fact]
    public void AutoLevelWeighsRecentRacesMost()
    {
        // A straight line from 0 to 1. With two saved races it gives the weights 0.5 for the older
        // and 1 for the newer one.
        _settings._ratioWeightsKeyframes =
        [
            new SerializableKeyframe(new Keyframe(0f, 0f, 1f, 1f)),
            new SerializableKeyframe(new Keyframe(1f, 1f, 1f, 1f)),
        ];
        _settings._currentVersion = 2;
        _settings._maxSavedRaces = 2;
        _settings.LoadRatioWeights();
        var player = new QuorPlayerProfile();
        MapElementCatalog today = DataAsset.Create<MapElementCatalog>();
        DatabaseManager.Instance.Catalogs.Add(today);
        // Only events 7 and 8 exist in the catalog and in the player's profile. Event 3 has a
        // saved retry count but no event.
        foreach (int id in new[] { 7, 8 })
        {
            today.AddElement(new DailyEventSolo { _uniqueID = id });
            player.MapProfile.DailyEventsProfile.GetOrCreateDailyEvent(id);
        }
        player.AutoLevelProfile.DailyEventsRetryCount = new Dictionary<int, int> { [3] = 5, [7] = 1 };
        Profile = player;
        // Comes before the game mode starts, so it is ignored: the count reads 0 here, and the
        // total for event 7 below is 2, not 3.
        _manager.AddDailyEventRetry(7);
        Assert.Equal(0, _manager.GetDailyEventRetryCount(7));
        _manager.OnGameModeStarted(_map);

        Assert.Equal(1f, _manager.GetExtrapolatedRatio(RaceModeType.TimeAttack, null));
        _manager.SaveNewTime(RaceModeType.TimeAttack, 100f, 99f, rank: 0.5f);
        // The new ratio of 1.0425 has the weight 1, the initial ratio of 1 has the weight 0.5.
        Assert.Equal((1.0425f + 0.5f) / 1.5f, _manager.GetExtrapolatedRatio(RaceModeType.TimeAttack, null), 0.0001f);
        // The weighted ratio is about 1.028, so the upper limit of 1.01 applies.
        Assert.Equal(1.01f, _manager.GetExtrapolatedRatio(RaceModeType.TimeAttack, new AIAutoLevelRaceRequirements(0.9f, 1.01f)));
        // Neither a time four times as long nor NaN may be saved. As only two races are kept,
        // either one would show up in the list below.
        _manager.SaveNewTime(RaceModeType.TimeAttack, 100f, 400f, rank: 0.5f);
        _manager.SaveNewTime(RaceModeType.TimeAttack, 100f, float.NaN, rank: 0.5f);
        _manager.SaveNewTime(RaceModeType.TimeAttack, 100f, 99f, rank: 0.5f);
        Assert.Equal([1.0425f, 1.0425f], player.AutoLevelProfile.TimeRatios!.Select(static ratio => MathF.Round(ratio, 4)));
        Assert.Equal(1f, _manager.GetExtrapolatedRatio(RaceModeType.Single, null));

        _manager.AddDailyEventRetry(7);
        _manager.AddDailyEventRetry(8);
        // The 5 retries saved for event 3 no longer count. Event 7 has 1 saved and 1 new retry,
        // event 8 just the new one.
        Assert.Equal(0, _manager.GetDailyEventRetryCount(3));
        Assert.Equal(2, _manager.GetDailyEventRetryCount(7));
        Assert.Equal(1, _manager.GetDailyEventRetryCount(8));
    }

    [Fact]
    public void AutoLevelDoesNotAdaptRivalsToKivoPlayers()
    {
        _settings._currentVersion = 3;
        _settings.LoadRatioWeights();
        Assert.Equal(0, _settings.RatioWeigths.Length);
        Profile = new KivoPlayerProfile();
        _manager.OnGameModeStarted(_map);
        ExpectError("Player profile cast failed");
        // With a profile of the wrong type the manager logs the expected error and falls back to
        // the neutral ratio.
        Assert.Equal(1f, _manager.GetExtrapolatedRatio(RaceModeType.TimeAttack, null));
        // A divisor of 0 gives the neutral ratio 1 instead of infinity; otherwise it is a plain
        // quotient, 300 / 200 = 1.5.
        Assert.Equal(1f, AIAutoLevelManager.ComputeIPRatio(300f, 0));
        Assert.Equal(1.5f, AIAutoLevelManager.ComputeIPRatio(300f, 200));
    }

    [Fact]
    public void DataLoggerWritesListAsOneLine()
    {
        // The process id keeps test runs at the same time from sharing a file.
        string name = $"test{Environment.ProcessId}";
        string path = $"{DataLogger.Folder}{name}.txt";
        DataLogger.Instance.LogValue(3, name);
        // LogValue alone doesn't create the file; WriteAll does.
        Assert.False(File.Exists(path));
        DataLogger.WriteAll([1.5f, 2f], name);
        Assert.Equal(["1.5,2,"], File.ReadAllLines(path));
        // Keep the folder if it contains a developer's own values.
        File.Delete(path);
        if (!Directory.EnumerateFileSystemEntries(DataLogger.Folder).Any())
            Directory.Delete(DataLogger.Folder);
    }
}
