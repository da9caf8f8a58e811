/*
 * Uploads the player's runs, asks for their rewards and reports which friends were beaten.
 * PerformUploadGhost gives the recording a unique name, then starts two independent requests, one
 * for instant rewards and one for the upload, each with its own callback. Both requests can mark
 * the shared QuorGhostInfo as rejected. In forced offline mode, neither is sent and both callbacks
 * get a success.
 */
using System.Text.RegularExpressions;
using Social;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>Exchanges ghosts with the services, and reports each run.</summary>
public partial class QuorGhostManagerService : QuorDomainService
{
    private static bool IsOffline => DunvikDebugManager.Instance.DebugSettings is { ForceOfflineMode: true };

    /// <summary>Adds the player's public ID to a name, unless the name already contains it.</summary>
    public static string GenerateGhostUniqueName(string ghostName, IPlayerProfile player) =>
        GenerateGhostUniqueName(ghostName, player is QuorPlayerProfile career ? career.AuthLogin : player.ServerUID);

    /// <summary>
    /// Appends the identifier only once: "run" with "abc" gives "runabc", and a second call leaves
    /// that as it is. The match may be anywhere in the name, so "run123" with "12" also stays
    /// unchanged. Without an identifier, the name is returned as it came.
    /// </summary>
    internal static string GenerateGhostUniqueName(string ghostName, string? playerIdentifier) =>
        string.IsNullOrEmpty(playerIdentifier) || ghostName.Contains(playerIdentifier, StringComparison.Ordinal)
            ? ghostName
            : ghostName + playerIdentifier;

    /// <param name="rewardEvent">Gets the rewards for the run.</param>
    /// <param name="ghostEvent">Gets whether the run was uploaded. Either callback may be called first.</param>
    public void PerformUploadGhost(
        QuorPlayerProfile player,
        QuorGhostInfo? ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardEvent,
        Action<QuorGhostUploadResult>? ghostEvent
    )
    {
        // Both callbacks are answered, as a caller may be waiting for the two of them. The rewards
        // are null here, unlike the empty list of a run that simply has none.
        if (ghost is null)
        {
            Logger.LogWarning(GetType().Name, "Cannot perform request if QuorGhostInfo is null");
            rewardEvent.Alive?.Invoke(QuorGhostUploadResult.Failed, null);
            ghostEvent.Alive?.Invoke(QuorGhostUploadResult.Failed);
            return;
        }
        // Renames the recording itself, before either request gets the run, so both see the same
        // name. Uploading the same run again doesn't lengthen it.
        if (ghost.Ghost is { } file)
            file.Name = GenerateGhostUniqueName(file.Name, ghost.PlayerLogin);
        // Skipping the rewards is a success with an empty list, so callers can treat it like a run
        // that earned nothing.
        if (ghost.NoInstantRewards || IsOffline)
        {
            LogDebug("No instant rewards asked. Call back directly.");
            rewardEvent.Alive?.Invoke(QuorGhostUploadResult.Success, []);
        }
        else
            PerformGetInstantRewards(player, ghost, rewardEvent);
        // This is decided apart from the rewards: a run without instant rewards is still uploaded
        // unless the game is offline.
        if (IsOffline)
        {
            LogDebug("Do not upload ghost file as there is no file to upload.");
            ghostEvent.Alive?.Invoke(QuorGhostUploadResult.Success);
        }
        else
            PerformUploadGhostRequest(ghost, ghostEvent);
    }

    /// <param name="playerTime">In seconds, like the friends' times.</param>
    public void PerformReportFriendsBeaten(
        QuorPlayerProfile player,
        float playerTime,
        string eventName,
        string raceName,
        Dictionary<Friend, float> friendsTimes,
        Action<bool>? callback,
        TimeSpan? delay = null
    )
    {
        // If sending isn't possible, EnsureCanSend calls the lambda, and its isOffline value
        // becomes the callback's result. Being offline is thus reported as a success, and other
        // refusals as a failure.
        bool canSend = EnsureCanSend(player, "Cannot report friends beaten for a non signed in player. Try log in in before.", isOffline =>
            callback.Alive?.Invoke(isOffline)
        );
        if (!canSend)
            return;
        var request = Create<QuorReportFriendsBeatenRestRequest>(callback, "Fail to report friends beaten.", delay);
        request.AttachInfo(playerTime, eventName, raceName, friendsTimes);
        request.Perform();
    }

    private void PerformGetInstantRewards(
        QuorPlayerProfile player,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardEvent
    )
    {
        // The success flag is ignored because request.Result already carries the outcome for the
        // callback.
        var request = Create<QuorGetInstantRewardsRestRequest>(
            (request, _) =>
            {
                // Combines with the earlier value instead of replacing it. The upload sets the
                // same flag and either answer may come first, so a rejection by one must not be
                // cleared by the other.
                ghost.IsRejected |= request.IsRejected;
                rewardEvent.Alive?.Invoke(request.Result, request.Rewards);
            }
        );
        request.AttachGhostInfo(ghost);
        request.Perform(player);
    }

    /// <summary>Uploads a run, with its recording if there is one. Runs without a recording also count for the leaderboards.</summary>
    private void PerformUploadGhostRequest(QuorGhostInfo ghost, Action<QuorGhostUploadResult>? ghostEvent)
    {
        // Kept in a variable so that the handler saves the same file that was set when the upload
        // began. It is null for a run without a recording.
        IFile? file = ghost.Ghost;
        var request = Create<QuorGhostUploadRestRequest>(
            (request, isSuccess) =>
            {
                // The local copy is saved as clean only after the upload succeeded, since that
                // status would be wrong for a file the services don't have. This happens before
                // the callback, which can therefore rely on the save having been started.
                if (isSuccess && file is not null)
                    FileManager.Instance.Local.SaveLocalFile(file, IFileDirtyStatus.Clean);
                ghost.IsRejected |= request.IsRejected;
                ghostEvent.Alive?.Invoke(request.Result);
            }
        );
        request.AttachGhostInfo(ghost);
        request.Perform();
    }

    /// <summary>Returns whether a name contains this number. Compares whole numbers: event 1 isn't event 12.</summary>
    private static bool HasNumber(string name, int number) => Regex.IsMatch(name, $@"(?<!\d){number}(?!\d)");
}
