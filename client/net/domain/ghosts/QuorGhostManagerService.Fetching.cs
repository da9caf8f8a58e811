/*
 * Collects ghosts for a race and reports them together once the last one is dealt with.
 * PerformGetGhosts starts a network path, which first asks for names, and a local path, which
 * searches this device; both end in LoadReceivedGhosts. They share one QuorGhostResult, whose
 * wanted numbers are lowered to what was really found and whose received number grows with each
 * ghost, loaded or not. When the two match, the final callback is called. Each ghost must
 * therefore be counted exactly once.
 */
using System.Globalization;
using Zorvik.Network;

namespace Network;

// Fetches ghosts for a race, from the services and from this device. Ghosts that aren't available are left out of the result.
public partial class QuorGhostManagerService
{
    /// <param name="ghostsEvent">Called once. The last value is the player's own time in seconds, or 0 or -1 if it isn't known.</param>
    /// <param name="ghostReceivedEvent">Called for each ghost as it arrives.</param>
    public void PerformGetGhosts(
        QuorGhostRequestParams? ghostsParams,
        Action<bool, QuorGhostFile[]?, float>? ghostsEvent,
        Action<QuorGhostFile>? ghostReceivedEvent
    )
    {
        if (ghostsParams is null || ghostsEvent is null)
        {
            Logger.LogWarning(GetType().Name, "Cannot perform request if ghostsParams or ghostsEvent are null");
            ghostsEvent?.Invoke(false, null, 0f);
            return;
        }
        // Asking for no ghosts is a success with an empty array, and needs neither a session nor
        // the disk.
        if (ghostsParams.GhostsCount < 1)
        {
            ghostsEvent(true, [], 0f);
            return;
        }
        if (DunvikDebugManager.Instance.DebugSettings is { LoadLocalGhosts: true })
        {
            // With this debug setting, all ghosts come from the device. This changes the caller's
            // own parameters object, not a copy.
            ghostsParams.LocalGhostsCount = ghostsParams.GhostsCount;
            ghostsParams.NetworkGhostsCount = 0;
        }
        // Both wanted numbers are set before either path starts. Otherwise a path that finishes
        // early could match an incomplete total and report too soon.
        var result = new QuorGhostResult(ghostsEvent, ghostReceivedEvent)
        {
            LocalGhostsCountWanted = ghostsParams.LocalGhostsCount,
            NetworkGhostsCountWanted = ghostsParams.NetworkGhostsCount,
        };
        if (HasSession)
        {
            if (ghostsParams.NetworkGhostsCount > 0)
                PerformNetworkGetGhosts(ghostsParams, result);
            if (ghostsParams.LocalGhostsCount > 0)
                LoadLocalGhosts(ghostsParams, result);
        }
        else if (IsOfflineAllowed)
        {
            LogDebug("No connection but Offline Mode, so get ghost from local disk.");
            // Without a session the network can't supply its share, so the device is asked for the
            // whole number.
            result.LocalGhostsCountWanted = ghostsParams.GhostsCount;
            result.NetworkGhostsCountWanted = 0;
            LoadLocalGhosts(ghostsParams, result);
        }
        else
        {
            Logger.LogWarning(GetType().Name, "You must be connected to download ghosts.");
            ghostsEvent(false, null, 0f);
        }
    }

    private void PerformNetworkGetGhosts(QuorGhostRequestParams ghostsParams, QuorGhostResult result, TimeSpan? delay = null)
    {
        var request = Create<QuorGhostGetNamesRestRequest>(
            (request, isSuccess) => OnGhostsNamesReceived(request, isSuccess, result),
            "",
            delay
        );
        request.AttachGhostRequestParams(ghostsParams);
        request.Perform();
    }

    private void OnGhostsNamesReceived(QuorGhostGetNamesRestRequest request, bool success, QuorGhostResult result)
    {
        // Replaces the number asked for by the number of names received. If 5 were requested and 3
        // names arrive, waiting for 5 would never end. A failed request counts as 0, so local
        // ghosts can still complete the result.
        result.NetworkGhostsCountWanted = success ? request.GhostsServerInfo.Count : 0;
        result.PlayerTime = request.PlayerTime;
        // With no names to load, nothing on this path will count a ghost later, so completion must
        // be tested here. If local ghosts are still loading, the last of them reports instead. A
        // player time of 0 is reported as -1 only from here.
        if (result.NetworkGhostsCountWanted > 0)
            LoadReceivedGhosts(request.GhostsServerInfo, result);
        else if (result.GhostsCountReceived == result.GhostsCountWanted)
            result.GhostsEvent(success, [.. result.Ghosts], result.PlayerTime == 0f ? -1f : result.PlayerTime);
    }

    private void LoadLocalGhosts(QuorGhostRequestParams parameters, QuorGhostResult result)
    {
        List<GhostServerInfo> found = GetLocalGhostsNamesVersions(result.LocalGhostsCountWanted, parameters.RaceId, parameters.EventId);
        // Fewer files than wanted may exist, so the target is lowered before any loading starts.
        // If there are none, completion is checked directly, as no load will do it.
        result.LocalGhostsCountWanted = found.Count;
        if (found.Count > 0)
            LoadReceivedGhosts(found, result);
        else
            CheckCompletion(result);
    }

    private static List<GhostServerInfo> GetLocalGhostsNamesVersions(int count, int raceId, int eventId)
    {
        FileManager files = FileManager.Instance;
        // Joins the names from both sources and removes duplicates, since a file listed in both
        // would otherwise use up two places of the count. A name must contain both the event's and
        // the race's number.
        IEnumerable<string> names = files
            .GetVersionedFilesNameFromCategory(IFileCategory.CarGhost, alsoExcludedFiles: false)
            .Concat(files.VolatileFiles?.GetFilesNameFromCategory(IFileCategory.CarGhost) ?? [])
            .Distinct()
            .Where(name => HasNumber(name, eventId) && HasNumber(name, raceId));
        return names
            .Take(count)
            .Select(name => new GhostServerInfo(name, ReadVersion(files.StandaloneFilesMap?.GetVersion(name)), ""))
            .ToList();
    }

    private void LoadReceivedGhosts(List<GhostServerInfo> ghosts, QuorGhostResult result)
    {
        // Loops over a copy, so the list may change while callbacks run.
        foreach (GhostServerInfo ghost in ghosts.ToArray())
        {
            var loading = new QuorGhostLoadingResult(result, ghost);
            // Prefers a copy on the device that is new enough, then a public link that
            // IsChildOfServices accepts. The error below also covers a link that was refused. Such
            // a ghost is still counted, or the result would never complete.
            if (IsGhostPresentInLocal(ghost.FileName, ghost.FileVersion))
                FileManager.Instance.Local.GetFileAsync(ghost.FileName, new FileProcessAsyncCallback(OnGhostLoaded, null, loading));
            else if (ghost.HasPublicLink() && IsChildOfServices(ghost.PublicLink))
                GetGhostFromPublicLink(ghost, loading);
            else
            {
                Logger.LogError(GetType().Name, $"Cannot load ghost {ghost.FileName} as it has no public link");
                Count(result);
            }
        }
    }

    /// <summary>
    /// A newer copy will do as well: if version 3 is wanted, a stored 4 is used, but a stored 2 is
    /// not. Without the volatile files map, the ghost is treated as absent, which leaves the public
    /// link.
    /// </summary>
    private bool IsGhostPresentInLocal(string name, int version)
    {
        if (FileManager.Instance.VolatileFiles is { } map)
            return map._IsFileAvailable(name) && ReadVersion(map.GetVersion(name)) >= version;
        Logger.LogError(GetType().Name, "Cannot retrieve the volatile files map.");
        return false;
    }

    private void GetGhostFromPublicLink(GhostServerInfo ghost, QuorGhostLoadingResult loading) =>
        FileManager.Instance.Network.DownloadPublicFilesAsync(
            ghost.PublicLink,
            new IFile
            {
                Name = ghost.FileName,
                Category = IFileCategory.CarGhost,
                Version = ghost.FileVersion.ToString(CultureInfo.InvariantCulture),
            },
            unloadAfterUpdate: false,
            isFileCreation: false,
            raiseErrorIfNotFound: false,
            new FileProcessAsyncCallback(OnGhostLoaded, null, loading)
        );

    /// <summary>
    /// Both disk loads and downloads end here. The custom data is the only link back to the shared
    /// result, so each load must pass its QuorGhostLoadingResult.
    /// </summary>
    private void OnGhostLoaded(IFile? file, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? nested, object? customData)
    {
        if (customData is not QuorGhostLoadingResult loading)
            return;
        if (isSuccess)
        {
            // The ghost is added and announced before it is counted, because counting the last one
            // sends the final array.
            var ghost = new QuorGhostFile(file, loading.Info);
            loading.Result.Ghosts.Add(ghost);
            loading.Result.CallGhostEvent(ghost);
        }
        else
        {
            Logger.LogWarning(GetType().Name, "Fail to get the ghost.");
            // A failed load marks the result but is counted below like any other, so the remaining
            // ghosts are still delivered.
            loading.Result.IsAborted = true;
        }
        Count(loading.Result);
    }

    private void Count(QuorGhostResult result)
    {
        result.GhostsCountReceived++;
        CheckCompletion(result);
    }

    /// <summary>
    /// Uses equality, so that with 3 ghosts wanted, only the third count reports. The flag is true
    /// even if some loads failed; the array may then be shorter than the number wanted.
    /// </summary>
    private void CheckCompletion(QuorGhostResult result)
    {
        if (result.GhostsCountReceived != result.GhostsCountWanted)
            return;
        LogDebug($"Ghost Received : \n{string.Concat(result.Ghosts.Select(static ghost => $"{ghost.File?.Name}\n"))}");
        result.GhostsEvent(true, [.. result.Ghosts], result.PlayerTime);
    }

    /// <summary>
    /// Text that isn't a whole number, and null, give 0: "12" gives 12, "abc" gives 0. A file with
    /// an unknown version thus counts as older than any positive version.
    /// </summary>
    private static int ReadVersion(string? version) => int.TryParse(version, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
