/*
 * Holds tunable distances in two stored records: one for rolling starts, and one that sets how
 * fully a rival's car is simulated at a given gap to the player. Both start from usable defaults
 * and expose their fields through read-only properties. They share one version number and one
 * check: the hook before saving writes the version, and the hook after loading rejects a mismatch.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

// Settings with distances between cars.
public sealed partial class RaceModesGlobalSettings
{
    /// <summary>
    /// Both records use this number, so raising it for one makes stored data of either kind
    /// unreadable until RequireVersion also accepts the old number.
    /// </summary>
    private const int DistancesVersion = 1;

    private static void RequireVersion(int version)
    {
        // Only an exact match passes: 0 and 2 both throw, so loading stops instead of going on
        // with values of another layout.
        if (version != DistancesVersion)
            throw new NotImplementedException($"Distances of version {version} can't be read");
    }

    /// <summary>Settings of rolling starts. Distances are in metres.</summary>
    public sealed class RollingStartSettings : StoredRecord
    {
        [DtdSerializeField]
        internal float _defaultRollingStartSpeedCars = 50f;

        [DtdSerializeField]
        internal float _minDistanceBetweenCars = 20f;

        [DtdSerializeField]
        internal float _maxDistanceBetweenCars = 40f;

        [DtdSerializeField]
        internal float _forcedDistanceBetweenPlayerAndRival = 12f;

        [DtdSerializeField]
        internal float _forcedDistanceBetweenPlayerAndRivalInTutorial = 12f;

        [DtdSerializeField]
        internal bool _isPlayerBehindRivalInTutorial;

        [DtdSerializeField]
        internal float _tutorialDistanceFactor = 2f;

        [DtdSerializeField]
        internal int _currentVersion = DistancesVersion;

        public float DefaultRollingStartSpeedCars => _defaultRollingStartSpeedCars;
        public float MinDistanceBetweenCars => _minDistanceBetweenCars;
        public float MaxDistanceBetweenCars => _maxDistanceBetweenCars;
        public float ForcedDistanceBetweenPlayerAndRival => _forcedDistanceBetweenPlayerAndRival;
        public float ForcedDistanceBetweenPlayerAndRivalInTutorial => _forcedDistanceBetweenPlayerAndRivalInTutorial;
        public bool IsPlayerBehindRivalInTutorial => _isPlayerBehindRivalInTutorial;
        public float TutorialDistanceFactor => _tutorialDistanceFactor;

        /// <summary>
        /// Stamps the number so that the saved record passes RequireVersion when it is loaded
        /// again.
        /// </summary>
        public void OnPreSerialize(ICatalog catalog) => _currentVersion = DistancesVersion;

        public void OnPostDeserialize(ICatalog catalog) => RequireVersion(_currentVersion);

        protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_currentVersion));
    }

    /// <summary>
    /// Distances between a rival and the player, in metres. Closer than `DistanceToSimplified`, the rival's car is simulated. Beyond
    /// `DistanceToFake`, it only moves along the racing line. In between, it keeps its current mode.
    /// </summary>
    public sealed class DynamicsLODSettings : StoredRecord
    {
        /// <summary>
        /// Each fake distance must stay above its simplified partner, because the band between them
        /// stops a rival near one limit from switching back and forth. With the defaults the band
        /// is 25 m wide: at a forward gap of 180 m a rival keeps its mode, beyond 200 m it is fake,
        /// and it is simulated again only below 175 m.
        /// </summary>
        [DtdSerializeField]
        internal float _forwardDistanceToFake = 200f;

        [DtdSerializeField]
        internal float _forwardDistanceToSimplified = 175f;

        [DtdSerializeField]
        internal float _backDistanceToFake = 75f;

        [DtdSerializeField]
        internal float _backDistanceToSimplified = 50f;

        [DtdSerializeField]
        internal int _currentVersion = DistancesVersion;

        public float ForwardDistanceToFake => _forwardDistanceToFake;
        public float ForwardDistanceToSimplified => _forwardDistanceToSimplified;
        public float BackDistanceToFake => _backDistanceToFake;
        public float BackDistanceToSimplified => _backDistanceToSimplified;

        public void OnPreSerialize(ICatalog catalog) => _currentVersion = DistancesVersion;

        public void OnPostDeserialize(ICatalog catalog) => RequireVersion(_currentVersion);

        protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_currentVersion));
    }
}
