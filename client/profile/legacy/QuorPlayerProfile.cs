using QuorProfile;
using Zorvik.Common.Player;

/// <summary>The framework's earlier player profile, which its REST servers fill at login.</summary>
public abstract class QuorPlayerProfile : IPlayerProfile
{
    /// <summary>What the player has been through.</summary>
    [Flags]
    public enum GameFlags
    {
        None = 0,

        /// <summary>The car for those who were there before the beginning has been handed over.</summary>
        PreRegistrationOver = 1,
    }

    private GameFlags _gameFlags;
    private int _nextVehicleUID = 1;

    /// <summary>Earned on the world map.</summary>
    public int Stars => (int)GetTotalStars();

    /// <summary>Parts of the profile that can be downloaded or reset by themselves.</summary>
    [Flags]
    public enum ProfileFlag
    {
        None = 0,
        Profile = 1,
        Vehicle = 2,
        DeduzazovudIrad = 4,
        Social = 8,
        Progression = 16,
        Wallet = 32,
        Jobs = 64,
        Inventory = 128,
        League = 256,
        All = -1,
    }

    /// <summary>Nobody has played with it yet.</summary>
    public bool IsDefaultProfile { get; set; }

    public abstract QuorMapProfile MapProfile { get; }

    /// <summary>The championships, by the parts of the world map.</summary>
    public List<QuorZoneProgressionProfile> Progression { get; } = [];
    public List<QuorChallengeProfile> Challenges { get; } = [];
    public QuorAutoLevelProfile AutoLevelProfile { get; } = new();

    /// <summary>For a car that the player gets. None of his has it.</summary>
    public int AllocateNextVehicleUID()
    {
        while (Vehicles.Exists(car => car.UniqueID == _nextVehicleUID)) _nextVehicleUID++;
        return _nextVehicleUID++;
    }

    public uint GetTotalStars() => (uint)Progression.Sum(static zone => zone.GetTotalStars());

    public QuorEventProgressionProfile? GetProgressionFromEvent(int eventUniqueId) =>
        Progression.Find(zone => zone.ContainsEvent(eventUniqueId))?.GetEvent(eventUniqueId);

    public QuorRaceProgressionProfile? GetRaceProgression(int raceUniqueId) =>
        Progression.Find(zone => zone.ContainsRace(raceUniqueId))?.GetRace(raceUniqueId);

    public void SetZoneDiscovered(int zoneUniqueID, bool discovered) =>
        QuorPlayerProgressionHelper.GetOrCreateQuorZone(zoneUniqueID, Progression).Discovered = discovered;

    public bool HasGameFlags(GameFlags flags) => (_gameFlags & flags) == flags;
    public void SetGameFlags(GameFlags flags, bool on) => _gameFlags = on ? _gameFlags | flags : _gameFlags & ~flags;

    public QuorChallengeProfile[] GetAllChallengesByRace(int raceUniqueId) =>
        [.. Challenges.Where(challenge => challenge.RacesUIDs.Contains(raceUniqueId))];

    public int ComputeNumberOfChallengesOnRace(int raceUniqueId) => GetAllChallengesByRace(raceUniqueId).Length;

    public int ComputeNumberOfPlayableChallengesOnRace(int raceUniqueId) =>
        GetAllChallengesByRace(raceUniqueId).Count(Network.ChallengeTools.IsPlayerTurn);

    public bool HasChallengeWithOpponent(string opponentLogin) =>
        Challenges.Exists(challenge => challenge.Sender == opponentLogin || challenge.Receiver == opponentLogin);

    /// <summary>Opens the parts of the map that are there for everyone.</summary>
    public virtual void UnlockAndDiscoverZonesWithNoStarNeeded() =>
        QuorPlayerProgressionHelper.UnlockAndDiscoverZonesWithNoStarNeeded(this);

    public abstract override bool SetFromJSON(JSONNode? playerJSON);

    // Each reader decides what an absent node means, and answers whether it could read.

    public abstract override bool SetWalletsFromJSON(JSONNode? walletsJson);

    /// <param name="additive">Keeps the rewards that are there.</param>
    public abstract override bool SetRewardsFromJSON(JSONNode? rewardsJson, bool additive);

    /// <param name="clear">Forgets the contexts that are there.</param>
    public abstract override bool SetPurchasedContextsFromJSON(JSONNode? contextsJson, bool clear);

    public abstract override bool SetAchievementsFromJSON(JSONArray? achievementsJson);

    /// <summary>The form of the save game, which also holds achievements that aren't unlocked.</summary>
    public abstract override bool LoadAchievements(JSONArray? achievementsArray);

    public abstract override bool SetSeasonalContentFromJSON(JSONArray? seasonalContentJson);

    public abstract bool SetVehiclesFromJSON(JSONNode? vehiclesJson);

    public abstract bool SetJobProfilesFromJSON(JSONNode? jobsJson);

    public abstract bool SetProgressionFromJSON(JSONArray? progressionJson);

    public abstract bool SetChallengesFromJSON(JSONArray? challengesJson);
}
