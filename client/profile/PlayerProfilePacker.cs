using Network;

namespace Zorvik.Common.Player;

/// <summary>Stores the cars and jobs of a player's world map career. Developers can later load them into the same or another career.</summary>
public sealed class PlayerProfilePacker : DataAsset
{
    [Authored]
    internal string _vehiclesProfileJSON = "";

    [Authored]
    internal string _jobsProfileJSON = "";

    public string VehiclesProfileJSON
    {
        get => _vehiclesProfileJSON;
        set => _vehiclesProfileJSON = value;
    }

    public string JobsProfileJSON
    {
        get => _jobsProfileJSON;
        set => _jobsProfileJSON = value;
    }

    public void PackCurrentProfile()
    {
        if (FindPlayer() is not { } player)
            return;
        _vehiclesProfileJSON = player.VehiclesToJSONString(ignoreDirty: true).ToString();
        _jobsProfileJSON = player.JobsToJSONString().ToString();
    }

    /// <summary>Replaces the player's cars and jobs with the packed ones, and sends the cars to the career's services.</summary>
    public void UploadPackedProfile()
    {
        if (FindPlayer() is not { } player)
            return;
        player.SetVehiclesFromJSON(JSONNode.Parse(_vehiclesProfileJSON));
        player.SetJobProfilesFromJSON(JSONNode.Parse(_jobsProfileJSON));
        QuorPlayerProgressionHelper.SaveProfile();
        CareerConnection.Find<QuorPlayerProfileService>()?.PerformUploadPlayerVehicles(player, ignoreDirty: true, OnUploadDone);
    }

    /// <summary>
    /// Signs the player out of the career's services if the upload succeeded. The next request signs them in again and loads the career.
    /// </summary>
    private static void OnUploadDone(bool success)
    {
        if (success && CareerConnection.Signed is { } career)
            CareerConnection.Find<QuorPlayerProfileService>()?.PerformLogout(career);
    }

    private static QuorPlayerProfile? FindPlayer()
    {
        if ((GameManager.TryGetInstance?.PlayerProfile as QuorPlayerProfile ?? QuorPlayerProgressionHelper.FindProfile()) is { } player)
            return player;
        Logger.LogError(nameof(PlayerProfilePacker), "Player profile cast failed");
        return null;
    }
}
