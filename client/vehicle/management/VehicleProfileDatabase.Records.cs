using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Serialization;

public sealed partial class VehicleProfileDatabase
{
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
