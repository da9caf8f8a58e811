using System.Globalization;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Missions;

/// <summary>When a mission of the day was handed out. Its time runs on the servers' clock.</summary>
/// <param name="Ticks">By which the device's clock differed then, in 100 ns.</param>
public readonly record struct KivoCooldown(DateTime LastDate, long Ticks);

/// <summary>What the backend knows of the player's missions.</summary>
public sealed class KivoMissionsProfile
{
    private const int None = -1;

    private int _collectedMissionUID = None;

    /// <summary>The backend has told it.</summary>
    public bool IsValid { get; private set; }
    public DateTime SynchronizationDate { get; private set; } = DateTime.MinValue;
    public List<int> CurrentMissionIds { get; internal set; } = [];
    public List<int> DailyMissionIds { get; internal set; } = [];

    /// <summary>In the order of the missions of the day.</summary>
    public List<KivoCooldown> DailyMissionsCooldown { get; internal set; } = [];

    /// <summary>Missions that come only once.</summary>
    public List<int> CompletedOneTimeMissionsIds { get; internal set; } = [];
    public int CompletedMissionsCount { get; private set; }
    public int DailyMissionsPoolLeague { get; internal set; } = None;
    public int DailyMissionsPoolMissionIndex { get; internal set; } = None;
    public int PersistentMissionFinishedRaces { get; private set; }

    /// <summary>Whose reward is being collected: whoever reads it takes it.</summary>
    public int CollectedMissionUID
    {
        get
        {
            int collected = _collectedMissionUID;
            _collectedMissionUID = None;
            return collected;
        }
        set => _collectedMissionUID = value;
    }

    public bool IsEmpty() => CompletedOneTimeMissionsIds.Count == 0;

    public void Clear()
    {
        SynchronizationDate = DateTime.MinValue;
        (CurrentMissionIds, DailyMissionIds, DailyMissionsCooldown, CompletedOneTimeMissionsIds) = ([], [], [], []);
    }

    /// <summary>What isn't told stays as it was.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.MissionsProfile.Value] is not { } told)
        {
            Logger.LogError(nameof(KivoMissionsProfile), "An error happened while trying to retrieve missions.");
            return false;
        }
        CompletedMissionsCount = Int(Keys.Missions.CompletedMissionsCount, CompletedMissionsCount);
        if (told.HasKey(Keys.Date.Value)) SynchronizationDate = GSExtensions.GetDate(told, Keys.Date.Value);
        CompletedOneTimeMissionsIds = [.. Ids(Keys.Missions.CompletedOneTimeMissions, CompletedOneTimeMissionsIds).Distinct()];
        CurrentMissionIds = Ids(Keys.Missions.CurrentMissionsIds, CurrentMissionIds);
        DailyMissionIds = Ids(Keys.Missions.DailyMissionsIds, DailyMissionIds);
        if (told[Keys.Missions.DailyMissionsCooldown.Value] is { } cooldowns) DailyMissionsCooldown = [.. cooldowns.AsArray.Select(ReadCooldown)];
        DailyMissionsPoolLeague = Int(Keys.Missions.DailyMissionsPoolLeague, DailyMissionsPoolLeague);
        DailyMissionsPoolMissionIndex = Int(Keys.Missions.DailyMissionsPoolMissionIndex, DailyMissionsPoolMissionIndex);
        PersistentMissionFinishedRaces = Int(Keys.Missions.PersistentMissionFinishedRaces, PersistentMissionFinishedRaces);
        return IsValid = true;

        int Int(Server.Parameter key, int former) => told[key.Value] is { } value ? value.AsInt : former;

        List<int> Ids(Server.Parameter key, List<int> former) =>
            told[key.Value] is { } ids ? [.. ids.AsArray.Select(static id => id.AsInt)] : former;
    }

    /// <summary>One that makes no sense begins now.</summary>
    private static KivoCooldown ReadCooldown(JSONNode? told) =>
        told?[Keys.Missions.DailyMissionsCooldownTicks.Value] is { } ticks && DateTime.TryParse(told[Keys.Missions.DailyMissionsCooldownDate.Value].AsText,
            CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime date)
            ? new KivoCooldown(date, ticks.AsLong) : new KivoCooldown(ZorvikTime.UtcNow, 0);
}
