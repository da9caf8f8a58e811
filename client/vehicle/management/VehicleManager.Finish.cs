using Vehicle;
using Zorvik.Kivo.Leaderboards;

// The end of a race: ranking, best times and file names of ghosts.
public sealed partial class VehicleManager
{
    private const string GhostFolder = "Ghosts/";
    private const string DebugGhostFolder = "Debug/Ghost/";

    /// <summary>Computes the final ranking from the race times. The times of cars that haven't finished yet are estimated.</summary>
    public bool TryComputeFinalRaceRanking()
    {
        if (!TryStopGhostWriters(disposeReplayWriter: false))
        {
            Log.Error("TryComputeRaceRanking.TryStopGhostWriters(dailyEvent) == false");
            return false;
        }
        float heroFrameCount = _playerVehicles.Select(static player => player.Dynamics?.FrameCountAtStop ?? 0f).Append(0f).Max();
        foreach (Actor actor in _vehicleActors)
            actor.TryFinishRace(heroFrameCount);
        int ranking = 0;
        foreach (Actor actor in _vehicleActors.OrderBy(static actor => actor.RaceTime))
            actor.RaceRanking = ++ranking;
        return true;
    }

    /// <summary>Loads the recording of the main player's race into their ghost. Also updates their best time if they have beaten it.</summary>
    public bool TryApplyPlayerGhostWriterData(bool isPlayerBestTime)
    {
        if (_playerVehicles is not [{ } player, ..])
            return false;
        bool isLoaded = player.GhostReader is not { } reader || reader.TryLoad(player.GhostWriter);
        if (!isPlayerBestTime)
            return isLoaded;
        player.PreviousBestTime = player.BestTime;
        player.BestTime = player.RaceTime;
        bool isRead = player.GhostWriter.TryReadRaceMarkerFrameCounts(out _raceMarkerFrameCounts);
        TryRemoveStartMarker(ref _raceMarkerFrameCounts);
        return isLoaded && isRead;
    }

    /// <summary>Updates the leaderboards with the main player's race if it was their best one.</summary>
    public bool TryUpdateLeaderBoardManager(out bool isPlayerBestTime)
    {
        isPlayerBestTime = IsPlayerBestTime(0);
        if (!isPlayerBestTime || GameManager.TryGetInstance?.PlayerProfile is not { } profile)
            return false;
        PlayerVehicleData player = _playerVehicles[0];
        QuorProfile.QuorVehicleProfile? car = player.GhostWriter.VehicleProfile;
        profile.SocialProfile.GetSocialInfos(out string socialId, out Social.SocialType socialType);
        LeaderBoardManager.TryGetInstance?.DiscardLeaderboard(
            _eventId,
            _raceId,
            new RankFieldRace(
                profile.ServerUID,
                NicknameManager.TryGetInstance?.RetrieveOwnName() ?? profile.Nickname,
                player.RaceTime,
                car?.ModelDescUniqueID ?? 0,
                player.Actor.Statistics?.OverallIP ?? 0f,
                profile.FlagCountryCode,
                socialId,
                socialType,
                car?.UniqueID ?? 0
            )
        );
        return true;
    }

    /// <summary>Uploads the main player's race, or only saves it on this device if uploads are disabled.</summary>
    /// <param name="includeGhostFile">Whether to upload the recording too if this was the player's best race.</param>
    public bool TrySavePlayerGhost(bool hasRandomFileName, bool includeGhostFile, bool isPlayerBestTime)
    {
        if (_playerVehicles is not [{ } player, ..])
            return false;
        if (player.Actor.ModelDescription is { DontUploadGhosts: true } || DunvikDebugManager.Instance.DebugSettings.SaveLocalGhosts)
            return player.GhostWriter.TrySaveLocally(hasRandomFileName, debugFolder: true, isPlayerBestTime: true);
        return player.GhostWriter.TrySave(hasRandomFileName, includeGhostFile && isPlayerBestTime);
    }

    public bool TrySavePlayerGhostLocally(bool hasRandomFileName, bool debugFolder) =>
        _playerVehicles is [{ } player, ..] && player.GhostWriter.TrySaveLocally(hasRandomFileName, debugFolder, isPlayerBestTime: true);

    public bool TryApplyPlayerGhostWriterData() => TryApplyPlayerGhostWriterData(IsPlayerBestTime(0));

    /// <summary>Returns the file name of a ghost. Without a random name, each player has one file per race.</summary>
    public static string GenerateGhostName(bool hasRandomFileName, string? prefixName)
    {
        string player = GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "";
        string name = prefixName?.Contains(player) == true ? prefixName : prefixName + player;
        return $"{GhostFolder}{Instance.RaceFolder}{name}{(hasRandomFileName ? Guid.NewGuid() : "")}";
    }

    public static string GenerateDebugGhostName() => DebugGhostFolder + Instance.RaceFolder;

    private string RaceFolder => $"{_eventId}/{_raceId}/{(_instanceId.Length > 0 ? _instanceId + "/" : "")}";
}
