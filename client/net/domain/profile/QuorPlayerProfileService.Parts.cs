using QuorProfile;
using Social;
using Zorvik.Network;
using ProfileFlag = QuorPlayerProfile.ProfileFlag;

namespace Network;

// Uploads, downloads and resets the parts of a career. Also downloads other players' careers.
public partial class QuorPlayerProfileService
{
    /// <param name="profiles">The requested parts.</param>
    /// <param name="socialApi">The social network to which the player's ID belongs.</param>
    public virtual void PerformDownloadPlayerProfile(
        string targetPlayerId,
        ProfileFlag profiles,
        SocialType socialApi,
        QuorPlayerProfile player,
        Action<bool, QuorPlayerProfile?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        bool canSend = EnsureCanSend(player, "Cannot download profile for a non signed in player. Try logging in before.", isOffline =>
            callback.Alive?.Invoke(isOffline, isOffline ? QuorPlayerProfile.CreateNewDefaultProfile() : null)
        );
        if (!canSend)
            return;
        var request = Create<QuorDownloadPlayerProfileRestRequest>(
            (request, isSuccess) => OnDownloadPlayerProfile(request, isSuccess, callback),
            "Fail to download player's profile.",
            delay,
            requestEmitter
        );
        request.AttachPlayerProfile(player);
        request.Perform(targetPlayerId, profiles, socialApi);
    }

    public void PerformUploadPlayerProfile(
        QuorPlayerProfile player,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerProfileRestRequest>(
            player,
            "profile",
            ignoreDirty || player.IsProfileDirty(),
            callback,
            delay,
            requestPool,
            request => request.AttachPlayerProfile(player, ignoreDirty)
        );

    public void PerformDownloadPlayerVehicles(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        Download<QuorDownloadPlayerVehiclesRestRequest>(player, "vehicles", callback, delay, requestEmitter, () =>
            $"Vehicles obtained :{player.Vehicles.Count}"
        );

    public void PerformUploadPlayerVehicles(
        QuorPlayerProfile player,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerRegularVehiclesRestRequest>(
            player,
            "vehicles",
            ignoreDirty || player.HasVehiclesDirty(),
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(player, ignoreDirty)
        );

    public void PerformDownloadPlayerJobs(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => Download<QuorDownloadPlayerJobsRestRequest>(player, "jobs", callback, delay, requestEmitter);

    public void PerformUploadPlayerJobs(
        QuorPlayerProfile player,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerRegularJobsRestRequest>(
            player,
            "jobs",
            ignoreDirty || player.HasJobsDirty(),
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(player, ignoreDirty)
        );

    public void PerformDownloadPlayerPerformanceShop(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        Download<QuorDownloadPlayerPerformanceShopRestRequest>(player, "performance shop", callback, delay, requestEmitter, static () =>
            "Performance shop obtained."
        );

    /// <summary>
    /// Uploads an empty object, because the performance shop no longer has any data. Also uploads the player's cars if they have never been uploaded
    /// or downloaded.
    /// </summary>
    public void PerformUploadPlayerPerformanceShop(
        QuorPlayerProfile player,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        Upload<QuorUploadPlayerRegularPerformanceShopRestRequest>(
            player,
            "performance shop",
            isNeeded: true,
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(player, ignoreDirty)
        );
        if (!player.IsDefaultVehicleProfile || player.Vehicles.Count == 0)
            return;
        LogDebug("Uploading player cars with performance shop to keep coherency.");
        PerformUploadPlayerVehicles(player, ignoreDirty, callback: null, delay, requestPool);
    }

    public void PerformDownloadPlayerInventory(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => Download<QuorDownloadPlayerInventoryRestRequest>(player, "Inventory", callback, delay, requestEmitter);

    public void PerformUploadPlayerInventory(
        QuorPlayerProfile player,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        if (ignoreDirty)
        {
            Upload<QuorUploadPlayerInventoryRestRequest>(player, "Inventory", isNeeded: true, callback, delay, requestPool, request =>
                request.AttachPlayerProfile(player)
            );
        }
        else
        {
            Upload<QuorAddPlayerInventoryRestRequest>(
                player,
                "Inventory",
                player.InventoryProfile.IsDirty(),
                callback,
                delay,
                requestPool,
                request => request.AttachPlayerProfile(player)
            );
        }
    }

    public void PerformUploadPlayerSeasonalContent(
        QuorPlayerProfile playerProfile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerSeasonalContentRestRequest>(
            playerProfile,
            "seasonal content",
            isNeeded: true,
            callback,
            delay,
            requestPool,
            request => request.AttachPlayerProfile(playerProfile),
            "Seasonal content"
        );

    /// <summary>Uploads stars, and the zones that the player has discovered.</summary>
    public void PerformUploadPlayerProgression(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerProgressionRestRequest>(
            player,
            "progression",
            player.HasUnsentProgress,
            callback,
            delay,
            requestPool,
            request => request.AttachPlayerProfile(player)
        );

    // The next three methods upload the data of an event that lends cars.

    public void PerformUploadPlayerEventVehicles(
        QuorCarEventProfile carEventProfile,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerEventVehiclesRestRequest>(
            carEventProfile.RootPlayerProfile,
            "vehicles",
            ignoreDirty || carEventProfile.HasVehiclesDirty(),
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(carEventProfile, ignoreDirty),
            "event vehicles"
        );

    public void PerformUploadPlayerEventJobs(
        QuorCarEventProfile carEventProfile,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerEventJobsRestRequest>(
            carEventProfile.RootPlayerProfile,
            "jobs",
            ignoreDirty || carEventProfile.HasJobsDirty(),
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(carEventProfile, ignoreDirty),
            "event jobs"
        );

    public void PerformUploadPlayerEventPerformanceShop(
        QuorCarEventProfile carEventProfile,
        bool ignoreDirty,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadPlayerEventPerformanceShopRestRequest>(
            carEventProfile.RootPlayerProfile,
            "performance shop",
            isNeeded: true,
            callback,
            delay,
            requestPool,
            request => request.AttachOwnerProfile(carEventProfile, ignoreDirty),
            "event performance shop"
        );

    /// <param name="logoutOnSuccess">Signs the player out, so that they don't continue with deleted data.</param>
    public void PerformResetPlayerProfile(
        QuorPlayerProfile player,
        ProfileFlag profiles,
        bool logoutOnSuccess,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        bool canSend = EnsureCanSend(player, "Cannot reset profile for a non signed in player. Try logging in before.", isOffline =>
            callback.Alive?.Invoke(isOffline)
        );
        if (!canSend)
            return;
        var request = Create<QuorResetPlayerProfileRestRequest>(
            (request, isSuccess) => OnResetPlayerProfile(request, isSuccess, logoutOnSuccess, callback),
            "Fail to reset player's profile.",
            delay
        );
        request.AttachPlayerProfile(player);
        request.Perform(profiles, requestPool);
    }

    /// <summary>Passes the profile to the callback. In the developers' offline mode, a failed request provides a default profile.</summary>
    private void OnDownloadPlayerProfile(
        QuorDownloadPlayerProfileRestRequest request,
        bool isSuccess,
        Action<bool, QuorPlayerProfile?>? callback
    )
    {
        if (isSuccess)
            callback.Alive?.Invoke(true, request.TargetPlayerProfile);
        else
            callback.Alive?.Invoke(IsOfflineAllowed, IsOfflineAllowed ? QuorPlayerProfile.CreateNewDefaultProfile() : null);
    }

    private void OnResetPlayerProfile(
        QuorResetPlayerProfileRestRequest request,
        bool isSuccess,
        bool logoutOnSuccess,
        Action<bool>? callback
    )
    {
        if (isSuccess)
            LogDebug("Player profile reseted");
        if (isSuccess && logoutOnSuccess)
            LeaveAfterReset(request);
        callback.Alive?.Invoke(isSuccess);
    }

    private void LeaveAfterReset(QuorResetPlayerProfileRestRequest request)
    {
        if (!request.Profiles.HasFlag(ProfileFlag.Profile))
            RequestHelper.Instance.PerformLogout(request.PlayerProfile!);
        else if (GameManager.TryGetInstance is { } game)
        {
            if (game.PlayerProfile is { } player)
                _LogoutClient(player);
            game.PopAllModes();
        }
    }

    private void Download<T>(
        QuorPlayerProfile player,
        string part,
        Action<bool>? callback,
        TimeSpan? delay,
        IHttpRequestEmitter? requestEmitter,
        Func<string>? describe = null
    )
        where T : QuorPlayerRestRequest<QuorPlayerProfile>, new()
    {
        var request = Create<T>(
            (_, isSuccess) =>
            {
                if (isSuccess && IsDebugging && describe is not null)
                    LogDebug(describe());
                callback.Alive?.Invoke(isSuccess);
            },
            $"Fail to get player's {part}.",
            delay,
            requestEmitter
        );
        request.AttachPlayerProfile(player);
        request.Perform(null);
    }

    /// <param name="isNeeded">Whether there is anything to upload. If not, the callback gets success immediately.</param>
    /// <param name="refused">Replaces <paramref name="part"/> in the message that is logged if the player isn't signed in.</param>
    private void Upload<T>(
        QuorPlayerProfile? player,
        string part,
        bool isNeeded,
        Action<bool>? callback,
        TimeSpan? delay,
        QuorHttpRestRequestPool? requestPool,
        Action<T> attach,
        string? refused = null
    )
        where T : QuorServiceRestRequest, new()
    {
        bool canSend = EnsureCanSend(
            player,
            $"Cannot upload {refused ?? part} for a non signed in player. Try logging in before.",
            isOffline => callback.Alive?.Invoke(isOffline)
        );
        if (!canSend)
            return;
        if (!isNeeded)
        {
            callback.Alive?.Invoke(true);
            return;
        }
        var request = Create<T>(callback, $"Fail to upload player's {part}.", delay);
        attach(request);
        request.Perform(requestPool);
    }
}
