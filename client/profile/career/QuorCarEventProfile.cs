using Jobs;
using Purchase;
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>
/// The player's progress in a car event, with the cars borrowed or bought there. Balances and inventory stay in the player's own profile.
/// </summary>
public sealed class QuorCarEventProfile : QuorSeasonalContentProfile, IQuorJobsOwnerProfile, ISavable
{
    private int _currentRaceIndex;
    private QuorPlayerProfile? _rootPlayerProfile;

    public QuorCarEventProfile() { }

    public QuorCarEventProfile(CarEventDescription description, QuorPlayerProfile rootPlayerProfile) =>
        (DescriptionUID, _rootPlayerProfile) = (description.UniqueID, rootPlayerProfile);

    public QuorPlayerProfile? RootPlayerProfile => _rootPlayerProfile;

    /// <summary>The event's cars, lent or bought.</summary>
    public DirtyList<QuorVehicleProfile> Vehicles { get; } = new();
    public DirtyList<QuorJobProfile> JobProfiles { get; } = new();

    /// <summary>The IDs that the bought cars have in the event. After the event, the cars get new IDs, but this list keeps the old ones.</summary>
    public DirtyList<int> AlreadyPurchasedVehicles { get; } = new();

    /// <summary>Index of the player's current race, counted through the whole event.</summary>
    public int CurrentRaceIndex
    {
        get => _currentRaceIndex;
        set
        {
            if (value != _currentRaceIndex)
                _SetDirty();
            _currentRaceIndex = value;
        }
    }

    public List<PlayerExtraVehicle>? ExtraVehicles => null;
    public List<QuorPurchasedContextProfile> PurchasedContexts => RootPlayerProfile?.PurchasedContexts ?? [];
    public List<RewardList> Rewards => RootPlayerProfile?.Rewards ?? [];
    public InventoryProfile InventoryProfile => RootPlayerProfile?.InventoryProfile ?? new InventoryProfile();
    public WalletProfile WalletProfile => RootPlayerProfile?.WalletProfile ?? new WalletProfile();

    // These values belong to the player's profile. The setters here have no effect.

    public bool IsDefaultVehicleProfile
    {
        get => RootPlayerProfile is { IsDefaultVehicleProfile: true };
        set { }
    }

    public bool IsDefaultPerformanceShopProfile
    {
        get
        {
            if (RootPlayerProfile is { } player)
                return player.IsDefaultPerformanceShopProfile;
            Logger.LogError(nameof(QuorCarEventProfile), "Player profile cast failed");
            return false;
        }
        set { }
    }

    IPlayerProfile? IJobsOwnerProfile.RootPlayerProfile => RootPlayerProfile;

    public override void Clear()
    {
        base.Clear();
        _rootPlayerProfile = null;
        _currentRaceIndex = 0;
        Vehicles.Clear();
        JobProfiles.Clear();
        AlreadyPurchasedVehicles.Clear();
        _CleanDirty();
    }

    public override void _CleanDirty()
    {
        base._CleanDirty();
        CleanDirtyVehicles();
        CleanDirtyJobs();
        AlreadyPurchasedVehicles.CleanDirty();
    }

    public override bool IsDirty() => base.IsDirty() || HasVehiclesDirty() || HasJobsDirty() || AlreadyPurchasedVehicles.IsDirty();

    public bool HasVehiclesDirty() => ProfileList.IsDirty(Vehicles);

    public bool HasJobsDirty() => ProfileList.IsDirty(JobProfiles);

    public void CleanDirtyVehicles() => ProfileList.CleanDirty(Vehicles);

    public void CleanDirtyJobs() => ProfileList.CleanDirty(JobProfiles);

    public void VehiclePostUpload()
    {
        CleanDirtyVehicles();
        RootPlayerProfile?.VehiclePostUpload();
    }

    /// <summary>Merges other progress in the same event: keeps the later race, and adds missing cars and purchases.</summary>
    public void Merge(QuorCarEventProfile other)
    {
        CurrentRaceIndex = Math.Max(_currentRaceIndex, other._currentRaceIndex);
        foreach (int bought in other.AlreadyPurchasedVehicles)
            if (!AlreadyPurchasedVehicles.Contains(bought))
                AlreadyPurchasedVehicles.Add(bought);
        foreach (QuorVehicleProfile car in other.Vehicles)
            if (!Vehicles.Exists(existing => existing.UniqueID == car.UniqueID))
                Vehicles.Add(car);
    }

    /// <summary>
    /// Reads the values that the data contains. Missing ones stay unchanged. Returns false for unreadable values or a missing race index.
    /// </summary>
    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile)
    {
        bool isRead = base.SetFromJSON(json, ownerProfile);
        _rootPlayerProfile = ownerProfile as QuorPlayerProfile;
        if (json?[Keys.Vehicles.Value] is { } vehicles)
            isRead &= SetVehiclesFromJSON(vehicles);
        if (json?[Keys.JobProfile.Value] is { } jobs)
            isRead &= SetJobProfilesFromJSON(jobs);
        if (json?[Keys.CurrentRaceIndex.Value] is { } race)
            _currentRaceIndex = race.AsInt;
        else
        {
            Logger.LogError(nameof(QuorCarEventProfile), "Unable to find the CurrentRaceIndex value in json.");
            isRead = false;
        }
        if (json?[Keys.AlreadyPurchasedVehicles.Value] is { } bought)
            isRead &= SetAlreadyPurchasedVehiclesFromJSON(bought);
        if (isRead)
            _CleanDirty();
        return isRead;
    }

    /// <summary>Reads the event's cars and skips unreadable ones. If no car can be read, the existing cars are kept.</summary>
    public bool SetVehiclesFromJSON(JSONNode? node)
    {
        if (node is null)
            return false;
        if (node.Count == 0)
            return true;
        return QuorVehicleProfile.TryReplace(Vehicles, node, out bool areRead) && areRead;
    }

    public bool SetJobProfilesFromJSON(JSONNode? node) => JobsManager.ReadProfiles(node, JobProfiles);

    public bool SetAlreadyPurchasedVehiclesFromJSON(JSONNode? node)
    {
        if (node is not JSONArray bought)
            return false;
        AlreadyPurchasedVehicles.Clear();
        foreach (JSONNode? car in bought)
            AlreadyPurchasedVehicles._CleanAdd(car.AsInt);
        return true;
    }

    /// <summary>Writes the progress. Cars and jobs are sent separately.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty)
    {
        JSONNode json = base.ToJSONString(ignoreDirty);
        json[Keys.CurrentRaceIndex.Value] = JSONNode.Text(_currentRaceIndex);
        json[Keys.AlreadyPurchasedVehicles.Value] = AlreadyPurchasedVehiclesToJSONString(ignoreDirty);
        return json;
    }

    public JSONArray AlreadyPurchasedVehiclesToJSONString(bool ignoreDirty) => new(AlreadyPurchasedVehicles.ConvertAll(JSONNode.Text));

    /// <summary>Writes all cars, even if only one of them has changed.</summary>
    public JSONArray VehiclesToJSONString(bool ignoreDirty) =>
        ignoreDirty || HasVehiclesDirty() ? new(Vehicles.ConvertAll(static car => car.ToJSONString(ignoreDirty: true))) : [];

    public JSONArray JobsToJSONString() => new(JobProfiles.ConvertAll(static job => job.ToJSONString(ignoreDirty: true)));

    public JSONNode? PerformanceShopToJSONString(bool ignoreDirty) => null;

    public void CleanDirtyPerformanceShop() { }

    /// <summary>Writes the progress for the save game, with the event's cars and jobs.</summary>
    public JSONNode SaveToJSON(Savegame.Param? param)
    {
        JSONNode json = ToJSONString(ignoreDirty: true);
        json[Keys.Vehicles.Value] = VehiclesToJSONString(ignoreDirty: true);
        json[Keys.JobProfile.Value] = JobsToJSONString();
        return json;
    }

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json, param?._obj as IPlayerProfile);
}

/// <summary>
/// A car that the player has bought in a car event. It counts as a lent car until the event ends, and then becomes one of the player's own cars.
/// </summary>
public sealed class QuorPlayerCarEventGoalVehicle(CarEventAgent carEventAgent, QuorVehicleProfile vehicleProfile)
    : PlayerExtraVehicle(vehicleProfile, carEventAgent.CarEventProfile)
{
    public CarEventAgent? CarEventAgent { get; private set; } = carEventAgent;

    public override void Delete()
    {
        base.Delete();
        CarEventAgent = null;
    }
}
