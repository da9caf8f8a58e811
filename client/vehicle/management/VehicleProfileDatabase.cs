using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Predefined cars of opponents for a type of road, in ascending order of their performance index.</summary>
public sealed class VehicleProfileDatabase : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal List<VehicleTemplate> _database = [];

    [DtdSerializeField]
    internal RoadType _roadType;

    // Reused by every search.
    private readonly List<int> _indicesBuffer = new(128);

    public int ProfileCount => _database.Count;
    public RoadType RoadType => _roadType;

    private static Catalog? Cars => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    /// <summary>Adds a car. Call <see cref="Sort"/> after adding all cars.</summary>
    public void AddProfile(QuorVehicleProfile profile, float ip, Class vehicleClass, SubClass vehicleSubClass) =>
        _database.Add(new VehicleTemplate(profile, ip, vehicleClass, vehicleSubClass));

    public void Sort() => _database.Sort(static (a, b) => a.IP.CompareTo(b.IP));

    public void Clear() => _database.Clear();

    public void Delete() => Clear();

    /// <summary>Fills a list with the indices of all cars within the limits of the performance index.</summary>
    public void FindIpIndices(float ipMin, float ipMax, List<int> indices)
    {
        indices.Clear();
        if (ipMin < 0f || ipMax <= 0f)
        {
            Logger.LogWarning(
                nameof(VehicleProfileDatabase),
                "No IP Min/Max has been set for this championship, nor this race => use the whole IP range."
            );
            ipMin = 0f;
            ipMax = float.MaxValue;
        }
        for (int i = 0; i < _database.Count; i++)
            if (_database[i].IP >= ipMin && _database[i].IP <= ipMax)
                indices.Add(i);
    }

    /// <summary>Selects random cars that match the filter, the strongest first. Cars are repeated if there aren't enough.</summary>
    /// <param name="profiles">Unchanged if no car matches.</param>
    public bool TryFindProfiles(ref List<QuorVehicleProfile> profiles, int profileCount, Filter filter)
    {
        FindIpIndices(filter.IpMin, filter.IpMax, _indicesBuffer);
        List<VehicleTemplate> fitting = _indicesBuffer.ConvertAll(index => _database[index]);
        if (fitting.Count > 0 && profileCount > 0)
            fitting.RemoveAll(car => !IsAcceptable(car, filter));
        if (fitting.Count == 0)
        {
            Logger.LogError(nameof(VehicleProfileDatabase), "Could not find any vehicle profile with the given filter");
            return false;
        }
        var bag = new ShuffleBag<VehicleTemplate>(fitting);
        IEnumerable<VehicleTemplate> picked = Enumerable.Range(0, profileCount).Select(_ => bag.GetNext());
        profiles = [.. picked.OrderByDescending(static car => car.IP).Select(static car => Copy(car.Profile))];
        return true;
    }

    /// <summary>Returns a model's car with the closest performance index, or null if there is none.</summary>
    public QuorVehicleProfile? TryFindNearestProfile(int targetIP, int modelDescUID)
    {
        VehicleTemplate? nearest = _database
            .FindAll(car => car.Profile.ModelDescUniqueID == modelDescUID)
            .MinBy(car => MathF.Abs(car.IP - targetIP));
        if (nearest is not null)
            return Copy(nearest.Profile);
        Logger.LogError(nameof(VehicleProfileDatabase), $"Could not find any vehicle with the given model desc ({modelDescUID})");
        return null;
    }

    /// <summary>Creates a car with its original parts for each model ID. Null for unknown models.</summary>
    public void GetProfilesFromUIDs(ref List<QuorVehicleProfile?> profiles, int[] vehiclesUIDs) =>
        profiles = [.. vehiclesUIDs.Select(GetVehicleProfileFromModelDescription)];

    public QuorVehicleProfile? GetVehicleProfileFromModelDescription(int modelDescriptionUID)
    {
        if (Cars is { } cars)
            return cars.FindModelDescription(modelDescriptionUID)?.CreateDefaultProfile(randomPaint: false);
        Logger.LogError(nameof(VehicleProfileDatabase), "No DatabaseManager or Catalog found : returning null.");
        return null;
    }

    private static QuorVehicleProfile Copy(QuorVehicleProfile profile) => new(profile, QuorVehicleProfile.NoUniqueID);

    private static bool IsAcceptable(VehicleTemplate car, Filter filter)
    {
        if (Cars?.FindModelDescription(car.Profile.ModelDescUniqueID) is not { } model)
        {
            Logger.LogWarning(nameof(VehicleProfileDatabase), $"Could not find the model desc for profile {car.Profile.UniqueID}");
            return false;
        }
        if (!model.CanBePickedAsOpponent)
            return false;
        return filter.AcceptsAllCars
            || filter.ClassList.Bytes?.Contains(car.VehicleClass) == true
            || filter.SubClassList.Bytes?.Contains(car.VehicleSubClass) == true
            || filter.Models.Contains(car.Profile.DescUniqueID)
            || filter.Models.Contains(car.Profile.ModelDescUniqueID);
    }

    /// <summary>A car with a performance index. The database can contain the same car several times, with different indices.</summary>
    public sealed class VehicleTemplate : StoredRecord
    {
        [DtdSerializeField]
        private readonly QuorVehicleProfile _profile = new();

        [DtdSerializeField]
        private readonly float _ip;

        [DtdSerializeField]
        private readonly Class _vehicleClass;

        [DtdSerializeField]
        private readonly SubClass _vehicleSubClass = SubClass.A1;

        public VehicleTemplate() { }

        public VehicleTemplate(QuorVehicleProfile profile, float ip, Class vehicleClass, SubClass vehicleSubClass)
        {
            _profile = profile;
            _ip = ip;
            _vehicleClass = vehicleClass;
            _vehicleSubClass = vehicleSubClass;
        }

        public QuorVehicleProfile Profile => _profile;
        public float IP => _ip;
        public Class VehicleClass => _vehicleClass;
        public SubClass VehicleSubClass => _vehicleSubClass;

        /// <summary>Compares all fields, but the cars only by their models, not by their parts.</summary>
        protected override bool HasSameContent(StoredRecord other) =>
            StoredFields.AreEqual(this, other, nameof(_profile))
            && other is VehicleTemplate { _profile: var profile }
            && _profile.DescUniqueID == profile.DescUniqueID
            && _profile.ModelDescUniqueID == profile.ModelDescUniqueID;
    }

    /// <summary>
    /// Selects cars for opponents. A car must have a performance index within the limits, and match at least one of the given classes, subclasses or
    /// models. If none are given, checks only the performance index.
    /// </summary>
    /// <param name="ipMin">A negative value disables both limits of the performance index.</param>
    /// <param name="models">IDs of cars or of their models.</param>
    public sealed class Filter(float ipMin, float ipMax, VehicleClassList classList, VehicleSubClassList subClassList, List<int> models)
    {
        public Filter(float ipMin, float ipMax)
            : this(ipMin, ipMax, new VehicleClassList()) { }

        public Filter(float ipMin, float ipMax, VehicleClassList classList)
            : this(ipMin, ipMax, classList, new VehicleSubClassList(), []) { }

        public Filter(float ipMin, float ipMax, IRaceEvent raceEvent)
            : this(ipMin, ipMax, raceEvent.VehicleClasses, raceEvent.VehicleSubClasses, raceEvent.VehicleDescriptions) { }

        public float IpMin => ipMin;
        public float IpMax => ipMax;
        public VehicleClassList ClassList => classList;
        public VehicleSubClassList SubClassList => subClassList;
        public List<int> Models => models;
        public bool AcceptsAllCars => classList.Count + subClassList.Count + models.Count == 0;
    }
}
