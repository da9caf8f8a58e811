using Zorvik.Missions;

namespace Zorvik.Kivo.Missions;

// Checks lists of completed missions. Unknown and repeated ids come from manipulated files or from other versions.
public sealed partial class KivoMissionsProgression
{
    private static KivoMissionsSettingsData? Settings => KivoMissionsManager.Instance?.MissionsSettingsData;

    public bool IsContainingFalseCompletedMissions() => IsContainingFalseMissionsUIDs(_completedOneTimeMissions);

    public bool IsContainingDoubleCompletedMissions() => IsContainingDoubleIds(_completedOneTimeMissions);

    /// <summary>Returns whether a list contains ids that don't belong to one-time missions. Always false without settings.</summary>
    public static bool IsContainingFalseMissionsUIDs(List<int> uids) =>
        Settings is { } settings && uids.Exists(uid => !settings.IsOneTimeMissionId(uid));

    public static bool IsContainingDoubleIds(List<int> uids) => uids.Distinct().Count() != uids.Count;

    /// <summary>Removes ids that don't belong to one-time missions. Does nothing without settings.</summary>
    public static void RemoveFalseMissionsUIDs(List<int> uids)
    {
        if (Settings is { } settings)
            uids.RemoveAll(uid => !settings.IsOneTimeMissionId(uid));
    }

    public static void RemoveDoubleMissionsUIDs(List<int> uids)
    {
        int[] distinct = [.. uids.Distinct()];
        uids.Clear();
        uids.AddRange(distinct);
    }
}
