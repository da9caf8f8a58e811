using System.Security.Cryptography;
using System.Text;
using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>The player's progress in all missions, stored on this device.</summary>
public partial class IMissionsProgression
{
    /// <summary>Missions by id, in the order of the slots.</summary>
    [DtdSerializeField]
    internal Dictionary<int, IMissionData> _currentMissions = [];

    [DtdSerializeField]
    internal DateTime _firstConnectionOfTheDay = DateTime.MinValue;

    public Dictionary<int, IMissionData> CurrentMissions => _currentMissions;
    public DateTime FirstConnectionOfTheDay
    {
        get => _firstConnectionOfTheDay;
        set => _firstConnectionOfTheDay = value;
    }

    public virtual void Init() => _currentMissions.Clear();

    /// <summary>Resets the mission, so that it can start again.</summary>
    public virtual void CompleteMission(IMission mission) => mission.Data?.Reset();

    /// <summary>Returns whether the mission can be given to the player.</summary>
    public virtual bool IsSelectable(IMission mission) => true;

    public virtual bool IsMissionFinished(int missionUID) => false;

    /// <summary>Stores a mission's data. Returns false if the mission isn't one of the current ones.</summary>
    public virtual bool SaveMissionProgression(IMission mission)
    {
        if (mission.Data is not { } data || !_currentMissions.ContainsKey(mission.UniqueID))
            return false;
        _currentMissions[mission.UniqueID] = data;
        return true;
    }

    /// <summary>Sets the current missions. Empty slots are skipped.</summary>
    public void SetCurrentMissions(IEnumerable<IMission?> missions) =>
        SetCurrentMissions(missions.OfType<IMission>().Select(static mission => KeyValuePair.Create(mission.UniqueID, mission.Data)));

    /// <inheritdoc cref="SetCurrentMissions(IEnumerable{IMission})"/>
    public void SetCurrentMissions(IEnumerable<KeyValuePair<int, IMissionData?>> missions)
    {
        KeyValuePair<int, IMissionData?>[] copies = [.. missions];
        _currentMissions.Clear();
        foreach ((int id, IMissionData? data) in copies)
            if (data is not null && !_currentMissions.TryAdd(id, data))
                Logger.LogError(nameof(IMissionsProgression), $"Mission already in the current missions list : {id}");
    }

    /// <summary>Returns the path of the progression on this device.</summary>
    public static string GetFilePath() => GetFilePath("");

    public static bool IsSavePresent(string path) => FileUtils.IsFilePresent(path);

    public static void ResetSave(string path)
    {
        if (IsSavePresent(path))
            FileUtils.DeleteFromDisk(path);
    }

    /// <summary>
    /// Loads a progression. Returns false if the file is missing, empty or damaged. Renames a damaged file and creates a new progression. If the file
    /// contains another type of data, returns true, but the progression is null.
    /// </summary>
    public static bool Load<T>(ref T? progression, string path)
        where T : IMissionsProgression, new()
    {
        if (!IsSavePresent(path))
            return false;
        try
        {
            byte[] content = FileUtils.ReadBytesFromDisk(path);
            if (content.Length == 0)
                return false;
            progression = DtdTools.Deserialize<T>(content);
            return true;
        }
        catch (Exception error)
        {
            Logger.LogError(
                "MissionProgression",
                $"Read MissionProgression crashed. Surely an old version was present on disk \n{error.Message}",
                error
            );
            SafeFile.TrySetAside(path, error.Message);
            progression = new T();
            return false;
        }
    }

    public void Save<T>(string path)
        where T : IMissionsProgression
    {
        if (FileManager.CanWritePersistentData())
            FileUtils.SaveBytesToDisk(path, DtdTools.Serialize((T)this));
    }

    protected static string GetFilePath(string prefix) =>
        $"{DatabaseManager.GetPersistentDatabaseFolder()}{prefix}{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.UniqueId)))}.db";
}
