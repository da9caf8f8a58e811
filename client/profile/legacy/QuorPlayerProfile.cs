using Zorvik.Common.Player;

/// <summary>The framework's earlier player profile, which its REST servers fill at login.</summary>
public abstract class QuorPlayerProfile : IPlayerProfile
{
    public abstract QuorMapProfile MapProfile { get; }

    public abstract bool SetFromJSON(JSONNode? playerJson);

    public abstract bool SetVehiclesFromJSON(JSONNode? vehiclesJson);

    public abstract bool SetJobProfilesFromJSON(JSONNode? jobsJson);

    public abstract bool SetProgressionFromJSON(JSONArray? progressionJson);

    public abstract bool SetChallengesFromJSON(JSONArray? challengesJson);
}
