using System.Globalization;
using Zorvik.Odr;

namespace Zorvik.Savegame;

// The smaller files: settings, announced content, on-demand downloads, missions, and images of cars.
public static partial class Savegame
{
    /// <summary>Saves settings in a file of their own, instead of in the engine's preferences.</summary>
    public static SaveResult SaveStoredPrefs(JSONClass json) =>
        GetAuthorizeSave() ? WithSaveEvents(() => SaveJSON(json, StoredPrefsFile)) : SaveResult.SaveNotAuthorized;

    public static LoadResult LoadStoredPrefs(out JSONClass? json) => LoadOrCreate(out json, StoredPrefsFile);

    public static void ClearStoredPrefs() => Writer.Delete(StoredPrefsFile);

    public static bool HasStoredPrefsFile() => Writer.HasSave(StoredPrefsFile);

    /// <summary>Saves which additional content has been announced to the player.</summary>
    public static SaveResult SaveClaimedDlcs(JSONClass json)
    {
        if (GetAuthorizeSave())
            return WithSaveEvents(() => SaveJSON(json, ClaimedDlcsFile));
        Logger.LogWarning(nameof(Savegame), "Savegame was not authorize. Some data may have been lost.");
        return SaveResult.SaveNotAuthorized;
    }

    public static LoadResult LoadClaimedDlcs(out JSONClass? json) => LoadOrCreate(out json, ClaimedDlcsFile);

    public static void ClearClaimedDlcs() => Writer.Delete(ClaimedDlcsFile);

    public static bool HasClaimedDlcs() => Writer.HasSave(ClaimedDlcsFile);

    /// <summary>Saves the progress of on-demand downloads.</summary>
    public static void SaveOdrTagsDownloaded(OdrTagsDownloaded progression, bool ignoreAccessLapse)
    {
        if (SaveJSON(SaveListToJSON([], progression.OdrProgressionDatas), OdrProgressionFile) == SaveResult.Success)
            Logger.Log(nameof(Savegame), "OdrDownloadProgression SAVED.");
    }

    public static LoadResult LoadOdrTagsDownloaded(OdrTagsDownloaded progression, bool ignoreAccessLapse)
    {
        LoadResult result = LoadJSON(out JSONClass? json, OdrProgressionFile);
        if (result == LoadResult.Success)
            LoadListFromJSON(json!, progression.OdrProgressionDatas, progression.SetFromJSON);
        if (result != LoadResult.NoFile)
            return result;
        progression.OdrProgressionDatas.Clear();
        SaveOdrTagsDownloaded(progression, ignoreAccessLapse);
        return LoadResult.Success;
    }

    public static void SaveMissionsProgression(byte[] bytes, bool ignoreAccessLapse)
    {
        if (GetAuthorizeSave())
            _missionsPostponer.HandlePostponing(bytes, createData: false, ignoreAccessLapse);
    }

    internal static SaveResult SaveMissionsProgressionData(byte[] bytes, bool createProgression) =>
        WithSaveEvents(() => SaveBytes(bytes, MissionsFile));

    public static LoadResult LoadMissionsProgression(out byte[]? bytes) => LoadBytes(out bytes, MissionsFile);

    public static void ClearMissionsProgression()
    {
        _missionsPostponer.CleanPostponedProfile();
        Writer.DeleteBytes(MissionsFile);
    }

    public static bool HasMissionsProgressionFile() => Writer.HasBytes(MissionsFile);

    public static SaveResult SaveCarSnapshot(byte[] bytes, int carId) =>
        GetAuthorizeSave() ? SaveCarSnapshotData(bytes, carId) : SaveResult.NotAvailable;

    public static SaveResult SaveCarSnapshotData(byte[] bytes, int carId) =>
        WithSaveEvents(() => SaveBytes(bytes, GenerateCarSnapshotPath(carId)));

    public static LoadResult LoadCarSnapshot(out byte[]? bytes, int carId) => LoadBytes(out bytes, GenerateCarSnapshotPath(carId));

    public static bool DoesSnapshotExist(int carId) => Writer.HasSave(GenerateCarSnapshotPath(carId));

    internal static string GenerateCarSnapshotPath(int carId) =>
        string.Create(CultureInfo.InvariantCulture, $"carsnapshots/snapshot-{carId}.png");
}
