using Network;

namespace Zorvik.Common.Player;

/// <summary>Lets developers carry the cars and jobs of one of the framework's earlier players to another.</summary>
public sealed class PlayerProfilePacker : DataAsset
{
    [Authored] internal string _vehiclesProfileJSON = "", _jobsProfileJSON = "";

    public string VehiclesProfileJSON { get => _vehiclesProfileJSON; set => _vehiclesProfileJSON = value; }
    public string JobsProfileJSON { get => _jobsProfileJSON; set => _jobsProfileJSON = value; }

    public void PackCurrentProfile()
    {
        if (FindPlayer() is not { } player) return;
        _vehiclesProfileJSON = player.VehiclesToJSONString(ignoreDirty: true).ToString();
        _jobsProfileJSON = player.JobsToJSONString().ToString();
    }

    /// <summary>The servers forget what the player had.</summary>
    public void UploadPackedProfile()
    {
        if (FindPlayer() is not { } player) return;
        RequestHelper.Instance.PerformResetPlayerProfile(
            player, QuorPlayerProfile.ProfileFlag.Vehicle | QuorPlayerProfile.ProfileFlag.DeduzazovudIrad, logoutOnSuccess: false, callback: null);
        player.SetVehiclesFromJSON(JSONNode.Parse(_vehiclesProfileJSON));
        player.SetJobProfilesFromJSON(JSONNode.Parse(_jobsProfileJSON));
    }

    private static QuorPlayerProfile? FindPlayer()
    {
        if ((GameManager.TryGetInstance?.PlayerProfile as QuorPlayerProfile ?? QuorPlayerProgressionHelper.FindProfile()) is { } player) return player;
        Logger.LogError(nameof(PlayerProfilePacker), "Player profile cast failed");
        return null;
    }
}
